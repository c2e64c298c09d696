#pragma once

#include "engine/draw/Texture.h"
#include "engine/math/Color.h"
#include "stage/posteffect/CameraEffectBase.h"

// The effects of the last pass over the whole picture.
namespace camera_effect {

template <class Self>
using FinalEffect = CameraEffectOf<Self, CameraMaterial::Final>;

enum class FxaaQuality : int32_t { ExtremePerformance, Performance, Default, Quality, ExtremeQuality };
ENUM_NAMES(FxaaQuality, ExtremePerformance, Performance, Default, Quality, ExtremeQuality)

class UnsharpMask final : public FinalEffect<UnsharpMask> {
 public:
  float offset = 0.6f; // to the neighbours that are looked at, in pixels
  float strength = 1.5f;

  bool isEnabled() const override { return fade > 0 && strength > 0; }

  DESCRIBE_FROM(UnsharpMask, CameraEffectBase, offset, strength)

 private:
  void Write(engine::Material& material, CameraEffect& effect) override;
};

// Soft light, as if through a fine veil.
class Diffusion final : public FinalEffect<Diffusion> {
 public:
  float sampleOffset = 3; // times each of the next three
  float sampleOffset0 = 0.89f;
  float sampleOffset1 = 1.29f;
  float sampleOffset2 = 0.72f;
  float overlay = 0.5f;
  float screen = 0.5f;

  bool isEnabled() const override { return fade > 0 && (overlay != 0 || screen != 0); }

  DESCRIBE_FROM(Diffusion, CameraEffectBase, sampleOffset, sampleOffset0, sampleOffset1, sampleOffset2, overlay, screen)

 private:
  void Write(engine::Material& material, CameraEffect& effect) override;
};

// Colours between the four corners: color10 is the right one at the bottom.
class VertexColor final : public FinalEffect<VertexColor> {
 public:
  engine::Color color00{1, 1, 1, 0};
  engine::Color color01{1, 1, 1, 0};
  engine::Color color10{1, 1, 1, 0};
  engine::Color color11{1, 1, 1, 1};

  DESCRIBE_FROM(VertexColor, CameraEffectBase, color00, color01, color10, color11)

 private:
  void Write(engine::Material& material, CameraEffect& effect) override;
};

class Vignette final : public FinalEffect<Vignette> {
 public:
  engine::Ref<engine::Texture> texture; // white where the colour lies over the picture
  float strength = 1.5f;
  engine::Color color{0, 0, 0, 0};
  float centerU = 0;
  float centerV = 0;

  bool isEnabled() const override { return fade > 0 && texture; }
  void Reset(const CameraEffect& effect) override;

  DESCRIBE_FROM(Vignette, CameraEffectBase, texture, strength, color, centerU, centerV)

 private:
  void Write(engine::Material& material, CameraEffect& effect) override;
};

// Colours that come in from the edges. A scale is how far: a share of the picture.
class SideColor final : public FinalEffect<SideColor> {
 public:
  engine::Color colorL{0, 0, 0, 0};
  float scaleL = 0;
  engine::Color colorR{0, 0, 0, 0};
  float scaleR = 0;
  engine::Color colorB{0, 0, 0, 0}; // from below
  float scaleB = 0.5f;
  engine::Color colorU{1, 1, 1, 1};
  float scaleU = 0.5f;

  bool isEnabled() const override { return fade > 0 && (scaleL > 0 || scaleR > 0 || scaleB > 0 || scaleU > 0); }

  DESCRIBE_FROM(SideColor, CameraEffectBase, colorL, scaleL, colorR, scaleR, colorB, scaleB, colorU, scaleU)

 private:
  void Write(engine::Material& material, CameraEffect& effect) override;
};

// Smooths jagged edges.
class Fxaa final : public FinalEffect<Fxaa> {
 public:
  using Quality = FxaaQuality;

  Quality quality = Quality::Default;

  void Reset(const CameraEffect& effect) override; // keeps the fade

  DESCRIBE_FROM(Fxaa, CameraEffectBase, quality)

 private:
  void Write(engine::Material& material, CameraEffect& effect) override;
};

} // namespace camera_effect
