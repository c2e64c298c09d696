#pragma once

#include "engine/ui/UiComponent.h"

namespace engine {

class UiMesh;

// A component that changes the mesh of the widget on its object. They run in the order of the components.
class IMeshModifier {
 public:
  virtual void ModifyMesh(UiMesh& mesh) = 0;

 protected:
  ~IMeshModifier() = default;
};

// The base of such components.
class MeshEffect : public UiComponent, public IMeshModifier {
 public:
  // Its widget builds its mesh anew.
  void SetDirty();

  void OnObjectEnabled() override { SetDirty(); }
  void OnObjectDisabled() override { SetDirty(); }

  COMPONENT(MeshEffect, UiComponent)
};

} // namespace engine
