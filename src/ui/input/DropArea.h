#pragma once

#include <string>

#include "engine/ui/EventHandlers.h"
#include "ui/navigation/PageEvent.h"

// Tells its page what a DragArea drags over it and drops on it, and may take that over into the DragArea beside it.
class DropArea : public engine::UiComponent,
                 public engine::IDropHandler,
                 public engine::IPointerEnterHandler,
                 public engine::IPointerExitHandler {
 public:
  static inline engine::Ref<DropArea> current; // whose event is being sent

  // Page events; none for an empty name.
  std::string dropEventName;
  std::string pointerEnterEventName;
  std::string pointerExitEventName;
  int32_t eventID = 0;
  bool autoTransferDragObj = false;

  // False when there was nothing to take, or it came from here.
  virtual bool DoAutoTransferDragObj();

  void OnDrop(engine::PointerEventData& pointer) override;
  void OnPointerEnter(engine::PointerEventData& pointer) override { Send(pointerEnterEventName, pointer); }
  void OnPointerExit(engine::PointerEventData& pointer) override { Send(pointerExitEventName, pointer); }

 private:
  void Send(const std::string& name, const engine::PointerEventData& pointer);

  engine::Ref<PageEvent::IReceiver> receiver_;

  COMPONENT(DropArea, UiComponent, dropEventName, pointerEnterEventName, pointerExitEventName, eventID,
            autoTransferDragObj)
};
