/*
 * Turns presses and drags into places along a track, whichever of four ways it runs, and hands
 * them to the derived widget's MoveHandle. TakeHold notes how far from the middle of the handle
 * the press was, and each move takes that distance off, so that the handle doesn't jump. For
 * drawing, Spread goes the other way, from places to anchors.
 */
#include "engine/ui/widgets/TrackWidget.h"

#include "engine/math/Scalars.h"
#include "engine/ui/PointerEventData.h"
#include "engine/ui/RectTransform.h"

namespace engine {

COMPONENT_FIELDS(TrackWidget, handleRect, direction_)

// Places

void TrackWidget::SetDirection(TrackDirection direction) {
  Axis before = TrackAxis();
  direction_ = direction;
  // Two directions on the same axis differ only by IsReversed, so the parts keep their shape.
  if (TrackAxis() != before) Turn();
  ShowValue();
}

void TrackWidget::Turn() {
  Turn(handleRect.Get());
}

void TrackWidget::Turn(RectTransform* part) {
  if (!part) return;
  auto turned = [](const Vector2& vector) { return Vector2(vector.y, vector.x); };
  part->SetAnchors(turned(part->AnchorMin()), turned(part->AnchorMax()));
  part->SetSizeDelta(turned(part->SizeDelta()));
  part->SetAnchoredPosition(turned(part->AnchoredPosition()));
}

Axis TrackWidget::TrackAxis() const {
  return direction_ == TrackDirection::LeftToRight || direction_ == TrackDirection::RightToLeft ? AxisX : AxisY;
}

bool TrackWidget::IsReversed() const {
  return direction_ == TrackDirection::RightToLeft || direction_ == TrackDirection::TopToBottom;
}

RectTransform& TrackWidget::Track() const {
  RectTransform* parent = handleRect ? handleRect->Parent() : nullptr;
  return parent ? *parent : Rectangle();
}

void TrackWidget::Spread(RectTransform* part, float from, float to) const {
  if (!part) return;
  Vector2 min = part->AnchorMin(), max = part->AnchorMax();
  // Reversed, the ends are mirrored and change roles, which keeps min below max: 0.2 to 0.5
  // becomes 0.5 to 0.8.
  min[TrackAxis()] = IsReversed() ? 1 - to : from;
  max[TrackAxis()] = IsReversed() ? 1 - from : to;
  part->SetAnchors(min, max);
}

float TrackWidget::PlaceAt(const Vector2& screenPoint, const PointerEventData& pointer) const {
  const RectTransform& track = Track();
  Axis axis = TrackAxis();
  const Rect& rect = track.LocalRect();
  auto point = track.ScreenToLocal(screenPoint, pointer.PressCamera());
  // With no point on the track, or no length to divide by, the place of the handle stands in.
  if (!point || rect.Size()[axis] <= 0) return HandlePlace();
  // On a track from -80 to 80 a point at 40 gives 120 / 160 = 0.75, or 0.25 when reversed.
  float place = ((*point)[axis] - rect.Min()[axis]) / rect.Size()[axis];
  return IsReversed() ? 1 - place : place;
}

// Events

void TrackWidget::TakeHold(const PointerEventData& pointer) {
  heldAt_ = 0;
  if (!handleRect) return;
  auto point = handleRect->ScreenToLocal(pointer.pressPosition, pointer.PressCamera());
  if (point && handleRect->LocalRect().Contains(*point)) {
    // With the middle at 0.5 and the press at 0.53 this holds 0.03, so the first move asks for 0.5
    // again.
    heldAt_ = PlaceAt(pointer.pressPosition, pointer) - HandlePlace();
  }
}

void TrackWidget::OnPointerDown(PointerEventData& pointer) {
  Selectable::OnPointerDown(pointer);
  if (!MayMove()) return;
  TakeHold(pointer);
  MoveHandle(PlaceAt(pointer.position, pointer) - heldAt_);
}

void TrackWidget::OnInitializePotentialDrag(PointerEventData& pointer) {
  pointer.useDragThreshold = false;
}

void TrackWidget::OnBeginDrag(PointerEventData& pointer) {
  // The press may have moved the handle, so the distance is measured anew from where it is now.
  if (MayMove()) TakeHold(pointer);
}

void TrackWidget::OnDrag(PointerEventData& pointer) {
  if (MayMove()) MoveHandle(PlaceAt(pointer.position, pointer) - heldAt_);
}

void TrackWidget::OnObjectEnabled() {
  Selectable::OnObjectEnabled();
  ShowValue();
}

} // namespace engine
