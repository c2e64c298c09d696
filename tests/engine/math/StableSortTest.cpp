/*
 * Checks StableSort with items of two sizes, first for order and then for survival. Items carry a
 * random key and the place they started at, so equal keys out of order and lost items both show.
 * The second test uses comparers that contradict themselves or throw, where the order means
 * nothing but the items must all still be there.
 */
#include <functional>
#include <memory>

#include <gtest/gtest.h>

#include "engine/math/Random.h"
#include "engine/math/StableSort.h"

namespace engine {
namespace {

// Small and large items are sorted in two ways. Both kinds can only be moved.
template <size_t Size>
struct Item {
  int key;
  // Owned by pointer, so the item cannot be copied, and one that was moved away shows as null.
  std::unique_ptr<int> place;
  char more[Size];
};

template <class T>
class StableSortOf : public testing::Test {
 protected:
  static std::vector<T> Shuffled(int count) {
    // Seeded with the count, so two calls with the same count give the same items.
    Random random(count);
    std::vector<T> items;
    // Keys go up to count / 3, which leaves about three items to a key and so many equals.
    for (int i = 0; i < count; i++) items.push_back({random.Int(0, count / 3 + 1), std::make_unique<int>(i), {}});
    return items;
  }
};
using ItemSizes = testing::Types<Item<1>, Item<100>>;
TYPED_TEST_SUITE(StableSortOf, ItemSizes);

TYPED_TEST(StableSortOf, EqualsKeepTheirOrder) {
  auto byKey = [](const TypeParam& a, const TypeParam& b) { return a.key < b.key; };
  // Answers with a number below, at or above zero instead of a bool; both kinds must sort alike.
  auto byDifference = [](const TypeParam& a, const TypeParam& b) { return a.key - b.key; };
  for (int count : {0, 1, 2, 7, 8, 9, 16, 17, 100, 1000}) {
    auto items = this->Shuffled(count), same = this->Shuffled(count);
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

TYPED_TEST(StableSortOf, KeepsEverythingWhateverTheComparerAnswers) {
  Random random(1);
  int calls = 0;
  const std::function<bool(const TypeParam&, const TypeParam&)> comparers[] = {
      [](const auto&, const auto&) { return true; },
      [&](const auto&, const auto&) { return random.Int(0, 2) == 0; },
      [&](const auto&, const auto& b) { return ++calls > 1500 ? throw std::runtime_error("tired") : b.key % 2 == 0; },
  };
  for (const auto& comparer : comparers) {
    auto items = this->Shuffled(300);
    try {
      StableSort(items, comparer);
    } catch (const std::runtime_error&) {
    }
    std::vector<bool> found(items.size());
    for (const TypeParam& item : items) {
      // Holds after the exception, too: no item may be left in a temporary place.
      ASSERT_TRUE(item.place);
      found[*item.place] = true;
    }
    EXPECT_EQ(std::ranges::count(found, true), 300);
  }
  // Shows that the third comparer really came to throw.
  EXPECT_GT(calls, 1500);
}

} // namespace
} // namespace engine
