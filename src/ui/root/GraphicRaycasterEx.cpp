/*
 * Runs the normal cast unless the safe area rules the pointer out, then in any case puts back the
 * hits of buttons pressed on this canvas.
 */
#include "ui/root/GraphicRaycasterEx.h"

#include "engine/ui/PointerEventData.h"
#include "engine/ui/graphics/MeshGraphic.h"
#include "ui/root/UIUtility.h"
#include "ui/widgets/ButtonEx.h"

void GraphicRaycasterEx::Raycast(const engine::PointerEventData& pointer, std::vector<engine::RaycastResult>& results) {
  if (!enableSafeArea || ignoreSafeArea || UIUtility::safeArea().Contains(pointer.position)) {
    GraphicRaycaster::Raycast(pointer, results);
  }
  DownButtonCast(pointer, results);
}

void GraphicRaycasterEx::DownButtonCast(const engine::PointerEventData& pointer,
                                        std::vector<engine::RaycastResult>& results) {
  constexpr float reach = 4; // pixels that a resting finger may move
  for (const ButtonEx::DownInfo& down : ButtonEx::DownList()) {
    // A press belongs to the raycaster that recorded it; the others skip it.
    if (!down.button || !down.button->targetGraphic || down.pressRaycast.raycaster.Get() != this) continue;
    const engine::SceneObject* target = &down.button->targetGraphic->Object();
    auto hit = std::ranges::find_if(results, [&](const engine::RaycastResult& result) {
      return result.object.Get() == target && result.raycaster.Get() == this;
    });
    // A fresh hit is overwritten in place, so the button is not listed twice. Only a button that
    // the cast missed depends on the distance to the press point.
    if (hit != results.end()) {
      *hit = down.pressRaycast;
    } else if (glm::distance(pointer.position, down.pressPosition) < reach) {
      results.push_back(down.pressRaycast);
    }
  }
}
