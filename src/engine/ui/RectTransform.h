#pragma once

#include <array>
#include <optional>
#include <vector>

#include "engine/math/Rect.h"
#include "engine/objects/SceneObject.h"

namespace engine {

class Camera;
struct Ray;

// The directions of a rectangle; they index its vectors.
enum Axis : int { AxisX, AxisY };

// Gives its object a size and places it within the rectangle of its parent object. The anchors are two points in the
// parent's rectangle, as shares of its size; where they lie apart, the rectangle grows with its parent. The pivot, a
// share of the own size, is the object's origin. All objects of a canvas have one.
class RectTransform final : public Component, public PlacementRule {
 public:
  const Vector2& AnchorMin() const { return anchorMin_; }
  const Vector2& AnchorMax() const { return anchorMax_; }
  const Vector2& Pivot() const { return pivot_; }
  const Vector2& SizeDelta() const { return sizeDelta_; }               // how much larger than the space between them
  const Vector2& AnchoredPosition() const { return anchoredPosition_; } // of the pivot, from its place between them
  void SetAnchorMin(const Vector2& share) { SetAnchors(share, anchorMax_); }
  void SetAnchorMax(const Vector2& share) { SetAnchors(anchorMin_, share); }
  void SetAnchors(const Vector2& min, const Vector2& max);
  void SetPivot(const Vector2& share);
  void SetSizeDelta(const Vector2& size);
  void SetAnchoredPosition(const Vector2& position);
  Vector3 AnchoredPosition3D() const;
  void SetAnchoredPosition3D(const Vector3& position);

  // How far the lower left corner lies from the lower anchor, and the upper right one from the upper anchor.
  Vector2 OffsetMin() const { return anchoredPosition_ - sizeDelta_ * pivot_; }
  Vector2 OffsetMax() const { return anchoredPosition_ + sizeDelta_ * (1.0f - pivot_); }
  void SetOffsetMin(const Vector2& offset);
  void SetOffsetMax(const Vector2& offset);

  // Where it lies around its pivot. Like all that follows it is up to date: what waits for its layout is laid out.
  const Rect& LocalRect() const;
  Vector2 Size() const { return LocalRect().Size(); }
  // Keeps the anchors.
  void SetSize(Axis axis, float size);
  // From the lower left one clockwise.
  std::array<Vector3, 4> LocalCorners() const;
  std::array<Vector3, 4> WorldCorners() const;

  // Places and sizes it along one axis, measured from the left or the upper edge of its parent. For layouts.
  void PlaceFromUpperLeft(Axis axis, float inset, float size);

  // Where a point of the screen lies on the rectangle's plane, seen by that camera; nothing when it sees the plane's
  // edge. Without a camera the screen's pixels are the world's units.
  std::optional<Vector2> ScreenToLocal(const Vector2& screenPoint, const Camera* camera) const;
  Vector2 LocalToScreen(const Vector2& point, const Camera* camera) const;
  std::optional<Vector2> Hit(const Ray& ray) const;
  static Ray RayThrough(const Vector2& screenPoint, const Camera* camera);
  // The camera's own pixel there: what draws into a texture is taken to be shown all over the screen.
  static Vector2 PixelAt(const Vector2& screenPoint, const Camera& camera);

  RectTransform* Parent() const;

  void ResolvePlacement() override;
  void OnPlaced() override;
  void OnMoved() override;
  void OnCreated() override;
  void OnObjectEnabled() override;
  void OnObjectDisabled() override;
  void OnParentChanged() override;

 private:
  void Change(Vector2& field, const Vector2& value);
  void Update();
  void Settle() const;
  const Rect& Settled() const;
  Rect ParentRect() const;
  Vector2 AnchorIn(const Rect& parent) const;
  void SettleBelow(std::vector<RectTransform*>& changed);
  void Unsettle();
  void TellSize();
  template <class Action>
  void ForEachChild(Action action) const;

  Vector2 anchorMin_{0.5f, 0.5f};
  Vector2 anchorMax_{0.5f, 0.5f};
  Vector2 pivot_{0.5f, 0.5f};
  Vector2 sizeDelta_{100, 100};
  Vector2 anchoredPosition_{0, 0};

  // What follows from these and the parent. One that is not settled has none settled below it.
  mutable Rect rect_;
  mutable bool settled_ = false;
  Rect toldRect_;
  Ref<RectTransform> parent_; // as of the last move

  friend class Layout;
  bool awaitsLayout_ = false;

  COMPONENT(RectTransform, Component, anchorMin_, anchorMax_, pivot_, sizeDelta_, anchoredPosition_)
};

} // namespace engine
