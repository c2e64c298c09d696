/*
 * Keeps an on or off value that a click or a submit turns over, and shows it by the opacity of the
 * mark. A group can refuse to let it go off, and is asked to switch off the others when it goes
 * on.
 */
#include "engine/ui/widgets/Toggle.h"

#include "engine/objects/MakeTemplate.h"
#include "engine/ui/graphics/MeshGraphic.h"
#include "engine/ui/widgets/Stretch.h"
#include "engine/ui/widgets/ToggleGroup.h"

namespace engine {

COMPONENT_FIELDS(Toggle, graphic, isOn_, group_)

void Toggle::SetIsOn(bool isOn) {
  bool isMember = group_ && IsRunning();
  if (isOn == isOn_ || (!isOn && isMember && group_->MustKeep(*this))) return;
  isOn_ = isOn;
  ShowMark();
  // The others go off, and their listeners hear of it, before this one's listeners are told.
  if (isOn && isMember) group_->SwitchOffOthers(*this);
  onValueChanged.Emit(isOn);
}

void Toggle::SetGroup(ToggleGroup* group) {
  // While it isn't running only the pointer changes; OnObjectEnabled then adds it to the group.
  if (group_ && IsRunning()) group_->Remove(*this);
  group_ = group;
  if (group_ && IsRunning()) group_->Add(*this);
}

void Toggle::Turn() {
  if (IsRunning() && IsInteractable()) SetIsOn(!isOn_);
}

void Toggle::OnPointerClick(PointerEventData&) {
  Turn();
}

void Toggle::OnSubmit() {
  Turn();
}

void Toggle::ShowMark() {
  if (graphic) graphic->SetTint(isOn_ ? Color::White : Color(1, 1, 1, 0));
}

void Toggle::OnObjectEnabled() {
  Selectable::OnObjectEnabled();
  ShowMark();
  if (group_) group_->Add(*this);
}

void Toggle::OnObjectDisabled() {
  if (group_) group_->Remove(*this);
  Selectable::OnObjectDisabled();
}

void Toggle::Needs(TemplateNeeds& needs) {
  Selectable::Needs(needs);
  Stretch(graphic->Rectangle(), Vector4(20));
  graphic->SetColor({0.2f, 0.2f, 0.2f});
}

} // namespace engine
