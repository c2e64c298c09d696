#include "engine/ui/widgets/Button.h"

namespace engine {

void Button::Press() {
  if (IsRunning() && IsInteractable()) onClick.Emit();
}

void Button::OnPointerClick(PointerEventData&) {
  Press();
}

void Button::OnSubmit() {
  Press();
}

} // namespace engine
