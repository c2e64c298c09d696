/*
 * Describes story progress as plain records for stories, books, series and story types. Each Diff
 * struct pairs a modify list of full entries with a del list of bare keys, so a removal needs no
 * more than the key.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "engine/describe/Description.h"
#include "records/data/Common.h"
#include "records/data/Story.h"
#include "records/enums/Story.h"

// How far the player is in the stories.

namespace proto {

struct UserStoryInfo {
  int32_t storyid = 0;
  StoryState state{};
  // Room for 16 bits, while subgoal_flag has 32 including the sign bit.
  uint16_t lock_index_flags = 0;
  int32_t subgoal_flag = 0;
  std::vector<cache::RewardSimple> rewards;
  DESCRIBE(UserStoryInfo, storyid, state, lock_index_flags, subgoal_flag, rewards)
};

struct DiffUserStory {
  std::vector<UserStoryInfo> modify;
  std::vector<int32_t> del;
  DESCRIBE(DiffUserStory, modify, del)
};

// Normal and hard progress are stored side by side, so an update for one difficulty must leave the
// other pair alone.
struct UserStoryBookInfo {
  int32_t story_bookid = 0;
  int32_t subgoal_clear_count_normal = 0;
  int32_t subgoal_clear_count_hard = 0;
  std::vector<StoryBookSubgoalTotalRewardInfo> subgoal_total_reward_state_normal;
  std::vector<StoryBookSubgoalTotalRewardInfo> subgoal_total_reward_state_hard;
  DESCRIBE(UserStoryBookInfo, story_bookid, subgoal_clear_count_normal, subgoal_clear_count_hard,
           subgoal_total_reward_state_normal, subgoal_total_reward_state_hard)
};

struct DiffUserStoryBook {
  std::vector<UserStoryBookInfo> modify;
  std::vector<int32_t> del;
  DESCRIBE(DiffUserStoryBook, modify, del)
};

struct UserStorySeriesInfo {
  int32_t story_seriesid = 0;
  int32_t subgoal_clear_count = 0;
  std::vector<StoryBookSubgoalTotalRewardInfo> subgoal_total_reward_state;
  DESCRIBE(UserStorySeriesInfo, story_seriesid, subgoal_clear_count, subgoal_total_reward_state)
};

struct DiffUserStorySeries {
  std::vector<UserStorySeriesInfo> modify;
  std::vector<int32_t> del;
  DESCRIBE(DiffUserStorySeries, modify, del)
};

struct UserStoryTypeInfo {
  StoryType story_type{};
  DESCRIBE(UserStoryTypeInfo, story_type)
};

// An entry holds nothing but its key, so modify can state that a type is present and del that it
// is gone.
struct DiffUserStoryType {
  std::vector<UserStoryTypeInfo> modify;
  std::vector<StoryType> del;
  DESCRIBE(DiffUserStoryType, modify, del)
};

} // namespace proto
