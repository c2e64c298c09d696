#pragma once

#include "engine/base/Tracked.h"

// What a look-up found, or nothing: a pointer that throws NullReference when it is read through while it is null.
// So a missing table or row ends one callback, never the game.
template <class T>
class Found {
 public:
  Found(const T* thing = nullptr) : thing_(thing) {}

  operator const T*() const { return thing_; }
  const T* operator->() const { return &**this; }
  const T& operator*() const {
    if (!thing_) throw engine::NullReference();
    return *thing_;
  }

 private:
  const T* thing_;
};
