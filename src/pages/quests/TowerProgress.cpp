/*
 * Answers questions about one tower by joining two sources: the story tables, which know the
 * floors and their sub-goals, and the player's own records, which know what is done. Each function
 * turns the tower's number into a series id or filters stories by it, and keeps no state between
 * calls, so the numbers are as fresh as the records at the call.
 */
#include "pages/quests/TowerProgress.h"

#include <algorithm>

#include "assets/load/SingleAssetLoader.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerFinders.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "engine/text/Format.h"
#include "game/story/PlayerStories.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/images/ImageEx.h"

namespace TowerProgress {

namespace {

StoryContainerEx::Rows FloorsOf(int32_t llll) {
  return StoryContainerEx::Gets(StoryContainer::instance(), StoryType::TowerQuest, llll, -1, -1, true);
}

} // namespace

std::string GetTitle(int32_t llll) {
  const auto series = StorySeriesContainer::Find(StoryId::SeriesId(int32_t(StoryType::TowerQuest), llll));
  return series ? series->title : "";
}

// Shows nothing when the tower has no row or its imageid is below 1. An imageid of 7 loads
// "quest_tower_icon_07" from the quest atlas.
void LoadIcon(const engine::Ref<ImageEx>& image, int32_t llll) {
  const auto series = StorySeriesContainer::Find(StoryId::SeriesId(int32_t(StoryType::TowerQuest), llll));
  if (!image) return;
  if (!series || series->imageid < 1) return LoadSupportUtility::ShowNothing(image.Get());
  LoadSupportUtility::LoadSpriteFromAtlas(image->Object().GetOrAdd<SingleAssetLoader>(), *image, "quest",
                                          engine::Format("quest_tower_icon_{0:D2}", series->imageid));
}

// The first number comes from the player's stories and the second from the tables, so a floor
// never played still counts in the total.
std::pair<int32_t, int32_t> GetClearInfo(int32_t llll) {
  const auto cleared = std::ranges::count_if(PlayerStories::Of(StoryType::TowerQuest, llll),
                                             [](const auto& story) { return UserStoryInfoEx::IsClear(*story); });
  return {int32_t(cleared), int32_t(FloorsOf(llll).size())};
}

SubGoals GetSubGoalInfo(int32_t llll) {
  SubGoals goals;
  const auto& player = DiffResultDataManagerGen::Current();
  const auto series = player.user_story_series().Find(StoryId::SeriesId(int32_t(StoryType::TowerQuest), llll));
  if (!series) return goals;
  for (const StoryRow* floor : FloorsOf(llll)) {
    // Each comparison adds 0 or 1: a floor with sub-goal ids 12, 0 and 15 adds 2.
    goals.progressMax += (floor->subgoalid1 > 0) + (floor->subgoalid2 > 0) + (floor->subgoalid3 > 0);
  }
  goals.progress = series->subgoal_clear_count;
  goals.hasReward = std::ranges::count(series->subgoal_total_reward_state, StoryBookSubgoalTotalRewardState::Open,
                                       &proto::StoryBookSubgoalTotalRewardInfo::state) > 0;
  return goals;
}

} // namespace TowerProgress
