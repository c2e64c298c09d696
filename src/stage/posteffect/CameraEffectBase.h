#pragma once

#include "engine/base/Ref.h"
#include "engine/describe/Description.h"
#include "ui/WidgetClasses.h"

class CameraEffect;

// The effects that a camera's picture can get, in the order in which they are applied.
enum class CameraEffectType : int32_t {
  DepthOfField,
  Bloom,
  Blur,
  Distortion,
  ChromaticAberration,
  ColorGrading,
  Invert,
  Binarization,
  Tone,
  Contrast,
  Exposure,
  Grain,
  FrameBlend,
  UnsharpMask,
  Diffusion,
  VertexColor,
  Vignette,
  SideColor,
  Fxaa,
  sizeOf,
};
ENUM_NAMES(CameraEffectType, DepthOfField, Bloom, Blur, Distortion, ChromaticAberration, ColorGrading, Invert,
           Binarization, Tone, Contrast, Exposure, Grain, FrameBlend, UnsharpMask, Diffusion, VertexColor, Vignette,
           SideColor, Fxaa, sizeOf)

// The materials that effects write into, by what they draw: the first three have passes of their own, all other effects
// share two passes over the whole picture.
enum class CameraMaterial : uint8_t { DepthOfField, Bloom, Blur, Main, Final, sizeOf };

// One effect on the picture of a camera: plain values, and how they get into its material. What is done with all
// effects alike (defaults, copies, blends, the names in effect code) follows from the described fields.
class CameraEffectBase {
 public:
  float fade = 0; // 0: off

  virtual ~CameraEffectBase() = default;

  bool isActive() const { return fade > 0; }
  // Whether it shows.
  virtual bool isEnabled() const { return isActive(); }

  virtual const engine::Description& Fields() const = 0;
  virtual CameraMaterial MyMaterial() const = 0;
  // Whether effect code may set the field.
  virtual bool IsForCode(std::string_view /*field*/) const { return true; }
  // The texture that effect code may replace: "texture" or "animTexture". Null when the effect has none.
  engine::Ref<engine::Texture>* FindTexture(std::string_view field);

  // Gives it the defaults; the camera's effect has those of the textures.
  virtual void Reset(const CameraEffect& effect);
  // The others are of the same class.
  void Copy(const CameraEffectBase& from);
  bool Equals(const CameraEffectBase& other) const;
  // Makes the result a blend of the two: t = 0 is this one, 1 the target.
  void Lerp(const CameraEffectBase& target, float t, CameraEffectBase& result) const;

  // Writes the values into the material.
  void Apply(CameraEffect& effect);
  // Takes over those of the model, and writes them if that changes anything that shows. True when the camera's command
  // lists must be made anew.
  virtual bool Apply(CameraEffect& effect, const CameraEffectBase& model, bool force);

  DESCRIBE(CameraEffectBase, fade)

 protected:
  // Whether the way from these values to the model's changes the command lists.
  virtual bool NeedBuild(const CameraEffectBase& model) const { return isEnabled() != model.isEnabled(); }
  virtual void Write(engine::Material& material, CameraEffect& effect) = 0;
  virtual const CameraEffectBase& Defaults() const = 0;

 private:
  void* Start() { return dynamic_cast<void*>(this); }
  const void* Start() const { return dynamic_cast<const void*>(this); }
};

// The base of each effect: class Invert final : public CameraEffectOf<Invert, CameraMaterial::Main>.
template <class Self, CameraMaterial material>
class CameraEffectOf : public CameraEffectBase {
 public:
  const engine::Description& Fields() const override { return engine::DescriptionOf<Self>(); }
  CameraMaterial MyMaterial() const override { return material; }

 protected:
  const CameraEffectBase& Defaults() const override {
    static const Self defaults;
    return defaults;
  }
};
