/*
 * Counts battle goals as a pair, reached ones first and existing ones second. Of does the counting
 * from a row and its flags, OfStory gives it the player's flags, and OfBook adds up OfStory over a
 * book.
 */
#include "game/story/SubGoalProgress.h"

#include <array>

#include "data/tables/BattleTables.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "game/story/StoryManager.h"
#include "records/player/Story.h"

namespace SubGoalProgress {

Progress Of(const StoryRow& story, int32_t subgoal_flag) {
  Progress progress;
  const std::array ids{story.subgoalid1, story.subgoalid2, story.subgoalid3};
  for (size_t i = 0; i < ids.size(); i++) {
    if (!BattleSubgoalContainer::Find(ids[i])) continue;
    progress.second++;
    // Bit i belongs to place i even if a place before it is empty: with goals in the first and
    // third and flags of 5, the result is 2 of 2.
    if (subgoal_flag & 1 << i) progress.first++;
  }
  return progress;
}

Progress OfStory(int32_t story_id) {
  const auto story = StoryContainer::Find(story_id);
  const StoryManager::Story info = StoryManager::GetStory(story_id);
  return story ? Of(*story, info ? info->subgoal_flag : 0) : Progress();
}

Progress OfBook(int32_t book_id, bool isHard) {
  Progress sum;
  for (const StoryRow* story :
       StoryContainerEx::Gets(StoryContainer::instance(), StoryId::CategoryIdForBookId(book_id),
                              StoryId::LargeIdForBookId(book_id), StoryId::MiddleIdForBookId(book_id), isHard, true)) {
    const Progress progress = OfStory(story->key);
    sum.first += progress.first;
    sum.second += progress.second;
  }
  return sum;
}

} // namespace SubGoalProgress
