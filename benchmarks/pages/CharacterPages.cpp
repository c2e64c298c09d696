#include <benchmark/benchmark.h>

#include "benchmarks/pages/PageBench.h"
#include "cards/CardManager.h"
#include "data/tables/CardTables.h"
#include "game/characters/CardDetail.h"
#include "net/social/SocialsvProtoGen.h"
#include "pages/characters/CharacterDetailTop.h"
#include "pages/characters/CharacterList2.h"
#include "ui/lists/DynamicElements.h"

// The list of 2,000 cards, and leafing through the details of a hundred.

namespace {

// The game's own cards again and again, as other cards of the same people.
template <class Table>
void Multiply(size_t count) {
  static Table table;
  std::vector<typename Table::Row> rows = Table::instance()->items;
  const size_t own = rows.size();
  for (int32_t copy = 1; rows.size() < count; copy++) {
    for (size_t i = 0; i < own && rows.size() < count; i++) {
      rows.push_back(rows[i]);
      rows.back().key += copy * 1000;
    }
  }
  table.Fill(std::move(rows));
  table.Prepare();
  table._SetInstance();
}

// They are there when the player's data comes, from which the card manager makes its cards.
class ManyCards : public engine::Tracked {
 public:
  static constexpr size_t Count = 2000;

 private:
  bool isDone_ = false;
  engine::Connection sending_ =
      SocialsvProtoGen::onSendCall.Connect({this, [this](const std::string&, int, const RecvFunc&) {
                                              if (!std::exchange(isDone_, true)) {
                                                Multiply<BattleCardContainer>(Count);
                                                Multiply<AssistCardContainer>(Count);
                                              }
                                              return 0;
                                            }});
};

void List(benchmark::State& state) {
  const ManyCards cards;
  PageBench game;
  for (auto _ : state) {
    auto& page = game.Open<CharacterList2>();
    state.counters["other tab ms"] = game.Longest([&] { game.Tap("swt_Tab/tab", 1); });
    state.counters["sorted anew ms"] = game.Longest([&] { game.Tap("btn_SortDir"); });
    state.counters["scrolling ms"] = game.Scroll(*page.lst_DynamicElements);
    state.counters["cards"] = double(page.lst_DynamicElements->elements.size());
  }
}
BENCHMARK(List)->Name("characters/longest frames of the list")->Iterations(1)->Unit(benchmark::kMillisecond);

void Details(benchmark::State& state) {
  PageBench game;
  game.Open<CharacterList2>();
  game.Tap("btn");
  double longest = 0;
  for (auto _ : state) longest = std::max(longest, game.Longest([&] { game.Tap("btn_Right"); }));
  state.counters["longest frame ms"] = longest;
}
BENCHMARK(Details)->Name("characters/turning to the next card")->Iterations(100)->Unit(benchmark::kMillisecond);

} // namespace
