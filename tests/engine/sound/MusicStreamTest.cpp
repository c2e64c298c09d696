/*
 * Plays a small piece of music made in memory through an AudioMixer and checks when its sections,
 * modes and notes begin. The fixture opens the piece and starts it, so second 0 of the recording
 * is the first frame of the music. A test runs to a moment inside a bar, gives its order through
 * the stream, runs on, and measures the tones on both sides of the bar or beat at which the order
 * should take effect. The last test damages the content in one way at a time and expects the file
 * to be refused.
 */
#include "SoundDesk.h"
#include "engine/describe/MessagePack.h"
#include "engine/sound/MusicStream.h"
#include "engine/sound/NoteStream.h"

using namespace engine;

namespace {

// Every layer has a tone of its own, so Strength shows which section and which layer is sounding.
constexpr float low = 440, high = 1100, extra = 2200; // tones

// Two sections of two bars, half a second each. In both a second layer sounds only in the second mode.
MusicContent TwoSections() {
  const auto tone = [](float frequency, float seconds) {
    return synth::WriteOgg(Tone(frequency, seconds, 0.3f), 0.5f);
  };
  // A bar is 0.5 s and a beat 0.25 s, so a section takes 1 s. The first section names itself as
  // the next and repeats; -1 lets the music end after the second. The low tone is 0.1 s longer
  // than its section, so that its tail overlaps the next round.
  return {
      .barLength = AudioMixer::Rate / 2,
      .beats = 2,
      .sections = {{"low", 2, 0, {tone(low, 1.1f), tone(extra, 1)}}, {"high", 2, -1, {tone(high, 1), tone(extra, 1)}}},
      .modes = {{"quiet", {1, 0}}, {"loud", {1, 1}}}};
}

class MusicStreamTest : public testing::Test {
 protected:
  MusicStreamTest() {
    mixer.With(handle, [](AudioVoice& voice) { voice.Play(); });
  }
  template <class Use>
  void Music(Use use) {
    // The assertion also catches a voice that has ended, for which use would not run and its
    // checks would be passed over.
    ASSERT_TRUE(mixer.With(handle, [&](AudioVoice& voice) { use(*voice.StreamAs<MusicStream>()); }));
  }

  const std::shared_ptr<const MusicFile> file = MusicFile::Open(ToMessagePack(TwoSections()));
  // Members are built in this order: heard needs the mixer, and handle needs both the mixer and
  // the file.
  AudioMixer mixer;
  Recording heard{mixer};
  const AudioMixer::Handle handle = mixer.Add(std::make_unique<MusicStream>(file));
};

} // namespace

// The order comes at 1.7 s, so the change falls on the bar at 2 s, and the second section ends the
// music at 3 s.
TEST_F(MusicStreamTest, ASectionRepeatsAndAnotherComesWithTheBar) {
  heard.Run(1.7);
  Music([](MusicStream& music) {
    EXPECT_TRUE(music.GoToAtNextBar({.section = 1}, 0, 0));
    // There are only sections 0 and 1. A refused order leaves the earlier one standing.
    EXPECT_FALSE(music.GoToAtNextBar({.section = 2}, 0, 0));
    EXPECT_EQ(music.NextSection(), 1);
  });
  heard.Run(1.7);
  EXPECT_NEAR(heard.Strength(low, 0.1, 0.9), 0.3, 0.03);
  // 440 whole swings fit in a second, so the tail and the new round swing together and add up to
  // 0.6.
  EXPECT_NEAR(heard.Strength(low, 1.02, 1.08), 0.6, 0.06); // its end still rings into the next round
  EXPECT_NEAR(heard.Strength(low, 1.2, 1.9), 0.3, 0.03);
  EXPECT_NEAR(heard.Strength(high, 1.9, 1.99), 0, 0.02);
  EXPECT_NEAR(heard.Strength(high, 2.01, 2.9), 0.3, 0.03);
  EXPECT_NEAR(heard.Strength(low, 2.3, 2.9), 0, 0.02);
  EXPECT_FALSE(mixer.IsThere(handle)); // nothing follows the second one
  EXPECT_EQ(heard.Peak(3.1, 3.4), 0);
}

// Asked for at 0.6 s, the mode waits for the beat at 0.75 s. It outlasts the section: in the next
// round the second layer still sounds, at half its 0.3 once its volume is set.
TEST_F(MusicStreamTest, AModeComesWithTheBeat) {
  heard.Run(0.6);
  Music([](MusicStream& music) { EXPECT_TRUE(music.SetMode(1, 1, 0)); });
  heard.Run(0.4);
  EXPECT_NEAR(heard.Strength(extra, 0.6, 0.74), 0, 0.02);
  EXPECT_NEAR(heard.Strength(extra, 0.76, 0.95), 0.3, 0.03);
  Music([](MusicStream& music) {
    EXPECT_EQ(music.Mode(), 1);
    EXPECT_FALSE(music.SetMode(2));
    EXPECT_TRUE(music.SetLayerVolume(1, 0.5f, 0));
  });
  heard.Run(0.4);
  EXPECT_NEAR(heard.Strength(extra, 1.1, 1.3), 0.15, 0.02);
}

