/*
 * Makes sound effects by name and runs them over blocks of stereo samples, in place. Pass moves
 * the parameters on, fades the whole effect in or out and calls the effect's Apply, which reads
 * its parameters once a block and keeps its own state from one block to the next. Delay, reverb
 * and spectrum look back into the past through Memory, a ring of samples.
 */
#include "engine/sound/AudioEffect.h"

#include <array>
#include <cstdint>
#include <numbers>

#include "engine/sound/AudioMixer.h"

namespace engine {

namespace {

constexpr float rate = AudioMixer::Rate;

// Frames of the past.
class Memory {
 public:
  // One frame more than the time asks for, so that Before can reach back the full length while 0
  // means the newest.
  explicit Memory(float seconds) : frames_(size_t(seconds * rate) + 1) {}

  // Adding the size first keeps the unsigned difference from falling below zero, as long as frames
  // isn't more than the size. With 5 frames and at_ 1, Before(3) reads (1 + 5 - 3) % 5 = 3.
  float Before(size_t frames) const { return frames_[(at_ + frames_.size() - frames) % frames_.size()]; }
  void Clear() { std::fill(frames_.begin(), frames_.end(), 0.f); }
  void Add(float sample) {
    // Steps first and writes then, so at_ stays on the newest sample.
    at_ = at_ + 1 < frames_.size() ? at_ + 1 : 0;
    frames_[at_] = sample;
  }

 private:
  std::vector<float> frames_;
  size_t at_ = 0;
};

// Which part of the way a value goes each frame, so that tones above the frequency are lost.
float Follow(float frequency) {
  // Near 0 for low frequencies and near 1 for high ones. A tenth of the rate gives 1 - e^-0.628,
  // about 0.47.
  return 1 - std::exp(-2 * std::numbers::pi_v<float> * frequency / rate);
}

// A state variable filter: one pass yields the low, high and band parts together, and the type
// picks one. Two stored values for each side carry it over from sample to sample.
class FilterEffect final : public AudioEffect {
 public:
  FilterEffect() : AudioEffect(parameters) {}

 private:
  enum { Frequency, Q, Gain, Type };
  static constexpr float highest = 20000;
  static constexpr Parameter parameters[] = {
      {"frequency", highest, 20, highest}, {"q", 0.7f, 0.1f, 20}, {"gain", 1, 0, 4}, {"type", 0, 0, 2}};

  // A low-pass at its highest frequency with gain 1 counts as no change. The type is compared with
  // 1 because Apply cuts off its fraction, so 0.9 is still the low-pass.
  bool Matters() const override { return Get(Type) >= 1 || Get(Frequency) < highest || Get(Gain) != 1; }

  void Apply(float* left, float* right, int count) override {
    const float g = std::tan(std::numbers::pi_v<float> * Get(Frequency) / rate), k = 1 / Get(Q), gain = Get(Gain);
    const int type = static_cast<int>(Get(Type));
    for (int side = 0; side < 2; side++) {
      float* samples = side == 0 ? left : right;
      auto& [first, second] = states_[side];
      for (int i = 0; i < count; i++) {
        // Solves for the high part directly, since low and band of this same sample depend on it.
        const float high = (samples[i] - (k + g) * first - second) / (1 + g * (k + g));
        const float band = first + g * high, low = second + g * band;
        first = band + g * high;
        second = low + g * band;
        // The factor k holds the band's peak at the height of the input, whatever Q is.
        samples[i] = gain * (type == 0 ? low : type == 1 ? high : k * band);
      }
    }
  }

  std::array<std::array<float, 2>, 2> states_{};
};

// Echoes by feeding a delayed sound back into its own memory. The low-pass sits inside that loop,
// so each repetition is duller than the one before.
class DelayEffect final : public AudioEffect {
 public:
  DelayEffect() : AudioEffect(parameters) {}

 private:
  enum { Dry, Wet, Time, Feedback, Lowpass };
  static constexpr float longest = 2;
  static constexpr Parameter parameters[] = {{"dry", 1, 0, 1},
                                             {"wet", 0, 0, 1},
                                             {"delay_time", 0.3f, 0.001f, longest},
                                             {"feedback", 0.3f, 0, 0.95f},
                                             {"lowpass", 1, 0, 1}};

  bool Matters() const override { return Get(Wet) > 0 || Get(Dry) != 1; }

