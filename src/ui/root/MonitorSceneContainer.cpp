/*
 * Hands out camera scenes by number, with one bit of a 64-bit mask for each number in use. The
 * number fixes a scene's place in a grid and its layer. Released scenes are emptied and kept in a
 * pool, and Get places and sets up a pooled one afresh, as it may come back under another number.
 */
#include "ui/root/MonitorSceneContainer.h"

#include <bit>
#include <utility>

#include "engine/draw/Camera.h"
#include "engine/objects/SceneObject.h"
#include "ui/root/Monitor.h"

using engine::SceneObject;

void MonitorItem::SetCameraParamsFromMonitor() {
  if (!camera || !monitor) return;
  camera->clear = monitor->clearFlags;
  camera->backgroundColor = monitor->clearColor;
  SetCameraParams(monitor->fieldOfView, monitor->nearClipPlane, monitor->farClipPlane, monitor->positionY,
                  monitor->positionZ, monitor->rotationX, monitor->rotationZ);
}

void MonitorItem::SetCameraParams(float fieldOfView, float nearPlane, float farPlane, float positionY, float positionZ,
                                  float rotationX, float rotationZ) {
  if (!camera) return;
  camera->fieldOfView = fieldOfView;
  camera->nearPlane = nearPlane;
  camera->farPlane = farPlane;
  camera->Object().SetLocalPosition({0, positionY, positionZ});
  camera->Object().SetLocalEulerAngles({rotationX, 0, rotationZ});
}

// Call it again after adding objects: the camera draws a single layer, and new children may be on
// another.
void MonitorItem::SetLayerChildren() {
  if (!camera || !rootObject) return;
  for (size_t i = 0; i < rootObject->ChildCount(); i++) {
    SceneObject& child = rootObject->Child(i);
    if (&child != &camera->Object()) child.SetLayerDeep(camera->Object().Layer());
  }
}

int MonitorSceneContainer::GetID() {
  // Counting the ones from the lowest bit finds the lowest free number: 1011 in binary gives 2. A
  // full mask gives 64, which must not reach the shift below.
  const int id = std::countr_one(usingFlags_);
  if (id == capacity) return -1;
  usingFlags_ |= uint64_t(1) << id;
  return id;
}

int MonitorSceneContainer::GetLayer(int id) {
  constexpr int first = 6, last = 7;
  // Even numbers get layer 6, odd ones layer 7.
  return first + id % (last - first + 1);
}

MonitorItem MonitorSceneContainer::Get(Monitor& monitor) {
  const int id = GetID();
  if (id < 0) return {};
  MonitorItem item;
  if (!pools_.empty()) {
    item = pools_.back();
    pools_.pop_back();
  }
  // Built when the pool had none, or when the pooled root is gone.
  if (!item.rootObject) {
    item.rootObject = &SceneObject::Create("MonitorScene", root_.Get());
    item.camera = &SceneObject::Create("Camera", item.rootObject.Get()).Add<engine::Camera>();
  }
  constexpr int columns = 8;
  constexpr float step = 25, top = -50;
  // Number 10 is column 2 of row 1, so it lies at x 50 and y -75.
  item.rootObject->SetLocalPosition({step * float(id % columns), top - step * float(id / columns), 0});
  item.rootObject->SetActive(false);
  item.monitor = &monitor;
  item.id = id;
  item.camera->SetEnabled(false);
  item.camera->Object().SetLayer(GetLayer(id));
  item.camera->layers = 1u << GetLayer(id);
  item.SetCameraParamsFromMonitor();
  return item;
}

void MonitorSceneContainer::Release(MonitorItem& item) {
  // The caller's item is emptied first, so releasing it a second time ends at the next line and
  // cannot free a number that has since been lent again.
  MonitorItem released = std::exchange(item, {});
  if (!released.rootObject) return;
  released.rootObject->SetActive(false);
  released.camera->SetEnabled(false);
  // Backwards, because destroying a child moves up those after it.
  for (size_t i = released.rootObject->ChildCount(); i-- > 0;) {
    SceneObject& child = released.rootObject->Child(i);
    if (&child != &released.camera->Object()) engine::DestroyNow(&child);
  }
  released.monitor = nullptr;
  usingFlags_ &= ~(uint64_t(1) << released.id);
  released.id = -1;
  pools_.push_back(released);
}

void MonitorSceneContainer::ClearPools() {
  for (const MonitorItem& item : std::exchange(pools_, {})) engine::Destroy(item.rootObject.Get());
}
