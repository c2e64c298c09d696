/*
 * Opening puts the lock at rest first, then plays the motion, and hides the lock before telling
 * the caller.
 */
#include "ui/tweens/FadingLock.h"

#include "ui/Widgets.h"
#include "ui/tweens/ShowAtRest.h"

namespace {

constexpr std::string_view fading = "LockAnim";

} // namespace

void FadingLock::Show(const engine::Ref<engine::SceneObject>& lock, bool isShut) {
  isShut ? ShowAtRest(lock, fading) : Hide(lock);
}

void FadingLock::Open(const engine::Ref<engine::SceneObject>& lock, const engine::Callback<void()>& onEnd) {
  if (!lock) return onEnd();
  Show(lock, true);
  const engine::Callback<void()> opened(lock.Get(), [lock, onEnd] {
    Hide(lock);
    onEnd();
  });
  // Under a hidden parent the motion couldn't play to its end, so the lock opens at once.
  TweenGroup* motion = lock->IsActive() ? TweenGroup::Find(lock.Get(), fading) : nullptr;
  motion ? motion->PlayTweens(opened) : opened();
}