  void Apply(float* left, float* right, int count) override {
    // For 10 frames of delay this reads Before(9) ahead of the Add, which is the sample added ten
    // rounds ago.
    const auto time = static_cast<size_t>(Get(Time) * rate) - 1; // what is added next is one frame younger
    // The low-pass goes from 500 at setting 0 to 500 * 40 = 20000 at setting 1, by equal ratios:
    // 0.5 gives about 3160.
    const float dry = Get(Dry), wet = Get(Wet), feedback = Get(Feedback),
                clear = Follow(500 * std::pow(40.f, Get(Lowpass)));
    for (int side = 0; side < 2; side++) {
      float* samples = side == 0 ? left : right;
      for (int i = 0; i < count; i++) {
        dull_[side] += clear * (memories_[side].Before(time) - dull_[side]);
        // Feedback stays at 0.95 or less, so the echoes die away.
        memories_[side].Add(samples[i] + feedback * dull_[side]);
        samples[i] = dry * samples[i] + wet * dull_[side];
      }
    }
  }

  void Forget() override {
    for (Memory& memory : memories_) memory.Clear();
  }

  std::array<Memory, 2> memories_{Memory(longest), Memory(longest)};
  std::array<float, 2> dull_{};
};

// A feedback delay network: the sound enters mono, gives each side one early echo, then circulates
// in delay lines that are mixed with each other at each frame.
class ReverbEffect final : public AudioEffect {
 public:
  ReverbEffect() : AudioEffect(parameters) {}

 private:
  enum { Depth, Dry, Wet, Early, Reverb, ReverbDelay, ReverbTime, ReverbLpf };
  static constexpr float longestDelay = 0.5f;
  static constexpr Parameter parameters[] = {{"depth", 1, 0, 1},
                                             {"dry", 1, 0, 1},
                                             {"wet", 0, 0, 1},
                                             {"early", 0.5f, 0, 1},
                                             {"reverb", 1, 0, 1},
                                             {"reverb_delay", 0.02f, 0.001f, longestDelay},
                                             {"reverb_time", 1.5f, 0.1f, 20},
                                             {"reverb_lpf", 8000, 200, 20000}};
  // Eight echoes that all feed each other.
  static constexpr size_t lineCount = 8;
  // No two share a factor, so their echoes seldom fall together. The longest must stand last,
  // because its length is the size given to all lines.
  static constexpr std::array<uint16_t, lineCount> lengths = {1433, 1601, 1867, 2053, 2251, 2399, 2617, 2903};

  bool Matters() const override { return Get(Wet) * Get(Depth) > 0 || Get(Dry) != 1; }

  void Apply(float* left, float* right, int count) override {
    const float dry = Get(Dry), wet = Get(Wet) * Get(Depth), early = Get(Early), late = Get(Reverb) * 0.5f;
    const float clear = Follow(Get(ReverbLpf));
    const auto delay = static_cast<size_t>(Get(ReverbDelay) * rate);
    std::array<float, lineCount> keeps;
    // Makes the sound fall to a thousandth, 60 dB, in the reverb time. A line as long as a tenth
    // of that time keeps 10^-0.3, about half, each round, and ten rounds make 10^-3.
    for (size_t k = 0; k < lineCount; k++) keeps[k] = std::pow(10.f, -3 * float(lengths[k]) / (Get(ReverbTime) * rate));
    for (int i = 0; i < count; i++) {
      room_.Add((left[i] + right[i]) / 2);
      const float arrived = room_.Before(delay);
      // Left hears the room after three quarters of the delay, right after half of it, both ahead
      // of the late echoes.
      float sum = 0, sides[2] = {early * room_.Before(delay * 3 / 4), early * room_.Before(delay / 2)};
      for (size_t k = 0; k < lineCount; k++) {
        // What stands at this place was written one line length ago. All lines are read before the
        // next loop overwrites them, since each needs the full sum.
        dull_[k] += clear * (lines_[k][places_[k]] - dull_[k]);
        sum += dull_[k];
        sides[k % 2] += late * dull_[k];
      }
      for (size_t k = 0; k < lineCount; k++) {
        // Taking off a quarter of the sum mixes the lines without changing their energy: a lone 1
        // becomes 0.75 and seven times -0.25, whose squares add up to 1 again. So the decay is
        // left to keeps and the low-pass.
        lines_[k][places_[k]] = 0.5f * arrived + keeps[k] * (dull_[k] - sum * 2 / lineCount);
        places_[k] = places_[k] + 1 < lengths[k] ? places_[k] + 1 : 0;
      }
      left[i] = dry * left[i] + wet * sides[0];
      right[i] = dry * right[i] + wet * sides[1];
    }
  }

  void Forget() override {
    room_.Clear();
    lines_ = {};
  }

  Memory room_{longestDelay};
  std::array<std::array<float, lengths.back()>, lineCount> lines_{};
  std::array<uint16_t, lineCount> places_{};
  std::array<float, lineCount> dull_{};
};

// Leaves the sound as it is and remembers its last frames, from which Analyse works out the
// strength of evenly spaced bands when asked.
class SpectrumEffect final : public AudioEffect {
 public:
  SpectrumEffect() : AudioEffect({}) {}

