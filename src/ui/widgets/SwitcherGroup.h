#pragma once

#include <vector>

#include "ui/widgets/Switcher.h"

// Keeps one of its switchers on, or none. Those in a third state or beyond are left alone.
class SwitcherGroup : public engine::Component {
 public:
  std::vector<engine::Ref<Switcher>> switchers;

  int activeSwitcherIndex() const { return activeSwitcherIndex_; } // -1 when none is on
  void SetActiveSwitcherIndex(int index);
  Switcher* activeSwitcher() const;
  void SetActiveSwitcher(Switcher* switcher); // one that it doesn't have changes nothing
  void UpdateAllSwitchers();

  // Takes all active switchers on its object and below it.
  void ResetActiveSwitchers();
  // Lets each switcher's button send its place as the event's id.
  void ResetSwitchersButtonClickID();

  void OnObjectEnabled() override { UpdateAllSwitchers(); }

 private:
  int activeSwitcherIndex_ = 0;

  COMPONENT(SwitcherGroup, Component, switchers, (activeSwitcherIndex_, "m_ActiveSwitcherIndex"))
};
