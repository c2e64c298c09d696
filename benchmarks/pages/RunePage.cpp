/*
 * Times the sorting and filtering of runes in the inventory alone, then measures the longest
 * frames of the rune page while its order is turned and its list scrolled.
 */
#include <benchmark/benchmark.h>

#include "benchmarks/pages/PageBench.h"
#include "game/items/RuneInventoryManager.h"
#include "game/items/RuneManager.h"
#include "pages/items/RuneTop.h"
#include "ui/lists/DynamicList.h"

// The runes of somebody who has played for months.

namespace {

using Inventory = RuneInventoryManager;

void Sort(benchmark::State& state) {
  PageBench game;
  game.Open<RuneTop>();
  Inventory& inventory = *Inventory::instance();
  // The first argument is the sort element as a number, the second turns the filter on. The
  // product below makes six pairs of them.
  const auto element = Inventory::SortElement(state.range(0));
  state.SetLabel(std::string(state.range(1) ? "filtered by set" : "all"));
  // Set once before the loop: setting it isn't timed, but its effect on the updates is.
  if (state.range(1)) inventory.SetFilter(Inventory::Sr | Inventory::Ssr, "灯火");
  bool isAsc = false;
  for (auto _ : state) {
    // The direction turns each time, so that an update is never asked for the order that the last
    // one left.
    inventory.SetSortElement(element, isAsc = !isAsc);
    inventory.UpdateInventory();
  }
  state.counters["runes"] = RuneManager::userRuneInfos()->Count();
}
BENCHMARK(Sort)
    ->Name("runes/sorting by level, rarity, attack")
    ->ArgsProduct({{int(Inventory::SortElement::Level), int(Inventory::SortElement::Rarity),
                    int(Inventory::SortElement::Atk_rate)},
                   {0, 1}})
    ->Unit(benchmark::kMillisecond);

void Page(benchmark::State& state) {
  PageBench game;
  for (auto _ : state) {
    auto& page = game.Open<RuneTop>();
    // Each round overwrites the counters, so those of the last one are reported.
    state.counters["sorted anew ms"] = game.Longest([&] { game.Tap("btn_SortDir"); });
    state.counters["scrolling ms"] = game.Scroll(*page.lst_RuneList);
    state.counters["runes"] = page.lst_RuneList->settings.itemCount;
  }
}
// The first time brings the pictures, the second one counts.
BENCHMARK(Page)->Name("runes/longest frames of their page")->Iterations(2)->Unit(benchmark::kMillisecond);

} // namespace
