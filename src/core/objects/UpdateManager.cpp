#include "core/objects/UpdateManager.h"

#include <algorithm>

#include "engine/base/Hold.h"

void UpdateManager::Remove(IUpdatable* updatable) {
  auto place = std::ranges::find(updateList_, updatable);
  if (place == updateList_.end()) return;
  if (updating_) {
    *place = nullptr;
  } else {
    updateList_.erase(place);
  }
}

void UpdateManager::OnFrame() {
  {
    engine::ScopedValue updating(updating_, true);
    for (size_t i = 0, count = updateList_.size(); i < count; i++) {
      if (!updateList_[i]) continue;
      try {
        updateList_[i]->_Update();
      } catch (...) {
        engine::ReportFailure("update");
      }
    }
  }
  std::erase(updateList_, nullptr);
}
