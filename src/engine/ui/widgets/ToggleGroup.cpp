/*
 * Lists the enabled toggles and switches off the others when one goes on or joins switched on.
 */
#include "engine/ui/widgets/ToggleGroup.h"

#include "engine/base/Hold.h"
#include "engine/ui/widgets/Toggle.h"

namespace engine {

Toggle* ToggleGroup::ActiveToggle() const {
  auto active = std::ranges::find_if(toggles_, &Toggle::IsOn);
  return active == toggles_.end() ? nullptr : *active;
}

void ToggleGroup::SwitchOffOthers(const Toggle& except) {
  RunningGuard running; // a listener may destroy toggles
  // Lifts MustKeep for the while; otherwise a toggle that ActiveToggle finds first would refuse to
  // go off.
  ScopedValue switching(isSwitching_, true);
  // Goes through a copy, as listeners may change the list.
  for (Toggle* toggle : std::vector(toggles_)) {
    if (toggle != &except && toggle->IsRunning()) toggle->SetIsOn(false);
  }
}

void ToggleGroup::Add(Toggle& toggle) {
  toggles_.push_back(&toggle);
  if (toggle.IsOn()) SwitchOffOthers(toggle);
}

void ToggleGroup::OnFirstFrame() {
  if (!allowSwitchOff && !ActiveToggle() && !toggles_.empty()) toggles_.front()->SetIsOn(true);
}

} // namespace engine
