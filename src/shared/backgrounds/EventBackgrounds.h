#pragma once

#include <cstdint>

#include "engine/base/Callback.h"

struct StoryBookRow;
namespace proto {
struct EventTopCacheInfo;
}

// What lies behind the pages of an event: its backgrounds and cards, which take turns.
namespace EventBackgrounds {

void ResetEventBackGround(); // no turns, until the next one is loaded
// As its book says, or else the event itself. Either may be null, and is then looked up by what the other one says, or
// by the event top id. Raids have a background of their own where nothing is said.
void LoadEventBackground(bool is_raid, const StoryBookRow* book, const proto::EventTopCacheInfo* event,
                         int32_t event_topid = 0);
// Each frame; calls when the next one comes.
void UpdateEventBackGround(const engine::Callback<void()>& change_cb);
// Of the card that shows now, or else of the background.
int32_t GetEventRewardImageId();

} // namespace EventBackgrounds
