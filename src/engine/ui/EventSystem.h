#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "engine/ui/PointerEventData.h"

namespace engine {

// Knows what pointers are over and which object is selected. The first one that is enabled serves all canvases; an
// InputModule on its object moves it.
class EventSystem : public Component {
 public:
  // Null when none is enabled.
  static EventSystem* Current();

  int pixelDragThreshold = 10; // how far a pressed pointer moves until it drags

  // Everything under the pointer's position, the front first.
  void Raycast(const PointerEventData& pointer, std::vector<RaycastResult>& results) const;

  SceneObject* Selected() const { return selected_.Get(); }
  // Null selects nothing. Ignored while another change is being told.
  void SetSelected(SceneObject* object);

  void OnObjectEnabled() override;
  void OnObjectDisabled() override;

 private:
  static std::vector<EventSystem*> enabled_;

  Ref<SceneObject> selected_;
  bool isSelecting_ = false;

  COMPONENT(EventSystem, Component, pixelDragThreshold)
};

} // namespace engine
