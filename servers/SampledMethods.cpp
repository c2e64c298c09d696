/*
 * Supplies social methods that have no function of their own, and finds reply types by method
 * name. MethodOf in the social server asks here only after SocialMethods::Find gave nothing.
 */
#include "SocialTurn.h"
#include "records/methods/AllMethods.h"
#include "records/methods/SocialMethods.h"

namespace servers {
namespace {

// There is nothing to do for these here, and nothing to tell.
constexpr int doneAtOnce[] = {proto::RegisterAccountSendData::Method, proto::ActiveSendData::Method,
                              proto::DebugLogSendData::Method, proto::AskedReviewUserSendData::Method};

template <class Request>
typename Request::Reply GiveSampleOrRefuse(SocialTurn& turn, const Request&) {
  const std::string name(proto::socialMethods[Request::Method].name);
  // A reply with fields needs a sample. One without fields could tell nothing of a failure, so
  // only the methods in doneAtOnce succeed; everything else ends in the refusal below.
  if constexpr (!std::is_empty_v<typename Request::Reply>) {
    if (turn.common.HasSample(name)) return turn.common.Sample<typename Request::Reply>(name);
  } else if (std::ranges::count(doneAtOnce, Request::Method)) {
    return {};
  }
  // Without a function nothing has changed: a success would be a lie.
  Refuse(SvErr::Generic, name + ": the server has no answer to this yet.");
}

#define SAMPLED(Name) answers<GiveSampleOrRefuse<proto::Name##SendData>>,
// Fills the place with an empty entry, so that the index of those behind it remains the method's
// id.
#define NOBODYS(...) SocialMethod{},

constexpr SocialMethod sampledMethods[] = {SOCIAL_METHODS(SAMPLED, NOBODYS, NOBODYS)};

} // namespace

const engine::Type* FindReply(std::string_view method) {
#define REPLY(Name) \
  if (method == #Name) return &engine::typeOf<proto::Name##ReceiveData>;
#define NOTHING(...)
  SOCIAL_METHODS(REPLY, NOTHING, NOTHING)
  return nullptr;
}

const SocialMethod* FindSampledMethod(int id) {
  // The id must lie within the table, as there is no check here.
  return sampledMethods[id].answer ? &sampledMethods[id] : nullptr;
}

} // namespace servers
