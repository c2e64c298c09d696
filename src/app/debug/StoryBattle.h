#pragma once

#include <cstdint>

#include "engine/tasks/Task.h"

// Begins the battle of a story without the pages that lead there, and lets it play itself: for pictures and tests.
namespace StoryBattle {

engine::Task<> Begin(int32_t story_id); // until it runs or is refused

} // namespace StoryBattle
