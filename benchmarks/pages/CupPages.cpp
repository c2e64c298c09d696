/*
 * Measures the average frame of the cup's stage while four characters stand on it. Before the loop
 * it gets past whatever covers the page, puts the characters on the stage and waits until they are
 * ready, so no loading falls into the 300 frames.
 */
#include <benchmark/benchmark.h>

#include "benchmarks/pages/PageBench.h"
#include "game/arena/LimitedPvpManager.h"
#include "pages/arena/LimitedPvpBG.h"
#include "pages/arena/LimitedPvpTop.h"
#include "shared/story/AdventureTop.h"

// The cup of limited PvP with its stage.

namespace {

void StageFrames(benchmark::State& state) {
  constexpr int frames = 300;
  constexpr int32_t cup = 5;
  PageBench game;
  game.HaveBeenHome();
  game.Open<LimitedPvpTop>([] {
    LimitedPvp().selectEventTopid = cup;
    LimitedPvpManager::ChangeToTop();
  });
  // Skips a story or goes back from another page until LimitedPvpTop is in front and no story
  // plays. After eight rounds it gives up, so it can't hang here.
  for (int i = 0; i < 8 && (game.Front() != "LimitedPvpTop" || AdventureTop::IsPlaying()); i++) {
    AdventureTop::IsPlaying() ? AdventureTop::Skip() : game.GoBack(); // what is told on a first visit
    game.Settle();
  }
  LimitedPvpBG& stage = *LimitedPvpBG::instance();
  stage.CreateCharas({100100101, 100300101, 100500101, 100400101});
  game.WaitUntil([&stage] { return stage.isReady(); });
  for (auto _ : state) state.counters["frame ms"] = game.Mean(frames);
}
BENCHMARK(StageFrames)
    ->Name("arena/a frame of the cup's stage with four people")
    ->Iterations(1)
    ->Unit(benchmark::kMillisecond);

} // namespace
