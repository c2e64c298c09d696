/*
 * Lends the clip player another clip while the repeater is disabled, and hands both back when that
 * clip ends, if its entry says so.
 */
#include "stage/objects/AnimationTrigger.h"

#include <algorithm>

void AnimationTrigger::OnCreated() {
  targetAnimation_ = Get<engine::ClipPlayer>();
  repeater_ = Get<AnimationRepeater>();
}

void AnimationTrigger::Play(TriggerType type) {
  const auto found = std::ranges::find(clips, type, &AnimationTriggerData::type);
  if (found == clips.end() || !found->clip || !targetAnimation_) return;
  restartRepeaterAfterPlaying_ = found->restartRepeaterAfterPlaying;
  if (repeater_) repeater_->enable = false;
  // A trigger during another one must not store the triggered clip as the old one.
  if (!std::exchange(isPlaying, true)) oldClip_ = targetAnimation_->clip;
  targetAnimation_->clip = found->clip;
  targetAnimation_->Play();
}

void AnimationTrigger::OnFrame() {
  if (!isPlaying || !restartRepeaterAfterPlaying_ || !targetAnimation_ || targetAnimation_->IsPlaying()) return;
  if (repeater_) {
    targetAnimation_->clip = oldClip_;
    repeater_->enable = true;
  }
  isPlaying = false;
}
