/*
 * Derives a rectangle around the pivot, and the object's position, from the anchors, pivot, size
 * delta and anchored position together with the parent's rectangle. Reading settles it lazily,
 * parents first. Changing a field of a settled one settles it at once, along with the settled ones
 * below it, and only then tells the hooks about new sizes. LocalRect and what builds on it flush
 * the waiting layouts first; the private steps work on the settled state alone.
 */
#include "engine/ui/RectTransform.h"

#include "engine/device/Screen.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"

namespace engine {

// Fields

void RectTransform::Change(Vector2& field, const Vector2& value) {
  if (field == value) return;
  field = value;
  Update();
}

void RectTransform::SetAnchors(const Vector2& min, const Vector2& max) {
  if (min == anchorMin_ && max == anchorMax_) return;
  anchorMin_ = min;
  anchorMax_ = max;
  Update();
}

void RectTransform::SetPivot(const Vector2& share) {
  Change(pivot_, share);
}

void RectTransform::SetSizeDelta(const Vector2& size) {
  Change(sizeDelta_, size);
}

void RectTransform::SetAnchoredPosition(const Vector2& position) {
  Change(anchoredPosition_, position);
}

Vector3 RectTransform::AnchoredPosition3D() const {
  return Vector3(anchoredPosition_, Object().PlacedAt().z);
}

void RectTransform::SetAnchoredPosition3D(const Vector3& position) {
  Object().PlaceAt(Vector3(Vector2(Object().PlacedAt()), position.z));
  SetAnchoredPosition(Vector2(position));
}

void RectTransform::SetOffsetMin(const Vector2& offset) {
  // Moves the lower left corner and leaves the upper right one. With a pivot of 0.5, raising the
  // offset by 10 takes 10 from the size and adds 5 to the position, so OffsetMax changes by 5 - 5
  // = 0.
  Vector2 change = offset - OffsetMin();
  sizeDelta_ -= change;
  anchoredPosition_ += change * (1.0f - pivot_);
  Update();
}

void RectTransform::SetOffsetMax(const Vector2& offset) {
  Vector2 change = offset - OffsetMax();
  sizeDelta_ += change;
  anchoredPosition_ += change * pivot_;
  Update();
}

void RectTransform::SetSize(Axis axis, float size) {
  // The parent's size enters the delta, and it may still wait for its layout.
  Layout::Flush();
  Vector2 delta = sizeDelta_;
  // In a parent 400 wide with anchors at 0.25 and 0.75, a size of 250 needs a delta of 250 - 400 *
  // 0.5 = 50.
  delta[axis] = size - ParentRect().Size()[axis] * (anchorMax_[axis] - anchorMin_[axis]);
  SetSizeDelta(delta);
}

void RectTransform::PlaceFromUpperLeft(Axis axis, float inset, float size) {
  float anchor = axis == AxisX ? 0 : 1;
  // Both anchors go to the left or upper edge, and y grows upwards, so insets from the top are
  // negative. An inset of 10 and a size of 40 with a pivot of 0.5 give 30 along x and -30 along y.
  float position = axis == AxisX ? inset + size * pivot_.x : -inset - size * (1 - pivot_.y);
  if (anchorMin_[axis] == anchor && anchorMax_[axis] == anchor && sizeDelta_[axis] == size &&
      anchoredPosition_[axis] == position) {
    return;
  }
  anchorMin_[axis] = anchorMax_[axis] = anchor;
  sizeDelta_[axis] = size;
  anchoredPosition_[axis] = position;
  Update();
}

// What follows from them

RectTransform* RectTransform::Parent() const {
  SceneObject* parent = Object().Parent();
  return parent ? parent->Get<RectTransform>() : nullptr;
}

template <class Action>
void RectTransform::ForEachChild(Action action) const {
  for (size_t i = 0; i < Object().ChildCount(); i++) {
    if (auto* child = Object().Child(i).Get<RectTransform>()) action(*child);
  }
}

Rect RectTransform::ParentRect() const {
  const RectTransform* parent = Parent();
  return parent ? parent->Settled() : Rect();
}

Vector2 RectTransform::AnchorIn(const Rect& parent) const {
  // The pivot also picks the reference point between the anchors: with anchors 0 and 1 and a pivot
  // of 0.5 it is the middle of the parent.
  return parent.Min() + parent.Size() * (anchorMin_ + (anchorMax_ - anchorMin_) * pivot_);
}

void RectTransform::Settle() const {
  // Settles the parent first, which keeps the rule that nothing settled lies below an unsettled
  // rectangle.
  Rect parent = ParentRect();
  settled_ = true;
  Vector2 size = parent.Size() * (anchorMax_ - anchorMin_) + sizeDelta_;
  // The pivot is the origin: a size of 380 with a pivot of 0.5 reaches from -190 to 190.
  rect_ = Rect::FromMinMax(-size * pivot_, size * (1.0f - pivot_));
  Object().PlaceAt(Vector3(AnchorIn(parent) + anchoredPosition_, Object().PlacedAt().z));
}

const Rect& RectTransform::Settled() const {
  if (!settled_) Settle();
  return rect_;
}

// After a change of its fields. One that nobody has read yet is settled when somebody does.
void RectTransform::Update() {
  if (!settled_) return;
  RunningGuard running; // the hooks may destroy some of these
  // Hooks run only after the whole branch is settled, so none of them meets a mix of old and new
  // sizes.
  std::vector<RectTransform*> changed;
  SettleBelow(changed);
  for (RectTransform* rectangle : changed) rectangle->TellSize();
}

void RectTransform::SettleBelow(std::vector<RectTransform*>& changed) {
  Rect before = rect_;
  Settle();
  // Children depend on the extents around the pivot, not on where the object lies, so a mere move
  // ends here.
  if (rect_ == before) return;
  changed.push_back(this);
  ForEachChild([&](RectTransform& child) {
    if (child.settled_) child.SettleBelow(changed);
  });
}

void RectTransform::Unsettle() {
  // It can stop here because an unsettled rectangle has no settled ones below it.
  if (!settled_) return;
  settled_ = false;
  ForEachChild([](RectTransform& child) { child.Unsettle(); });
}

void RectTransform::TellSize() {
  if (IsRetired() || rect_ == toldRect_) return;
  // Noted before the hooks run: if one of them changes this rectangle again, the inner call tells
  // the newer size and the outer ones find nothing left to tell.
  toldRect_ = rect_;
  Layout::OnResized(*this);
  Object().Tell(&Component::OnRectSizeChanged);
}

const Rect& RectTransform::LocalRect() const {
  Layout::Flush();
  return Settled();
}

std::array<Vector3, 4> RectTransform::LocalCorners() const {
  const Rect& rect = LocalRect();
  Vector2 min = rect.Min(), max = rect.Max();
  return {{{min, 0}, {min.x, max.y, 0}, {max, 0}, {max.x, min.y, 0}}};
}

std::array<Vector3, 4> RectTransform::WorldCorners() const {
  std::array<Vector3, 4> corners = LocalCorners();
  for (Vector3& corner : corners) corner = Object().ToWorld(corner);
  return corners;
}

// Points of the screen

namespace {

// How many pixels of the camera's target are as long as one of the screen.
Vector2 PixelRatio(const Camera& camera) {
  // A target 512 wide on a screen 1024 wide gives 0.5. The lower bound of 1 avoids a division by
  // zero while the screen has no size.
  return camera.target ? camera.Target().Size() / max(Screen::Current().Size(), Vector2(1)) : Vector2(1);
}

} // namespace

Ray RectTransform::RayThrough(const Vector2& screenPoint, const Camera* camera) {
  return camera ? camera->ScreenToRay(PixelAt(screenPoint, *camera)) : Ray{Vector3(screenPoint, 0), Forward};
}

Vector2 RectTransform::PixelAt(const Vector2& screenPoint, const Camera& camera) {
  return screenPoint * PixelRatio(camera);
}

std::optional<Vector2> RectTransform::ScreenToLocal(const Vector2& screenPoint, const Camera* camera) const {
  return Hit(RayThrough(screenPoint, camera));
}

Vector2 RectTransform::LocalToScreen(const Vector2& point, const Camera* camera) const {
  Vector3 inWorld = Object().ToWorld(Vector3(point, 0));
  return camera ? Vector2(camera->WorldToScreen(inWorld)) / PixelRatio(*camera) : Vector2(inWorld);
}

std::optional<Vector2> RectTransform::Hit(const Ray& ray) const {
  const Matrix4& toWorld = Object().LocalToWorld();
  Vector3 right(toWorld[0]), up(toWorld[1]), start = ray.origin - Vector3(toWorld[3]);
  Vector3 normal = cross(right, up);
  float slope = dot(normal, ray.direction), area = dot(normal, normal);
  // Relative to the normal's length, so that the scale of the object doesn't matter. It also
  // catches an object scaled to nothing, where both sides are 0 and the divisions below would
  // fail.
  if (slope * slope <= area * 1e-10f) return std::nullopt;
  Vector3 point = start - ray.direction * (dot(normal, start) / slope);
  // Solves point = a * right + b * up, also when these axes are scaled or skewed. With right (2,
  // 0, 0), up (0, 3, 0) and point (4, 3, 0) the area is 36, and the result is (72, 36) / 36 = (2,
  // 1).
  return Vector2(dot(cross(point, up), normal), dot(cross(right, point), normal)) / area;
}

// Hooks

void RectTransform::ResolvePlacement() {
  Layout::Flush();
  Settled();
}

void RectTransform::OnPlaced() {
  // The reverse of Settle: the position that was set is kept as an offset from the anchors, so
  // that settling again yields the same place.
  anchoredPosition_ = Vector2(Object().PlacedAt()) - AnchorIn(ParentRect());
}

void RectTransform::OnMoved() {
  RectTransform* parent = Parent();
  if (parent_.Get() != parent) {
    // The former parent has lost a child and must be laid out again too; parent_ is the only
    // record of it here.
    if (parent_) Layout::SetDirty(*parent_);
    parent_ = parent;
    Unsettle();
  }
  Layout::SetDirty(*this);
  Canvas::OnReordered();
}

void RectTransform::OnCreated() {
  parent_ = Parent();
  // The first size counts as told, so that creation itself doesn't report a change.
  toldRect_ = Settled();
  ForEachChild([](RectTransform& child) { child.Update(); }); // they may have done without it so far
}

void RectTransform::OnObjectEnabled() {
  Layout::SetDirty(*this);
}

void RectTransform::OnObjectDisabled() {
  Layout::SetDirty(*this);
}

void RectTransform::OnParentChanged() {
  // OnMoved may have left it unsettled with its old extents, and TellSize compares only what is
  // stored.
  Settled();
  TellSize();
  Layout::SetDirty(*this); // the place in the world that it kept counts for nothing in a layout group
}

} // namespace engine
