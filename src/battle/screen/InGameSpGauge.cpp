/*
 * Shows special points as levels with a fraction, either at once over several images or as a
 * series of motions on the first image. Initialize decides which: if a motion is missing or there
 * are no images, move_ stays null and Show fills whatever images there are directly. Otherwise
 * Show starts DoShow, which moves the gauge, steps one level up or down, and repeats until the
 * goal is reached.
 */
#include "battle/screen/InGameSpGauge.h"

#include <algorithm>
#include <cmath>

#include "battle/screen/BattleMotions.h"
#include "stage/settings/InGameSettings.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/tweens/TweenTargets.h"

namespace {

// Beyond whole levels there is a rest that never becomes one.
bool IsFullAt(float rate, float max) {
  return rate >= max && std::floor(max) == max;
}

} // namespace

void InGameSpGauge::Initialize(const engine::Ref<engine::SceneObject>& gauges, const Images& images,
                               const engine::Ref<engine::SceneObject>& pips) {
  images_ = images;
  std::erase(images_, nullptr);
  pips_ = pips;
  showing_.Stop();
  // No real rate equals -1, so the next Show runs even for 0.
  shown_ = -1;
  SetPips(0);
  const auto& colors = InGameSettings::Current().ui.colorSPGauges;
  for (size_t i = 0; colors.size() == images_.size() && i < images_.size(); i++) images_[i]->SetColor(colors[i]);

  move_ = BattleMotions::Find(gauges.Get(), "Move");
  up_ = BattleMotions::Find(gauges.Get(), "Up");
  down_ = BattleMotions::Find(gauges.Get(), "Down");
  if (!move_ || !up_ || !down_ || images_.empty()) {
    move_ = nullptr;
    return;
  }
  images_[0]->SetFillAmount(0);
  for (size_t i = 1; i < images_.size(); i++) images_[i]->Object().SetActive(false);
}

float InGameSpGauge::FillOf(size_t level, float rate, float max) {
  // With max 3, a rate of 1.4 fills level 1 to 0.4 and leaves the others empty; a rate of 3 fills
  // all three.
  const bool isCharging = float(level) < rate && rate < float(level + 1);
  return isCharging || rate >= max ? std::clamp(rate - float(level), 0.0f, 1.0f) : 0;
}

void InGameSpGauge::Show(engine::Tracked& runner, float rate, float max) {
  if (!move_) {
    for (size_t i = 0; i < images_.size(); i++) images_[i]->SetFillAmount(FillOf(i, rate, max));
    return SetPips(int(rate));
  }
  if (rate == shown_) return;
  showing_.Stop();
  // DoPlay merely starts a motion and polls it, so the motions are stopped apart from the task.
  for (const auto& motion : {move_, up_, down_}) BattleMotions::Stop(motion);
  showing_ = runner.StartTask(DoShow(rate, max));
}

engine::Task<> InGameSpGauge::DoShow(float rate, float max) {
  const int goal = int(rate);
  int level = int(std::max(shown_, 0.0f));
  // The top level is a full gauge and its pip: the pip goes out first.
  if (level > 0 && level > goal && IsFullAt(shown_, max)) SetPips(--level);
  // Noted before the motions run, so that a call with the same rate meanwhile doesn't start them
  // anew.
  shown_ = rate;
  SplitAlphaImage& gauge = *images_[0];
  // From 0.5 to 1.25 with max 3: the gauge fills from 0.5 to 1, Up plays, one pip lights, the
  // gauge empties, then fills to 0.25.
  while (true) {
    move_->tweenArray[0].from = gauge.FillAmount();
    move_->tweenArray[0].to = std::clamp(rate - float(level), 0.0f, 1.0f);
    co_await DoPlay(move_);
    if (level == goal) break;

    const bool isUp = level < goal;
    level += isUp ? 1 : -1;
    const bool staysFull = level == goal && IsFullAt(rate, max);
    if (isUp && up_->tweenArray.size() >= 2) {
      up_->tweenArray[0].from = gauge.GetColor();
      up_->tweenArray[1].to = staysFull ? 1 : 0;
    }
    co_await DoPlay(isUp ? up_ : down_);
    TweenTargets::SetAlpha(gauge, 1);
    // At the top the gauge stays at 1 instead of starting again from 0; the last pip is set after
    // the loop.
    if (staysFull) break;
    SetPips(level);
    gauge.SetFillAmount(isUp ? 0 : 1);
  }
  SetPips(level);
}

engine::Task<> InGameSpGauge::DoPlay(engine::Ref<TweenGroup> motion) {
  motion->SetupTargetObject(images_[0]->Object());
  BattleMotions::Play(motion);
  co_await engine::Until([motion] { return !BattleMotions::IsPlaying(motion); });
  if (motion == move_) images_[0]->SetFillAmount(motion->tweenArray[0].to.x); // also where nobody could see it
}

void InGameSpGauge::SetPips(int count) {
  for (size_t i = 0; pips_ && i < pips_->ChildCount(); i++) pips_->Child(i).SetActive(int(i) < count);
}
