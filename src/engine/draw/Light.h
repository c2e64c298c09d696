#pragma once

#include <memory>

#include "engine/draw/ShadowMap.h"
#include "engine/math/Color.h"
#include "engine/objects/Component.h"

namespace engine {

// Light from far away, along its object's forward direction. A camera sees by one: that which was enabled last of those
// that shine on a layer which it draws. The light that comes from everywhere is the global value "AmbientColor".
class Light : public Component {
 public:
  Color color = Color::White;
  float intensity = 1;
  uint32_t layers = UINT32_MAX; // one bit a layer: what it shines on, and what casts its shadows

  // Hard shadows: so many pixels to a side of their map; 0 for none.
  int32_t shadowResolution = 0;
  float shadowStrength = 1;
  float shadowBias = 0.002f; // metres by which a surface may lie behind itself
  // For all lights.
  static inline bool areShadowsOn = true;
  static inline float shadowDistance = 150; // metres from the camera up to which shadows fall

  static Light* For(uint32_t cameraLayers); // null when it is dark
  // Hands it to the shaders, with its shadows. Cameras do that before they draw.
  static void Publish(uint32_t cameraLayers);

  void OnObjectEnabled() override;
  void OnObjectDisabled() override;

 private:
  ShadowMap shadows_;

  COMPONENT(Light, Component, color, intensity, layers, shadowResolution, shadowStrength, shadowBias)
};

} // namespace engine
