#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "battle/state/InGameMediator.h"
#include "stage/objects/ProceduralEventFormat.h"

class EffectCtrl;
class InGameCharacterObject;
enum class InGameDamageType : int32_t;

// What the models of a battle share, and what the motions of one do to the others: the light of the picture, the
// background of special skills, how models are drawn, and who is seen while somebody acts. Owned by the battle.
class InGameCharacterObjectSharedParam : public engine::Tracked {
 public:
  using VisibleType = ProceduralEventFormat::SetModelVisible_Type;

  explicit InGameCharacterObjectSharedParam(InGameManager& manager) : manager_(manager) {}

  bool enableOutline = true;
  bool enableZShift = true;

  void Initialize(); // as the quality says
  void Preload();

  // The glow of bright things, within so many seconds; later again as the stage says.
  void SetBloomParam(float time, float threshold, float intensity, float fxDynamicRangeScale);
  void ResetBloomParam(float time);

  // The stage fades out, then it or the background fades in. Whatever was asked for last counts.
  void PlaySpecialBG(bool visible, float fade_out_time, float fade_in_time, bool need_zwrite_floor = false);
  bool isSpecialBG() const { return isSpecialBackgroundWanted_ || isStageHidden_; } // or on its way

  static std::vector<InGameCard*> GetActionTargetList(const InGameCharacterObject& owner);

  // The opponents at whom the action is aimed.
  void ReactionTarget(InGameCharacterObject& owner, InGameDamageType damage_type);
  void MotionTarget(const InGameCharacterObject& owner, ProceduralEventFormat::MotionTargetState_Type motion,
                    float duration);
  // Only All does without an owner.
  void SetActionModelVisible(VisibleType type, bool visible, InGameCharacterObject* owner);

  // Where the camera shows somebody, those beside them, or their targets; empty for no such place.
  std::string GetPresetCameraName_Self(const InGameCharacterObject& owner) const;
  std::string GetPresetCameraName_MemberSelf(const InGameCharacterObject& owner) const;
  std::string GetPresetCameraName_Target(const InGameCharacterObject& owner) const;

  // How all models are drawn, as far as the quality lets battles choose.
  void SwitchCharacterObjectSheder(bool outline, bool Zshift);
  void ResetCharacterObjectSheder();

  engine::Signal<void(const std::string& name)> onEffectOverAll; // an effect that covers the whole picture is to show

 private:
  void OnSetStageVisible(bool is_visible);
  void ChangeBackground(float fade_in_time);
  void ForOpponentTargets(const InGameCharacterObject& owner,
                          const std::function<void(InGameCharacterObject& target)>& action) const;

  InGameManager& manager_;
  engine::Ref<EffectCtrl> specialBackgroundEffect_;
  bool isSpecialBackgroundWanted_ = false;
  bool isStageHidden_ = false; // by it
  bool hasFloor_ = false;      // that hides effects below it
  engine::Connection stageVisible_;
};

// The same of the running battle, for those who may stand on a stage without one.
namespace InGameMediator {

inline void SetBloomParam(float time, float threshold, float intensity, float fxDynamicRangeScale) {
  if (isValid()) manager()->characterObjectSharedParam->SetBloomParam(time, threshold, intensity, fxDynamicRangeScale);
}
inline void ResetBloomParam(float time) {
  if (isValid()) manager()->characterObjectSharedParam->ResetBloomParam(time);
}
inline void PlaySpecialBG(bool visible, float fadeOutTime, float fadeInTime, bool needZWriteFloor = false) {
  if (isValid()) {
    manager()->characterObjectSharedParam->PlaySpecialBG(visible, fadeOutTime, fadeInTime, needZWriteFloor);
  }
}
inline void ReactionTarget(InGameCharacterObject& owner, InGameDamageType damageType) {
  if (isValid()) manager()->characterObjectSharedParam->ReactionTarget(owner, damageType);
}
inline void MotionTarget(const InGameCharacterObject& owner, ProceduralEventFormat::MotionTargetState_Type motion,
                         float duration) {
  if (isValid()) manager()->characterObjectSharedParam->MotionTarget(owner, motion, duration);
}
inline void SetActionModelVisible(InGameCharacterObjectSharedParam::VisibleType type, bool visible,
                                  InGameCharacterObject* owner) {
  if (isValid()) manager()->characterObjectSharedParam->SetActionModelVisible(type, visible, owner);
}
inline std::string GetPresetCameraName_Self(const InGameCharacterObject& owner) {
  return isValid() ? manager()->characterObjectSharedParam->GetPresetCameraName_Self(owner) : "";
}
inline std::string GetPresetCameraName_MemberSelf(const InGameCharacterObject& owner) {
  return isValid() ? manager()->characterObjectSharedParam->GetPresetCameraName_MemberSelf(owner) : "";
}
inline std::string GetPresetCameraName_Target(const InGameCharacterObject& owner) {
  return isValid() ? manager()->characterObjectSharedParam->GetPresetCameraName_Target(owner) : "";
}
inline void SwitchCharacterObjectSheder(bool outline, bool zShift) {
  if (isValid()) manager()->characterObjectSharedParam->SwitchCharacterObjectSheder(outline, zShift);
}
inline void ResetCharacterObjectSheder() {
  if (isValid()) manager()->characterObjectSharedParam->ResetCharacterObjectSheder();
}

} // namespace InGameMediator
