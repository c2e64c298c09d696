/*
 * Declares a Dropdown that can hold back changes of its selection state.
 */
#pragma once

#include "engine/ui/widgets/Dropdown.h"

// The game's drop-down list.
class DropdownEx : public engine::Dropdown {
 protected:
  void DoStateTransition(engine::SelectionState state, bool instant) override;

  COMPONENT(DropdownEx, Dropdown)
};
