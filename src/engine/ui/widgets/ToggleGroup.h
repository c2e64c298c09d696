#pragma once

#include <vector>

#include "engine/ui/UiComponent.h"

namespace engine {

class Toggle;

// Of its toggles, which name it as their group, at most one is on.
class ToggleGroup final : public UiComponent {
 public:
  bool allowSwitchOff = false; // there may be none; otherwise one is on from the start

  Toggle* ActiveToggle() const;

  void OnFirstFrame() override;

 private:
  friend class Toggle;
  void Add(Toggle& toggle);
  void Remove(Toggle& toggle) { std::erase(toggles_, &toggle); }
  void SwitchOffOthers(const Toggle& except);
  bool MustKeep(const Toggle& toggle) const { return !allowSwitchOff && !isSwitching_ && ActiveToggle() == &toggle; }

  std::vector<Toggle*> toggles_; // those that are enabled
  bool isSwitching_ = false;

  COMPONENT(ToggleGroup, UiComponent, allowSwitchOff)
};

} // namespace engine
