#pragma once

#include <string>

#include "engine/ui/EventHandlers.h"
#include "ui/WidgetClasses.h"
#include "ui/navigation/PageEvent.h"

// Lets the player lift an object, or a copy of it, and put it down on a DropArea. Elsewhere it goes back, and the copy
// goes away. One object at a time is dragged.
class DragArea : public engine::UiComponent,
                 public engine::IBeginDragHandler,
                 public engine::IDragHandler,
                 public engine::IEndDragHandler {
 public:
  static inline engine::Ref<DragArea> current; // whose object is dragged
  static inline engine::Ref<engine::RectTransform> defaultDragObjParent;

  // Page events; none for an empty name.
  std::string dragStartEventName;
  std::string dropOutsideEventName;
  int32_t eventID = 0;
  engine::Ref<engine::SceneObject> dragObj; // null: its own object, unless that is a DropArea too
  engine::Ref<engine::RectTransform> dragObjParent;
  bool isDragObjCopy = false;
  bool isAddCanvasGroup = true; // which lets the pointer through to the drop areas
  bool isDragObjFixed = false;  // the object's middle stays that far from the pointer, however it was taken hold of
  engine::Vector2 dragFixedSize{0, 0};

  // Gives what one area drags to another one: 1 when that took it, 0 when it holds something, below 0 when one is
  // missing or both are the same.
  static int TransferDragObj(DragArea* source, DragArea* destination);
  static void ResetDraggingCurrent();
  void ResetDraggingObject();
  static bool IsDropInArea(const engine::PointerEventData& pointer);

  void OnBeginDrag(engine::PointerEventData& pointer) override;
  void OnDrag(engine::PointerEventData& pointer) override;
  void OnEndDrag(engine::PointerEventData& pointer) override;
  void OnObjectEnabled() override { ResetDraggingObject(); } // disabled during a drag, it missed the end
  void OnTeardown() override;

 private:
  // Where the object was before.
  struct Place {
    engine::Ref<engine::SceneObject> parent;
    size_t siblingIndex = 0;
    engine::Vector3 position{0};
    engine::Vector3 scale{1};
  };

  engine::SceneObject* FindDragObj();
  engine::RectTransform* FindDragRect(const engine::SceneObject& lifted);
  void CreateDraggingObj(const engine::PointerEventData& pointer);
  void ResetDragObjectState();
  engine::Vector2 PointOf(const engine::Vector2& screenPoint) const;
  void Send(const std::string& name, const engine::PointerEventData& pointer);

  engine::Ref<engine::SceneObject> lifted_;
  engine::Ref<engine::SceneObject> draggingObj_; // that or its copy
  engine::Ref<engine::RectTransform> dragRect_;
  engine::Vector2 grip_{0}; // from the pointer to the object's place
  Place former_;
  engine::Ref<engine::CanvasGroup> canvasGroup_;
  bool blockedRaycasts_ = true;
  engine::Ref<PageEvent::IReceiver> receiver_;

  COMPONENT_CLASS(DragArea, UiComponent)
};
