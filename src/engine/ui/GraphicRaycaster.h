#pragma once

#include <vector>

#include "engine/ui/PointerEventData.h"
#include "engine/ui/UiComponent.h"

namespace engine {

class Canvas;

// Lets the widgets of the canvas on its object take touches; those of canvases below have their own.
class GraphicRaycaster : public UiComponent {
 public:
  // Adds the widgets that the pointer is over. Who overrides it may replace results and add others.
  virtual void Raycast(const PointerEventData& pointer, std::vector<RaycastResult>& results);
  Camera* EventCamera() const;

  // All that are enabled.
  static const std::vector<GraphicRaycaster*>& All() { return all_; }

  void OnObjectEnabled() override;
  void OnObjectDisabled() override;

 private:
  static std::vector<GraphicRaycaster*> all_;

  COMPONENT(GraphicRaycaster, UiComponent)
};

} // namespace engine
