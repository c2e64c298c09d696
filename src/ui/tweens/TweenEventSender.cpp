/*
 * Starting puts owner, handler and rewind before Play, then each frame steps the events while one
 * plays; without resetOnDisable the component disables itself once none does.
 */
#include "ui/tweens/TweenEventSender.h"

void TweenEventSender::PlayEvents() {
  if (!resetOnDisable) SetEnabled(true);
  tweenEvents.SetData(this);
  tweenEvents.SetHandler(this, true);
  tweenEvents.Reset();
  tweenEvents.Play();
}

void TweenEventSender::ResetEvents() {
  if (!resetOnDisable) SetEnabled(false);
  tweenEvents.Reset();
  loopSoundWork_.Clear();
}

void TweenEventSender::OnFrame() {
  if (isPlaying()) tweenEvents.Update();
  if (!resetOnDisable && !isPlaying()) SetEnabled(false);
}

void TweenEventSender::OnObjectDisabled() {
  if (resetOnDisable) PlayEvents();
  loopSoundWork_.Clear();
}
