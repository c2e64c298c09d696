#pragma once

#include <cstdint>
#include <vector>

#include "battle/stage/CharacterModelSetting.h"
#include "battle/state/InGame.h"
#include "engine/tasks/Task.h"
#include "stage/objects/CharacterObject.h"

class InGameCard;

// The model of a card on the stage.
class InGameCharacterObject : public CharacterObject {
 public:
  using ModelSize = CharacterModelSize;
  using ShadowSize = CharacterShadowSize;

  engine::Ref<InGameCard> inGameCard;
  int32_t nowAlwaysRimCondition = 0;              // a condition, or a parameter below 0
  std::vector<InGameCharacterObject*> targetList; // of its action

  bool IsEndDirection() const { return true; }
  bool IsEndAction() const { return true; }
  bool IsMotionOver() const { return true; } // it has played once, or another one has begun
  void ResetRimSettings() {}
  bool SetConditionRimColor(BattleConditionType /*type*/) { return false; } // None takes it away
  bool SetBattleParamRimColor(BattleParamType /*type*/) { return false; }
  void StartConditionEffect(BattleConditionType /*type*/) {}
  void StartBattleParamEffect(BattleParamType /*type*/) {}
  void EndConditionEffect(BattleConditionType /*type*/) {}
  void EndConditionEffectAll() {}
  void EndBattleParamEffect(BattleParamType /*type*/) {}
  engine::Task<> DoEndConditionLoopEffect(BattleConditionType /*type*/) { return {}; }
  void CheckEndCondition() {}
  void SetVisibleConditionEffect(bool /*isVisible*/) {}
  void SetVisibleByAction(bool /*isVisible*/) {}
  void SetIdle2(bool /*isActive*/) {}
  void ActDebuffInfluence() {}
  void ActCEOSet() {}
  void ActCEOAttack() {}
  void ExecuteEndEvent() {}
  void SetTrigger(std::string_view /*name*/) {}
  int32_t GetInteger(std::string_view /*name*/) const { return 0; }
  bool CheckOverrideClip(std::string_view /*name*/) const { return false; }
  void ActEnemyEntry() {}

  COMPONENT(InGameCharacterObject, CharacterObject)
};
