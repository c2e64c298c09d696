#include "game/missions/MissionManager.h"

#include <algorithm>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerFinders.h"
#include "data/time/SvTime.h"
#include "records/player/Events.h"
#include "records/player/User.h"
#include "settings/GlobalSettings.h"

std::shared_ptr<proto::EventTopCacheInfo> MissionManager::GetEventTopCacheInfoToTopID(int32_t eventTopId) {
  const auto* player = DiffResultDataManagerGen::Current();
  const auto event = player ? player->event_top_cache().Find(eventTopId) : nullptr;
  return event && SvTime::Available(event->main_schedule.start_time, event->schedule.end_time) ? event : nullptr;
}

int32_t MissionManager::GetEventPointIconID(int32_t eventTopId) {
  const auto event = GetEventTopCacheInfoToTopID(eventTopId);
  if (!event) return 0;
  if (!event->box_gachas.empty()) return event->box_gachas.front().point_iconid;
  const bool isStory = !event->drop_story_event_points.empty() && GlobalSettings::isValid();
  return isStory ? GlobalSettings::instance()->DefaultStoryPointIconID : event->point_iconid;
}

int32_t MissionManager::GetClearCount() {
  const auto* player = DiffResultDataManagerGen::Current();
  if (!player) return 0;
  return int32_t(std::ranges::count_if(player->user_mission(), [](const auto& mission) {
    return mission->state == MissionState::Clear &&
           (!UserMissionInfoEx::HasPeriod(*mission) || UserMissionInfoEx::Available(*mission));
  }));
}
