/*
 * Moves an object, or a clone of it, along with the pointer. Beginning a drag claims the shared
 * current, remembers the object's place and hangs it under the rectangle it drags in; each move
 * then adds the grip to the pointer's place there. ResetDraggingObject is the common way back,
 * reached from the end of a drag, from enabling and from the next drag that begins.
 */
#include "ui/input/DragArea.h"

#include <algorithm>

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/RectTransform.h"
#include "ui/input/DropArea.h"
#include "ui/root/UISystemManager.h"

using engine::RectTransform;
using engine::SceneObject;
using engine::Vector2;

COMPONENT_FIELDS(DragArea, dragStartEventName, dropOutsideEventName, eventID, dragObj, dragObjParent, isDragObjCopy,
                 isAddCanvasGroup, isDragObjFixed, dragFixedSize)

// Lifting.

SceneObject* DragArea::FindDragObj() {
  if (dragObj) return dragObj.Get();
  return Get<DropArea>() ? nullptr : &Object();
}

RectTransform* DragArea::FindDragRect(const SceneObject& lifted) {
  if (dragObjParent) return dragObjParent.Get();
  if (defaultDragObjParent) return defaultDragObjParent.Get();
  // Its own object drags under its parent, since it cannot become its own child.
  return &lifted == &Object() ? Rectangle().Parent() : &Rectangle();
}

void DragArea::OnBeginDrag(engine::PointerEventData& pointer) {
  if (current && current->IsRunning()) return;
  ResetDraggingCurrent(); // of an area that was disabled meanwhile
  current = this;
  if (!receiver_) receiver_ = Object().GetAbove<PageEvent::IReceiver>(); // before it may leave its page
  CreateDraggingObj(pointer);
  if (draggingObj_) Send(dragStartEventName, pointer);
}

void DragArea::CreateDraggingObj(const engine::PointerEventData& pointer) {
  lifted_ = FindDragObj();
  dragRect_ = lifted_ ? FindDragRect(*lifted_) : nullptr;
  if (!dragRect_) return;
  SceneObject& above = dragRect_->Object();
  const Vector2 start(above.ToLocal(lifted_->Position()));
  // Read before SetParent below changes the parent and the index.
  former_ = {lifted_->Parent(), lifted_->SiblingIndex(), lifted_->LocalPosition(), lifted_->LocalScale()};
  draggingObj_ = isDragObjCopy ? &SceneObject::Clone(*lifted_, &above) : lifted_.Get();
  if (isAddCanvasGroup) {
    canvasGroup_ = &draggingObj_->GetOrAdd<engine::CanvasGroup>();
    blockedRaycasts_ = canvasGroup_->BlocksRaycasts();
    canvasGroup_->SetBlocksRaycasts(false);
  }
  draggingObj_->SetParent(&above);
  draggingObj_->SetSiblingIndex(above.ChildCount() - 1);
  draggingObj_->SetLocalScale({1, 1, 1});
  draggingObj_->SetLocalPosition({start, 0});

  // With the object at (100, 50) and the press at (90, 40) the grip is (10, 10), so a pointer at
  // (200, 40) puts the object at (210, 50).
  grip_ = start - PointOf(pointer.pressPosition);
  const auto* rect = draggingObj_->Get<RectTransform>();
  // The middle comes to lie at the pointer minus dragFixedSize: a size of (0, -80) and a centre of
  // (5, 0) give the grip (-5, 80), and a pointer at (200, 40) puts the middle at (200, 120).
  if (isDragObjFixed && rect) grip_ = -dragFixedSize - rect->LocalRect().Center();
}

// On the rectangle in which it drags.
Vector2 DragArea::PointOf(const Vector2& screenPoint) const {
  const auto ui = UISystemManager::instance();
  return ui ? dragRect_->ScreenToLocal(screenPoint, ui->uiCamera.Get()).value_or(Vector2(0)) : Vector2(0);
}

void DragArea::OnDrag(engine::PointerEventData& pointer) {
  if (!draggingObj_ || !dragRect_ || !UISystemManager::isValid()) return;
  draggingObj_->SetLocalPosition({PointOf(pointer.position) + grip_, 0});
}

// Putting down.

void DragArea::OnEndDrag(engine::PointerEventData& pointer) {
  // Asked first, as the reset empties current. An area whose begin was refused is not the current
  // one and reports nothing.
  const bool isOwn = current.Get() == this;
  ResetDraggingObject();
  if (isOwn && !dropOutsideEventName.empty() && !IsDropInArea(pointer)) Send(dropOutsideEventName, pointer);
}

void DragArea::ResetDraggingCurrent() {
  if (current) current->ResetDraggingObject();
}

void DragArea::ResetDraggingObject() {
  if (current.Get() == this) current = nullptr;
  // After TransferDragObj draggingObj_ is empty, so neither branch runs and the object stays with
  // its new area.
  if (draggingObj_ && draggingObj_ != lifted_) {
    engine::Destroy(draggingObj_.Get());
  } else if (draggingObj_) {
    ResetDragObjectState();
  }
  draggingObj_ = lifted_ = nullptr;
  canvasGroup_ = nullptr;
  former_ = {};
}

void DragArea::ResetDragObjectState() {
  if (canvasGroup_) canvasGroup_->SetBlocksRaycasts(blockedRaycasts_);
  if (!former_.parent) return;
  lifted_->SetParent(former_.parent.Get());
  // ChildCount includes the object again, so it is at least 1. If siblings left meanwhile the
  // index is cut: former index 4 among 3 children becomes 2.
  lifted_->SetSiblingIndex(std::min(former_.siblingIndex, former_.parent->ChildCount() - 1));
  lifted_->SetLocalPosition(former_.position);
  lifted_->SetLocalScale(former_.scale);
}

// What it has lifted may lie outside of the page that ends.
void DragArea::OnTeardown() {
  if (draggingObj_ && draggingObj_.Get() != &Object()) engine::Destroy(draggingObj_.Get());
}

int DragArea::TransferDragObj(DragArea* source, DragArea* destination) {
  if (!source) return -3;
  if (!destination) return -2;
  if (source == destination) return -1;
  if (destination->dragObj || !source->draggingObj_) return 0;
  SceneObject& given = *source->draggingObj_;
  given.SetParent(&destination->Object(), engine::KeepPlacement::Local);
  given.SetLocalPosition({0, 0, 0});
  destination->dragObj = &given;
  // Otherwise the source would take back or destroy what it gave when its drag ends. With dragObj
  // empty it can also receive another object.
  source->draggingObj_ = source->dragObj = nullptr;
  return 1;
}

bool DragArea::IsDropInArea(const engine::PointerEventData& pointer) {
  const auto* system = engine::EventSystem::Current();
  std::vector<engine::RaycastResult> hits;
  if (system) system->Raycast(pointer, hits);
  return std::ranges::any_of(hits,
                             [](const auto& hit) { return hit.object && hit.object->template GetAbove<DropArea>(); });
}

void DragArea::Send(const std::string& name, const engine::PointerEventData& pointer) {
  PageEvent::Send(&Object(), name, eventID, receiver_, &pointer);
}
