#pragma once

#include <vector>

#include "engine/ui/graphics/MeshGraphic.h"

// The dark over the whole screen, with holes where something is to be seen.
class AdventureShade : public engine::MeshGraphic {
 public:
  void SetHoles(const std::vector<engine::Rect>& holes); // in its own space

  COMPONENT(AdventureShade, engine::MeshGraphic)

 protected:
  void OnPopulateMesh(engine::UiMesh& mesh) override;

 private:
  std::vector<engine::Rect> holes_;
};
