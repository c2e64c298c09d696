/*
 * Measures a whole frame of 1,000 images with a text on each, from the change to the presented
 * picture. Run owns the loop: it lets the given function change the screen, runs a frame of the
 * world and presents it. The three benchmarks differ only in that function, which gets a running
 * frame number to derive new values from.
 */
#include <benchmark/benchmark.h>

#include "engine/base/Hold.h"
#include "engine/device/Screen.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DrawStatistics.h"
#include "engine/draw/GraphicsContext.h"
#include "engine/objects/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasUpdate.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"

using namespace engine;

namespace {

// 1,000 pictures, each with a text. The screen is small: what counts is the work before the pixels.
struct Screenful {
  Screenful() {
    screen.Resize(64, 36);
    auto& canvas = SceneObject::Create("canvas").Add<Canvas>();
    canvas.SetCamera(&SceneObject::Create("camera").Add<Camera>());
    for (int i = 0; i < 1000; i++) {
      SceneObject& box = SceneObject::Create("box", &canvas.Object());
      box.Add<Image>().Rectangle().SetSizeDelta({80, 20});
      // Lays the boxes out in 50 rows of 20, in steps of their own size: box 45 goes to 400, 40.
      box.Get<RectTransform>()->SetAnchoredPosition({float(i % 20) * 80, float(i / 20) * 20});
      texts.push_back(&SceneObject::Create("text", &box).Add<Text>());
      texts.back()->SetText("Gold " + std::to_string(i));
    }
    world.Frame();
  }

  Screen screen;
  // Declared after the screen and before the world, so the replacement is in force when the world
  // is made and until it is gone.
  ScopedValue<Screen*> used{Screen::replacement, &screen};
  World world;
  std::vector<Text*> texts;
};

void Run(benchmark::State& state, auto change) {
  Screenful screen;
  int frame = 0;
  for (auto _ : state) {
    change(screen, frame++);
    screen.world.Frame();
    GraphicsContext::Current().Present();
  }
  // Read once after the loop, so it tells of the last frame and not of an average.
  state.counters["draw calls"] = DrawStatistics::lastFrame.drawCalls;
}

void Still(benchmark::State& state) {
  Run(state, [](Screenful&, int) {});
}
BENCHMARK(Still)->Name("widgets/2000, still");

void ChangingTexts(benchmark::State& state) {
  Run(state, [](Screenful& screen, int frame) {
    // Changes every second text. The number grows by 7 with each frame, so a text never repeats
    // what it showed the frame before: the one for i = 10 goes from Gold 10 to Gold 17.
    for (int i = 0; i < 500; i++) screen.texts[size_t(i) * 2]->SetText("Gold " + std::to_string(frame * 7 + i));
  });
}
BENCHMARK(ChangingTexts)->Name("widgets/2000, 500 changing texts");

void Moving(benchmark::State& state) {
  Run(state, [](Screenful& screen, int frame) {
    screen.texts[0]->Rectangle().SetAnchoredPosition({float(frame % 2), 0});
  });
}
BENCHMARK(Moving)->Name("widgets/2000, one moving");

} // namespace
