/*
 * Counts the stars of stories by book, or by series for towers, and turns the sums into steps with
 * rewards. CountStars adds up from the story table and rebuilds the steps from the table of star
 * rewards, taking over from the stored ones just what was received. To receive, Take marks open
 * steps in a copy of the player's record and grants what they bring, and the caller puts the
 * record back.
 */
#include "Stars.h"

#include <bit>
#include <set>

#include "Goods.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "game/story/StoryUtility.h"
#include "records/player/Story.h"

namespace servers {
namespace {

using Step = proto::StoryBookSubgoalTotalRewardInfo;
using State = StoryBookSubgoalTotalRewardState;

// The count is the whole sum needed, not what comes on top of the step before. It must differ
// among the rows of one group with the same hard, as UpdateSteps finds a former step by it.
struct StarReward {
  bool hard = false;
  int32_t count = 0; // of stars
  RewardType type{};
  int32_t id = 0;
  int32_t num = 0;
  DESCRIBE(StarReward, hard, count, type, id, num)
};
using StarRewardContainer = IntKeyContainerBase<GroupRow<int32_t, StarReward>>; // by the book or the series
const TableClass<StarRewardContainer> starRewards("stars");

int32_t StarsIn(const SocialTurn& turn, const StoryRow& row) {
  const auto story = turn.Find<proto::UserStoryInfo>(row.key);
  if (!story) return 0;
  // Flags count just for goals that the story has: without a second goal the mask is 0b101, and a
  // flag of 0b111 gives 2 stars.
  const int32_t flags = (row.subgoalid1 != 0) | (row.subgoalid2 != 0) << 1 | (row.subgoalid3 != 0) << 2;
  return std::popcount(uint32_t(story->subgoal_flag & flags));
}

// What was received stays so.
void UpdateSteps(const SocialTurn& turn, int32_t group, bool isHard, int32_t stars, std::vector<Step>& steps) {
  const auto rewards = turn.Table<StarRewardContainer>().Get(group);
  // Leaves steps empty, so a group without rewards ends with none.
  const std::vector<Step> before = std::exchange(steps, {});
  if (!rewards) return;
  for (const StarReward& reward : rewards->container.items) {
    if (reward.hard != isHard) continue;
    const auto old = std::ranges::find(before, reward.count, &Step::count);
    // With steps at 10, 20 and 30, the first received and 20 stars, the states become Received,
    // Open and Close. A step whose count was changed in the table isn't found here and starts as a
    // new one.
    const bool isReceived = old != before.end() && old->state == State::Received;
    steps.push_back({.count = reward.count,
                     .state = isReceived              ? State::Received
                              : stars >= reward.count ? State::Open
                                                      : State::Close,
                     .reward_simple = RewardOf(reward.type, reward.id, reward.num)});
  }
}

// A count of 0 takes all open steps. The steps are changed in place, so the caller has to store
// the record they belong to.
std::vector<cache::RewardCommon> Take(SocialTurn& turn, std::vector<Step>& steps, int32_t count) {
  std::vector<cache::RewardCommon> rewards;
  for (Step& step : steps) {
    if (step.state != State::Open || (count != 0 && step.count != count)) continue;
    step.state = State::Received;
    const cache::RewardSimple& reward = step.reward_simple;
    rewards.push_back({.type = reward.type, .id = reward.id, .num = reward.num, .param1 = reward.param1});
  }
  return Grant(turn, std::move(rewards));
}

// Also called with an empty list when there is no record. The callers use that record right
// afterwards, so they rely on Refuse not coming back.
void RefuseNone(const std::vector<cache::RewardCommon>& rewards) {
  if (rewards.empty()) Refuse(SvErr::Generic, "受け取れるごほうびがありません。");
}

// Of books the hard stories are counted by themselves. A tower's floors count together, and so do an event's bosses.
bool CountsAsHard(const StoryRow& row) {
  return StoryUtility::IsHard(row.key) && !StoryId::IsTower(row.key) && row.bossType == BossType::None;
}

} // namespace

// Sums are made anew instead of raised, so calling it again without a change gives the same
// record. Books and towers without rewards in the table are left alone.
void CountStars(SocialTurn& turn, int32_t storyid) {
  const bool isTower = StoryId::IsTower(storyid);
  const int32_t book = StoryId::BookId(storyid),
                series = StoryId::SeriesId(StoryId::CategoryId(storyid), StoryId::LargeId(storyid));
  if (!turn.Table<StarRewardContainer>().Get(isTower ? series : book)) return;
  int32_t usual = 0, hard = 0;
  for (const StoryRow& row : turn.Table<StoryContainer>().items) {
    // Floors of a tower belong together when their ids agree after the division, even if their
    // books differ.
    const bool isIn =
        isTower ? row.key / StoryId::LargeNum == storyid / StoryId::LargeNum : StoryId::BookId(row.key) == book;
    if (isIn) (CountsAsHard(row) ? hard : usual) += StarsIn(turn, row);
  }
  if (isTower) {
    auto info = turn.Find<proto::UserStorySeriesInfo>(series).value_or(
        proto::UserStorySeriesInfo{.story_seriesid = series, .subgoal_total_reward_state = {}});
    // CountsAsHard is false for towers, so usual holds all their stars.
    info.subgoal_clear_count = usual;
    UpdateSteps(turn, series, false, usual, info.subgoal_total_reward_state);
    return turn.Put(info);
  }
  auto info = turn.Find<proto::UserStoryBookInfo>(book).value_or(proto::UserStoryBookInfo{
      .story_bookid = book, .subgoal_total_reward_state_normal = {}, .subgoal_total_reward_state_hard = {}});
  info.subgoal_clear_count_normal = usual;
  info.subgoal_clear_count_hard = hard;
  UpdateSteps(turn, book, false, usual, info.subgoal_total_reward_state_normal);
  UpdateSteps(turn, book, true, hard, info.subgoal_total_reward_state_hard);
  turn.Put(info);
}

// One story stands for its whole book, since CountStars adds up all of it: five stories of one
// book lead to one call.
void CountAllStars(SocialTurn& turn) {
  std::set<int32_t> counted;
  for (const proto::UserStoryInfo& story : std::vector(turn.All<proto::UserStoryInfo>())) {
    if (counted.insert(StoryId::BookId(story.storyid)).second) CountStars(turn, story.storyid);
  }
}

// Adds up from the stories themselves, so books that CountStars skips for want of rewards count
// here too.
int32_t MainStoryStars(const SocialTurn& turn) {
  int32_t stars = 0;
  for (const StoryRow& row : turn.Table<StoryContainer>().items) {
    if (StoryId::IsMainStory(row.key)) stars += StarsIn(turn, row);
  }
  return stars;
}

std::vector<cache::RewardCommon> ReceiveBookStars(SocialTurn& turn, int32_t bookid, bool isHard, int32_t count) {
  auto book = turn.Find<proto::UserStoryBookInfo>(bookid);
  if (!book) RefuseNone({});
  auto rewards =
      Take(turn, isHard ? book->subgoal_total_reward_state_hard : book->subgoal_total_reward_state_normal, count);
  // Take has changed the steps in the copy; without this they would be open again next time.
  turn.Put(*book);
  return rewards;
}

std::vector<cache::RewardCommon> ReceiveSeriesStars(SocialTurn& turn, int32_t seriesid, int32_t count) {
  auto series = turn.Find<proto::UserStorySeriesInfo>(seriesid);
  if (!series) RefuseNone({});
  auto rewards = Take(turn, series->subgoal_total_reward_state, count);
  // Empty when no step is open, or when the count asked for belongs to one that is closed or
  // already received.
  RefuseNone(rewards);
  turn.Put(*series);
  return rewards;
}

} // namespace servers
