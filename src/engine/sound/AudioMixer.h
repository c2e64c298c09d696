#pragma once

#include <atomic>
#include <map>
#include <memory>
#include <mutex>

#include "engine/base/Ref.h"
#include "engine/base/Replaceable.h"
#include "engine/base/Signal.h"
#include "engine/sound/AudioVoice.h"

namespace engine {

class World;

// Mixes all sounds that play. An AudioOutput lets them be heard; without one the world's frames move them on, so that
// they end everywhere.
class AudioMixer : public Replaceable<AudioMixer> {
 public:
  static constexpr int Rate = 48000; // frames a second
  using Handle = uint64_t;           // of a voice; 0 is none, and none is used again

  // A voice that is ready to play. It is gone when it has ended.
  Handle Add(std::shared_ptr<SoundFile> sound);

  // Lets `use` change or ask a voice. False when that has ended:
  //   mixer.With(handle, [](AudioVoice& voice) { voice.SetVolume(0.5f, 1); });
  template <class Use>
  bool With(Handle handle, Use use) {
    const std::lock_guard lock(mutex_);
    const auto found = voices_.find(handle);
    if (found == voices_.end() || found->second->GetState() == AudioVoice::State::Ended) return false;
    use(*found->second);
    return true;
  }
  bool IsThere(Handle handle) {
    return With(handle, [](const AudioVoice&) {});
  }
  // Those that play this sound.
  void StopAll(const SoundFile& sound);

  void SetListener(const ListenerPose& listener);
  // Of everything that is heard. A pitch of 2 is an octave higher.
  void SetVolume(float volume, float fade = 0);
  void SetPitch(float pitch, float fade = 0);
  float Volume() const;
  // Everything stands still and is silent.
  void SetSuspended(bool on);
  bool IsSuspended() const { return isSuspended_; }
  size_t VoiceCount() const;

  // The next frames, left and right in turn. Called by the device's thread.
  void Mix(float* out, int frames);

  // While a device plays, frames leave the sounds alone, unless it fails.
  void SetHasDevice(bool has) { hasDevice_ = has; }

 private:
  void JoinWorld();
  void PassFrame();
  void MixBlock(float* out, int count);

  mutable std::mutex mutex_;
  std::map<Handle, std::unique_ptr<AudioVoice>> voices_;
  Handle lastHandle_ = 0;
  ListenerPose listener_;
  Ramp volume_{1}, pitch_{1};
  std::atomic<bool> isSuspended_ = false;

  std::atomic<bool> hasDevice_ = false, isMixed_ = false;
  double unmixed_ = 0; // seconds since the device last asked for something
  double owed_ = 0;    // frames that are not yet passed
  Ref<World> world_;
  Connection frames_;
};

} // namespace engine
