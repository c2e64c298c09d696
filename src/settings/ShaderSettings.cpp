/*
 * Keeps one copy of the values that shaders share and passes changes on to the engine's global
 * properties. Getters read that copy, while the setters of colours, scales and switches compare
 * with it first, so that an equal value costs no write. Apply turns a fog into linear factors and
 * mixes the current stage colour into its colours. Initialize puts the copy back to its defaults
 * and writes all of it without comparing.
 */
#include "settings/ShaderSettings.h"

#include "engine/base/Statics.h"
#include "engine/draw/Property.h"
#include "engine/objects/World.h"

namespace Kavik::ShaderSettings {
namespace {

using engine::Color;
using engine::Property;

// A colour that all shaders read; written only when it changes.
struct SharedColor {
  int property;
  Color color = Color::White;

  void Write() const { engine::GlobalProperties().SetColor(property, color); }
  void Set(const Color& value) {
    const Color way = value - color;
    // A squared distance over four channels, so the limit lies near 0.00001. One step of an 8-bit
    // channel, 1/255, squares to about 0.000015 and passes. A smaller difference isn't stored
    // either, so tiny steps add up until they are written.
    if (way.r * way.r + way.g * way.g + way.b * way.b + way.a * way.a < 9.9999994e-11f) return;
    color = value;
    Write();
  }
};

struct SharedScale {
  int property;
  float scale = 1;

  void Write(bool isOn) const { engine::GlobalProperties().SetFloat(property, isOn ? scale : 1); }
  void Set(float value, bool isOn) {
    // While the switch is off the scale is only stored; SetEnableDynamicRangeScale writes it when
    // it turns on.
    if (scale == value) return;
    scale = value;
    if (isOn) Write(true);
  }
};

struct State {
  Fog fog;
  bool enableFog = true;
  SharedColor fxAmbient{Property<"_Fx_AmbientColor">};
  SharedColor charaAmbient{Property<"_Chr_AmbientColor">};
  SharedColor systemAmbient{Property<"_Sys_AmbientColor">};
  SharedColor stage{Property<"_StageColor">};
  bool enableDynamicRangeScale = false;
  SharedScale dynamicRange{Property<"_DynamicRangeScale">};
  SharedScale fxDynamicRange{Property<"_FX_DynamicRangeScale">};
  SharedScale chrDynamicRange{Property<"_Chr_DynamicRangeScale">};
};

// Built at the first call, so it can be used during static initialization, whichever file starts
// first.
State& Now() {
  static State state;
  return state;
}

struct Range {
  float start = 1e7f; // so far away that there is no fog
  float end = 1e7f + 1;

