#pragma once

#include "engine/objects/SceneObject.h"

class ButtonEx;
class InGameCard;

// Lies unseen over a character of the stage: a tap on the character is one on the card.
class InGameTargetMarker : public engine::Component {
 public:
  engine::Ref<ButtonEx> btn_TouchDummy;

  void Setup(InGameCard& card);

  void OnLateFrame() override;

  COMPONENT_CLASS(InGameTargetMarker, Component)

 private:
  void SetTouchAreaScale(float scale);

  engine::Ref<InGameCard> card_;
  engine::Vector2 size_{0, 0}; // of the touch area, as designed
};
