#pragma once

#include <array>
#include <atomic>
#include <map>
#include <memory>
#include <mutex>

#include "engine/base/Ref.h"
#include "engine/base/Replaceable.h"
#include "engine/base/Signal.h"
#include "engine/sound/AudioBus.h"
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
  Handle Add(std::shared_ptr<SoundFile> sound) { return Add(std::make_unique<AudioVoice>(std::move(sound))); }
  Handle Add(std::unique_ptr<AudioStream> stream) { return Add(std::make_unique<AudioVoice>(std::move(stream))); }

  // Lets `use` change or ask a voice. False when that has ended:
  //   mixer.With(handle, [](AudioVoice& voice) { voice.SetVolume(0.5f, 1); });
  template <class Use>
  bool With(Handle handle, Use use) {
    const std::lock_guard lock(mutex_);
    AudioVoice* voice = Find(handle);
    if (voice) use(*voice);
    return voice != nullptr;
  }
  // Two voices at the same moment.
  template <class Use>
  bool WithBoth(Handle first, Handle second, Use use) {
    const std::lock_guard lock(mutex_);
    AudioVoice *one = Find(first), *other = Find(second);
    if (one && other) use(*one, *other);
    return one && other;
  }
  template <class Use>
  void WithAll(Use use) {
    const std::lock_guard lock(mutex_);
    for (auto& [handle, voice] : voices_) {
      if (voice->GetState() != AudioVoice::State::Ended) use(handle, *voice);
    }
  }
  bool IsThere(Handle handle) {
    return With(handle, [](const AudioVoice&) {});
  }

  // Replaces all buses. Into the first one, which is always there, everything plays in the end, and so does each voice
  // whose bus is gone.
  void SetBuses(std::vector<AudioBus> buses);
  // False when there is no such bus.
  template <class Use>
  bool WithBus(size_t bus, Use use) {
    const std::lock_guard lock(mutex_);
    if (bus < buses_.size()) use(buses_[bus]);
    return bus < buses_.size();
  }

  void SetListener(const ListenerPose& listener);
  ListenerPose Listener() const;
  // Of everything that is heard. A pitch of 2 is an octave higher.
  void SetVolume(float volume, float fade = 0);
  void SetPitch(float pitch, float fade = 0);
  float Volume() const;
  float Pitch() const;
  std::array<float, 2> Peaks() const; // of what was heard last, left and right
  // Everything stands still and is silent.
  void SetSuspended(bool on);
  bool IsSuspended() const { return isSuspended_; }
  size_t VoiceCount() const;
  // Seconds that the device's last call took, and the longest one.
  struct Load {
    float last = 0, longest = 0;
  };
  Load GetLoad() const;

  // The next frames, left and right in turn. Called by the device's thread.
  void Mix(float* out, int frames);

  // While a device plays, frames leave the sounds alone, unless it fails.
  void SetHasDevice(bool has) { hasDevice_ = has; }

 private:
  Handle Add(std::unique_ptr<AudioVoice> voice);
  AudioVoice* Find(Handle handle) const;
  void JoinWorld();
  void PassFrame();
  void MixBlock(float* out, int count);
  void OpenBuses(float* left, float* right, int count);
  void CloseBuses(int count);

  mutable std::mutex mutex_;
  std::map<Handle, std::unique_ptr<AudioVoice>> voices_;
  Handle lastHandle_ = 0;
  Load load_;
  std::vector<AudioBus> buses_{1};
  ListenerPose listener_;
  Ramp volume_{1}, pitch_{1};
  std::array<float, 2> peaks_{};
  std::atomic<bool> isSuspended_ = false;

  std::atomic<bool> hasDevice_ = false, isMixed_ = false;
  double unmixed_ = 0; // seconds since the device last asked for something
  double owed_ = 0;    // frames that are not yet passed
  Ref<World> world_;
  Connection frames_;
};

} // namespace engine
