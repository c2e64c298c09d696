#pragma once

#include <optional>
#include <vector>

#include "core/events/ProceduralEventData.h"
#include "engine/base/Signal.h"
#include "engine/physics/ObjectCollider.h"
#include "stage/camera/StageCameraManager.h"
#include "stage/objects/ProceduralEventFormat.h"

class InGameCard;
class InGameCharacterObject;

// Moves the camera of a battle: shows the field, a side while the player chooses, or goes along with who attacks. It
// looks at the middle of those whom it shows. Its template, xor/one/system/in_game_camera_manager, brings the rig and
// all places. The battle's page makes it.
class InGameCameraManager : public StageCameraManager {
 public:
  enum class Type { Invalid = -1, Default, SelectMyside, SelectOpponent, Attack, AllPlayer, CEOEndAdjust };

  // What the next attack camera shows. Forgotten once it looks there.
  struct Attack {
    engine::Ref<InGameCharacterObject> actor;
    std::vector<engine::Ref<InGameCard>> targets;
    bool isAll = false;            // it strikes several opponents
    std::optional<float> lerpTime; // seconds to get there
  };

  // The stage camera, when it is one of battles.
  static InGameCameraManager* instance() {
    return dynamic_cast<InGameCameraManager*>(StageCameraManager::instance().Get());
  }
  static bool isValid() { return instance(); }
  // Loads it, unless there is one or one is on its way.
  static void Create(AssetLoader& loader, engine::SceneObject* parent);
  static void Destroy();
  static bool isLoading();

  engine::Signal<void(Type type)> onChangeType;
  // A motion leads it.
  engine::Signal<void(ProceduralEventFormat::Camera_Type type, const ProceduralEventData::EventInfo& event)>
      onProceduralEvent;

  Type currentCameraType = Type::Invalid;
  Attack attack;
  engine::Vector3 adjustAttackFollowCameraOffset;      // by an event of who attacks
  engine::Ref<engine::BoxCollider> mainCameraCollider; // those in whom it is aren't seen

  // False when it shows that already, or can't.
  bool PlayCamera(Type type, bool isForce = false);
  static void TryPlayCamera(Type type, bool isForce = false) { // nothing without one
    if (InGameCameraManager* camera = instance()) camera->PlayCamera(type, isForce);
  }
  void SetAttack(const InGameCard& actor, const std::vector<InGameCard*>& targets);
  void PlayDefault(bool isForce) { PlayDefaultLerp(isForce, -1, false); }
  // Back to the whole field in so many seconds, below 0 as usual. Usually the look goes there from where it is now.
  void PlayDefaultLerp(bool isForce, float lerpTime, bool isNotUseForward);
  // Only one clip for good wishes plays at a time.
  bool PlayBuffAnimation(const std::string& animeFolder, const std::string& animation, const std::string& preset_name,
                         CameraPointType type, SceneObject* transform1, SceneObject* transform2, float lerp_time,
                         float anim_offset);

  const CameraSettings* GetPreset(const std::string& name) const override;
  void SetPreset(const CameraSettings& preset); // in place of the one with its name
  // The same place for larger models, where designers made one.
  std::string GetPresetNameModelSize(const std::string& name) const;

  bool UpdateCameraGazeTarget(float duration) override { return UpdateCameraGazeTarget(currentCameraType, duration); }
  bool UpdateCameraGazeTarget(Type cameraType, float duration);
  // Where one looks at somebody; null for nobody.
  static SceneObject* FindGazeTargetNodeCache(const InGameCard* card);
  static SceneObject* FindGazeTargetNodeCache(InGameCharacterObject* character);

  void OnCreated() override;
  void OnTeardown() override;
  void OnLateFrame() override;
  void OnLerpBegin() override;
  void OnLerpEnd() override;

  COMPONENT(InGameCameraManager, StageCameraManager)

 protected:
  engine::Vector3 GetFieldCenter(bool isMyside) const override;
  engine::Vector3 GetActiveCardPosition() const override;

 private:
  void SetType(Type type);
  void PlayAttack(bool isAdjusted);
  void LookAhead();
  void StartTargetFollowTask(engine::Vector3 offset, float coeff, bool isWarp);
  engine::Task<> DoTargetFollowCamera(engine::Ref<InGameCharacterObject> target, engine::Vector3 offset, float coeff,
                                      bool isWarp);
  std::optional<engine::Vector3> GazeAtAttack();
  std::optional<engine::Vector3> GazeAtOpponents() const;
  std::optional<engine::Vector3> GazeAtAll() const;
  void MoveGazeTarget(const engine::Vector3& point, float duration);
  void DriftGazeTarget();
  void LowerCamera();

  Tween gazeTween_{Tween::ValueType::Vector3};
  engine::TaskHandle followTask_;
};
