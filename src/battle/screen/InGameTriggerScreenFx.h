#pragma once

#include <array>
#include <optional>

#include "engine/objects/SceneObject.h"
#include "stage/effect/EffectCtrl.h"

// Flames at both edges of the screen, while the player has chosen a tension skill.
class InGameTriggerScreenFx : public engine::Component {
 public:
  void Play(bool isEnabled);

  void OnLateFrame() override; // keeps them at the edges

  COMPONENT(InGameTriggerScreenFx, Component)

 private:
  engine::Ref<EffectCtrl> CreateFx(float angle);

  std::array<engine::Ref<EffectCtrl>, 2> effects_; // left, right
  std::optional<bool> isEnabled_;
};
