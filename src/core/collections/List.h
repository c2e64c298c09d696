#pragma once

#include <algorithm>
#include <functional>
#include <iterator>
#include <span>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/math/StableSort.h"

namespace Kavik::Collections {

// A growable list that never complains: what lies outside it is ignored, and there the reads give the default value.
// It owns no storage until its first element; single adds then double it from 4 on, bulk adds grow it to what they
// need. Elements are read and written through `datas`. Equality decides what IndexOf and Remove find.
//
// A list may change while a range-for walks it: what is added at the end is visited, and whoever removes the element
// at hand skips the next one.
template <class T, class Equality = std::equal_to<>>
class List {
  static_assert(!std::is_same_v<T, bool>, "std::vector<bool> has no elements to refer to: use char or an enumeration");

 public:
  std::vector<T> datas;

  List() = default;
  explicit List(int capacity) { SetCapacity(capacity); }
  explicit List(std::vector<T> array) { SetArray(std::move(array)); }

  void SetArray(std::vector<T> array) { datas = std::move(array); }

  int Capacity() const { return static_cast<int>(datas.capacity()); }
  // Never shrinks the storage, but gives it up when the list is empty and the capacity 0.
  void SetCapacity(int capacity);
  void ExpandCapacity(int capacity);

  int Count() const { return static_cast<int>(datas.size()); }
  // Cuts the end off or appends default values.
  void SetCount(int count);

  T Front() const { return datas.empty() ? T() : datas.front(); }
  T Back() const { return datas.empty() ? T() : datas.back(); }

  void Add(T value);
  void Add(const T& value, int count);
  void Insert(int index, T value);
  // Appends the elements from startIndex on, all of them for a length below 0.
  void AddArray(std::span<const T> array, int startIndex = 0, int length = -1);
  void Fill(const T& value = T()) { std::ranges::fill(datas, value); }

  void Clear() { datas.clear(); }
  void RemoveAt(int index) { RemoveRange(index, 1); }
  // Removes everything from the index on for a length below 0.
  void RemoveRange(int index, int length = -1);
  bool Remove(const T& value);
  T PopAt(int index);
  T PopFront() { return PopAt(0); }
  T PopBack() { return PopAt(Count() - 1); }

  // The first equal element from the index on, or -1; a length below 1 searches to the end.
  int IndexOf(const T& value, int index = 0, int length = 0) const;

  // Stable, by a comparer that answers below, at or above 0, or whether its first argument comes first.
  template <class Comparer = std::less<>>
  void Sort(Comparer comparer = {}) {
    engine::StableSort(datas, comparer);
  }

  template <class Owner, class Element>
  class Walker;
  auto begin() { return Walker<List, T>(*this); }
  auto begin() const { return Walker<const List, const T>(*this); }
  std::default_sentinel_t end() const { return {}; }

 private:
  bool Has(int index) const { return static_cast<unsigned>(index) < datas.size(); }
  bool Owns(const T* element) const {
    return std::greater_equal<>()(element, datas.data()) && std::less<>()(element, datas.data() + datas.size());
  }
  void MakeRoomFor(int count) {
    if (count >= Capacity()) SetCapacity(count);
  }
};

// Reads the count afresh at each step, so that the list may change meanwhile.
template <class T, class Equality>
template <class Owner, class Element>
class List<T, Equality>::Walker {
 public:
  using value_type = T;
  using difference_type = std::ptrdiff_t;

  Walker() = default;
  explicit Walker(Owner& list) : list_(&list) {}

  Element& operator*() const { return list_->datas[index_]; }
  Element* operator->() const { return &**this; }
  Walker& operator++() {
    index_++;
    return *this;
  }
  Walker operator++(int) { return std::exchange(*this, Walker(*this).operator++()); }
  bool operator==(const Walker&) const = default;
  bool operator==(std::default_sentinel_t) const { return index_ >= list_->datas.size(); }

 private:
  Owner* list_ = nullptr;
  size_t index_ = 0;
};

template <class T, class Equality>
void List<T, Equality>::SetCapacity(int capacity) {
  if (Count() > capacity) return;
  if (capacity == 0) {
    datas = std::vector<T>();
  } else {
    datas.reserve(capacity);
  }
}

template <class T, class Equality>
void List<T, Equality>::ExpandCapacity(int capacity) {
  if (Capacity() >= capacity) return;
  SetCapacity(std::max(capacity, Capacity() == 0 ? 4 : Capacity() * 2));
}

template <class T, class Equality>
void List<T, Equality>::SetCount(int count) {
  ExpandCapacity(count);
  datas.resize(std::max(count, 0));
}

template <class T, class Equality>
void List<T, Equality>::Add(T value) {
  ExpandCapacity(Count() + 1);
  datas.push_back(std::move(value));
}

template <class T, class Equality>
void List<T, Equality>::Add(const T& value, int count) {
  if (count < 1) return;
  const T copy = value;
  MakeRoomFor(Count() + count);
  datas.resize(datas.size() + count, copy);
}

template <class T, class Equality>
void List<T, Equality>::Insert(int index, T value) {
  if (static_cast<unsigned>(index) > datas.size()) return;
  ExpandCapacity(Count() + 1);
  datas.insert(datas.begin() + index, std::move(value));
}

template <class T, class Equality>
void List<T, Equality>::AddArray(std::span<const T> array, int startIndex, int length) {
  if (startIndex < 0 || static_cast<size_t>(startIndex) >= array.size() || length == 0) return;
  array = array.subspan(startIndex);
  if (length > 0) array = array.first(std::min(array.size(), static_cast<size_t>(length)));
  if (Owns(array.data())) return AddArray(std::vector<T>(array.begin(), array.end()));
  MakeRoomFor(Count() + static_cast<int>(array.size()));
  datas.insert(datas.end(), array.begin(), array.end());
}

template <class T, class Equality>
void List<T, Equality>::RemoveRange(int index, int length) {
  if (!Has(index) || length == 0) return;
  const int rest = Count() - index;
  const auto first = datas.begin() + index;
  datas.erase(first, first + (length < 0 ? rest : std::min(length, rest)));
}

template <class T, class Equality>
bool List<T, Equality>::Remove(const T& value) {
  const int index = IndexOf(value);
  RemoveAt(index);
  return index >= 0;
}

template <class T, class Equality>
T List<T, Equality>::PopAt(int index) {
  if (!Has(index)) return T();
  T value = std::move(datas[index]);
  RemoveAt(index);
  return value;
}

template <class T, class Equality>
int List<T, Equality>::IndexOf(const T& value, int index, int length) const {
  const int end = length < 1 || length > Count() - index ? Count() : index + length;
  for (int i = std::max(index, 0); i < end; i++) {
    if (Equality()(datas[i], value)) return i;
  }
  return -1;
}

// Found by equality of their own: Equality tells whether two elements are equal.
template <class T, class Equality>
using EqualsList = List<T, Equality>;

template <class T>
using EquatableValueList = List<T>;

} // namespace Kavik::Collections
