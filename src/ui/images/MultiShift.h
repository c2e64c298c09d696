#pragma once

#include "engine/math/Color.h"
#include "engine/ui/graphics/MeshEffect.h"

// Draws a widget several times behind itself, moved and in other colours: shadows, outlines.
class MultiShift : public engine::MeshEffect {
 public:
  engine::Color32 BaseColor() const { return baseColor_; }
  void SetBaseColor(const engine::Color32& color) { baseColor_ = color; }

  void ModifyMesh(engine::UiMesh&) override {}

 private:
  engine::Color32 baseColor_{0, 0, 0};

  COMPONENT(MultiShift, MeshEffect)
};
