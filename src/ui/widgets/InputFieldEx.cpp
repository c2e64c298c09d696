/*
 * Lets InputField show a new selection state only if UIUtility allows it.
 */
#include "ui/widgets/InputFieldEx.h"

#include "ui/root/UIUtility.h"

void InputFieldEx::DoStateTransition(engine::SelectionState state, bool instant) {
  if (UIUtility::AllowsStateTransition(*this, state, instant)) InputField::DoStateTransition(state, instant);
}
