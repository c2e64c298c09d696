#include "game/events/EventFloodCoopManager.h"

#include "data/player/DiffResultDataManagerGen.h"
#include "game/events/EventTopCacheInfoEx.h"
#include "records/player/Events.h"
#include "records/player/ServerConst.h"

std::shared_ptr<proto::EventTopCacheInfo> EventFloodCoopManager::GetOpenEventFloodCoopEventTopCache() {
  const auto* player = DiffResultDataManagerGen::Current();
  if (!player) return nullptr;
  for (const auto& top : player->event_top_cache()) {
    if (!top->flood_coops.empty() && EventTopCacheInfoEx::IsOpen(*top)) return top;
  }
  return nullptr;
}

int64_t EventFloodCoopManager::GetPersonalGuildScorePoint(int32_t eventTopId) {
  const auto* player = DiffResultDataManagerGen::Current();
  const auto score = player ? player->user_flood_coop().Find(eventTopId) : nullptr;
  return score ? score->guild_point_score : 0;
}

int64_t EventFloodCoopManager::GetPersonalGuildScorePointMax() {
  const auto* player = DiffResultDataManagerGen::Current();
  return player && player->server_const() ? player->server_const()->flood_coop_guild_mission_need_value : 0;
}
