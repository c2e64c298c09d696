/*
 * Converts sound texts of several kinds, chosen by the ending of the file name, and checks the
 * result by ear, by its data or by its complaints. Convert gives the packer a text with two
 * instruments and one voice beside it. Played goes on from there: it opens the first asset, lets
 * the game's mixer play it and records what is heard, so that tests can ask for tones and loudness
 * at given seconds. The last test leaves these small texts and checks the harmony of the music in
 * content.
 */
#include <gtest/gtest.h>

#include "engine/base/Hold.h"
#include "engine/describe/Json.h"
#include "engine/files/Files.h"
#include "engine/sound/MusicFile.h"
#include "sound/drav/DravConfig.h"
#include "tests/engine/sound/SoundDesk.h"
#include "tools/packer/Conversion.h"
#include "tools/packer/SourceKind.h"
#include "tools/packer/sounds/FinishedSounds.h"
#include "tools/packer/sounds/HarmonyCheck.h"
#include "tools/packer/sounds/ScoreReader.h"

namespace {

constexpr std::string_view instruments = R"(
horn  sine 1 1  attack .01 decay .2 hold .9 release .02  octave 4
drum  noise 1 1  drum 200 attack .002 decay .05 release .02
)";

Conversion Convert(const std::string& file, const std::string& text) {
  const Source source{
      file,
      "sound",
      {{file, text}, {"instruments.txt", std::string(instruments)}, {"voices.txt", "mira pitch 285 mouth 1.17\n"}}};
  const engine::ScopedValue isReal(FinishedSounds::isSketch, false); // tests of pages want silent ones
  Conversion conversion(file);
  SourceKind::Find(file)->convert(source, conversion);
  return conversion;
}
std::vector<std::string> ProblemsIn(const std::string& file, const std::string& text) {
  return Convert(file, text).complaints;
}

// What the packer makes of a text, played by the game's mixer.
class Played {
 public:
  // Everything is played before the constructor returns, so a test can only ask about the first
  // `seconds`. The names of all assets are kept, but only the first asset is played; without one,
  // at() throws.
  Played(const std::string& file, const std::string& text, double seconds) {
    const Conversion conversion = Convert(file, text);
    for (const Conversion::Asset& asset : conversion.assets) names.push_back(asset.name);
    file_ = engine::SoundFile::Open(conversion.assets.at(0).bytes);
    handle = mixer.Add(file_);
    mixer.With(handle, [](engine::AudioVoice& voice) { voice.Play(); });
    heard.Run(seconds);
  }
  const engine::SoundFile& file() const { return *file_; }
  bool IsPlaying() { return mixer.IsThere(handle); }
  // The share of the loudest of these tones at a time.
  int ToneAt(std::vector<float> tones, double second) const {
    // Compares the tones over a tenth of a second from `second` on. The result is an index into
    // `tones`, not a frequency.
    const auto strength = [&](float tone) { return heard.Strength(tone, second, second + 0.1); };
    return static_cast<int>(std::ranges::max_element(tones, {}, strength) - tones.begin());
  }

  std::vector<std::string> names;
  // The mixer has to be declared before `heard`, which is built on it and so is destroyed first.
  engine::AudioMixer mixer;
  engine::AudioMixer::Handle handle;
  engine::Recording heard{mixer};

 private:
  std::shared_ptr<engine::SoundFile> file_;
};

constexpr float c4 = 261.6f, e4 = 329.6f, g4 = 392, a4 = 440;

} // namespace

TEST(SoundSources, MusicPlaysItsFormAndGoesRoundWithoutASeam) {
  const std::string text = R"(
key C
tempo 120
room .3
form intro loop A B   # a bar is two seconds long
section intro
chords C
horn 1 c4 - - -
section A
chords C F
horn 1 e4 | a4
section B from A
horn 1 g4 . | . g4
)";
  Played music("a.music.txt", text, 24);
  // The loop is A and B with two bars each, hence the 4. The places below are counted in this
  // measured bar and not in 2 seconds, so small differences don't add up over eleven bars.
  const double bar = double(music.file().LoopEnd() - music.file().LoopStart()) / engine::AudioMixer::Rate / 4;
  EXPECT_NEAR(bar, 2, 0.02);
  const std::vector<float> tones = {c4, e4, g4, a4};
  // Indices into `tones`: the intro has c4, then e4, a4, g4, g4 go round. Bars 5 to 8 repeat bars
  // 1 to 4, and the intro doesn't return.
  const std::vector<int> order = {0, 1, 3, 2, 2, 1, 3, 2, 2, 1, 3};
  for (size_t i = 0; i < order.size(); i++) {
    // This is true for bars 4 and 8, the second bar of B, which is written as `. g4`; listening
    // starts half a bar later there.
    const double half = i > 0 && (i - 1) % 4 == 3 ? 0.5 : 0; // there it rests first
    EXPECT_EQ(music.ToneAt(tones, (double(i) + half) * bar + 0.3), order[i]) << "bar " << i;
  }
  EXPECT_TRUE(music.IsPlaying());
  // The first bar of B rests in its second half, so only what is left of the room's echo may be
  // heard.
  EXPECT_LT(music.heard.Peak(3.7 * bar, 3.95 * bar), 0.1);
}

