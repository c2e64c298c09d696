#include "ReferencePicture.h"
#include "TestScreen.h"
#include "engine/draw/DrawStatistics.h"
#include "tests/gallery/GalleryScreen.h"

namespace engine {
namespace {

// The sample screen at work: a chosen line, a typed name and an open drop-down.
TEST(Gallery, LooksAsItDid) {
  Screen screen;
  screen.Resize(1136, 640);
  ScopedValue usedScreen(Screen::replacement, &screen);
  Input input;
  ScopedValue usedInput(Input::replacement, &input);
  ManualClock clock;
  World world;
  gallery::GalleryScreen gallery;

  auto frame = [&] {
    GraphicsContext::Current().Present();
    clock.Pass(1 / 60.0);
    world.Frame();
    input.BeginFrame();
  };
  auto tap = [&](const Vector2& point) {
    for (TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended}) {
      input.TellTouch(0, phase, point);
      frame();
    }
  };
  frame();
  tap({180, 219}); // a line of the list
  tap({960, 450}); // the text field
  input.TellText("北斗 Mira");
  frame();
  tap({960, 366}); // the drop-down
  for (int i = 0; i < 15; i++) frame();
  EXPECT_LT(DrawStatistics::lastFrame.drawCalls, 20u);
  ExpectLooksLike("tests/gallery/screen.png");
}

} // namespace
} // namespace engine
