#pragma once

#include "engine/ui/widgets/InputField.h"

// The game's text input field. Its states are shown only on a graphic that its template names.
class InputFieldEx : public engine::InputField {
 public:
  void OnCreated() override { UiComponent::OnCreated(); }

  COMPONENT(InputFieldEx, InputField)

 protected:
  void DoStateTransition(engine::SelectionState state, bool instant) override;
};

// The same under another name, which templates use.
class ZunInputFieldEx : public InputFieldEx {
  COMPONENT(ZunInputFieldEx, InputFieldEx)
};
