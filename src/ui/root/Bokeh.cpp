/*
 * Keeps one command list that copies the texture to half size through the material and back again.
 * SetRate hangs it on the camera while the rate is above 0 and takes it off at 0. The list is
 * filled at the first such rate and kept until Refresh clears it.
 */
#include "ui/root/Bokeh.h"

#include <algorithm>

#include "engine/draw/Material.h"

using engine::CameraPoint;

Bokeh::Bokeh(engine::Camera& camera, engine::RenderTexture* texture, engine::Material* material)
    : camera_(&camera), renderTexture_(texture), material_(material) {}

Bokeh::~Bokeh() {
  Detach();
}

void Bokeh::Detach() {
  if (camera_) camera_->RemoveCommands(CameraPoint::AfterEverything, commands_);
}

void Bokeh::FillCommands() {
  // Through a smaller texture: a target can't be read while it is drawn into.
  static const int blurred = engine::PropertyId("_BokehTmpTex");
  commands_.TakeTemporary(blurred, renderTexture_->Width() / 2, renderTexture_->Height() / 2);
  commands_.Copy(renderTexture_.Get(), blurred, material_.Get());
  commands_.Copy(blurred, renderTexture_.Get());
  commands_.GiveBackTemporary(blurred);
}

void Bokeh::SetRate(float rate) {
  if (!camera_ || !material_) return;
  if (!renderTexture_) renderTexture_ = camera_->target;
  rate = std::clamp(rate, 0.0f, 1.0f);
  if (!renderTexture_ || rate == blendRate_) return;
  const float before = std::exchange(blendRate_, rate);
  if (rate == 0) return Detach();
  if (commands_.IsEmpty()) FillCommands();
  // Only on leaving 0: added at each change, the list would hang on the camera several times.
  if (before == 0) camera_->AddCommands(CameraPoint::AfterEverything, commands_);
  static const int rateId = engine::PropertyId("_Rate");
  material_->SetFloat(rateId, rate);
}

void Bokeh::Refresh() {
  const float rate = blendRate_;
  // Passing through 0 detaches the list and makes the rate differ; otherwise the second SetRate
  // would return early.
  SetRate(0);
  commands_.Clear();
  SetRate(rate);
}
