/*
 * Collects requests for a picture and answers them together with one texture, after the camera on
 * the same object has drawn. The signal reports other cameras too, hence the comparison.
 */
#include "stage/camera/CaptureCameraOutput.h"

#include <utility>

#include "engine/objects/SceneObject.h"

void CaptureCameraOutput::OnObjectEnabled() {
  afterRender_ = engine::Camera::onAfterRender.Connect({this, &CaptureCameraOutput::OnAfterRender});
}

void CaptureCameraOutput::prepareCaptureTexture(Listener onComplete) {
  listeners_.push_back(std::move(onComplete));
}

void CaptureCameraOutput::OnAfterRender(engine::Camera& camera) {
  if (listeners_.empty() || &camera != Get<engine::Camera>()) return;
  const std::shared_ptr<engine::Texture> texture = camera.Target().Take();
  // The list is emptied before the calls, so a listener that asks again waits for the next
  // picture.
  for (const Listener& listener : std::exchange(listeners_, {})) listener(texture);
}
