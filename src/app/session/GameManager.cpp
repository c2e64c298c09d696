#include "app/session/GameManager.h"

#include "data/tables/SceneTables.h"

void GameManager::OnUpdateScheduleVersion(int32_t version) {
  if (version == scheduleVersion_) return;
  scheduleVersion_ = version;
  notReleasedTags_.clear();
  for (const ScheduleTagListRow& row : ScheduleTagListContainer::instance()->items) {
    if (version < row.scheduleVer) notReleasedTags_.insert(row.key);
  }
}

bool GameManager::IsReleasedScheduleTag(std::string_view schedule_tag) const {
  return !notReleasedTags_.contains(schedule_tag);
}
