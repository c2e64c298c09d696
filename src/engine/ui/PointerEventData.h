#pragma once

#include <memory>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/math/Vectors.h"

namespace engine {

class Camera;
class GraphicRaycaster;
class SceneObject;

// A widget that a pointer met, with all that decides how far in front it is.
struct RaycastResult {
  Ref<SceneObject> object;
  Ref<GraphicRaycaster> raycaster;
  float cameraDepth = 0;
  int sortingLayer = 0;
  int sortingOrder = 0;
  float distance = 0;        // of the canvas from the camera
  uint32_t canvasSerial = 0; // of canvases alike, the later one is in front
  int depth = 0;             // within the canvas

  explicit operator bool() const { return bool(object); }
  // Whether it lies in front of the other one.
  bool IsBefore(const RaycastResult& other) const;
};

// A finger or the mouse, from its press, or from when it is first seen, until it is gone. Handlers may change it: what
// they write decides who gets the events that follow. Each press has one of its own; whoever needs it after the
// handler returns keeps a shared pointer.
struct PointerEventData final : Polymorphic, std::enable_shared_from_this<PointerEventData> {
  int pointerId = 0; // the finger, or MouseFinger
  Vector2 position{};
  Vector2 delta{}; // since the frame before
  Vector2 pressPosition{};
  Vector2 scrollDelta{};

  RaycastResult currentRaycast;
  RaycastResult pressRaycast;
  Ref<SceneObject> pressed;              // took the press, and gets its end
  Ref<SceneObject> rawPressed;           // was hit by the press
  Ref<SceneObject> dragged;              // gets the drag
  std::vector<Ref<SceneObject>> hovered; // under the pointer, with all above them

  bool eligibleForClick = false;
  bool dragging = false;
  bool useDragThreshold = true;
  int clickCount = 0;   // 2 for the second of two quick ones
  double pressTime = 0; // in game time

  // The camera that showed what was pressed; null for a canvas without one.
  Camera* PressCamera() const;
};

} // namespace engine
