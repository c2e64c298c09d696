// Raids, and steps that all players climb together. No event in content/server/everybody.json has any: they are over.
#include "records/SvErr.h"
#include "records/methods/EventGachas.h"
#include "records/methods/PvpAndRaids.h"
#include "servers/SocialTurn.h"

namespace servers {
namespace {

// Refuses eleven kinds of requests with the same error, that the event's schedule has ended. One
// template serves them all: each entry of the table below names a request type, and the type of
// the reply comes from its nested Reply. Neither the turn nor the request is read, so the answer
// is the same for every player.
template <class Request>
typename Request::Reply IsOver(SocialTurn&, const Request&) {
  // No return follows, since Refuse doesn't come back. That is why no Reply has to be built.
  Refuse(SvErr::EventScheduleEndWarn);
}

const SocialMethods raids{answers<IsOver<proto::GetEventRaidTopSendData>>,
                          answers<IsOver<proto::GetEventRaidListSendData>>,
                          answers<IsOver<proto::StartEventRaidSendData>>,
                          answers<IsOver<proto::EndBattleEventRaidSendData>>,
                          answers<IsOver<proto::GetResultEventRaidSendData>>,
                          answers<IsOver<proto::GetEventRescueRaidListSendData>>,
                          answers<IsOver<proto::StartEventRescueRaidSendData>>,
                          answers<IsOver<proto::GetEventRaidDamageRankingRewardInfoSendData>>,
                          answers<IsOver<proto::GetEventRaidRankingSendData>>,
                          answers<IsOver<proto::GetEventRaidDailyHighScoreListSendData>>,
                          answers<IsOver<proto::GetEventWorldStepupCountTopSendData>>};

} // namespace
} // namespace servers
