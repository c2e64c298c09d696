#pragma once

#include <memory>

#include "engine/base/Signal.h"
#include "engine/draw/Camera.h"

// Takes the next picture of the camera on its object.
class CaptureCameraOutput : public engine::Component {
 public:
  using Listener = engine::Callback<void(std::shared_ptr<engine::Texture> texture)>;

  // Whoever asks before that picture is drawn gets the same texture; it lasts as long as one of them keeps it.
  void prepareCaptureTexture(Listener onComplete);

  void OnObjectEnabled() override;
  void OnObjectDisabled() override { afterRender_.Disconnect(); }

 private:
  void OnAfterRender(engine::Camera& camera);

  std::vector<Listener> listeners_;
  engine::Connection afterRender_;

  COMPONENT(CaptureCameraOutput, Component)
};
