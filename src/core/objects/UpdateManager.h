#pragma once

#include <vector>

#include "core/objects/ComponentSingleton.h"

// What the update list calls once a frame: components and other tracked things.
class IUpdatable {
 public:
  virtual void _Update() = 0;

 protected:
  ~IUpdatable() = default;
};

// The update list: calls its objects once a frame in the order in which they were added.
// They add themselves when enabled and leave when disabled, as long as there is a list.
class UpdateManager : public ComponentSingleton<UpdateManager> {
 public:
  // Who is added during a pass is called from the next one on; who is added twice is called twice.
  void Add(engine::Ref<IUpdatable> updatable) { updateList_.push_back(updatable); }
  // Takes one place back.
  void Remove(engine::Ref<IUpdatable> updatable);

  void OnFrame() override;

 private:
  std::vector<engine::Ref<IUpdatable>> updateList_; // null where one ended, or left during a pass
  bool updating_ = false;

  COMPONENT(UpdateManager, ComponentSingleton<UpdateManager>)
};
