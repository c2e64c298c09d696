#pragma once

#include <cstdint>

#include "engine/base/Callback.h"
#include "net/social/Refused.h"
#include "records/enums/Battle.h"

class Page;

namespace StoryBattles {

// Leads from a page into the battle of the story that the server has begun. Until the battle's own page takes over,
// that page is busy. When the player gives up the way there, everything is as before and on_cancel runs. A room that
// the server refuses leads to the title, or to who hears of it by on_refused.
void Enter(Page& page, WorkerType type, int32_t story_id, const engine::Callback<void()>& on_cancel = {},
           const Refused& on_refused = {});

} // namespace StoryBattles
