/*
 * Holds what layout groups share: it gathers the children that take part, stores what the group
 * wants along each axis, and turns padding and alignment into a starting place.
 */
#include "engine/ui/LayoutGroup.h"

#include "engine/ui/LayoutElement.h"

namespace engine {

LayoutSizes LayoutGroup::SizesAlong(Axis axis) {
  // Brings the stored sizes up to date for outside callers; during a layout it does nothing.
  Layout::Flush();
  return sizes_[axis];
}

void LayoutGroup::FindChildren() {
  children_.clear();
  for (size_t i = 0; i < Object().ChildCount(); i++) {
    SceneObject& child = Object().Child(i);
    if (!child.IsActiveSelf() || child.IsDoomed()) continue;
    auto* element = child.Get<LayoutElement>();
    if (element && element->IsRunning() && element->IgnoresLayout()) continue;
    if (auto* rectangle = child.Get<RectTransform>()) children_.push_back({rectangle, {}});
  }
}

void LayoutGroup::Measure(Axis axis) {
  for (Child& child : children_) child.sizes = Layout::SizesOf(*child.rectangle, axis);
  sizes_[axis] = MeasureChildren(axis);
}

float LayoutGroup::RoomAlong(Axis axis) const {
  return Rectangle().Size()[axis] - padding_.Along(axis);
}

float LayoutGroup::AlignmentAlong(Axis axis) const {
  Vector2 pivot = PivotOf(childAlignment_);
  // Turned over, as the pivot counts from below and places count from the top.
  return axis == AxisX ? pivot.x : 1 - pivot.y;
}

float LayoutGroup::StartAlong(Axis axis, float size) const {
  // With 10 of padding before, a room of 300, a size of 100 and centred alignment: 10 + 200 * 0.5
  // = 110.
  return padding_.Before(axis) + (RoomAlong(axis) - size) * AlignmentAlong(axis);
}

} // namespace engine
