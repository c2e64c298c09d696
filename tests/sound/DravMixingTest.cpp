/*
 * Drives the sound engine through its API and its components, and judges it by the strength of
 * tones in a recording of the mixer. The fixture starts the engine with two buses, two categories
 * and two presets; a test then plays generated tones and runs the recording on by hand, so the
 * times in the checks are seconds of recorded sound. The engine is reached through static calls
 * and outlives a fixture unless it is released, which the destructor sees to.
 */
#include "SoundStage.h"
#include "engine/describe/Json.h"
#include "engine/describe/MessagePack.h"
#include "engine/sound/MusicFile.h"
#include "sound/drav/DravConfig.h"
#include "sound/drav/DravControllers.h"
#include "sound/drav/DravInitializer.h"
#include "sound/drav/DravInstrument.h"
#include "sound/drav/DravPreviewer.h"
#include "tests/LogCapture.h"

using DRAV::API;
using enum DRAV::DRAV_EFFECT_PARAMETER_TYPES;

namespace {

constexpr float rate = engine::AudioMixer::Rate;

// The sound engine with a filter for music, which sounds have as their category.
class DravMixingTest : public testing::Test {
 protected:
  // Start holds a fatal assertion, which needs a function returning void, so it can't stand in the
  // constructor itself. The members exist by now, so the engine starts with the replaced mixer.
  DravMixingTest() { Start(); }
  ~DravMixingTest() override {
    // This runs before the members are destroyed, so the engine ends while the mixer is still
    // there. A test may have released the engine already; then this is a second release.
    API::dravLayRelease();
    API::dravRelease();
  }
  static void Start() {
    // The tests address these by position: bus 1 has the filter as effect 0, the delay as 1 and
    // the spectrum as 2; category 0 is "effects" and 1 is "music", which goes to bus 1 at half
    // volume. Another order here would change what the tests reach.
    const DravConfig config{
        .buses = {{"all", 0, {}}, {"music", 0, {{"filter", {20000}}, {"delay", {}}, {"spectrum", {}}}}},
        .categories = {{"effects"}, {"music", 1, 0.5f}},
        .presets = {{"clear", {}}, {"dull", {{.bus = 1, .effect = 0, .parameter = 0, .value = 100}}}}};
    ASSERT_EQ(API::dravInitialize(engine::ToJson(config), 8, 1, 16, 0, 0, 0, 0, 0, false, false, 0), 0);
  }
  // The category is written into the file by name, and the engine looks it up in its
  // configuration. With nullptr the file names none.
  static std::string Ogg(float frequency, const char* category) {
    return synth::WriteOgg(engine::Tone(frequency, 2), 0.3f, category);
  }
  // Gives back the sound alone. Whoever needs its bank asks the sound for it.
  uint64_t Play(const std::string& bytes) {
    uint64_t bank = 0, sound = 0;
    API::dravCreateBank(bank, bytes);
    API::dravBankCreateSound(bank, sound, 0);
    API::dravSoundPlay(sound, 0, 0);
    return sound;
  }
  // The clock moves by one frame of 0.02 however long the recording runs, so Frame(0.3) updates
  // the components once and then hears 0.3 seconds. The world goes first and so sees what the
  // mixer did up to the previous call.
  void Frame(double seconds = 0.02) {
    clock.Pass(0.02);
    world.Frame();
    heard.Run(seconds);
  }

  engine::LogCapture log;
  engine::AudioMixer mixer;
  // Must follow the mixer it points to and precede what looks for one; members are destroyed in
  // reverse, so the replacement is taken back before the mixer goes.
  engine::ScopedValue<engine::AudioMixer*> used{engine::AudioMixer::replacement, &mixer};
  engine::ManualClock clock;
  engine::World world;
  engine::Recording heard{mixer};
};

} // namespace

