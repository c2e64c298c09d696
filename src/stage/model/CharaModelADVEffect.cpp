/*
 * Starts an effect on a character and keeps hold of it only when it loops, so that it can later be
 * faded, replaced or ended. Settings found on a looping effect are switched on for the model when
 * it starts and off again just before it stops.
 */
#include "stage/model/CharaModelADVEffect.h"

#include "stage/effect/EffectCtrl.h"
#include "stage/model/CharaModel.h"

void CharaModelADVEffect::Play(EffectSettingsData::IListener* listener, const std::string& effect_name,
                               CharaModel* model) {
  if (effect_name.empty()) {
    StopLoop(model);
    return;
  }
  if (loopEffect && effect_name == loopEffectName) return;
  const engine::Ref<EffectCtrl> effect = listener ? listener->CreateEffect(effect_name) : nullptr;
  if (!effect) return;
  const auto* settings = effect->Get<EffectSettings>();
  (settings ? settings->data : EffectSettingsData()).Setup(*effect, listener);
  // A one-shot effect is let go here, and a loop that is already running stays.
  if (!effect->isLoop()) return;
  // The old loop ends only now, so a failed creation leaves it playing.
  StopLoop(model);
  loopEffect = effect;
  loopEffectName = effect_name;
  ApplySettings(model, settings, true);
  if (model) SetLoopEffectAlpha(model->alpha());
}

void CharaModelADVEffect::StopLoop(CharaModel* model) {
  if (loopEffect) {
    ApplySettings(model, loopEffect->Get<EffectSettings>(), false);
    loopEffect->Stop();
  }
  loopEffectName.clear();
  loopEffect = nullptr;
}

void CharaModelADVEffect::SetLoopEffectAlpha(float alpha, bool effect_shader_with_renderer_enabled) {
  if (loopEffect) EffectCtrlEx::SetAlpha(*loopEffect, alpha, effect_shader_with_renderer_enabled);
}

void CharaModelADVEffect::ApplySettings(CharaModel* model, const EffectSettings* settings, bool is_active) {
  if (model && settings) settings->data.Apply(*model, is_active);
}
