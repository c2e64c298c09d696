/*
 * Renders the playing voices block by block into interleaved stereo, sending them through a tree
 * of buses that may carry effects. The device's thread enters through Mix and the world's frames
 * through PassFrame; both end in MixBlock, which opens the buses from first to last, adds the
 * voices and closes the buses from last to first. One mutex guards voices, buses, ramps and
 * listener, and MixBlock and Find count on the caller holding it. It isn't recursive: a function
 * handed to With or WithBus must not call back into the locking methods.
 */
#include "engine/sound/AudioMixer.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <utility>

#include "engine/device/Clock.h"
#include "engine/objects/World.h"

namespace engine {

AudioMixer::Handle AudioMixer::Add(std::unique_ptr<AudioVoice> voice) {
  JoinWorld();
  const std::lock_guard lock(mutex_);
  voices_.emplace(++lastHandle_, std::move(voice));
  return lastHandle_;
}

AudioVoice* AudioMixer::Find(Handle handle) const {
  const auto found = voices_.find(handle);
  // A voice can count as ended before MixBlock has removed it, so its state is asked as well as
  // the map.
  const bool isThere = found != voices_.end() && found->second->GetState() != AudioVoice::State::Ended;
  return isThere ? found->second.get() : nullptr;
}

void AudioMixer::SetBuses(std::vector<AudioBus> buses) {
  if (buses.empty()) buses.emplace_back();
  // A bus may only play into one before it: bus 3 aimed at 7 is set to 2. The forward pass of
  // OpenBuses and the backward pass of CloseBuses rely on that.
  for (size_t i = 1; i < buses.size(); i++) buses[i].into = std::min(buses[i].into, i - 1);
  const std::lock_guard lock(mutex_);
  std::swap(buses, buses_); // the old ones are destroyed when the device can go on
}

void AudioMixer::SetListener(const ListenerPose& listener) {
  const std::lock_guard lock(mutex_);
  listener_ = listener;
}

ListenerPose AudioMixer::Listener() const {
  const std::lock_guard lock(mutex_);
  return listener_;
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

float AudioMixer::Pitch() const {
  const std::lock_guard lock(mutex_);
  return pitch_.Value();
}

std::array<float, 2> AudioMixer::Peaks() const {
  const std::lock_guard lock(mutex_);
  return peaks_;
}

AudioMixer::Load AudioMixer::GetLoad() const {
  const std::lock_guard lock(mutex_);
  return load_;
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
  const auto begun = std::chrono::steady_clock::now();
  for (int done = 0; done < frames; done += AudioVoice::Block) {
    MixBlock(out + 2 * done, std::min(frames - done, AudioVoice::Block));
  }
  load_.last = std::chrono::duration<float>(std::chrono::steady_clock::now() - begun).count();
  load_.longest = std::max(load_.longest, load_.last);
}

void AudioMixer::MixBlock(float* out, int count) {
  float left[AudioVoice::Block]{}, right[AudioVoice::Block]{};
  // While suspended, neither ramps nor voices move on, so everything resumes where it stood.
  if (!isSuspended_) {
    const float seconds = static_cast<float>(count) / Rate;
    volume_.Pass(seconds);
    pitch_.Pass(seconds);
    OpenBuses(left, right, count);
    for (auto& [_, voice] : voices_) {
      const AudioBus::Way& way = buses_[voice->Bus() < buses_.size() ? voice->Bus() : 0].way;
      if (way.isStill) {
        voice->Wait();
      } else {
        voice->AddTo(way.left, way.right, count, {listener_, volume_.Value() * way.volume, pitch_.Value()});
      }
    }
    CloseBuses(count);
    std::erase_if(voices_, [](const auto& entry) { return entry.second->IsOver(); });
  }
  // What would be too loud is bent, not cut.
  const auto bend = [](float sample) {
    constexpr float straight = 0.8f;
    const float over = std::abs(sample) - straight;
    if (over <= 0) return sample;
    // A sample of 1.0 becomes 0.8 + 0.2 * tanh(1), about 0.95, and however loud it gets the result
    // doesn't pass 1.
    return std::copysign(straight + (1 - straight) * std::tanh(over / (1 - straight)), sample);
  };
  peaks_ = {};
  for (int i = 0; i < count; i++) {
    out[2 * i] = bend(left[i]);
    out[2 * i + 1] = bend(right[i]);
    // Taken before the bending, so a peak can be above 1.
    peaks_ = {std::max(peaks_[0], std::abs(left[i])), std::max(peaks_[1], std::abs(right[i]))};
  }
}

// Shows each bus where its sounds go: to the bus that it plays into, unless effects come before.
void AudioMixer::OpenBuses(float* left, float* right, int count) {
  const float seconds = static_cast<float>(count) / Rate;
  for (AudioBus& bus : buses_) {
    bus.volume.Pass(seconds);
    bus.flow.Pass(seconds);
    const bool isFirst = &bus == buses_.data();
    // The copied way already holds the volumes further down: a bus at 0.5 that plays into one at
    // 0.5 gives its voices 0.25. Gain thus acts before the effects, and CloseBuses adds without
    // any.
    bus.way = isFirst ? AudioBus::Way{left, right} : buses_[bus.into].way;
    bus.way.volume *= bus.volume.Value() * bus.flow.Value();
    const float flow = std::exchange(bus.lastFlow, bus.flow.Value());
    bus.way.isStill = bus.way.isStill || (flow == 0 && bus.lastFlow == 0); // first its sounds fall silent
    // Without an active effect a bus keeps the buffers of the one it plays into, and its voices
    // add straight to those.
    if (std::ranges::none_of(bus.effects, [](const auto& effect) { return effect->IsActive(); })) continue;
    if (!isFirst) {
      std::fill_n(bus.left.data(), count, 0.f);
      std::fill_n(bus.right.data(), count, 0.f);
      bus.way.left = bus.left.data();
      bus.way.right = bus.right.data();
    }
  }
}

void AudioMixer::CloseBuses(int count) {
  // Backwards, so that a bus has received all that plays into it before its own effects run.
  for (size_t i = buses_.size(); i-- > 0;) {
    AudioBus& bus = buses_[i];
    for (const auto& effect : bus.effects) {
      if (effect->IsActive()) effect->Pass(bus.way.left, bus.way.right, count);
    }
    if (i == 0 || bus.way.left != bus.left.data()) continue;
    const AudioBus::Way& next = buses_[bus.into].way;
    for (int frame = 0; frame < count; frame++) {
      next.left[frame] += bus.left[frame];
      next.right[frame] += bus.right[frame];
    }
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
  // Half a second without a call from the device counts as its failure, and the frames take over.
  if (hasDevice_ && unmixed_ < patience) return;
  // At 60 frames a second 800 frames are owed each time: three blocks pass and 32 wait for the
  // next. After a hitch at most one second is made up.
  owed_ += std::min(passed, longest) * Rate;
  float unheard[2 * AudioVoice::Block];
  for (; owed_ >= AudioVoice::Block; owed_ -= AudioVoice::Block) {
    const std::lock_guard lock(mutex_);
    MixBlock(unheard, AudioVoice::Block);
  }
}

} // namespace engine
