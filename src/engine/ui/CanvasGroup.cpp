/*
 * Combines canvas groups from the topmost object down and tells the canvases when a group changes.
 */
#include "engine/ui/CanvasGroup.h"

#include "engine/math/Scalars.h"
#include "engine/ui/Canvas.h"

namespace engine {

void CanvasGroup::SetAlpha(float alpha) {
  Change(alpha_, Clamp01(alpha));
}

CanvasGroupState CanvasGroup::Below(const CanvasGroupState& above) const {
  if (!IsRunning()) return above;
  CanvasGroupState from = ignoresParentGroups_ ? CanvasGroupState() : above;
  // Alphas multiply, 0.5 in 0.5 giving 0.25, and one group that says no is enough.
  return {from.alpha * alpha_, from.interactable && interactable_, from.blocksRaycasts && blocksRaycasts_};
}

CanvasGroupState CanvasGroup::At(const SceneObject& object) {
  CanvasGroupState above = object.Parent() ? At(*object.Parent()) : CanvasGroupState();
  auto* group = object.Get<CanvasGroup>();
  return group ? group->Below(above) : above;
}

void CanvasGroup::TellChange() {
  // The widgets' alphas are kept with the list of the canvas that sorts them, so that one must
  // list anew.
  if (Canvas* canvas = Canvas::Above(Object())) canvas->Sorting().OnCanvasGroupChanged();
  TellBelow(Object(), &UiComponent::OnCanvasGroupChanged);
}

} // namespace engine
