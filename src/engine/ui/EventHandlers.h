#pragma once

#include <string_view>
#include <type_traits>

#include "engine/ui/UiComponent.h"

namespace engine {

struct PointerEventData;

// What components implement to hear of pointers. A press, a click, a drag and a drop go to the nearest object, at or
// above the one that was hit, that has an enabled handler.
// clang-format off
struct IPointerEnterHandler { virtual void OnPointerEnter(PointerEventData& pointer) = 0; };
struct IPointerExitHandler { virtual void OnPointerExit(PointerEventData& pointer) = 0; };
struct IPointerDownHandler { virtual void OnPointerDown(PointerEventData& pointer) = 0; };
struct IPointerUpHandler { virtual void OnPointerUp(PointerEventData& pointer) = 0; };
struct IPointerClickHandler { virtual void OnPointerClick(PointerEventData& pointer) = 0; };
// A press that may become a drag. The handler may clear useDragThreshold to have it begin with the first movement.
struct IInitializePotentialDragHandler { virtual void OnInitializePotentialDrag(PointerEventData& pointer) = 0; };
struct IBeginDragHandler { virtual void OnBeginDrag(PointerEventData& pointer) = 0; };
struct IDragHandler { virtual void OnDrag(PointerEventData& pointer) = 0; };
struct IEndDragHandler { virtual void OnEndDrag(PointerEventData& pointer) = 0; };
struct IDropHandler { virtual void OnDrop(PointerEventData& pointer) = 0; };
struct IScrollHandler { virtual void OnScroll(PointerEventData& pointer) = 0; };

// For the selected object: the one that gets what the keyboard does.
struct ISelectHandler { virtual void OnSelect() = 0; };
struct IDeselectHandler { virtual void OnDeselect() = 0; };
struct IUpdateSelectedHandler { virtual void OnUpdateSelected() = 0; }; // once a frame
struct ISubmitHandler { virtual void OnSubmit() = 0; };
struct ICancelHandler { virtual void OnCancel() = 0; };
// clang-format on

// Calls all enabled handlers of that kind on the object; false when it has none, or is gone or inactive.
template <class Handler, class... Arguments>
bool SendEvent(SceneObject* object, void (Handler::*event)(Arguments...),
               std::type_identity_t<Arguments>... arguments) {
  if (!object) return false;
  RunningGuard running; // a handler may destroy the object
  bool handled = false;
  for (size_t i = 0; i < object->Components().size(); i++) {
    Component& component = *object->Components()[i];
    auto* handler = component.IsRunning() ? component.As<Handler>() : nullptr;
    if (!handler) continue;
    handled = true;
    RunCaught(component.MyClass().name, [&] { (handler->*event)(arguments...); });
  }
  return handled;
}

// The nearest object, at or above the given one, with an enabled handler of that kind; null when there is none.
template <class Handler>
SceneObject* FindEventHandler(SceneObject* object) {
  for (; object; object = object->Parent()) {
    for (const auto& component : object->Components()) {
      if (component->IsRunning() && component->As<Handler>()) return object;
    }
  }
  return nullptr;
}

// Both: gives the object that took the event.
template <class Handler, class... Arguments>
SceneObject* SendEventUp(SceneObject* object, void (Handler::*event)(Arguments...),
                         std::type_identity_t<Arguments>... arguments) {
  SceneObject* handler = FindEventHandler<Handler>(object);
  SendEvent(handler, event, arguments...);
  return handler;
}

} // namespace engine
