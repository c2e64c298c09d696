// The map of the recapture battle, and how a battle begins there. What its guilds reach together, its ranking and its
// log are still to come.
#include <algorithm>

#include "records/SvErr.h"
#include "records/methods/RecaptureBattle.h"
#include "servers/rules/Decks.h"
#include "servers/rules/Events.h"
#include "servers/rules/Plays.h"
#include "servers/rules/Previews.h"

namespace servers {
namespace {

// Now, at any rate.
bool IsOn(const SocialTurn& turn) {
  return std::ranges::any_of(Events(turn), [&](const proto::EventTopCacheInfo& event) {
    return !event.recapture_battle.empty() && IsRunning(turn, event.main_schedule);
  });
}

proto::GetEventRecaptureBattleTopReceiveData GetTop(SocialTurn& turn,
                                                    const proto::GetEventRecaptureBattleTopSendData&) {
  if (!IsOn(turn)) Refuse(SvErr::EventScheduleEndWarn);
  auto top = turn.common.content.Read<proto::GetEventRecaptureBattleTopReceiveData>("recapture");
  for (proto::RecaptureBattleLocationInfo& location : top.locations) {
    auto& base = location.location_base;
    const BattlePreview battle = PreviewOf(turn, BattleType::RecaptureBattle, base.recapture_battle_locationid);
    base.recommend_power = battle.need_power;
    base.enemies = battle.enemies;
    base.offer_detail = battle.offers;
  }
  return top;
}

proto::StartEventRecaptureBattleReceiveData Start(SocialTurn& turn,
                                                  const proto::StartEventRecaptureBattleSendData& request) {
  if (!IsOn(turn)) return {.cancel_reason = {RecaptureBattleCancelReason::EventEnd}, .battle_user = {}};
  const int32_t location = request.recapture_battle_locationid;
  if (!HasBattle(turn, BattleType::RecaptureBattle, location)) Refuse(SvErr::Generic, "その場所はありません。");
  ChooseDeck(turn, DeckType::RecaptureBattle, request.select_deckid);
  BeginPlay(turn, BattleType::RecaptureBattle, location);
  return {};
}

const SocialMethods recapture{answers<GetTop>, answers<Start>};

} // namespace
} // namespace servers
