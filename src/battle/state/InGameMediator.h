#pragma once

#include <cstdint>

#include "battle/state/InGameManager.h"
#include "records/data/Battle.h"

// The way of all other parts of the game to the battle. Without one, each of these does nothing.
namespace InGameMediator {

inline bool isValid() {
  return InGameManager::isValid();
}
inline InGameManager* manager() {
  return InGameManager::instance().Get();
}

// A battle that there is stays; only the replay and the simulator are set anew.
void Create(bool isSimulator, InGame::ReplayType replayType);
inline void CreateReplay(InGame::ReplayType replayType) {
  Create(false, replayType);
}
inline void CreateSimulator() {
  Create(true, InGame::ReplayType::None);
}
void Destroy();

void OnSetWorkerType(WorkerType workerType);
void ConnectToActionSv(const proto::RoomSvForkResponse& room, const engine::Callback<void(bool is_success)>& cb);
void ChangeToTopPage();
// Forgets how often the last battle was resumed.
void OnStartNewBattle();
void OnEndGame();
void Pause(bool enable);
bool TryGetExtendSkillChargeTurn(int32_t& turns);

// The glow of bright things, within so many seconds.
inline void SetBloomParam(float time, float threshold, float intensity, float fxDynamicRangeScale) {
  if (isValid()) manager()->characterObjectSharedParam.SetBloomParam(time, threshold, intensity, fxDynamicRangeScale);
}
inline void ResetBloomParam(float time) {
  if (isValid()) manager()->characterObjectSharedParam.ResetBloomParam(time);
}
// What the models do to each other: see InGameCharacterObjectSharedParam.
inline void PlaySpecialBG(bool visible, float fadeOutTime, float fadeInTime, bool needZWriteFloor = false) {
  if (isValid()) {
    manager()->characterObjectSharedParam.PlaySpecialBG(visible, fadeOutTime, fadeInTime, needZWriteFloor);
  }
}
inline void ReactionTarget(InGameCharacterObject& owner, InGameDamageType damageType) {
  if (isValid()) manager()->characterObjectSharedParam.ReactionTarget(owner, damageType);
}
inline void MotionTarget(const InGameCharacterObject& owner, ProceduralEventFormat::MotionTargetState_Type motion,
                         float duration) {
  if (isValid()) manager()->characterObjectSharedParam.MotionTarget(owner, motion, duration);
}
inline void SetActionModelVisible(InGameCharacterObjectSharedParam::VisibleType type, bool visible,
                                  InGameCharacterObject* owner) {
  if (isValid()) manager()->characterObjectSharedParam.SetActionModelVisible(type, visible, owner);
}
inline std::string GetPresetCameraName_Self(const InGameCharacterObject& owner) {
  return isValid() ? manager()->characterObjectSharedParam.GetPresetCameraName_Self(owner) : "";
}
inline std::string GetPresetCameraName_MemberSelf(const InGameCharacterObject& owner) {
  return isValid() ? manager()->characterObjectSharedParam.GetPresetCameraName_MemberSelf(owner) : "";
}
inline std::string GetPresetCameraName_Target(const InGameCharacterObject& owner) {
  return isValid() ? manager()->characterObjectSharedParam.GetPresetCameraName_Target(owner) : "";
}
inline void SwitchCharacterObjectSheder(bool outline, bool zShift) {
  if (isValid()) manager()->characterObjectSharedParam.SwitchCharacterObjectSheder(outline, zShift);
}
inline void ResetCharacterObjectSheder() {
  if (isValid()) manager()->characterObjectSharedParam.ResetCharacterObjectSheder();
}

} // namespace InGameMediator
