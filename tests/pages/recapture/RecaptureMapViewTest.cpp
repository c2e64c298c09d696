/*
 * Checks how the map of the recapture battle is moved, zoomed and layered, with plain numbers and
 * without opening a page. Each test starts from a fresh view whose extent and zoom limits the
 * fixture has set, then moves or zooms it and reads back where it ended up.
 */
#include <limits>

#include <gtest/gtest.h>

#include "pages/recapture/RecaptureMapView.h"

using engine::Vector2;

struct RecaptureMapViewTest : testing::Test {
  RecaptureMapViewTest() {
    view.SetExtent({.top = 100, .bottom = -50, .left = 0, .right = 300, .room = 64});
    view.SetZoomLimits(0.5f, 1.8f);
  }
  RecaptureMapView view;
};

// The position is the place in the middle with its sign turned, plus the offset: {200, 50} with
// {-10, 0} gives (-210, -50). So right = 300 ends x at -300, and bottom = -50 with room = 64 ends
// y at 50 + 64 = 114.
TEST_F(RecaptureMapViewTest, TheOutermostPlacesComeToTheMiddle) {
  view.Move({-1000, -1000});
  EXPECT_EQ(view.position(), Vector2(-300, -100));
  EXPECT_EQ(view.Share(), Vector2(1, -1));
  view.Move({1000, 1000});
  EXPECT_EQ(view.position(), Vector2(0, 114)) << "with room below the lowest one";
  view.Center({200, 50}, {-10, 0});
  EXPECT_EQ(view.position(), Vector2(-210, -50));
  view.SetExtent({});
  EXPECT_EQ(view.Share(), Vector2(0)) << "nowhere to go";
}

TEST_F(RecaptureMapViewTest, ZoomingKeepsThePointUnderTheFingers) {
  view.Center({150, 20}, {0, 0});
  const Vector2 pivot(40, -10), before = (pivot - view.position()) / view.zoom();
  view.Zoom(1.5f, pivot);
  EXPECT_LT(glm::length((pivot - view.position()) / view.zoom() - before), 0.001f);
  view.Zoom(9);
  EXPECT_EQ(view.zoom(), 1.8f);
  view.Zoom(0);
  EXPECT_EQ(view.zoom(), 0.5f);
  // The zoom stands at its lower limit of 0.5 here, and this single call raises it by 0.2 and no
  // further.
  view.Pinch(100, 130, pivot);
  EXPECT_FLOAT_EQ(view.zoom(), 0.7f) << "not more in a frame";
  view.Pinch(100, 100.005f, pivot);
  EXPECT_FLOAT_EQ(view.zoom(), 0.7f) << "a finger trembles";
}

TEST_F(RecaptureMapViewTest, TheTownBehindItFollows) {
  const float starts[] = {100, 250};
  EXPECT_EQ(view.Layer(starts), 0);
  view.Center({96, 0}, {0, 0});
  EXPECT_EQ(view.Layer(starts), 1) << "a little early";
  view.Center({260, 0}, {0, 0});
  EXPECT_EQ(view.Layer(starts), 2);
  const float none[] = {std::numeric_limits<float>::max(), std::numeric_limits<float>::max()};
  EXPECT_EQ(view.Layer(none), 0);
}
