#pragma once

#include "core/objects/ComponentSingleton.h"
#include "engine/math/Curve.h"

namespace Kavik {

// The wind of a scene, for all chains of SwingerRoot. It blows along its object's forward direction.
class SwingerWind : public ComponentSingleton<SwingerWind> {
 public:
  static inline engine::Vector3 windForce{0, 0, 0};

  engine::Curve curve{
      {{0, 0}, {0.2f, 0.5f}, {0.4f, 0.2f}, {0.7f, 1}, {1, 0}}, engine::CurveWrap::Clamp, engine::CurveWrap::PingPong};
  float strength = 1;
  float timeScale = 0.5f;

  void OnFrame() override;
  void OnObjectDisabled() override { windForce = engine::Vector3(0); }

  COMPONENT(SwingerWind, ComponentSingleton<SwingerWind>, curve, strength, timeScale)

 private:
  float time_ = 0;
};

} // namespace Kavik
