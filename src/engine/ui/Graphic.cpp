/*
 * Queues a widget for the canvas update when it changes, and answers what its depth is and whether
 * it takes a touch. The setters mark vertices or material through Await, and Rebuild later renews
 * just what was marked. Depth and group alpha are written by the canvas as it lists its widgets,
 * so Depth asks for that list first.
 */
#include "engine/ui/Graphic.h"

#include <utility>

#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/CanvasUpdate.h"
#include "engine/ui/RectTransform.h"

namespace engine {

void Graphic::SetColor(const Color& color) {
  if (color == color_) return;
  color_ = color;
  SetVerticesDirty();
}

// Its place among others

Canvas* Graphic::GetCanvas() const {
  if (!canvas_) canvas_ = Canvas::Above(Object());
  return canvas_.Get();
}

int Graphic::Depth() const {
  Canvas* canvas = IsRunning() ? GetCanvas() : nullptr;
  if (!canvas || !canvas->IsShown()) return -1;
  canvas->Sorting().Graphics();
  return depth_;
}

float Graphic::GroupAlpha() const {
  // Depth must be called before groupAlpha_ is read, because it brings it up to date.
  return Depth() < 0 ? 1 : groupAlpha_;
}

// Touches

bool Graphic::TakesTouch(const Vector2& screenPoint, const Ray& ray, Camera* camera) const {
  auto point = Rectangle().Hit(ray);
  if (!point) return false;
  Rect rect = Rectangle().LocalRect();
  // Positive padding widens the area: from 0 to 100 with 10 on both sides takes touches from -10
  // to 110.
  Vector2 min = rect.Min() - Vector2(raycastPadding), max = rect.Max() + Vector2(raycastPadding.z, raycastPadding.w);
  if (!Rect::FromMinMax(min, max).Contains(*point)) return false;

  for (const SceneObject* object = &Object(); object; object = object->Parent()) {
    for (const auto& component : object->Components()) {
      auto* filter = component->IsRunning() ? component->As<IRaycastFilter>() : nullptr;
      if (filter && !filter->IsRaycastLocationValid(screenPoint, camera)) return false;
    }
    auto* canvas = object->Get<Canvas>();
    if (canvas && canvas->OverridesSorting()) break; // masks end there too
  }
  return CanvasGroup::At(Object()).blocksRaycasts;
}

// Changes

void Graphic::Await(bool& dirty) {
  if (!IsRunning() || dirty) return;
  // A widget with either mark is in the queue already, so a second mark mustn't add it again.
  if (!materialDirty_ && !verticesDirty_) CanvasUpdate::instance().Rebuild(*this);
  dirty = true;
}

void Graphic::SetVerticesDirty() {
  Await(verticesDirty_);
}

void Graphic::SetMaterialDirty() {
  Await(materialDirty_);
}

void Graphic::SetLayoutDirty() {
  onLayoutDirty.Emit();
  UiComponent::SetLayoutDirty();
}

void Graphic::SetAllDirty() {
  SetLayoutDirty();
  SetMaterialDirty();
  SetVerticesDirty();
}

void Graphic::Rebuild() {
  // Cleared before the work, so a change during it queues the widget again; cleared for a disabled
  // widget too, or Await would later refuse it.
  bool material = std::exchange(materialDirty_, false), vertices = std::exchange(verticesDirty_, false);
  if (!IsRunning()) return; // all is dirty when it is enabled again
  if (material) UpdateMaterial();
  if (vertices) UpdateGeometry();
}

// Hooks

void Graphic::OnObjectEnabled() {
  Canvas::OnReordered();
  SetAllDirty();
}

void Graphic::OnObjectDisabled() {
  Canvas::OnReordered();
  // No listed depth is negative, so on its return the widget counts as changed even at its old
  // place.
  depth_ = -1;
  UiComponent::SetLayoutDirty();
}

void Graphic::OnRectSizeChanged() {
  onLayoutDirty.Emit();
  SetVerticesDirty();
}

void Graphic::OnParentChanged() {
  Canvas::OnReordered();
  canvas_ = nullptr;
  depth_ = -1;
  SetAllDirty();
}

} // namespace engine
