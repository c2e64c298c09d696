#pragma once

#include <vector>

#include "engine/objects/Component.h"

namespace engine {

// The components that have one frame hook, in the order in which they are called: by the stated place of their class,
// then by creation. A component keeps its entry while it lives; only those that run are called.
class FrameHooks {
 public:
  void Add(Component& component) { added_.push_back({OrderOf(component), &component}); }
  void Remove(Component& component);

  // Calls the hook of all that run. Components that are added meanwhile wait for the next call.
  template <void (Component::*Hook)()>
  void Call() {
    Tidy();
    for (const Entry& entry : entries_) {
      Component* component = entry.component;
      if (component && component->running_ && component->started_) component->Run(Hook);
    }
  }

  // Smaller comes first.
  static uint64_t OrderOf(const Component& component);
  // Classes without a stated place have 0; -100 comes before all of them, 100 after.
  static void StatePlace(const ComponentClass& componentClass, int place);

 private:
  struct Entry {
    uint64_t order;
    Component* component; // null where one was removed
    bool operator<(const Entry& other) const { return order < other.order; }
  };
  void Tidy();

  std::vector<Entry> entries_;
  std::vector<Entry> added_;
  bool hasGaps_ = false;
};

} // namespace engine
