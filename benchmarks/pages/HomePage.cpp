#include <benchmark/benchmark.h>

#include "app/start/Visitor.h"
#include "benchmarks/pages/PageBench.h"
#include "pages/home/HomeTop.h"
#include "pages/missions/MissionTop.h"
#include "shared/menus/Header.h"
#include "ui/root/UIManager.h"

// Home with its room, its marks and the five characters who live there.

namespace {

// From the button above until it can be touched. Time passes as fast as the frames do, so that no fade counts but what
// the game does meanwhile.
void ToHome(benchmark::State& state) {
  PageBench game;
  game.HaveBeenHome();
  game.Open<HomeTop>(); // brings everything into the cache
  game.Open<MissionTop>();
  for (auto _ : state) {
    int frames = 0;
    Header::Instance()->SendEvent("HomeTab", int32_t(HomeManager::Tab::Home));
    game.WaitUntil([&] {
      frames += !UIManager::instance()->isFadeAnimPlaying();
      return game.Front() == "HomeTop" && Visitor::IsResting();
    });
    state.counters["frames besides the fades"] = frames;
    state.PauseTiming();
    game.Open<MissionTop>();
    state.ResumeTiming();
  }
}
BENCHMARK(ToHome)->Name("home/from its button")->Iterations(3)->Unit(benchmark::kMillisecond)->UseRealTime();

void Frames(benchmark::State& state) {
  constexpr int frames = 300;
  PageBench game;
  game.HaveBeenHome();
  game.Open<HomeTop>();
  for (auto _ : state) state.counters["frame ms"] = game.Mean(frames);
}
BENCHMARK(Frames)->Name("home/a frame with five characters")->Iterations(1)->Unit(benchmark::kMillisecond);

} // namespace
