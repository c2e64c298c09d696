#include "Campaigns.h"

#include "Events.h"
#include "Passes.h"
#include "game/missions/StoryCampaigns.h"

namespace servers {
namespace {

bool HoldsFor(const cache::EventBattleBoostCache& boost, int32_t storyid) {
  const bool isHard = StoryId::SmallId(storyid) >= ConstGen::StoryIdGroupSHard;
  const StoryType type = StoryId::GetStoryType(storyid);
  if (type != StoryType::Grow && isHard != (boost.is_hard > 0)) return false;
  if (!StoryCampaigns::NamesItsStories(boost)) return boost.story_type == type;
  return StoryCampaigns::HoldsFor(boost, type, StoryId::LargeId(storyid), StoryId::MiddleId(storyid));
}

bool Raises(ZunEventType boost, RewardType reward) {
  switch (boost) {
    case ZunEventType::BattleBoostExpUser:
      return reward == RewardType::ExpUser;
    case ZunEventType::BattleBoostMoney:
    case ZunEventType::CoopBoostMoney:
      return reward == RewardType::Money;
    case ZunEventType::BattleBoostItem:
    case ZunEventType::CoopBoostDrop:
      return reward == RewardType::Item;
    default:
      return false;
  }
}

} // namespace

void AddCampaigns(SocialTurn& turn, BattleType type, int32_t contentid, std::vector<cache::RewardSimple>& rewards) {
  constexpr int32_t whole = 1000;
  const auto raise = [&](ZunEventType boost, int32_t rate) {
    for (cache::RewardSimple& reward : rewards) {
      if (!Raises(boost, reward.type)) continue;
      const int64_t more = int64_t(reward.num) * rate;
      reward.num += int32_t(more / whole) + (turn.common.chance.Happens(int32_t(more % whole), whole) ? 1 : 0);
    }
  };
  for (const proto::EventTopCacheInfo& event : Events(turn)) {
    if (!IsRunning(turn, event.main_schedule)) continue;
    if (type == BattleType::Story) {
      for (const auto& boost : event.battle_boosts) {
        if (HoldsFor(boost, contentid)) raise(boost.event_info.event_type, boost.rate);
      }
    } else if (type == BattleType::Coop) {
      for (const auto& boost : event.coop_boosts) raise(boost.event_info.event_type, boost.rate);
    }
  }
  constexpr int32_t perCent = whole / 100;
  raise(ZunEventType::BattleBoostExpUser, PassBonus(turn, PurchaseItemEffectType::BattleBoostExpUser) * perCent);
  raise(ZunEventType::BattleBoostItem, PassBonus(turn, PurchaseItemEffectType::BattleBoostItem) * perCent);
}

} // namespace servers
