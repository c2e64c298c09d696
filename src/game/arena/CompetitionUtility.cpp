#include "game/arena/CompetitionUtility.h"

#include "game/quests/QuestUtility.h"
#include "game/session/GameManager.h"

std::vector<ContentType> CompetitionUtility::GetOpenCompetition() {
  std::vector<ContentType> open;
  if (QuestUtility::CheckCompetitionSessionStatus().schedule) open.push_back(ContentType::EventCompetition);
  if (!GameManager::isCBT()) open.push_back(ContentType::TrainingCompetition);
  return open;
}
