/*
 * Calls the listed objects in order and drops the emptied places after the pass.
 */
#include "core/objects/UpdateManager.h"

#include <algorithm>

#include "engine/base/Hold.h"

void UpdateManager::Remove(engine::Ref<IUpdatable> updatable) {
  if (!updatable) return;
  auto place = std::ranges::find(updateList_, updatable);
  if (place == updateList_.end()) return;
  // Erasing during a pass would shift the later objects down, and the loop would skip one.
  if (updating_) {
    *place = nullptr;
  } else {
    updateList_.erase(place);
  }
}

void UpdateManager::OnFrame() {
  {
    engine::ScopedValue updating(updating_, true);
    // An index stays valid when an Add reallocates the vector; an iterator wouldn't.
    for (size_t i = 0, count = updateList_.size(); i < count; i++) {
      IUpdatable* updatable = updateList_[i].Get();
      if (!updatable) continue;
      try {
        updatable->_Update();
      } catch (...) {
        engine::ReportFailure("update");
      }
    }
  }
  std::erase(updateList_, nullptr);
}
