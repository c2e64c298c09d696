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

// The places 0 to count - 1 in sorted order. A merge sort: it stays within its places whatever `before` answers.
template <class Before>
std::vector<uint32_t> SortedPlaces(size_t count, Before before) {
  std::vector<uint32_t> places(count), merged(count);
  std::iota(places.begin(), places.end(), 0);

  constexpr size_t run = 8;
  for (size_t start = 0; start < count; start += run) {
    for (size_t i = start + 1, end = std::min(start + run, count); i < end; i++) {
      uint32_t place = places[i];
      size_t to = i;
      for (; to > start && before(place, places[to - 1]); to--) places[to] = places[to - 1];
      places[to] = place;
    }
  }

  for (size_t width = run; width < count; width *= 2) {
    for (size_t start = 0; start < count; start += width * 2) {
      size_t middle = std::min(start + width, count), end = std::min(middle + width, count);
      size_t left = start, right = middle, to = start;
      if (middle < end && before(places[middle], places[middle - 1])) {
        while (left < middle && right < end) {
          merged[to++] = before(places[right], places[left]) ? places[right++] : places[left++];
        }
      }
      while (left < middle) merged[to++] = places[left++];
      while (right < end) merged[to++] = places[right++];
    }
    places.swap(merged);
  }
  return places;
}

// Sorts a vector, array or span in place; equals keep their order. The comparer either tells whether its first
// argument comes before its second, or answers below, at or above 0. It may contradict itself: the order is then
// anybody's guess, but nothing is lost. It may throw: the items then stand as they were.
template <std::ranges::contiguous_range Items, class Comparer>
void StableSort(Items&& items, Comparer comparer) {
  std::span all(items);
  std::vector<uint32_t> places = SortedPlaces(all.size(), [&](uint32_t a, uint32_t b) -> bool {
    if constexpr (std::same_as<decltype(comparer(all[a], all[b])), bool>) {
      return comparer(all[a], all[b]);
    } else {
      return comparer(all[a], all[b]) < 0;
    }
  });

  // Each item moves once, along the circles that the order makes.
  for (uint32_t first = 0; first < places.size(); first++) {
    if (places[first] == first) continue;
    auto held = std::move(all[first]);
    uint32_t to = first;
    while (places[to] != first) {
      all[to] = std::move(all[places[to]]);
      to = std::exchange(places[to], to);
    }
    all[to] = std::move(held);
    places[to] = to;
  }
}

} // namespace engine
