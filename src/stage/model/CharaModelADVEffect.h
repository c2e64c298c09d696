#pragma once

#include <string>

#include "engine/base/Ref.h"
#include "stage/effect/EffectSettings.h"

class CharaModel;

// One effect at a time on a character. One that loops stays until another takes its place; others play to their end by
// themselves.
class CharaModelADVEffect {
 public:
  std::string loopEffectName;
  engine::Ref<EffectCtrl> loopEffect;

  // Nothing without a listener, who creates it. An empty name ends the one that loops.
  void Play(EffectSettingsData::IListener* listener, const std::string& effect_name, CharaModel* model);
  void StopLoop(CharaModel* model);
  // `enable`: see EffectCtrlEx.
  void SetLoopEffectAlpha(float alpha, bool effect_shader_with_renderer_enabled = false);
  static void ApplySettings(CharaModel* model, const EffectSettings* settings, bool is_active);
};
