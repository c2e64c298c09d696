/*
 * Synthesizes a sound effect from lines of text. MakeEffect builds an Effect, whose constructor
 * does the work: ReadLine mixes tones, noise and instruments into sound_ and, for instruments,
 * heard_, while room, gain and loop are just noted. These are applied once the lines are read, so
 * it doesn't matter where they stand. After that Take moves the result out, which leaves the
 * Effect spent.
 */
#include <algorithm>
#include <cmath>

#include "Chord.h"
#include "Finish.h"
#include "Sounds.h"

namespace synth {

namespace {

// A line of an effect: "tone sine 880>1180 .05 .4 at .1", "noise 2400>300 .12 .9" or "celesta c6 .05 .7".
class Effect {
 public:
  Effect(std::string_view text, std::string_view file, const Instruments& instruments) : instruments_(instruments) {
    for (TextLine& line : ReadTextLines(text, file)) ReadLine(line);
    for (Sound* part : {&sound_, &heard_}) { // it may come from anywhere
      for (size_t i = 0; i < part->Count(); i++) {
        part->left[i] = part->right[i] = (part->left[i] + part->right[i]) / 2;
      }
    }
    if (room_ > 0) AddRoom(sound_, heard_, room_);
    // The loop comes after the room so that its echo is folded into the round as well. Loudness
    // comes last because folding adds samples up.
    if (loop_ > 0) sound_ = Endless(sound_, loop_);
    SetLoudness(sound_, -21 + gain_);
  }

  Sound Take() { return std::move(sound_); }

 private:
  void ReadLine(TextLine& line) {
    const std::string word = line.TakeWord();
    // Goes up with settings too, so each line has a seed of its own and the same text gives the
    // same seeds. A line put in between shifts those after it.
    seed_++;
    if (word == "room") {
      room_ = line.TakeNumber();
    } else if (word == "gain") {
      gain_ = line.TakeNumber();
    } else if (word == "loop") {
      loop_ = line.TakeNumber();
    } else if (word == "tone") {
      static const std::map<std::string_view, Wave> waves = {
          {"sine", Wave::Sine}, {"triangle", Wave::Triangle}, {"saw", Wave::Saw}, {"square", Wave::Square}};
      const std::string name = line.TakeWord();
      const auto wave = waves.find(name);
      // Fail must not return, as the iterator is used right after it; the same holds for
      // instruments below.
      if (wave == waves.end()) line.Fail("there is no wave '" + name + "'");
      AddSwept(line, wave->second);
    } else if (word == "noise") {
      AddSwept(line, Wave::Noise);
    } else {
      const auto instrument = instruments_.find(word);
      if (instrument == instruments_.end()) line.Fail("there is no instrument '" + word + "'");
      AddPlayed(line, instrument->second);
    }
  }

  struct Timing {
    float length, level, at = 0, attack = .003f;
  };
  static Timing TakeTiming(TextLine& line) {
    // Length and level come first, in this order; "at" and "attack" may follow in either order.
    Timing timing{.length = line.TakeNumber(), .level = line.TakeNumber()};
    while (line.HasMore()) {
      if (line.Skips("at")) {
        timing.at = line.TakeNumber();
      } else if (line.Skips("attack")) {
        // AddSwept divides by the attack, so it may not be 0.
        timing.attack = std::max(.001f, line.TakeNumber());
      } else {
        line.Fail("an effect has no '" + line.TakeWord() + "'");
      }
    }
    if (timing.length <= 0 || timing.at < 0) line.Fail("it lasts longer than 0 seconds and begins at 0 or later");
    return timing;
  }

  void AddPlayed(TextLine& line, const Instrument& instrument) {
    const std::string tone = line.TakeWord();
    const int pitch = PitchOf(tone);
    // An instrument with a frequency of its own takes any word here, but a word there must be.
    if (pitch < 0 && instrument.frequency <= 0) line.Fail("'" + tone + "' is no tone");
    const Timing timing = TakeTiming(line);
    instrument.Play({.start = size_t(timing.at * Sound::rate),
                     .length = size_t(timing.length * Sound::rate),
                     .frequency = pitch < 0 ? instrument.frequency : FrequencyOf(pitch),
                     .level = timing.level,
                     .seed = seed_},
                    sound_, heard_);
  }

  void AddSwept(TextLine& line, Wave wave) {
    const auto [from, to] = line.TakeFromTo();
    if (from <= 0 || to <= 0) line.Fail("a frequency is above 0");
    const Timing timing = TakeTiming(line);
    const auto count = size_t(timing.length * Sound::rate), start = size_t(timing.at * Sound::rate);
    Oscillator oscillator(wave, from, seed_);
    Filter around[2];
    // Lines may overlap: samples are added to what earlier lines left.
    sound_.Grow(start + count);
    for (size_t i = 0; i < count; i++) {
      // Glides by equal ratios, as the ear hears pitch: from 880 to 1180 it is at about 1019
      // halfway, not 1030. This is why both ends must be above 0.
      const float share = float(i) / float(count), frequency = from * std::pow(to / from, share);
      const float rise = std::min(1.f, float(i) / (timing.attack * Sound::rate));
      // Rises smoothly from 0 during the attack and falls with the square of what is left: halfway
      // through, a quarter of the level remains.
      const float loud = rise * rise * (3 - 2 * rise) * (1 - share) * (1 - share) * timing.level;
      float sample = oscillator.Next(frequency) * loud;
      if (wave == Wave::Noise) {
        for (Filter& filter : around) {
          // The filters follow the glide in steps of 16 samples. As 0 is such a step, they are set
          // before the first sample passes.
          if (i % 16 == 0) filter.Set(frequency, .9f);
          filter.Pass(sample);
          sample = filter.band;
        }
        // The factor is 2 at 4000 Hz and 4 at 1000 Hz.
        sample *= std::sqrt(16000 / frequency); // as loud as a tone
      }
      sound_.left[start + i] += sample;
      sound_.right[start + i] += sample;
    }
  }

  // Twice the same round, in which what rings on after its end sounds at its start.
  static Sound Endless(const Sound& sound, float seconds) {
    // Rounded to whole blocks, and at least one, so that a very short loop doesn't make the
    // remainders below divide by zero.
    const size_t length = std::max<size_t>(1, std::lround(seconds * Sound::rate / Sound::block)) * Sound::block;
    Sound round, endless;
    round.Resize(length);
    for (size_t i = 0; i < sound.Count(); i++) {
      // With a length of 1000, sample 1200 is added to sample 200, so a tail longer than the round
      // wraps as often as it needs.
      round.left[i % length] += sound.left[i];
      round.right[i % length] += sound.right[i];
    }
    endless.Resize(2 * length + Sound::rate / 10); // packing changes the last samples
    for (size_t i = 0; i < endless.Count(); i++) {
      endless.left[i] = round.left[i % length];
      endless.right[i] = round.right[i % length];
    }
    // The second round repeats the first, and what follows loopEnd equals what follows loopStart,
    // so the jump back can't be heard.
    endless.loopStart = length;
    endless.loopEnd = 2 * length;
    return endless;
  }

  const Instruments& instruments_;
  Sound sound_, heard_;
  float room_ = 0, gain_ = 0, loop_ = 0;
  uint32_t seed_ = 0;
};

} // namespace

Sound MakeEffect(std::string_view text, std::string_view file, const Instruments& instruments) {
  return Effect(text, file, instruments).Take();
}

} // namespace synth
