#pragma once

#include "engine/math/Vectors.h"

// A shake that throws the camera to random places, ever nearer, until it is back.
class CameraShakeAction {
 public:
  // Its steps get longer from first to last, the more the higher the constant.
  CameraShakeAction(float duration, float shakeVal, int shakeNum, float delay, float interval_constant);

  // How far the camera is moved, so many seconds later.
  engine::Vector3 Advance(float dt);
  bool IsOver() const { return step_ > shakeNum_; }

  // The length of a step to the average.
  static float CalcIntervalRate(float k, int i, int shakeNum);

 private:
  void BeginStep();

  float duration_;
  float shakeVal_;
  int shakeNum_;
  float delay_;
  float intervalConstant_;
  float time_ = 0;
  int step_ = 0; // the last one leads back
  float interval_ = 0;
  engine::Vector3 start_, end_;
};
