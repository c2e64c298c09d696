#pragma once

#include <memory>
#include <span>
#include <string_view>
#include <vector>

#include "engine/sound/Ramp.h"

namespace engine {

// Changes what passes through a bus. Those that there are, with their parameters in order:
//   filter     frequency, q, gain, type (0 keeps what is below the frequency, 1 what is above it, 2 what is near)
//   reverb     depth, dry, wet, early, reverb, reverb_delay, reverb_time, reverb_lpf
//   delay      dry, wet, delay_time, feedback, lowpass (0 dull echoes, 1 clear ones)
//   spectrum   none; it only listens
class AudioEffect {
 public:
  struct Parameter {
    std::string_view name;
    float standard, least, most;
  };

  // As it comes it changes nothing. Null when there is none of that name.
  static std::unique_ptr<AudioEffect> Make(std::string_view name);

  virtual ~AudioEffect() = default;

  std::span<const Parameter> Parameters() const { return parameters_; }
  float Get(size_t parameter) const { return values_[parameter].Value(); }
  void Set(size_t parameter, float value, float fade = 0); // as near as it can
  bool IsBypassed() const { return isBypassed_; }
  void SetBypassed(bool on) { isBypassed_ = on; }

  // How strong so many equal parts of the spectrum are, from 0 to 24 kHz. False unless it listens.
  virtual bool Analyse(std::span<float> left, std::span<float> right) const;

  // For the mixer. One that changes nothing just now needn't be passed.
  bool IsActive() const { return IsWanted() || share_.Value() > 0; }
  void Pass(float* left, float* right, int count);

 protected:
  explicit AudioEffect(std::span<const Parameter> parameters);

  virtual bool Matters() const = 0; // whether it changes anything as it is set
  virtual void Apply(float* left, float* right, int count) = 0;
  virtual void Forget() {} // what it has heard: it stops for now

 private:
  bool IsWanted() const { return !isBypassed_ && Matters(); }

  std::span<const Parameter> parameters_;
  std::vector<Ramp> values_;
  bool isBypassed_ = false;
  Ramp share_{0}; // of what comes out of it: it comes and goes without a click
};

} // namespace engine
