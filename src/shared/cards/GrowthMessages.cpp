/*
 * Plays the messages that follow a growth. CharacterLevelupMessage shows itself, runs Direct as a
 * task and is hidden when that ends, or sooner by Hide; CharacterGrowUpFText leaves its course to
 * tweens and reports the end by callback.
 */
#include "shared/cards/GrowthMessages.h"

#include "engine/ui/graphics/Text.h"
#include "shared/dialogs/PageEffect.h"
#include "stage/effect/EffectManager.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"
#include "ui/tweens/TweenGroup.h"

COMPONENT_FIELDS(CharacterLevelupMessage, txt_GText, effectName, waitTime)
COMPONENT_FIELDS(CharacterGrowUpFText, txt_SubText, twn_Anim)

void CharacterLevelupMessage::Play() {
  Object().SetActive(true);
  // An earlier run has to stop first, or its end would hide the message while the new one is
  // playing.
  playing_.Stop();
  playing_ = StartTask(Direct());
}

void CharacterLevelupMessage::Play(const std::string& text) {
  SetText(txt_GText, text);
  Play();
}

void CharacterLevelupMessage::Hide() {
  playing_.Stop();
  Object().SetActive(false);
}

engine::Task<> CharacterLevelupMessage::Direct() {
  co_await DoPlayEffect(effectName, waitTime);
  Object().SetActive(false);
}

// The name is taken by value because the coroutine still needs it after it has been suspended.
engine::Task<> CharacterLevelupMessage::DoPlayEffect(std::string fxName, float waitSec) {
  const auto effects = EffectManager::instance();
  const auto pages = PageManager::instance();
  if (fxName.empty() || !effects || !pages) co_return;
  effects->LoadAhead(fxName);
  // Waits for loading to finish first, so that waitSec doesn't run out meanwhile.
  co_await engine::Until([effects] { return !effects->isLoading(); });
  engine::Ref<EffectCtrl> effect;
  if (const PageBase* page = pages->mainContext->TopPage()) effect = PlayPageEffect(*page, fxName, 1);
  if (waitSec > 0) co_await engine::Seconds(waitSec);
  // Without a top page there is no effect, and the wait ends at once.
  if (waitSec < 0) co_await engine::Until([effect] { return !effect || effect->isEnd(); });
}

void CharacterGrowUpFText::Play(const std::string& text, const engine::Callback<void()>& onComplete) {
  SetText(txt_SubText, text);
  if (!twn_Anim->CheckTargetObjects()) return onComplete();
  // Resets the tweens, so that a repeated call starts from the beginning.
  twn_Anim->ResetTweens();
  twn_Anim->PlayTweens(onComplete);
}

engine::SceneObject* InstantiateOverlayObject(PageBase& page, std::string_view templateName) {
  const engine::SceneObject* original = page.GetTemplate(templateName);
  if (!original) return nullptr;
  engine::SceneObject& overlay = engine::SceneObject::Clone(*original, &page.Object());
  overlay.SetActive(false);
  return &overlay;
}
