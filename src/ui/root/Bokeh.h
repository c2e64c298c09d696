#pragma once

#include "engine/draw/Camera.h"
#include "ui/root/IRate.h"

namespace engine {
class Material;
}

// Blurs what a camera has drawn into its texture, in place.
class Bokeh : public IRate {
 public:
  // Without a texture it takes the camera's own.
  Bokeh(engine::Camera& camera, engine::RenderTexture* texture, engine::Material* material);
  ~Bokeh() override;

  void SetRate(float rate) override;
  float GetRate() const override { return blendRate_; }
  void Refresh() override;

 private:
  void Detach();
  void FillCommands();

  engine::Ref<engine::Camera> camera_;
  engine::Ref<engine::RenderTexture> renderTexture_;
  engine::Ref<engine::Material> material_;
  engine::CommandList commands_{"Bokeh"};
  float blendRate_ = 0;
};
