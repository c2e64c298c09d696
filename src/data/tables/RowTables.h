#pragma once

#include <algorithm>
#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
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
concept HasEntries = requires(const Row& row) { row.container.items; };

// The second level of a table: a list of entries in each row. Those with a key are sorted by it.
template <class Entry>
struct ContainerItem {
  using Item = Entry;

  std::vector<Item> items;

  Found<Item> Get(int32_t key) const
    requires HasKey<Item>
  {
    const auto keyOf = [](const Item& item) { return static_cast<int32_t>(item.key); }; // may be an enumeration
    const auto found = std::ranges::lower_bound(items, key, {}, keyOf);
    return {found != items.end() && keyOf(*found) == key ? &*found : nullptr, key};
  }

  void Sort() {
    if constexpr (HasKey<Item>) {
      engine::StableSort(items, [](const Item& a, const Item& b) { return a.key < b.key; });
    }
  }
  bool IsSorted() const {
    if constexpr (HasKey<Item>) return std::ranges::is_sorted(items, {}, &Item::key);
    return true;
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

// The rows are sorted by their key, those with text keys by its hash. Without a key (void) they stay as written.
template <class RowType, class Key>
class RowTable final : public TableOf<RowTable<RowType, Key>> {
  static constexpr bool hasKey = !std::is_void_v<Key>;
  static constexpr bool hasTextKey = std::is_same_v<Key, std::string>;
  using SortKey = std::conditional_t<std::is_same_v<Key, int64_t>, int64_t, int32_t>;
  using Index = KeyIndex<SortKey>;

 public:
  using Row = RowType;
  using Item = Row;

  std::vector<Item> items;
  std::vector<int32_t> hashs; // of the text keys

  // Of several rows with the same key the first one.
  Found<Item> Get(SortKey key) const
    requires(hasKey && !hasTextKey)
  {
    const int32_t found = index_.Find(key);
    return {found != Index::None ? &items[found] : nullptr, key};
  }
  Found<Item> Get(std::string_view key) const
    requires hasTextKey
  {
    const int32_t hash = ContainerFinder::TextHash(key);
    const int32_t first = index_.Find(hash);
    if (first == Index::None) return nullptr;
    for (size_t i = first; i < items.size() && hashs[i] == hash; i++) {
      if (items[i].key == key) return &items[i];
    }
    return nullptr;
  }

  // In the table that the game reads; null also while none is loaded.
  static Found<Item> Find(auto key)
    requires hasKey
  {
    const auto table = RowTable::instance();
    return table ? table->Get(key) : nullptr;
  }

  void Fill(std::vector<Row> rows) {
    items = std::move(rows);
    if constexpr (hasKey) {
      engine::StableSort(items, [](const Item& a, const Item& b) { return SortKeyOf(a) < SortKeyOf(b); });
    }
    if constexpr (hasTextKey) {
      hashs.clear();
      for (const Item& item : items) hashs.push_back(SortKeyOf(item));
    }
    if constexpr (HasEntries<Item>) {
      for (Item& item : items) item.container.Sort();
    }
  }

  void Prepare() override {
    if constexpr (HasEntries<Item>) {
      for (const Item& item : items) Check(item.container.IsSorted());
    }
    if constexpr (hasTextKey) {
      Check(hashs.size() == items.size());
      BuildIndex([this](size_t i) { return hashs[i]; });
    } else if constexpr (hasKey) {
      BuildIndex([this](size_t i) { return SortKeyOf(items[i]); });
    }
  }

  DESCRIBE(RowTable, isDebug, hashs, items)

 private:
  static SortKey SortKeyOf(const Item& item) {
    using Given = decltype(item.key);
    static_assert(std::is_same_v<Given, Key> || std::is_enum_v<Given>, "the row has another kind of key");
    if constexpr (hasTextKey) {
      return ContainerFinder::TextHash(item.key);
    } else {
      return static_cast<SortKey>(item.key);
    }
  }

  void BuildIndex(auto keyAt) {
    index_.Reset(items.size());
    for (size_t i = 0; i < items.size(); i++) {
      Check(i == 0 || keyAt(i - 1) <= keyAt(i));
      index_.Add(keyAt(i), static_cast<int32_t>(i));
    }
  }
  static void Check(bool isSound) {
    if (!isSound) throw std::runtime_error("its rows are out of order");
  }

  Index index_;
};

// The tables by their kind of key; an enumeration counts as int. The rows of a list have none and are not looked up.
template <class Row>
using IntKeyContainerBase = RowTable<Row, int32_t>;
template <class Row>
using LongKeyContainerBase = RowTable<Row, int64_t>;
template <class Row>
using NotValueKeyContainerBase = RowTable<Row, std::string>;
template <class Row>
using ListContainerBase = RowTable<Row, void>;

// An entry of a table with two levels; null when the table, the row or the entry is missing.
template <class Table>
auto GetEntry(const Table* table, auto key, int32_t entryKey) {
  const auto row = table ? table->Get(key) : nullptr;
  return row ? row->container.Get(entryKey) : nullptr;
}
