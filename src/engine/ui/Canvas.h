#pragma once

#include <memory>
#include <vector>

#include "engine/math/Rect.h"
#include "engine/ui/UiComponent.h"

namespace engine {

class Camera;
class CanvasDrawing;
class Graphic;
struct CanvasGroupState;

// What widgets are drawn on: a sheet that fills the view of its camera at a distance from it. Its units are pixels by
// the scale factor. Without a camera it lies over the screen itself, a pixel of which is a unit of the world. Switched
// off, it shows nothing and takes no touches, while its objects live on.
//
// A canvas below another one is part of that one's sheet; it may sort itself apart from it.
class Canvas final : public UiComponent {
 public:
  Canvas();
  ~Canvas() override;

  // These are the topmost canvas's for all below it.
  Camera* GetCamera() { return Root().camera_.Get(); }
  float PlaneDistance() { return Root().planeDistance_; }
  float ScaleFactor() { return Root().scaleFactor_; } // pixels a unit
  Vector2 PixelSize();                                // of what it fills
  void SetCamera(Camera* camera);
  void SetPlaneDistance(float distance);
  void SetScaleFactor(float pixelsAUnit); // a CanvasScaler on the object does it

  // Higher ones are in front. They count for the topmost canvas and for those that override sorting.
  int sortingLayer = 0;
  int sortingOrder = 0;
  bool OverridesSorting() const { return overridesSorting_; }
  void SetOverrideSorting(bool overrides);

  // Keeps widgets on whole pixels: a point of one moved to the nearest pixel, its rectangle with both corners there.
  bool isPixelPerfect = false;
  Vector2 PixelAdjusted(const Vector2& point, const RectTransform& widget);
  Rect PixelAdjusted(const RectTransform& widget);

  // The nearest canvas on the object or above it, null when there is none.
  static Canvas* Above(const SceneObject& object) { return object.GetAbove<Canvas>(); }
  Canvas* ParentCanvas() const;
  Canvas& Root();
  Canvas& Sorting();                          // the one whose sorting counts for this one
  uint32_t Serial() const { return serial_; } // counts the canvases: of those alike the later one is in front
  bool IsShown();                             // it and the canvases above it are switched on

  // All widgets that are sorted with this canvas, from the back to the front.
  const std::vector<Graphic*>& Graphics();
  // Stays the same while that list does, and what canvas groups make of its widgets.
  uint32_t GraphicsVersion();
  // Somewhere a widget or a canvas came, went or moved.
  static void OnReordered() { changes_++; }

  // Takes its scale and its place before the camera as they are now; part of each frame's canvas update.
  void Fit();
  // Whether it has something to show and no camera to draw it.
  bool NeedsScreenCamera();

  void OnCreated() override;
  void OnObjectEnabled() override { TellHierarchy(); }
  void OnObjectDisabled() override { TellHierarchy(); }
  void OnTeardown() override;
  void OnParentChanged() override {
    root_ = nullptr;
    Fit();
  }
  void OnCanvasHierarchyChanged() override { root_ = nullptr; }
  void OnCanvasGroupChanged() override { listedAt_ = 0; }

 private:
  void TellHierarchy();
  void ListGraphics(const SceneObject& object, Canvas& canvas, const CanvasGroupState& above);
  void ListGraphic(Graphic& graphic, Canvas& canvas, float groupAlpha);
  void FillView();
  void Place(const Vector3& center, const Quaternion& rotation, float scale);

  Ref<Canvas> root_; // found when it is needed
  Ref<Camera> camera_;
  float planeDistance_ = 100;
  float scaleFactor_ = 1;
  bool overridesSorting_ = false;
  uint32_t serial_ = 0;

  static uint32_t changes_;
  std::vector<Graphic*> graphics_;
  uint32_t listedAt_ = 0; // by the count of changes; 0 when they must be listed anew
  uint32_t graphicsVersion_ = 0;
  std::unique_ptr<CanvasDrawing> drawing_;

  COMPONENT_CLASS(Canvas, UiComponent)
};

} // namespace engine
