#pragma once

#include <algorithm>
#include <cstdint>
#include <ranges>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "data/tables/ContainerFinder.h"
#include "data/tables/KeyIndex.h"
#include "data/tables/TableAsset.h"
#include "engine/math/StableSort.h"

// Tables of rows: a described struct for the row, and one line for the table.
//
//   struct UserRankRow {
//     int32_t key = 0; // the rank
//     int32_t totalExp = 0;
//     DESCRIBE(UserRankRow, key, totalExp)
//   };
//   using UserRankContainer = IntKeyContainerBase<UserRankRow>;
//
//   if (auto rank = UserRankContainer::instance()->Get(12)) Show(rank->totalExp);
//
// content/tables/README.md tells what else a new table needs.

template <class Row>
concept HasKey = requires(const Row& row) { row.key; };

template <class Row>
void SortByKey(std::vector<Row>& rows) {
  if constexpr (HasKey<Row>) {
    engine::StableSort(rows, [](const Row& a, const Row& b) { return a.key < b.key; });
  }
}

// The second level of a table: a list of entries in each row. They are found by their keys when they have some.
template <class Entry>
struct ContainerItem {
  using Item = Entry;

  std::vector<Item> items;

  Found<Item> Get(int32_t key) const
    requires HasKey<Item>
  {
    const auto found = std::ranges::lower_bound(items, key, {}, &Item::key);
    return found != items.end() && found->key == key ? &*found : nullptr;
  }

  DESCRIBE(ContainerItem, items)
};

// The row of a table with two levels.
template <class Key, class Entry>
struct GroupRow {
  Key key{};
  ContainerItem<Entry> container;

  DESCRIBE(GroupRow, key, container)
};

template <class Row>
concept HasEntries = requires(Row& row) { row.container.items; };

// What all tables of rows have. T is the table's class itself.
template <class T, class RowType>
class RowTable : public TableOf<T> {
 public:
  using Row = RowType;
  using Item = Row;

  std::vector<Item> items;

 protected:
  void TakeRows(std::vector<Row> rows) {
    items = std::move(rows);
    if constexpr (HasEntries<Row>) {
      for (Row& row : items) SortByKey(row.container.items);
    }
  }

  static void Check(bool isSound) {
    if (!isSound) throw std::runtime_error("its rows are out of order");
  }
  void CheckEntries() const {
    if constexpr (HasEntries<Row>) {
      if constexpr (HasKey<typename decltype(Row::container)::Item>) {
        for (const Row& row : items) Check(std::ranges::is_sorted(row.container.items, {}, &Row::container.Item::key));
      }
    }
  }
};

// Rows with a whole number as key, in its order.
template <class RowType, class Key>
class ValueKeyContainer final : public RowTable<ValueKeyContainer<RowType, Key>, RowType> {
 public:
  using Row = RowType;
  using ValueKeyContainer::RowTable::items;
  using ValueKeyContainer::TableAsset::isDebug;

  // Of several rows with the same key the first one.
  Found<Row> Get(Key key) const {
    const int32_t found = index_.Find(key);
    return found != KeyIndex<Key>::None ? &items[found] : nullptr;
  }

  void Fill(std::vector<Row> rows) {
    this->TakeRows(std::move(rows));
    SortByKey(items);
  }
  void Prepare() override {
    this->Check(std::ranges::is_sorted(items, {}, &Row::key));
    this->CheckEntries();
    index_.Reset(items.size());
    for (size_t i = 0; i < items.size(); i++) index_.Add(items[i].key, static_cast<int32_t>(i));
  }

  DESCRIBE(ValueKeyContainer, isDebug, items)

 private:
  KeyIndex<Key> index_;
};

template <class Row>
using IntKeyContainerBase = ValueKeyContainer<Row, int32_t>;
template <class Row>
using LongKeyContainerBase = ValueKeyContainer<Row, int64_t>;
