#pragma once

#include <cstdint>
#include <memory>

#include "core/objects/ComponentSingleton.h"
#include "engine/math/Vectors.h"
#include "sound/ISoundController.h"

// What everybody plays sounds through. This one is silent.
class SoundManagerBase : public ComponentSingleton<SoundManagerBase> {
 public:
  enum class Type : uint8_t {
    SE3D, // effects and voices that follow an object
    Voice3D,
    SE2D, // flat ones
    Voice2D,
    ME, // flat, with a volume of its own
  };
  static constexpr size_t typeCount = 5;
  using Player = engine::Ref<SoundPlayer>;         // null when nothing was started, and once the sound has ended
  using Master = engine::Ref<engine::SceneObject>; // what a 3D sound follows

  // The back end of all managers, players and sources. The first manager makes one unless there is one.
  static inline std::unique_ptr<ISoundController> controller;

  float minDistance = 1, maxDistance = 50; // of 3D sounds, in metres

  virtual float masterVolume() const { return masterVolume_; }
  virtual void SetMasterVolume(float volume) { masterVolume_ = volume; }
  virtual float bgmVolume() const { return bgmVolume_; }
  virtual void SetBgmVolume(float volume) { bgmVolume_ = volume; }

  // Fades the music out, then starts this piece from its beginning; none ends the music.
  virtual void PlayBGM(engine::Object* /*clip*/, float /*volume*/, float /*fadeout_time*/) {}
  // Nothing starts while the type is disabled, the same clip started a moment ago, or a sound of higher priority holds
  // the single id; one of the same or a lower priority gives way.
  virtual Player Play(Type /*type*/, Master /*master*/, engine::Object* /*clip*/, float /*volume*/ = 1,
                      bool /*loop*/ = false, int /*single_id*/ = -1, int /*priority*/ = 0) {
    return nullptr;
  }
  virtual void OneShot(const engine::Vector3& /*position*/, engine::Object* /*clip*/, float /*volume*/ = 1) {}
  virtual void OneShot(engine::SceneObject* /*master*/, engine::Object* /*clip*/, float /*volume*/ = 1) {}
  virtual void OneShot(engine::Object* /*clip*/, float /*volume*/ = 1) {}

  virtual float GetVolume(Type /*type*/) const { return 1; }
  virtual void SetVolume(Type /*type*/, float /*volume*/) {}
  // Each id disables for itself: the type plays again when none does any more.
  virtual void SetTypeDisable(Type /*type*/, bool /*is_disable*/, int /*id*/ = 0) {}
  virtual void SetAllTypeDisable(bool /*is_disable*/, int /*id*/ = 0) {}
  virtual bool IsTypeDisable(Type /*type*/) const { return false; }

  virtual bool isPlayingBySingleID(int /*single_id*/) const { return false; }
  virtual int GetPriorityBySingleID(int /*single_id*/) const { return -1; }
  // 1 when it stopped one, 0 when there is none, -1 when that has a higher priority and goes on.
  virtual int StopBySingleID(int /*single_id*/, int /*priority*/ = INT32_MAX) { return 0; }

  // Without any of the checks.
  virtual Player Play3D(Type /*type*/, Master /*master*/, engine::Object* /*clip*/, float /*volume*/, bool /*loop*/,
                        int /*single_id*/, int /*priority*/ = 0) {
    return nullptr;
  }
  virtual Player Play2D(Type /*type*/, engine::Object* /*clip*/, float /*volume*/, bool /*loop*/, int /*single_id*/,
                        int /*priority*/ = 0) {
    return nullptr;
  }

  COMPONENT(SoundManagerBase, Component)

 private:
  float masterVolume_ = 1, bgmVolume_ = 1;
};
