#pragma once

#include <vector>

#include "engine/ui/CanvasUpdate.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/graphics/WidgetDrawing.h"

namespace engine {

class MeshGraphic;

// Cuts off all widgets below its object at its rectangle, and takes no touches for them outside of it. Of nested masks
// only what all of them show is left.
class RectMask : public UiComponent, public Clipper, public IRaycastFilter {
 public:
  // Both are left, bottom, right, top: how far inside its rectangle it cuts, in its own units, and how far inside of
  // that widgets fade out, in units of the canvas.
  Vector4 inset{0};
  Vector4 softness{0};

  // What it and the masks above it leave of the canvas.
  ClipArea Area() const;

  void PerformClipping() override;
  bool IsRaycastLocationValid(const Vector2& screenPoint, Camera* camera) override;

  void OnObjectEnabled() override;
  void OnObjectDisabled() override;
  void OnParentChanged() override { changes_++; }

 protected:
  virtual Vector4 Softness() const { return softness; }

 private:
  Rect Opening() const;
  static RectMask* Above(const SceneObject& object); // the nearest one that clips what is on the object
  void ListClipped(uint32_t graphicsVersion);
  void ListBelow(const SceneObject& object);
  void Release();

  static uint32_t changes_; // of all masks
  uint32_t listedAt_ = 0;   // by that count
  uint32_t graphicsVersion_ = 0;
  std::vector<Ref<MeshGraphic>> clipped_;

  COMPONENT(RectMask, UiComponent, inset, softness)
};

} // namespace engine
