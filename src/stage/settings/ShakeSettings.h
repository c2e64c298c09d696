#pragma once

#include <cstdint>

#include "engine/describe/Description.h"

// The camera swings up and down.
struct ShakeCameraSettings {
  float cameraShakeTime = 0.15f; // seconds
  float cameraShakeCycle = 0.06f;
  float cameraShakePosAmplitude = 0; // metres
  float cameraShakeRotAmplitude = 2; // degrees

  DESCRIBE(ShakeCameraSettings, cameraShakeTime, cameraShakeCycle, cameraShakePosAmplitude, cameraShakeRotAmplitude)
};

// The camera is thrown to random places.
struct ShakeActionSettings {
  float duration = 0; // seconds
  float val = 0;      // metres
  int32_t num = 0;    // how often

  DESCRIBE(ShakeActionSettings, duration, val, num)
};
