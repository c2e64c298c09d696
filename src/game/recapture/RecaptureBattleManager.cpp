#include "game/recapture/RecaptureBattleManager.h"

#include <algorithm>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/time/ScheduleSimpleEx.h"
#include "records/player/Events.h"

void RecaptureBattleManager::UpdateCache(int32_t event_top_id) {
  recaptureBattleCache = nullptr;
  const auto* player = DiffResultDataManagerGen::Current();
  if (!player) return;
  for (const auto& event : player->event_top_cache()) {
    const bool isAsked = event_top_id == -1 || event->event_topid == event_top_id;
    if (!isAsked || event->recapture_battle.empty() || !ScheduleSimpleEx::Available(event->schedule)) continue;
    recaptureBattleCache = event;
    return;
  }
}
