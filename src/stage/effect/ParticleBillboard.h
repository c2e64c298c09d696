#pragma once

#include "engine/effects/ParticleSystem.h"

// Turns the particles beside it to whichever camera is about to draw them; their emitters have the facing Free.
class ParticleBillboard : public engine::Component, public engine::IDrawnHandler {
 public:
  bool enableRotateZ = false; // each keeps its own roll

  void OnBeforeDrawn(engine::Renderer& renderer, const engine::Camera& camera) override;

  COMPONENT(ParticleBillboard, Component, enableRotateZ)
};
