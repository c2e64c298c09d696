/*
 * Looks up the battle content for what the player has chosen: StoryManager's worker type picks the
 * battle type, and the manager for that kind of play gives the id. Those choices must be made
 * before the call.
 */
#include "game/quests/BattleToPlay.h"

#include "game/arena/ArenaManager.h"
#include "game/arena/CompetitionManager.h"
#include "game/arena/LimitedPvpManager.h"
#include "game/quests/CoopManager.h"
#include "game/story/StoryManager.h"

Found<BattleContent> BattleContentContainerEx::GetToPlay(const BattleContentContainer* self) {
  const StoryManager& stories = *StoryManager::instance();
  switch (stories.workerType()) {
    case WorkerType::Story:
    // Event bosses are looked up as stories, by the chosen story.
    case WorkerType::EventBoss:
      return Get(self, BattleType::Story, stories.selectStoryId());
    case WorkerType::Coop:
      // coopId() falls back to the running battle, so this also works without a fresh choice.
      return Get(self, BattleType::Coop, CoopManager::coopId());
    case WorkerType::EventFloodCoop:
      return Get(self, BattleType::EventFloodCoop, CoopManager::coopId());
    case WorkerType::EventCompetition:
    case WorkerType::TrainingCompetition:
      return Get(self, BattleType::Competition, CompetitionManager::instance()->selectCompetitionid);
    case WorkerType::Arena:
      return Get(self, BattleType::Arena, ArenaManager::instance()->seasonid);
    case WorkerType::ArenaTrinity:
      // Both arenas use the same season id; the battle type tells them apart.
      return Get(self, BattleType::ArenaTrinity, ArenaManager::instance()->seasonid);
    case WorkerType::EventLimitedPvp:
      return Get(self, BattleType::LimitedPvp, LimitedPvp().selectEventTopid);
    default:
      return nullptr;
  }
}
