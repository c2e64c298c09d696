#pragma once

#include <cstdint>
#include <string>

#include "engine/base/Callback.h"
#include "engine/math/Vectors.h"
#include "engine/tasks/Task.h"
#include "records/enums/Adventure.h"

class EffectCtrl;

// The stage as scripts see it: people by their keys, points by their numbers, the camera, effects, what lies behind.
// Who doesn't exist does nothing and stands at zero. Every callback is called once, at once where nothing happens, and
// at the latest when what it waits for has gone.
class IAdventureFacade {
 public:
  using Done = engine::Callback<void()>;

  // People, and the camera as "Camera", "camera" or "カメラ". Angles in degrees.
  virtual void SetActorPos(const std::string& actor, const engine::Vector3& position) = 0;
  virtual engine::Vector3 GetActorPos(const std::string& actor) = 0;
  virtual void SetActorEulerAngles(const std::string& actor, const engine::Vector3& angles) = 0;
  virtual engine::Vector3 GetActorEulerAngles(const std::string& actor) = 0;

  virtual void LoadCharacterModel(const std::string& model, const std::string& key, const std::string& talk_name,
                                  const Done& on_loaded) = 0;
  virtual void DeleteCharacterModelAll() = 0;
  virtual void DeleteCharacterModel(const std::string& key) = 0;

  virtual void PlayMotion(const std::string& key, int32_t motion_id, float param, const Done& on_complete) = 0;
  virtual void SetCharacterSpike(const std::string& key, int32_t spike_id) = 0;
  virtual void SetCharacterFace(const std::string& key, FaceType face, bool keep_lookat, float speed_scale) = 0;
  // effect_id: the group of effects x 10 + how strong it is. on_complete comes with the picture, or after its fade.
  virtual void SetBackGround(int32_t image_id, float fade_time, int32_t effect_id, const Done& on_complete,
                             bool is_wait_fade) = 0;
  virtual void PlayEmotion(const std::string& key, const std::string& effect) = 0;
  virtual void PlayCharaEffect(const std::string& key, const std::string& effect) = 0;
  virtual void StopCharaEffect(const std::string& key, const std::string& effect) = 0;

  // At somebody else, or at the point when there is nobody of that key.
  virtual void SetLookAtTarget(const std::string& key, const std::string& target_key, float time, const Done& on_end,
                               int32_t spike_id) = 0;
  virtual void SetLookAtSpike(const std::string& key, int32_t spike_id, float time, const Done& on_end) = 0;
  virtual void SetLookAtPosition(const std::string& key, const engine::Vector3& position, float time,
                                 const Done& on_end) = 0;
  virtual void SetLookAtAngles(const std::string& key, const engine::Vector2& angles, float time, const Done& on_end,
                               bool is_only_eyes) = 0;

  virtual void SetCharaAlpha(const std::string& key, float start, float end, float time) = 0;
  virtual bool IsCharaAlphaChanging(const std::string& key) = 0;
  virtual float GetCharaAlpha(const std::string& key) = 0; // where it goes to while it changes

  virtual void SetCameraPos(const engine::Vector3& position) = 0;
  virtual engine::Vector3 GetCameraPos() = 0;
  virtual engine::Vector3 initCameraPos() = 0;
  virtual void SetCameraEulerAngles(const engine::Vector3& angles) = 0;
  virtual engine::Vector3 GetCameraEulerAngles() = 0;
  virtual void ResetCamera() = 0;

  // Who speaks
  virtual std::string GetTalkName(const std::string& key) = 0; // the key itself for nobody
  virtual void SetTalkChara(const std::string& keys) = 0;      // "a;b" for two at once
  virtual int32_t GetTalkCharaModelID() = 0;                   // 0 for nobody, and for several
  virtual void SetRandomMouth(bool is_active, bool is_speaking) = 0;
  virtual void SetRandomMouthWeightScale(const std::string& key, float scale) = 0; // without a key: of all who speak

  // "template:name" plays a template under another name.
  virtual void PlayEffect(const std::string& name, int32_t spike_id, const engine::Vector3& offset,
                          const engine::Vector3& angles, float scale) = 0;
  virtual void AddEffect(const std::string& name, EffectCtrl& effect) = 0;
  virtual void DeleteEffect(const std::string& name) = 0; // without a name: all

  virtual float CalcAutoAdjustHumanHeight(float head_height) = 0;
  virtual const std::string& currentActorKey() = 0; // whose motion was started last

  virtual engine::Task<> OnInitialized() = 0; // once the stage has been loaded
  virtual void OnRelease() = 0;

 protected:
  ~IAdventureFacade() = default;
};
