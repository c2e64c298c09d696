/*
 * Hands the values of the last pass's effects to its material. Most effects first set a shader
 * keyword from isEnabled and stop there if it is off, so the material keeps its former values
 * until the effect is on again. VertexColor has no such keyword and is written in full whenever
 * Write runs. Fade is sent by itself or multiplied into the strengths, depending on the effect.
 */
#include "stage/posteffect/FinalEffects.h"

#include <algorithm>
#include <limits>

#include "engine/draw/Property.h"
#include "stage/posteffect/CameraEffect.h"

using engine::Material;
using engine::Property;

namespace camera_effect {
namespace {

// Tunings of the method: first those for the whole picture, then those of its quicker form.
struct FxaaPreset {
  // The rows of the table fill these by position, so a new order here needs the same order there.
  // These three go to "_QualitySettings", the next four to "_ConsoleSettings".
  float subpixelRemoval, edgeThreshold, leastLuminance;
  float consoleSpread, consoleSharpness, consoleEdgeThreshold, consoleLeastLuminance;
};
// Indexed by the value of FxaaQuality, so the rows must follow the order of that enum.
constexpr FxaaPreset presets[] = {
    {0, 0.333f, 0.0833f, 0.33f, 8, 0.25f, 0.06f},     // ExtremePerformance
    {0.25f, 0.25f, 0.0833f, 0.33f, 8, 0.125f, 0.06f}, // Performance
    {0.75f, 0.166f, 0.0833f, 0.5f, 8, 0.125f, 0.05f}, // Default
    {1, 0.125f, 0.0625f, 0.5f, 4, 0.125f, 0.04f},     // Quality
    {1, 0.063f, 0.0312f, 0.5f, 2, 0.125f, 0.04f},     // ExtremeQuality
};

// Lets the shader get a factor in place of a divisor: 0.5 becomes 2. A scale of 0 becomes the
// largest finite float, as a division would give infinity.
float Inverse(float scale) {
  return scale == 0 ? std::numeric_limits<float>::max() : 1 / scale;
}

} // namespace

void UnsharpMask::Write(Material& material, CameraEffect&) {
  if (!CameraEffect::SetKeyword(material, Property<"APPLY_SHARP">, isEnabled())) return;
  material.SetFloat(Property<"_SharpAlpha">, fade);
  material.SetFloat(Property<"_SharpOffset">, offset);
  material.SetFloat(Property<"_SharpStrength">, strength);
}

void Diffusion::Write(Material& material, CameraEffect&) {
  if (!CameraEffect::SetKeyword(material, Property<"APPLY_DIFFUSION">, isEnabled())) return;
  // With the default values this sends 3 * 0.89 = 2.67, 3.87 and 2.16.
  material.SetVector(Property<"_DiffusuionParams">,
                     {sampleOffset * sampleOffset0, sampleOffset * sampleOffset1, sampleOffset * sampleOffset2, 0});
  material.SetVector(Property<"_DiffusuionParams2">, {overlay * fade, fade * screen, 0, 0});
}

void VertexColor::Write(Material& material, CameraEffect&) {
  // Sent even when it is 0, since no keyword tells the shader that the effect is off.
  material.SetFloat(Property<"_VertexColorFade">, fade);
  material.SetColor(Property<"_VertexColor00">, color00);
  material.SetColor(Property<"_VertexColor01">, color01);
  material.SetColor(Property<"_VertexColor10">, color10);
  material.SetColor(Property<"_VertexColor11">, color11);
}

void Vignette::Reset(const CameraEffect& effect) {
  CameraEffectBase::Reset(effect);
  // Set after the base reset, so that the camera's own texture is what remains.
  texture = effect.vignetteTexture;
}

void Vignette::Write(Material& material, CameraEffect&) {
  if (!CameraEffect::SetKeyword(material, Property<"APPLY_VIGNETTE">, isEnabled())) return;
  material.SetColor(Property<"_VignetteColor">, color);
  // Fade is folded into the strength; the shader gets no separate value for it here.
  material.SetVector(Property<"_VignetteParam">, {centerU, centerV, strength * fade, 0});
  material.SetTexture(Property<"_VignetteTex">, texture.Get());
}

void SideColor::Write(Material& material, CameraEffect&) {
  if (!CameraEffect::SetKeyword(material, Property<"APPLY_SIDE_COLOR">, isEnabled())) return;
  material.SetFloat(Property<"_SideColorFade">, fade);
  // The order is left, right, bottom, top. The default scales 0, 0, 0.5 and 0.5 give the largest
  // float twice, then 2 and 2.
  material.SetVector(Property<"_SideColorScale">, {Inverse(scaleL), Inverse(scaleR), Inverse(scaleB), Inverse(scaleU)});
  material.SetColor(Property<"_SideColorL">, colorL);
  material.SetColor(Property<"_SideColorR">, colorR);
  material.SetColor(Property<"_SideColorB">, colorB);
  material.SetColor(Property<"_SideColorU">, colorU);
}

void Fxaa::Reset(const CameraEffect& effect) {
  // Saved around the base reset, which would otherwise decide the fade.
  const float kept = fade;
  CameraEffectBase::Reset(effect);
  fade = kept;
}

void Fxaa::Write(Material& material, CameraEffect&) {
  if (!CameraEffect::SetKeyword(material, Property<"APPLY_FXAA">, isEnabled())) return;
  // A number outside the enum takes the nearest row: -1 reads the first and 7 the last.
  const FxaaPreset& preset = presets[std::clamp(int(quality), 0, int(std::size(presets)) - 1)];
  material.SetVector(Property<"_QualitySettings">,
                     {preset.subpixelRemoval, preset.edgeThreshold, preset.leastLuminance, 0});
  material.SetVector(Property<"_ConsoleSettings">, {preset.consoleSpread, preset.consoleSharpness,
                                                    preset.consoleEdgeThreshold, preset.consoleLeastLuminance});
}

} // namespace camera_effect
