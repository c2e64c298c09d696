#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/collections/Dictionary.h"
#include "core/objects/ComponentSingleton.h"
#include "engine/draw/Camera.h"
#include "engine/motion/Animator.h"
#include "engine/tasks/Task.h"
#include "stage/camera/CameraSettings.h"
#include "stage/camera/CameraShakeAction.h"
#include "stage/settings/ShakeSettings.h"
#include "ui/tweens/Tween.h"

class AssetLoader;
class CameraAddAnimData;
class CameraAddAnimProcessor;

// Moves the camera of the stage: to places that designers have named, fixed ones or clips, and shakes it. The cameras
// of the user interface may follow it, so that what they draw in 3D lies where the stage is.
class StageCameraManager : public ComponentSingleton<StageCameraManager> {
 public:
  using CameraSettings = ::CameraSettings;
  using SceneObject = engine::SceneObject;

  StageCameraManager();
  ~StageCameraManager() override;

  engine::Ref<SceneObject> cameraGazeTarget; // what the camera looks at in the gaze modes,
  engine::Vector3 cameraGazeTargetPosition;  // where that was put last,
  engine::Vector3 cameraGazeTargetNoise;     // and how far it has drifted since
  bool traceUICameraEnable = false;          // the cameras of the user interface follow
  engine::Ref<engine::Camera> mainCamera;
  engine::Ref<engine::Camera> charaCamera; // draws characters above the stage

  // The camera is on its way, or waits for its time.
  bool isPlayingTask() const { return playTask_.IsRunning() || isPlaying_; }
  std::string GetNowPresetName() const { return settings.name; }
  virtual const CameraSettings* GetPreset(const std::string& name) const; // null when there is none

  // Goes to a preset, after `delay` seconds. What is given takes the place of the preset's own.
  void Play(const std::string& name, SceneObject* transform1 = nullptr, SceneObject* transform2 = nullptr,
            float delay = 0, std::optional<float> lerp_time = {}, std::optional<float> anim_offset = {},
            std::optional<bool> is_keep_animation = {});

  // A clip; without it they do nothing and answer false.
  bool PlayAnimation(const std::string& animeFolder, const std::string& animation, CameraPointType type,
                     SceneObject* transform1, SceneObject* transform2, float lerp_time, float anim_offset);
  // One clip after the other.
  bool PlayAnimation(const std::string& animeFolder, const std::string& animation, const std::string& animation2,
                     CameraPointType type, SceneObject* transform1, SceneObject* transform2, float lerp_time);
  // With what else a preset says; without such a preset like the first form.
  bool PlayAnimation(const std::string& animeFolder, const std::string& animation, const std::string& preset_name,
                     CameraPointType type, SceneObject* transform1, SceneObject* transform2, float lerp_time,
                     float anim_offset);
  // Stands still.
  void Stop();
  void Restart();

  // Clips by name.
  void AddAnimation(const std::string& animation_name, engine::AnimationClip* clip);
  void LoadAnimation(const std::string& folder, const std::string& animation);
  void LoadAnimation(const std::string& presetName); // of the preset and of those that follow it
  bool IsLoading() const;
  engine::AnimationClip* GetAnimationClip(int32_t animationId, const std::string& animationName) const;

  // A movement on top of all others.
  void PlayAddAnim(CameraAddAnimData* data, float change_length);
  // Up and down.
  void ShakeCamera(const ShakeCameraSettings& shake);
  void ShakeCamera(float time, float cycle, float pos_amplitude, float rot_amplitude);
  // To random places.
  void ShakeAction(const ShakeActionSettings& shake, float delay);
  void ShakeAction(float duration, float val, int num, float delay);

  void SetTraceUICamera(bool enable) { traceUICameraEnable = enable; }
  void EnableCharaCamera(bool enable);

  static bool IsGazeMode(CameraPointType type);

  void OnCreated() override;
  void OnLateFrame() override;
  virtual void OnLerpBegin() {}
  virtual void OnLerpEnd();
  // Looks again for whom the gaze modes look at. The gaze target moves there for so many seconds, below 0 for as long
  // as usual.
  virtual bool UpdateCameraGazeTarget(float /*duration*/) { return true; }

 protected:
  // What only a battle knows; its camera derives from this one. The middle of a side,
  virtual engine::Vector3 GetFieldCenter(bool /*isMyside*/) const { return {}; }
  // and where the card stands for which the player chooses; the origin when there is none.
  virtual engine::Vector3 GetActiveCardPosition() const { return {}; }

  // What designers set: the rig that clips move, and where on it the camera is. That one's scale along z is the field
  // of view. The controller has one state with any clip.
  engine::Ref<SceneObject> t_AnimationBase;
  engine::Ref<engine::Animator> cameraAnimator;
  engine::Ref<SceneObject> animatorTransform;
  engine::Ref<engine::AnimatorController> animatorController;
  std::vector<engine::Ref<engine::AnimationClip>> animationClips;
  std::vector<CameraSettings> presetSettings;

  CameraSettings settings; // where the camera is now; at first what designers set

 private:
  // Angles in degrees: up and down, around, and to the side.
  struct View {
    engine::Vector3 angles;
    float fieldOfView = 0;
    float distance = 0;
  };

  engine::Task<> DoPlay(CameraSettings* play_settings, engine::Ref<SceneObject> transform1,
                        engine::Ref<SceneObject> transform2, float delay);
  void StartPlay(CameraSettings& play_settings, SceneObject* transform1, SceneObject* transform2, float delay);
  static CameraSettings ClipSettings(const std::string& name, const std::string& animeFolder,
                                     const std::string& animation, CameraPointType type);
  engine::AnimationClip* FindClip(const std::string& name) const; // null while it isn't there
  void OverwriteNextSettings();
  void TakeClip();
  void PlaceRig();
  void BeginLerp(const View& now, const engine::Vector3& basePoint, bool followsTarget);
  void Lerp();

  View NowView() const;
  engine::Vector3 NowBasePoint() const;
  engine::Vector3 TargetPosition(CameraPointType type) const;
  engine::Vector3 RigAngles() const;
  float RigFieldOfView() const;
  void SetView(const View& view);
  engine::Vector3 Shake(engine::Quaternion& rotation);
  void Show(engine::Vector3 position, engine::Quaternion rotation, float fieldOfView);

  CameraSettings* nextSettings_ = nullptr; // one of these two, not a copy: another request changes where it leads
  CameraSettings play_settings_;
  CameraSettings play_settings2_; // behind the first
  engine::Ref<SceneObject> target_, target2_;
  engine::TaskHandle playTask_;
  bool isPlaying_ = false; // on its way
  size_t chained_ = 0;     // settings that followed each other at once
  Tween tween_{Tween::ValueType::Float};
  float oldLerp_ = 0;
  View from_, way_; // of the way: where it began, and how far it goes

  engine::Ref<AssetLoader> loader_;
  Kavik::Collections::Dictionary<std::string, engine::Ref<engine::AnimationClip>> animationDic_; // null: not there yet
  std::unique_ptr<engine::OverrideController> overrideController_;

  std::unique_ptr<CameraAddAnimProcessor> addAnimProcessor_;
  ShakeCameraSettings shake_;
  std::optional<float> shakeTimeCount_; // while it shakes
  std::optional<CameraShakeAction> shakeAction_;

  COMPONENT(StageCameraManager, ComponentSingleton<StageCameraManager>, t_AnimationBase, cameraAnimator,
            animatorTransform, animatorController, settings, animationClips, presetSettings)
};
