#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

// Knows where each key stands in a list that grows at its end and loses elements anywhere. Finding one takes constant
// time, or as good as that when many have been removed.
class KeyOrder {
 public:
  void Reserve(size_t count);
  // At the end of the list.
  void Add(uint64_t key);
  void Remove(uint64_t key, int index);
  // -1 when it isn't there.
  int Find(uint64_t key) const;

 private:
  struct Slot {
    uint64_t key = 0;
    uint32_t number = 0; // 0 where no key is
  };

  size_t HomeOf(uint64_t key) const;
  size_t SlotOf(uint64_t key) const; // or the free one that it would take
  void MakeSlots(size_t count);

  // Each key lies in the slot that its bits choose, or in the next free one. At least half of them are free.
  std::vector<Slot> slots_;
  // Keys get ascending numbers, so that a removal leaves all others alone.
  std::vector<uint32_t> numbers_; // in the list's order
  uint32_t next_ = 1;
};
