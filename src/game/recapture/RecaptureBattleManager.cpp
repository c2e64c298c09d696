#include "game/recapture/RecaptureBattleManager.h"

#include <algorithm>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/time/ScheduleSimpleEx.h"
#include "game/session/GameManager.h"
#include "game/tutorials/TutorialManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/RecaptureBattle.h"
#include "records/player/Events.h"
#include "records/player/ServerConst.h"
#include "ui/effects/Transitions.h"

namespace {

// As long as nobody has explained the event to the player.
const SpecialWay way("RecaptureBattle", TransitionType::RecaptureBattle, [] {
  const auto manager = RecaptureBattleManager::instance();
  const auto event = manager ? manager->recaptureBattleCache : nullptr;
  return event && ScheduleSimpleEx::Available(event->main_schedule) &&
         !TutorialManager::IsPlayedEventTopIDSubTutorial(event->event_topid);
});

} // namespace

void RecaptureBattleManager::UpdateCache(int32_t event_top_id) {
  recaptureBattleCache = nullptr;
  const auto* player = DiffResultDataManagerGen::Current();
  if (!player) return;
  for (const auto& event : player->event_top_cache()) {
    const bool isAsked = event_top_id == -1 || event->event_topid == event_top_id;
    if (!isAsked || event->recapture_battle.empty() || !ScheduleSimpleEx::Available(event->schedule)) continue;
    recaptureBattleCache = event;
    return;
  }
}

int32_t RecaptureBattleManager::DeckBattleMax() {
  const auto* player = DiffResultDataManagerGen::Current();
  return player && player->server_const() ? player->server_const()->recapture_battle_deck_battle_max_v170 : 0;
}

// A pending return to the home screen goes before everything else.
void RecaptureBattleManager::SendEndEventRecaptureBattle(const Done& success, const WarningCallback& warning,
                                                         int32_t /*send_count*/) {
  const auto leavesForHome = [] { return GameManager::isValid() && GameManager::instance()->IsHomeReturn(); };
  if (leavesForHome()) return;
  SocialsvProtoGen::Send(proto::EndEventRecaptureBattleSendData(),
                         {this,
                          [this, success, leavesForHome](auto reply) {
                            if (leavesForHome()) return;
                            endData = std::move(reply);
                            success();
                          }},
                         warning);
}
