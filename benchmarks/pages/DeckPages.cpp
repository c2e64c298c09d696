/*
 * Measures two things on the team page for a large collection: opening the choice of cards and
 * having a team built automatically. OpenTeam hands out the runes and opens the page, and
 * ManyCards is made before the game starts. Choose reports its longest frame in a counter, while
 * Build is timed as a whole.
 */
#include <benchmark/benchmark.h>

#include "benchmarks/pages/ManyCards.h"
#include "benchmarks/pages/PageBench.h"
#include "game/decks/DeckAutoBuildRune.h"
#include "game/decks/DeckUtility.h"
#include "game/story/StoryManager.h"
#include "pages/decks/DeckQuestTop.h"
#include "ui/navigation/PageManager.h"

// Teams of somebody who owns 2,000 cards and 1,000 runes.

namespace {

constexpr int32_t runes = 1000;

void OpenTeam(PageBench& game) {
  OwnEverything(runes);
  game.Settle();
  game.Open<DeckQuestTop>([] { ToPlay{.battle = WorkerType::Story, .story = 100010101}.OpenTeam(); });
}

void Choose(benchmark::State& state) {
  const ManyCards cards;
  PageBench game;
  OpenTeam(game);
  game.Tap("btn_Battle", 1);
  game.GoBack(); // then nothing is loaded any more
  for (auto _ : state) state.counters["longest frame ms"] = game.Longest([&] { game.Tap("btn_Battle", 1); });
}
BENCHMARK(Choose)->Name("decks/opening the choice of cards")->Iterations(1)->Unit(benchmark::kMillisecond);

void Build(benchmark::State& state) {
  const ManyCards cards;
  PageBench game;
  OpenTeam(game);
  DeckBuildWishes wishes;
  // Marks every place as wished for, so the builders have all of them to fill.
  for (auto& places : wishes.targets) places.fill(true);
  for (auto _ : state) {
    // A copy, so each iteration starts from the same deck and the edited one stays as it is. The
    // runes are filled into the deck that already has its new cards.
    proto::UserDeckInfo deck = *DeckUtility::GetEditDeckInfo();
    DeckAutoBuildCard(wishes).Fill(deck);
    DeckAutoBuildRune(wishes).Fill(deck);
  }
}
BENCHMARK(Build)->Name("decks/a team and its runes by themselves")->Unit(benchmark::kMillisecond);

} // namespace
