/*
 * Measures a draw of ten cards, first the way from the payment to the presentation and then the
 * frames of the presentation itself. GachaBench splits a draw into three steps that have to be
 * called in this order: ChooseTickets, Pay and SeeAll. Both benchmarks go through one whole draw
 * before the loop.
 */
#include <benchmark/benchmark.h>

#include "benchmarks/pages/PageBench.h"
#include "pages/gacha/GachaDirection.h"
#include "pages/gacha/GachaTop.h"
#include "tests/pages/WholeGame.h"

// A draw of ten cards, paid with tickets, and its presentation.

namespace {

class GachaBench : public WholeGame<PageBench> {
 public:
  GachaBench() { HaveBeenHome(); }

  void ChooseTickets() {
    constexpr int32_t ofGems = 1;
    Open<GachaTop>([] {
      const PageEvent::Var ev = PageEvent::Make();
      ev->id = ofGems;
      PageManager::instance()->mainContext->Change("GachaTop", ev.obj());
    });
    Tap("btn_Buttons/Button", 2);
    Tap("btn_Button");
  }
  void Pay() {
    Tap("go_Buttons", 1);
    WaitUntil([this] { return Front() == "GachaDirection"; });
  }
  void SeeAll() {
    // Taps on until another page is in front, however many pictures there are.
    TapUntil("btn_Next", [this] { return Front() != "GachaDirection"; });
    Settle();
  }
};

void Begin(benchmark::State& state) {
  GachaBench game;
  game.ChooseTickets();
  game.Pay(); // brings everything into the cache
  game.SeeAll();
  for (auto _ : state) {
    // Only Pay is timed. Choosing and looking through the cards are needed to reach the next
    // payment, but the clock stands still for them.
    state.PauseTiming();
    game.ChooseTickets();
    state.ResumeTiming();
    game.Pay();
    state.PauseTiming();
    game.SeeAll();
    state.ResumeTiming();
  }
}
BENCHMARK(Begin)
    ->Name("gacha/from the payment to the first picture")
    ->MeasureProcessCPUTime()
    ->Iterations(3)
    ->Unit(benchmark::kMillisecond);

void Frames(benchmark::State& state) {
  constexpr int frames = 600;
  GachaBench game;
  game.ChooseTickets();
  game.Pay();
  game.SeeAll();
  for (auto _ : state) {
    game.ChooseTickets();
    game.Pay();
    // Taken while the presentation plays untouched. The counter after it covers the frames in
    // which it is tapped through to its end.
    state.counters["frame ms"] = game.Mean(frames);
    state.counters["longest ms"] = game.Longest([&] { game.SeeAll(); });
  }
}
BENCHMARK(Frames)->Name("gacha/frames of the presentation")->Iterations(1)->Unit(benchmark::kMillisecond);

} // namespace
