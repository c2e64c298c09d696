#pragma once

#include <optional>

#include "engine/objects/Component.h"

// Turns the texture that is projected over a stage: shaders follow the rotation of its object.
class LightmapProjectorDir : public engine::Component {
 public:
  engine::Vector3 scale{1, 1, 1};

  void OnFrame() override;

 private:
  std::optional<uint32_t> placement_; // that the shaders know

  COMPONENT(LightmapProjectorDir, Component, scale)
};
