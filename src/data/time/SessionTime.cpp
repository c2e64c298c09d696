#include "data/time/SessionTime.h"

#include "data/time/SvTime.h"
#include "data/time/UnixTime.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/Results.h"

namespace {

engine::DateTime svTime;

} // namespace

void SessionTime::Init() {
  static engine::Connection replies;
  replies = SocialsvProtoGen::onCommonResultRecvCall.Connect([](const proto::CommonResultReceiveData* data) {
    if (data) Setup(data->session_time);
  });
}

void SessionTime::Setup(int64_t sv_time) {
  svTime = UnixTime::FromUnixTime(sv_time);
}

engine::DateTime SessionTime::Time() {
  return svTime;
}

bool SessionTime::Enable() {
  return SvTime::Now() < svTime;
}
