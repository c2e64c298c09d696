/*
 * Makes raw waves sample by sample, and filters them. An Oscillator moves its phase on by
 * frequency / rate and shapes it, hands on Noise, or runs a string that its constructor filled
 * with noise. A Filter gives only 0 until Set is called, and a later Set keeps its state.
 */
#include "Waves.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "Sound.h"

namespace synth {

namespace {

constexpr float tau = 2 * std::numbers::pi_v<float>;

// Takes the harsh overtones out of a jump, where a phase begins anew.
float Smoothed(float phase, float step) {
  // Runs from -1 at the jump to 0 one step later, and below from 0 up to 1.
  if (phase < step) {
    phase /= step;
    return phase + phase - phase * phase - 1;
  }
  if (phase > 1 - step) {
    phase = (phase - 1) / step;
    return phase * phase + phase + phase + 1;
  }
  return 0;
}

} // namespace

float Sine(float phase) {
  static const auto table = [] {
    // Two more than a turn: index + 1 is read too, and a tiny negative phase rounds up to place
    // 4096.
    std::array<float, 4098> sines;
    for (size_t i = 0; i < sines.size(); i++) sines[i] = std::sin(tau * float(i) / 4096);
    return sines;
  }();
  const float place = (phase - std::floor(phase)) * 4096;
  const auto index = size_t(place);
  return table[index] + (table[index + 1] - table[index]) * (place - float(index));
}

float Noise::Next() {
  state_ ^= state_ << 13;
  state_ ^= state_ >> 17;
  state_ ^= state_ << 5;
  return float(int32_t(state_)) / 2147483648.f;
}

Oscillator::Oscillator(Wave wave, float frequency, uint32_t seed) : wave_(wave), noise_(seed) {
  if (wave != Wave::Pluck) return;
  // At 480 hertz this is 99.5: 100 samples and a share_ of .5. The mean in NextOfString delays by
  // the missing half.
  const float length = Sound::rate / frequency - .5f;
  string_.resize(size_t(length) + 1);
  share_ = length - std::floor(length);
  for (float& sample : string_) sample = last_ += .5f * (noise_.Next() - last_); // a soft finger
  float mean = 0;
  for (float sample : string_) mean += sample / float(string_.size());
  for (float& sample : string_) sample = (sample - mean) * 1.6f;
}

float Oscillator::NextOfString() {
  const size_t next = (at_ + 1) % string_.size();
  const float out = string_[at_] * share_ + string_[next] * (1 - share_);
  // The mean of neighbours dulls the string, and twice .4985 leaves .997 a round.
  string_[at_] = .4985f * (out + last_);
  last_ = out;
  at_ = next;
  return out;
}

float Oscillator::Next(float frequency) {
  if (wave_ == Wave::Noise) return noise_.Next();
  if (wave_ == Wave::Pluck) return NextOfString();
  const float step = frequency / Sound::rate;
  phase_ += step;
  phase_ -= std::floor(phase_);
  switch (wave_) {
    case Wave::Triangle:
      return 1 - 4 * std::abs(phase_ - .5f);
    case Wave::Saw:
      return 2 * phase_ - 1 - Smoothed(phase_, step);
    case Wave::Square:
      return (phase_ < .5f ? 1.f : -1.f) + Smoothed(phase_, step) - Smoothed(std::fmod(phase_ + .5f, 1.f), step);
    default:
      return Sine(phase_);
  }
}

void Filter::Set(float frequency, float narrow) {
  // The limit, 21600 hertz, stays clear of where tan runs to infinity.
  const float turn = std::tan(std::numbers::pi_v<float> * std::min(frequency / Sound::rate, .45f));
  narrow_ = narrow;
  scale_ = 1 / (1 + turn * (turn + narrow));
  turn_ = turn;
}

} // namespace synth
