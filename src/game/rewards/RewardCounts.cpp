// How many of a reward the player has.

#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/ItemTables.h"
#include "game/events/EventFloodCoopManager.h"
#include "game/events/EventTopCacheInfoEx.h"
#include "game/events/WorldStepupCountManager.h"
#include "game/home/UserManager.h"
#include "game/items/ItemManager.h"
#include "game/items/RuneManager.h"
#include "game/rewards/RewardManager.h"
#include "game/story/StoryManager.h"
#include "records/player/Items.h"

namespace {

// Distinct from 0, which is a real count of nothing owned.
constexpr int64_t uncounted = -1;

int32_t AvailableFloodTopId() {
  const auto top = EventFloodCoopManager::GetAvailableEventFloodCoopEventTopCache();
  return top ? top->event_topid : 0;
}

// A limit break item counts per card, with the card in param1; without one there is no single
// stock to report. Status-up items are never counted.
int64_t ItemNum(const cache::RewardSimple& reward) {
  const auto item = ItemContainer::Find(reward.id);
  const bool isOfNobody = ItemContainerEx::IsCardLimitBreak(item) && reward.param1 == 0;
  return isOfNobody || ItemContainerEx::IsCharaStatusUp(item) ? uncounted
                                                              : ItemManager::GetHaveNum(reward.id, reward.param1);
}

} // namespace

int32_t RewardManager::GetItemImageByID(int32_t itemId) {
  const auto item = ItemContainer::Find(itemId);
  return item ? item->image : 0;
}

// Takes the first held event that has carnivals, in cache order. On failure topId is 0, so a
// caller may use it without looking at the result.
bool RewardManager::TryGetEventCarnivalEventTopId(int32_t& topId) {
  topId = 0;
  for (const auto& top : DiffResultDataManagerGen::Current().event_top_cache()) {
    if (top->event_carnivals.empty() || !EventTopCacheInfoEx::IsHeld(*top)) continue;
    topId = top->event_topid;
    return true;
  }
  return false;
}

int64_t RewardManager::GetRewardHaveNum(const Simple& reward) const {
  using enum RewardType;
  if (!UserManager::isValid()) return uncounted;
  const UserManager& user = *UserManager::instance();
  // A positive param1 names the event itself; otherwise the available one is used. The lookup is
  // passed as a function so that it runs only when needed: MoneyRaidBeat with param1 0 asks
  // StoryManager, with param1 12 it reads the money of event 12 directly.
  const auto ofEvent = [&](auto available) {
    return user.GetMoney(reward.type, reward.param1 > 0 ? reward.param1 : available());
  };
  switch (reward.type) {
    case Item:
      return ItemNum(reward);
    case Rune:
      return RuneManager::GetRuneNum(reward.id);
    case PaypointFree:
      return user.paypoint();
    case EventCardLimitBreakParam1:
    case EventCardLimitBreakParam2:
      // Ids below 1 name no item, so they give uncounted, not 0.
      return reward.id < 1 ? uncounted : ItemContainerEx::GetLimitBreakItemNum(reward.id);
    case RaidRescueTicket:
      return user.GetLimitedPoint(LimitedPointType::RaidRescueTicket,
                                  reward.param1 > 0 ? reward.param1 : StoryManager::GetAvailableRaidEventTopId());
    case Money:
    case MoneyArena:
    case MoneyArenaTrinity:
    case MoneyLimitBreakPieceBattle:
    case MoneyLimitBreakPieceAssist:
    case MoneyLimitBreakPieceBattleFestival:
    case MoneyLimitBreakPieceAssistFestival:
    case MoneyLimitBreakPieceBattleShopLimited:
    case MoneyLimitBreakPieceAssistShopLimited:
    case MoneyGuild:
    case MoneyRecaptureBattle:
      return user.GetMoney(reward.type);
    case MoneyEventPoint:
    case MoneyEventBossTicket:
      return ofEvent(&StoryManager::GetAvailableSenarioEventTopId);
    case MoneyRaidBeat:
    case MoneyRaidRescue:
      return ofEvent(&StoryManager::GetAvailableRaidEventTopId);
    case MoneyEventGuildBattleRaid:
      return ofEvent(&StoryManager::GetAvailableGuildEventTopId);
    case MoneyFloodCoopTicket:
      return ofEvent(AvailableFloodTopId);
    case MoneyWorldPoint:
      return ofEvent(&WorldStepupCountManager::GetAvailableEventId);
    case MoneyEventCarnival:
      // Unlike the event currencies above, param1 is passed on as it is, with no fallback to a
      // running event when it is 0.
      return user.GetMoney(reward.type, reward.param1);
    default:
      // Types not listed, cards and titles among them, have no count here. A new currency needs
      // its own case or it will be reported as uncounted.
      return uncounted;
  }
}
