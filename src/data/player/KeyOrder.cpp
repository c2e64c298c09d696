#include "data/player/KeyOrder.h"

#include <algorithm>

void KeyOrder::Add(uint64_t key) {
  numberOf_.emplace(key, next_);
  numbers_.push_back(next_++);
}

void KeyOrder::Remove(uint64_t key, int index) {
  numberOf_.erase(key);
  numbers_.erase(numbers_.begin() + index);
}

int KeyOrder::Find(uint64_t key) const {
  const auto found = numberOf_.find(key);
  if (found == numberOf_.end()) return -1;
  // Each removal has moved it down by one at most.
  const size_t number = found->second, removed = next_ - numbers_.size();
  const auto first = numbers_.begin() + static_cast<ptrdiff_t>(number - std::min(number, removed));
  const auto last = numbers_.begin() + static_cast<ptrdiff_t>(std::min(number + 1, numbers_.size()));
  return static_cast<int>(std::lower_bound(first, last, number) - numbers_.begin());
}
