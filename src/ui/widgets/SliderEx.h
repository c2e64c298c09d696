#pragma once

#include "engine/ui/widgets/Slider.h"
#include "ui/root/UIUtility.h"

// A slider that tells the game, for its sound, when it was moved.
class SliderEx : public engine::Slider {
 public:
  static inline engine::Signal<void(SliderEx& slider)> onValueChangedSent;

  void SetValue(float value) override {
    const float before = Value();
    Slider::SetValue(value);
    if (IsInteractable() && Value() != before) onValueChangedSent.Emit(*this);
  }

  COMPONENT(SliderEx, Slider)

 protected:
  void DoStateTransition(engine::SelectionState state, bool instant) override {
    if (UIUtility::AllowsStateTransition(*this, state, instant)) Slider::DoStateTransition(state, instant);
  }
};