  // What a height or a distance is multiplied by, and what is added, to get 1 at the start and 0 at the end.
  std::pair<float, float> Factors() const {
    // Equal ends would divide by zero: 5 and 5 become 5 and 5.01, a nearly sharp edge.
    const float to = end == start ? end + 0.01f : end;
    // From 1 to 100 this gives -1/99 and 100/99, so 1 yields 99/99 = 1 and 100 yields 0. Nothing
    // is clamped here.
    return {-1 / (to - start), to / (to - start)};
  }
};

const engine::AtFirstScene initialized(engine::AtFirstScene::After, Initialize);

} // namespace

void Fog::Reset() {
  *this = {.fogColor = Color::White,
           .stageFogColor = Color::White,
           .zEnable = true,
           .zStart = 1,
           .zEnd = 100,
           .yEnable = false,
           .yStart = 1,
           .yEnd = 50};
}

Fog& GetFog() {
  return Now().fog;
}

void SetFog(const Fog& fog) {
  Now().fog = fog;
  Apply(fog);
}

void Apply(const Fog& fog) {
  const State& now = Now();
  // A fog that is off still has to be written, with the far default range, or the shaders would
  // keep the factors of the last one.
  const Range heights = now.enableFog && fog.yEnable ? Range{fog.yStart, fog.yEnd} : Range();
  const Range distances = now.enableFog && fog.zEnable ? Range{fog.zStart, fog.zEnd} : Range();
  const auto [perHeight, atHeight0] = heights.Factors();
  const auto [perDistance, atDistance0] = distances.Factors();
  engine::PropertyBlock& shared = engine::GlobalProperties();
  shared.SetVector(Property<"kavik_FogParams">, {perHeight, atHeight0, perDistance, atDistance0});
  shared.SetColor(Property<"kavik_FogColor">, fog.fogColor * now.stage.color);
  shared.SetColor(Property<"kavik_StageFogColor">, fog.stageFogColor * now.stage.color);
}

void ClearFog() {
  Fog& fog = Now().fog;
  // Only the switches change: colours and ranges stay in the kept fog, for whoever turns it on
  // again through GetFog.
  fog.zEnable = fog.yEnable = false;
  Apply(fog);
}

bool enableFog() {
  return Now().enableFog;
}

void SetEnableFog(bool enable) {
  // The new switch is stored before Apply runs, because Apply reads it from the state.
  if (std::exchange(Now().enableFog, enable) != enable) Apply(Now().fog);
}

Color fxAmbientColor() {
  return Now().fxAmbient.color;
}
void SetFxAmbientColor(const Color& color) {
  Now().fxAmbient.Set(color);
}

Color charaAmbientColor() {
  return Now().charaAmbient.color;
}
void SetCharaAmbientColor(const Color& color) {
  Now().charaAmbient.Set(color);
}

Color systemAmbientColor() {
  return Now().systemAmbient.color;
}
void SetSystemAmbientColor(const Color& color) {
  Now().systemAmbient.Set(color);
}

Color stageColor() {
  return Now().stage.color;
}
void SetStageColor(const Color& color) {
  Now().stage.Set(color);
}

bool enableDynamicRangeScale() {
  return Now().enableDynamicRangeScale;
}

void SetEnableDynamicRangeScale(bool enable) {
  State& now = Now();
  if (std::exchange(now.enableDynamicRangeScale, enable) == enable) return;
  // Turning on brings out the scales stored meanwhile; turning off writes 1 and keeps them.
  for (const SharedScale* scale : {&now.dynamicRange, &now.fxDynamicRange, &now.chrDynamicRange}) scale->Write(enable);
}

float dynamicRangeScale() {
  return Now().dynamicRange.scale;
}
void SetDynamicRangeScale(float scale) {
  Now().dynamicRange.Set(scale, Now().enableDynamicRangeScale);
}

float fxDynamicRangeScale() {
  return Now().fxDynamicRange.scale;
}
void SetFxDynamicRangeScale(float scale) {
  Now().fxDynamicRange.Set(scale, Now().enableDynamicRangeScale);
}

float chrDynamicRangeScale() {
  return Now().chrDynamicRange.scale;
}
void SetChrDynamicRangeScale(float scale) {
  Now().chrDynamicRange.Set(scale, Now().enableDynamicRangeScale);
}

void Reset() {
  ClearFog();
  SetEnableFog(true);
  for (auto set : {SetFxAmbientColor, SetCharaAmbientColor, SetSystemAmbientColor, SetStageColor}) set(Color::White);
  SetEnableDynamicRangeScale(false);
  // The switch is off by now, so these only store 1; the shaders already have it.
  for (auto set : {SetDynamicRangeScale, SetFxDynamicRangeScale, SetChrDynamicRangeScale}) set(1);
}

void Initialize() {
  // Only now, so that the reset clears the values of all shaders before it comes here.
  static const engine::ClearedOnReset again(Initialize);
  State& now = Now();
  now = State();
  // A new State holds a fog with empty ranges. This fills in its usual colours and ranges, and
  // ClearFog then turns the distance fog off again.
  now.fog.Reset();
  ClearFog();
  // Set would find the defaults already stored and write nothing, so the writes are made directly.
  for (const SharedColor* color : {&now.fxAmbient, &now.charaAmbient, &now.systemAmbient, &now.stage}) color->Write();
  for (const SharedScale* scale : {&now.dynamicRange, &now.fxDynamicRange, &now.chrDynamicRange}) scale->Write(false);
}

} // namespace Kavik::ShaderSettings
