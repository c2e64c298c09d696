/*
 * Plays the sound designers' panels like a user: it taps at places on a 1280 x 720 screen and then
 * asks the sound system, not the panel, what has changed. Open puts a sound and its panel on one
 * object, Frame lets the panels draw and react, and heard.Run lets the mixer play on where a
 * change needs sound to pass. The numbers in the taps are the panels' layout, so moving a control
 * there means changing them here.
 */
#include "app/debug/GUIScreenSizeFitter.h"
#include "app/debug/MixingPanels.h"
#include "app/debug/PlayingPanels.h"
#include "engine/describe/Json.h"
#include "engine/describe/MessagePack.h"
#include "engine/sound/MusicFile.h"
#include "sound/drav/DravConfig.h"
#include "sound/drav/DravControllers.h"
#include "sound/drav/DravInstrument.h"
#include "tests/engine/sound/SoundDesk.h"
#include "tests/engine/ui/WidgetDesk.h"

namespace {

// A scene for sound designers on a screen of the panels' own size.
class SoundPanelsTest : public engine::WidgetDesk {
 protected:
  // DRAV starts with one bus that has a filter, two categories and two presets, and the tests
  // refer to these by their index.
  SoundPanelsTest() {
    screen.Resize(1280, 720);
    mixer.SetHasDevice(true);
    const DravConfig config{.buses = {{"all", 0, {{"filter", {}}}}},
                            .categories = {{"music"}, {"effects"}},
                            .presets = {{"cave", {}}, {"canyon", {}}}};
    DRAV::API::dravInitialize(engine::ToJson(config), 8, 1, 16, 0, 0, 0, 0, 0, false, false, 0);
  }
  // This body runs before the members go, so DRAV is released while the mixer is still there.
  ~SoundPanelsTest() override { DRAV::API::dravRelease(); }

  // Where the panels count from: the upper left corner.
  void TapAt(float x, float y) { Tap({x, 720 - y}); }
  // The sound and its bank are in place before the panel is added, and a frame passes before the
  // caller taps.
  template <class Panel, class Sound>
  Sound& Open(TextAsset& bank, const engine::Vector2& corner) {
    engine::SceneObject& object = engine::SceneObject::Create("panel");
    auto& sound = object.Add<Sound>();
    sound.DravSoundFile = &bank;
    object.Add<Panel>().UIPosition = corner;
    Frame();
    return sound;
  }
  static std::string Ogg() { return synth::WriteOgg(engine::Tone(440, 1), 0.3f); }

  engine::AudioMixer mixer;
  engine::ScopedValue<engine::AudioMixer*> used{engine::AudioMixer::replacement, &mixer};
  engine::Recording heard{mixer};
};

} // namespace

TEST_F(SoundPanelsTest, TheyPlayAndChangeWhatIsOnTheirObject) {
  using engine::MusicContent;
  TextAsset tap{SharedBytes(Ogg())},
      song(SharedBytes(engine::ToMessagePack(
          MusicContent{.barLength = 24000,
                       .sections = {{"valley", 2, 0, {Ogg()}}, {"hill", 2, 1, {Ogg()}}, {"top", 2, 2, {Ogg()}}},
                       .modes = {{"calm", {1}}, {"wild", {1}}}}))),
      bell(SharedBytes(engine::ToMessagePack(MusicContent{.tones = {Ogg()}})));
  tap.SetName("se_tap.sab");
  song.SetName("watch.mab");
  bell.SetName("bells.mab");
  DravSound& sound = Open<DravSoundGUIController, DravSound>(tap, {20, 100});
  DravMusic& music = Open<DravMusicGUIController, DravMusic>(song, {420, 100});
  DravInstrument& instrument = Open<DravInstrumentGUIController, DravInstrument>(bell, {820, 100});
  // The play buttons lie 40 below the panels' corners at y 100. They are 56 to the right of the
  // corners at 20 and 420, but 100 to the right of the one at 820.
  for (const float x : {76.f, 476.f, 920.f}) TapAt(x, 140);
  EXPECT_TRUE(sound.IsPlaying());
  EXPECT_TRUE(music.IsPlaying());
  EXPECT_TRUE(instrument.IsPlaying());

  TapAt(20 + 104 + 60, 100 + 68 + 20); // the middle of the volume
  EXPECT_NEAR(sound.Volume(), 0.5, 0.02);
  // There are three sections and the first is playing, so back leads from 0 round to 2, and on
  // from 2 round to 0.
  TapAt(420 + 20, 100 + 164); // a section back: the last one
  EXPECT_EQ(music.NextSectionIndex(), 2);
  TapAt(420 + 240, 100 + 164); // and on to the first
  EXPECT_EQ(music.NextSectionIndex(), 0);
  TapAt(420 + 240, 100 + 204);
  // The new mode is looked at only after the mixer has played on for a while.
  heard.Run(0.2);
  EXPECT_EQ(music.ModeIndex(), 1);
  TapAt(76, 140);
  // Stopping needs some sound to pass too, and the frame after it lets the panel notice, so that
  // the next tap there means play.
  heard.Run(0.1);
  Frame();
  EXPECT_FALSE(sound.IsPlaying());
  TapAt(76, 140); // where it said stop it says play again
  EXPECT_TRUE(sound.IsPlaying());
}

