/*
 * Sends the fog, textures, colours and shadow distance of a scene to shader state that all scenes
 * share, and puts neutral values there afterwards. Apply runs each part in turn, and a part
 * without its texture falls back to its own Cleanup. The first object to apply becomes the
 * instance, and its teardown is what resets everything.
 */
#include "stage/scene/StageShaderSettings.h"

#include "engine/draw/Light.h"
#include "engine/draw/Property.h"
#include "ui/root/UIUtility.h"

using engine::Property;

void StageShaderSettings::Apply() {
  // A later object does not take over the instance, yet its values are still sent below and
  // replace those sent before.
  if (!instance_) instance_ = this;
  Kavik::ShaderSettings::SetFog(fog);
  cloudShadow.Apply();
  lut.Apply();
  realtimeShadow.Apply();
  chara.Apply();
  effect.Apply();
}

void StageShaderSettings::Cleanup() {
  Kavik::ShaderSettings::ClearFog();
  LUT::Cleanup();
  CloudShadow::Cleanup();
  RealtimeShadow::Cleanup();
  Chara::Cleanup();
  Effect::Cleanup();
}

void StageShaderSettings::OnTeardown() {
  // The end of an object that is not the instance must not wipe values that the instance still
  // stands for.
  if (instance_.Get() != this) return;
  instance_ = nullptr;
  Cleanup();
}

void StageShaderSettings::LUT::Apply() const {
  if (!tex) return Cleanup();
  engine::PropertyBlock& shared = engine::GlobalProperties();
  const engine::Vector2 size = tex->Size();
  shared.SetTexture(Property<"_StageLUT">, tex.Get());
  // Size of a texel, then the last index along a square's side: a texture of 256 by 16 gives
  // 1/256, 1/16 and 15.
  shared.SetVector(Property<"_StageLUTParams">, {1 / size.x, 1 / size.y, size.y - 1, 0});
}

void StageShaderSettings::LUT::Cleanup() {
  engine::GlobalProperties().SetTexture(Property<"_StageLUT">, UIUtility::GetBlackTexture());
}

void StageShaderSettings::CloudShadow::Apply() const {
  if (!tex) return Cleanup();
  engine::PropertyBlock& shared = engine::GlobalProperties();
  shared.SetTexture(Property<"_CloudShadowTex">, tex.Get());
  // Tiling fills x and y, the scroll speed z and w.
  shared.SetVector(Property<"_CloudShadowParam">, {tiling, scrollSpeed});
}

void StageShaderSettings::CloudShadow::Cleanup() {
  engine::PropertyBlock& shared = engine::GlobalProperties();
  shared.SetTexture(Property<"_CloudShadowTex">, UIUtility::GetWhiteTexture()); // no clouds
  shared.SetVector(Property<"_CloudShadowParam">, {0.5f, 0.5f, 1, 1});
}

void StageShaderSettings::RealtimeShadow::Apply() const {
  // A callback takes over entirely: distance is then not applied here, though the callback can
  // read it from the part it is given.
  if (applyFunc) {
    applyFunc(*this);
  } else {
    engine::Light::shadowDistance = distance;
  }
}

void StageShaderSettings::RealtimeShadow::Cleanup() {
  engine::Light::shadowDistance = defauntDistance;
}

void StageShaderSettings::Chara::Apply() const {
  Kavik::ShaderSettings::SetCharaAmbientColor(ambientColor);
}

void StageShaderSettings::Chara::Cleanup() {
  Kavik::ShaderSettings::SetCharaAmbientColor(engine::Color::White);
}

void StageShaderSettings::Effect::Apply() const {
  Kavik::ShaderSettings::SetFxAmbientColor(ambientColor);
}

void StageShaderSettings::Effect::Cleanup() {
  Kavik::ShaderSettings::SetFxAmbientColor(engine::Color::White);
}
