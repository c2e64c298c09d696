#pragma once

#include <cstddef>
#include <vector>

// What stands at that place of the list, or an empty value; a negative place lies beyond the end.
template <class T>
T ItemAt(const std::vector<T>& items, auto place) {
  return size_t(place) < items.size() ? items[size_t(place)] : T();
}
