#include <benchmark/benchmark.h>

#include "benchmarks/pages/ManyCards.h"
#include "benchmarks/pages/PageBench.h"
#include "game/shops/ShopManager.h"
#include "pages/shops/ShopTop.h"
#include "ui/lists/DynamicList.h"

// The shop that sells pieces for each card of the player's, for somebody who owns many.

namespace {

void Open(benchmark::State& state) {
  const ManyCards cards(size_t(state.range(0)));
  PageBench game;
  OwnEverything(0);
  game.Settle();
  auto& page = game.Open<ShopTop>();
  constexpr size_t pieces = 5;
  game.Tap("lst_Tabs/btn_Button", pieces); // brings the pictures
  game.Tap("lst_Tabs/btn_Button", 1);
  for (auto _ : state) {
    state.counters["opening ms"] = game.Longest([&] { game.Tap("lst_Tabs/btn_Button", pieces); });
    state.counters["scrolling ms"] = game.Scroll(*page.lst_Items);
    state.counters["wares"] = double(ShopManager::instance()->lineupDataList.size());
  }
}
BENCHMARK(Open)->Name("shops/longest frames")->Arg(200)->Arg(2000)->Iterations(1)->Unit(benchmark::kMillisecond);

} // namespace
