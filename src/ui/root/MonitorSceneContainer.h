#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Ref.h"

class Monitor;

namespace engine {
class Camera;
class SceneObject;
} // namespace engine

// A small 3D scene with a camera of its own, which a monitor shows. Its user puts what is to be seen below the root.
struct MonitorItem {
  int id = -1; // its place among the scenes
  engine::Ref<Monitor> monitor;
  engine::Ref<engine::SceneObject> rootObject;
  engine::Ref<engine::Camera> camera;

  bool isValid() const { return bool(monitor); }
  void SetCameraParamsFromMonitor();
  void SetCameraParams(float fieldOfView, float nearPlane, float farPlane, float positionY, float positionZ,
                       float rotationX, float rotationZ);
  // Shows the camera what was put below the root since.
  void SetLayerChildren();
};

// Lends these scenes. They lie far from everything else and from each other; two neighbours never share a layer.
class MonitorSceneContainer {
 public:
  static constexpr int capacity = 64;

  explicit MonitorSceneContainer(engine::SceneObject& root) : root_(&root) {}

  // An empty one when all are lent.
  MonitorItem Get(Monitor& monitor);
  // Ends what its user put into it, and empties the item.
  void Release(MonitorItem& item);
  void ClearPools();

  static int GetLayer(int id);

 private:
  int GetID();

  engine::Ref<engine::SceneObject> root_;
  std::vector<MonitorItem> pools_;
  uint64_t usingFlags_ = 0;
};
