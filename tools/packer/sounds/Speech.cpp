/*
 * Turns lines of written syllables into sampled speech. Speak takes the lines in order: a voice
 * line sets up a Speaker, and each line after it is spoken by a fresh copy. Say reads all
 * syllables of a line first, then SayOne appends the samples of one after another. Pitch, loudness
 * and the stand of the mouth carry over, so that syllables flow into each other. Pulses of air and
 * noise pass five filters that slide towards the wanted vowel.
 */
#include <algorithm>
#include <array>
#include <cmath>
#include <optional>

#include "Finish.h"
#include "Sounds.h"

namespace synth {

namespace {

// The resonances of a man's mouth, in hertz.
using Mouth = std::array<float, 5>;
// Speaker looks these up with at(), so each vowel and each mouth of a consonant needs its entry.
const std::map<char, Mouth> vowels = {{'a', {750, 1200, 2550, 3500, 4300}}, {'i', {290, 2250, 2950, 3500, 4300}},
                                      {'u', {330, 1250, 2250, 3400, 4300}}, {'e', {480, 1850, 2500, 3500, 4300}},
                                      {'o', {470, 880, 2450, 3400, 4300}},  {'n', {260, 1150, 2200, 3300, 4300}}};

struct Consonant {
  float closed, hissing; // seconds
  float voice;           // how loud the voice is meanwhile
  float hiss, pitch;     // 0: as the mouth stands
  char mouth;            // as for that vowel; 0: as for the next one
};
// The key is what stands before the vowel, without the y of a glide: "kya" finds "k", but "ya"
// finds "y".
const std::map<std::string_view, Consonant> consonants = {{"", {0, 0, 1, 0, 0, 0}},
                                                          {"k", {.045f, .030f, 0, .5f, 2300, 0}},
                                                          {"t", {.045f, .018f, 0, .5f, 4200, 0}},
                                                          {"p", {.050f, .014f, 0, .4f, 1100, 0}},
                                                          {"ts", {.035f, .060f, 0, .45f, 6200, 0}},
                                                          {"ch", {.035f, .060f, 0, .5f, 3300, 0}},
                                                          {"s", {0, .085f, 0, .40f, 6200, 0}},
                                                          {"sh", {0, .085f, 0, .5f, 3300, 0}},
                                                          {"h", {0, .060f, 0, .5f, 0, 0}},
                                                          {"f", {0, .055f, 0, .35f, 1500, 'u'}},
                                                          {"g", {.030f, .012f, .35f, .2f, 2100, 0}},
                                                          {"d", {.028f, .008f, .35f, .2f, 3800, 0}},
                                                          {"b", {.030f, .006f, .35f, .2f, 900, 0}},
                                                          {"z", {0, .060f, .5f, .25f, 6000, 0}},
                                                          {"j", {.015f, .050f, .5f, .3f, 3200, 0}},
                                                          {"m", {.055f, 0, .5f, 0, 0, 'n'}},
                                                          {"n", {.050f, 0, .5f, 0, 0, 'n'}},
                                                          {"r", {.022f, 0, .4f, 0, 0, 'e'}},
                                                          {"y", {.045f, 0, .8f, 0, 0, 'i'}},
                                                          {"w", {.045f, 0, .8f, 0, 0, 'u'}}};

// The pitches are factors on that of the voice, at the start and the end.
struct Syllable {
  Consonant start = consonants.at("");
  char vowel = 'n';
  bool glides = false, isPause = false;
  float length = .1f, pitch = 1, pitchEnd = 1;
};

// "ka", "kya", "n"; then ^ high, _ low, - long, / rises. "'" alone is a short stop.
Syllable ReadSyllable(const TextLine& line, const std::string& text) {
  Syllable syllable;
  size_t at = text.find_first_of("aiueo");
  if (text == "'") {
    syllable.isPause = true;
    return syllable;
  }
  if (at != text.npos) {
    std::string_view start = std::string_view(text).substr(0, at);
    syllable.glides = start.size() > 1 && start.ends_with('y');
    if (syllable.glides) start.remove_suffix(1);
    const auto consonant = consonants.find(start);
    if (consonant == consonants.end()) line.Fail("nobody can say '" + text + "'");
    syllable.start = consonant->second;
    syllable.vowel = text[at];
  } else if (text[0] != 'n') {
    line.Fail("nobody can say '" + text + "'");
  } else {
    at = 0;
  }
  // Marks work in their order: "ka^/" climbs from 1.3 to 1.45, but "ka/^" stays at 1.3, as ^ sets
  // both ends. Each - adds its time again, so the vowel of "ka--" lasts .36 seconds.
  for (char mark : std::string_view(text).substr(at + 1)) {
    switch (mark) {
      case '^':
        syllable.pitch = syllable.pitchEnd = 1.3f;
        break;
      case '_':
        syllable.pitch = syllable.pitchEnd = .85f;
        break;
      case '-':
        syllable.length += .13f;
        break;
      case '/':
        syllable.pitchEnd = 1.45f;
        break;
      default:
        line.Fail("'" + text + "' has a mark that means nothing");
    }
  }
  return syllable;
}

// A throat that hums, and a mouth that shapes it.
class Speaker {
 public:
  // Takes a copy of the line, as reading uses it up and the same voice may be called again.
  explicit Speaker(TextLine line) {
    const std::map<std::string_view, float*> settings = {{"pitch", &pitch_},   {"mouth", &mouth_}, {"breath", &breath_},
                                                         {"lively", &lively_}, {"rough", &rough_}, {"slow", &slow_}};
    while (line.HasMore()) {
      const std::string word = line.TakeWord();
      const auto setting = settings.find(word);
      if (setting == settings.end()) line.Fail("a voice has no '" + word + "'");
      *setting->second = line.TakeNumber();
    }
  }

