#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"

class UISystemManager;

// Renderers and canvases whose layer follows the effect blocker: what lies below it is drawn by the effect camera.
class UIRendererList {
 public:
  explicit UIRendererList(const UISystemManager& manager) : manager_(manager) {}

  // How many were added or removed; 0 while there is no effect screen, and for anything else.
  int Add(engine::Component* component);
  int Add(engine::SceneObject& root, bool include_inactive); // all renderers on it and below it
  int Remove(engine::Component* component);
  int Remove(engine::SceneObject& root, bool include_inactive);

  void UpdateRenderers(); // puts all on their layers
  void Cleanup();         // drops those that are gone
  int count() const { return int(renderers_.size()); }

 private:
  void SetLayer(engine::Component& component) const;

  const UISystemManager& manager_;
  std::vector<engine::Ref<engine::Component>> renderers_;
};
