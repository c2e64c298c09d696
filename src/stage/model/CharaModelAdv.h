#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/motion/Animator.h"
#include "engine/tasks/Task.h"
#include "stage/model/CharaModelAdvLoad.h"
#include "stage/model/CharaModelFace.h"
#include "stage/story/FaceAdventureData.h"

// Lets a character model play stories: motions with a beginning, a loop and an end, looks, a mouth that speaks.
// CharaModel adds it to its object when what it needs was loaded.
class CharaModelAdv : public engine::Component,
                      public engine::IIkHandler,
                      public EffectSettingsData::IListener,
                      public CharaModelLookAtIK::IListener {
 public:
  using Load = CharaModelAdvLoad;
  using FaceType = ::FaceType;
  using Action = engine::Callback<void()>;

  static constexpr int InitMotionID = -99999; // nothing has played yet
  static constexpr int StopID = 100000;       // this + a motion: stands still at the beginning of its loop
  static constexpr int SmartphoneMotion = 227;
  static constexpr const char* SmartphoneEffect = "ef_chr_smartphone_01";
  static constexpr float DefaultFadeTime = 0.4f;

  std::unique_ptr<CharaModelFace> faceCtrl; // null for models without looks
  bool hasAnimCtrlAll = false;              // the controller has all its motions

  void Setup(CharaModel& model, const Load& load, bool lookat_mode = false);
  void SetupAnimatorController(); // unless the animator has one

  // Motions below 0 are mirrored. By the parameter:
  //   0   as the motions say: the present one ends first, then the new one begins;
  //   > 0 once the present one has come to its loop, fades in so many seconds to the loop of the new one;
  //   < -1 fades at once to the beginning of the new one, in so many seconds more than 1;
  //   otherwise begins the new one so far before the end of its beginning: -0.25 is its last quarter.
  // on_complete runs when the new one has come to its loop.
  void PlayAnim(int motion_id, float param = 0, const Action& on_complete = {}, bool is_force_loopout = false,
                bool instant = false);
  // Of one step of a motion: 0 its beginning, 1 its loop, 2 its end.
  static std::string GetStateName(int motion_id, int step);
  bool IsLinkedStateName(const std::string& state_name) const;
  bool isPlayingLoopAnim() const;
  int playingAnimID() const { return playingAnimID_; }
  bool isChangingAnim() const { return bool(coPlay_); } // another one still waits for the end of this one

  void SetFace(FaceType face_type, bool keep_lookat = false, float speed_scale = 1);
  // A mouth that opens and shuts while the character speaks.
  void SetRandomMouth(bool active, bool speak);
  void SetRandomMouthWeightScale(float scale);
  bool IsRandomMouth() const { return faceCtrl && faceCtrl->IsRandomMouth(); }
  void PlayEmotionEffect(const std::string& effect_name);
  void SetEmotionEffectAlpha(float alpha) { emotionEffect_.SetLoopEffectAlpha(alpha); }

  engine::SceneObject* GetEffectTarget(EffectSettingsData::Target target) override;
  engine::Ref<EffectCtrl> CreateEffect(const std::string& name) override;
  void GetAttachInfo(std::string& key, bool& is_mirror) override;
  engine::Vector3 GetLookAtPos(int id) override;
  engine::Vector3 GetLookAtPos(const std::string& name) override;

  void OnIKPass(engine::Animator& animator) override;
  void OnLateFrame() override;

 private:
  engine::AnimatorController* MakeController(const Load& load);
  void StandStill(int motion_id);
  void BeginMotion(int motion_id, float param);
  engine::Task<> DoPlayAnim(int motion_id, float param, bool is_force_loopout, bool instant);
  engine::Task<> DoWait(int motion_id, Action on_complete);

  int playingAnimID_ = InitMotionID;
  int32_t modelID_ = 0;
  engine::Ref<CharaModel> charaModel_;
  engine::Ref<engine::Animator> animator_;
  engine::Ref<engine::AnimatorController> animatorController_;
  std::unique_ptr<engine::OverrideController> ownController_; // with the model's own motions
  std::optional<std::vector<std::string>> linkedStateNames_;  // the steps that it has; none for all
  engine::TaskHandle coPlay_;
  engine::Ref<FaceAdventureData> faceAdventureData_;
  std::optional<FaceAdventureData::ShapeGroup> targetFaceShape_;
  CharaModelADVEffect emotionEffect_;
  engine::Ref<EffectSettingsData::IListener> effectListener_;

  COMPONENT(CharaModelAdv, Component)
};
