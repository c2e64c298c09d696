#pragma once

#include <vector>

#include "stage/camera/StageCameraManager.h"

class InGameCard;
class StageObject;

// Moves the camera of a battle. Its template, xor/one/system/in_game_camera_manager, brings the rig and all places.
class InGameCameraManager : public StageCameraManager {
 public:
  enum class Type { Invalid = -1, Default, SelectMyside, SelectOpponent, Attack, AllPlayer, CEOEndAdjust };

  // The stage camera, when it is one of battles.
  static InGameCameraManager* instance() { return dynamic_cast<InGameCameraManager*>(StageCameraManager::instance().Get()); }
  static bool isValid() { return instance(); }

  Type currentCameraType = Type::Invalid;
  bool isPlaying = false;

  void PlayCamera(Type type, bool /*isForced*/) { currentCameraType = type; }
  // Looks again for what the camera looks at; it moves there as long as told, below 0 as long as usual.
  void UpdateCameraGazeTarget(float /*duration*/) {}
  // What the attack camera looks at.
  void SetAttack(InGameCard& /*actor*/, const std::vector<InGameCard*>& /*targets*/) {}

  // A sketch of what battles do, for who has no battle: the camera goes along beside somebody and looks at the gaze
  // target, until `isOver`.
  engine::Task<> Follow(engine::Ref<StageObject> actor, engine::Vector3 offset, float coeff, bool isWarp);
  engine::Vector3 HeadOf(const StageObject& object) const;

  COMPONENT(InGameCameraManager, StageCameraManager)
};
