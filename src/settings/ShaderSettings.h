#pragma once

#include "engine/describe/Description.h"
#include "engine/math/Color.h"

// The values that all shaders of stages, characters and effects share. What is set reaches the shaders at once.
namespace Kavik::ShaderSettings {

// Two fogs: one grows with the distance from the camera, one with the height. Both begin at `start`, are full at `end`.
struct Fog {
  engine::Color fogColor;
  engine::Color stageFogColor; // on the stage
  bool zEnable = false;
  float zStart = 0; // metres from the camera
  float zEnd = 0;
  bool yEnable = false;
  float yStart = 0; // metres above the ground
  float yEnd = 0;

  void Reset();

  DESCRIBE(Fog, fogColor, stageFogColor, zEnable, zStart, zEnd, yEnable, yStart, yEnd)
};

// May be changed in place; SetFog brings it to the shaders.
Fog& GetFog();
void SetFog(const Fog& fog);
// Brings it to the shaders without keeping it. It takes the tint of the stage as it is now.
void Apply(const Fog& fog);
void ClearFog();
bool enableFog(); // the switch above both fogs
void SetEnableFog(bool enable);

engine::Color fxAmbientColor();
void SetFxAmbientColor(const engine::Color& color);
engine::Color charaAmbientColor();
void SetCharaAmbientColor(const engine::Color& color);
engine::Color systemAmbientColor();
void SetSystemAmbientColor(const engine::Color& color);
engine::Color stageColor(); // tints the whole stage
void SetStageColor(const engine::Color& color);

// How bright shaders draw, so that bloom finds what shines. While they are off, all of them count as 1.
bool enableDynamicRangeScale();
void SetEnableDynamicRangeScale(bool enable);
float dynamicRangeScale();
void SetDynamicRangeScale(float scale);
float fxDynamicRangeScale();
void SetFxDynamicRangeScale(float scale);
float chrDynamicRangeScale();
void SetChrDynamicRangeScale(float scale);

void Reset();
// Runs by itself once the first scene is there.
void Initialize();

} // namespace Kavik::ShaderSettings
