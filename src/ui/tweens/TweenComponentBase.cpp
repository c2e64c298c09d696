/*
 * Ties a tween to the life of its component: Play finds a target on the object if none is set,
 * OnFrame moves the tween on, and with resetOnDisable a disabled object rewinds and restarts it,
 * ready for the next time.
 */
#include "ui/tweens/TweenComponentBase.h"

TweenComponentBase::TweenComponentBase(TweenAction::ActionType type, const Float4& from, const Float4& to)
    : tween(type) {
  tween.from = from;
  tween.to = to;
}

void TweenComponentBase::Play() {
  if (!tween.targetObject) tween.SetupTargetObject(Object());
  if (!resetOnDisable) SetEnabled(true);
  if (applyDelayed) tween.Reset(true);
  tween.Play();
}

void TweenComponentBase::ResetTween() {
  if (!resetOnDisable) SetEnabled(false);
  tween.Reset(applyDelayed);
}

void TweenComponentBase::OnFrame() {
  if (!tween.isPlaying()) return;
  tween.Update();
  // Asked again after the update, since that may have ended the tween.
  if (!tween.isPlaying() && !resetOnDisable) SetEnabled(false);
}

void TweenComponentBase::OnObjectDisabled() {
  if (!resetOnDisable) return;
  // With a delay and applyDelayed this is left out, as Play itself then resets to the start value.
  if (tween.delay <= 0 || !applyDelayed) ResetTween();
  Play();
}
