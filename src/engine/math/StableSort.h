#pragma once

#include <algorithm>
#include <concepts>
#include <cstdint>
#include <numeric>
#include <ranges>
#include <span>
#include <utility>
#include <vector>

namespace engine {

// Merges items up to `middle` with those behind it, both sorted. The first ones wait in `held`, which leaves a gap
// just as wide between the merged ones and the rest; they go back there at the end, and also when `before` throws.
template <class T, class Before>
void MergeHalves(std::span<T> items, size_t middle, std::vector<T>& held, Before& before) {
  held.assign(std::move_iterator(items.begin()), std::move_iterator(items.begin() + middle));
  struct Gap {
    std::vector<T>& held;
    T* start;
    size_t next = 0;
    ~Gap() { std::move(held.begin() + next, held.end(), start); }
  } gap{held, items.data()};
  for (size_t right = middle; gap.next < middle && right < items.size();) {
    bool rightFirst = before(items[right], held[gap.next]);
    *gap.start++ = std::move(rightFirst ? items[right++] : held[gap.next++]);
  }
}

// Stays within the items whatever `before` answers.
template <class T, class Before>
void MergeSort(std::span<T> items, Before before) {
  constexpr size_t run = 8;
  for (size_t start = 0; start < items.size(); start += run) {
    for (size_t i = start + 1, end = std::min(start + run, items.size()); i < end; i++) {
      size_t to = i;
      while (to > start && before(items[i], items[to - 1])) to--;
      if (to == i) continue;
      T item = std::move(items[i]);
      std::move_backward(items.begin() + to, items.begin() + i, items.begin() + i + 1);
      items[to] = std::move(item);
    }
  }
  std::vector<T> held;
  for (size_t width = run; width < items.size(); width *= 2) {
    for (size_t start = 0; start + width < items.size(); start += width * 2) {
      auto both = items.subspan(start, std::min(width * 2, items.size() - start));
      if (before(both[width], both[width - 1])) MergeHalves(both, width, held, before);
    }
  }
}

// Sorts the places of large items, then moves each item once, along the circles that the order makes.
template <class T, class Before, class Place = uint32_t>
void SortByPlaces(std::span<T> items, Before before) {
  std::vector<Place> places(items.size());
  std::iota(places.begin(), places.end(), 0);
  MergeSort(std::span(places), [&](Place a, Place b) { return before(items[a], items[b]); });
  for (Place first = 0; first < places.size(); first++) {
    if (places[first] == first) continue;
    T held = std::move(items[first]);
    Place to = first;
    while (places[to] != first) {
      items[to] = std::move(items[places[to]]);
      to = std::exchange(places[to], to);
    }
    items[to] = std::move(held);
    places[to] = to;
  }
}

// Sorts a vector, array or span in place; equals keep their order. The comparer either tells whether its first
// argument comes before its second, or answers below, at or above 0. It may contradict itself or throw: the order is
// then anybody's guess, but nothing is lost.
template <std::ranges::contiguous_range Items, class Comparer>
void StableSort(Items&& items, Comparer comparer) {
  std::span all(items);
  using Item = typename decltype(all)::element_type;
  auto before = [&](const Item& a, const Item& b) -> bool {
    if constexpr (std::same_as<decltype(comparer(a, b)), bool>) {
      return comparer(a, b);
    } else {
      return comparer(a, b) < 0;
    }
  };
  constexpr size_t cheapToMove = 32;
  if constexpr (sizeof(Item) <= cheapToMove) {
    MergeSort(all, before);
  } else {
    SortByPlaces(all, before);
  }
}

} // namespace engine
