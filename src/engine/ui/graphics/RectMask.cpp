#include "engine/ui/graphics/RectMask.h"

#include <utility>

#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/MeshGraphic.h"

namespace engine {
namespace {

// Canvases that sort themselves apart are not clipped from above.
bool IsApart(const SceneObject& object) {
  auto* canvas = object.Get<Canvas>();
  return canvas && canvas->OverridesSorting();
}

RectMask* MaskOn(const SceneObject& object) {
  auto* mask = object.Get<RectMask>();
  return mask && mask->IsRunning() ? mask : nullptr;
}

} // namespace

uint32_t RectMask::changes_ = 1;

RectMask* RectMask::Above(const SceneObject& object) {
  for (const SceneObject* below = &object; below->Parent() && !IsApart(*below); below = below->Parent()) {
    if (RectMask* mask = MaskOn(*below->Parent())) return mask;
  }
  return nullptr;
}

Rect RectMask::Opening() const {
  const Rect& rect = Rectangle().LocalRect();
  Vector2 min = rect.Min() + Vector2(inset), max = rect.Max() - Vector2(inset.z, inset.w);
  return Rect::FromMinMax(min, glm::max(min, max));
}

ClipArea RectMask::Area() const {
  Canvas* canvas = Canvas::Above(Object());
  if (!canvas) return {};
  Matrix4 toCanvas = inverse(canvas->Sorting().Object().LocalToWorld()) * Object().LocalToWorld();
  Rect rect = Opening();
  Bounds bounds = Bounds{Vector3(rect.Center(), 0), Vector3(rect.Size() / 2.0f, 0)}.Transformed(toCanvas);
  ClipArea area{Vector4(Vector2(bounds.Min()), Vector2(bounds.Max())), Softness()};

  // Each edge is that of the mask which leaves less, with its softness.
  RectMask* mask = Above(Object());
  if (!mask) return area;
  ClipArea above = mask->Area();
  for (int edge = 0; edge < 4; edge++) {
    bool leavesLess = edge < 2 ? above.edges[edge] > area.edges[edge] : above.edges[edge] < area.edges[edge];
    if (!leavesLess) continue;
    area.edges[edge] = above.edges[edge];
    area.softness[edge] = above.softness[edge];
  }
  return area;
}

void RectMask::PerformClipping() {
  Canvas* canvas = Canvas::Above(Object());
  if (!canvas) return;
  uint32_t graphicsVersion = canvas->Sorting().GraphicsVersion();
  if (listedAt_ != changes_ || graphicsVersion_ != graphicsVersion) ListClipped(graphicsVersion);
  if (clipped_.empty()) return;
  ClipArea area = Area();
  Rect rect = Rect::FromMinMax({area.edges.x, area.edges.y}, {area.edges.z, area.edges.w});
  for (const Ref<MeshGraphic>& widget : clipped_) {
    if (!widget) continue;
    widget->SetClipSoftness(area.softness);
    widget->SetClipRect(rect, true);
  }
}

void RectMask::ListClipped(uint32_t graphicsVersion) {
  listedAt_ = changes_;
  graphicsVersion_ = graphicsVersion;
  Release();
  ListBelow(Object());
}

void RectMask::ListBelow(const SceneObject& object) {
  for (size_t i = 0; i < object.ChildCount(); i++) {
    const SceneObject& child = object.Child(i);
    if (!child.IsActiveSelf() || IsApart(child)) continue;
    for (MeshGraphic* widget : child.GetAll<MeshGraphic>()) clipped_.push_back(widget);
    if (!MaskOn(child)) ListBelow(child); // that one clips what is below it
  }
}

// Those that no mask clips any more are shown whole; others are told by their own mask.
void RectMask::Release() {
  for (const Ref<MeshGraphic>& widget : std::exchange(clipped_, {})) {
    if (widget && !Above(widget->Object())) widget->SetClipRect({}, false);
  }
}

bool RectMask::IsRaycastLocationValid(const Vector2& screenPoint, Camera* camera) {
  auto point = Rectangle().ScreenToLocal(screenPoint, camera);
  return point && Opening().Contains(*point);
}

void RectMask::OnObjectEnabled() {
  changes_++;
  CanvasUpdate::instance().Add(*this);
}

void RectMask::OnObjectDisabled() {
  changes_++;
  CanvasUpdate::instance().Remove(*this);
  Release();
}

} // namespace engine
