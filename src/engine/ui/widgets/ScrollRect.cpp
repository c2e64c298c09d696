#include "engine/ui/widgets/ScrollRect.h"

#include <cmath>

#include "engine/base/Hold.h"
#include "engine/device/Clock.h"
#include "engine/math/Scalars.h"
#include "engine/objects/MakeTemplate.h"
#include "engine/ui/PointerEventData.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/RectMask.h"
#include "engine/ui/widgets/Scrollbar.h"
#include "engine/ui/widgets/Stretch.h"

namespace engine {

COMPONENT_FIELDS(ScrollRect, viewport, content, horizontal, vertical, movementType, elasticity, inertia,
                 decelerationRate, scrollSensitivity, horizontalScrollbar, verticalScrollbar,
                 horizontalScrollbarVisibility, verticalScrollbarVisibility, horizontalScrollbarSpacing,
                 verticalScrollbarSpacing)

namespace {

constexpr Axis bothAxes[] = {AxisX, AxisY};
constexpr float tolerance = 0.01f; // units

// How far content follows a finger that pulls it past its end: half as far at first, never as far as the view is long.
float Stretched(float pulled, float viewLength) {
  if (viewLength <= 0) return 0;
  return std::copysign(viewLength * (1 - 1 / (std::abs(pulled) * 0.55f / viewLength + 1)), pulled);
}

void HandOver(PointerEventData& pointer, SceneObject& other) {
  pointer.dragged = &other;
  SendEvent(&other, &IInitializePotentialDragHandler::OnInitializePotentialDrag, pointer);
  SendEvent(&other, &IBeginDragHandler::OnBeginDrag, pointer);
}

} // namespace

// Geometry. Content begins at the left and upper edges of the view; where it is smaller, it stays there.

bool ScrollRect::Moves(Axis axis) const {
  return axis == AxisX ? horizontal : vertical;
}

// Not where all of its content is seen.
bool ScrollRect::CanMove(Axis axis) const {
  if (!Moves(axis) || !content) return false;
  return movementType == MovementType::Unrestricted || HiddenLength(axis) > tolerance;
}

ScrollRect* ScrollRect::Around() const {
  return Object().Parent() ? Object().Parent()->GetAbove<ScrollRect>() : nullptr;
}

const RectTransform& ScrollRect::View() const {
  return viewport ? *viewport : Rectangle();
}

Rect ScrollRect::ContentRect() const {
  const Rect& rect = content->LocalRect();
  Vector2 position(content->Object().LocalPosition()), scale(content->Object().LocalScale());
  return Rect::FromMinMax(position + rect.Min() * scale, position + rect.Max() * scale);
}

float ScrollRect::HiddenLength(Axis axis) const {
  return std::max(ContentRect().Size()[axis] - View().Size()[axis], 0.0f);
}

// How far the content stands past one of its ends; moving it back by that puts it right.
float ScrollRect::Overshoot(Axis axis) const {
  Rect inner = ContentRect();
  const Rect& view = View().LocalRect();
  float hidden = HiddenLength(axis);
  float offset = axis == AxisX ? inner.Min().x - view.Min().x : inner.Max().y - view.Max().y;
  return axis == AxisX ? offset - std::clamp(offset, -hidden, 0.0f) : offset - std::clamp(offset, 0.0f, hidden);
}

void ScrollRect::MoveContent(Axis axis, float way) {
  if (way == 0) return;
  Vector2 position = content->AnchoredPosition();
  position[axis] += way;
  content->SetAnchoredPosition(position);
}

Vector2 ScrollRect::NormalizedPosition() const {
  if (!content) return {0, 1};
  Vector2 hidden(HiddenLength(AxisX), HiddenLength(AxisY));
  Vector2 before = View().LocalRect().Min() - ContentRect().Min();
  return {hidden.x > tolerance ? before.x / hidden.x : 0, hidden.y > tolerance ? before.y / hidden.y : 1};
}

void ScrollRect::SetNormalizedPosition(Axis axis, float position) {
  if (content) MoveContent(axis, (NormalizedPosition()[axis] - position) * HiddenLength(axis));
}

// Pointers

// A touch stops it and what is around it. Who catches a list that flies by doesn't mean what is below the finger.
void ScrollRect::OnInitializePotentialDrag(PointerEventData& pointer) {
  constexpr float slow = 100; // units a second
  for (ScrollRect* view = this; view; view = view->Around()) {
    if (length(view->velocity) > slow) pointer.eligibleForClick = false;
    view->StopMovement();
  }
}

void ScrollRect::OnBeginDrag(PointerEventData& pointer) {
  // Who scrolls a list may have touched a row of icons in it: what can't move that way leaves it to what is around it.
  const Vector2 way = abs(pointer.position - pointer.pressPosition);
  const Axis axis = way.x > way.y ? AxisX : AxisY;
  ScrollRect* around = CanMove(axis) ? nullptr : Around();
  if (around && around->IsRunning() && around->Moves(axis)) return HandOver(pointer, around->Object());

  auto point = View().ScreenToLocal(pointer.position, pointer.PressCamera());
  if (!IsRunning() || !content || !point) return;
  draggingPointer_ = pointer.pointerId;
  dragStart_ = *point;
  contentStart_ = lastPosition_ = content->AnchoredPosition();
}

void ScrollRect::OnDrag(PointerEventData& pointer) {
  auto point = View().ScreenToLocal(pointer.position, pointer.PressCamera());
  if (draggingPointer_ != pointer.pointerId || !content || !point) return;
  for (Axis axis : bothAxes) {
    if (!Moves(axis)) continue;
    MoveContent(axis, contentStart_[axis] + (*point - dragStart_)[axis] - content->AnchoredPosition()[axis]);
    float overshoot = movementType == MovementType::Unrestricted ? 0 : Overshoot(axis);
    float allowed = movementType == MovementType::Elastic ? Stretched(overshoot, View().Size()[axis]) : 0;
    MoveContent(axis, allowed - overshoot);
  }
}

void ScrollRect::OnEndDrag(PointerEventData& pointer) {
  if (draggingPointer_ == pointer.pointerId) draggingPointer_.reset();
}

// Most wheels turn in one direction only: it also moves what lies side by side.
void ScrollRect::OnScroll(PointerEventData& pointer) {
  if (!IsRunning() || IsDragging()) return;
  if (!CanMove(AxisX) && !CanMove(AxisY)) {
    if (ScrollRect* around = Around()) around->OnScroll(pointer);
    return;
  }
  Vector2 notches(pointer.scrollDelta.x, -pointer.scrollDelta.y);
  if (!vertical && notches.x == 0) notches.x = notches.y;
  for (Axis axis : bothAxes) {
    if (Moves(axis) && notches[axis] != 0) ScrollBy(axis, notches[axis]);
  }
}

void ScrollRect::ScrollBy(Axis axis, float notches) {
  StopMovement();
  MoveContent(axis, (axis == AxisX ? -notches : notches) * scrollSensitivity);
  if (movementType != MovementType::Unrestricted) MoveContent(axis, -Overshoot(axis));
}

int ScrollRect::WholeNotches(float notches) {
  wheel_ += notches;
  const float whole = std::trunc(wheel_);
  wheel_ -= whole;
  return int(whole);
}

// Movement

void ScrollRect::OnLateFrame() {
  if (!content) return;
  FollowView();
  float time = Clock::Current().UnscaledFrameTime();
  if (IsDragging()) {
    MeasureVelocity(time);
  } else {
    for (Axis axis : bothAxes) {
      if (Moves(axis)) Glide(axis, time);
    }
  }
  UpdateBars();
  TellChange();
}

bool ScrollRect::IsViewResized() const {
  return View().Size() != viewSize_;
}

void ScrollRect::FollowView() {
  if (content->AnchoredPosition() != place_) chosenPlace_ = content->AnchoredPosition();
  if (IsViewResized()) OnViewResized();
  viewSize_ = View().Size();
  place_ = content->AnchoredPosition();
}

void ScrollRect::OnViewResized() {
  if (IsDragging()) return;
  content->SetAnchoredPosition(chosenPlace_);
  if (movementType == MovementType::Unrestricted) return;
  for (Axis axis : bothAxes) {
    if (Moves(axis)) MoveContent(axis, -Overshoot(axis));
  }
}

// Of the last tenth of a second or so: the very end of a throw is often slow.
void ScrollRect::MeasureVelocity(float time) {
  if (time <= 0) return;
  Vector2 position = content->AnchoredPosition();
  Vector2 now = inertia ? (position - lastPosition_) / time : Vector2(0);
  velocity = Lerp(velocity, now, time * 10);
  lastPosition_ = position;
}

void ScrollRect::Glide(Axis axis, float time) {
  constexpr float still = 1; // units a second
  float overshoot = movementType == MovementType::Unrestricted ? 0 : Overshoot(axis);
  if (std::abs(overshoot) > tolerance) return SpringBack(axis, overshoot, time);
  if (velocity[axis] == 0) return;

  velocity[axis] *= inertia ? std::pow(decelerationRate, time) : 0;
  if (std::abs(velocity[axis]) < still) velocity[axis] = 0;
  MoveContent(axis, velocity[axis] * time);
  overshoot = movementType == MovementType::Clamped ? Overshoot(axis) : 0;
  if (overshoot == 0) return;
  MoveContent(axis, -overshoot);
  velocity[axis] = 0;
}

// A spring that just doesn't swing, whatever the length of the frames.
void ScrollRect::SpringBack(Axis axis, float overshoot, float time) {
  float strength = 2 / std::max(elasticity, 0.001f);
  float rest = 0, pull = velocity[axis] + strength * overshoot;
  if (movementType == MovementType::Elastic) {
    float left = std::exp(-strength * time);
    rest = (overshoot + pull * time) * left;
    velocity[axis] = (velocity[axis] - strength * pull * time) * left;
  }
  constexpr float near = 0.1f;
  if (std::abs(rest) < near) rest = velocity[axis] = 0;
  MoveContent(axis, rest - overshoot);
}

void ScrollRect::TellChange() {
  Arrangement now{content->AnchoredPosition(), ContentRect(), View().LocalRect()};
  if (now == told_) return;
  told_ = now;
  onValueChanged.Emit(NormalizedPosition());
}

void ScrollRect::OnObjectDisabled() {
  draggingPointer_.reset();
  StopMovement();
}

// Scroll bars

Scrollbar* ScrollRect::BarOf(Axis axis) const {
  return axis == AxisX ? horizontalScrollbar.Get() : verticalScrollbar.Get();
}

ScrollbarVisibility ScrollRect::VisibilityOf(Axis axis) const {
  return axis == AxisX ? horizontalScrollbarVisibility : verticalScrollbarVisibility;
}

void ScrollRect::Connect(Axis axis) {
  Bar& bar = bars_[axis];
  if (bar.connected.Get() == BarOf(axis)) return;
  bar.connected = BarOf(axis);
  bar.news = {};
  if (!bar.connected) return;
  bar.news = bar.connected->onValueChanged.Connect({this, [this, axis](float value) {
                                                      if (isUpdatingBars_) return;
                                                      velocity[axis] = 0;
                                                      SetNormalizedPosition(axis, value);
                                                    }});
}

void ScrollRect::UpdateBars() {
  ScopedValue updating(isUpdatingBars_, true);
  ShowBars();
  for (Axis axis : bothAxes) {
    Connect(axis);
    Scrollbar* bar = BarOf(axis);
    if (!bar) continue;
    float length = ContentRect().Size()[axis], seen = View().Size()[axis];
    // Past its end the content is seen less: the handle shrinks against the edge.
    bar->SetSize(length > 0 ? (seen - std::abs(Overshoot(axis))) / length : 1);
    bar->SetValue(NormalizedPosition()[axis]);
  }
}

// What a bar takes of the other axis when it is shown beside the viewport.
float ScrollRect::RoomForBar(Axis axis) const {
  Scrollbar* bar = BarOf(axis);
  if (!bar || VisibilityOf(axis) != ScrollbarVisibility::AutoHideAndExpandViewport) return 0;
  return bar->Rectangle().Size()[1 - axis] + (axis == AxisX ? horizontalScrollbarSpacing : verticalScrollbarSpacing);
}

void ScrollRect::ShowBars() {
  float across = RoomForBar(AxisX), along = RoomForBar(AxisY);
  bool isExpanding = viewport && across + along > 0;
  Vector2 inner = ContentRect().Size(), room = isExpanding ? Rectangle().Size() : View().Size();
  // A bar takes room, for the lack of which the other one may be needed too.
  bool needsVertical = inner.y > room.y + tolerance;
  bool needsHorizontal = inner.x > room.x - (needsVertical ? along : 0) + tolerance;
  needsVertical = inner.y > room.y - (needsHorizontal ? across : 0) + tolerance;

  for (Axis axis : bothAxes) {
    bool isNeeded = axis == AxisX ? needsHorizontal : needsVertical;
    Scrollbar* bar = BarOf(axis);
    if (bar && VisibilityOf(axis) != ScrollbarVisibility::Permanent) bar->Object().SetActive(isNeeded);
  }
  if (isExpanding) Stretch(*viewport, {0, needsHorizontal ? across : 0, needsVertical ? along : 0, 0});
}

// A view of 300 units with bars that come when they are needed.
void ScrollRect::Needs(TemplateNeeds&) {
  Rectangle().SetSizeDelta({300, 300});
  Stretch(*viewport);
  viewport->Object().Add<RectMask>();
  viewport->Object().Add<Graphic>(); // takes touches between the things on the content
  content->Object().SetParent(&viewport->Object(), KeepPlacement::Local);
  content->SetAnchors({0, 1}, {0, 1});
  content->SetPivot({0, 1});
  content->SetSizeDelta({300, 300});

  constexpr float width = 12;
  RectTransform& lower = horizontalScrollbar->Rectangle();
  lower.SetAnchors({0, 0}, {1, 0});
  lower.SetPivot({0.5f, 0});
  lower.SetSizeDelta({-width, width});
  lower.SetAnchoredPosition({-width / 2, 0});
  RectTransform& right = verticalScrollbar->Rectangle();
  right.SetAnchors({1, 0}, {1, 1});
  right.SetPivot({1, 0.5f});
  right.SetSizeDelta({width, -width});
  right.SetAnchoredPosition({0, width / 2});
  verticalScrollbar->SetDirection(TrackDirection::BottomToTop);
  horizontalScrollbarVisibility = verticalScrollbarVisibility = ScrollbarVisibility::AutoHideAndExpandViewport;
}

} // namespace engine
