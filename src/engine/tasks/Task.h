#pragma once

#include <coroutine>
#include <exception>
#include <optional>
#include <string_view>
#include <type_traits>
#include <utility>

#include "engine/base/Callback.h"
#include "engine/base/Ref.h"

// Tasks are coroutines that advance once a frame.
//
//   Task<int> Page::CountUp(int to) {
//     for (int i = 0; i < to; i++) co_await NextFrame();
//     co_return to;
//   }
//
// A task is a named function whose arguments are values or tracked objects: nothing else outlives the first wait.
// It is inert until StartTask starts it or another task awaits it. One that is a member of a tracked object
// ends with that object, whoever runs it; who awaits it then gets NullReference.
// Ending a task destroys its locals: what must be given back is a local with a destructor.
namespace engine {

class TaskPromise;

// What a suspended task waits for; lives inside the task's own frame.
class Wait {
 public:
  enum class Phase : uint8_t { Tasks, EndOfFrame };

  explicit Wait(Phase phase = Phase::Tasks) : phase(phase) {}
  // Asked once a frame, in its phase, until it answers true. What it throws goes to the task that waits.
  virtual bool Ready() { return true; }

  bool await_ready() { return false; }
  void await_suspend(std::coroutine_handle<>);
  void await_resume();

  const Phase phase;

 protected:
  ~Wait() = default;
};

class TaskPromise {
 public:
  std::suspend_always initial_suspend() noexcept { return {}; }
  void unhandled_exception() { error = std::current_exception(); }

  struct FinalWait {
    bool await_ready() noexcept { return false; }
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> task) noexcept {
      task.promise().Finish();
    }
    void await_resume() noexcept {}
  };
  FinalWait final_suspend() noexcept { return {}; }

  // False once the object whose member this task is has gone.
  bool ObjectLives() const { return !isMember_ || object_; }

  void Finish() noexcept;
  // Makes the current run go on with this task; the awaiting one goes on when it has ended.
  void Enter(TaskPromise& awaitedBy);

  std::coroutine_handle<> self;
  TaskPromise* awaiter = nullptr;
  std::exception_ptr error;

 protected:
  TaskPromise() = default;
  explicit TaskPromise(const Tracked* object) : object_(const_cast<Tracked*>(object)), isMember_(object != nullptr) {}

 private:
  Ref<Tracked> object_;
  bool isMember_ = false;
};

template <class T>
class TaskResult : public TaskPromise {
 public:
  using TaskPromise::TaskPromise;
  template <class U>
  void return_value(U&& result) {
    value.emplace(std::forward<U>(result));
  }
  T Take() { return std::move(*value); }

 private:
  std::optional<T> value;
};

template <>
class TaskResult<void> : public TaskPromise {
 public:
  using TaskPromise::TaskPromise;
  void return_void() {}
  void Take() {}
};

template <class T = void>
class [[nodiscard]] Task {
 public:
  class promise_type : public TaskResult<T> {
   public:
    promise_type() { this->self = Handle::from_promise(*this); }
    template <class First, class... Rest>
    explicit promise_type(First& first, Rest&...) : TaskResult<T>(OwnerOf(first)) {
      this->self = Handle::from_promise(*this);
    }
    Task get_return_object() { return Task(Handle::from_promise(*this)); }

   private:
    template <class First>
    static const Tracked* OwnerOf(First& first) {
      if constexpr (std::is_base_of_v<Tracked, First>) {
        return &first;
      } else {
        return nullptr;
      }
    }
  };

  Task() = default;
  Task(Task&& other) noexcept : handle_(std::exchange(other.handle_, nullptr)) {}
  Task& operator=(Task&& other) noexcept {
    std::swap(handle_, other.handle_);
    return *this;
  }
  ~Task() {
    if (handle_) handle_.destroy();
  }

  explicit operator bool() const { return handle_ != nullptr; }

  // Awaiting runs it inside the step of the task that awaits it. An empty task is over at once.
  bool await_ready() const { return !handle_; }
  template <class Promise>
  void await_suspend(std::coroutine_handle<Promise> awaiter) {
    handle_.promise().Enter(awaiter.promise());
  }
  T await_resume() {
    if constexpr (!std::is_void_v<T>) {
      if (!handle_) return T();
    } else {
      if (!handle_) return;
    }
    if (handle_.promise().error) std::rethrow_exception(handle_.promise().error);
    return handle_.promise().Take();
  }

 private:
  friend class TaskRun;
  using Handle = std::coroutine_handle<promise_type>;
  explicit Task(Handle handle) : handle_(handle) {}

  Handle handle_;
};

// A started task, for whoever wants to stop it or to wait for its end. Empty for one that ended at its start.
class TaskHandle {
 public:
  TaskHandle() = default;
  explicit TaskHandle(TaskRun* run);

  bool IsRunning() const;
  explicit operator bool() const { return IsRunning(); }
  // A task that stops itself first runs on to its next wait.
  void Stop();

 private:
  Ref<TaskRun> run_;
};

// co_await NextFrame();
class NextFrame final : public Wait {};

// co_await EndOfFrame(): after everything has been drawn.
class EndOfFrame final : public Wait {
 public:
  EndOfFrame() : Wait(Phase::EndOfFrame) {}
};

// co_await Until([this] { return loaded_; }): asked now, then once a frame.
template <class Condition>
class Until final : public Wait {
 public:
  explicit Until(Condition condition) : condition_(std::move(condition)) {}
  bool Ready() override { return condition_(); }
  bool await_ready() { return condition_(); }

 private:
  Condition condition_;
};

// co_await Ended(handle): until another started task has ended.
class Ended final : public Wait {
 public:
  explicit Ended(TaskHandle task) : task_(task) {}
  bool Ready() override { return !task_.IsRunning(); }
  bool await_ready() { return Ready(); }

 private:
  TaskHandle task_;
};

// co_await Seconds(0.5): game time, which stands still while the game is paused.
class Seconds final : public Wait {
 public:
  explicit Seconds(double seconds);
  bool Ready() override;

 private:
  double end_;
};

// co_await UnscaledSeconds(0.1): the same whatever the time scale.
class UnscaledSeconds final : public Wait {
 public:
  explicit UnscaledSeconds(double seconds);
  bool Ready() override;

 private:
  double end_;
};

} // namespace engine

// Refuses tasks whose arguments may be gone after the first wait: references, views and the captures of a lambda.
template <class T, class... Arguments>
struct std::coroutine_traits<engine::Task<T>, Arguments...> {
  template <class Argument>
  static constexpr bool Lasts =
      std::is_reference_v<Argument> ? std::is_base_of_v<engine::Tracked, std::remove_cvref_t<Argument>>
                                    : !std::is_same_v<std::remove_cv_t<Argument>, std::string_view>;
  static_assert((Lasts<Arguments> && ...),
                "a task is a named function; its arguments are values or tracked objects, no references or views");
  using promise_type = typename engine::Task<T>::promise_type;
};
