#pragma once

#include <cstdint>
#include <new>
#include <stdexcept>
#include <string_view>

namespace engine {

template <class T>
class Task;
class TaskHandle;
class TaskRun;
class Tracked;

// Thrown when a Ref is used whose object is gone or was never there.
struct NullReference : std::runtime_error {
  NullReference() : std::runtime_error("a reference was used whose object is gone") {}
  explicit NullReference(std::string_view className);
};

// The root of what can be asked for its classes and interfaces at run time.
class Polymorphic {
 public:
  virtual ~Polymorphic() = default;
};

// Where references and callbacks look whether a tracked thing still lives. Slots are used again and never freed.
struct IdentitySlot {
  Tracked* object = nullptr;
  uint32_t generation = 1; // counts up when the object is gone: references then read null
  uint32_t work = 1;       // counts up when the object ends what it started: callbacks then fall silent
};

// The base of every class that others refer to, that starts tasks or gives out callbacks.
// All of these end with it. Deleted while one of its functions may be running, it is retired at once,
// but its destructor and its memory wait until that function, and with it the frame, has ended.
class Tracked : public Polymorphic {
 public:
  Tracked() = default;
  Tracked(const Tracked&) : Tracked() {}
  Tracked& operator=(const Tracked&) { return *this; }
  ~Tracked() override;

  // Runs the task to its first wait; from the next frame on it advances once a frame.
  // A task that ends within this call gives an empty handle.
  TaskHandle StartTask(Task<void> task);
  void EndTasks();
  // Ends its tasks and silences the callbacks that it gave out; it lives on and may start new ones.
  void EndWork();

  // Where references to it look; null once it is retired.
  IdentitySlot* Identity() const;
  // From here on it counts as gone for everybody who refers to it.
  void Retire();
  bool IsRetired() const { return retired_; }
  // The same for a pooled thing that goes on under a new identity: nobody mistakes its next user for the last.
  void Renew();

  static void operator delete(Tracked* thing, std::destroying_delete_t);

 private:
  friend class TaskRun;

  mutable IdentitySlot* identity_ = nullptr;
  TaskRun* tasks_ = nullptr;
  bool retired_ = false;
};

// Stands on the stack while functions of tracked things may run: hooks, callbacks, tasks, a whole frame.
// What was deleted meanwhile is destroyed when the outermost one ends.
class RunningGuard {
 public:
  RunningGuard();
  ~RunningGuard();
  RunningGuard(const RunningGuard&) = delete;
  RunningGuard& operator=(const RunningGuard&) = delete;

  static bool Any();
};

// Logs the exception being handled; the game goes on.
void ReportFailure(const char* where) noexcept;

} // namespace engine
