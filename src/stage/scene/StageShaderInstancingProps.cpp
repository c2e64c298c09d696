/*
 * Collects the values that are switched on into a fresh property block and hands it to the
 * renderer on the same object. What is not in the block is left to the material. Disabling the
 * object empties the block again, so the renderer falls back to its material alone.
 */
#include "stage/scene/StageShaderInstancingProps.h"

#include "engine/draw/Renderer.h"
#include "engine/math/Scalars.h"
#include "engine/objects/SceneObject.h"

namespace {

// Takes what is switched on, by the names that shaders know.
class Values {
 public:
  // A value that is off is left out rather than sent as a default, which would hide the material's
  // own.
  void Add(bool enabled, const char* name, float value) {
    if (enabled) block.SetFloat(engine::PropertyId(name), value);
  }
  void Add(bool enabled, const char* name, const engine::Vector4& value) {
    if (enabled) block.SetVector(engine::PropertyId(name), value);
  }
  void Add(bool enabled, const char* name, const engine::Color& value) {
    if (enabled) block.SetColor(engine::PropertyId(name), value);
  }

  engine::PropertyBlock block;
};

// From white to the colour; the alpha is always its own.
engine::Color Strengthen(const engine::Color& color, float power) {
  // Red at a power of 0.25 becomes (1, 0.75, 0.75); 0 gives white and 1 the colour itself.
  engine::Color tint = engine::Lerp(engine::Color::White, color, power);
  tint.a = color.a;
  return tint;
}

} // namespace

void StageShaderInstancingProps::Apply() {
  auto* renderer = Get<engine::Renderer>();
  if (!renderer) return;
  Values values;
  values.Add(enabledMainColor, "_MainColor", Strengthen(mainColor, mainColorPower));
  values.Add(enabledMainTexST, "_MainTex_ST", mainTexST);
  values.Add(enabledSpecularPower, "_SpecularPower", specularPower);
  values.Add(enabledSpecularColor, "_SpecularColor", specularColor);
  values.Add(enabledEmissionPower, "_EmissionPower", emissionPower);
  values.Add(enabledEmissionColor, "_EmissionColor", emissionColor);
  values.Add(enabledSubColor, "_SubColor", subColor);
  values.Add(enabledSubTexST, "_SubTex_ST", subTexST);
  // One switch covers both axes, which the shader takes as two separate floats.
  values.Add(enabledSubScrollSpeed, "_SubScrollSpeedU", subScrollSpeed.x);
  values.Add(enabledSubScrollSpeed, "_SubScrollSpeedV", subScrollSpeed.y);
  values.Add(enabledInteriorTexST, "_InteriorTex_ST", interiorTexST);
  values.Add(enabledInteriorColor0, "_InteriorColor0", interiorColor0);
  values.Add(enabledInteriorColor1, "_InteriorColor1", interiorColor1);
  values.Add(enabledPseudoPerspectiveStrength, "_PseudoPerspective_Strength", pseudoPerspectiveStrength);
  values.Add(enabledCloudShadowPower, "_CloudShadowPower", cloudShadowPower);
  // Replaces the whole block, so a value switched off since the last call disappears. Properties
  // that others had put on this renderer go with it.
  renderer->properties = std::move(values.block);
}

void StageShaderInstancingProps::OnObjectDisabled() {
  if (auto* renderer = Get<engine::Renderer>()) renderer->properties.Clear();
}
