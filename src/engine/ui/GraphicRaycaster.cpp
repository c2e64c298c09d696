/*
 * Finds the graphics of one canvas that lie under a pointer, and keeps the shared list of enabled
 * raycasters. A raycast takes the canvas on its own object, fills in what holds for every hit,
 * then walks the graphics of the sorting canvas and appends one result for each that takes the
 * touch.
 */
#include "engine/ui/GraphicRaycaster.h"

#include <limits>

#include "engine/draw/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectTransform.h"

namespace engine {

std::vector<GraphicRaycaster*> GraphicRaycaster::all_;

void GraphicRaycaster::OnObjectEnabled() {
  all_.push_back(this);
}

void GraphicRaycaster::OnObjectDisabled() {
  std::erase(all_, this);
}

Camera* GraphicRaycaster::EventCamera() const {
  auto* canvas = Get<Canvas>();
  return canvas ? canvas->GetCamera() : nullptr;
}

void GraphicRaycaster::Raycast(const PointerEventData& pointer, std::vector<RaycastResult>& results) {
  auto* canvas = Get<Canvas>();
  if (!canvas || !canvas->IsShown()) return;
  Camera* camera = canvas->GetCamera();
  // Applies only with a camera: a pointer outside the part of the screen it draws to hits nothing
  // here.
  if (camera && !camera->PixelRect().Contains(RectTransform::PixelAt(pointer.position, *camera))) return;

  Canvas& sorting = canvas->Sorting();
  RaycastResult result;
  result.raycaster = this;
  result.cameraDepth = camera ? camera->depth : std::numeric_limits<float>::infinity();
  result.sortingLayer = sorting.sortingLayer;
  result.sortingOrder = sorting.sortingOrder;
  result.distance = camera ? canvas->PlaneDistance() : 0;
  result.canvasSerial = sorting.Serial();
  Ray ray = RectTransform::RayThrough(pointer.position, camera);
  for (size_t i = 0; i < sorting.Graphics().size(); i++) { // a filter may change the list
    Graphic* graphic = sorting.Graphics()[i];
    // The sorting canvas may also list graphics of nested canvases; those are skipped, as their
    // nearest canvas is another one.
    if (!graphic->raycastTarget || graphic->GetCanvas() != canvas) continue;
    if (!graphic->TakesTouch(pointer.position, ray, camera)) continue;
    result.object = &graphic->Object();
    // The index in the list serves as depth, so results are appended with rising depth.
    result.depth = int(i);
    results.push_back(result);
  }
}

} // namespace engine
