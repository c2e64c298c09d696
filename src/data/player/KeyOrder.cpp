/*
 * Maps each key to an ascending number through an open-addressed hash table, then turns that
 * number into a list index by a binary search in the sorted numbers. A removal erases one number
 * and leaves the others as they are, so no other key is renumbered. The owner must report
 * additions and removals in step with its list.
 */
#include "data/player/KeyOrder.h"

#include <algorithm>
#include <bit>
#include <utility>

void KeyOrder::Reserve(size_t count) {
  numbers_.reserve(count);
  if (count * 2 > slots_.size()) MakeSlots(std::bit_ceil(count * 2));
}

void KeyOrder::Add(uint64_t key) {
  // Doubling from 8 keeps the size a power of two, which the masks need, and the free half ends
  // the search in SlotOf.
  if ((numbers_.size() + 1) * 2 > slots_.size()) MakeSlots(std::max<size_t>(slots_.size() * 2, 8));
  Slot& slot = slots_[SlotOf(key)];
  if (slot.number == 0) slot = {key, next_};
  numbers_.push_back(next_++);
}

void KeyOrder::Remove(uint64_t key, int index) {
  numbers_.erase(numbers_.begin() + index);
  const size_t last = slots_.size() - 1;
  size_t hole = SlotOf(key);
  // Those behind it that had to go past this slot move up.
  for (size_t i = (hole + 1) & last; slots_[i].number != 0; i = (i + 1) & last) {
    // Distances wrap around the table's end. With the hole at 2, a key at 3 moves up if its home
    // is 2 (1 >= 1) but stays if it is 3 (0 < 1).
    const size_t wayFromHome = (i - HomeOf(slots_[i].key)) & last, wayFromHole = (i - hole) & last;
    if (wayFromHome >= wayFromHole) slots_[std::exchange(hole, i)] = slots_[i];
  }
  slots_[hole] = {};
}

int KeyOrder::Find(uint64_t key) const {
  if (slots_.empty()) return -1;
  const size_t number = slots_[SlotOf(key)].number;
  if (number == 0) return -1;
  // Each removal has moved it down by one at most.
  const size_t place = number - 1, removed = next_ - 1 - numbers_.size();
  // After adding three keys and removing the first, numbers_ is {2, 3}. For number 3, place is 2
  // and removed is 1, so only index 1 is searched.
  const auto first = numbers_.begin() + static_cast<ptrdiff_t>(place - std::min(place, removed));
  const auto last = numbers_.begin() + static_cast<ptrdiff_t>(std::min(place + 1, numbers_.size()));
  return static_cast<int>(std::lower_bound(first, last, number) - numbers_.begin());
}

size_t KeyOrder::HomeOf(uint64_t key) const {
  constexpr uint64_t golden = 0x9E3779B97F4A7C15; // spreads neighbours
  return static_cast<size_t>(key * golden >> 32) & (slots_.size() - 1);
}

size_t KeyOrder::SlotOf(uint64_t key) const {
  size_t at = HomeOf(key);
  while (slots_[at].number != 0 && slots_[at].key != key) at = (at + 1) & (slots_.size() - 1);
  return at;
}

void KeyOrder::MakeSlots(size_t count) {
  const std::vector<Slot> before = std::exchange(slots_, std::vector<Slot>(count));
  for (const Slot& slot : before) {
    if (slot.number != 0) slots_[SlotOf(slot.key)] = slot;
  }
}