  bool Analyse(std::span<float> left, std::span<float> right) const override {
    for (int side = 0; side < 2; side++) {
      const std::span<float> bands = side == 0 ? left : right;
      for (size_t band = 0; band < bands.size(); band++) {
        // Measures at the middle of each band: of four bands up to half the rate, the first is
        // taken at a sixteenth of the rate. Each one goes through the whole window again.
        bands[band] = Strength(memories_[side], (float(band) + 0.5f) * rate / 2 / float(bands.size()));
      }
    }
    return true;
  }

 private:
  static constexpr size_t window = 1024;

  // By Goertzel's way, of what was heard last.
  static float Strength(const Memory& memory, float frequency) {
    const float turn = 2 * std::numbers::pi_v<float> * frequency / rate, factor = 2 * std::cos(turn);
    float one = 0, two = 0;
    for (size_t i = 0; i < window; i++) {
      // A Hann window, which fades both ends so that tones between the bands spread less. It runs
      // from 0 to 2 with a mean of 1, so after the scaling below a full sine gives about 1.
      const float shape = 1 - std::cos(2 * std::numbers::pi_v<float> * float(i) / window);
      const float now = shape * memory.Before(window - 1 - i) + factor * one - two;
      two = one;
      one = now;
    }
    // Rounding can push the sum slightly below 0, where the root would be no number.
    return std::sqrt(std::max(one * one + two * two - factor * one * two, 0.f)) * 2 / window;
  }

  bool Matters() const override { return true; }
  void Apply(float* left, float* right, int count) override {
    for (int i = 0; i < count; i++) {
      memories_[0].Add(left[i]);
      memories_[1].Add(right[i]);
    }
  }

  // Rounding may lose a frame here, but the extra one in Memory still leaves the 1024 that
  // Strength reads.
  std::array<Memory, 2> memories_{Memory(window / rate), Memory(window / rate)};
};

} // namespace

// Null for an unknown name.
std::unique_ptr<AudioEffect> AudioEffect::Make(std::string_view name) {
  if (name == "filter") return std::make_unique<FilterEffect>();
  if (name == "delay") return std::make_unique<DelayEffect>();
  if (name == "reverb") return std::make_unique<ReverbEffect>();
  if (name == "spectrum") return std::make_unique<SpectrumEffect>();
  return nullptr;
}

AudioEffect::AudioEffect(std::span<const Parameter> parameters) : parameters_(parameters) {
  // In the order of the table, so an effect's enum serves as index for limits and values alike.
  for (const Parameter& parameter : parameters) values_.emplace_back(parameter.standard);
}

void AudioEffect::Set(size_t parameter, float value, float fade) {
  const Parameter& limits = parameters_[parameter];
  // A NaN would slip through clamp and then stay in the filters and echoes for good.
  if (!std::isnan(value)) values_[parameter].Go(std::clamp(value, limits.least, limits.most), fade);
}

bool AudioEffect::Analyse(std::span<float>, std::span<float>) const {
  return false;
}

// Takes from 1 to AudioVoice::Block frames: the copies below have that size, and the step divides
// by the count.
void AudioEffect::Pass(float* left, float* right, int count) {
  const float seconds = static_cast<float>(count) / rate, wanted = IsWanted() ? 1.f : 0.f;
  for (Ramp& value : values_) value.Pass(seconds);
  // Only on a change, or the fade would start over with each block.
  if (share_.Target() != wanted) share_.Go(wanted, 0.02f);
  const float before = share_.Value();
  share_.Pass(seconds);
  // Fully on before and after, so there is nothing to blend and no copy is needed.
  if (before == 1 && share_.Value() == 1) return Apply(left, right, count);

  // Works on a copy, because the blend needs the untouched samples as well.
  float changed[2][AudioVoice::Block];
  std::copy_n(left, count, changed[0]);
  std::copy_n(right, count, changed[1]);
  Apply(changed[0], changed[1], count);
  const float step = (share_.Value() - before) / static_cast<float>(count);
  for (int i = 0; i < count; i++) {
    // From 0 to 0.5 over 100 frames the step is 0.005, so frame 10 takes 0.05 of the effect. The
    // next block begins where this one ends, without a click.
    const float share = before + step * static_cast<float>(i);
    left[i] += share * (changed[0][i] - left[i]);
    right[i] += share * (changed[1][i] - right[i]);
  }
  // Once it is off, old echoes must not sound when it comes back.
  if (!IsActive()) Forget();
}

} // namespace engine
