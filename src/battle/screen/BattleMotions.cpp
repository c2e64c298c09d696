/*
 * Finds, starts and stops the tweens of the battle's widgets, and accepts null throughout, so that
 * a caller can pass on the result of Find untested.
 */
#include "battle/screen/BattleMotions.h"

namespace BattleMotions {

TweenGroup* Find(const engine::SceneObject* object, std::string_view name) {
  TweenGroup* motion = TweenGroup::Find(object, name);
  if (motion) motion->resetOnDisable = false;
  return motion;
}

void Play(const engine::Ref<TweenGroup>& motion, const engine::Callback<void()>& onComplete) {
  // The callback doesn't run without a motion, so nothing may depend on it where the motion can be
  // missing.
  if (!motion) return;
  motion->PlayTweens(onComplete);
  motion->UpdateImmediate();
}

void PlayToEnd(const engine::Ref<TweenGroup>& motion) {
  Play(motion);
  if (motion) motion->FinishImmediate();
}

void Stop(const engine::Ref<TweenGroup>& motion) {
  if (motion) motion->StopTweens();
}

bool IsPlaying(const engine::Ref<TweenGroup>& motion) {
  return motion && motion->IsRunning() && motion->isPlaying();
}

} // namespace BattleMotions
