/*
 * Holds one effect at each side edge of the screen: Play creates, restarts or stops the pair, and
 * OnLateFrame places whatever exists.
 */
#include "battle/screen/InGameTriggerScreenFx.h"

#include "engine/ui/RectTransform.h"
#include "stage/effect/EffectManager.h"
#include "stage/settings/InGameSettings.h"
#include "ui/root/UISystemManager.h"
#include "ui/root/UIUtility.h"

void InGameTriggerScreenFx::Play(bool isEnabled) {
  // Empty before the first call, so that one passes with either value.
  if (isEnabled_ == isEnabled) return;
  for (size_t i = 0; i < effects_.size(); i++) {
    engine::Ref<EffectCtrl>& effect = effects_[i];
    // An effect that has not ended is reused; a missing or ended one is replaced when switching on
    // and left alone when switching off.
    if (effect && !effect->isEnd()) {
      isEnabled ? effect->ResetPlay() : effect->Stop();
    } else if (isEnabled) {
      effect = CreateFx(i == 0 ? 180.0f : 0.0f);
    }
  }
  isEnabled_ = isEnabled;
}

engine::Ref<EffectCtrl> InGameTriggerScreenFx::CreateFx(float angle) {
  if (!EffectManager::isValid()) return nullptr;
  const std::string& name = InGameSettings::Current().effect.triggerSkillScreen;
  EffectManager::instance()->LoadAhead(name);
  const engine::Ref<EffectCtrl> effect = EffectManager::instance()->Create(name, &Object());
  if (effect) effect->Object().SetLocalEulerAngles({0, angle, 0});
  return effect;
}

void InGameTriggerScreenFx::OnLateFrame() {
  const auto* area = Get<engine::RectTransform>();
  if (!area || !UISystemManager::isValid()) return;
  constexpr float tallScreen = 1536;
  const engine::Vector2 screen = UIUtility::realScreenSize();
  const float scale = screen.y >= tallScreen ? 1.3f : 1;
  for (size_t i = 0; i < effects_.size(); i++) {
    if (!effects_[i]) continue;
    // On a screen of 1920 by 1080 the points are (0, 540) and (1920, 540). If one can't be
    // converted, its effect goes to the local origin.
    const engine::Vector2 edge{i == 0 ? 0 : screen.x, screen.y / 2};
    const auto point = area->ScreenToLocal(edge, UISystemManager::instance()->uiCamera.Get());
    effects_[i]->Object().SetLocalPosition({point.value_or(engine::Vector2(0)), 0});
    effects_[i]->Object().SetLocalScale({scale, scale, 1});
  }
}
