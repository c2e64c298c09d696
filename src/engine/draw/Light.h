#pragma once

#include "engine/math/Color.h"
#include "engine/objects/Component.h"

namespace engine {

// Light from far away, along its object's forward direction. One shines at a time: the one enabled last.
// The light that comes from everywhere is the global value "AmbientColor".
class Light : public Component {
 public:
  Color color = Color::White;
  float intensity = 1;

  static Light* Current(); // null when it is dark
  // Hands it to the shaders. Cameras do that before they draw.
  static void Publish();

  void OnObjectEnabled() override;
  void OnObjectDisabled() override;

  COMPONENT(Light, Component, color, intensity)
};

} // namespace engine
