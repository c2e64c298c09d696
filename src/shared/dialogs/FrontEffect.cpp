/*
 * Loads an effect, waits until its manager has finished loading, plays it at the object and waits
 * for its end.
 */
#include "shared/dialogs/FrontEffect.h"

#include "engine/ui/RectTransform.h"
#include "stage/effect/EffectCtrl.h"
#include "stage/effect/EffectManagerEx.h"
#include "ui/root/UIManager.h"

engine::Task<> PlayFrontEffect(std::string name, engine::Ref<engine::SceneObject> at) {
  if (name.empty() || !EffectManagerEx::isValid()) co_return;
  EffectManagerEx::instance()->LoadAhead(name);
  co_await engine::Until([] { return !EffectManagerEx::isValid() || !EffectManagerEx::instance()->isLoading(); });
  // Asked again, since manager, screen or object may have gone during the wait.
  if (!EffectManagerEx::isValid() || !UIManager::instance() || !at) co_return;
  const engine::Ref<EffectCtrl> effect = EffectManagerEx::instance()->PlayOneShot2D(
      at->Position(), name, UIManager::instance()->frontEffectCanvas, at->Get<engine::RectTransform>());
  // An effect that didn't come about is null and ends the wait at once.
  co_await engine::Until([effect] { return !effect || effect->isEnd(); });
}
