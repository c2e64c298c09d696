/*
 * Drags sliders and scrollbars by touches and compares their values, and the places of their
 * filled parts and handles, with what the pointer's way along the track should give. A press
 * beside the handle brings it there at once, while a press on it keeps the distance between finger
 * and handle.
 */
#include "WidgetDesk.h"
#include "engine/ui/widgets/Scrollbar.h"
#include "engine/ui/widgets/Slider.h"

namespace engine {
namespace {

class Sliders : public WidgetDesk {};

// On a track of 200 for 0 to 10, a press at 50 gives 2.5, or 3 in whole numbers. Directions that
// run backwards count from the other end: 20 from the right is (200 - 20) / 20 = 9. Points beyond
// the track give its end, and the way across it doesn't matter.
TEST_F(Sliders, FollowThePointer) {
  struct Case {
    TrackDirection direction;
    bool wholeNumbers;
    Vector2 from, to;
    float pressed, dragged; // values
    Rect filled;
  } cases[] = {
      {TrackDirection::LeftToRight, false, {50, 10}, {150, 300}, 2.5f, 7.5f, {0, 0, 150, 200}},
      {TrackDirection::LeftToRight, true, {50, 10}, {-30, 10}, 3, 0, {0, 0, 0, 200}},
      {TrackDirection::RightToLeft, false, {50, 10}, {20, 10}, 7.5f, 9, {20, 0, 180, 200}},
      {TrackDirection::BottomToTop, false, {10, 50}, {10, 120}, 2.5f, 6, {0, 0, 200, 120}},
      {TrackDirection::TopToBottom, true, {10, 150}, {10, 98}, 3, 5, {0, 100, 200, 100}},
  };
  for (const Case& c : cases) {
    auto& slider = Make<Slider>({0, 0, 200, 200});
    slider.SetRange(0, 10);
    slider.SetWholeNumbers(c.wholeNumbers);
    slider.SetDirection(c.direction);
    std::vector<float> told;
    Connection listens = slider.onValueChanged.Connect({&slider, [&](float value) { told.push_back(value); }});
    Drag(c.from, c.to);
    // One call for the press and one for the move; lifting the finger at the same point tells
    // nothing. The lines below need both entries.
    ASSERT_EQ(told.size(), 2u) << EnumName(c.direction);
    EXPECT_NEAR(told[0], c.pressed, 0.001f) << EnumName(c.direction);
    EXPECT_NEAR(told[1], c.dragged, 0.001f) << EnumName(c.direction);
    Rect filled = Place(*slider.fillRect);
    EXPECT_NEAR(distance(filled.Min(), c.filled.Min()) + distance(filled.Max(), c.filled.Max()), 0, 0.01f)
        << EnumName(c.direction);
    // The next slider lies in the same place and must get the touches alone.
    DestroyNow(&slider.Object());
  }
}

TEST_F(Sliders, HandleIsHeldWhereItWasTaken) {
  auto& slider = Make<Slider>({0, 0, 200, 20});
  slider.SetValue(0.5f);
  // At 0.5 the handle reaches from 90 to 110, so 108 is on it and changes nothing. The 20 units
  // that follow are a tenth of the track.
  Touch(TouchPhase::Began, {108, 10}); // the handle is 20 wide
  EXPECT_EQ(slider.Value(), 0.5f);
  Touch(TouchPhase::Moved, {128, 10});
  EXPECT_NEAR(slider.Value(), 0.6f, 0.001f);
  slider.SetInteractable(false);
  Touch(TouchPhase::Moved, {168, 10});
  EXPECT_NEAR(slider.Value(), 0.6f, 0.001f);

  // A value that is no number is ignored, and a new range pulls the old value to its nearest end.
  slider.SetValue(std::numeric_limits<float>::quiet_NaN());
  EXPECT_NEAR(slider.Value(), 0.6f, 0.001f);
  slider.SetRange(2, 4);
  EXPECT_EQ(slider.Value(), 2);
}

TEST_F(Sliders, HandleOfAScrollbarIsAsLongAsWhatIsSeen) {
  auto& bar = Make<Scrollbar>({0, 0, 200, 20});
  bar.SetSize(0.25f);
  bar.SetValue(1);
  // The handle is 50 long and has 150 left to move in. A tap at 100 puts its start at 75, which is
  // 75 / 150 = 0.5.
  EXPECT_EQ(Place(*bar.handleRect), (Rect{150, 0, 50, 20}));
  Tap({100, 10}); // brings its middle there
  EXPECT_NEAR(bar.Value(), 0.5f, 0.001f);
  Drag({110, 10}, {160, 10});
  EXPECT_NEAR(bar.Value(), 0.5f + 50 / 150.0f, 0.001f);
  bar.SetSize(1);
  Tap({10, 10}); // nothing to move
  EXPECT_NEAR(bar.Value(), 0.5f + 50 / 150.0f, 0.001f);
  bar.SetValue(1);
  // A thousandth of 200 would be 0.2 long, but the handle keeps at least 24. That leaves 176 to
  // move in, so 88 back is half the way.
  bar.SetSize(0.001f); // of a very long list: still one to hold
  EXPECT_EQ(Place(*bar.handleRect), (Rect{176, 0, 24, 20}));
  Drag({180, 10}, {92, 10});
  EXPECT_NEAR(bar.Value(), 0.5f, 0.001f);
}

} // namespace
} // namespace engine
