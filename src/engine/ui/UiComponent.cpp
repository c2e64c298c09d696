/*
 * Gives components their rectangle on demand and passes hooks down a branch of objects.
 */
#include "engine/ui/UiComponent.h"

#include "engine/ui/Layout.h"

namespace engine {

RectTransform& UiComponent::Rectangle() const {
  if (!rectangle_) rectangle_ = &Object().GetOrAdd<RectTransform>();
  return *rectangle_;
}

void UiComponent::SetLayoutDirty() {
  // Unlike Rectangle(), this doesn't add a rectangle to an object without one.
  if (auto* rectangle = Get<RectTransform>()) Layout::SetDirty(*rectangle);
}

void UiComponent::TellBelow(const SceneObject& object, void (UiComponent::*hook)()) {
  RunningGuard running; // a hook may destroy others
  for (UiComponent* component : object.GetAllBelow<UiComponent>()) {
    // Checked right before each call, as an earlier hook may have stopped this component.
    if (component->IsRunning()) RunCaught(component->MyClass().name, [&] { (component->*hook)(); });
  }
}

} // namespace engine
