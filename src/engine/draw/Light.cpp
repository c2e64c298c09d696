#include "engine/draw/Light.h"

#include <vector>

#include "engine/draw/Properties.h"
#include "engine/objects/SceneObject.h"

namespace engine {
namespace {

std::vector<Light*> enabledLights;

} // namespace

Light* Light::Current() {
  return enabledLights.empty() ? nullptr : enabledLights.back();
}

void Light::Publish() {
  static const int direction = PropertyId("LightDirection"), color = PropertyId("LightColor"),
                   ambient = PropertyId("AmbientColor");
  const Light* light = Current();
  Vector3 towards = light ? -light->Object().Forward() : Up;
  GlobalProperties().SetVector(direction, Vector4(towards, 0));
  if (!GlobalProperties().Has(ambient)) GlobalProperties().SetColor(ambient, Color(0.25f, 0.25f, 0.25f));
  GlobalProperties().SetColor(color, light ? light->color * light->intensity : Color());
}

void Light::OnObjectEnabled() {
  enabledLights.push_back(this);
}

void Light::OnObjectDisabled() {
  std::erase(enabledLights, this);
}

} // namespace engine
