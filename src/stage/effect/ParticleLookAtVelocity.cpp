/*
 * Turns each moving particle along its velocity every frame, after which its spin only sets the
 * roll around that direction.
 */
#include "stage/effect/ParticleLookAtVelocity.h"

#include "core/math/Math.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/math/Rotations.h"

void ParticleLookAtVelocity::OnLateFrame() {
  auto* system = Get<engine::ParticleSystem>();
  if (!system) return;
  const auto isNothing = [](const engine::Vector3& way) { return Kavik::Math::NearEqual(way, engine::Vector3(0)); };
  const bool isLocal = system->space == engine::ParticleSpace::Local;
  const engine::Vector3 up = !isNothing(upwards) ? upwards : isLocal ? engine::Up : Object().Up();
  for (engine::Particle& particle : system->Particles()) {
    // Without velocity there is no direction to look in, so the particle keeps its last rotation.
    if (isNothing(particle.velocity)) continue;
    // With screwRotation, spin 20 and left 0.5 give a roll of 30.
    const float roll = particle.spin.z * (screwRotation ? particle.left + 1 : 1);
    particle.rotation =
        engine::ToEuler(engine::LookRotation(particle.velocity, up) * engine::AngleAxis(roll, engine::Forward));
  }
}
