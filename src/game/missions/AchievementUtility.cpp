#include "game/missions/AchievementUtility.h"

#include <algorithm>

#include "data/tables/MissionTables.h"
#include "engine/device/Device.h"

void DeviceSocial::UnlockAchievement(int32_t number) {
  const auto& missions = MissionContainer::instance()->items;
  const auto mission = std::ranges::find(missions, number, &MissionRow::achievementId);
  if (mission != missions.end()) engine::Device::Current().Achieve(mission->desc);
}

void DeviceSocial::ShowAchievement(const Done& callback) {
  engine::Device::Current().ShowAchievements();
  callback(true);
}

void AchievementUtility::Initialize() {
  social->Initialize();
}

void AchievementUtility::UnlockAchievementForMission(int32_t missionid) {
  const auto mission = MissionContainer::Find(missionid);
  if (mission && mission->achievementId > 0) social->UnlockAchievement(mission->achievementId);
}

void AchievementUtility::ShowAchievement(const ISocial::Done& callback) {
  social->ShowAchievement(callback);
}
