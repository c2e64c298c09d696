/*
 * Gives a wind force that swells and fades with a sine and draws a new strength and frequency
 * whenever its timer reaches 1.
 */
#include "stage/rig/CycleWind.h"

#include <cmath>
#include <numbers>

#include "engine/math/Random.h"

namespace Kavik {

using engine::Vector3;

void CycleWind::Setup() {
  timer = 0;
  SetupRandomValues();
}

void CycleWind::SetupRandomValues() {
  engine::Random& random = engine::Random::instance();
  nowFrequency = random.Float(minFrequency, maxFrequency);
  if (nowFrequency <= 0) nowFrequency = 0.5f;
  for (int axis = 0; axis < 3; axis++) nowForce[axis] = random.Float(minForce[axis], maxForce[axis]);
}

Vector3 CycleWind::Update(float dt) {
  if (!enable) return Vector3(0);
  timer += nowFrequency * dt;
  if (nowFrequency <= 0 || timer >= 1) {
    // The rest is kept, so 1.1 goes on at 0.1.
    timer = std::fmod(timer, 1.0f);
    SetupRandomValues();
  }
  // The factor stays within 0 and 1: 0.5 at the start, 1 at a quarter, 0 at three quarters.
  Vector3 force = nowForce * (std::sin(2 * std::numbers::pi_v<float> * timer) * 0.5f + 0.5f);
  if (noiseScale != 0) {
    for (int axis = 0; axis < 3; axis++) force[axis] += engine::Random::instance().Float(-noiseScale, noiseScale);
  }
  return force;
}

} // namespace Kavik
