/*
 * Checks that Fader covers the camera's picture with a colour over time and opens it again, evenly
 * or along a pattern. Tests start a fade, let time pass in After and compare the one pixel that it
 * returns.
 */
#include "engine/device/ManualClock.h"
#include "stage/scene/Fader.h"
#include "tests/engine/draw/Studio.h"

namespace {

using namespace engine;

struct FaderTest : Studio {
  FaderTest() { camera.backgroundColor = {0, 0, 1}; }

  Color32 After(double seconds) {
    for (; seconds > 0.25; seconds -= 0.25) Step(0.25); // longer frames are cut
    Step(seconds);
    return Pixel(20, 20);
  }
  void Step(double seconds) {
    clock.Pass(seconds);
    world.Frame();
  }

  ManualClock clock;
  Fader& fader = camera.Object().Add<Fader>();
};

TEST_F(FaderTest, CoversThePictureAndLaysItOpenAgain) {
  int ended = 0;
  const Tween::Action count(&fader, [&] { ended++; });
  EXPECT_EQ(After(0.1), Blue);
  fader.FadeStart(Fader::Fade::Out, 1, {1, 0, 0}, count);
  const Color32 half = After(0.5);
  EXPECT_NEAR(half.r, 128, 2);
  EXPECT_NEAR(half.b, 128, 2);
  EXPECT_TRUE(fader.isPlaying());
  After(0.6);
  // The fade took 1 second and 1.1 have passed; the cover has to stay until another fade opens it.
  EXPECT_EQ(After(1), Red); // stays
  EXPECT_EQ(ended, 1);
  fader.FadeStart(Fader::Fade::In, 0, {1, 0, 0});
  EXPECT_EQ(After(0.1), Blue);
  EXPECT_EQ(ended, 1); // a fade without a callback doesn't call that of the last one
}

TEST_F(FaderTest, GoesAlongAPattern) {
  Picture halves{2, 1, {Color32(0, 0, 0), Color32(255, 255, 255)}};
  Texture pattern(halves);
  // Without blending between the two pixels, each half is purely black or white. Halfway through,
  // the black half is covered already and the white one isn't.
  pattern.SetFilter(TextureFilter::Point);
  fader.FadeStart(Fader::Fade::Out, 1, {1, 0, 0}, &pattern);
  After(0.5);
  EXPECT_EQ(Pixel(5, 20), Red);
  EXPECT_EQ(Pixel(35, 20), Blue);
}

} // namespace
