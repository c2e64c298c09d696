/*
 * Fills a row of image segments by narrowing their rectangles, at once or over time.
 * InitSetupGauge must come first, since it takes the full segment size that SetupGauge scales
 * from.
 */
#include "ui/effects/MultiImageGaugeController.h"

#include "engine/device/Clock.h"
#include "ui/images/MultiImage.h"

COMPONENT_FIELDS(MultiImageGaugeController, img_Gauge, durationTime)

void MultiImageGaugeController::InitSetupGauge(float rate, const engine::Callback<void()>& onGaugeMax) {
  img_Gauge->extras.assign(img_Gauge->images.size(), {});
  if (!img_Gauge->images.empty()) scaleSize_ = img_Gauge->images.front().rect.Size();
  isPlayAnim_ = false;
  SetupGauge(rate);
  onGaugeMax_ = onGaugeMax;
}

void MultiImageGaugeController::SetupGauge(float rate) {
  auto& segments = img_Gauge->images;
  if (img_Gauge->extras.size() != segments.size()) img_Gauge->extras.resize(segments.size());
  // Counts in segments: 4 of them at a rate of 0.6 give 2.4, so the shares are 1, 1, 0.4 and 0,
  // and the last is hidden.
  const float filled = static_cast<float>(segments.size()) * std::clamp(rate, 0.0f, 1.0f);
  for (size_t i = 0; i < segments.size(); i++) {
    const float share = std::clamp(filled - static_cast<float>(i), 0.0f, 1.0f);
    segments[i].rect.width = scaleSize_.x * share;
    segments[i].rect.height = scaleSize_.y;
    img_Gauge->extras[i].isInvisible = share <= 0;
  }
  img_Gauge->SetVerticesDirty();
}

void MultiImageGaugeController::SetupAnimation(float begin, float end) {
  isPlayAnim_ = true;
  rateNow_ = begin;
  rateRemain_ = rateDiff_ = end - begin;
}

void MultiImageGaugeController::OnFrame() {
  if (isPlayAnim_) UpdateGauge(engine::Clock::Current().FrameTime());
}

void MultiImageGaugeController::UpdateGauge(float dt) {
  const float step = durationTime > 0 ? rateDiff_ * dt / durationTime : rateDiff_;
  rateNow_ += step;
  rateRemain_ -= step;
  SetupGauge(rateNow_);
  if (rateRemain_ <= 0) isPlayAnim_ = false;
  // What goes beyond 1 in this step is dropped. The callback comes last, so an animation that it
  // starts isn't overwritten; if none follows, the gauge stays drawn full while rateNow_ is 0.
  if (rateNow_ < 1) return;
  rateNow_ = 0;
  onGaugeMax_();
}
