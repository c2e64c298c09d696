/*
 * Plays a caption's motion together with an optional screen effect and reports when it is over.
 * DoPlay finds the motion, shows the object, starts both, waits, and hides the object if asked to.
 * In battle the effect comes from the overlay of the current page, while DoOutGamePlay creates it
 * on a given canvas and passes it in.
 */
#include "battle/screen/InGameTelop.h"

#include "battle/screen/BattleMotions.h"
#include "battle/screen/InGameOverlay.h"
#include "battle/screen/InGameTop.h"
#include "battle/state/InGameMediator.h"
#include "engine/ui/Canvas.h"
#include "stage/effect/EffectManager.h"
#include "ui/root/UIUtility.h"

using engine::Ref;

TweenGroup* InGameTelop::GetTweenGroup(std::string_view name) const {
  TweenGroup* motion = BattleMotions::Find(go_Anime.Get(), name);
  return motion ? motion : BattleMotions::Find(&Object(), name);
}

TweenGroup* InGameTelop::PlayTweenGroup(std::string_view name, const engine::Callback<void()>& onComplete) {
  TweenGroup* motion = GetTweenGroup(name);
  // Without such a motion onComplete is never called; the null result is the caller's only sign.
  if (motion) motion->PlayTweens(onComplete);
  return motion;
}

void InGameTelop::DeleteLastPlayedFx() {
  if (lastPlayedFx_ && !lastPlayedFx_->isEnd()) lastPlayedFx_->Delete();
  lastPlayedFx_ = nullptr;
}

Ref<EffectCtrl> InGameTelop::PlayScreenFx(const std::string& name, engine::SceneObject& parent,
                                          int32_t sortingOrderOffset, engine::Canvas& canvas) {
  if (!EffectManager::isValid() || !EffectManager::instance()->IsLoaded(name)) return nullptr;
  // The offset is added to the canvas's order: -1 on a canvas of order 10 gives 9, behind it.
  return EffectManager::instance()->Create(name, &parent, UIUtility::uiLayer, canvas.sortingLayer,
                                           canvas.sortingOrder + sortingOrderOffset);
}

Ref<EffectCtrl> InGameTelop::CreateOwnFx() {
  InGameOverlay* overlay =
      InGameMediator::isValid() ? PartOf(*InGameMediator::manager(), &InGameTop::cmp_Overlay) : nullptr;
  if (screenFxName.empty() || !overlay) return nullptr;
  const Ref<EffectCtrl> effect =
      overlay->PlayScreenFx(screenFxName, t_screenFxParent.Get(), screenFxSortingOrderOffset);
  if (effect) onCreateFx(*effect);
  return effect;
}

engine::Task<> InGameTelop::DoPlay(engine::Callback<void()> onFinish, Ref<EffectCtrl> effect, bool isHiddenAfter) {
  const Ref<TweenGroup> motion = GetTweenGroup(tweenGroupName);
  if (!motion) {
    // Without a motion the telop isn't shown, but onFinish still runs so that whoever waits for it
    // can go on.
    onFinish();
    co_return;
  }
  Object().SetActive(true);
  // An effect passed in is used as it is; onCreateFx is called only for one made here.
  if (!effect) effect = CreateOwnFx();
  createEffectCtrl = lastPlayedFx_ = effect;
  motion->PlayTweens({});
  if (NeedsPlayImmediate()) motion->UpdateImmediate();

  if (stopTime > 0) {
    co_await engine::Seconds(stopTime);
  } else {
    co_await engine::Until([motion] { return !BattleMotions::IsPlaying(motion); });
  }
  co_await OnFinishBefore();
  if (isHiddenAfter) {
    // Only an effect below this object is deleted with it. One that hangs elsewhere plays on and
    // stays in lastPlayedFx_, where DeleteLastPlayedFx can still end it.
    if (effect && !effect->isEnd() && effect->Object().IsBelow(Object())) {
      lastPlayedFx_ = nullptr;
      effect->Delete();
    }
    Object().SetActive(false);
  }
  // Comes after the hiding, so a callback that shows the telop again isn't undone.
  onFinish();
}

engine::Task<> InGameTelop::DoOutGamePlay(engine::Canvas& canvas, engine::Callback<void()> onFinish) {
  Ref<EffectCtrl> effect;
  if (!screenFxName.empty()) {
    engine::SceneObject* parent = t_screenFxParent.Get();
    effect = PlayScreenFx(screenFxName, parent ? *parent : Object(), screenFxSortingOrderOffset, canvas);
  }
  // If no effect was made, DoPlay tries CreateOwnFx, which gives null while there is no
  // InGameMediator.
  return DoPlay(std::move(onFinish), effect, false);
}
