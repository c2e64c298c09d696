/*
 * Keeps the end time that the social server's replies carry, and judges it by the server's clock
 * in SvTime.
 */
#include "data/time/SessionTime.h"

#include "data/time/SvTime.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/Results.h"

namespace {

engine::DateTime sessionEnd(0, engine::DateTimeKind::Universal);

} // namespace

void SessionTime::Init() {
  // Static, so that the connection is kept after Init returns.
  static engine::Connection replies;
  replies = SocialsvProtoGen::onCommonResultRecvCall.Connect([](const proto::CommonResultReceiveData* data) {
    if (data) Setup(data->session_time);
  });
}

void SessionTime::Setup(int64_t sv_time) {
  sessionEnd = engine::DateTime::FromUnixSeconds(sv_time);
}

engine::DateTime SessionTime::Time() {
  return sessionEnd.ToLocal();
}

bool SessionTime::Enable() {
  return SvTime::Available(sessionEnd);
}
