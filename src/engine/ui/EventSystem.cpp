/*
 * Keeps the enabled event systems in order, gathers what lies under a pointer, and passes the
 * selection from one object to another.
 */
#include "engine/ui/EventSystem.h"

#include "engine/base/Hold.h"
#include "engine/math/StableSort.h"
#include "engine/ui/EventHandlers.h"
#include "engine/ui/GraphicRaycaster.h"

namespace engine {

std::vector<EventSystem*> EventSystem::enabled_;

EventSystem* EventSystem::Current() {
  return enabled_.empty() ? nullptr : enabled_.front();
}

void EventSystem::OnObjectEnabled() {
  enabled_.push_back(this);
}

void EventSystem::OnObjectDisabled() {
  // If it was the first, the next one in the list serves from now on.
  std::erase(enabled_, this);
}

void EventSystem::Raycast(const PointerEventData& pointer, std::vector<RaycastResult>& results) const {
  RunningGuard running; // a filter may destroy a raycaster
  results.clear();
  // Goes over a copy, since a filter may enable or disable raycasters meanwhile.
  for (GraphicRaycaster* raycaster : std::vector(GraphicRaycaster::All())) {
    if (raycaster->IsRunning()) RunCaught("raycaster", [&] { raycaster->Raycast(pointer, results); });
  }
  std::erase_if(results, [](const RaycastResult& result) { return !result; }); // who adds old ones may add gone ones
  StableSort(results, [](const RaycastResult& a, const RaycastResult& b) { return a.IsBefore(b); });
}

void EventSystem::SetSelected(SceneObject* object) {
  if (isSelecting_ || object == selected_.Get()) return;
  ScopedValue selecting(isSelecting_, true);
  SceneObject* before = selected_.Get();
  selected_ = object;
  SendEvent(before, &IDeselectHandler::OnDeselect);
  // Read again through the reference, as OnDeselect may have destroyed the object; SendEvent does
  // nothing with null.
  SendEvent(selected_.Get(), &ISelectHandler::OnSelect);
}

} // namespace engine
