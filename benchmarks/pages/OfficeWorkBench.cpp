/*
 * Times how the office puts together a party for an order, by success rate or by skill. The tables
 * are enlarged while the game starts, then the orders are fetched from the server, and only then
 * the player gets the cards.
 */
#include <benchmark/benchmark.h>

#include "benchmarks/pages/ManyCards.h"
#include "benchmarks/pages/PageBench.h"
#include "game/room/OfficeWorkManager.h"
#include "game/room/OfficeWorkUtility.h"

// Who goes to an order, when somebody owns 2,000 assist cards.

namespace {

// One card for each row of the enlarged table, with ranks from 1 to 60 by key: 1059 % 60 + 1 = 40.
void OwnAssistCards() {
  proto::DiffUserAssistCard cards;
  for (const AssistCardRow& row : AssistCardContainer::instance()->items) {
    cards.modify.push_back({.assist_card_uniqid = 7'000'000'000 + row.key,
                            .assist_cardid = row.key,
                            .card_grow_rank = row.key % 60 + 1,
                            .card_grow_limit_break_count = 3,
                            .equip_unique_skilltagids = {}});
  }
  proto::DiffResultReceiveData diff;
  diff.user_assist_card = {cards};
  TakePlayerData(diff);
}

void Party(benchmark::State& state) {
  // Stands before the game, so that it already listens when the first request goes out.
  const ManyCards cards;
  PageBench game;
  OfficeWorkManager& office = *OfficeWorkManager::instance();
  office.GetOffiseWorkOrderList({}, {});
  // The answer with the orders has to arrive here, since the first of them is needed below.
  game.Settle();
  OwnAssistCards(); // from here on the server takes no more requests
  const cache::OfficeWorkOrderCache& order = office.officeWorkOrders.at(0).order;
  constexpr int32_t freeSlot = 2;
  for (auto _ : state) {
    // The compiler could drop a result that nobody reads, and the work with it.
    benchmark::DoNotOptimize(state.range(0) == 0
                                 ? OfficeWorkUtility::GetAutoEditSuccessRateParty(order, freeSlot).size()
                                 : OfficeWorkUtility::AutoEditOrderSkill(order, freeSlot).size());
  }
}
BENCHMARK(Party)->Name("office/a party by itself, by rate or skill")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

} // namespace
