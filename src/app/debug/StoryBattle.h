#pragma once

#include <cstdint>

// Begins the battle of a story without the pages that lead there, and lets it play itself: for pictures and tests.
namespace StoryBattle {

void Begin(int32_t story_id);

} // namespace StoryBattle
