/*
 * Measures the longest frame while the missions change to another tab and while the list of
 * presents is scrolled to its end. The game is started and the page opened before the loop, so
 * that neither counts.
 */
#include <benchmark/benchmark.h>

#include "benchmarks/pages/PageBench.h"
#include "pages/missions/MissionTop.h"
#include "pages/missions/PresentTop.h"
#include "ui/lists/DynamicList.h"

// The missions and presents of somebody who has played for months.

namespace {

void Missions(benchmark::State& state) {
  PageBench game;
  game.Open<MissionTop>();
  for (auto _ : state) state.counters["longest frame ms"] = game.Longest([&] { game.Tap("tgl_MissionTabs", 1); });
}
BENCHMARK(Missions)->Name("missions/another tab")->Iterations(1)->Unit(benchmark::kMillisecond);

void Presents(benchmark::State& state) {
  PageBench game;
  // Popups may lie in front of the page at first; they are tapped away one after another, or the
  // scrolling would be measured beneath them.
  auto& page = game.Open<PresentTop>();
  while (game.Front() == "PresentInformationPopup_Quorin") game.Tap("btn_Button1");
  for (auto _ : state) state.counters["longest frame ms"] = game.Scroll(*page.lst_Items);
}
BENCHMARK(Presents)->Name("presents/scrolling through 250")->Iterations(1)->Unit(benchmark::kMillisecond);

} // namespace
