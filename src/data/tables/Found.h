#pragma once

#include <cstdint>
#include <limits>

#include "engine/base/Tracked.h"
#include "engine/describe/Description.h"

// Throws an engine::NullReference that names the table, or what it lacks.
[[noreturn]] void ThrowMissing(const engine::Description& thing, int64_t key);

// What a look-up found, or nothing: a pointer that throws NullReference when it is read through while it is null.
// So a missing table or row ends one callback, never the game.
template <class T>
class Found {
 public:
  static constexpr int64_t NoNumber = std::numeric_limits<int64_t>::min();

  Found(const T* thing = nullptr, int64_t key = NoNumber) : thing_(thing), key_(key) {}

  operator const T*() const { return thing_; }
  const T* operator->() const { return &**this; }
  const T& operator*() const {
    if (!thing_) ThrowMissing(engine::DescriptionOf<T>(), key_);
    return *thing_;
  }

 private:
  const T* thing_;
  int64_t key_; // that was looked for, where it is a number
};
