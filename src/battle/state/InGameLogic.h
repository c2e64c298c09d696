#pragma once

#include <cstdint>

#include "battle/state/InGame.h"
#include "data/EnumExtensions.h"
#include "game/story/StoryManager.h"
#include "records/enums/BattleCards.h"
#include "records/enums/Cards.h"

class InGameCard;

// The few rules of battle that the client knows itself, to order and to label what the server decides.
namespace InGameLogic {

// Kinds that are no battle, or unknown, count as real-time ones of several players.
constexpr bool IsWorkerTypeRealTimeBattle(WorkerType type) {
  switch (type) {
    case WorkerType::Story:
    case WorkerType::EventCompetition:
    case WorkerType::Arena:
    case WorkerType::EventBoss:
    case WorkerType::RecaptureBattle:
    case WorkerType::TrainingCompetition:
    case WorkerType::EventLimitedPvp:
      return false;
    default:
      return true;
  }
}
constexpr bool IsWorkerTypeTurnBattle(WorkerType type) {
  return !IsWorkerTypeRealTimeBattle(type);
}
constexpr bool IsWorkerTypeSinglePlay(WorkerType type) {
  return IsWorkerTypeTurnBattle(type);
}
constexpr bool IsWorkerTypeMultiPlay(WorkerType type) {
  return IsWorkerTypeRealTimeBattle(type);
}
// Every opponent is a player.
inline bool IsWorkerTypeBattlePvP(WorkerType type) {
  return EnumExtensions::IsPvP(type);
}

constexpr ObjectType ObjectIdToType(int32_t objid) {
  return ObjectType(objid / 100000);
}
constexpr int32_t ObjectTypeToId(ObjectType type) { // the first id of that type
  return int32_t(type) * 100000;
}

constexpr bool IsBattleConditionTypeBlockSkill(BattleConditionType type) {
  return type >= BattleConditionType::Paralysis && type <= BattleConditionType::Oblivion;
}
constexpr bool IsBattleConditionTypeDamageZero(BattleConditionType type) {
  return type == BattleConditionType::DamageZero || type == BattleConditionType::DamageZeroSkill ||
         type == BattleConditionType::DamageZeroDot;
}

// -1, 0 or 1: who acts first.
int CompareByTimeline(const InGameCard& a, const InGameCard& b);
// 1 when a beats b, -1 when b beats a.
int CompElement(ElementType a, ElementType b);
// The cards may be null.
ElementResult ToElementResult(const InGameCard* attack, const InGameCard* defence);

// What it takes to play the selected story again.
struct StoryRematchData {
  int32_t storyID = 0;
  int32_t holdPoint = 0;
  int32_t usePoint = 0; // of these, for one play
  StoryManager::StaminaType staminaType{};
  int32_t remainNum = 0; // how often a hard story can still be played; -1 for any number

  bool canUsePoint() const { return holdPoint >= usePoint; }
  bool canUseRemain() const { return remainNum != 0; }
  int32_t numMax() const;
};
StoryRematchData GetStoryRematchData();

} // namespace InGameLogic
