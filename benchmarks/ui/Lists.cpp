/*
 * Measures a list of many rows in two ways: how long it takes to build it and run its first frame,
 * and what a frame costs while nothing in it moves. Both use the same screen, whose canvas and
 * template row outlive the list, so that the list alone can be destroyed and built again.
 */
#include <benchmark/benchmark.h>

#include "benchmarks/ui/FrameWork.h"
#include "engine/device/ManualClock.h"
#include "engine/objects/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "ui/lists/DynamicListEx.h"

namespace {

class EntryRow : public DynamicListItemBase {
 public:
  engine::Ref<engine::Text> text;
  void UpdateItem(int index, int column, int row) override {
    DynamicListItemBase::UpdateItem(index, column, row);
    text->SetText("Entry " + std::to_string(index));
  }
  COMPONENT(EntryRow, DynamicListItemBase, text)
};

// A screen with a list of 2,000 entries, each a picture and a text.
struct ListScreen {
  ListScreen() {
    canvas.Add<engine::Canvas>();
    row.Add<engine::RectTransform>().SetSizeDelta({400, 80});
    row.Add<engine::Image>();
    row.Add<EntryRow>().text = &engine::SceneObject::Create("text", &row).Add<engine::Text>();
    // The list gets this row as its template; inactive, it isn't shown as an entry itself.
    row.SetActive(false);
  }
  void Open() {
    auto& object = engine::SceneObject::Create("list", &canvas);
    object.Add<engine::RectTransform>().SetSizeDelta({400, 560});
    list = &object.Add<DynamicList>();
    auto& view = engine::SceneObject::Create("view", &object).Add<engine::RectTransform>();
    list->viewport = &view;
    list->content = &engine::SceneObject::Create("content", &view.Object()).Add<engine::RectTransform>();
    list->OnCreated();
    list->settings.constraintCount = 1;
    DynamicListEx::Initialize(*list, 2000, &row);
    world.Frame();
  }

  // Members are initialized in this order, so clock and world stand before the canvas and the row
  // are created in it.
  engine::ManualClock clock;
  engine::World world;
  engine::SceneObject& canvas = engine::SceneObject::Create("canvas");
  engine::SceneObject& row = engine::SceneObject::Create("row", &canvas);
  engine::Ref<DynamicList> list;
};

void Open(benchmark::State& state) {
  ListScreen screen;
  screen.Open(); // the first frame of all starts the drawing
  for (auto _ : state) {
    // Taking the old list down isn't counted, only building the next one on the same canvas.
    state.PauseTiming();
    engine::DestroyNow(&screen.list->Object());
    state.ResumeTiming();
    screen.Open();
  }
}
BENCHMARK(Open)->Name("list/2000 entries, opening")->Unit(benchmark::kMillisecond);

void Still(benchmark::State& state) {
  ListScreen screen;
  screen.Open();
  FrameWork work(screen.world);
  // Manual time, since only the span from input to layout counts, not the whole frame.
  for (auto _ : state) state.SetIterationTime(work.Frame());
}
BENCHMARK(Still)->Name("list/2000 entries, still")->UseManualTime()->Iterations(2000)->Unit(benchmark::kMicrosecond);

} // namespace
