#include "game/missions/AchievementUtility.h"

#include "data/tables/MissionTables.h"

void AchievementUtility::UnlockAchievementForMission(int32_t missionid) {
  const auto mission = MissionContainer::Find(missionid);
  if (mission && mission->achievementId > 0) social->UnlockAchievement(mission->achievementId);
}
