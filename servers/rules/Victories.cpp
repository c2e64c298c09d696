/*
 * Works out and hands out what a won or skipped battle gives, from one `battlereward` row found by
 * battle type and content id. A victory is first recorded as won and counted, then the repeated
 * rewards are drawn, raised by bonuses and paid, and last come those for the first time and for
 * sub-goals. Skips share the repeated part but leave out the first victory and the sub-goals.
 * Lists for display read the same row without drawing or giving anything.
 */
#include "Victories.h"

#include "BossBonuses.h"
#include "Campaigns.h"
#include "Goods.h"
#include "Missions.h"
#include "Passes.h"
#include "Stars.h"
#include "Stories.h"
#include "data/tables/BattleTables.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "records/player/ServerConst.h"
#include "records/player/Story.h"
#include "records/player/User.h"

namespace servers {
namespace {

// An empty set name means that there is no such reward, so each one is checked before use.
struct BattleReward {
  int32_t expUser = 0;
  int32_t expCard = 0;
  int32_t expChara = 0;
  int32_t money = 0;
  std::string drops;    // these name sets of rewards
  std::string first;    // for the first victory
  std::string subgoals; // a line for each sub-goal
  DESCRIBE(BattleReward, expUser, expCard, expChara, money, drops, first, subgoals)
};
using BattleRewardContainer = LongKeyContainerBase<GroupRow<int64_t, BattleReward>>; // one entry each
const TableClass<BattleRewardContainer> battleRewards("battlereward");

// Those of content/tables/battlesubgoal.csv.
bool IsReached(int32_t subgoal, const Battle::Record& record) {
  switch (subgoal) {
    case 0: // a story with fewer than three
      return true;
    case 1:
      return record.fallen == 0;
    case 2:
      return record.actions <= 10;
    case 3:
      return record.specials >= 3;
    case 4:
      return record.assists >= 3;
    case 5:
      return record.actions <= 15;
    case 6:
      return record.specials >= 1;
    case 7:
      return record.assists >= 1;
    default:
      return false;
  }
}

// Bits 0 to 2 of the story's flag stand for its three sub-goals, bit 3 says that all are reached.
std::vector<cache::RewardSimple> ReachSubgoals(SocialTurn& turn, int32_t storyid, const std::string& set,
                                               const Battle::Record& record) {
  const auto row = turn.Table<StoryContainer>().Get(storyid);
  auto story = turn.Find<proto::UserStoryInfo>(storyid);
  std::vector<cache::RewardSimple> rewards;
  // Needs the player's record of the story, which is why RewardVictory calls WinFirst before this.
  if (!row || !story) return rewards;
  // The set's lines are matched to the sub-goals by position: the second line belongs to
  // `subgoalid2`.
  const std::vector<cache::RewardSimple> samples =
      set.empty() ? std::vector<cache::RewardSimple>() : RewardsOf(turn, set);
  const int32_t subgoals[] = {row->subgoalid1, row->subgoalid2, row->subgoalid3};
  for (size_t i = 0; i < std::size(subgoals); i++) {
    const int32_t flag = 1 << i;
    // A bit that is set stays set, and its reward isn't given again. With flag 1 and sub-goals 1
    // and 2 reached now, only the second pays, and the flag becomes 3.
    if ((story->subgoal_flag & flag) || !IsReached(subgoals[i], record)) continue;
    story->subgoal_flag |= flag;
    // Sub-goal 0 sets its bit too, so that a story with fewer can be completed, but gives nothing.
    if (subgoals[i] != 0 && i < samples.size()) rewards.push_back(samples[i]);
  }
  // Sets bit 3, so a story with all three has 7 + 8 = 15.
  if (HasAllSubgoals(*story)) story->subgoal_flag |= 1 << std::size(subgoals);
  // CountStars gets only the id, not this copy, so the copy is stored first.
  turn.Put(*story);
  CountStars(turn, storyid);
  return rewards;
}

std::vector<cache::RewardSimple> PointsOf(const BattleReward& row) {
  std::vector<cache::RewardSimple> points{{RewardType::ExpUser, 0, row.expUser},
                                          {RewardType::ExpCard, 0, row.expCard},
                                          {RewardType::ExpChara, 0, row.expChara},
                                          {RewardType::Money, 0, row.money}};
  // Zeros are dropped here, so that the rounding up further on can't turn them into something.
  std::erase_if(points, [](const cache::RewardSimple& reward) { return reward.num == 0; });
  return points;
}

// Materials for runes, with some luck.
std::vector<cache::RewardSimple> RewardsWithoutStamina(SocialTurn& turn) {
  constexpr int32_t rankupItem = 3001;
  const proto::ServerConstInfo& of = turn.Constants();
  std::vector<cache::RewardSimple> rewards;
  const auto draw = [&](int32_t rate, int32_t itemid, int32_t num) {
    // Rates are out of 10000, so 2500 is one in four. The two draws are independent: both, one or
    // neither may give something.
    if (num > 0 && turn.common.chance.Happens(rate, 10000)) rewards.push_back({RewardType::Item, itemid, num});
  };
  draw(of.coop_battle_reward_no_boost_rune_rankup_rate, rankupItem, of.coop_battle_reward_no_boost_rune_rankup_num);
  draw(of.coop_battle_reward_no_boost_rune_refine_rate, of.rune_refine_cost_item,
       of.coop_battle_reward_no_boost_rune_refine_num);
  return rewards;
}

std::vector<cache::RewardSimple> RewardsOfEachVictory(SocialTurn& turn, BattleType type, int32_t contentid,
                                                      const BattleReward& row, int32_t bossBonus, bool isFull = true) {
  // Such a co-op victory gives neither points nor drops of the row; other types get half of theirs
  // instead.
  if (!isFull && type == BattleType::Coop) return RewardsWithoutStamina(turn);
  std::vector<cache::RewardSimple> rewards = PointsOf(row);
  if (!row.drops.empty()) std::ranges::copy(DrawRewards(turn, row.drops), std::back_inserter(rewards));
  if (type == BattleType::Story && StoryId::IsEvent(contentid)) { // told in hundredths of a per cent
    // From here on the bonus counts in thousandths, hence the division: a pass with 2500, that is
    // 25 per cent, adds 250.
    bossBonus += PassBonus(turn, PurchaseItemEffectType::BattleBoostEventPoint, StoryId::LargeId(contentid)) / 10;
  }
  for (cache::RewardSimple& reward : rewards) {
    // 40 event points with a bonus of 250 become 50. The product is taken in 64 bits, as it may
    // not fit into 32.
    if (reward.type == RewardType::MoneyEventPoint) reward.num += int32_t(int64_t(reward.num) * bossBonus / 1000);
    // Halves after the bonus and rounds up: 5 becomes 3, and 1 stays 1.
    if (!isFull) reward.num = (reward.num + 1) / 2; // floods take tickets, so they never give nothing
  }
  // Comes after the halving, so what is added from here on isn't halved.
  AddCampaigns(turn, type, contentid, rewards);
  if (type == BattleType::Story) AddEventPoints(turn, contentid, rewards);
  return rewards;
}

void CountVictory(SocialTurn& turn, BattleType type, int32_t contentid) {
  Count(turn, RecordCountType::PveWin);
  const bool isWithOthers = type == BattleType::Coop || type == BattleType::EventFloodCoop;
  if (isWithOthers) Count(turn, RecordCountType::CoopClearWithUserMatch);
  if (type == BattleType::Story && StoryId::IsEvent(contentid)) {
    Count(turn, CompleteCountType::StoryEventTopidClearCount, StoryId::LargeId(contentid));
  }
}

// Records the victory as well as answering, so it must run just once for each. A second call for
// the same battle would say it isn't the first. Stories keep this in their own record, other
// battles in `won_battles`, where the check before keeps out duplicates.
bool WinFirst(SocialTurn& turn, BattleType type, int32_t contentid) {
  if (type == BattleType::Story) return ClearStory(turn, contentid);
  if (HasWonBefore(turn, type, contentid)) return false;
  turn.player->won_battles.push_back(BattleContentKey(type, contentid));
  return true;
}

} // namespace

bool HasWonBefore(const SocialTurn& turn, BattleType type, int32_t contentid) {
  if (type == BattleType::Story) return IsCleared(turn, contentid);
  return std::ranges::count(turn.player->won_battles, BattleContentKey(type, contentid)) > 0;
}

// Takes whole sets where a victory draws from them, and leaves out bonuses and campaigns. Without
// a row all three lists stay empty.
VictorySamples SamplesOf(const SocialTurn& turn, BattleType type, int32_t contentid) {
  VictorySamples samples;
  const auto group = turn.Table<BattleRewardContainer>().Get(BattleContentKey(type, contentid));
  if (!group) return samples;
  const BattleReward& row = group->container.items.at(0);
  samples.each = PointsOf(row);
  if (!row.drops.empty()) std::ranges::copy(RewardsOf(turn, row.drops), std::back_inserter(samples.each));
  if (type == BattleType::Story) AddEventPoints(turn, contentid, samples.each);
  if (!row.first.empty()) samples.first = RewardsOf(turn, row.first);
  if (!row.subgoals.empty()) samples.subgoals = RewardsOf(turn, row.subgoals);
  return samples;
}

std::vector<cache::RewardCommon> RewardSkip(SocialTurn& turn, int32_t storyid) {
  // The only difference from the bonus: a skip counts as a victory for the records.
  CountVictory(turn, BattleType::Story, storyid);
  return RewardSkipBonus(turn, storyid);
}

std::vector<cache::RewardCommon> RewardSkipBonus(SocialTurn& turn, int32_t storyid) {
  const auto group = turn.Table<BattleRewardContainer>().Get(BattleContentKey(BattleType::Story, storyid));
  if (!group) return {};
  // No battle was fought, so the boss bonus comes from BestBossBonus rather than from
  // WinBossBonus.
  return PayOut(turn, RewardsOfEachVictory(turn, BattleType::Story, storyid, group->container.items.at(0),
                                           BestBossBonus(turn, storyid)));
}

proto::FinishActionsvRoomReceiveData RewardVictory(SocialTurn& turn, BattleType type, int32_t contentid,
                                                   const Battle::Record& record, bool isFull) {
  proto::FinishActionsvRoomReceiveData reply;
  const auto group = turn.Table<BattleRewardContainer>().Get(BattleContentKey(type, contentid));
  const bool isStory = type == BattleType::Story;
  // Stands before the check of the row, so that a battle without rewards is still recorded as won
  // and counted.
  const bool isFirst = WinFirst(turn, type, contentid);
  CountVictory(turn, type, contentid);
  if (!group) return reply;
  const BattleReward& row = group->container.items.at(0);

  const int32_t bossBonus = isStory ? WinBossBonus(turn, contentid) : 0;
  reply.rewards = PayOut(turn, RewardsOfEachVictory(turn, type, contentid, row, bossBonus, isFull));
  if (isFirst && !row.first.empty()) reply.once_rewards = GiveAll(turn, DrawRewards(turn, row.first));
  if (isStory) reply.subgoal_rewards = GiveAll(turn, ReachSubgoals(turn, contentid, row.subgoals, record));
  // Sent after each victory in a story, even if no sub-goal was newly reached.
  if (isStory && !row.subgoals.empty()) reply.subgoal_samples = RewardsOf(turn, row.subgoals);
  return reply;
}

} // namespace servers
