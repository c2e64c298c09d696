// Gives arbitrary bytes to requests as the social server's reply. From the project's folder:
//
//   clang++-16 -std=c++20 -O1 -g -fwrapv -fsanitize=fuzzer,address,undefined -fno-sanitize-recover=all -Isrc \
//     tests/fuzz/social_reply.cpp src/net/social/SocialsvProtoGen.cpp src/net/http/ServerReply.cpp \
//     src/net/http/Unpack.cpp src/engine/base/{Log,Tracked}.cpp src/engine/tasks/{TaskRun,TaskScheduler}.cpp \
//     src/engine/describe/{Description,Json,JsonScanner}.cpp src/engine/text/{Decimal,Numbers,Strings,Utf}.cpp \
//     src/records/player/DiffResult.cpp -lsimdjson -lz -o build/fuzz-social-reply
//   build/fuzz-social-reply -max_total_time=600 -max_len=4000 -timeout=2 -dict=tests/fuzz/social_reply.dict
//
// What it finds belongs into tests/net/social/SocialsvClientTest.cpp, as small as it gets.
#include <cstdint>
#include <cstdlib>
#include <string>

#include "net/http/Unpack.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/Envelope.h"
#include "records/methods/Account.h"
#include "records/methods/Arena.h"
#include "records/methods/Home.h"

namespace {

struct Requester : engine::Tracked {
  template <class Request>
  void Ask(const Request& request, const HttpReply& reply) {
    outcomes = ends = 0;
    SocialsvProtoGen::Send(request, {this, [this](auto) { outcomes++; }},
                           {this, [this](int64_t, const std::string&) { outcomes++; }});
    receive(reply);
    receive = nullptr;
    if (outcomes != 1 || ends != 1) std::abort(); // exactly one of success, warning and error; then it is over
  }

  int outcomes = 0;
  int ends = 0;
  RecvFunc receive;
  engine::Connection sending =
      SocialsvProtoGen::onSendCall.Connect({this, [this](const auto&, int, const RecvFunc& given) {
                                              receive = given;
                                              return 0;
                                            }});
  engine::Connection errors =
      SocialsvProtoGen::onErrorRecvCall.Connect({this, [this](int64_t, const std::string&, bool) { outcomes++; }});
  engine::Connection over =
      SocialsvProtoGen::onRecvCall.Connect({this, [this](int64_t, std::string_view, int) { ends++; }});
};

} // namespace

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  static Requester requester;
  const std::string_view text(reinterpret_cast<const char*>(data), size);
  for (int64_t status : {200, 405}) {
    const HttpReply reply{status, std::string(text), ""};
    requester.Ask(proto::ConnectSendData(), reply);
    requester.Ask(proto::CompleteSubTutorialSendData(), reply);
    requester.Ask(proto::GetHomeSendData(), reply);
    requester.Ask(proto::GetArenaTargetUserListSendData(), reply);
  }
  constexpr size_t limit = 100'000;
  const auto unpacked = Unpack(text, limit);
  if (unpacked && unpacked->size() > limit) std::abort();
  return 0;
}
