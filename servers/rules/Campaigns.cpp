/*
 * Raises the rewards of a battle and adds event points to them. AddCampaigns goes through the
 * running events, then the player's passes, then the guild's rank, changing the amounts in place;
 * AddEventPoints appends rewards of its own. Both use Names to tell whether a campaign means a
 * story.
 */
#include "Campaigns.h"

#include "Events.h"
#include "Goods.h"
#include "Guilds.h"
#include "Passes.h"
#include "data/tables/GuildTables.h"
#include "data/tables/StoryTables.h"
#include "game/missions/StoryCampaigns.h"

namespace servers {
namespace {

// A campaign that names no stories of its own holds for its whole story type.
bool Names(const auto& campaign, int32_t storyid) {
  const StoryType type = StoryId::GetStoryType(storyid);
  if (!StoryCampaigns::NamesItsStories(campaign)) return campaign.story_type == type;
  return StoryCampaigns::HoldsFor(campaign, type, StoryId::LargeId(storyid), StoryId::MiddleId(storyid));
}

bool HoldsFor(const cache::EventBattleBoostCache& boost, int32_t storyid) {
  const bool isHard = StoryId::SmallId(storyid) >= ConstGen::StoryIdGroupSHard;
  const bool isGrow = StoryId::GetStoryType(storyid) == StoryType::Grow;
  // Stories of the type Grow have no split into normal and hard, so the campaign's flag is passed
  // over for them.
  return (isGrow || isHard == (boost.is_hard > 0)) && Names(boost, storyid);
}

RewardType RaisedBy(ZunEventType boost) {
  switch (boost) {
    case ZunEventType::BattleBoostExpUser:
      return RewardType::ExpUser;
    case ZunEventType::BattleBoostMoney:
    case ZunEventType::CoopBoostMoney:
      return RewardType::Money;
    case ZunEventType::BattleBoostItem:
    case ZunEventType::CoopBoostDrop:
      return RewardType::Item;
    default:
      return RewardType::None;
  }
}

} // namespace

// Rates are in thousandths. Each raise works on what the ones before have left, so two of 100 turn
// 100 into 110 and then 121.
void AddCampaigns(SocialTurn& turn, BattleType type, int32_t contentid, std::vector<cache::RewardSimple>& rewards) {
  constexpr int32_t whole = 1000;
  const auto raise = [&](RewardType raised, int32_t rate) {
    for (cache::RewardSimple& reward : rewards) {
      if (reward.type != raised) continue;
      const int64_t more = int64_t(reward.num) * rate;
      // The part below one is drawn by chance, so that small amounts gain too: 3 at a rate of 250
      // is 750 thousandths, which gives one more in three of four cases.
      reward.num += int32_t(more / whole) + (turn.common.chance.Happens(int32_t(more % whole), whole) ? 1 : 0);
    }
  };
  for (const proto::EventTopCacheInfo& event : Events(turn)) {
    if (!IsRunning(turn, event.main_schedule)) continue;
    if (type == BattleType::Story) {
      for (const auto& boost : event.battle_boosts) {
        if (HoldsFor(boost, contentid)) raise(RaisedBy(boost.event_info.event_type), boost.rate);
      }
    } else if (type == BattleType::Coop) {
      for (const auto& boost : event.coop_boosts) raise(RaisedBy(boost.event_info.event_type), boost.rate);
    }
  }
  // Pass bonuses come in per cent, so 20 becomes 200 thousandths.
  constexpr int32_t perCent = whole / 100;
  raise(RewardType::ExpUser, PassBonus(turn, PurchaseItemEffectType::BattleBoostExpUser) * perCent);
  raise(RewardType::Item, PassBonus(turn, PurchaseItemEffectType::BattleBoostItem) * perCent);

  const Guild* guild = GuildOf(turn, turn.player->userid);
  const auto rank = guild ? turn.Table<GuildRankContainer>().Get(guild->info.rank) : nullptr;
  // Without a guild or a row for its rank nothing more is raised, so whatever does not depend on a
  // guild has to stand above.
  if (!rank) return;
  raise(RewardType::ExpCard, rank->expCardRate);
  raise(RewardType::Money, rank->moneyRate);
  raise(RewardType::Item, rank->itemDropRate);
}

// The stamina is that of the story table, ten points for each: a story of 12 brings 120. An event
// adds one reward even if several of its entries name the story. AddCampaigns does not raise this
// type, so the order of the two calls does not change the points.
void AddEventPoints(const SocialTurn& turn, int32_t storyid, std::vector<cache::RewardSimple>& rewards) {
  constexpr int32_t forEachStamina = 10;
  const auto story = turn.Table<StoryContainer>().Get(storyid);
  if (!story || story->stamina == 0) return;
  const auto isMeant = [storyid](const auto& points) { return Names(points, storyid); };
  for (const proto::EventTopCacheInfo& event : Events(turn)) {
    if (!IsRunning(turn, event.main_schedule) || std::ranges::none_of(event.drop_story_event_points, isMeant)) continue;
    rewards.push_back(RewardOf(RewardType::MoneyEventPoint, event.event_topid, forEachStamina * story->stamina));
    rewards.back().view_type = RewardViewType::Bonus;
  }
}

} // namespace servers