  Sound Say(TextLine& line, uint32_t seed, bool silent) {
    std::vector<Syllable> syllables;
    while (line.HasMore()) {
      const char before = syllables.empty() ? 'n' : syllables.back().vowel;
      syllables.push_back(ReadSyllable(line, line.TakeWord()));
      // A stop keeps the mouth where the syllable before left it, and only the loudness sinks.
      if (syllables.back().isPause) syllables.back().vowel = before;
    }
    if (syllables.empty()) line.Fail("nothing is said");
    Sound sound;
    // Only after all syllables are read, so that mistakes in them show in a silent run too.
    if (silent) {
      sound.Resize(Sound::rate / 10);
      return sound;
    }
    Noise noise(seed);
    // SayOne divides by these, so they must not start at 0.
    stands_ = vowels.at(syllables[0].vowel);
    for (size_t i = 0; i < syllables.size(); i++) {
      // The line sinks as it goes: four syllables get 1.06, 1.02, .98 and .94.
      const float fall = 1.06f - .16f * float(i) / float(syllables.size());
      SayOne(syllables[i], fall, i + 1 == syllables.size(), noise, sound);
    }
    sound.right = sound.left;
    SetLoudness(sound, -19);
    return sound;
  }

 private:
  void SayOne(const Syllable& syllable, float fall, bool last, Noise& noise, Sound& sound) {
    const Consonant& start = syllable.start;
    // A last "ka" at normal speed takes .075 + .1 + .07 = .245 seconds, some 11760 samples. slow_
    // stretches the whole but not open, so the vowel takes all the added time.
    const float open = start.closed + start.hissing, length = (open + syllable.length + (last ? .07f : 0)) * slow_;
    const auto count = size_t(length * Sound::rate);
    for (size_t i = 0; i < count; i++) {
      const float time = float(i) / Sound::rate, share = time / length;
      const bool starting = time < open;
      // Done 1500 times a second, to save calls of Filter::Set. The factors below count per such
      // step, so another number than 32 changes how fast mouth and pitch move.
      if (i % 32 == 0) {
        // A consonant's own mouth goes first, then the i of a glide: "kya" heads for i during its
        // k, then for a.
        const char shape = starting && start.mouth ? start.mouth : starting && syllable.glides ? 'i' : syllable.vowel;
        const float moves = syllable.glides || start.mouth ? .055f : .075f;
        for (size_t k = 0; k < stands_.size(); k++) {
          stands_[k] += moves * (vowels.at(shape)[k] - stands_[k]);
          constexpr float widths[] = {85, 110, 170, 250, 300};
          mouthParts_[k].Set(stands_[k] * mouth_, widths[k] / stands_[k]);
        }
        const float melody = syllable.pitch + (syllable.pitchEnd - syllable.pitch) * share;
        float wished = fall * (1 + (melody - 1) * lively_);
        // With a lively_ of 1 the end of a line drops by up to 22 percent, unless it rises like a
        // question.
        if (last && syllable.pitchEnd <= syllable.pitch) wished *= 1 - .22f * share * lively_;
        // 0 means that nothing was said yet: the first pitch is taken at once instead of climbing
        // up from nothing.
        tune_ = tune_ == 0 ? wished : tune_ + .035f * (wished - tune_);
        shake_ += .05f * (noise.Next() * .09f - shake_);
      }
      float wished = syllable.isPause ? 0 : starting ? start.voice : 1;
      if (last) wished *= std::min(1.f, (length - time) / .10f);
      // Follows within some 8 milliseconds, since a sudden change would click.
      loud_ += (wished - loud_) * .0026f;
      phase_ += pitch_ * tune_ * (1 + shake_) / Sound::rate;
      if (phase_ >= 1) {
        phase_ -= 1;
        pulse_ = 1 + rough_ * noise.Next();
      }
      const float flow = phase_ / .62f; // the throat is open for this part of a turn
      // This sums to 0 over the open part, so the pulses add no steady offset. It falls to -1 as
      // the throat shuts, and the jump back to 0 makes the buzz.
      const float air = flow < 1 ? flow * (2 - 3 * flow) * pulse_ : 0;
      // Lips and face carry high tones further: twice.
      const float clear = air + 8 * (air - air_) + 4 * breath_ * noise.Next() * (flow < 1 ? 1 : .4f);
      float sample = (clear + 8 * (clear - clear_)) * loud_ * std::sqrt(750 / stands_[0]); // narrow ones push harder
      air_ = air;
      clear_ = clear;
      const bool hisses = starting && time >= start.closed;
      const float hiss = hisses ? start.hiss * noise.Next() * std::min(1.f, (open - time) / .015f) : 0;
      hissing_ += .02f * (std::abs(hiss) > 0 ? 1 - hissing_ : -hissing_);
      // Without a pitch of its own, as in h, the hiss goes through the mouth. Others pass teeth_
      // and join behind the mouth's filters.
      if (start.pitch == 0) sample += hiss * hissing_ * 2;
      for (Filter& part : mouthParts_) {
        part.Pass(sample);
        sample = part.low;
      }
      if (start.pitch > 0) {
        if (i == 0) teeth_.Set(start.pitch, .5f);
        teeth_.Pass(hiss * hissing_);
        sample += teeth_.band * 5;
      }
      sound.left.push_back(sample);
    }
  }

