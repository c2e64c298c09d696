/*
 * Starts the motion, then waits until it has ended or been destroyed.
 */
#include "ui/tweens/PlayToEnd.h"

#include "ui/tweens/TweenGroup.h"

engine::Task<> PlayToEnd(engine::Ref<TweenGroup> motion) {
  if (!motion) co_return;
  motion->PlayTweens();
  co_await engine::Until([motion] { return !motion || !motion->isUnderWay(); });
}
