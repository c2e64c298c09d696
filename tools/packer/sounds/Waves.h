#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

namespace synth {

// The parts that tones, noises and voices are made of. All step from sample to sample.

// A sine of a phase that counts whole turns.
float Sine(float phase);

// Noise that is the same each time, so that a source always gives the same bytes.
class Noise {
 public:
  explicit Noise(uint32_t seed) : state_(seed * 2654435761u + 1) {}
  float Next(); // -1 to 1

 private:
  uint32_t state_;
};

enum class Wave : uint8_t { Sine, Triangle, Saw, Square, Noise, Pluck };

class Oscillator {
 public:
  Oscillator(Wave wave, float frequency, uint32_t seed);
  float Next(float frequency);

 private:
  float NextOfString();

  Wave wave_;
  float phase_ = 0;
  Noise noise_;
  // A plucked string: what runs along it and comes back duller.
  std::vector<float> string_;
  size_t at_ = 0;
  float last_ = 0, share_ = 0;
};

// Lets through what lies below, above or around a frequency.
class Filter {
 public:
  void Set(float frequency, float narrow);
  void Pass(float in) {
    high = (in - (narrow_ + turn_) * state1_ - state2_) * scale_;
    band = turn_ * high + state1_;
    low = turn_ * band + state2_;
    state1_ = turn_ * high + band;
    state2_ = turn_ * band + low;
  }

  float low = 0, band = 0, high = 0;

 private:
  float scale_ = 0, turn_ = 0, narrow_ = 1, state1_ = 0, state2_ = 0;
};

} // namespace synth
