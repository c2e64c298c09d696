/*
 * Finds a wave of the battle that is being played. The worker type decides both the battle type
 * and where the content id comes from: a manager, the co-op choice or the player's current battle.
 * Both go with the wave number to the lookup by battle type.
 */
#include "game/quests/PlayedBattle.h"

#include "data/player/DiffResultDataManagerGen.h"
#include "game/arena/ArenaManager.h"
#include "game/quests/CoopManager.h"
#include "game/story/StoryManager.h"
#include "records/player/Battles.h"

namespace {

// Simulated battles, and those without a content of their own, look like this story.
constexpr int32_t SimulatedStoryId = 100010181;

// Gives 0 when the player's data holds no battle, and the lookup then runs with that id.
int32_t PlayedContentId() {
  const auto battle = DiffResultDataManagerGen::Current().user_battle();
  return battle ? battle->battle_contentid : 0;
}

} // namespace

Found<BattleWave> BattleWaveContainerEx::Get(const BattleWaveContainer* self, WorkerType type, int32_t wave) {
  switch (type) {
    case WorkerType::Story:
    // An event boss is looked up as a story, by the same `storyId`.
    case WorkerType::EventBoss:
      return Get(self, BattleType::Story, StoryManager::instance()->storyId, wave);
    case WorkerType::Coop:
      return Get(self, BattleType::Coop, CoopManager::coopId(), wave);
    case WorkerType::EventFloodCoop:
      return Get(self, BattleType::EventFloodCoop, CoopManager::coopId(), wave);
    case WorkerType::Arena:
      return Get(self, BattleType::Arena, ArenaManager::instance()->replayBattleContentId, wave);
    case WorkerType::ArenaTrinity:
      return Get(self, BattleType::ArenaTrinity, ArenaManager::instance()->replayBattleContentId, wave);
    case WorkerType::EventCompetition:
    case WorkerType::TrainingCompetition:
      return Get(self, BattleType::Competition, PlayedContentId(), wave);
    case WorkerType::RecaptureBattle:
      return Get(self, BattleType::RecaptureBattle, PlayedContentId(), wave);
    case WorkerType::EventLimitedPvp:
      return Get(self, BattleType::LimitedPvp, PlayedContentId(), wave);
    // Other types ignore what is being played and use the fixed story.
    default:
      return Get(self, BattleType::Story, SimulatedStoryId, wave);
  }
}
