/*
 * Forwards to the platform object in `social`, unlocking for a mission only when its row exists
 * and carries an achievement number above 0.
 */
#include "game/missions/AchievementUtility.h"

#include "data/tables/MissionTables.h"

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
