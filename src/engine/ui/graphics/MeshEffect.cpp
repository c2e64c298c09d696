#include "engine/ui/graphics/MeshEffect.h"

#include "engine/ui/Graphic.h"

namespace engine {

void MeshEffect::SetDirty() {
  for (Graphic* graphic : Object().GetAll<Graphic>()) graphic->SetVerticesDirty();
}

} // namespace engine
