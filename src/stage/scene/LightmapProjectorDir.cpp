/*
 * Gives shaders the object's inverse rotation, with scale applied first, as a global matrix, and
 * sends it again only when the object's PlacementVersion has changed.
 */
#include "stage/scene/LightmapProjectorDir.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/draw/Property.h"
#include "engine/objects/SceneObject.h"

void LightmapProjectorDir::OnFrame() {
  const uint32_t placement = Object().PlacementVersion();
  if (placement_ == placement) return;
  placement_ = placement;
  const engine::Matrix4 turned = glm::mat4_cast(inverse(Object().Rotation()));
  engine::GlobalProperties().SetMatrix(engine::Property<"_WrapTextureProjector_Matrix">, glm::scale(turned, scale));
}
