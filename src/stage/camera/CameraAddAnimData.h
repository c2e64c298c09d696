#pragma once

#include "engine/describe/Description.h"
#include "engine/math/Curve.h"
#include "engine/objects/Asset.h"

// A short movement that is laid over that of the stage camera: a push, a sway, a shake. Designers write it as a
// settings asset. The curves go over the share of the time that has passed, 0 to 1.
class CameraAddAnimData final : public engine::Asset {
 public:
  struct AnimValue {
    float value = 0;
    engine::Curve curve = engine::Curve::EaseInOut(0, 0, 1, 1);

    float Evaluate(float t) const { return curve.keys.empty() ? t : curve.Evaluate(t); }
    float GetValue(float t) const { return value * Evaluate(t); }

    DESCRIBE(AnimValue, value, curve)
  };

  AnimValue time{0, engine::Curve::Linear(0, 0, 1, 1)}; // its length in seconds, and how the others go along it
  AnimValue moveZ;                                      // along the camera's own axes
  AnimValue moveY;
  AnimValue moveX;
  AnimValue rollZ;                                                // in degrees
  AnimValue shakeAngle{0, engine::Curve::Linear(0, 1, 1, 1)};     // in degrees; 0 is up and down
  AnimValue shakeFrequency{0, engine::Curve::Linear(0, 1, 1, 1)}; // a second
  AnimValue shakeStrength{0, engine::Curve::EaseInOut(0, 1, 1, 0)};

  DESCRIBE(CameraAddAnimData, time, moveZ, moveY, moveX, rollZ, shakeAngle, shakeFrequency, shakeStrength)
};
