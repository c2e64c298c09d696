#pragma once

#include "engine/ui/GraphicRaycaster.h"

// Finds what a touch hits on a canvas of the pool. A button that is held keeps its hit while the finger stays on it,
// whatever comes over it meanwhile.
class GraphicRaycasterEx : public engine::GraphicRaycaster {
 public:
  static inline bool enableSafeArea = false; // touches beside the safe area reach nothing
  bool ignoreSafeArea = false;

  void Raycast(const engine::PointerEventData& pointer, std::vector<engine::RaycastResult>& results) override;

  COMPONENT(GraphicRaycasterEx, GraphicRaycaster)

 private:
  void DownButtonCast(const engine::PointerEventData& pointer, std::vector<engine::RaycastResult>& results);
};
