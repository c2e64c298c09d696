/*
 * Compares StableSort with std::ranges::stable_sort on the same rows, once held by value and once
 * behind shared pointers. SortItems builds the input and runs the loop; SortOwn and SortStandard
 * only hand it the sort to call. Before has an overload for each kind of item, so one comparer
 * serves both.
 */
#include <memory>
#include <string>

#include <benchmark/benchmark.h>

#include "engine/math/Random.h"
#include "engine/math/StableSort.h"

namespace engine {
namespace {

struct Row {
  int32_t key;
  std::string name;
  int64_t numbers[8];
};

bool Before(const Row& a, const Row& b) {
  return a.key < b.key;
}
bool Before(const std::shared_ptr<Row>& a, const std::shared_ptr<Row>& b) {
  return a->key < b->key;
}

template <class Item, class Sort>
void SortItems(benchmark::State& state, Sort sort) {
  Random random(1);
  std::vector<Item> items;
  for (int i = 0; i < 3000; i++) {
    // With 3,000 rows and about a thousand possible keys, many keys are equal.
    Row row{random.Int(0, 1000), "row", {}};
    if constexpr (std::same_as<Item, Row>) {
      items.push_back(row);
    } else {
      items.push_back(std::make_shared<Row>(row));
    }
  }
  for (auto _ : state) {
    // Each round needs a fresh copy, or from the second on it would sort what is already in order.
    // The copying is part of the measured time.
    std::vector<Item> sorted = items;
    sort(sorted, [](const Item& a, const Item& b) { return Before(a, b); });
    benchmark::DoNotOptimize(sorted.data());
  }
}

// Beside the standard library's, which may run out of bounds when the comparer contradicts itself.
template <class Item>
void SortOwn(benchmark::State& state) {
  SortItems<Item>(state, [](auto& items, auto before) { StableSort(items, before); });
}
template <class Item>
void SortStandard(benchmark::State& state) {
  SortItems<Item>(state, [](auto& items, auto before) { std::ranges::stable_sort(items, before); });
}
BENCHMARK(SortOwn<Row>);
BENCHMARK(SortStandard<Row>);
BENCHMARK(SortOwn<std::shared_ptr<Row>>);
BENCHMARK(SortStandard<std::shared_ptr<Row>>);

} // namespace
} // namespace engine
