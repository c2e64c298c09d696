#pragma once

#include "engine/ui/graphics/MeshGraphic.h"

// An unseen rectangle that takes every touch in it.
class GraphicRaycastHitbox : public engine::MeshGraphic {
 protected:
  void OnPopulateMesh(engine::UiMesh&) override {}

  COMPONENT(GraphicRaycastHitbox, MeshGraphic)
};
