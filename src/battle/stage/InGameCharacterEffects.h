#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "battle/state/InGame.h"
#include "engine/objects/SceneObject.h"
#include "engine/tasks/Task.h"
#include "net/action/messages/CommonMsgPackGen.h"

class EffectCtrl;
class InGameCharacterObject;
struct SkillConditionRow;

// The effects that lie on a battle character: one for each of its conditions and changed parameters, a warning before
// its special skill, an area on the ground, and those that show for a moment that it was helped or harmed. A part of
// InGameCharacterObject.
class InGameCharacterEffects {
 public:
  // What an effect shows; models have a size for each.
  enum class EffectScale : int32_t { Hit, Feel, Warning, Condition, Heal };

  explicit InGameCharacterEffects(InGameCharacterObject& character) : character_(character) {}

  void StartConditionEffect(BattleConditionType type) { StartLasting(int32_t(type)); }
  void StartConditionEffect(const std::vector<CommonMsgPackGen::BattleCondition>& battle_conditions);
  void StartBattleParamEffect(BattleParamType type) { StartLasting(-int32_t(type)); }
  void EndConditionEffect(BattleConditionType type) { EndLasting(int32_t(type)); }
  void EndBattleParamEffect(BattleParamType type) { EndLasting(-int32_t(type)); }
  void EndConditionEffectAll();
  // Until it has faded away.
  engine::Task<> DoEndConditionLoopEffect(BattleConditionType type);
  engine::Task<> DoEndBattleParamEffect(BattleParamType type);
  // Ends those of conditions that the card no longer has; one that loops waits until it is told.
  void CheckEndCondition();
  void EndGoneConditions(); // that one, too
  void SetVisibleConditionEffect(bool isVisible);

  void PlayFeelConditionEffect(std::string_view feel); // "GOOD" or "BAD"
  void ShowHealEffect();

  void StartWarningEffect();
  void StopWarningEffect();
  void SetVisibleWarningEffect(bool isVisible);

  // The character takes it along until it is detached.
  void AtachAreaEffect(engine::Ref<EffectCtrl> effect);
  void DeleteAreaEffect();
  void DetachAreaEffect();

  float GetEffectScaleSetting(EffectScale type) const;

 protected:
  void FollowNodes();
  bool IsLasting(const EffectCtrl& effect) const;

 private:
  void StartLasting(int32_t key);
  void EndLasting(int32_t key);
  float ModelScaleOf(int32_t key) const;
  void Enlarge(EffectCtrl& effect, EffectScale type) const;

  InGameCharacterObject& character_;
  // By condition, or by parameter below 0. Those that have ended read null.
  std::map<int32_t, engine::Ref<EffectCtrl>> lasting_;
  engine::Ref<EffectCtrl> warningEffect_;
  engine::Ref<EffectCtrl> areaEffect_;
};
