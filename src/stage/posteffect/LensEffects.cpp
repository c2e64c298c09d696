/*
 * Turns the settings of depth of field, bloom and blur into the numbers their shaders work with.
 * Much of it depends on the height of the screen texture, so that the look fits the resolution.
 * Values go to each effect's own material, but bloom also sets shader-wide settings, and blur also
 * writes to the main material, where its picture is blended in. NeedBuild tells which changes go
 * beyond material values and alter the passes themselves.
 */
#include "stage/posteffect/LensEffects.h"

#include <cmath>

#include "engine/draw/Property.h"
#include "engine/math/Scalars.h"
#include "settings/ShaderSettings.h"
#include "stage/posteffect/CameraEffect.h"

using engine::Material;
using engine::Property;

namespace camera_effect {
namespace {

float Height(const CameraEffect& effect) {
  // Without a screen texture 1 stands in, which keeps the logarithm in Levels defined.
  return effect.screenTex() ? float(effect.screenTex()->Height()) : 1;
}

} // namespace

// Depth of field

bool DepthOfField::IsForCode(std::string_view field) const {
  return field != "focusDistanceMin" && field != "exponential";
}

void DepthOfField::SetFocusDistance(Material* material, float distance) {
  focusDistance = std::max(distance, focusDistanceMin);
  // Only the two values that depend on the distance are written, so the focus can move without a
  // full Write.
  if (material) WriteDistance(*material);
}

void DepthOfField::WriteDistance(Material& material) const {
  const float distance = std::max(focusDistance, 0.0f);
  // The defaults give 5 * (11 - 2) = 45, so 1 / 45 is sent. At a distance of 0.5 it is -2.5; the
  // lower bound below then makes the factor 100000, an almost sudden change to full blur.
  const float reach = linearMaxRate * (std::pow(distance + 1, linearMaxExp) - 2); // from sharp to fully blurred
  material.SetFloat(Property<"_Distance">, distance);
  material.SetFloat(Property<"_PerDistance">, 1 / std::max(reach, 0.00001f));
}

void DepthOfField::Write(Material& material, CameraEffect& effect) {
  focusDistance = std::max(focusDistance, focusDistanceMin);
  WriteDistance(material);
  const engine::Vector2 size = effect.screenTex() ? effect.screenTex()->Size() : engine::Vector2(1);
  // Six pixels as a share of the height: 6 / 1080 is about 0.0056. Below 120 pixels the cap of
  // 0.05 takes over.
  const float widest = std::min(6 / size.y, 0.05f);
  material.SetFloat(Property<"_MaxCoC">, widest);
  material.SetFloat(Property<"_RcpMaxCoC">, 1 / widest);
  material.SetFloat(Property<"_RcpAspect">, size.y / size.x);
  material.SetFloat(Property<"_Exponential">, exponential);
  material.SetFloat(Property<"_BackBlurRate">, backBlurRate * fade);
  material.SetFloat(Property<"_FrontBlurRate">, isFrontBlur ? frontBlurRate * fade : 0);
}

// Bloom

bool Bloom::IsForCode(std::string_view field) const {
  return field == "fade" || field == "threshold" || field == "intensity" || field == "mulColor" || field == "addColor";
}

bool Bloom::NeedBuild(const CameraEffectBase& model) const {
  // The radius goes into the number of levels, and so into how many passes AddBloom records.
  return CameraEffectBase::NeedBuild(model) || radius != static_cast<const Bloom&>(model).radius;
}

float Bloom::Levels(int height) const {
  // May be below 1 for small pictures; AddBloom clamps it, here it is left as it is.
  return radius + std::log2(float(std::max(height, 1))) - 8;
}

void Bloom::Write(Material& material, CameraEffect& effect) {
  Kavik::ShaderSettings::SetDynamicRangeScale(dynamicRangeScale);
  Kavik::ShaderSettings::SetFxDynamicRangeScale(fxDynamicRangeScale);
  Kavik::ShaderSettings::SetChrDynamicRangeScale(0.5f);
  // Written when bloom is off too, as this is what switches the scales off for the other shaders.
  Kavik::ShaderSettings::SetEnableDynamicRangeScale(isEnabled());

  // The small addend keeps the division by knee below defined when the threshold is 0.
  const float knee = threshold * 0.5f + 0.00001f, levels = Levels(int(Height(effect)) >> (highQuality ? 0 : 1));
  // In linear light, as the glow is reckoned.
  material.SetFloat(Property<"_Threshold">, std::pow(threshold, 2.2f));
  material.SetVector(Property<"_Curve">, {threshold - knee, 2 * knee, 0.25f / knee, 0});
  material.SetFloat(Property<"_PrefilterOffs">, !highQuality && antiFlicker ? -0.5f : 0);
  // The fraction of the levels plus a half, so the radius works smoothly between whole levels.
  // Height 1080 at half size gives 5.08 levels, and 0.58 is sent.
  material.SetFloat(Property<"_SampleScale">, levels + 0.5f - std::trunc(levels));
  material.SetFloat(Property<"_Intensity">, std::max(intensity * fade, 0.0f));
  material.SetColor(Property<"_MulColor">, mulColor);
  material.SetColor(Property<"_AddColor">, addColor);
  material.SetKeyword(Property<"HIGH_QUALITY">, highQuality);
  material.SetKeyword(Property<"ANTI_FLICKER">, antiFlicker);
}

// Blur

bool Blur::NeedBuild(const CameraEffectBase& model) const {
  const bool isBokeh = type == Type::Bokeh, becomesBokeh = static_cast<const Blur&>(model).type == Type::Bokeh;
  // Only Bokeh uses the material in the first copy of AddBlurred. Changes among the other types
  // need just new keywords.
  return CameraEffectBase::NeedBuild(model) || isBokeh != becomesBokeh;
}

void Blur::Write(Material& material, CameraEffect& effect) {
  const bool isDouble = type == Type::RadialDouble || type == Type::DirectionalDouble;
  const float size = isDouble ? strength * 0.5f : strength;
  engine::Vector2 step;
  switch (type) {
    case Type::Bokeh:
      step = engine::Vector2(size * 0.00007f);
      break;
    case Type::Radial:
    case Type::RadialDouble:
    case Type::RadialBoth:
      step = engine::Vector2(size * 0.0002f);
      break;
    default:
      const float direction = angle * engine::DegreesToRadians;
      // Strength 50 at 90 degrees gives a step of about (0, 0.005); the double kind takes half of
      // that.
      step = engine::Vector2(std::cos(direction), std::sin(direction)) * (size * 0.0001f);
  }
  material.SetVector(Property<"_DirectionalBlurPrms">, {step.x, step.y, 0, 0});
  const int keywords[] = {Property<"_BLURTYPE_BOKEH">,           Property<"_BLURTYPE_RADIAL">,
                          Property<"_BLURTYPE_RADIAL_DOUBLE">,   Property<"_BLURTYPE_RADIAL_BOTH">,
                          Property<"_BLURTYPE_DIRECTIONAL">,     Property<"_BLURTYPE_DIRECTIONAL_DOUBLE">,
                          Property<"_BLURTYPE_DIRECTIONAL_BOTH">};
  // The list must follow the order of BlurType: the index chooses the one keyword that is on.
  for (size_t i = 0; i < std::size(keywords); i++) material.SetKeyword(keywords[i], i == size_t(type));

  // The fade acts where the blurred picture is mixed in, so it goes to the main material and not
  // to the blur's own.
  Material* main = effect.material(CameraMaterial::Main);
  if (!main) return;
  main->SetKeyword(Property<"APPLY_BLUR">, isEnabled());
  if (isEnabled()) main->SetFloat(Property<"_BlurAlpha">, fade);
}

} // namespace camera_effect
