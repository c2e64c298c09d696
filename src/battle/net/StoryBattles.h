#pragma once

#include <cstdint>

#include "engine/base/Callback.h"
#include "records/enums/Battle.h"

class Page;

namespace StoryBattles {

// Leads from a page into the battle of the story that the server has begun. Until the battle's own page takes over,
// that page is busy. When the player gives up the way there, everything is as before and on_cancel runs.
void Enter(Page& page, WorkerType type, int32_t story_id, const engine::Callback<void()>& on_cancel = {});

} // namespace StoryBattles
