#pragma once

#include <cstdint>
#include <unordered_map>

#include "data/player/PlayerList.h"

// Finds the first record of a list by something else than its key, such as an item by its kind, in constant time. Where
// the records stand is noted anew at the first search after the list has changed.
template <class Record>
class FirstRecords {
 public:
  using KeyOf = int64_t (*)(const Record& record);

  explicit FirstRecords(KeyOf keyOf) : keyOf_(keyOf) {}

  // Null when there is none.
  std::shared_ptr<Record> Find(const PlayerList<Record>& list, int64_t key) {
    if (version_ != list.Version()) {
      places_.clear();
      for (int i = 0; i < list.Count(); i++) places_.try_emplace(keyOf_(*list[i]), i);
      version_ = list.Version();
    }
    const auto found = places_.find(key);
    return found == places_.end() ? nullptr : list[found->second];
  }

 private:
  KeyOf keyOf_;
  std::unordered_map<int64_t, int> places_;
  uint64_t version_ = 0; // of an empty list
};
