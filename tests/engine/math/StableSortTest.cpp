#include "engine/math/StableSort.h"

#include <gtest/gtest.h>

#include <functional>
#include <memory>

#include "engine/math/Random.h"

namespace engine {
namespace {

struct Item {
  int key;
  std::unique_ptr<int> place; // can only be moved
};

std::vector<Item> Shuffled(int count) {
  Random random(count);
  std::vector<Item> items;
  for (int i = 0; i < count; i++) items.push_back({random.Int(0, count / 3 + 1), std::make_unique<int>(i)});
  return items;
}

TEST(StableSort, EqualsKeepTheirOrder) {
  auto byKey = [](const Item& a, const Item& b) { return a.key < b.key; };
  auto byDifference = [](const Item& a, const Item& b) { return a.key - b.key; };
  for (int count : {0, 1, 2, 7, 8, 9, 16, 17, 100, 1000}) {
    std::vector<Item> items = Shuffled(count), same = Shuffled(count);
    StableSort(items, byKey);
    StableSort(std::span(same), byDifference);
    for (int i = 0; i < count; i++) {
      EXPECT_EQ(*items[i].place, *same[i].place);
      if (i == 0) continue;
      EXPECT_TRUE(items[i - 1].key < items[i].key ||
                  (items[i - 1].key == items[i].key && *items[i - 1].place < *items[i].place))
          << count << " items, place " << i;
    }
  }
}

TEST(StableSort, KeepsEverythingWhateverTheComparerAnswers) {
  Random random(1);
  int calls = 0;
  const std::function<bool(const Item&, const Item&)> comparers[] = {
      [](const Item&, const Item&) { return true; },
      [&](const Item&, const Item&) { return random.Int(0, 2) == 0; },
      [&](const Item&, const Item&) { return ++calls > 500 ? throw std::runtime_error("tired") : true; },
  };
  for (const auto& comparer : comparers) {
    std::vector<Item> items = Shuffled(300);
    try {
      StableSort(items, comparer);
    } catch (const std::runtime_error&) {
    }
    std::vector<bool> found(items.size());
    for (const Item& item : items) found[*item.place] = true;
    EXPECT_EQ(std::ranges::count(found, true), 300);
  }
}

} // namespace
} // namespace engine
