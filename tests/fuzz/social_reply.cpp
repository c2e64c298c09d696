// Gives arbitrary bytes to requests as the social server's reply.
#include "net/http/Unpack.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/Envelope.h"
#include "records/methods/Account.h"
#include "records/methods/Arena.h"
#include "records/methods/Home.h"
#include "tests/fuzz/Fuzzer.h"

namespace {

// Plays both the caller and the network for the generated senders. Its handler for onSendCall
// keeps the receiving function instead of sending anything, so Ask can hand over the reply itself,
// within the same call.
struct Requester : engine::Tracked {
  template <class Request>
  void Ask(const Request& request, const HttpReply& reply) {
    // One requester serves all requests, so the counts start anew for each.
    outcomes = ends = 0;
    SocialsvProtoGen::Send(request, {this, [this](auto) { outcomes++; }},
                           {this, [this](int64_t, const std::string&) { outcomes++; }});
    // Send has set this through the handler of onSendCall.
    receive(reply);
    // Dropped, so the next reply can't go to the function of an earlier request.
    receive = nullptr;
    Fuzzer::Demand(outcomes == 1 && ends == 1); // exactly one of success, warning and error; then it is over
  }

  int outcomes = 0;
  int ends = 0;
  RecvFunc receive;
  engine::Connection sending =
      SocialsvProtoGen::onSendCall.Connect({this, [this](const auto&, int, const RecvFunc& given) {
                                              receive = given;
                                              return 0;
                                            }});
  // Errors count together with the two handlers given to Send; an error reported on top of a
  // success makes two outcomes and fails the demand.
  engine::Connection errors =
      SocialsvProtoGen::onErrorRecvCall.Connect({this, [this](int64_t, const std::string&, bool) { outcomes++; }});
  engine::Connection over =
      SocialsvProtoGen::onRecvCall.Connect({this, [this](int64_t, std::string_view, int) { ends++; }});
};

void Reply(std::string_view text) {
  // Static, so the three handlers are connected once and not for every input.
  static Requester requester;
  // Four requests under two statuses: each text is received eight times.
  for (int64_t status : {200, 405}) {
    const HttpReply reply{status, std::string(text), ""};
    requester.Ask(proto::ConnectSendData(), reply);
    requester.Ask(proto::CompleteSubTutorialSendData(), reply);
    requester.Ask(proto::GetHomeSendData(), reply);
    requester.Ask(proto::GetArenaTargetUserListSendData(), reply);
  }
  constexpr size_t limit = 100'000;
  const auto unpacked = Unpack(text, limit);
  Fuzzer::Demand(!unpacked || unpacked->size() <= limit);
}

const Fuzzer replied("social_reply", {.run = &Reply, .longest = 4000, .words = "tests/fuzz/social_reply.dict"});

} // namespace
