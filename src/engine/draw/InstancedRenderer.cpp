/*
 * Joins the boxes of the mesh at all its places into one, or gives the object's position when
 * nothing is drawn.
 */
#include "engine/draw/InstancedRenderer.h"

#include "engine/objects/SceneObject.h"

namespace engine {

Bounds InstancedRenderer::WorldBounds() const {
  if (!mesh || places.empty()) return {Object().Position(), {}};
  Bounds all = mesh->bounds.Transformed(places[0]);
  for (const Matrix4& place : places) all.Encapsulate(mesh->bounds.Transformed(place));
  return all;
}

} // namespace engine
