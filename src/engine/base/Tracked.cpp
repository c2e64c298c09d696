/*
 * Gives tracked things an identity on demand and puts off their destruction while guarded code
 * runs. Retiring raises the slot's generation, which turns existing references null, and returns
 * the slot for reuse. Deletion retires first, then destroys at once or queues the thing until the
 * outermost RunningGuard ends.
 */
#include "engine/base/Tracked.h"

#include <deque>
#include <utility>
#include <vector>

#include "engine/base/Log.h"
#include "engine/tasks/TaskRun.h"

namespace engine {
namespace {

struct IdentitySlots {
  std::deque<IdentitySlot> all;
  std::vector<IdentitySlot*> free;
};

// Never destroyed: references in static objects may look here until the process ends.
IdentitySlots& Slots() {
  static auto* slots = new IdentitySlots;
  return *slots;
}

int runningDepth = 0;
std::vector<Tracked*>& EndedThings() {
  static auto* ended = new std::vector<Tracked*>;
  return *ended;
}

void DestroyNow(Tracked* thing) {
  // Taken before the destructor runs: dynamic_cast needs the living object to find the start of
  // the whole allocation, which may differ from the Tracked pointer.
  void* memory = dynamic_cast<void*>(thing);
  thing->~Tracked();
  ::operator delete(memory);
}

} // namespace

NullReference::NullReference(std::string_view className)
    : std::runtime_error(std::string(className) + ": used, but there is none") {}

Tracked::~Tracked() {
  Retire();
}

IdentitySlot* Tracked::Identity() const {
  if (!identity_ && !retired_) {
    IdentitySlots& slots = Slots();
    if (slots.free.empty()) {
      identity_ = &slots.all.emplace_back();
    } else {
      identity_ = slots.free.back();
      slots.free.pop_back();
    }
    identity_->object = const_cast<Tracked*>(this);
  }
  return identity_;
}

void Tracked::Retire() {
  retired_ = true;
  Renew();
}

void Tracked::Renew() {
  if (identity_) {
    identity_->object = nullptr;
    identity_->generation++;
    identity_->work++;
    // The slot can be reused at once: a reference that noted generation 1 no longer matches 2,
    // whoever gets the slot next.
    Slots().free.push_back(std::exchange(identity_, nullptr));
  }
  EndTasks();
}

void Tracked::EndWork() {
  if (identity_) identity_->work++;
  EndTasks();
}

void Tracked::operator delete(Tracked* thing, std::destroying_delete_t) {
  thing->Retire();
  if (runningDepth > 0) {
    EndedThings().push_back(thing);
  } else {
    DestroyNow(thing);
  }
}

RunningGuard::RunningGuard() {
  runningDepth++;
}

RunningGuard::~RunningGuard() {
  if (runningDepth == 1) {
    // Destructors may end further things; these join the list while it is walked.
    std::vector<Tracked*>& ended = EndedThings();
    for (size_t i = 0; i < ended.size(); i++) DestroyNow(ended[i]);
    ended.clear();
  }
  // Lowered last, so that a delete inside those destructors still finds a depth of 1 and joins the
  // list.
  runningDepth--;
}

bool RunningGuard::Any() {
  return runningDepth > 0;
}

void ReportFailure(const char* where) noexcept {
  try {
    // Rethrows to learn the type, so this must be called from within a catch block.
    throw;
  } catch (const std::exception& error) {
    LogError(where, error.what());
  } catch (...) {
    LogError(where, "failed for an unknown reason");
  }
}

} // namespace engine
