#pragma once

#include "engine/base/Signal.h"
#include "engine/ui/widgets/Selectable.h"

namespace engine {

// Tells its listeners of each click, or when it is selected and the enter key goes down.
class Button : public Selectable, public IPointerClickHandler, public ISubmitHandler {
 public:
  Signal<void()> onClick;

  void OnPointerClick(PointerEventData& pointer) override;
  void OnSubmit() override;

 private:
  void Press();

  COMPONENT(Button, Selectable)
};

} // namespace engine
