/*
 * Measures a frame of a user interface with 2,000 widgets when nothing changes, with the mouse
 * over it, while one canvas fades and while a quarter of the widgets change size. Screenful builds
 * the tree and runs one frame, so the first layout stays out of the timing. Each benchmark then
 * makes its change and calls World::Frame.
 */
#include <benchmark/benchmark.h>

#include "engine/base/Hold.h"
#include "engine/device/Input.h"
#include "engine/objects/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/GraphicRaycaster.h"
#include "engine/ui/InputModule.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/LinearLayoutGroup.h"

using namespace engine;

namespace {

// 20 canvases with 10 columns of 10 widgets each.
struct Screenful {
  Screenful() {
    SceneObject& events = SceneObject::Create("events");
    events.Add<EventSystem>();
    events.Add<InputModule>();
    for (int i = 0; i < 20; i++) {
      SceneObject& canvas = SceneObject::Create("canvas");
      canvas.Add<Canvas>();
      canvas.Add<GraphicRaycaster>();
      groups.push_back(&canvas.Add<CanvasGroup>());
      for (int k = 0; k < 10; k++) AddColumn(canvas);
    }
    world.Frame();
  }

  void AddColumn(SceneObject& canvas) {
    SceneObject& column = SceneObject::Create("column", &canvas);
    column.Add<VerticalLayoutGroup>();
    for (int i = 0; i < 10; i++) {
      SceneObject& widget = SceneObject::Create("widget", &column);
      widget.Add<Graphic>();
      widgets.push_back(&widget.Add<LayoutElement>());
    }
  }

  // The order of these members matters: the world is destroyed first, while the input it may still
  // use is alive and in place.
  Input input;
  ScopedValue<Input*> used{Input::replacement, &input};
  World world;
  std::vector<CanvasGroup*> groups;
  std::vector<LayoutElement*> widgets;
};

void Still(benchmark::State& state) {
  Screenful screen;
  for (auto _ : state) screen.world.Frame();
}
BENCHMARK(Still)->Name("canvas/2000 widgets, still");

void UnderTheMouse(benchmark::State& state) {
  Screenful screen;
  // Told once before the loop; the frames after it bring no further movement.
  screen.input.TellTouch(MouseFinger, TouchPhase::Moved, {300, 300});
  for (auto _ : state) screen.world.Frame();
}
BENCHMARK(UnderTheMouse)->Name("canvas/2000 widgets, still, under the mouse");

void Fading(benchmark::State& state) {
  Screenful screen;
  float alpha = 0;
  for (auto _ : state) {
    // Goes from 0 to 0.75, then to 0.25 and back, so no frame sets the value that is already
    // there. The group belongs to the first canvas, which holds 100 widgets.
    screen.groups[0]->SetAlpha(alpha = alpha < 0.5f ? 0.75f : 0.25f);
    screen.world.Frame();
    benchmark::DoNotOptimize(screen.widgets[0]->Get<Graphic>()->GroupAlpha());
  }
}
BENCHMARK(Fading)->Name("canvas/2000 widgets, 100 fading");

void Resizing(benchmark::State& state) {
  Screenful screen;
  float height = 0;
  for (auto _ : state) {
    height = height == 10 ? 20 : 10;
    // Takes every fourth widget, up to number 1996. That is two or three of the ten in each
    // column, so all 200 columns are touched.
    for (size_t i = 0; i < 500; i++) screen.widgets[i * 4]->SetPreferredSize({100, height});
    screen.world.Frame();
  }
}
BENCHMARK(Resizing)->Name("canvas/2000 widgets, 500 resizing");

} // namespace
