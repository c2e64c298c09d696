#pragma once

#include "engine/base/Ref.h"

// Holds one object that serves as T for everybody, whoever made it. The reset of the game leaves it alone.
template <class T>
class ServiceLocator {
 public:
  static const engine::Ref<T>& instance() { return locator; }
  static bool isValid() { return bool(locator); }
  static void SetLocator(engine::Ref<T> service) { locator = service; }

  static inline engine::Ref<T> locator;
};
