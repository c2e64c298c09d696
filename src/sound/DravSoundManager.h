#pragma once

#include "engine/base/Signal.h"
#include "sound/DravController.h"
#include "sound/SoundManager.h"

class AssetLoader;

// Plays the game's sounds through the sound engine, which it starts and ends.
class DravSoundManager : public SoundManager {
 public:
  // The one sound manager; null unless it is of this class.
  static DravSoundManager* instance() { return InstanceAs<DravSoundManager>(); }

  // From where the world is heard: the main camera. Whoever makes that sets it, whether there is a manager yet or not.
  static inline engine::Ref<engine::SceneObject> listenerTransform;
  bool isBattle = false;

  // Loads the sound engine's configuration and starts it. Without a configuration everything stays silent.
  engine::Task<> DoInitialize();
  void InitializeWithAssetBundle(); // ends the music
  void InitializeBattle() { isBattle = true; }
  void FinalizeBattle() { isBattle = false; }
  virtual void ClearCache();

  // How loud a sound is heard at this moment, 0 to 1.
  static float GetNowSourceVolume(const SoundSource& source);
  // Whether its bank holds an endless sound.
  static bool GetSoundLoop(const SoundSource& source);
  // In seconds; -1 for a source without a sound.
  static float GetClipLength(const SoundSource& source);

  bool InitializeDrav(std::string_view config);
  void FinalizeDrav();

  void OnCreated() override;
  void OnLateFrame() override;
  void OnAppPaused(bool paused) override;
  void OnTeardown() override;

  COMPONENT(DravSoundManager, SoundManager)

 protected:
  template <class T>
  static T* InstanceAs() {
    SoundManagerBase* manager = SoundManagerBase::instance().Get();
    return manager ? manager->As<T>() : nullptr;
  }

 private:
  engine::Ref<AssetLoader> loader_;
  engine::Vector3 listenerPosition_; // as the sound engine was last told
  engine::Quaternion listenerRotation_{0, 0, 0, 0};
  engine::Connection quitting_;
};