TEST_F(MusicStreamTest, ItJumpsAndFadesFromOneSectionToTheOther) {
  heard.Run(0.3);
  // Keeps the frame and changes only the section, so the music goes on from 0.3 s into the other
  // section and stands near 0.7 s after the run.
  Music([](MusicStream& music) { EXPECT_TRUE(music.GoTo({.section = 1, .frame = music.Now().frame}, 0.2f)); });
  heard.Run(0.4);
  // Halfway through the fade the new section has half of its 0.3.
  EXPECT_NEAR(heard.Strength(high, 0.39, 0.41), 0.15, 0.04);
  EXPECT_NEAR(heard.Strength(high, 0.55, 0.7), 0.3, 0.03);
  EXPECT_NEAR(heard.Strength(low, 0.55, 0.7), 0, 0.02);
  Music([](MusicStream& music) { EXPECT_NEAR(double(music.Now().frame), 0.7 * AudioMixer::Rate, AudioVoice::Block); });
}

TEST_F(MusicStreamTest, AnotherPieceTakesOverWithTheBar) {
  const AudioMixer::Handle other = mixer.Add(std::make_unique<MusicStream>(file));
  heard.Run(0.3);
  mixer.WithBoth(handle, other, [](const AudioVoice& before, AudioVoice& after) {
    EXPECT_TRUE(after.StreamAs<MusicStream>()->Start({.section = 1}));
    // Both streams are held at once, so the new one learns the moment of the old one's bar without
    // either moving in between. It already plays from 0.3 s but stays silent until the bar at 0.5
    // s, where the old voice ends.
    before.StreamAs<MusicStream>()->HandOver(*after.StreamAs<MusicStream>());
    after.Play();
  });
  heard.Run(0.6);
  EXPECT_NEAR(heard.Strength(high, 0.31, 0.49), 0, 0.02);
  EXPECT_NEAR(heard.Strength(high, 0.51, 0.89), 0.3, 0.03);
  EXPECT_NEAR(heard.Strength(low, 0.7, 0.89), 0, 0.02);
  EXPECT_FALSE(mixer.IsThere(handle));
}

TEST_F(MusicStreamTest, ANoteWaitsForItsBeat) {
  // A file that sets tones alone opens too; it serves notes, not sections.
  const auto bells = MusicFile::Open(ToMessagePack(
      MusicContent{.tones = {synth::WriteOgg(Tone(700, 0.2f), 0.5f), synth::WriteOgg(Tone(1500, 0.2f), 0.5f)}}));
  const AudioMixer::Handle note = mixer.Add(std::make_unique<NoteStream>(bells));
  heard.Run(0.3);
  mixer.WithBoth(note, handle, [](AudioVoice& voice, const AudioVoice& music) {
    auto& stream = *music.StreamAs<MusicStream>();
    EXPECT_FALSE(voice.StreamAs<NoteStream>()->Choose(2, 0, {}));
    // At 0.3 s the next bar is 0.2 s away, so the note sounds from 0.5 to 0.7 s. The tone before
    // it is refused because the file has only tones 0 and 1.
    EXPECT_TRUE(voice.StreamAs<NoteStream>()->Choose(1, stream.FramesUntil(stream.Music().grid.UnitsPerBar()), {1}));
    voice.Play();
  });
  heard.Run(0.5);
  EXPECT_NEAR(heard.Strength(1500, 0.31, 0.495), 0, 0.02);
  EXPECT_NEAR(heard.Strength(1500, 0.505, 0.69), 0.5, 0.04);
  EXPECT_FALSE(mixer.IsThere(note));
}

TEST(MusicFile, WhatDoesNotFitTogetherDoesNotOpen) {
  // The undamaged content has to open, or the refusals below would prove nothing about the damage.
  EXPECT_NE(MusicFile::Open(ToMessagePack(TwoSections())), nullptr);
  using Damage = void (*)(MusicContent&);
  // With two sections, a next of 2 points past the last one. Removing a layer or adding a level
  // breaks the match between the layers of the sections and the levels of the modes.
  const Damage cases[] = {
      [](MusicContent& content) { content.sections.clear(); },
      [](MusicContent& content) { content.modes.clear(); },
      [](MusicContent& content) { content.barLength = 0; },
      [](MusicContent& content) { content.beats = 0; },
      [](MusicContent& content) { content.sections[0].next = 2; },
      [](MusicContent& content) { content.sections[1].bars = 0; },
      [](MusicContent& content) { content.sections[1].layers.pop_back(); },
      [](MusicContent& content) { content.sections[1].layers[0] = "no sound"; },
      [](MusicContent& content) { content.modes[1].levels.push_back(1); },
  };
  for (size_t i = 0; i < std::size(cases); i++) {
    // A new copy for every case, so that one damage cannot hide another.
    MusicContent content = TwoSections();
    cases[i](content);
    EXPECT_EQ(MusicFile::Open(ToMessagePack(content)), nullptr) << i;
  }
  EXPECT_EQ(MusicFile::Open("OggS"), nullptr);
}