  float pitch_ = 220, mouth_ = 1.1f, breath_ = .06f, lively_ = 1, rough_ = 0, slow_ = 1;
  // From here on it is state that runs on from syllable to syllable within a line.
  Mouth stands_{};
  std::array<Filter, 5> mouthParts_;
  Filter teeth_;
  float phase_ = 0, pulse_ = 1, air_ = 0, clear_ = 0, loud_ = 0, tune_ = 0, shake_ = 0, hissing_ = 0;
};

} // namespace

// The settings stay unread until a Speaker takes them, so a wrong one fails only where the voice
// is used.
Voices ReadVoices(std::string_view text, std::string_view file) {
  Voices voices;
  for (TextLine& line : ReadTextLines(text, file)) {
    const std::string name = line.TakeWord();
    voices.emplace(name, std::move(line));
  }
  return voices;
}

std::map<std::string, Sound> Speak(std::string_view text, std::string_view file, const Voices& voices, bool silent) {
  std::map<std::string, Sound> said;
  std::optional<Speaker> speaker;
  uint32_t seed = 0;
  for (TextLine& line : ReadTextLines(text, file)) {
    // Each line gets noise of its own, so a line put in changes the noise of those after it.
    seed++;
    const std::string word = line.TakeWord();
    if (word == "voice") {
      const std::string name = line.TakeWord();
      const auto voice = voices.find(name);
      if (voice == voices.end()) line.Fail("nobody is called '" + name + "'");
      speaker.emplace(voice->second);
    } else if (!speaker) {
      line.Fail("first comes 'voice' and whose it is");
    } else if (!said.emplace(word, Speaker(*speaker).Say(line, seed, silent)).second) { // each from a throat at rest
      line.Fail("this was said before");
    }
  }
  return said;
}

} // namespace synth
