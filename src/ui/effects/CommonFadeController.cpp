/*
 * Cross-fades a ring of canvas groups in one of two ways, chosen by isGlobalTimer. With its own
 * timer a tween fades one object into the next and starts the following fade when it ends. With
 * the global timer each frame works out the index and the alphas afresh from the clock, so nothing
 * is carried over between frames. Both ways share index_, and isAnime_ keeps them going.
 */
#include "ui/effects/CommonFadeController.h"

#include <cmath>

#include "engine/device/Clock.h"
#include "engine/ui/CanvasGroup.h"
#include "settings/OutGameSettings.h"

COMPONENT_FIELDS(CommonFadeController, cmp_FadeObjects, isGlobalTimer)

void CommonFadeController::OnCreated() {
  // Reset comes first so that a single object is visible too, for which Play does nothing.
  Reset(0);
  Play();
}

void CommonFadeController::ClearFadeObjects() {
  // The tween has to end before the list is emptied, while its indices still belong to objects.
  Stop(true);
  cmp_FadeObjects.clear();
}

void CommonFadeController::SetAlpha(int index, float alpha) {
  if (index >= 0 && index < fadeObjectCount() && cmp_FadeObjects[index]) cmp_FadeObjects[index]->SetAlpha(alpha);
}

void CommonFadeController::SetAllVisible(bool isVisible) {
  for (int i = 0; i < fadeObjectCount(); i++) SetAlpha(i, isVisible ? 1 : 0);
}

void CommonFadeController::Reset(int newIndex) {
  // An index out of range falls back to 0, which is harmless for an empty list as SetAlpha checks
  // it again.
  index_ = newIndex < 0 || newIndex >= fadeObjectCount() ? 0 : newIndex;
  SetAllVisible(false);
  SetAlpha(index_, 1);
}

void CommonFadeController::Play() {
  if (fadeObjectCount() < 2) return;
  isAnime_ = true;
  StartAnime();
}

// Without immediate a running fade goes on to its end; StartAnime then finds isAnime_ false and
// starts no other.
void CommonFadeController::Stop(bool immediate) {
  isAnime_ = false;
  if (!immediate) return;
  tween_.Stop();
  Reset(index_);
}

void CommonFadeController::StartAnime() {
  if (isGlobalTimer || !isAnime_ || fadeObjectCount() < 2) return;
  const int old = index_;
  index_ = Next(old);
  // The old index is captured by value, while index_ already names the object that comes in. Their
  // alphas add up to 1.
  const auto show = [this, old] {
    SetAlpha(old, 1 - tween_.value.x);
    SetAlpha(index_, tween_.value.x);
  };
  const auto next = [this, old] {
    SetAlpha(old, 0);
    SetAlpha(index_, 1);
    StartAnime();
  };
  const UISettings& times = OutGameSettings::Current().uiSettings;
  tween_.Stop();
  tween_.Play(0, 1, times.commonFadeTime, times.commonFadeInterval,
              times.commonFadeCurve.keys.size() > 1 ? &times.commonFadeCurve : nullptr, {this, next}, {this, show});
}

void CommonFadeController::OnFrame() {
  if (!isGlobalTimer) {
    tween_.Update();
  } else if (isAnime_ && fadeObjectCount() > 0) {
    ShowGlobalTime();
  }
}

void CommonFadeController::ShowGlobalTime() {
  const UISettings& times = OutGameSettings::Current().uiSettings;
  const double pass = times.commonFadeTime + times.commonFadeInterval;
  if (pass <= 0) return;
  // With a fade of 1 s, an interval of 3 s and three objects, a pass takes 4 s and the round 12 s.
  // At 19.5 s now is 7.5, index_ is 1 and inPass is 3.5, so objects 1 and 2 are half visible each.
  const double now = std::fmod(engine::Clock::Current().RealTime(), pass * fadeObjectCount());
  index_ = static_cast<int>(now / pass) % fadeObjectCount();
  const double inPass = std::fmod(now, pass);
  SetAllVisible(false);
  SetAlpha(index_, 1);
  // This also keeps a fade time of 0 from the division below, as inPass then never reaches the
  // interval.
  if (inPass < times.commonFadeInterval) return;
  auto share = static_cast<float>((inPass - times.commonFadeInterval) / times.commonFadeTime);
  if (times.commonFadeCurve.keys.size() > 1) share = times.commonFadeCurve.Evaluate(share);
  SetAlpha(index_, 1 - share);
  SetAlpha(Next(index_), share);
}
