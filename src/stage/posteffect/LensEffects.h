#pragma once

#include "engine/math/Color.h"
#include "stage/posteffect/CameraEffectBase.h"

namespace engine {
class Material;
} // namespace engine

// The effects that have passes and materials of their own.
namespace camera_effect {

enum class BlurType : int32_t {
  Bokeh,
  Radial,
  RadialDouble,
  RadialBoth,
  Directional,
  DirectionalDouble,
  DirectionalBoth,
};
ENUM_NAMES(BlurType, Bokeh, Radial, RadialDouble, RadialBoth, Directional, DirectionalDouble, DirectionalBoth)

class DepthOfField final : public CameraEffectOf<DepthOfField, CameraMaterial::DepthOfField> {
 public:
  float focusDistanceMin = 0;
  float focusDistance = 10; // what lies there is sharp
  float linearMaxRate = 5;  // these two: how the blur grows with the distance from there
  float linearMaxExp = 1;
  float exponential = 1;
  float backBlurRate = 1;
  bool isFrontBlur = true;
  float frontBlurRate = 5;

  // Also writes it into the material, if there is one.
  void SetFocusDistance(engine::Material* material, float distance);

  bool IsForCode(std::string_view field) const override;

  DESCRIBE_FROM(DepthOfField, CameraEffectBase, focusDistanceMin, focusDistance, linearMaxRate, linearMaxExp,
                exponential, backBlurRate, isFrontBlur, frontBlurRate)

 private:
  void Write(engine::Material& material, CameraEffect& effect) override;
  void WriteDistance(engine::Material& material) const;
};

class Bloom final : public CameraEffectOf<Bloom, CameraMaterial::Bloom> {
 public:
  float threshold = 1; // the brightness from which it glows, as the eye sees it
  float intensity = 0.4f;
  float radius = 4;
  bool highQuality = false;
  bool antiFlicker = false;
  bool enableCurve = false; // has no effect
  engine::Color mulColor{1, 1, 1};
  engine::Color addColor{0, 0, 0};
  float dynamicRangeScale = 0.5f; // for the shaders of stages, while there is bloom
  float fxDynamicRangeScale = 0.5f;

  bool isEnabled() const override { return fade > 0 && intensity > 0; }
  bool IsForCode(std::string_view field) const override;

  // How often the picture is halved, for one of that height; with a fraction.
  float Levels(int height) const;

  DESCRIBE_FROM(Bloom, CameraEffectBase, threshold, intensity, radius, highQuality, antiFlicker, enableCurve, mulColor,
                addColor, dynamicRangeScale, fxDynamicRangeScale)

 private:
  void Write(engine::Material& material, CameraEffect& effect) override;
  bool NeedBuild(const CameraEffectBase& model) const override;
};

class Blur final : public CameraEffectOf<Blur, CameraMaterial::Blur> {
 public:
  using Type = BlurType;

  Type type = Type::Bokeh;
  float strength = 50;
  float angle = 0; // of the directional kinds, in degrees

  bool isEnabled() const override { return fade > 0 && strength != 0; }

  DESCRIBE_FROM(Blur, CameraEffectBase, type, strength, angle)

 private:
  void Write(engine::Material& material, CameraEffect& effect) override;
  bool NeedBuild(const CameraEffectBase& model) const override;
};

} // namespace camera_effect
