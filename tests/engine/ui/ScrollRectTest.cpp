/*
 * Plays touches, wheel turns and bar settings to a view of scrolled content, frame by frame, and
 * checks where the content then stands. The fixture's helpers break a gesture into single touches.
 * The number looked at is mostly the content's upward offset: 0 shows the upper end, and 300,
 * which is 400 less the 100 in view, the lower. State stays from step to step within a test, so
 * the order of the gestures matters.
 */
#include "WidgetDesk.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/ScrollRect.h"
#include "engine/ui/widgets/Scrollbar.h"

namespace engine {
namespace {

// A view of 100 x 100 on content of 100 x 400 units.
class ScrollRects : public WidgetDesk {
 protected:
  // AutoHide lets the bars come and go without taking room from the view. The frame at the end
  // lets the view take in the new content size before a test begins.
  ScrollRects() {
    view.horizontal = false;
    view.horizontalScrollbarVisibility = view.verticalScrollbarVisibility = ScrollbarVisibility::AutoHide;
    view.content->SetSizeDelta({100, 400});
    Frame();
  }
  float Scrolled() const { return view.content->AnchoredPosition().y; }
  // The first 10 units only start the drag and don't move the content, so the last touch goes 10
  // beyond the goal. From 50 to 110 the touches are at 50, 60 and 120, and the content moves by
  // 60. The two points must differ, as they give the direction. The finger stays down until LetGo.
  void Hold(Vector2 from, Vector2 to) {
    Touch(TouchPhase::Began, from);
    Touch(TouchPhase::Moved, from + Normalized(to - from) * 10.0f); // the drag begins
    Touch(TouchPhase::Moved, to + Normalized(to - from) * 10.0f);
  }
  void LetGo() { Touch(TouchPhase::Ended, input.Pointer()); }
  // Five even steps, one a frame: 50 units make 10 each tenth of a second, so about 100 a second.
  // Lifting the finger without a pause is what leaves the content a velocity.
  void Throw(float way) {
    Touch(TouchPhase::Began, {50, 50});
    for (int i = 1; i <= 5; i++) Touch(TouchPhase::Moved, {50, 50 + way * float(i) / 5});
    LetGo();
  }