// What plays when is in MusicStreamTest.
TEST(SoundSources, MusicWithLayersAndInstrumentsAreBanks) {
  const auto bank = [](const std::string& file, const std::string& text) {
    const Conversion conversion = Convert(file, text);
    EXPECT_EQ(conversion.complaints, std::vector<std::string>());
    // Without an asset the result is null, and the ASSERT of the caller ends the test before
    // anything is read from it.
    return conversion.assets.empty() ? nullptr : engine::MusicFile::Open(conversion.assets[0].bytes);
  };
  const auto music = bank("a.mab.music.txt", R"(
tempo 120
beats 2
layer tune horn
layer beat drum
mode calm tune
mode wild tune beat
section A
chords C C
horn 1 c4
drum 1 x
section B from A then A
horn 1 g4
section C from A then end
)");
  ASSERT_TRUE(music);
  ASSERT_EQ(music->sections.size(), 3);
  // `next` is the index of the section that follows: A names none and goes round to itself, B says
  // `then A`, and `end` becomes -1.
  EXPECT_EQ(music->sections[0].next, 0);
  EXPECT_EQ(music->sections[1].next, 0);
  EXPECT_EQ(music->sections[2].next, -1);
  // Two beats at tempo 120 are one second, and B takes the two bars of chords from A.
  EXPECT_NEAR(double(music->sections[1].length) / engine::AudioMixer::Rate, 2, 0.05);
  // A level for each layer in the order of the text, tune before beat; calm leaves out the drum.
  EXPECT_EQ(music->modes[0].levels, (std::vector<float>{1, 0}));
  EXPECT_EQ(music->modes[1].levels, (std::vector<float>{1, 1}));
  EXPECT_EQ(music->category, "music");
  engine::AudioMixer mixer;
  mixer.With(mixer.Add(music->sections[1].layers[0]), [](engine::AudioVoice& voice) { voice.Play(); });
  engine::Recording heard(mixer);
  heard.Run(1);
  // B brings its own line for the horn, which has to replace the c4 of A and not sound along with
  // it.
  EXPECT_GT(heard.Strength(g4, 0.1, 0.9), 5 * heard.Strength(c4, 0.1, 0.9));

  const auto bells = bank("b.mab.tones.txt", "# Two tones.\ntones c4 a4\nhorn * .3 .5\n");
  ASSERT_TRUE(bells);
  EXPECT_EQ(bells->tones.size(), 2);
}

TEST(SoundSources, TheMixersSettingsAreText) {
  const Conversion conversion = Convert("drav.config.mixer.txt", R"(
bus all
bus music into all
  filter
  delay wet .5
category songs into music volume .5
preset "next door"
  music filter frequency 400 gain .5
)");
  EXPECT_EQ(conversion.complaints, std::vector<std::string>());
  DravConfig config;
  ASSERT_TRUE(engine::FromJson(conversion.assets.at(0).bytes, config));
  // The text gives only `wet`, the second value here; the others are filled in by the packer.
  EXPECT_EQ(config.buses[1].effects[1].values, (std::vector<float>{1, 0.5f, 0.3f, 0.3f, 1}));
  EXPECT_EQ(config.categories[0].bus, 1);
  EXPECT_EQ(config.presets[0].name, "next door");
  // The preset's line makes two settings, frequency and gain; gain is the second, and it points to
  // parameter 2 of the filter.
  EXPECT_EQ(config.presets[0].settings[1].parameter, 2);
}

TEST(SoundSources, EffectsRiseFadeAndRepeat) {
  Played once("a.sound.txt", "tone sine 400>800 .5 .5\nhorn g4 .2 .2 at .6\n", 1.5);
  // The tone climbs from 400 to 800 in half a second, so in its first tenth it is still nearer to
  // 400.
  EXPECT_EQ(once.ToneAt({400, 800}, 0), 0);
  EXPECT_GT(once.heard.Peak(0.02, 0.1), 2 * once.heard.Peak(0.3, 0.4));
  EXPECT_EQ(once.ToneAt({c4, g4}, 0.65), 1);
  EXPECT_FALSE(once.IsPlaying());
  Played endless("b.sound.txt", "drum x .05 .5\nloop .5\n", 3);
  EXPECT_TRUE(endless.IsPlaying());
  // All three are multiples of the loop's .5. A stroke has died away 0.3 seconds later, well
  // before the next one, so the quiet part shows that it is struck anew.
  for (const double beat : {0., 1., 2.5}) {
    EXPECT_GT(endless.heard.Peak(beat, beat + 0.1), 4 * endless.heard.Peak(beat + 0.3, beat + 0.4)) << beat;
  }
}

