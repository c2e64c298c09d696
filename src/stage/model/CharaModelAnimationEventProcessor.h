#pragma once

#include <string>
#include <vector>

#include "engine/base/Hold.h"
#include "engine/motion/AnimationClip.h"
#include "engine/tasks/Task.h"
#include "stage/model/CharaModelADVEffect.h"

// Shows the effects that the clips of story motions call by "FX_PLAY" and "FX_STOP", each with a name.
class CharaModelAnimationEventProcessor : public engine::Component, public engine::IClipEventHandler {
 public:
  void Initilaize(CharaModel* model, EffectSettingsData::IListener* listener);

  // The animation stands still until the effect is loaded.
  void FX_PLAY(const std::string& effect_name);
  void FX_STOP(const std::string& effect_name); // all without a name
  void SetLoopEffectAlpha(float alpha);

  void OnClipEvent(const engine::ClipEvent& event) override;

 private:
  int IndexOfLoopEffect(const std::string& effect_name) const;
  engine::Task<> DoLoad(std::string effect_name);
  engine::Hold PauseAnimation();

  engine::Ref<CharaModel> charaModel_;
  engine::Ref<EffectSettingsData::IListener> listener_;
  std::vector<CharaModelADVEffect> effectList_;
  int pauses_ = 0;
  float speedBefore_ = 1; // of the animator

  COMPONENT(CharaModelAnimationEventProcessor, Component)
};