TEST_F(DravMixingTest, ACategoryIsChangedAsAWhole) {
  Play(Ogg(440, "music"));
  Play(Ogg(1760, "effects"));
  heard.Run(0.2);
  // A tone has a strength of 0.5, which the category's 0.5 brings to 0.25; the effects stay at
  // 0.5.
  EXPECT_NEAR(heard.Strength(440, 0.1, 0.2), 0.25, 0.03);
  EXPECT_NEAR(heard.Strength(1760, 0.1, 0.2), 0.5, 0.05);
  DravCategoryList categories;
  categories.Iniatilize();
  ASSERT_EQ(categories.Count(), 2);
  EXPECT_EQ(categories[-1], nullptr);
  EXPECT_EQ(categories[2], nullptr);
  EXPECT_EQ(categories["voices"], nullptr);
  EXPECT_EQ(categories["music"]->Volume(), 1); // as it was set here
  categories["music"]->SetVolume(0.2f);
  categories["effects"]->Suspend();
  heard.Run(0.2);
  // 0.5 x 0.2 = 0.1: the volume set here replaces the configured 0.5. Were both applied, 0.05
  // would be heard.
  EXPECT_NEAR(heard.Strength(440, 0.3, 0.4), 0.1, 0.02);
  EXPECT_NEAR(heard.Strength(1760, 0.3, 0.4), 0, 0.01);
  categories["effects"]->Resume();
  categories["music"]->Stop();
  heard.Run(0.2);
  EXPECT_NEAR(heard.Strength(440, 0.5, 0.6), 0, 0.01);
  EXPECT_NEAR(heard.Strength(1760, 0.5, 0.6), 0.5, 0.05);

  DRAV::CategoryPerformanceInfo info;
  const auto [descriptors, layers] = API::GetCategoryPerformance(info);
  ASSERT_EQ(descriptors.size(), 2);
  EXPECT_EQ(descriptors[0].name.Text(), "effects");
  // The resumed effect counts as sounding, the stopped music doesn't.
  EXPECT_EQ(descriptors[0].nowSounds, 1);
  EXPECT_EQ(descriptors[1].nowSounds, 0);
}

TEST_F(DravMixingTest, EffectsFollowPresetsAndTools) {
  // Hears 0.2 seconds and measures the second half, which leaves a change 0.1 seconds to settle.
  // The tone lasts 2 seconds and the five calls below use up one, so there is room for five more.
  const auto level = [&] {
    heard.Run(0.2);
    return heard.Strength(1760, heard.Seconds() - 0.1, heard.Seconds());
  };
  Play(Ogg(1760, "music"));
  EXPECT_NEAR(level(), 0.25, 0.03);
  DravEffectPresetList presets;
  presets.Iniatilize();
  ASSERT_EQ(presets.Count(), 2);
  presets.SetEffectPreset("dull");
  EXPECT_LT(level(), 0.02);
  // An unknown name leaves the former preset in force.
  presets.SetEffectPreset("unknown");
  EXPECT_LT(level(), 0.02);

  const DravEffectController filter(1, 0), delay(1, 1), none(1, 3);
  EXPECT_EQ(filter.GetEffectParam(FILTER_PARAM_FREQUENCY), 100);
  // A parameter that belongs to another type of effect reads as 0.
  EXPECT_EQ(filter.GetEffectParam(BUILD_REVERB_DEPTH), 0);
  EXPECT_EQ(delay.GetEffectParam(REVERB_PARAM_DEPTH), 0);
  // Values beyond the range are clamped, here to 20000, which lets the tone of 1760 through again.
  filter.SetEffectParam(FILTER_PARAM_FREQUENCY, 1e9f);
  EXPECT_EQ(filter.GetEffectParam(FILTER_PARAM_FREQUENCY), 20000);
  EXPECT_NEAR(level(), 0.25, 0.03);
  presets.SetEffectPreset(1);
  // Bypassing keeps the parameters: the tone is back at full level while the filter still reports
  // 100 below.
  filter.SetBypass(true);
  EXPECT_NEAR(level(), 0.25, 0.03);

  DRAV::BusInfo info;
  const auto buses = API::GetBusPerformance(info);
  ASSERT_EQ(buses.size(), 2);
  EXPECT_EQ(info.currentEffectPresetName.Text(), "dull");
  EXPECT_EQ(buses[1].mixCnt, 1);
  EXPECT_EQ(buses[1].ToArraySendsBus(), std::vector<int32_t>{0});
  EXPECT_EQ(buses[0].ToArraySendsBus(), std::vector<int32_t>());
  EXPECT_EQ(
      buses[1].effects[0].ToStringArray(),
      (std::vector<std::string>{"Type: EFFECT_FILTER", "Bypass: True", "Freq: 100", "Q: 0.7", "Gain: 1", "Type: 0"}));
  std::vector<float> left(24), right(24);
  // Reads effect 2 of bus 1 in 24 bands. The tone of 1760 passes the bypassed filter and is
  // strongest in the second band.
  DRAV::DravSpectrumAnalyzer(24, 1, 2).GetAnalysisResult(left, right);
  EXPECT_EQ(std::ranges::max_element(left) - left.begin(), 1);

  // Handles of an engine that ended mean nothing to the next one.
  API::dravRelease();
  Start();
  filter.SetEffectParam(FILTER_PARAM_FREQUENCY, 50);
  // The old handle names the same bus and effect, yet its 50 doesn't arrive: the new filter keeps
  // the configured 20000.
  EXPECT_EQ(DravEffectController(1, 0).GetEffectParam(FILTER_PARAM_FREQUENCY), 20000);
}

