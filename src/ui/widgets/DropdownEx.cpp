/*
 * Passes a new selection state on to Dropdown only when UIUtility allows it.
 */
#include "ui/widgets/DropdownEx.h"

#include "ui/root/UIUtility.h"

void DropdownEx::DoStateTransition(engine::SelectionState state, bool instant) {
  if (UIUtility::AllowsStateTransition(*this, state, instant)) Dropdown::DoStateTransition(state, instant);
}
