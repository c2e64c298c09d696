#pragma once

#include "engine/ui/EventHandlers.h"
#include "engine/ui/UiComponent.h"

// Shows an object while a finger lies on this one: what lights up when it is touched.
class UIPointerActiveSwitcher : public engine::UiComponent,
                                public engine::IPointerDownHandler,
                                public engine::IPointerUpHandler {
 public:
  engine::Ref<engine::SceneObject> target;

  void OnPointerDown(engine::PointerEventData&) override { Show(true); }
  void OnPointerUp(engine::PointerEventData&) override { Show(false); }
  void OnObjectDisabled() override { Show(false); } // nobody hears any more when the finger leaves

  COMPONENT(UIPointerActiveSwitcher, UiComponent, target)

 private:
  void Show(bool isShown) const {
    if (target) target->SetActive(isShown);
  }
};
