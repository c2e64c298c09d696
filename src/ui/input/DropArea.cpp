/*
 * Passes drops, enters and exits on to the page, but only while the pointer drags the object of
 * the current DragArea.
 */
#include "ui/input/DropArea.h"

#include "engine/base/Hold.h"
#include "engine/ui/PointerEventData.h"
#include "ui/input/DragArea.h"

bool DropArea::DoAutoTransferDragObj() {
  const int result = DragArea::TransferDragObj(DragArea::current.Get(), Get<DragArea>());
  // Only a missing source or a drop onto itself holds the drop event back.
  return result != -1 && result != -3;
}

void DropArea::OnDrop(engine::PointerEventData& pointer) {
  if (!autoTransferDragObj || DoAutoTransferDragObj()) Send(dropEventName, pointer);
}

void DropArea::Send(const std::string& name, const engine::PointerEventData& pointer) {
  const bool isDragged = pointer.dragged && DragArea::current && pointer.dragged.Get() == &DragArea::current->Object();
  if (!isDragged) return;
  const engine::ScopedValue sending(current, this);
  PageEvent::Send(&Object(), name, eventID, receiver_, &pointer);
}
