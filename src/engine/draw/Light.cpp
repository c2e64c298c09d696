/*
 * Keeps the enabled lights in the order of their enabling and hands one of them to the shaders as
 * global properties. Publish chooses it through For, draws its shadow map and writes direction,
 * colours and shadow settings, also when no light is found.
 */
#include "engine/draw/Light.h"

#include <algorithm>
#include <vector>

#include "engine/draw/Properties.h"
#include "engine/math/Scalars.h"
#include "engine/objects/SceneObject.h"

namespace engine {
namespace {

std::vector<Light*> enabledLights;

} // namespace

Light* Light::For(uint32_t cameraLayers) {
  // Runs from the newest to the oldest; the test comes before the decrement, so an empty list ends
  // at once.
  for (size_t i = enabledLights.size(); i-- > 0;) {
    if (enabledLights[i]->layers & cameraLayers) return enabledLights[i];
  }
  return nullptr;
}

void Light::Publish(uint32_t cameraLayers) {
  static const int direction = PropertyId("LightDirection"), color = PropertyId("LightColor"),
                   ambient = PropertyId("AmbientColor"), settings = PropertyId("ShadowSettings");
  Light* light = For(cameraLayers);
  PropertyBlock& global = GlobalProperties();
  Vector3 towards = light ? -light->Object().Forward() : Up;
  global.SetVector(direction, Vector4(towards, 0));
  // Filled in only while nobody has set an ambient colour.
  if (!global.Has(ambient)) global.SetColor(ambient, Color(0.25f, 0.25f, 0.25f));
  global.SetColor(color, light ? light->color * light->intensity : Color());

  // Stays 0 unless shadows are on, the light has a resolution and Draw returns true.
  float strength = 0;
  if (light && areShadowsOn && light->shadowResolution > 0) {
    if (light->shadows_.Draw(light->Object().Rotation(), light->layers, light->shadowResolution)) {
      strength = Clamp01(light->shadowStrength);
    }
  }
  global.SetVector(settings, {strength, light ? light->shadows_.DepthOf(light->shadowBias) : 0, shadowDistance, 0});
}

void Light::OnObjectEnabled() {
  enabledLights.push_back(this);
}

void Light::OnObjectDisabled() {
  std::erase(enabledLights, this);
  shadows_ = {};
}

} // namespace engine
