#pragma once

#include <cstdint>

#include "core/objects/ComponentSingleton.h"
#include "records/enums/Story.h"

// Which stories the player has, and the one being played. Start-up adds it to the main object.
class StoryManager : public ComponentSingleton<StoryManager> {
 public:
  // What a play of a story costs.
  enum class StaminaType : int32_t { None, Main, Grow, EventBoss, Tower };

  int32_t storyId = 0;     // the one being played
  bool isSkip = false;     // the player skips the talk of stories
  bool isMemories = false; // stories are watched again

  // The player has a story of that type, series and book. 0 means any. `costsStamina` leaves out those that are free.
  static bool IsExistStory(StoryType type, int32_t large, int32_t middle, bool costsStamina);

  // How often the stories of that book for growth can still be played.
  static int32_t GetStoryGrowRemainPlayCount(int32_t story_bookid);

  COMPONENT(StoryManager, ComponentSingleton<StoryManager>)
};