TEST_F(DravMixingTest, MusicAndNotesKeepTheBeat) {
  const auto tone = [](float frequency, float seconds) {
    return synth::WriteOgg(engine::Tone(frequency, seconds, 0.3f), 0.5f);
  };
  using engine::MusicContent;
  // A bar is half a second with two beats, so a beat takes 0.25 seconds, which makes the tempo
  // 240. The valley sounds at 440, the mountains at 880, and the bell's tone 1 at 3000.
  TextAsset song(SharedBytes(engine::ToMessagePack(
      MusicContent{.barLength = int64_t(rate / 2),
                   .beats = 2,
                   .sections = {{"valley", 2, 0, {tone(440, 1)}}, {"the mountains behind", 2, 1, {tone(880, 1)}}},
                   .modes = {{"plain", {1}}}}))),
      bell(SharedBytes(engine::ToMessagePack(MusicContent{.tones = {tone(1500, 0.1f), tone(3000, 0.1f)}})));
  auto& music = engine::SceneObject::Create("Song").Add<DravMusic>();
  music.DravSoundFile = &song;
  music.PlayOnStart = music.EnableCallback = true;
  auto& instrument = engine::SceneObject::Create("Bell").Add<DravInstrument>();
  instrument.DravSoundFile = &bell;
  instrument.OwnerMusic = &music;
  instrument.SyncType = DRAV::DravSyncType::NEXT_BAR;
  instrument.Tone = 1;
  Frame(0.3);
  EXPECT_EQ(music.Tempo(), 240);
  // 0.3 seconds is past the first beat of 0.25, so this is bar 0, beat 1. The next bar begins at
  // 0.5.
  EXPECT_EQ(music.Just(), DravTiming(0, 1, 0));
  // Longer names are cut to 16 characters and an ellipsis; an index past the end gives "NULL".
  EXPECT_EQ(music.GetSectionName(1), "the mountains be…");
  EXPECT_EQ(music.GetSectionName(2), "NULL");
  EXPECT_EQ(music.NumModes(), 1);
  // Both requests are made at 0.3 and wait for the bar at 0.5, so the bell and the new section are
  // heard from there and not before.
  instrument.Play();
  music.SetNextSecton("the mountains behind");
  EXPECT_EQ(instrument.QuantizedTiming().ToString(), "1, 0, 0");
  EXPECT_EQ(music.TransitionState(), DRAV::DRAV_TRANSITION_STATE::TRANSITION_STATE_WAIT);
  Frame(0.3);
  EXPECT_NEAR(heard.Strength(3000, 0.4, 0.49), 0, 0.05);
  EXPECT_NEAR(heard.Strength(3000, 0.505, 0.59), 0.3, 0.03);
  EXPECT_NEAR(heard.Strength(880, 0.505, 0.59), 0.3, 0.03);
  EXPECT_EQ(music.SectionIndex(), 1);
  Frame();
  music.Stop();
  Frame();
  Frame();
  for (const char* line : {"OnStart", "sectionIndex : 1", "OnFinish"}) EXPECT_TRUE(log.Has(line)) << line;
  music.PlayFrom(0, {1}, 0, 0);
  EXPECT_EQ(music.Just(), DravTiming(1));
  music.Is3DSound = true;
  music.PlayFrom(0, {1});
  EXPECT_TRUE(log.Has("DravMusic::PlayFrom(sectionIndex, timing) is not implemented in 3D sound"));
}

