#pragma once

#include <algorithm>
#include <cstdint>
#include <span>
#include <string_view>

// Searches in the sorted keys of tables.
namespace ContainerFinder {

// The hash by which rows with text keys are sorted and found: over the 16-bit units of the text, up to a zero one.
int32_t TextHash(std::string_view text);

// The position of the first such key among `length` keys from `offset` on; -1 when there is none.
template <class Key>
int32_t GetIndex(Key key, std::span<const Key> keys, size_t offset, size_t length) {
  if (offset >= keys.size()) return -1;
  const auto range = keys.subspan(offset, std::min(length, keys.size() - offset));
  const auto found = std::ranges::lower_bound(range, key);
  return found != range.end() && *found == key ? static_cast<int32_t>(offset + (found - range.begin())) : -1;
}

// A column keeps the cells of the rows from `head` to length - 1 - tail; the rows before and behind them have the same
// value as the first and last of these. Gives the kept cell of a row.
constexpr int32_t GetTruncateIndex(int32_t index, int32_t length, int32_t head, int32_t tail) {
  return std::max(0, std::min(index - head, length - head - tail - 1));
}

} // namespace ContainerFinder
