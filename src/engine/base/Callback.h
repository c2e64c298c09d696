#pragma once

#include <concepts>
#include <memory>
#include <type_traits>
#include <utility>

#include "engine/base/Tracked.h"

namespace engine {

// Whether a tracked thing still stands by what it gave out; dies with the thing and with its EndWork.
class OwnerMark {
 public:
  OwnerMark() = default; // nobody's: always alive
  explicit OwnerMark(const Tracked* owner) : slot_(owner ? owner->Identity() : nullptr), bound_(true) {
    if (slot_) work_ = slot_->work;
  }

  bool Alive() const { return !bound_ || (slot_ && slot_->work == work_); }
  Tracked* Owner() const { return slot_ && slot_->work == work_ ? slot_->object : nullptr; }

 private:
  IdentitySlot* slot_ = nullptr;
  uint32_t work_ = 0;
  bool bound_ = false;
};

template <class Signature>
class Callback;

// An action given to somebody else, bound to the object whose state it settles. When that object is gone,
// calling it does nothing and answers the default value. A failure inside is logged, never passed on.
// Copies share one action; two callbacks are equal when they do.
template <class Result, class... Arguments>
class Callback<Result(Arguments...)> {
 public:
  Callback() = default;
  Callback(std::nullptr_t) {}

  // For functions and lambdas that touch no object of their own.
  template <class Action>
    requires(std::is_invocable_r_v<Result, const Action&, Arguments...> &&
             (std::is_empty_v<Action> || std::is_function_v<std::remove_pointer_t<Action>>))
  Callback(Action action) : Callback(OwnerMark(), std::move(action)) {}

  template <class Action>
    requires std::is_invocable_r_v<Result, Action&, Arguments...>
  Callback(const Tracked* owner, Action action) : Callback(OwnerMark(owner), std::move(action)) {}

  template <class Action>
    requires(std::is_invocable_r_v<Result, Action&, Arguments...> && !std::is_empty_v<Action> &&
             !std::is_function_v<std::remove_pointer_t<Action>> && !std::same_as<Action, Callback>)
  Callback(Action) = delete; // an action that captures names whose state it settles: {this, [this, ...] { ... }}

  template <class Owner, class Base>
    requires std::derived_from<Owner, Base>
  Callback(Owner* owner, Result (Base::*method)(Arguments...))
      : Callback(OwnerMark(owner), [owner, method](Arguments... arguments) -> Result {
          return (owner->*method)(std::forward<Arguments>(arguments)...);
        }) {}

  // True while there is an action and its owner stands.
  explicit operator bool() const { return body_ && body_->owner.Alive(); }
  Tracked* Owner() const { return body_ ? body_->owner.Owner() : nullptr; }

  Result operator()(Arguments... arguments) const {
    if (*this) {
      std::shared_ptr<Body> body = body_; // the action may replace the callback that holds it
      RunningGuard running;
      try {
        return body->Run(std::forward<Arguments>(arguments)...);
      } catch (...) {
        ReportFailure("callback");
      }
    }
    return Result();
  }

  friend bool operator==(const Callback& a, const Callback& b) { return a.body_ == b.body_; }

 private:
  struct Body {
    explicit Body(OwnerMark mark) : owner(mark) {}
    virtual ~Body() = default;
    virtual Result Run(Arguments... arguments) = 0;
    OwnerMark owner;
  };

  template <class Action>
  struct ActionBody final : Body {
    ActionBody(OwnerMark mark, Action given) : Body(mark), action(std::move(given)) {}
    Result Run(Arguments... arguments) override { return action(std::forward<Arguments>(arguments)...); }
    Action action;
  };

  template <class Action>
  Callback(OwnerMark mark, Action action) : body_(std::make_shared<ActionBody<Action>>(mark, std::move(action))) {}

  std::shared_ptr<Body> body_;
};

} // namespace engine
