#pragma once

#include <string>

#include "engine/tasks/Task.h"
#include "records/enums/Adventure.h"
#include "stage/effect/EffectSettings.h"

class CharaModel;
class IAdventureFacade;

// Somebody on the stage of stories. Until the model has been loaded, only places and alpha are kept.
class AdventureCharacterObject : public engine::Component, public EffectSettingsData::IListener {
 public:
  using FaceType = ::FaceType;
  using Vector3 = engine::Vector3;
  using Done = engine::Callback<void()>;

  int32_t modelID = 0;
  std::string talkName;

  void Initialize(const std::string& model_name, const std::string& talk_name, IAdventureFacade& facade);
  void OnLoadEnd();
  CharaModel* charaModel() const; // null before the load, and without a model

  // Where it stands, whatever it is moved by for its height.
  Vector3 GetPosition() const { return Object().Position() - positionOffset_; }
  void SetPosition(const Vector3& position);
  void SetPosAndRot(const engine::SceneObject& place);
  void ApplyHeightAdjust();

  bool PlayMotion(int32_t motion_id, float param, const Done& on_complete); // false without a model
  void SetFace(FaceType face, bool keep_lookat, float speed_scale);
  void SetRandomMouth(bool is_active, bool is_speaking);
  void SetRandomMouthWeightScale(float scale);

  Vector3 GetEyesPosition() const;
  void SetLookAtPosition(const Vector3& position, float time, const Done& on_end);
  void SetLookAtAngles(const engine::Vector2& angles, float time, const Done& on_end, bool is_only_eyes);

  void SetAlpha(float start, float end, float time);
  bool IsAlphaChanging() const { return fade_.IsRunning(); }
  float GetAlpha() const { return fadeEnd_; } // where it goes to while it changes

  void PlayEmotionEffect(const std::string& effect);
  void PlayEffect(const std::string& effect);
  void StopEffect(const std::string& effect);

  engine::SceneObject* GetEffectTarget(EffectSettingsData::Target target) override;
  engine::Ref<EffectCtrl> CreateEffect(const std::string& name) override;
  void GetAttachInfo(std::string& key, bool& is_mirror) override;

  COMPONENT(AdventureCharacterObject, Component)

 private:
  void ApplyAlpha(float alpha);
  engine::Task<> Fade(float start, float end, float time);
  engine::Task<> EndLook(float time, Done on_end);

  IAdventureFacade* facade_ = nullptr; // owns it
  mutable engine::Ref<CharaModel> charaModel_;
  Vector3 positionOffset_{0, 0, 0};
  float alpha_ = 1;
  float fadeEnd_ = 1;
  engine::TaskHandle fade_;
};
