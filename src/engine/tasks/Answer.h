#pragma once

#include <memory>
#include <optional>
#include <utility>

#include "engine/tasks/Task.h"

namespace engine {

// What a callback will be told, for a task that waits for it:
//
//   const Answer<bool> answer;
//   OpenYesNo(question, {this, answer.Taker()});
//   if (co_await answer) ...
//
// When the callback goes without having been called, nobody will answer any more: that counts as the default value.
template <class T>
class Answer {
  using Slot = std::shared_ptr<std::optional<T>>;

  class Wait final : public engine::Wait {
   public:
    explicit Wait(const Slot& slot) : slot_(slot) {}
    bool Ready() override { return slot_->has_value() || slot_.use_count() == 1; }
    bool await_ready() { return Ready(); }
    T await_resume() {
      engine::Wait::await_resume();
      return slot_->value_or(T());
    }

   private:
    const Slot& slot_;
  };

 public:
  auto Taker() const {
    return [slot = slot_](T value) { *slot = std::move(value); };
  }
  // For a callback that only tells that something is over.
  auto Closer() const {
    return [slot = slot_] { slot->emplace(); };
  }

  bool IsGiven() const { return slot_->has_value(); }
  Wait operator co_await() const { return Wait(slot_); }

 private:
  Slot slot_ = std::make_shared<std::optional<T>>();
};

} // namespace engine
