#pragma once

#include <memory>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/base/Callback.h"

namespace engine {

// Holds one place at a signal; gives it back when it ends.
class Connection {
 public:
  Connection() = default;
  Connection(Connection&&) = default;
  Connection& operator=(Connection&& other) noexcept {
    Disconnect();
    connected_ = std::move(other.connected_);
    return *this;
  }
  ~Connection() { Disconnect(); }

  void Disconnect() {
    if (connected_) *connected_ = false;
    connected_.reset();
  }

 private:
  template <class>
  friend class Signal;
  explicit Connection(std::shared_ptr<bool> connected) : connected_(std::move(connected)) {}

  std::shared_ptr<bool> connected_;
};

template <class Signature>
class Signal;

// Tells its listeners in the order in which they connected. Who connects during an emission is not told of it,
// who disconnects or ends during it is told no more.
template <class Result, class... Arguments>
class Signal<Result(Arguments...)> {
 public:
  Signal() = default;
  Signal(const Signal&) = delete;
  Signal& operator=(const Signal&) = delete;

  [[nodiscard]] Connection Connect(Callback<Result(Arguments...)> listener) {
    if (listeners_.size() == listeners_.capacity()) Tidy(); // a signal that is never emitted must not grow
    auto connected = std::make_shared<bool>(true);
    listeners_.push_back({std::move(listener), connected});
    return Connection(std::move(connected));
  }

  void DisconnectAll() {
    for (Listener& listener : listeners_) *listener.connected = false;
    Tidy();
  }

  // Gives the answers of all listeners where these answer something.
  auto Emit(Arguments... arguments) {
    if constexpr (std::is_void_v<Result>) {
      Walk([&](const auto& listener) { listener(arguments...); });
    } else {
      std::vector<Result> answers;
      Walk([&](const auto& listener) { answers.push_back(listener(arguments...)); });
      return answers;
    }
  }

 private:
  struct Listener {
    Callback<Result(Arguments...)> callback;
    std::shared_ptr<bool> connected;
    bool Listens() const { return *connected && callback; }
  };

  template <class Tell>
  void Walk(Tell tell) {
    RunningGuard running; // a listener may end the signal's owner
    emitting_++;
    for (size_t i = 0, count = listeners_.size(); i < count; i++) {
      if (!listeners_[i].Listens()) continue;
      auto callback = listeners_[i].callback; // the list may grow meanwhile
      tell(callback);
    }
    emitting_--;
    Tidy();
  }

  void Tidy() {
    if (emitting_ == 0) std::erase_if(listeners_, [](const Listener& listener) { return !listener.Listens(); });
  }

  std::vector<Listener> listeners_;
  int emitting_ = 0;
};

} // namespace engine
