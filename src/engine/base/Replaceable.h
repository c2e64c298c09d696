#pragma once

namespace engine {

// Gives T the one instance that everybody asks, T::Current(). A test puts its own there for the length of a scope:
//   Input input;
//   ScopedValue used(Input::replacement, &input);
template <class T>
class Replaceable {
 public:
  static T& Current() {
    if (replacement) return *replacement;
    static T& own = *new T; // static objects may ask until the process ends
    return own;
  }

  static inline T* replacement = nullptr;
};

} // namespace engine
