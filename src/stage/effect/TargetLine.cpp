/*
 * Moves all particles of the system together along an arc from start to end, one step per frame
 * after Setup.
 */
#include "stage/effect/TargetLine.h"

#include <algorithm>
#include <cmath>

#include "engine/device/Clock.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/math/Scalars.h"

void TargetLine::Setup(const Settings& newSettings) {
  settings = newSettings;
  // Starts one frame ahead, 1/60 at a target of 60; the lower bound of 1 avoids dividing by zero
  // or a negative rate.
  execTime_ = 1 / float(std::max(engine::Clock::Current().TargetFrameRate(), 1));
  isFlying_ = true;
  SetEnabled(true);
}

void TargetLine::OnFrame() {
  auto* system = Get<engine::ParticleSystem>();
  if (!isFlying_ || !system) return;
  execTime_ += engine::Clock::Current().FrameTime();
  const float way = settings.moveTime > 0 ? std::min(execTime_ / settings.moveTime, 1.0f) : 1;
  engine::Vector3 place = engine::Lerp(settings.startPosition, settings.endPosition, way);
  // The sine is nearly 1 halfway, which adds the full arcHeight, and nearly 0 at both ends.
  place.y += settings.arcHeight * std::sin(way * 3.14f);
  if (system->space == engine::ParticleSpace::Local) place = Object().ToLocal(place);
  for (engine::Particle& particle : system->Particles()) particle.position = place;
}
