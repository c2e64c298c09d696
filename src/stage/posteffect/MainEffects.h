#pragma once

#include "engine/draw/Texture.h"
#include "engine/math/Color.h"
#include "engine/math/Curve.h"
#include "stage/posteffect/CameraEffectBase.h"

// The effects of the first pass over the whole picture.
namespace camera_effect {

template <class Self>
using MainEffect = CameraEffectOf<Self, CameraMaterial::Main>;

class Distortion final : public MainEffect<Distortion> {
 public:
  engine::Ref<engine::Texture> texture; // red and green: which way the picture moves
  engine::Vector2 scale{4, 3};
  engine::Vector2 strength{0.1f, 0.1f};
  engine::Vector2 scroll{0, -0.2f};
  engine::Ref<engine::Texture> animTexture;
  float animSpeed = 1;
  float animStrength = 0;

  void Reset(const CameraEffect& effect) override;

  DESCRIBE_FROM(Distortion, CameraEffectBase, texture, scale, strength, scroll, animTexture, animSpeed, animStrength)

 private:
  void Write(engine::Material& material, CameraEffect& effect) override;
};

class ChromaticAberration final : public MainEffect<ChromaticAberration> {
 public:
  float scale = 0.025f; // of the fringes, which grow from the middle
  float shiftFade = 0;  // 1: the whole picture's colours part instead
  float shiftScale = 0.01f;

  bool isEnabled() const override { return fade > 0 || shiftFade > 0; }

  DESCRIBE_FROM(ChromaticAberration, CameraEffectBase, scale, shiftFade, shiftScale)

 private:
  void Write(engine::Material& material, CameraEffect& effect) override;
};

// Changes colours by a look-up texture: 16 squares side by side, one for each blue; red goes right, green up.
class ColorGrading final : public MainEffect<ColorGrading> {
 public:
  engine::Ref<engine::Texture> texture; // null: made of the curves
  engine::Curve curveR = engine::Curve::Linear(0, 0, 1, 1);
  engine::Curve curveG = engine::Curve::Linear(0, 0, 1, 1);
  engine::Curve curveB = engine::Curve::Linear(0, 0, 1, 1);

  bool Apply(CameraEffect& effect, const CameraEffectBase& model, bool force) override;

  DESCRIBE_FROM(ColorGrading, CameraEffectBase, texture, curveR, curveG, curveB)

 private:
  void Write(engine::Material& material, CameraEffect& effect) override;
};

class Invert final : public MainEffect<Invert> {
 public:
  engine::Color color = engine::Color::White;

  DESCRIBE_FROM(Invert, CameraEffectBase, color)

 private:
  void Write(engine::Material& material, CameraEffect& effect) override;
};

class Binarization final : public MainEffect<Binarization> {
 public:
  float threshold = 0.5f;

  DESCRIBE_FROM(Binarization, CameraEffectBase, threshold)

 private:
  void Write(engine::Material& material, CameraEffect& effect) override;
};

class Tone final : public MainEffect<Tone> {
 public:
  engine::Color color{0.42f, 0.29f, 0.16f};
  float multiply = 3;

  DESCRIBE_FROM(Tone, CameraEffectBase, color, multiply)

 private:
  void Write(engine::Material& material, CameraEffect& effect) override;
};

class Contrast final : public MainEffect<Contrast> {
 public:
  float threshold = 0.5f; // what is as bright stays so
  float strength = 1;

  DESCRIBE_FROM(Contrast, CameraEffectBase, threshold, strength)

 private:
  void Write(engine::Material& material, CameraEffect& effect) override;
};

class Exposure final : public MainEffect<Exposure> {
 public:
  DESCRIBE_FROM(Exposure, CameraEffectBase)

 private:
  void Write(engine::Material& material, CameraEffect& effect) override;
};

class Grain final : public MainEffect<Grain> {
 public:
  engine::Ref<engine::Texture> texture;
  engine::Vector2 scale{4, 4};
  float strength = 0.5f;

  void Reset(const CameraEffect& effect) override;

  DESCRIBE_FROM(Grain, CameraEffectBase, texture, scale, strength)

 private:
  void Write(engine::Material& material, CameraEffect& effect) override;
};

// Lays the picture of the frame before over the new one.
class FrameBlend final : public MainEffect<FrameBlend> {
 public:
  engine::Vector2 scale{1.05f, 1.05f};
  engine::Vector2 shift{0, 0};
  float rate = 0.7f;
  float centerU = 0; // of the growth, from the middle
  float centerV = 0;

  DESCRIBE_FROM(FrameBlend, CameraEffectBase, scale, shift, rate, centerU, centerV)

 private:
  void Write(engine::Material& material, CameraEffect& effect) override;
};

} // namespace camera_effect
