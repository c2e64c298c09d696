#pragma once

#include <memory>

namespace engine {

// Whether something is going on. Whoever does it captures what Begin gives: it is over when the last copy of that ends,
// in whatever way.
class UnderWay {
 public:
  [[nodiscard]] std::shared_ptr<void> Begin() {
    const auto held = std::make_shared<char>();
    held_ = held;
    return held;
  }
  explicit operator bool() const { return !held_.expired(); }

 private:
  std::weak_ptr<void> held_;
};

} // namespace engine
