/*
 * Overwrites the particles' rotation before each camera draws them, so that they face that camera.
 */
#include "stage/effect/ParticleBillboard.h"

#include "engine/draw/Camera.h"
#include "engine/math/Rotations.h"

void ParticleBillboard::OnBeforeDrawn(engine::Renderer& renderer, const engine::Camera& camera) {
  auto* system = renderer.As<engine::ParticleSystem>();
  if (!system) return;
  // Squares look against their z: turned like the camera, they face it.
  engine::Quaternion facing = camera.Object().Rotation();
  // Local particles also turn with their object, so its rotation is taken out: camera 90°, object
  // 30° about y leaves 60°.
  if (system->space == engine::ParticleSpace::Local) facing = inverse(Object().Rotation()) * facing;
  const engine::Vector3 angles = engine::ToEuler(facing);
  for (engine::Particle& particle : system->Particles()) {
    particle.rotation = {angles.x, angles.y, enableRotateZ ? particle.rotation.z : angles.z};
  }
}