TEST(SoundSources, EachLineOfAVoiceIsASoundOfItsOwn) {
  const Played said("a.voices.txt", "voice mira\n4170001 so re^-\n4180001 to mo re^-\n", 0.3);
  // The number before the syllables gives the asset its name.
  EXPECT_EQ(said.names, (std::vector<std::string>{"sound4170001.sab", "sound4180001.sab"}));
  EXPECT_GT(said.heard.Peak(0, 0.3), 0.1);
}

TEST(SoundSources, WhatIsWrongIsToldWithItsLine) {
  // A fault in a line is told with its number, a line that is missing altogether only with the
  // file. A section that `form` asks for in vain is told at the line of `form`, which is 1 here.
  const struct {
    const char *file, *text, *problem;
  } cases[] = {
      {"a.music.txt", "tempo 120\n", "a.music.txt: no line 'form' says which sections are played"},
      {"a.music.txt", "form A\nsection A\nhorn 1 c4\n", "a.music.txt:1: section 'A' has no chords"},
      {"a.music.txt", "form A B\nsection A\nchords C\n", "a.music.txt:1: there is no section 'B'"},
      {"a.music.txt", "section A\nchords C H\n", "a.music.txt:2: 'H' is no chord"},
      {"a.music.txt", "form A\nsection A\nchords C\nhorn 1 c4 h4\n", "a.music.txt:4: 'h4' is no tone"},
      {"a.music.txt", "section A\nkazoo 1 c4\n", "a.music.txt:2: there is no instrument 'kazoo'"},
      {"a.mab.music.txt", "layer a horn\nmode a a\nsection A\nchords C\ndrum 1 x\n",
       "a.mab.music.txt:5: it plays in no layer"},
      {"a.mab.tones.txt", "horn * 1 1\n", "a.mab.tones.txt: first come 'tones' and their names"},
      {"a.mixer.txt", "bus a\n  gong\n", "a.mixer.txt:2: there is no effect 'gong'"},
      {"a.mixer.txt", "bus a\n  filter q 99\n", "a.mixer.txt:2: q goes from 0.1 to 20"},
      {"a.mixer.txt", "bus a\ncategory b into c\n", "a.mixer.txt:2: there is no bus 'c' above"},
      {"a.sound.txt", "horn c4 .1\n", "a.sound.txt:1: something is missing at the end"},
      {"a.sound.txt", "tone sine 0 .1 .1\n", "a.sound.txt:1: a frequency is above 0"},
      {"a.voices.txt", "1 ka\n", "a.voices.txt:1: first comes 'voice' and whose it is"},
      {"a.voices.txt", "voice mira\n1 xa\n", "a.voices.txt:2: nobody can say 'xa'"},
  };
  for (const auto& [file, text, problem] : cases) {
    // Exactly one complaint is expected, even where more is missing: the text with the chord H has
    // no `form` either, but only the chord is told.
    EXPECT_EQ(ProblemsIn(file, text), std::vector<std::string>{problem});
  }
}

// For whoever writes music and can't listen just now.
TEST(SoundSources, TheMusicOfTheGamePleasesTheEar) {
  const synth::Instruments all =
      synth::ReadInstruments(engine::ReadFile("content/instruments.txt").value_or(""), "instruments.txt");
  const std::string folder = "content/xor/one/bgm/";
  const auto problemsIn = [&](const std::string& text, const std::string& file) {
    return synth::CheckHarmony(synth::ReadScore(text, file, all));
  };
  for (const std::string& file : engine::ListFiles(folder)) {
    // Scores with layers end in .mab.music.txt and so are checked as well.
    if (!file.ends_with(".music.txt")) continue;
    EXPECT_EQ(problemsIn(engine::ReadFile(folder + file).value_or(""), file), std::vector<std::string>());
  }
  // The loop wants no complaints, so this one shows that the check can find some. c#5 is a
  // semitone above the c of the chord and falls on the first beat, so it is told twice. The flute
  // comes from the game's own instruments.
  EXPECT_EQ(problemsIn("form A\nsection A\nchords C\nflute 1 c#5 - - -\n", "odd"),
            (std::vector<std::string>{"odd:4: c#5 of the flute in bar 1 belongs neither to the key nor to the chord",
                                      "odd:4: c#5 of the flute in bar 1 stands beside the chord on a strong beat"}));
}
