#pragma once

#include "engine/describe/Description.h"

namespace Kavik {

// Wind in gusts, each of another strength and length. `enable` switches it on; then call Setup.
struct CycleWind {
  bool enable = false;
  engine::Vector3 minForce{-20, 0, -20};
  engine::Vector3 maxForce{20, 40, 20};
  float minFrequency = 4; // gusts a second
  float maxFrequency = 8;
  float noiseScale = 0;

  engine::Vector3 nowForce{0, 0, 0};
  float nowFrequency = 0;
  float timer = 0; // 0 to 1 in each gust

  void Setup();
  void SetupRandomValues();
  engine::Vector3 Update(float dt);

  DESCRIBE(CycleWind, enable, minForce, maxForce, minFrequency, maxFrequency, noiseScale)
};

} // namespace Kavik
