#pragma once

#include "engine/ui/graphics/MeshGraphic.h"

// A sheet of one colour. It takes touches also where it is too clear to be seen.
class Blocker : public engine::MeshGraphic {
 public:
  float expand = 0; // how far it is drawn beyond its rectangle

 protected:
  engine::Material* DefaultMaterial() const override;
  void OnPopulateMesh(engine::UiMesh& mesh) override;

  COMPONENT(Blocker, MeshGraphic, expand)
};
