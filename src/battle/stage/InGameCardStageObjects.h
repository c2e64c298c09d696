#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "battle/stage/InGameBasicFx.h"
#include "battle/stage/InGameCharacterObject.h"
#include "data/tables/SkillTables.h"

class InGameCard;
class InGameCharacterLoader;
class InGamePlayer;

// What a card has on the stage: its character, in its place of the battle's layout, or none. Without one every
// direction is over at once. A part of InGameCard.
class InGameCardStageObjects : public engine::Tracked {
 public:
  explicit InGameCardStageObjects(InGameCard& card);

  InGameCard& card;
  engine::Ref<InGameCharacterObject>& characterObject; // kept by the card
  InGameBasicFx basicFx;
  engine::Vector3 basePosition; // where the character was placed
  engine::Quaternion baseRotation;
  bool isPlayingSimpleDirection = false; // a teammate's special skill, in short
  int32_t orderCache = -1;               // where it was last placed by the order of actions

  // A character for a card. Its model comes later.
  static InGameCharacterObject& CreateCharacterObject(
      std::string_view name, const BattleCardRow& row, bool isSelf,
      engine::Callback<void(InGameCharacterLoader&)> onLoaded = nullptr);

  // The middle slot of a side; the mean of all slots of a party; of the places of some cards.
  static engine::Vector3 GetModelPositionCenter(bool isSelf);
  static engine::Vector3 GetPartyCenter(InGamePlayer& player);
  static engine::Vector3 CalcCenterPosition(const std::vector<InGameCard*>& cards);

  bool hasCharacterObject() const { return bool(characterObject); }
  bool isEndDirection() const { return !characterObject || characterObject->IsEndDirection(); }
  bool isEndAction() const { return !characterObject || characterObject->IsEndAction(); }

  void InitializeStageObject(); // its model comes later
  void Destroy();
  void SetModelPosition();
  void SetModelPositionImpl(const engine::Vector3& position, float rotate_y);
  void ResetModelPosition();
  void UpdatePositionByOrder();
  void SetModelVisible(bool isVisible);
  void SetVisible(bool isVisible); // as an action wants it to be seen, with its effects

  // What catches touches of it.
  void CreateTapCollider();
  void SetEnableTapCollider(bool isEnabled);

  bool SetLookAtTargetCard(const InGameCard& targetCard);
  void SetIKLookAtOpponentCenter();
  engine::Vector3 GetFacePosition() const;
  float CacheCharaHeight(); // its gauges stand above it

  void OnUpdateSelectSkill(bool isTension);
  void UpdateWarning(); // whether the special skill of an enemy is near
  void OnDead();

  // Whether a clip of its own shows how it enters.
  bool PlayBattleStart(bool isPlayVoice);
  bool NeedsPlaySkillAction(SkillType type) const { return type == SkillType::Normal || type == SkillType::Special; }
  void PlaySkillAction(SkillType type, SKILL_MOTION motion, const std::vector<InGameCard*>& opponents,
                       const std::vector<InGameCard*>& targets, bool isCritical, bool isCover);
  void PlayDamage(bool isDown, bool isCritical);
  void PlayGuard();
  void PlayHealEffect();
  void PlayFeelConditionEffect(bool isGood);
  // Answers how many seconds the blow needs to arrive.
  float PlayAssistSkillFx(const std::vector<InGameCard*>& targets, int32_t index);
  // The special skill of a teammate strikes that card from afar.
  void PlayMultiSPAttack(const InGameCard& target);
  void PlayResultWin();
  void PlayResultLose(bool doPlayVoice);
  void PlayResultDraw();

  // Tasks of the character: they end with it.
  engine::Task<> DoOnPlayAutoModeTensionSkill();
  engine::Task<> DoPlayTeammateSpecialAction();
  engine::Task<> DoLerpAlpha(float to, float seconds);

 private:
  engine::Vector3 GetModelPosition() const;
  float GetModelRotateY() const;
  void PlayTensionCharaFx();
  engine::Vector3 GetActionTargetPoint(const std::vector<InGameCard*>& targets) const;

  float charaHeight_ = 0;     // 0 until it is asked for
  bool isPlayedDown_ = false; // it has fallen
  engine::Ref<EffectCtrl> tensionFx_;
  engine::Ref<engine::SceneObject> colliderRoot_;
};
