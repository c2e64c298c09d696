/*
 * Drives animated UI effects with a clock that is moved by hand, so that seconds of animation pass
 * at once and without chance. Make builds an object with a rectangle, to which a test adds its
 * effect. Pass then moves the clock and runs a frame, after which the test reads the public state
 * of the effect.
 */
#include <gtest/gtest.h>

#include "engine/device/ManualClock.h"
#include "engine/objects/World.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "settings/OutGameSettings.h"
#include "ui/effects/CommonFadeController.h"
#include "ui/effects/Drumroll.h"
#include "ui/effects/HoloHoloDots.h"
#include "ui/effects/MultiImageGaugeController.h"
#include "ui/images/MultiImage.h"
#include "ui/text/TextEx.h"

namespace {

struct EffectsTest : testing::Test {
  engine::SceneObject& Make(const engine::Vector2& size = {20, 10}, engine::SceneObject* parent = nullptr) {
    auto& object = engine::SceneObject::Create("object", parent);
    object.Add<engine::RectTransform>().SetSizeDelta(size);
    return object;
  }
  // The clock goes first, so that the frame already sees the new time. However long the step, it
  // is one frame; going through many states takes many short calls.
  void Pass(double seconds) {
    clock.Pass(seconds);
    world.Frame();
  }

  engine::ManualClock clock;
  engine::World world;
};

TEST_F(EffectsTest, FadingGroupsAreInStep) {
  auto& times = engine::SceneObject::Create("settings").Add<OutGameSettings>().uiSettings;
  times.commonFadeTime = 1;
  times.commonFadeInterval = 2;
  const auto alphas = [](const CommonFadeController& fading) {
    std::string text;
    // Adding 0.5 before the cut rounds to whole percent, so that 0.4999 reads as 50 and not as 49.
    for (const auto& group : fading.cmp_FadeObjects) text += std::to_string(int(group->Alpha() * 100 + 0.5f)) + " ";
    return text;
  };
  const auto start = [&](int count) -> CommonFadeController& {
    auto& fading = Make().Add<CommonFadeController>();
    for (int i = 0; i < count; i++) fading.AddFadeObject(&Make().Add<engine::CanvasGroup>());
    fading.Play();
    return fading;
  };
  const auto& early = start(3);
  const auto& single = start(1);
  const double began = clock.RealTime();
  // Brings the clock to 4.5 whatever it showed before. The expected figures fit turns of 3
  // seconds, 2 to stand and 1 to fade: the second group's turn runs from 3 to 6, so it is full at
  // 4.5 and half faded at 5.5.
  Pass(4.5 - began);
  const auto& late = start(3);
  Pass(0);
  EXPECT_EQ(alphas(early), "0 100 0 ");
  Pass(1);
  EXPECT_EQ(alphas(early), "0 50 50 ");
  // late began at 4.5 and still matches early, so the phase follows the clock and not the moment
  // of Play.
  EXPECT_EQ(alphas(late), alphas(early));
  EXPECT_FALSE(single.isAnime());
}

TEST_F(EffectsTest, ACounterRollsToItsNumber) {
  auto& row = Make();
  row.SetActive(false); // until it has its digits
  auto& rolling = row.Add<Drumroll>();
  rolling.countSEType = Drumroll::CountSEType::None;
  std::vector<engine::SceneObject*> digits;
  for (int i = 0; i < 5; i++) {
    digits.push_back(&Make({20, 30}, &row));
    rolling.txt_Numbers.push_back(&digits.back()->Add<TextEx>());
  }
  int completed = 0;
  rolling.onComplete = {&rolling, [&completed] { completed++; }};
  row.SetActive(true);

  rolling.Init();
  EXPECT_FALSE(rolling.Play()) << "its time is over";
  // Drops what the calls above may have reported, so that the count covers just the roll that End
  // breaks off.
  completed = 0;
  rolling.isLooping = true;
  rolling.Set(-1234);
  rolling.SetCurrentTime(0);
  EXPECT_TRUE(rolling.Play());
  for (int i = 0; i < 100; i++) Pass(0.1);
  EXPECT_TRUE(rolling.isPlaying());
  rolling.End();
  EXPECT_EQ(completed, 1);
  std::string shown;
  // The minus sign takes no text of its own: -1234 fills four of the five.
  for (int i = 0; i < 4; i++) shown += digits[i]->Get<TextEx>()->GetText();
  EXPECT_EQ(shown, "4321") << "from the ones on";
  EXPECT_FALSE(digits[4]->IsActive()) << "no zero in front";
}

TEST_F(EffectsTest, AGaugeFillsSegmentBySegment) {
  auto& gauge = Make().Add<MultiImageGaugeController>();
  gauge.img_Gauge = &Make().Add<MultiImage>();
  gauge.img_Gauge->images.resize(5);
  for (auto& segment : gauge.img_Gauge->images) segment.rect = {0, 0, 10, 4};
  int full = 0;
  // Five segments at a rate of 0.5 make 2.5: two at the full width of 10, one at 5 and two hidden.
  // The widths set above serve as the full ones, so they have to be there before this call.
  gauge.InitSetupGauge(0.5f, {&gauge, [&full] { full++; }});
  std::string widths;
  for (size_t i = 0; i < 5; i++) {
    widths += std::to_string(int(gauge.img_Gauge->images[i].rect.width)) +
              (gauge.img_Gauge->extras[i].isInvisible ? "- " : " ");
  }
  EXPECT_EQ(widths, "10 10 5 0- 0- ");
  // The target lies past 1: between 0.8 and 1.3 the gauge is full once, reports it and goes on
  // from empty to 0.3. The frames below add up to 2 seconds.
  gauge.SetupAnimation(0.8f, 1.3f);
  for (int i = 0; i < 40; i++) Pass(0.05);
  EXPECT_EQ(full, 1);
  EXPECT_FALSE(gauge.isPlayAnim());
  EXPECT_NEAR(gauge.gaugeRateNow(), 0.3f, 0.05f);
}

TEST_F(EffectsTest, DotsLightUpAndFade) {
  auto& dots = Make({100, 40}).Add<HoloHoloDots>();
  EXPECT_EQ(dots.gridCount(), 12);
  for (int i = 0; i < 12; i++) EXPECT_TRUE(dots.Emit(false));
  EXPECT_FALSE(dots.Emit(false)) << "all are lit";
  dots.emitTime = 0;
  // After 4 seconds the count is 0 only if the lit dots have gone out and no new ones have taken
  // their places.
  for (int i = 0; i < 40; i++) Pass(0.1);
  EXPECT_EQ(dots.activeCount(), 0);
}

} // namespace
