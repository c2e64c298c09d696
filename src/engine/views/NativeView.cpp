#include "engine/views/NativeView.h"

#include <limits>

#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/GraphicRaycaster.h"
#include "engine/ui/RectTransform.h"

namespace engine {
namespace {

// What all views stand on. It has no camera, so it is drawn after those that have one. Its units are as large as those
// of the game's pages, so that texts have the same size on all screens.
SceneObject& Overlay() {
  static Ref<SceneObject> overlay;
  if (overlay) return *overlay;
  overlay = &SceneObject::Create("native views");
  overlay->KeepAcrossScenes();
  auto& canvas = overlay->Add<Canvas>();
  canvas.sortingLayer = std::numeric_limits<int>::max();
  overlay->Add<CanvasScaler>().screenMatchMode = ScreenMatchMode::Expand;
  overlay->Get<CanvasScaler>()->ForceUpdate();
  overlay->Add<GraphicRaycaster>();
  return *overlay;
}

} // namespace

SceneObject& NativeView::NewObject(std::string_view name) {
  SceneObject& object = SceneObject::Create(name, &Overlay());
  auto& place = object.Add<RectTransform>();
  place.SetAnchors({0, 1}, {0, 1});
  place.SetPivot({0, 1});
  return object;
}

void NativeView::SetPosition(int x, int y) {
  position_ = {x, y};
  Place();
}

void NativeView::SetSize(int width, int height) {
  size_ = {width, height};
  Place();
}

void NativeView::MoveToFront() {
  Object().SetSiblingIndex(Object().Parent()->ChildCount() - 1);
}

void NativeView::OnLateFrame() {
  if (Canvas::Above(Object())->ScaleFactor() != placedAt_) Place();
}

void NativeView::Place() {
  placedAt_ = Canvas::Above(Object())->ScaleFactor();
  Rectangle().SetAnchoredPosition(Vector2(position_.x, -position_.y) / placedAt_);
  Rectangle().SetSizeDelta(size_ / placedAt_);
}

} // namespace engine
