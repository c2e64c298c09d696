/*
 * Blinks by playing one fade and stopping the other, with the phase taken from the clock, so icons
 * with the same interval agree whenever they join.
 */
#include "shared/icons/BonusEffectIcon.h"

#include <cmath>

#include "engine/device/Clock.h"
#include "ui/images/ImageEx.h"
#include "ui/tweens/TweenGroup.h"

COMPONENT_FIELDS(BonusEffectIcon, img_Icon, img_EffectIcon, cmp_FadeInTween, cmp_FadeOutTween, cmp_LoopTween,
                 changeInterval)

namespace {

void Replace(const engine::Ref<TweenGroup>& stopped, const engine::Ref<TweenGroup>& played, bool immediate) {
  if (stopped) stopped->StopTweens();
  if (!played) return;
  played->ResetTweens();
  played->PlayTweens();
  if (immediate) played->FinishImmediate();
}

} // namespace

void BonusEffectIcon::PlayTween() {
  img_EffectIcon->SetEnabled(true);
}

void BonusEffectIcon::ResetTween() {
  img_EffectIcon->SetEnabled(false);
}

void BonusEffectIcon::PlayFadeInAnime(bool immediate) {
  Replace(cmp_FadeOutTween, cmp_FadeInTween, immediate);
}

void BonusEffectIcon::PlayFadeOutAnime(bool immediate) {
  Replace(cmp_FadeInTween, cmp_FadeOutTween, immediate);
}

bool BonusEffectIcon::isPlayTween() const {
  return cmp_LoopTween->isPlaying();
}

void BonusEffectIcon::ResumeAnime() {
  if (changeInterval <= 0) return;
  const auto now = static_cast<float>(engine::Clock::Current().RealTime());
  // Odd intervals are lit, even ones aren't. With 1.5 seconds, a time of 4 gives 2.67 and then
  // 0.67, which is off; 5 gives 3.33 and then 1.33, which is on.
  isOnEffect_ = std::fmod(now / changeInterval, 2.0f) >= 1;
  if (isOnEffect_) {
    PlayFadeInAnime(false);
  } else {
    PlayFadeOutAnime(false);
  }
  if (timer_ > 0) (isOnEffect_ ? cmp_FadeInTween : cmp_FadeOutTween)->Advance(now - timer_);
  // Rounded down to the start of this look: 5 becomes 4.5.
  timer_ = now - std::fmod(now, changeInterval);
}
