#include "battle/result/StoryReturn.h"
#include "battle/state/InGameMediator.h"
#include "shared/story/AdventureTop.h"

// A battle that the script of a story has played ends with the script, and leads back to the stories.

namespace {

void Leave(int32_t story_id) {
  StoryReturn::GoBack(story_id);
  InGameMediator::Destroy();
}

[[maybe_unused]] const bool isEntered = (AdventureTop::leaveBattle = &Leave) != nullptr;

} // namespace