  ScrollRect& view = Make<ScrollRect>({0, 0, 100, 100});
};

// An elastic view follows ever less beyond an end: 100 too far shows as 35.5, be it above 0
// (-35.5) or below 300 (335.5, from a way of 400). Once let go it returns to the end, while an
// unrestricted one stays where it was left.
TEST_F(ScrollRects, ContentFollowsTheFingerUpToItsEnds) {
  struct Case {
    MovementType type;
    Vector2 way;
    float held, rest;
  } cases[] = {
      {MovementType::Clamped, {30, 60}, 60, 60},        {MovementType::Clamped, {0, -60}, 0, 0},
      {MovementType::Clamped, {0, 360}, 300, 300},      {MovementType::Elastic, {0, 60}, 60, 60},
      {MovementType::Elastic, {0, -100}, -35.5f, 0},    {MovementType::Elastic, {0, 400}, 335.5f, 300},
      {MovementType::Unrestricted, {0, -60}, -60, -60},
  };
  view.inertia = false;
  for (const Case& c : cases) {
    view.movementType = c.type;
    view.content->SetAnchoredPosition({0, 0});
    Hold({50, 50}, Vector2(50, 50) + c.way);
    EXPECT_TRUE(view.IsDragging());
    EXPECT_NEAR(Scrolled(), c.held, 0.1f) << EnumName(c.type) << " " << c.way.y;
    EXPECT_EQ(view.content->AnchoredPosition().x, 0);
    LetGo();
    // Two seconds, enough for an elastic view to come back to its end.
    for (int i = 0; i < 20; i++) Frame();
    EXPECT_NEAR(Scrolled(), c.rest, 0.001f) << EnumName(c.type) << " " << c.way.y;
    EXPECT_EQ(view.velocity, Vector2(0));
  }
}

TEST_F(ScrollRects, ThrownContentGlidesAndStops) {
  Throw(50);
  float first = Scrolled(), speed = view.velocity.y;
  EXPECT_GT(speed, 50);
  // One frame of a whole second makes the velocity shrink by the deceleration rate exactly once.
  Frame(1);
  EXPECT_NEAR(view.velocity.y, speed * view.decelerationRate, 0.1f);
  EXPECT_GT(Scrolled(), first);
  for (int i = 0; i < 40; i++) Frame();
  float rest = Scrolled();
  EXPECT_EQ(view.velocity.y, 0);
  EXPECT_LT(rest, 300);

  view.velocity.y = -1500; // against the upper end: a little past it, and back
  float least = rest;
  // Small steps, since at 1500 units a second a frame of a tenth could leap over the furthest
  // point.
  for (int i = 0; i < 300; i++) {
    Frame(0.01);
    least = std::min(least, Scrolled());
  }
  EXPECT_LT(least, -10);
  EXPECT_NEAR(Scrolled(), 0, 0.001f);

  Throw(50);
  Touch(TouchPhase::Began, {50, 50}); // a touch stops it
  float held = Scrolled();
  Frame();
  EXPECT_EQ(Scrolled(), held);
  LetGo();

  Throw(50);
  Hold({50, 50}, {50, 80});
  view.SetEnabled(false);
  view.SetEnabled(true);
  held = Scrolled();
  Touch(TouchPhase::Moved, {50, 120}); // that drag is over
  EXPECT_EQ(Scrolled(), held);
  LetGo();
}

// The second finger takes the drag over, so the first neither moves the content nor ends the drag
// when it is lifted. From 40 to 60 the second one then moves it by 20.
TEST_F(ScrollRects, OfTwoFingersTheLaterOneMovesIt) {
  view.inertia = false;
  Touch(TouchPhase::Began, {50, 20}, 1);
  Touch(TouchPhase::Moved, {50, 40}, 1);
  Touch(TouchPhase::Began, {50, 20}, 2);
  Touch(TouchPhase::Moved, {50, 40}, 2);
  float before = Scrolled();
  Touch(TouchPhase::Moved, {50, 90}, 1);
  EXPECT_EQ(Scrolled(), before);
  Touch(TouchPhase::Ended, {50, 90}, 1);
  Touch(TouchPhase::Moved, {50, 60}, 2);
  EXPECT_NEAR(Scrolled(), before + 20, 0.01f);
}

TEST_F(ScrollRects, ADragOverAButtonIsNoClick) {
  // At 300 in content 400 high, the button fills just the part that is seen at first. The tap
  // proves that it can be hit before the drag shows that it isn't clicked.
  auto& button = Make<Button>({0, 300, 100, 100}, &view.content->Object());
  int clicks = 0;
  Connection counted = button.onClick.Connect({&button, [&] { clicks++; }});
  Tap({50, 50});
  EXPECT_EQ(clicks, 1);
  Hold({50, 50}, {50, 60});
  LetGo();
  EXPECT_EQ(clicks, 1);
  EXPECT_GT(Scrolled(), 5);
}

// A row of icons in a list
TEST_F(ScrollRects, WhatAnInnerViewCantMoveTheOuterOneDoes) {
  view.inertia = false;
  // The row scrolls only sideways and lies under the finger, so it is asked first. An upward drag
  // goes on to the outer view, a sideways one stays with the row.
  auto& row = Make<ScrollRect>({0, 300, 100, 100}, &view.content->Object());
  row.vertical = row.inertia = false;
  row.content->SetSizeDelta({200, 100});
  Hold({50, 50}, {50, 80});
  EXPECT_FALSE(row.IsDragging());
  LetGo();
  EXPECT_NEAR(Scrolled(), 30, 0.1f);
  Hold({50, 50}, {20, 50});
  LetGo();
  EXPECT_NEAR(row.content->AnchoredPosition().x, -30, 0.1f);
  EXPECT_NEAR(Scrolled(), 30, 0.1f);
  EXPECT_FALSE(view.IsDragging());

  const auto turn = [&](Vector2 notches) {
    input.TellWheel(notches);
    Touch(TouchPhase::Moved, {50, 50}, MouseFinger);
  };
  turn({0, -1}); // down brings what comes next
  EXPECT_NEAR(row.content->AnchoredPosition().x, -70, 0.1f);
  turn({1, 0}); // as does to the right
  EXPECT_NEAR(row.content->AnchoredPosition().x, -110, 0.1f);
  // At 80 wide the row has nothing left to scroll, so the notch of 40 goes to the outer view: 30 +
  // 40 = 70.
  row.content->SetSizeDelta({80, 80});
  turn({0, -1});
  EXPECT_NEAR(Scrolled(), 70, 0.1f) << "all of the row is seen";
}

TEST_F(ScrollRects, BarsAndWheelMoveIt) {
  int told = 0;
  Vector2 last;
  Connection listens = view.onValueChanged.Connect({&view, [&](const Vector2& position) { told++, last = position; }});
  Scrollbar& bar = *view.verticalScrollbar;
  // A quarter of the content is in view. The bar counts from the lower end, so 80 units down from
  // the top give 1 - 80 / 300 = 220 / 300.
  EXPECT_EQ(bar.Size(), 0.25f);
  EXPECT_EQ(bar.Value(), 1);
  input.TellWheel({0, -2});
  Touch(TouchPhase::Moved, {50, 50}, MouseFinger);
  EXPECT_EQ(Scrolled(), 80);
  EXPECT_NEAR(bar.Value(), 220 / 300.0f, 0.001f);
  EXPECT_EQ(told, 1);
  EXPECT_NEAR(last.y, 220 / 300.0f, 0.001f);
  bar.SetValue(0);
  EXPECT_NEAR(Scrolled(), 300, 0.01f);
  // Listeners are told once a frame, not once a change: the bar's 0 and this 0.5 together make one
  // call, and a frame without change makes none.
  view.SetNormalizedPosition(AxisY, 0.5f);
  Frame();
  EXPECT_NEAR(bar.Value(), 0.5f, 0.001f);
  EXPECT_EQ(told, 2);
  Frame();
  EXPECT_EQ(told, 2);
}

TEST_F(ScrollRects, BarsComeWhenTheyAreNeeded) {
  view.content->SetSizeDelta({100, 90});
  Frame();
  EXPECT_FALSE(view.verticalScrollbar->Object().IsActive());
  view.viewport->SetSizeDelta({0, -20}); // smaller than the whole: it now hides some
  Frame();
  EXPECT_TRUE(view.verticalScrollbar->Object().IsActive());

  view.horizontal = true;
  view.horizontalScrollbarVisibility = view.verticalScrollbarVisibility =
      ScrollbarVisibility::AutoHideAndExpandViewport;
  view.verticalScrollbarSpacing = 3;
  // The upright bar takes 12 and its spacing 3, leaving 85 of the width; the other takes 12 of the
  // height, leaving 88. Content 90 wide fits into 100 but not into 85, so it needs both. Content
  // just as large as the view needs none.
  struct Case {
    Vector2 content;
    bool horizontal, vertical;
    Vector2 seen;
  } cases[] = {
      {{100, 100}, false, false, {100, 100}}, {{80, 400}, false, true, {85, 100}},
      {{400, 80}, true, false, {100, 88}},    {{90, 400}, true, true, {85, 88}}, // the one bar makes the other needed
      {{400, 95}, true, true, {85, 88}},
  };
  for (const Case& c : cases) {
    view.content->SetSizeDelta(c.content);
    Frame();
    EXPECT_EQ(view.horizontalScrollbar->Object().IsActive(), c.horizontal) << c.content.x << " " << c.content.y;
    EXPECT_EQ(view.verticalScrollbar->Object().IsActive(), c.vertical) << c.content.x << " " << c.content.y;
    EXPECT_EQ(view.viewport->Size(), c.seen) << c.content.x << " " << c.content.y;
  }
}

TEST_F(ScrollRects, ComesBackWithItsFormerSize) {
  view.verticalScrollbarVisibility = ScrollbarVisibility::Permanent;
  // The viewport stretches with the view, so its size delta is the difference from 100: a height
  // of 200 is set as 100.
  const auto resize = [this](float height) {
    view.viewport->SetSizeDelta({0, height - 100});
    Frame();
  };
  view.content->SetAnchoredPosition({0, 250});
  Frame();
  // With 200 of 400 in view only 200 can be scrolled, so 250 gives way to 200, yet it is
  // remembered for when the view shrinks again.
  resize(200);
  EXPECT_EQ(Scrolled(), 200) << "its end";
  resize(100);
  EXPECT_EQ(Scrolled(), 250);
}

TEST_F(ScrollRects, WhoStopsItClicksNothing) {
  // As large as the content, so that it is under the finger however far the content has glided.
  auto& button = Make<Button>({0, 0, 100, 400}, &view.content->Object());
  int clicks = 0;
  Connection counted = button.onClick.Connect({&button, [&] { clicks++; }});
  view.velocity = {0, 500};
  Tap({50, 50});
  EXPECT_EQ(clicks, 0);
  Tap({50, 50});
  EXPECT_EQ(clicks, 1);
}

TEST_F(ScrollRects, TheWheelLeavesItToTheFinger) {
  view.inertia = false;
  PointerEventData wheel;
  wheel.scrollDelta = {0, -1};
  Hold({50, 50}, {50, 90});
  const float held = Scrolled();
  // Called directly, in the middle of the drag. The same event must count again as soon as the
  // finger is lifted.
  view.OnScroll(wheel);
  EXPECT_EQ(Scrolled(), held);
  LetGo();
  view.OnScroll(wheel);
  EXPECT_EQ(Scrolled(), held + view.scrollSensitivity);
}

} // namespace
} // namespace engine
