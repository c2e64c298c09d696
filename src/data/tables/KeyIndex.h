#pragma once

#include <bit>
#include <cstddef>
#include <cstdint>
#include <vector>

// Finds keys among many in constant time. A hash table without deletion: each key lies in the first free slot from its
// own one on, and half of the slots stay free.
template <class Key>
class KeyIndex {
 public:
  static constexpr int32_t None = -1;

  void Reset(size_t count) {
    const size_t size = std::bit_ceil(count * 2 + 1);
    slots_.assign(size, {});
    shift_ = 64 - std::countr_zero(size);
  }

  // Of equal keys only the first one counts. False for the others.
  bool Add(Key key, int32_t position) {
    size_t slot = SlotOf(key);
    if (slots_[slot].position != None) return false;
    slots_[slot] = {key, position};
    return true;
  }

  int32_t Find(Key key) const { return slots_[SlotOf(key)].position; }

 private:
  struct Slot {
    Key key = 0;
    int32_t position = None;
  };

  // Where the key lies, or would.
  size_t SlotOf(Key key) const {
    constexpr uint64_t golden = 0x9E3779B97F4A7C15; // spreads keys that count up
    size_t slot = shift_ == 64 ? 0 : static_cast<uint64_t>(key) * golden >> shift_;
    while (slots_[slot].position != None && slots_[slot].key != key) slot = (slot + 1) & (slots_.size() - 1);
    return slot;
  }

  std::vector<Slot> slots_ = std::vector<Slot>(1);
  int shift_ = 64;
};
