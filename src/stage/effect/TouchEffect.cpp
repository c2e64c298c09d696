/*
 * Each touch that began in this frame asks for one effect at its point on the front canvas of the
 * UI. A loaded effect plays at once; otherwise a task waits for the loading to end and plays it
 * then.
 */
#include "stage/effect/TouchEffect.h"

#include "engine/device/Input.h"
#include "settings/GlobalSettings.h"
#include "stage/effect/EffectManagerEx.h"
#include "ui/root/UIManager.h"

using engine::Vector2;

COMPONENT_FIELDS(TouchEffect)

namespace {

void Play(const Vector2& screen_point) {
  const auto ui = UIManager::instance();
  const auto effects = EffectManagerEx::instance();
  if (ui && effects) effects->PlayOneShot2D(screen_point, TouchEffect::name, ui->frontEffectCanvas);
}

} // namespace

void TouchEffect::OnFrame() {
  for (const engine::Touch& touch : engine::Input::Current().Touches()) {
    if (touch.phase == engine::TouchPhase::Began) PopEffect(touch.position);
  }
}

void TouchEffect::PopEffect(const Vector2& screen_point) {
  if (!GlobalSettings::Current().option.systemDrawButtonEffect) return;
  const auto effects = EffectManagerEx::instance();
  if (!effects) return;
  effects->LoadAhead(name, AssetLoadFlag::Preferential);
  if (effects->IsLoaded(name)) return Play(screen_point);
  // A newer touch takes the place of a waiting one, so of several touches during a load just the
  // last shows its effect.
  waitLoadEffect_.Stop();
  waitLoadEffect_ = StartTask(WaitLoadEffect(screen_point));
}

engine::Task<> TouchEffect::WaitLoadEffect(Vector2 screen_point) {
  // A manager that is gone ends the wait too, which is why Play looks up its instances anew.
  co_await engine::Until([] { return !EffectManager::isValid() || !EffectManager::instance()->isLoading(); });
  Play(screen_point);
}
