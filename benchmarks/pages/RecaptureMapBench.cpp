/*
 * Measures the longest frames of the recapture map while a finger drags it and while a place is
 * chosen, then the mean of 300 frames in which nothing is touched. The drag is made of simulated
 * touches that go through the input.
 */
#include <benchmark/benchmark.h>

#include "benchmarks/pages/PageBench.h"
#include "engine/device/Input.h"
#include "tests/pages/recapture/RecaptureMap.h"

// The town of the recapture battle, when nearly all its places have been taken and all of them are seen.

namespace {

void Map(benchmark::State& state) {
  constexpr int64_t nearItsEnd = 12;
  RecaptureMap<PageBench> game(nearItsEnd);
  auto& page = game.OpenMap();
  const auto touch = [](engine::TouchPhase phase, float x) {
    engine::Input::Current().TellTouch(0, phase, engine::Vector2(x, 320));
  };
  for (auto _ : state) {
    state.counters["moved ms"] = game.Longest([&] {
      constexpr float left = 200, right = 700, step = 20;
      touch(engine::TouchPhase::Began, right);
      // The finger's place lives in the lambda, hence mutable. It goes from 700 down in steps of
      // 20 and stops at 180, the first value below 200, after 26 moves.
      game.WaitUntil([&, x = right]() mutable {
        touch(engine::TouchPhase::Moved, x -= step);
        return x < left;
      });
      // The finger has to be lifted, or it would still be down when the place is chosen.
      touch(engine::TouchPhase::Ended, left);
      game.Settle();
    });
    state.counters["a place chosen ms"] = game.Longest([&] {
      page.PostEvent("Stage", 1);
      game.Settle();
    });
    constexpr int frames = 300;
    state.counters["frame ms"] = game.Mean(frames);
  }
}
BENCHMARK(Map)->Name("recapture/the whole map, longest frames")->Iterations(1)->Unit(benchmark::kMillisecond);

} // namespace
