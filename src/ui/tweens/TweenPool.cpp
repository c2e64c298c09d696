/*
 * Steps the pooled tweens once a frame and then takes back those no longer wanted.
 */
#include "ui/tweens/TweenPool.h"

#include "core/objects/ObjectPool.h"
#include "ui/tweens/SimpleTween.h"

void TweenPool::OnCreated() {
  SimpleTween::Create();
}

void TweenPool::OnTeardown() {
  SimpleTween::Delete();
}

Tween* TweenPool::Get(Tween::ValueType valueType, bool autoRelease) {
  Tween* tween = ObjectPool<Tween>::Get();
  tween->SetValueType(valueType);
  (autoRelease ? autoTweens : tweens).Add(tween);
  return tween;
}

void TweenPool::ReturnToPool(Tween* tween) {
  *tween = Tween(); // above all without the callbacks of its last user
  ObjectPool<Tween>::Release(tween);
}

void TweenPool::OnFrame() {
  // From the end: callbacks may take more of them.
  for (int i = tweens.Count() - 1; i >= 0; i--) tweens.datas[i]->Update();
  for (int i = autoTweens.Count() - 1; i >= 0; i--) {
    Tween* tween = autoTweens.datas[i];
    tween->Update();
    // A tween taken with autoRelease but not playing by now goes back too, so Play must follow Get
    // at once.
    if (tween->isPlaying()) continue;
    autoTweens.RemoveAt(i);
    ReturnToPool(tween);
  }
  // Release only lists tweens, so the loops above stay undisturbed. One listed twice goes back
  // once, as Remove fails the second time.
  for (Tween* tween : release) {
    if (tweens.Remove(tween)) ReturnToPool(tween);
  }
  release.Clear();
  if (const auto simple = SimpleTween::instance()) simple->OnUpdate();
}
