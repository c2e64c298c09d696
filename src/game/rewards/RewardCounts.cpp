// How many of a reward the player has.

#include <algorithm>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/ItemTables.h"
#include "game/events/EventTopCacheInfoEx.h"
#include "game/events/WorldStepupCountManager.h"
#include "game/home/UserManager.h"
#include "game/items/ItemManager.h"
#include "game/rewards/RewardManager.h"
#include "game/story/StoryManager.h"
#include "records/player/Items.h"

namespace {

constexpr int64_t uncounted = -1;

// Of the first event that is held and has such a thing; 0 when there is none.
template <class Cache>
int32_t HeldWith(std::vector<Cache> proto::EventTopCacheInfo::*content) {
  const auto* player = DiffResultDataManagerGen::Current();
  if (!player) return 0;
  for (const auto& top : player->event_top_cache()) {
    if (!((*top).*content).empty() && EventTopCacheInfoEx::IsHeld(*top)) return top->event_topid;
  }
  return 0;
}

int64_t ItemNum(const cache::RewardSimple& reward) {
  const auto item = ItemContainer::Find(reward.id);
  const bool isOfNobody = ItemContainerEx::IsCardLimitBreak(item) && reward.param1 == 0;
  return isOfNobody || ItemContainerEx::IsCharaStatusUp(item) ? uncounted
                                                              : ItemManager::GetHaveNum(reward.id, reward.param1);
}

int64_t RuneNum(int32_t runeid) {
  const auto* player = DiffResultDataManagerGen::Current();
  return !player ? 0 : std::ranges::count_if(player->user_rune(), [runeid](const auto& rune) {
    return rune->runeid == runeid;
  });
}

} // namespace

int32_t RewardManager::GetItemImageByID(int32_t itemId) {
  const auto item = ItemContainer::Find(itemId);
  return item ? item->image : 0;
}

bool RewardManager::TryGetEventCarnivalEventTopId(int32_t& topId) {
  topId = HeldWith(&proto::EventTopCacheInfo::event_carnivals);
  return topId != 0;
}

int64_t RewardManager::GetRewardHaveNum(const Simple& reward) const {
  using enum RewardType;
  if (!UserManager::isValid()) return uncounted;
  const UserManager& user = *UserManager::instance();
  const auto ofEvent = [&](auto available) {
    return user.GetMoney(reward.type, reward.param1 > 0 ? reward.param1 : available());
  };
  switch (reward.type) {
    case Item:
      return ItemNum(reward);
    case Rune:
      return RuneNum(reward.id);
    case PaypointFree:
      return user.paypoint();
    case EventCardLimitBreakParam1:
    case EventCardLimitBreakParam2:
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
      return ofEvent([] { return HeldWith(&proto::EventTopCacheInfo::flood_coops); });
    case MoneyWorldPoint:
      return ofEvent(&WorldStepupCountManager::GetAvailableEventId);
    case MoneyEventCarnival:
      return user.GetMoney(reward.type, reward.param1);
    default:
      return uncounted;
  }
}
