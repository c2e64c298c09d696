#include "SocialTurn.h"
#include "records/methods/AllMethods.h"
#include "records/methods/SocialMethods.h"

namespace servers {
namespace {

template <class Request>
typename Request::Reply GiveSample(SocialTurn& turn, const Request&) {
  if constexpr (std::is_empty_v<typename Request::Reply>) {
    return {};
  } else {
    const std::string name(proto::socialMethods[Request::Method].name);
    if (turn.common.HasSample(name)) return turn.common.Sample<typename Request::Reply>(name);
    throw Refusal(SvErr::Generic, name + ": the server has no answer to this yet.");
  }
}

#define SAMPLED(Name) answers<GiveSample<proto::Name##SendData>>,
#define NOBODYS(...) SocialMethod{},

constexpr SocialMethod methods[] = {SOCIAL_METHODS(SAMPLED, NOBODYS, NOBODYS)};

} // namespace

const SocialMethod* FindSampledMethod(int id) {
  return methods[id].answer ? &methods[id] : nullptr;
}

} // namespace servers
