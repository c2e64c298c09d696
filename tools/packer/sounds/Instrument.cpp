/*
 * Turns lines of text into instruments and plays their tones into a sound. The constructor reads
 * the settings, then plays a test tone and scales the layers by its loudness, so Play must already
 * work with what was read. Play runs an oscillator for each layer, shapes and filters their sum
 * and adds it to what the sound already holds, with a share of it going to the room.
 */
#include "Instrument.h"

#include <algorithm>
#include <cmath>

#include "Chord.h"
#include "Finish.h"

namespace synth {

namespace {

const std::map<std::string_view, Wave> waves = {{"sine", Wave::Sine},   {"triangle", Wave::Triangle},
                                                {"saw", Wave::Saw},     {"square", Wave::Square},
                                                {"noise", Wave::Noise}, {"pluck", Wave::Pluck}};

// Rises without a corner at either end.
float Soft(float share) {
  return share < 1 ? share * share * (3 - 2 * share) : 1;
}

} // namespace

Instrument::Instrument(TextLine line) {
  // A setting takes as many numbers as it has targets, in their order: "open 3 .2" sets open_ to 3
  // and openTime_ to .2. What isn't named keeps its default.
  const std::map<std::string_view, std::vector<float*>> settings = {{"attack", {&attack_}},
                                                                    {"decay", {&decay_}},
                                                                    {"hold", {&hold_}},
                                                                    {"release", {&release_}},
                                                                    {"room", {&room_}},
                                                                    {"pan", {&pan_}},
                                                                    {"wide", {&wide_}},
                                                                    {"low", {&low_}},
                                                                    {"open", {&open_, &openTime_}},
                                                                    {"high", {&high_}},
                                                                    {"vibrato", {&vibrato_, &vibratoRate_}},
                                                                    {"drop", {&drop_, &dropTime_}},
                                                                    {"drum", {&frequency}}};
  while (line.HasMore()) {
    const std::string word = line.TakeWord();
    if (const auto wave = waves.find(word); wave != waves.end()) {
      const float times = line.TakeNumber();
      layers_.push_back({wave->second, times, line.TakeNumber()});
    } else if (const auto setting = settings.find(word); setting != settings.end()) {
      for (float* value : setting->second) *value = line.TakeNumber();
    } else if (word == "octave") {
      octave = static_cast<int>(line.TakeNumber());
    } else {
      line.Fail("an instrument has no '" + word + "'");
    }
  }
  // Play looks at parts[0], so an instrument without a layer must not get past here.
  if (layers_.empty()) line.Fail("it has no wave");

  // At level 1 all are equally loud, so that a score can be balanced by reading it.
  Sound sound, room;
  // Has to follow the whole line, as "octave" and "drum" can stand anywhere in it. Octave 4 gives
  // pitch 69.
  const float tone = frequency > 0 ? frequency : FrequencyOf(12 * octave + 21);
  Play({.start = 0, .length = Sound::rate / 2, .frequency = tone, .level = 1, .seed = 1}, sound, room);
  // A test tone measured at -26 is 6 decibels too soft, so its layers become about twice as loud.
  const float even = std::pow(10.f, (-20 - Loudness(sound)) / 20);
  for (Layer& layer : layers_) layer.level *= even;
}

float Instrument::Bend(float time) const {
  // The vibrato grows over the first .4 seconds.
  const float sway = vibrato_ * Sine(time * vibratoRate_) * std::min(1.f, time * 2.5f);
  // With a drop of 3 the tone starts at three times its frequency and is at about 1.74 times after
  // dropTime_. A drop of 1 changes nothing.
  return (1 + sway) * (1 + (drop_ - 1) * std::exp(-time / dropTime_));
}

void Instrument::Play(const Tone& tone, Sound& sound, Sound& room) const {
  struct Part {
    Oscillator oscillator;
    float times, left, right, fades, ringing;
  };
  std::vector<Part> parts;
  for (const Layer& layer : layers_) {
    // Layers take turns on the two sides, the first to the left when wide_ is positive.
    const float side = std::clamp(pan_ + (parts.size() % 2 ? wide_ : -wide_), -1.f, 1.f);
    parts.push_back({.oscillator{layer.wave, tone.frequency * layer.times, tone.seed + uint32_t(parts.size())},
                     .times = layer.times,
                     .left = layer.level * std::sqrt(1 - side),
                     .right = layer.level * std::sqrt(1 + side),
                     .fades = std::exp(-4 * std::sqrt(std::max(1.f, layer.times)) / (decay_ * Sound::rate)),
                     .ringing = 1}); // high overtones die first
  }
  const size_t count = tone.length + size_t(release_ * Sound::rate);
  sound.Grow(tone.start + count);
  room.Grow(tone.start + count);
  Filter low[2], high[2];
  float bend = 1;
  for (size_t i = 0; i < count; i++) {
    const float time = float(i) / Sound::rate;
    if (i % 32 == 0) { // often enough for what moves slowly
      // With nothing held, the first layer's ringing decides when the tone is over, and the rest
      // needn't be computed.
      const bool isSilent = hold_ == 0 && parts[0].ringing < 1e-4f;
      if (isSilent) break;
      bend = Bend(time);
      const float opened = low_ * (1 + (open_ - 1) * std::exp(-time / openTime_));
      // The tone's frequency is added so that high tones aren't muffled more than deep ones.
      for (Filter& filter : low) filter.Set(opened + tone.frequency, 1.3f);
      for (Filter& filter : high) filter.Set(high_, 1.4f);
    }
    float left = 0, right = 0;
    for (Part& part : parts) {
      const float swing = part.oscillator.Next(tone.frequency * part.times * bend);
      // hold_ is the share that doesn't die away: at .3 a layer sinks from 1 towards .3.
      const float wave = swing * (hold_ + (1 - hold_) * part.ringing);
      if (time > attack_) part.ringing *= part.fades;
      left += wave * part.left;
      right += wave * part.right;
    }
    float loud = tone.level * Soft(time / attack_);
    // The release begins at tone.length and reaches 0 at count. Without a release the loop ends
    // before this can divide by 0.
    if (i >= tone.length) loud *= 1 - Soft(float(i - tone.length) / float(count - tone.length));
    low[0].Pass(left * loud);
    low[1].Pass(right * loud);
    left = low[0].low;
    right = low[1].low;
    if (high_ > 0) {
      high[0].Pass(left);
      high[1].Pass(right);
      left = high[0].high;
      right = high[1].high;
    }
    const size_t at = tone.start + i;
    sound.left[at] += left;
    sound.right[at] += right;
    room.left[at] += left * room_;
    room.right[at] += right * room_;
  }
}

Instruments ReadInstruments(std::string_view text, std::string_view file) {
  Instruments instruments;
  for (TextLine& line : ReadTextLines(text, file)) {
    const std::string name = line.TakeWord();
    // emplace doesn't replace, so of two lines with the same name the first one counts.
    instruments.emplace(name, Instrument(std::move(line)));
  }
  return instruments;
}

} // namespace synth
