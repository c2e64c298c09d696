/*
 * Sizes and places a canvas and keeps the list of widgets that sort with it. Fit lets the scaler
 * set the scale factor, then FillView works out the sheet's size and Place puts it before the
 * camera or over the screen; a canvas below another one skips these two. Graphics walks the
 * objects below and writes depth and group alpha into the widgets, but only if the shared count of
 * changes moved or a group change reset the list. So whatever alters order or visibility must call
 * OnReordered.
 */
#include "engine/ui/Canvas.h"

#include <algorithm>

#include "engine/device/Screen.h"
#include "engine/draw/Camera.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/CanvasUpdate.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/CanvasDrawing.h"
#include "engine/ui/graphics/MeshGraphic.h"

namespace engine {

COMPONENT_FIELDS(Canvas, camera_, planeDistance_, scaleFactor_, sortingLayer, sortingOrder, overridesSorting_,
                 isPixelPerfect)

Canvas::Canvas() = default;
Canvas::~Canvas() = default;

// Hierarchy

Canvas* Canvas::ParentCanvas() const {
  SceneObject* parent = Object().Parent();
  return parent ? Above(*parent) : nullptr;
}

// Each canvas on the way up remembers the root as well, until its parent or the hierarchy of
// canvases changes.
Canvas& Canvas::Root() {
  if (root_) return *root_;
  Canvas* parent = ParentCanvas();
  Canvas& root = parent ? parent->Root() : *this;
  root_ = &root; // stays null while the canvas ends
  return root;
}

Canvas& Canvas::Sorting() {
  Canvas* parent = overridesSorting_ ? nullptr : ParentCanvas();
  return parent ? parent->Sorting() : *this;
}

bool Canvas::IsShown() {
  Canvas* parent = ParentCanvas();
  return IsRunning() && (!parent || parent->IsShown());
}

void Canvas::SetOverrideSorting(bool overrides) {
  if (overrides == overridesSorting_) return;
  overridesSorting_ = overrides;
  TellHierarchy();
}

void Canvas::OnCreated() {
  UiComponent::OnCreated();
  static uint32_t canvasesMade = 0;
  serial_ = ++canvasesMade;
  drawing_ = std::make_unique<CanvasDrawing>(*this);
  CanvasUpdate::instance().Add(*this);
  Fit();
}

// The canvas update holds plain pointers, so the canvas must leave it before it is gone.
void Canvas::OnTeardown() {
  CanvasUpdate::instance().Remove(*this);
  drawing_.reset();
}

void Canvas::TellHierarchy() {
  OnReordered();
  TellBelow(Object(), &UiComponent::OnCanvasHierarchyChanged);
}

// Widgets in their order

uint32_t Canvas::changes_ = 1;

const std::vector<Graphic*>& Canvas::Graphics() {
  if (listedAt_ == changes_) return graphics_;
  listedAt_ = changes_;
  size_t countBefore = graphics_.size();
  graphics_.clear();
  SceneObject* parent = Object().Parent();
  // Starts from the groups above the object, since ListGraphics adds the object's own.
  if (IsShown()) ListGraphics(Object(), *this, parent ? CanvasGroup::At(*parent) : CanvasGroupState());
  // Widgets lost from the end leave the depths of the others as they were, so ListGraphic doesn't
  // notice: of three, the first two keep 0 and 1.
  if (graphics_.size() != countBefore) graphicsVersion_++;
  return graphics_;
}

uint32_t Canvas::GraphicsVersion() {
  Graphics();
  return graphicsVersion_;
}

// Lists an object before its children, which therefore lie in front. Canvas and group are settled
// in a first pass, so it doesn't matter whether they come before or after the widget among the
// components.
void Canvas::ListGraphics(const SceneObject& object, Canvas& canvas, const CanvasGroupState& above) {
  Canvas* nearest = &canvas;
  CanvasGroupState state = above;
  for (const auto& component : object.Components()) {
    if (auto* own = component->As<Canvas>()) {
      // A canvas that sorts apart keeps its own list, and one that is switched off hides all below
      // it.
      if (own != this && (own->overridesSorting_ || !own->IsRunning())) return;
      if (own != this) own->graphicsVersion_++; // whatever it listed before is out of date
      nearest = own;
    } else if (auto* group = component->As<CanvasGroup>()) {
      state = group->Below(above);
    }
  }
  for (const auto& component : object.Components()) {
    auto* graphic = component->As<Graphic>();
    if (graphic && graphic->IsRunning()) ListGraphic(*graphic, *nearest, state.alpha);
  }
  for (size_t i = 0; i < object.ChildCount(); i++) {
    if (object.Child(i).IsActiveSelf()) ListGraphics(object.Child(i), *nearest, state);
  }
}

void Canvas::ListGraphic(Graphic& graphic, Canvas& canvas, float groupAlpha) {
  int depth = int(graphics_.size());
  graphics_.push_back(&graphic);
  if (graphic.canvas_.Get() == &canvas && graphic.depth_ == depth && graphic.groupAlpha_ == groupAlpha) return;
  graphic.canvas_ = &canvas;
  graphic.depth_ = depth;
  graphic.groupAlpha_ = groupAlpha;
  graphicsVersion_++;
}

// Placement

void Canvas::SetCamera(Camera* camera) {
  camera_ = camera;
  Fit();
}

void Canvas::SetPlaneDistance(float distance) {
  planeDistance_ = distance;
  FillView();
}

void Canvas::SetScaleFactor(float pixelsAUnit) {
  // Written this way round it refuses NaN as well as zero and less; FillView divides by the
  // factor.
  if (!(pixelsAUnit > 0) || pixelsAUnit == scaleFactor_) return;
  scaleFactor_ = pixelsAUnit;
  FillView();
  TellBelow(Object(), &UiComponent::OnCanvasHierarchyChanged); // texts are set in pixels
}

Vector2 Canvas::PixelSize() {
  if (const Camera* camera = GetCamera()) return camera->PixelRect().Size();
  return Screen::Current().Size();
}

void Canvas::Fit() {
  auto* scaler = Get<CanvasScaler>();
  if (scaler && scaler->IsRunning()) scaler->ForceUpdate();
  FillView();
}

bool Canvas::NeedsScreenCamera() {
  if (GetCamera() || &Sorting() != this) return false;
  return std::ranges::any_of(Graphics(), [](Graphic* graphic) { return graphic->As<MeshGraphic>() != nullptr; });
}

void Canvas::FillView() {
  if (ParentCanvas()) return;
  Vector2 pixels = PixelSize();
  Rectangle().SetAnchors({0, 0}, {0, 0});
  Rectangle().SetPivot({0.5f, 0.5f});
  Rectangle().SetSizeDelta(pixels / scaleFactor_);

  const Camera* camera = camera_.Get();
  if (!camera) return Place(Vector3(pixels / 2.0f, 0), Quaternion(1, 0, 0, 0), scaleFactor_);
  Matrix4 projection = camera->Projection();
  bool growsWithDistance = projection[2][3] != 0;
  // Not right on a plane of the camera: rounding would put it beyond.
  float margin = (camera->farPlane - camera->nearPlane) * 0.0001f;
  // With planes at 0 and 1000 the margin is 0.1, so a plane distance of 2000 becomes 999.9.
  float distance = std::max(std::min(planeDistance_, camera->farPlane - margin), camera->nearPlane + margin);
  float seenHeight = 2 / projection[1][1] * (growsWithDistance ? distance : 1);
  const SceneObject& eye = camera->Object();
  // Makes the sheet just as high as the view: 10 seen over 640 pixels at factor 2 gives a scale of
  // 0.03125, and the sheet's 320 units times that are 10.
  Place(eye.Position() + eye.Forward() * distance, eye.Rotation(), seenHeight / pixels.y * scaleFactor_);
}

void Canvas::Place(const Vector3& center, const Quaternion& rotation, float scale) {
  SceneObject& object = Object();
  Vector3 position = center, scales(scale);
  Quaternion turned = rotation;
  if (SceneObject* parent = object.Parent()) {
    position = parent->ToLocal(center);
    turned = conjugate(parent->Rotation()) * rotation;
    Vector3 above = parent->LossyScale();
    // Undoes the scale above, so that the canvas has the wanted one in the world; an axis
    // flattened to 0 can't be undone.
    for (int axis = 0; axis < 3; axis++) scales[axis] = above[axis] != 0 ? scale / above[axis] : 0;
  }
  // Fit runs each frame, so only what differs is set.
  if (object.PlacedAt() != position) object.SetLocalPosition(position);
  if (object.LocalRotation() != turned) object.SetLocalRotation(turned);
  if (object.LocalScale() != scales) object.SetLocalScale(scales);
}

Vector2 Canvas::PixelAdjusted(const Vector2& point, const RectTransform& widget) {
  Canvas& root = Root();
  if (!root.isPixelPerfect) return point;
  Vector2 half = PixelSize() / 2.0f; // the canvas's origin is in its middle
  Vector3 onCanvas = root.Object().ToLocal(widget.Object().ToWorld(Vector3(point, 0)));
  // Rounds in pixels from the corner, not from the middle: 101 pixels wide at factor 1, x = 10.2
  // becomes 60.7, then 61, and comes back as 10.5.
  Vector2 whole = round(Vector2(onCanvas) * root.scaleFactor_ + half);
  Vector3 adjusted((whole - half) / root.scaleFactor_, onCanvas.z);
  return Vector2(widget.Object().ToLocal(root.Object().ToWorld(adjusted)));
}

Rect Canvas::PixelAdjusted(const RectTransform& widget) {
  const Rect& rect = widget.LocalRect();
  return Rect::FromMinMax(PixelAdjusted(rect.Min(), widget), PixelAdjusted(rect.Max(), widget));
}

} // namespace engine
