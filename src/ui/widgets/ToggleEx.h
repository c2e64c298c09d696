#pragma once

#include "engine/ui/widgets/Toggle.h"
#include "ui/root/UIUtility.h"

// A toggle whose clicks can be kept from it.
class ToggleEx : public engine::Toggle {
 public:
  static inline engine::Callback<bool(ToggleEx& toggle, engine::PointerEventData& pointer)> onPointerClick;

  // What the parts of a toggle follow: the one on the object above theirs, null when there is none.
  static ToggleEx* OfParent(const engine::Component& part) {
    const engine::SceneObject* parent = part.Object().Parent();
    return parent ? parent->Get<ToggleEx>() : nullptr;
  }

  void OnPointerClick(engine::PointerEventData& pointer) override {
    if (!onPointerClick || onPointerClick(*this, pointer)) Toggle::OnPointerClick(pointer);
  }

  void OnSubmit() override {} // as with buttons

  COMPONENT(ToggleEx, Toggle)

 protected:
  void DoStateTransition(engine::SelectionState state, bool instant) override {
    if (UIUtility::AllowsStateTransition(*this, state, instant)) Toggle::DoStateTransition(state, instant);
  }
};
