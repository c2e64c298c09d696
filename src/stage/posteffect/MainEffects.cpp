/*
 * Writes the effects of the main pass into its material, and builds the look-up texture for colour
 * grading from curves. Effects with a keyword stop after switching it off; the others send neutral
 * or faded values through the same path. Several pack their numbers into the scale and offset of a
 * texture slot, so those are parameters for the shader and not only a placement. Colour grading
 * also has a step before Write: its Apply renews the camera's look-up texture, which Write then
 * binds.
 */
#include "stage/posteffect/MainEffects.h"

#include <array>

#include "engine/draw/Property.h"
#include "stage/posteffect/CameraEffect.h"

using engine::Material;
using engine::Property;

namespace camera_effect {
namespace {

// Gives the texture the form in which the shader reads it.
std::unique_ptr<engine::Texture> MakeLut(const ColorGrading& grading) {
  constexpr int steps = 16;
  std::array<engine::Color32, steps * steps * steps> pixels;
  // Divides by 15, not 16, so that the first step reads the curve at 0 and the last exactly at 1.
  auto at = [](const engine::Curve& curve, int step) { return curve.Evaluate(float(step) / (steps - 1)); };
  for (int g = 0; g < steps; g++) {
    for (int b = 0; b < steps; b++) {
      for (int r = 0; r < steps; r++) {
        const engine::Color color(at(grading.curveR, r), at(grading.curveG, g), at(grading.curveB, b), 0);
        // Sixteen tiles side by side, 256 by 16 pixels: red runs within a tile, blue chooses the
        // tile, green the row. Red 3, green 2, blue 1 lands at (2 * 16 + 1) * 16 + 3 = 531, which
        // is row 2, column 19.
        pixels[size_t((g * steps + b) * steps + r)] = engine::Color32(color);
      }
    }
  }
  auto lut = std::make_unique<engine::Texture>(steps * steps, steps);
  lut->SetPixels(std::as_bytes(std::span(pixels)));
  return lut;
}

} // namespace

void Distortion::Reset(const CameraEffect& effect) {
  CameraEffectBase::Reset(effect);
  // Comes after the base reset, so the camera's texture has the last word.
  texture = effect.distortionTexture;
}

void Distortion::Write(Material& material, CameraEffect&) {
  if (!CameraEffect::SetKeyword(material, Property<"APPLY_DISTORTION">, isEnabled())) return;
  material.SetTexture(Property<"_DistortionTex">, texture.Get());
  material.SetTextureScale(Property<"_DistortionTex">, scale);
  // The offset carries the strength, already weighted by the fade.
  material.SetTextureOffset(Property<"_DistortionTex">, strength * fade);
  material.SetFloat(Property<"_DistortionScrollU">, scroll.x);
  material.SetFloat(Property<"_DistortionScrollV">, scroll.y);
  material.SetTexture(Property<"_DistortionAnimTex">, animTexture.Get());
  material.SetFloat(Property<"_DistortionAnimSpeed">, animSpeed);
  material.SetFloat(Property<"_DistortionAnimStrength">, animStrength);
}

void ChromaticAberration::Write(Material& material, CameraEffect&) {
  if (!CameraEffect::SetKeyword(material, Property<"APPLY_CHANNEL_SHIFT">, isEnabled())) return;
  // shiftFade moves the effect from one kind to the other: at 0 only this value counts, at 1 only
  // the next. With shiftFade 0.25, fade 1 and scale 2 this one is 1.5.
  material.SetFloat(Property<"_ChromaticAberrationValue">, (1 - shiftFade) * fade * scale);
  material.SetFloat(Property<"_ChannelShiftValue">, shiftScale * shiftFade);
}

// Also keeps the look-up texture up to date, while there is need for it.
bool ColorGrading::Apply(CameraEffect& effect, const CameraEffectBase& model, bool force) {
  const auto& wanted = static_cast<const ColorGrading&>(model);
  // A texture given by the model takes precedence, so no look-up texture is built beside it.
  const bool needsLut =
      wanted.isActive() && !wanted.texture && !wanted.curveR.keys.empty() && !wanted.curveG.keys.empty();
  const bool hasCurves =
      curveR.keys == wanted.curveR.keys && curveG.keys == wanted.curveG.keys && curveB.keys == wanted.curveB.keys;
  // When needed, it is old if there is none yet or the curves differ from those held here. When
  // not needed, it is old if one still exists, which the next line then drops.
  const bool isLutOld = needsLut ? !effect.lut || !hasCurves : effect.lut != nullptr;
  if (isLutOld) effect.lut = needsLut ? MakeLut(wanted) : nullptr;
  // Forced after a renewal, because the material has to be given the new texture even if no other
  // value changed.
  return CameraEffectBase::Apply(effect, model, force || isLutOld);
}

void ColorGrading::Write(Material& material, CameraEffect& effect) {
  if (!CameraEffect::SetKeyword(material, Property<"APPLY_COLOR_GRADING">, isEnabled())) return;
  material.SetTexture(Property<"_LUT">, texture ? texture.Get() : effect.lut.get());
  material.SetFloat(Property<"_LUTAlpha">, fade);
}

void Invert::Write(Material& material, CameraEffect&) {
  // Without a keyword, a fade of 0 makes the alpha 0, whatever the colour.
  material.SetVector(Property<"_InvertColor">, {color.r, color.g, color.b, color.a * fade});
}

void Binarization::Write(Material& material, CameraEffect&) {
  material.SetFloat(Property<"_BinarizationAlpha">, fade);
  material.SetFloat(Property<"_BinarizationThreshold">, threshold);
}

void Tone::Write(Material& material, CameraEffect&) {
  // multiply scales only the colour; the fade acts on the alpha alone.
  material.SetVector(Property<"_ToneColor">,
                     {multiply * color.r, multiply * color.g, multiply * color.b, color.a * fade});
}

void Contrast::Write(Material& material, CameraEffect&) {
  material.SetFloat(Property<"_ContrastThreshold">, threshold);
  material.SetFloat(Property<"_ContrastStrength">, strength * fade);
}

void Exposure::Write(Material& material, CameraEffect&) {
  // The fourth power makes the fade start gently: 0.5 gives 0.0625, while 0 and 1 stay as they
  // are.
  material.SetFloat(Property<"_ExposureValue">, fade * fade * fade * fade);
}

void Grain::Reset(const CameraEffect& effect) {
  CameraEffectBase::Reset(effect);
  texture = effect.grainTexture;
}

void Grain::Write(Material& material, CameraEffect&) {
  if (!CameraEffect::SetKeyword(material, Property<"APPLY_GRAIN">, fade > 0 && strength > 0)) return;
  material.SetTexture(Property<"_GrainTex">, texture.Get());
  material.SetTextureScale(Property<"_GrainTex">, scale);
  // Strength and fade travel in the two halves of the offset, apart from each other.
  material.SetTextureOffset(Property<"_GrainTex">, {strength, fade});
}

void FrameBlend::Write(Material& material, CameraEffect&) {
  if (!CameraEffect::SetKeyword(material, Property<"APPLY_FRAME_BLEND">, isEnabled())) return;
  // The inverse, as a larger texture scale repeats the picture more: to show it twice as large,
  // 0.5 is sent.
  material.SetTextureScale(Property<"_FrameBlendTex">, 1.0f / scale);
  material.SetTextureOffset(Property<"_FrameBlendTex">, shift);
  material.SetFloat(Property<"_FrameBlendRate">, rate * fade);
  // The fields count from the middle of the picture, texture coordinates from its edge: 0 becomes
  // 0.5.
  material.SetFloat(Property<"_FrameBlendU">, centerU + 0.5f);
  material.SetFloat(Property<"_FrameBlendV">, centerV + 0.5f);
}

} // namespace camera_effect
