#include <memory>
#include <vector>

#include <benchmark/benchmark.h>

#include "engine/objects/World.h"
#include "engine/tasks/TaskScheduler.h"

using namespace engine;

namespace {

class Mover : public Component {
 public:
  void OnFrame() override { place += speed; }
  float place = 0;
  float speed = 1;
  Ref<Mover> next;
  COMPONENT(Mover, Component, place, speed, next)
};

constexpr int Count = 10'000;

// The bare loop: the same objects, the same virtual call, nothing else.
void BareLoop(benchmark::State& state) {
  World world;
  std::vector<Component*> movers;
  for (int i = 0; i < Count; i++) movers.push_back(&SceneObject::Create("m").Add<Mover>());
  for (auto _ : state) {
    for (Component* mover : movers) mover->OnFrame();
  }
}
BENCHMARK(BareLoop)->Name("frame/10000 virtual calls");

void FrameLoop(benchmark::State& state) {
  World world;
  for (int i = 0; i < Count; i++) SceneObject::Create("m").Add<Mover>();
  world.Frame();
  for (auto _ : state) world.Frame();
}
BENCHMARK(FrameLoop)->Name("frame/10000 components");

class Host : public Tracked {
 public:
  Task<> Short() {
    sum++;
    co_await NextFrame();
    sum++;
  }
  int64_t sum = 0;
};

void ShortTasks(benchmark::State& state) {
  World world;
  Host host;
  for (auto _ : state) {
    for (int i = 0; i < 100'000; i++) host.StartTask(host.Short());
    world.Frame();
  }
  state.SetItemsProcessed(state.iterations() * 100'000);
}
BENCHMARK(ShortTasks)->Name("tasks/100000 of one frame")->Unit(benchmark::kMillisecond);

void CloneTemplate(benchmark::State& state) {
  World world;
  auto root = SceneObject::CreateTemplate("root");
  {
    SceneObject& live = SceneObject::Create("live");
    Mover* last = nullptr;
    for (int i = 0; i < 199; i++) {
      Mover& mover = SceneObject::Create("child", &live).Add<Mover>();
      mover.next = last;
      last = &mover;
    }
    live.SetParent(root.get());
  }
  for (auto _ : state) DestroyNow(&SceneObject::Clone(*root));
}
BENCHMARK(CloneTemplate)->Name("clone/template of 200 objects")->Unit(benchmark::kMicrosecond);

} // namespace