TEST_F(SoundPanelsTest, TheyMix) {
  engine::SceneObject& panel = engine::SceneObject::Create("categories");
  panel.Add<DravCategoryGUIController>();
  Frame();
  // The rows are 40 high: y 68 lies in the second one and sets the volume of category 1, y 24 in
  // the first one and pauses category 0.
  TapAt(272 + 60, 40 + 12 + 16);
  TapAt(448, 24);
  DRAV::CategoryPerformanceInfo info;
  auto categories = DRAV::API::GetCategoryPerformance(info).first;
  EXPECT_EQ(categories[0].pauseCnt, 1);
  EXPECT_NEAR(categories[1].volume, 0.5, 0.02);
  // The panel goes at once, so that it can't take taps meant for the next ones.
  engine::DestroyNow(&panel);

  engine::SceneObject::Create("presets").Add<DravEffectPresetGUIController>();
  auto& effect = engine::SceneObject::Create("effect").Add<DravEffectGUIController>();
  effect.ParamType = DRAV::DRAV_EFFECT_PARAMETER_TYPES::FILTER_PARAM_FREQUENCY;
  effect.MaxValue = 20000;
  effect.UIPosition = {600, 300};
  Frame();
  DRAV::BusInfo buses;
  // From below: "canyon" is 1, "cave" is 0, and the top button takes the preset away, which reads
  // as -1.
  for (const auto& [top, preset] : {std::pair{84.f, 1}, {52.f, 0}, {20.f, -1}}) {
    TapAt(100, top);
    DRAV::API::dravGetBusPerformance(buses);
    EXPECT_EQ(buses.currentEffectPresetNumber, preset);
  }
  TapAt(750, 336);
  // The tap sets half of MaxValue. The tolerance of 400 is a fiftieth of the range, as with the
  // volumes.
  EXPECT_NEAR(DravEffectController(0, 0).GetEffectParam(effect.ParamType), 10000, 400);
}

TEST_F(SoundPanelsTest, TheyFitTheScreen) {
  const struct {
    int width, height;
    float scale;
    engine::Vector2 offset;
  } cases[] = {{1920, 1080, 1.5f, {0, 0}}, {2400, 1080, 1.5f, {240, 0}}, {1024, 768, 0.8f, {0, 96}}};
  // The smaller of width / 1280 and height / 720 is the scale, and the rest is split evenly. For
  // 2400 x 1080 that is 1.5, and (2400 - 1920) / 2 = 240 at the left; for 1024 x 768 it is 0.8,
  // and (768 - 576) / 2 = 96 at the top.
  for (const auto& [width, height, scale, offset] : cases) {
    screen.Resize(width, height);
    GUIScreenSizeFitter::BeginGUI();
    EXPECT_EQ(PanelControls::transform.scale, scale);
    EXPECT_EQ(PanelControls::transform.offset, offset);
    GUIScreenSizeFitter::EndGUI();
    EXPECT_EQ(PanelControls::transform.scale, 1);
  }
}
