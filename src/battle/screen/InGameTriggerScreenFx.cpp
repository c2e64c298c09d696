#include "battle/screen/InGameTriggerScreenFx.h"

#include "engine/ui/RectTransform.h"
#include "stage/effect/EffectManager.h"
#include "stage/settings/InGameSettings.h"
#include "ui/root/UISystemManager.h"
#include "ui/root/UIUtility.h"

void InGameTriggerScreenFx::Play(bool isEnabled) {
  if (isEnabled_ == isEnabled) return;
  for (size_t i = 0; i < effects_.size(); i++) {
    engine::Ref<EffectCtrl>& effect = effects_[i];
    if (effect && !effect->isEnd()) {
      isEnabled ? effect->ResetPlay() : effect->Stop();
    } else if (isEnabled) {
      effect = i == 0 ? CreateFx(0, 180) : CreateFx(1, 0);
    }
  }
  isEnabled_ = isEnabled;
}

engine::Ref<EffectCtrl> InGameTriggerScreenFx::CreateFx(float horizontalRate, float angle) {
  const auto* place = Get<engine::RectTransform>();
  if (!EffectManager::isValid() || !UISystemManager::isValid() || !place) return nullptr;
  const std::string& name = InGameSettings::instance()->effect.triggerSkillScreen;
  EffectManager::instance()->LoadAhead(name);
  const engine::Ref<EffectCtrl> effect = EffectManager::instance()->Create(name, &Object());
  if (!effect) return nullptr;

  constexpr float tallScreen = 1536;
  const engine::Vector2 screen = UIUtility::realScreenSize();
  const engine::Vector2 edge{screen.x * horizontalRate, screen.y * 0.5f};
  const auto point = place->ScreenToLocal(edge, UISystemManager::instance()->uiCamera.Get());
  engine::SceneObject& object = effect->Object();
  object.SetLocalPosition({point.value_or(engine::Vector2(0)), 0});
  object.SetLocalEulerAngles({0, angle, 0});
  if (screen.y >= tallScreen) object.SetLocalScale({1.3f, 1.3f, 1});
  return effect;
}
