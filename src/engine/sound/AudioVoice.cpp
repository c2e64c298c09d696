/*
 * Turns a stream into what one voice adds to the mix: it reads frames, resamples them when speeds
 * differ, dulls them if muffled and applies gains for volume, fade, pan and distance. Pausing or
 * stopping a playing voice just sets a flag and a target for the fade; AddTo, called once a block,
 * moves the ramps and changes the state when the fade arrives. Gains, filter memory and leftover
 * frames carry over from block to block, so that the joins stay smooth.
 */
#include "engine/sound/AudioVoice.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/sound/AudioMixer.h"
#include "engine/sound/SoundStream.h"

namespace engine {

AudioVoice::AudioVoice(std::shared_ptr<SoundFile> sound) : AudioVoice(std::make_unique<SoundStream>(sound)) {
  SetRanges(sound->InnerRange(), sound->AudibleRange());
}

AudioVoice::AudioVoice(std::unique_ptr<AudioStream> stream) : stream_(std::move(stream)) {}

void AudioVoice::Play(float fade, float from) {
  if (from > 0) Seek(from);
  state_ = State::Playing;
  if (fade > 0) fade_ = Ramp(0);
  fade_.Go(1, fade);
}

void AudioVoice::Pause(float fade) {
  if (state_ != State::Playing || isStopping_) return;
  isPausing_ = true;
  fade_.Go(0, fade);
}

void AudioVoice::Resume(float fade) {
  if (isStopping_ || (state_ != State::Paused && !isPausing_)) return;
  isPausing_ = false;
  state_ = State::Playing;
  fade_.Go(1, fade);
}

void AudioVoice::Stop(float fade) {
  // AddTo passes over a voice that is ready or paused, so no fade could finish; it ends here.
  if (state_ != State::Playing) {
    state_ = State::Ended;
    return;
  }
  isStopping_ = true;
  fade_.Go(0, fade);
}

void AudioVoice::Seek(float seconds) {
  stream_->Seek(seconds);
}

void AudioVoice::Place(const Vector3& position) {
  isPlaced_ = true;
  position_ = position;
}

void AudioVoice::SetRanges(float inner, float audible) {
  innerRange_ = inner;
  audibleRange_ = audible;
}

AudioVoice::State AudioVoice::GetState() const {
  // Tells the outcome as soon as the fade has arrived, though AddTo changes state_ only with its
  // next block.
  if (state_ != State::Playing || !fade_.IsThere()) return state_;
  return isStopping_ ? State::Ended : isPausing_ ? State::Paused : State::Playing;
}

float AudioVoice::Level() const {
  constexpr float silence = 0.002f; // packed sounds are never quite still
  // The loudest of the last four blocks, about 21 ms, so a shorter dip doesn't count as silence.
  const float level = *std::ranges::max_element(levels_);
  return state_ == State::Playing && level > silence ? std::min(level, 1.f) : 0;
}

AudioVoice::Sides AudioVoice::Gains(const Surroundings& around) const {
  float volume = volume_.Value() * fade_.Value() * around.volume, pan = pan_.Value();
  if (isPlaced_) {
    const Vector3 way = position_ - around.listener.position;
    const float distance = length(way);
    // Falls from 1 at the inner range to 0 at the audible one: with ranges of 1 and 50, a distance
    // of 25.5 gives 0.5, squared 0.25.
    const float near = (audibleRange_ - distance) / std::max(audibleRange_ - innerRange_, 1e-3f);
    volume *= std::pow(std::clamp(near, 0.f, 1.f), 2.f);
    // Inside the inner range it is all around.
    if (distance > 0) pan += dot(way, around.listener.right) / std::max(distance, innerRange_) * 0.8f;
  }
  pan = std::clamp(pan, -1.f, 1.f);
  return {volume * std::sqrt(1 - pan), volume * std::sqrt(1 + pan)}; // equally strong everywhere
}

void AudioVoice::AddTo(float* left, float* right, int count, const Surroundings& around) {
  if (state_ != State::Playing) return;
  // Each block glides from the gains that the last one ended with, so even a sudden change is
  // spread over a full block of 256 frames, about 5 ms.
  const Sides from = isHeard_ ? gains_ : Gains(around);
  const float seconds = static_cast<float>(count) / AudioMixer::Rate;
  for (Ramp* ramp : {&volume_, &fade_, &pitch_, &pan_, &clearness_}) ramp->Pass(seconds);
  gains_ = Gains(around);
  isHeard_ = true;

  float taken[2][Block];
  const float rate = static_cast<float>(stream_->Rate()) / AudioMixer::Rate;
  const float step = std::clamp(pitch_.Value() * around.pitch * rate, 0.f, FastestStep);
  // Stays on once set: TakeBent holds frames already read in rest_, which direct reading would
  // skip.
  isBent_ = isBent_ || step != 1;
  const int found = isBent_ ? TakeBent(taken[0], taken[1], count, step) : stream_->Read(taken[0], taken[1], count);
  if (isMuffled_) Muffle(taken[0], taken[1], found);

  const Sides change{(gains_.left - from.left) / static_cast<float>(count),
                     (gains_.right - from.right) / static_cast<float>(count)};
  float sum = 0;
  for (int i = 0; i < found; i++) {
    const auto passed = static_cast<float>(i + 1);
    const float l = taken[0][i] * (from.left + change.left * passed);
    const float r = taken[1][i] * (from.right + change.right * passed);
    left[i] += l;
    right[i] += r;
    sum += std::abs(l) + std::abs(r);
  }
  levels_[nextLevel_++ % levels_.size()] = sum / static_cast<float>(count);

  if (found < count || (isStopping_ && fade_.IsThere())) {
    state_ = State::Ended;
  } else if (isPausing_ && fade_.IsThere()) {
    state_ = State::Paused;
    isPausing_ = false;
  }
}

void AudioVoice::Wait() {
  // On a still bus no fade moves on, so a voice that is stopping ends now instead of waiting for
  // it.
  if (isStopping_) state_ = State::Ended;
}

void AudioVoice::Muffle(float* left, float* right, int count) {
  // From 300 Hz at clearness 0 through about 2510 at 0.5 to 21000 at 1.
  const float frequency = 300 * std::pow(70.f, clearness_.Value());
  const float share = 1 - std::exp(-2 * std::numbers::pi_v<float> * frequency / AudioMixer::Rate);
  for (int i = 0; i < count; i++) {
    left[i] = dull_.left += share * (left[i] - dull_.left);
    right[i] = dull_.right += share * (right[i] - dull_.right);
  }
}

// What comes next, at another speed: what lies between two frames is a mixture of both.
int AudioVoice::TakeBent(float* left, float* right, int count, float step) {
  float sound[2][size_t(FastestStep) * Block + 3];
  // The last place needs both its neighbours: from 0 with a step of 0.5, 256 frames reach place
  // 127.5 and need frames 0 to 128, so 129.
  const auto needed = static_cast<int>(between_ + static_cast<float>(count - 1) * step) + 2;
  for (int i = 0; i < restCount_; i++) {
    sound[0][i] = rest_[i].left;
    sound[1][i] = rest_[i].right;
  }
  const int wanted = needed - restCount_;
  const int read = wanted > 0 ? stream_->Read(sound[0] + restCount_, sound[1] + restCount_, wanted) : 0;
  for (float* side : {sound[0], sound[1]})
    std::fill(side + restCount_ + read, side + std::max(needed, restCount_), 0.f);
  for (int i = 0; i < count; i++) {
    const float place = between_ + static_cast<float>(i) * step;
    const int before = static_cast<int>(place);
    const float share = place - static_cast<float>(before);
    left[i] = sound[0][before] + share * (sound[0][before + 1] - sound[0][before]);
    right[i] = sound[1][before] + share * (sound[1][before + 1] - sound[1][before]);
  }
  const float passed = between_ + static_cast<float>(count) * step;
  // With a step above 1 the next place may lie beyond what was read; between_ then keeps the
  // frames still to skip and can be more than 1.
  const int whole = std::min(static_cast<int>(passed), needed - 1);
  between_ = passed - static_cast<float>(whole);
  restCount_ = needed - whole;
  for (int i = 0; i < restCount_; i++) rest_[i] = {sound[0][whole + i], sound[1][whole + i]};
  // A short read is padded with silence and still counts as full; the voice ends when a read gives
  // nothing. Wanting none, as when a pitch of 0 holds it still, isn't the end.
  return read == 0 && wanted > 0 ? 0 : count;
}

} // namespace engine
