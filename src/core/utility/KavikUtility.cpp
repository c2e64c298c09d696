#include "core/utility/KavikUtility.h"

#include "engine/draw/Renderer.h"
#include "engine/objects/SceneObject.h"

namespace Kavik::Utility {

void SetSortingOrder(const engine::SceneObject& root, int sortingOrder) {
  for (auto* renderer : root.GetAllBelow<engine::Renderer>(true)) renderer->sortingOrder = sortingOrder;
}

} // namespace Kavik::Utility
