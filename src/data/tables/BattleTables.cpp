#include "data/tables/BattleTables.h"

#include <algorithm>

#include "battle/state/InGameManager.h"
#include "data/EnumExtensions.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "game/arena/ArenaManager.h"
#include "game/quests/CoopManager.h"
#include "game/story/StoryManager.h"
#include "records/player/Battles.h"

namespace {

const TableClass<BattleContentContainer> contents("battlecontent");
const TableClass<BattleWaveContainer> waves("battlewave");
const TableClass<BattleSubgoalContainer> subgoals("battlesubgoal");
const TableClass<BattleOfferMissionContainer> offerMissions("battleoffermission");
const TableClass<BattleOfferGroupContainer> offerGroups("battleoffergroup");
const TableClass<CoopContainer> coops("coop");
const TableClass<EnemyNameMaskContainer> enemyNameMasks("enemynamemask");
const TableClass<EnemySkillCutinContainer> enemySkillCutins("enemyskillcutin");

// Simulated battles, and those without a content of their own, look like this story.
constexpr int32_t SimulatedStoryId = 100010181;

int32_t PlayedContentId() {
  const auto* player = DiffResultDataManagerGen::Current();
  const auto battle = player ? player->user_battle() : nullptr;
  return battle ? battle->battle_contentid : 0;
}

Found<BattleContent> ContentOf(const CoopRow* item) {
  return BattleContentContainerEx::Get(BattleContentContainer::instance(), CoopContainerItemEx::GetBattleType(item),
                                       item);
}

} // namespace

Found<BattleContent> BattleContentContainerEx::Get(const BattleContentContainer* self, BattleType type,
                                                   int32_t content_id) {
  const auto row = self ? self->Get(BattleContentKey(type, content_id)) : nullptr;
  return row && !row->container.items.empty() ? &row->container.items.front() : nullptr;
}

Found<BattleContent> BattleContentContainerEx::GetRecaptureBattleBattleContent(const BattleContentContainer* self,
                                                                               int32_t recapture_battle_locationid) {
  return Get(self, BattleType::RecaptureBattle, recapture_battle_locationid);
}

Found<BattleWaveContainer::Item> BattleWaveContainerEx::Get(const BattleWaveContainer* self, BattleType type,
                                                            int32_t content_id) {
  return self ? self->Get(BattleContentKey(type, content_id)) : nullptr;
}

Found<BattleWave> BattleWaveContainerEx::Get(const BattleWaveContainer* self, BattleType type, int32_t content_id,
                                             int32_t wave) {
  return GetEntry(self, BattleContentKey(type, content_id), wave);
}

Found<BattleWave> BattleWaveContainerEx::Get(const BattleWaveContainer* self, WorkerType type, int32_t wave) {
  switch (type) {
    case WorkerType::Story:
    case WorkerType::EventBoss:
      return Get(self, BattleType::Story, StoryManager::instance()->storyId, wave);
    case WorkerType::Coop:
      return Get(self, BattleType::Coop, CoopManager::instance()->coopId(), wave);
    case WorkerType::EventFloodCoop:
      return Get(self, BattleType::EventFloodCoop, CoopManager::instance()->coopId(), wave);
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
    default:
      return Get(self, BattleType::Story, SimulatedStoryId, wave);
  }
}

Found<BattleWave> BattleWaveContainerEx::Get(const BattleWaveContainer* self, const InGameManager& manager) {
  if (manager.isSimulator()) return Get(self, BattleType::Story, SimulatedStoryId, 1);
  return Get(self, manager.workerType, manager.playerGame ? manager.playerGame->waveNow : 0);
}

bool BattleWaveContainerItemEx::HasScript(const BattleWaveContainer::Item& item) {
  return std::ranges::any_of(item.container.items, &BattleWave::hasScript);
}

Found<EnemyNameMask> EnemyNameMaskContainerEx::Get(const EnemyNameMaskContainer* self, std::string_view key,
                                                   int32_t cardid) {
  return GetEntry(self, key, cardid);
}

BattleType CoopContainerItemEx::GetBattleType(const CoopRow* item) {
  return item ? EnumExtensions::ToBattleType(CoopManager::ParseCoopId(item->key).type) : BattleType::None;
}

FavoritePlace CoopContainerItemEx::GetPlace(const CoopRow* item, FavoritePlace error) {
  const auto content = ContentOf(item);
  return content ? content->place : error;
}

int32_t CoopContainerItemEx::GetNeedPower(const CoopRow* item, int32_t error) {
  const auto content = ContentOf(item);
  return content ? content->needPower : error;
}
