#pragma once

#include "engine/base/Callback.h"
#include "engine/math/Vectors.h"
#include "engine/objects/Component.h"

class MultiImage;

// A gauge of several segments, which fill one after the other.
class MultiImageGaugeController : public engine::Component {
 public:
  engine::Ref<MultiImage> img_Gauge;
  float durationTime = 1; // of an animation, in seconds

  // The callback hears each time that an animation fills the gauge; it then begins again at 0.
  void InitSetupGauge(float rate, const engine::Callback<void()>& onGaugeMax);
  void SetupGauge(float rate);
  void SetupAnimation(float begin, float end); // an end above 1 goes round
  void UpdateGauge(float dt);
  bool isPlayAnim() const { return isPlayAnim_; }
  float gaugeRateNow() const { return rateNow_; }

  void OnFrame() override;

  COMPONENT_CLASS(MultiImageGaugeController, Component)

 private:
  engine::Callback<void()> onGaugeMax_;
  engine::Vector2 scaleSize_{0}; // of a full segment
  bool isPlayAnim_ = false;
  float rateNow_ = 0;
  float rateRemain_ = 0;
  float rateDiff_ = 0;
};
