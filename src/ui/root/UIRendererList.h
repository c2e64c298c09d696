#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"

// Renderers and canvases whose layer follows the effect blocker: what lies below it is drawn by the effect camera.
class UIRendererList {
 public:
  // How many were added or removed; 0 while there is no effect screen.
  int Add(engine::Component* component);
  int Remove(engine::Component* component);
  void Cleanup(); // drops those that are gone
  int count() const { return int(renderers_.size()); }

 private:
  std::vector<engine::Ref<engine::Component>> renderers_;
};
