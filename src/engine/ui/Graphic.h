#pragma once

#include "engine/base/Signal.h"
#include "engine/math/Color.h"
#include "engine/ui/UiComponent.h"

namespace engine {

class Camera;
class Canvas;
struct Ray;

// A component that decides whether touches reach the widgets on its object and below it: a mask, a widget with a form
// of its own.
class IRaycastFilter {
 public:
  virtual bool IsRaycastLocationValid(const Vector2& screenPoint, Camera* camera) = 0;

 protected:
  ~IRaycastFilter() = default;
};

// The base of all that a canvas shows: pictures, texts, areas that only take touches. It tells what changed; in the
// next canvas update, after layout and clipping, it builds that anew.
class Graphic : public UiComponent {
 public:
  const Color& GetColor() const { return color_; }
  virtual void SetColor(const Color& color);

  // Touches.
  bool raycastTarget = true;
  Vector4 raycastPadding{0}; // how far its area reaches beyond the rectangle: left, bottom, right, top
  // Whether its area is there, and all filters on its object and above it agree.
  bool TakesTouch(const Vector2& screenPoint, const Ray& ray, Camera* camera) const;

  // The nearest one, null outside of canvases.
  Canvas* GetCanvas() const;
  // Its place in the order of its canvas, the higher the further in front; -1 when it isn't shown.
  int Depth() const;
  // What the canvas groups on its object and above it come to; for drawing.
  float GroupAlpha() const;

  void SetAllDirty();
  void SetLayoutDirty() override;
  virtual void SetVerticesDirty();
  virtual void SetMaterialDirty();
  Signal<void()> onLayoutDirty; // whatever was measured for its layout is to be measured anew

  void OnObjectEnabled() override;
  void OnObjectDisabled() override;
  void OnParentChanged() override;
  void OnRectSizeChanged() override;
  void OnCanvasHierarchyChanged() override { canvas_ = nullptr; }

 protected:
  // Part of the canvas update when they are dirty, the material first.
  virtual void UpdateMaterial() {}
  virtual void UpdateGeometry() {}

 private:
  friend class Canvas;
  friend class CanvasUpdate;
  void Await(bool& dirty);
  void Rebuild();

  Color color_ = Color::White;
  bool materialDirty_ = false;
  bool verticesDirty_ = false;

  // Set when the canvas lists its widgets.
  mutable Ref<Canvas> canvas_;
  int depth_ = -1;
  float groupAlpha_ = 1;

  COMPONENT(Graphic, UiComponent, color_, raycastTarget, raycastPadding)
};

} // namespace engine
