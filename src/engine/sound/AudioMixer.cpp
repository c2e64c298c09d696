#include "engine/sound/AudioMixer.h"

#include <algorithm>
#include <cmath>

#include "engine/device/Clock.h"
#include "engine/objects/World.h"

namespace engine {

AudioMixer::Handle AudioMixer::Add(std::shared_ptr<SoundFile> sound) {
  JoinWorld();
  auto voice = std::make_unique<AudioVoice>(std::move(sound)); // opens a file: not while the device waits
  const std::lock_guard lock(mutex_);
  voices_.emplace(++lastHandle_, std::move(voice));
  return lastHandle_;
}

void AudioMixer::StopAll(const SoundFile& sound) {
  const std::lock_guard lock(mutex_);
  for (auto& [_, voice] : voices_) {
    if (&voice->Sound() == &sound) voice->Stop();
  }
}

void AudioMixer::SetListener(const ListenerPose& listener) {
  const std::lock_guard lock(mutex_);
  listener_ = listener;
}

void AudioMixer::SetVolume(float volume, float fade) {
  const std::lock_guard lock(mutex_);
  volume_.Go(volume, fade);
}

void AudioMixer::SetPitch(float pitch, float fade) {
  const std::lock_guard lock(mutex_);
  pitch_.Go(pitch, fade);
}

float AudioMixer::Volume() const {
  const std::lock_guard lock(mutex_);
  return volume_.Value();
}

void AudioMixer::SetSuspended(bool on) {
  isSuspended_ = on;
}

size_t AudioMixer::VoiceCount() const {
  const std::lock_guard lock(mutex_);
  return voices_.size();
}

void AudioMixer::Mix(float* out, int frames) {
  isMixed_ = true;
  const std::lock_guard lock(mutex_);
  for (int done = 0; done < frames; done += AudioVoice::Block) {
    MixBlock(out + 2 * done, std::min(frames - done, AudioVoice::Block));
  }
}

void AudioMixer::MixBlock(float* out, int count) {
  float left[AudioVoice::Block]{}, right[AudioVoice::Block]{};
  if (!isSuspended_) {
    const float seconds = static_cast<float>(count) / Rate;
    volume_.Pass(seconds);
    pitch_.Pass(seconds);
    const AudioVoice::Surroundings around{listener_, volume_.Value(), pitch_.Value()};
    for (auto& [_, voice] : voices_) voice->AddTo(left, right, count, around);
    std::erase_if(voices_, [](const auto& entry) { return entry.second->IsOver(); });
  }
  // What would be too loud is bent, not cut.
  const auto bend = [](float sample) {
    constexpr float straight = 0.8f;
    const float over = std::abs(sample) - straight;
    if (over <= 0) return sample;
    return std::copysign(straight + (1 - straight) * std::tanh(over / (1 - straight)), sample);
  };
  for (int i = 0; i < count; i++) {
    out[2 * i] = bend(left[i]);
    out[2 * i + 1] = bend(right[i]);
  }
}

// Sounds run on by themselves as long as there is a world.
void AudioMixer::JoinWorld() {
  if (!World::Exists() || world_.Get() == &World::Current()) return;
  world_ = &World::Current();
  frames_ = world_->onInput.Connect({world_.Get(), [this] { PassFrame(); }});
}

void AudioMixer::PassFrame() {
  constexpr double patience = 0.5, longest = 1; // seconds
  const double passed = Clock::Current().UnscaledFrameTime();
  unmixed_ = isMixed_.exchange(false) ? 0 : unmixed_ + passed;
  if (hasDevice_ && unmixed_ < patience) return;
  owed_ += std::min(passed, longest) * Rate;
  float unheard[2 * AudioVoice::Block];
  for (; owed_ >= AudioVoice::Block; owed_ -= AudioVoice::Block) {
    const std::lock_guard lock(mutex_);
    MixBlock(unheard, AudioVoice::Block);
  }
}

} // namespace engine
