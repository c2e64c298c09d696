#pragma once

#include <cstdint>
#include <memory>
#include <tuple>
#include <type_traits>
#include <utility>
#include <vector>

#include "data/player/KeyOrder.h"
#include "records/player/Kinds.h"

// The player's records of one kind in the order in which they came, each found by its key in constant time. A record
// is never changed by a later reply but replaced, in its place: whoever keeps one keeps what it was.
template <class Record>
class PlayerList {
  using Kind = proto::PlayerKind<Record>;
  using Key = decltype(Kind::KeyOf(std::declval<const Record&>()));

 public:
  using Element = std::shared_ptr<Record>;

  // Another one after each change; no two lists share one, but for empty ones.
  uint64_t Version() const { return version_; }

  int Count() const { return static_cast<int>(elements_.size()); }
  const Element& operator[](int index) const { return elements_[index]; }
  auto begin() const { return elements_.begin(); }
  auto end() const { return elements_.end(); }

  // By the key fields in their order, as in Find(RewardType::Money, 0). Null when there is none.
  template <class... Keys>
  Element Find(Keys... keys) const {
    const int index = FindIndexByKeys(keys...);
    return index >= 0 ? elements_[index] : nullptr;
  }
  // -1 when there is none.
  template <class... Keys>
    requires std::is_convertible_v<std::tuple<Keys...>, Key>
  int FindIndexByKeys(Keys... keys) const {
    return order_.Find(Packed(Key(keys...)));
  }

  // The record with the key of this record, or of this entry of a diff's del.
  int IndexOfSame(const auto& entry) const { return order_.Find(Packed(Kind::KeyOf(entry))); }

  // Makes room for so many in all.
  void Reserve(size_t count) {
    elements_.reserve(count);
    order_.Reserve(count);
  }
  void Add(Element record) {
    order_.Add(Packed(Kind::KeyOf(*record)));
    elements_.push_back(std::move(record));
    version_ = ++latestVersion;
  }
  void Replace(int index, Element record) {
    elements_[index] = std::move(record);
    version_ = ++latestVersion;
  }
  Element RemoveAt(int index) {
    const Element removed = elements_[index];
    order_.Remove(Packed(Kind::KeyOf(*removed)), index);
    elements_.erase(elements_.begin() + index);
    version_ = ++latestVersion;
    return removed;
  }

 private:
  static uint64_t Packed(const Key& key) {
    if constexpr (std::tuple_size_v<Key> == 1) {
      return static_cast<uint64_t>(std::get<0>(key));
    } else {
      static_assert(sizeof(std::get<0>(key)) <= 4 && sizeof(std::get<1>(key)) <= 4);
      return uint64_t{static_cast<uint32_t>(std::get<0>(key))} << 32 | static_cast<uint32_t>(std::get<1>(key));
    }
  }

  std::vector<Element> elements_;
  KeyOrder order_;
  uint64_t version_ = 0;
  static inline uint64_t latestVersion = 0;
};
