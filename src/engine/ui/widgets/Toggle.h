#pragma once

#include "engine/base/Signal.h"
#include "engine/ui/widgets/Selectable.h"

namespace engine {

class ToggleGroup;

// A switch that each click turns over. In a group it is one of several of which only one is on.
class Toggle : public Selectable, public IPointerClickHandler, public ISubmitHandler {
 public:
  Ref<MeshGraphic> graphic; // the check mark: seen while it is on
  Signal<void(bool isOn)> onValueChanged;

  bool IsOn() const { return isOn_; }
  void SetIsOn(bool isOn);
  ToggleGroup* Group() const { return group_.Get(); }
  void SetGroup(ToggleGroup* group);

  void OnPointerClick(PointerEventData& pointer) override;
  void OnSubmit() override;

  void OnObjectEnabled() override;
  void OnFirstFrame() override { ShowMark(); }
  void OnObjectDisabled() override;

  void Needs(TemplateNeeds& needs);

 private:
  void Turn();
  void ShowMark();

  bool isOn_ = false;
  Ref<ToggleGroup> group_;

  COMPONENT_CLASS(Toggle, Selectable)
};

} // namespace engine
