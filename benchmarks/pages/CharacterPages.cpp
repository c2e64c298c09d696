/*
 * Measures the longest frames a player would notice on the character pages: changing tabs,
 * reversing the order and scrolling in the list, then turning from card to card in the details.
 * PageBench opens the pages, taps the buttons by name and times the frames. The results are in the
 * counters, while the benchmark's own time covers the whole iteration.
 */
#include <benchmark/benchmark.h>

#include "benchmarks/pages/ManyCards.h"
#include "benchmarks/pages/PageBench.h"
#include "game/characters/CardDetail.h"
#include "pages/characters/CharacterDetailTop.h"
#include "pages/characters/CharacterList2.h"
#include "ui/lists/DynamicElements.h"

// The list of 2,000 cards, and leafing through the details of a hundred.

namespace {

void List(benchmark::State& state) {
  const ManyCards cards;
  PageBench game;
  for (auto _ : state) {
    auto& page = game.Open<CharacterList2>();
    // Each iteration overwrites the counters, so the report shows those of the last one.
    state.counters["other tab ms"] = game.Longest([&] {
      for (const size_t tab : {0u, 1u}) game.Tap("swt_Tab/tab", tab);
    });
    state.counters["sorted anew ms"] = game.Longest([&] { game.Tap("btn_SortDir"); });
    state.counters["scrolling ms"] = game.Scroll(*page.lst_DynamicElements);
    state.counters["cards"] = double(page.lst_DynamicElements->elements.size());
  }
}
// The first time brings the pictures, the second one counts.
BENCHMARK(List)->Name("characters/longest frames of the list")->Iterations(2)->Unit(benchmark::kMillisecond);

void Details(benchmark::State& state) {
  PageBench game;
  game.Open<CharacterList2>();
  // Opens the details before the loop, so the timing holds nothing but the turning.
  game.Tap("btn");
  double longest = 0;
  // Keeps the worst of all 100 turns, not the last one or an average.
  for (auto _ : state) longest = std::max(longest, game.Longest([&] { game.Tap("btn_Right"); }));
  state.counters["longest frame ms"] = longest;
}
BENCHMARK(Details)->Name("characters/turning to the next card")->Iterations(100)->Unit(benchmark::kMillisecond);

} // namespace
