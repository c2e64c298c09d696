#pragma once

#include <cstdint>
#include <unordered_map>
#include <vector>

// Knows where each key stands in a list that grows at its end and loses elements anywhere. Finding one takes constant
// time, or as good as that when many have been removed.
class KeyOrder {
 public:
  void Reserve(size_t count) {
    numberOf_.reserve(count);
    numbers_.reserve(count);
  }
  // At the end of the list.
  void Add(uint64_t key);
  void Remove(uint64_t key, int index);
  // -1 when it isn't there.
  int Find(uint64_t key) const;

 private:
  // Keys get ascending numbers, so that a removal leaves all others alone.
  std::unordered_map<uint64_t, uint32_t> numberOf_;
  std::vector<uint32_t> numbers_; // in the list's order
  uint32_t next_ = 0;
};
