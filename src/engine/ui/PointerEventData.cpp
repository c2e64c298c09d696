/*
 * Ranks what a pointer met by nearness and finds the camera through which a press was seen.
 */
#include "engine/ui/PointerEventData.h"

#include <tuple>

#include "engine/ui/GraphicRaycaster.h"

namespace engine {

bool RaycastResult::IsBefore(const RaycastResult& other) const {
  auto nearness = [](const RaycastResult& result) {
    // Compared from left to right: distance, negated because less is nearer, counts only when
    // depth and sorting are equal.
    return std::tuple(result.cameraDepth, result.sortingLayer, result.sortingOrder, -result.distance,
                      result.canvasSerial, result.depth);
  };
  return nearness(*this) > nearness(other);
}

Camera* PointerEventData::PressCamera() const {
  return pressRaycast.raycaster ? pressRaycast.raycaster->EventCamera() : nullptr;
}

} // namespace engine
