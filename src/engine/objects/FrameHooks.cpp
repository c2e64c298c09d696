/*
 * Keeps the components of one hook sorted by a 64-bit key, with the place of the class above the
 * creation serial. New ones gather in added_ until Tidy merges them before a call, and removing a
 * listed one only nulls its entry, so a running loop keeps valid iterators.
 */
#include "engine/objects/FrameHooks.h"

#include <algorithm>

namespace engine {
namespace {

std::vector<int16_t>& Places() {
  static std::vector<int16_t> places; // by class id
  return places;
}

} // namespace

void FrameHooks::StatePlace(const ComponentClass& componentClass, int place) {
  if (componentClass.id >= Places().size()) Places().resize(componentClass.id + 1);
  Places()[componentClass.id] = int16_t(place);
}

uint64_t FrameHooks::OrderOf(const Component& component) {
  uint32_t id = component.MyClass().id;
  int place = id < Places().size() ? Places()[id] : 0;
  // Adding 0x8000 makes negative places sort first as unsigned numbers: -100 gives 0x7F9C, 0 gives
  // 0x8000.
  return (uint64_t(place + 0x8000) << 48) + component.serial_;
}

void FrameHooks::Remove(Component& component) {
  auto isIt = [&](const Entry& entry) { return entry.component == &component; };
  // The null component doesn't matter to the search, as entries compare by order alone.
  auto found = std::lower_bound(entries_.begin(), entries_.end(), Entry{OrderOf(component), nullptr});
  if (found == entries_.end() || !isIt(*found)) {
    if (std::erase_if(added_, isIt) > 0) return;
    found = std::find_if(entries_.begin(), entries_.end(), isIt); // its class was given its place after it was made
    if (found == entries_.end()) return;
  }
  found->component = nullptr;
  hasGaps_ = true;
}

void FrameHooks::Tidy() {
  if (hasGaps_) std::erase_if(entries_, [](const Entry& entry) { return !entry.component; });
  hasGaps_ = false;
  if (added_.empty()) return;
  std::sort(added_.begin(), added_.end());
  size_t count = entries_.size();
  entries_.insert(entries_.end(), added_.begin(), added_.end());
  added_.clear();
  std::inplace_merge(entries_.begin(), entries_.begin() + count, entries_.end());
}

} // namespace engine
