/*
 * Runs the enabled test, the reset and the step from model to view as loops over one array of the
 * effects. Model and view are paired by index alone.
 */
#include "stage/posteffect/Params.h"

#include <algorithm>

namespace camera_effect {

std::array<CameraEffectBase*, Params::Count> Params::GetArray() {
  // Get() indexes this list with the CameraEffectType, so the place of an effect has to equal its
  // enum value.
  return {&depthOfField, &bloom,    &blur,         &distortion,  &chromaticAberration,
          &colorGrading, &invert,   &binarization, &tone,        &contrast,
          &exposure,     &grain,    &frameBlend,   &unsharpMask, &diffusion,
          &vertexColor,  &vignette, &sideColor,    &fxaa};
}

bool Params::IsEnabled(CameraMaterial material) {
  if (material == CameraMaterial::Main && blur.isEnabled()) return true;
  return std::ranges::any_of(GetArray(), [material](const CameraEffectBase* effect) {
    return effect->MyMaterial() == material && effect->isEnabled();
  });
}

void Params::Reset(const CameraEffect& cameraEffect) {
  for (CameraEffectBase* effect : GetArray()) effect->Reset(cameraEffect);
}

bool Params::Apply(CameraEffect& cameraEffect, Params& model, Params& view, bool force) {
  bool needsBuild = false;
  const auto models = model.GetArray(), views = view.GetArray();
  // |= still calls Apply after an earlier effect has asked for a build; a short-circuiting ||
  // would leave the later views behind.
  for (size_t i = 0; i < Count; i++) needsBuild |= views[i]->Apply(cameraEffect, *models[i], force);
  return needsBuild;
}

} // namespace camera_effect
