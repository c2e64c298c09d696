#pragma once

#include <array>

#include "stage/posteffect/FinalEffects.h"
#include "stage/posteffect/LensEffects.h"
#include "stage/posteffect/MainEffects.h"

namespace camera_effect {

// One of each effect.
struct Params {
  static constexpr size_t Count = size_t(CameraEffectType::sizeOf);

  DepthOfField depthOfField;
  Bloom bloom;
  Blur blur;
  Distortion distortion;
  ChromaticAberration chromaticAberration;
  ColorGrading colorGrading;
  Invert invert;
  Binarization binarization;
  Tone tone;
  Contrast contrast;
  Exposure exposure;
  Grain grain;
  FrameBlend frameBlend;
  UnsharpMask unsharpMask;
  Diffusion diffusion;
  VertexColor vertexColor;
  Vignette vignette;
  SideColor sideColor;
  Fxaa fxaa;

  // By CameraEffectType.
  std::array<CameraEffectBase*, Count> GetArray();
  CameraEffectBase& Get(CameraEffectType type) { return *GetArray().at(size_t(type)); }

  // Whether one of them shows that writes into the material. The blurred picture is blended in by the main pass.
  bool IsEnabled(CameraMaterial material);

  void Reset(const CameraEffect& effect);
  // Brings the view to the model's values; see CameraEffectBase::Apply.
  static bool Apply(CameraEffect& effect, Params& model, Params& view, bool force);

  DESCRIBE(Params, depthOfField, bloom, blur, distortion, chromaticAberration, colorGrading, invert, binarization, tone,
           contrast, exposure, grain, frameBlend, unsharpMask, diffusion, vertexColor, vignette, sideColor, fxaa)
};

} // namespace camera_effect
