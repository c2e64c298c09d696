#pragma once

#include <vector>

#include "stage/camera/StageCameraManager.h"

class AssetLoader;
class InGameCard;
class StageObject;

// Moves the camera of a battle. Its template, xor/one/system/in_game_camera_manager, brings the rig and all places.
class InGameCameraManager : public StageCameraManager {
 public:
  enum class Type { Invalid = -1, Default, SelectMyside, SelectOpponent, Attack, AllPlayer, CEOEndAdjust };

  // The stage camera, when it is one of battles.
  static InGameCameraManager* instance() {
    return dynamic_cast<InGameCameraManager*>(StageCameraManager::instance().Get());
  }
  static bool isValid() { return instance(); }
  static void Create(AssetLoader& /*loader*/, engine::SceneObject* /*parent*/) {} // once

  Type currentCameraType = Type::Invalid;
  bool isPlaying = false;

  void PlayCamera(Type type, bool /*isForced*/) { currentCameraType = type; }
  void PlayDefault(bool isForced) { PlayCamera(Type::Default, isForced); }
  // What the attack camera looks at.
  void SetAttack(InGameCard& /*actor*/, const std::vector<InGameCard*>& /*targets*/) {}

  // A sketch of what battles do, for who has no battle: the camera goes along beside somebody and looks at the gaze
  // target, until `isOver`.
  engine::Task<> Follow(engine::Ref<StageObject> actor, engine::Vector3 offset, float coeff, bool isWarp);
  engine::Vector3 HeadOf(const StageObject& object) const;

  COMPONENT(InGameCameraManager, StageCameraManager)

 protected:
  engine::Vector3 GetFieldCenter(bool isMyside) const override;
  engine::Vector3 GetActiveCardPosition() const override;
};