TEST_F(DravMixingTest, DesignersHearWholeBanks) {
  // Ends the fixture's engine, so that the previewer has to start one itself.
  API::dravRelease();
  TextAsset config{SharedBytes("{}")}, sound{SharedBytes(Ogg(440, nullptr))}, other{SharedBytes(Ogg(440, nullptr))},
      bell(SharedBytes(engine::ToMessagePack(engine::MusicContent{.tones = {Ogg(880, nullptr)}})));
  sound.SetName("tap.sab");
  bell.SetName("bell.mab");
  auto& object = engine::SceneObject::Create("Tool");
  auto& previewer = object.Add<DravPreviewer>();
  previewer.EndPreview();
  previewer.StartPreview();
  // Without an initializer in the scene there is no configuration to start with.
  EXPECT_FALSE(previewer.IsPreviewing());
  object.Add<DravInitializer>().DravConfigFile = &config;
  previewer.StartPreview();
  EXPECT_TRUE(previewer.IsPreviewing());
  for (TextAsset* bank : {&sound, &bell, &other}) {
    previewer.Play(*bank);
    // The third asset holds the same bytes as the first but has no name, and it isn't played: the
    // previewer goes by names such as "tap.sab" and "bell.mab".
    EXPECT_EQ(previewer.IsPlaying(*bank), bank != &other);
  }
  previewer.Stop(sound);
  EXPECT_FALSE(previewer.IsPlaying(sound));
  EXPECT_TRUE(previewer.IsPlaying(bell));
  previewer.EndPreview();
  EXPECT_FALSE(API::dravIsActive());
}

TEST_F(DravMixingTest, WhatItCannotDoFails) {
  // "music" is merely the category here. The handle belongs to a sound, so calls meant for music
  // refuse it.
  const uint64_t sound = Play(Ogg(440, "music"));
  uint64_t handle = 5;
  float value = 3;
  EXPECT_LT(API::dravSoundSetZeroOne(sound, 0, 1), 0);
  EXPECT_LT(API::dravMusicSetNextSection(sound, 0), 0);
  EXPECT_LT(API::dravGetCategoryHandle(handle, 2), 0);
  // A failed lookup clears the handle, 5 becoming 0, whereas the failed distance below leaves its
  // value at 3.
  EXPECT_EQ(handle, 0);
  EXPECT_LT(API::dravCategoryStop(handle, 0), 0);
  EXPECT_LT(API::dravDebugHostInitialize(49999), 0);
  EXPECT_LT(API::dravSoundGetDistance(sound, value), 0);
  EXPECT_LT(API::dravBankCreateMusic(API::dravSoundGetParentBankHandle(sound), handle, 0), 0);
  EXPECT_EQ(API::dravGetNumSections(sound), -1);
  EXPECT_EQ(value, 3);
  DRAV::Effects unknown{.type = DRAV::DRAV_EFFECT_TYPES(40)};
  EXPECT_EQ(unknown.ToStringArray(), (std::vector<std::string>{"Type: 40", "Bypass: False"}));
}
