#include "engine/ui/graphics/ScreenCamera.h"

#include <limits>
#include <utility>

#include "engine/device/Screen.h"
#include "engine/draw/Camera.h"
#include "engine/objects/SceneObject.h"

namespace engine {
namespace {

Ref<Camera> screenCamera;

// Before each camera draws: fits this one to the screen, which it clears when no other camera did.
void Prepare(Camera& camera) {
  constexpr float reach = 1000; // before and behind the canvases
  static bool isScreenDrawn = false;
  if (&camera != screenCamera.Get()) {
    isScreenDrawn |= !camera.target;
    return;
  }
  const Screen& screen = Screen::Current();
  camera.Object().SetLocalPosition({float(screen.width) / 2, float(screen.height) / 2, -reach});
  camera.orthographicSize = float(screen.height) / 2;
  camera.farPlane = 2 * reach;
  camera.clear = std::exchange(isScreenDrawn, false) ? CameraClear::Depth : CameraClear::Color;
}

} // namespace

void ScreenCamera::Need() {
  if (screenCamera) return;
  static Connection drawing = Camera::onBeforeRender.Connect(Prepare);
  SceneObject& object = SceneObject::Create("screen camera");
  object.KeepAcrossScenes();
  screenCamera = &object.Add<Camera>();
  screenCamera->isOrthographic = true;
  screenCamera->depth = std::numeric_limits<float>::infinity();
  screenCamera->layers = 0; // nothing but canvases
}

const Camera* ScreenCamera::Current() {
  return screenCamera.Get();
}

} // namespace engine
