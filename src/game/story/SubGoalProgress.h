#pragma once

#include <cstdint>
#include <utility>

struct StoryRow;

// How many goals of their battles the player has reached, and how many there are: each is a star.
namespace SubGoalProgress {

using Progress = std::pair<int32_t, int32_t>;

Progress Of(const StoryRow& story, int32_t subgoal_flag);
Progress OfStory(int32_t story_id); // by the player's record
// Of a book's released stories, the hard ones or the others.
Progress OfBook(int32_t book_id, bool isHard);

} // namespace SubGoalProgress
