#pragma once

#include <functional>
#include <memory>
#include <utility>

namespace engine {

// Something taken that must be given back: a busy count, a block, a lock. Whoever must finish captures the hold;
// the last copy that ends gives back, once, in whatever way the work ended. A failure in that is logged.
class Hold {
 public:
  Hold() = default;
  explicit Hold(std::function<void()> giveBack);

  explicit operator bool() const { return held_ != nullptr; }
  void GiveBack() { held_.reset(); }

 private:
  std::shared_ptr<void> held_;
};

// Sets a variable for the length of a scope and restores it: for slots such as `current`, and for flags.
template <class T>
class ScopedValue {
 public:
  template <class U>
  ScopedValue(T& slot, U&& value) : slot_(slot), before_(std::exchange(slot, std::forward<U>(value))) {}
  ~ScopedValue() { slot_ = std::move(before_); }
  ScopedValue(const ScopedValue&) = delete;
  ScopedValue& operator=(const ScopedValue&) = delete;

 private:
  T& slot_;
  T before_;
};

} // namespace engine
