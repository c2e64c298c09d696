#pragma once

#include <cstdint>
#include <vector>

#include "battle/stage/InGameBasicFx.h"
#include "battle/stage/InGameCharacterObject.h"
#include "data/tables/SkillTables.h"

class InGameCard;

// What a card has on the stage: its model, or none. Without a model every direction is over at once.
class InGameCardStageObjects {
 public:
  explicit InGameCardStageObjects(InGameCard& card) : card(card) {}

  InGameCard& card;
  engine::Ref<InGameCharacterObject> characterObject;
  InGameBasicFx basicFx;
  engine::Vector3 basePosition; // where the model was placed
  int32_t orderCache = -1;      // where it was last placed by the order of actions

  // The middle of a side.
  static engine::Vector3 GetModelPositionCenter(bool /*isSelf*/) { return {}; }

  bool hasCharacterObject() const { return bool(characterObject); }
  bool isEndDirection() const { return !characterObject || characterObject->IsEndDirection(); }
  bool isEndAction() const { return !characterObject || characterObject->IsEndAction(); }

  void InitializeStageObject() {} // loads the model
  void Destroy() { characterObject = nullptr; }
  void SetModelPosition() {}
  void SetModelPositionImpl(const engine::Vector3& /*position*/, float /*yaw*/) {}
  void ResetModelPosition() {}
  void UpdatePositionByOrder() {}
  void SetModelVisible(bool /*isVisible*/) {}
  void CreateTapCollider() {}
  void SetIKLookAtOpponentCenter() {}
  void SetLookAtTargetCard(InGameCard* /*target*/) {}
  engine::Vector3 GetFacePosition() const { return {}; }
  void OnUpdateSelectSkill(bool /*isTension*/) {}
  void UpdateWarning() {}
  void OnDead() {}

  // True when the motion moves the camera as well.
  bool PlayBattleStart(bool /*hasVoice*/) { return false; }
  void PlayResultWin() {}
  void PlayResultLose(bool /*hasVoice*/) {}
  void PlayResultDraw() {}

  bool NeedsPlaySkillAction(SkillType type) const { return type == SkillType::Normal || type == SkillType::Special; }
  void PlaySkillAction(SkillType /*type*/, SKILL_MOTION /*motion*/, const std::vector<InGameCard*>& /*opponents*/,
                       const std::vector<InGameCard*>& /*targets*/, bool /*isCritical*/, bool /*isCover*/) {}
  void PlayDamage(bool /*isDown*/, bool /*isCritical*/) {}
  void PlayGuard() {}
  void PlayHealEffect() {}
  void PlayFeelConditionEffect(bool /*isGood*/) {}
  // Answers how many seconds the blow needs to arrive.
  float PlayAssistSkillFx(const std::vector<InGameCard*>& /*targets*/, int32_t /*index*/) { return 0; }
  // The special skill of a teammate strikes that card from afar.
  void PlayMultiSPAttack(InGameCard& /*target*/) {}

  engine::Task<> DoOnPlayAutoModeTensionSkill() { return {}; }
  engine::Task<> DoPlayTeammateSpecialAction() { return {}; }
  engine::Task<> DoLerpAlpha(float /*to*/, float /*seconds*/) { return {}; }
};
