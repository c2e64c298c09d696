/*
 * Watches presses on a page's buttons and lists, and passes one on to the input area when it turns
 * into a drag that they don't need. Setup puts the component on the page, and while it is enabled
 * its hooks report presses. The first press on the page is kept in observed_ and pressed_ until it
 * is released, clicked or handed over. OnLateFrame checks it each frame, and HandOver ends it for
 * the old target before it begins on the area.
 */
#include "ui/effects/FullScreenDrag.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/graphics/MeshGraphic.h"
#include "ui/input/InputArea.h"
#include "ui/lists/DynamicList.h"
#include "ui/navigation/PageBase.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(FullScreenDrag)

void FullScreenDrag::Setup(PageBase& page, bool enableVertical, bool enableHorizontal, InputArea& inputArea,
                           bool disableRaycasts, engine::Ref<IListener> listener) {
  // A page that already has the component keeps it as it was set up first; the new arguments and
  // disableRaycasts are ignored.
  if (page.Get<FullScreenDrag>()) return;
  if (disableRaycasts) {
    for (engine::Graphic* graphic : page.Object().GetAllBelow<engine::Graphic>(true)) {
      const engine::SceneObject& object = graphic->Object();
      const bool reacts = object.GetAbove<engine::IPointerDownHandler>() || object.GetAbove<engine::IDragHandler>();
      if (!reacts && &object != &inputArea.Object()) graphic->raycastTarget = false;
    }
  }
  auto& drag = page.Object().Add<FullScreenDrag>();
  drag.page_ = &page;
  drag.inputArea_ = &inputArea;
  drag.listener_ = listener;
  drag.enableVertical_ = enableVertical;
  drag.enableHorizontal_ = enableHorizontal;
  // OnObjectEnabled does nothing without page_, which is set only after Add, so it is called again
  // here to connect the hooks. On a page that isn't running yet, that waits until it is enabled.
  if (drag.IsRunning()) drag.OnObjectEnabled();
}

void FullScreenDrag::Cleanup(PageBase& page) {
  engine::Destroy(page.Get<FullScreenDrag>());
}

void FullScreenDrag::OnObjectEnabled() {
  if (!page_) return;
  hooks_ = {
      ButtonEx::onPointerDown.Connect({this, &FullScreenDrag::OnButtonDown}),
      ButtonEx::onPointerClick.Connect({this, &FullScreenDrag::OnButtonClick}),
      DynamicList::onPointerDown.Connect({this, &FullScreenDrag::OnListDown}),
      DynamicList::onPointerUp.Connect({this, [this](DynamicList&, engine::PointerEventData&) { ClearObservation(); }}),
  };
}

void FullScreenDrag::OnObjectDisabled() {
  ClearObservation();
  hooks_ = {};
}

void FullScreenDrag::ClearObservation() {
  observed_ = nullptr;
  pressed_ = nullptr;
}

// Presses

bool FullScreenDrag::OnButtonDown(ButtonEx& button, engine::PointerEventData* pointer) {
  // One press is watched at a time, and the listener may refuse a button. The result is true in
  // each case, whether the press is watched or not.
  if (observed_ || !pointer || (listener_ && !listener_->CheckObserveTargetButton(button, pointer))) return true;
  const engine::Graphic* own = button.targetGraphic.Get();
  if (IsOnPage(own) || IsOnPage(button.Object().GetBelow<engine::Graphic>())) Observe(*pointer, button.Object());
  return true;
}

bool FullScreenDrag::OnButtonClick(ButtonEx& button, engine::PointerEventData*) {
  ClearObservation();
  return !listener_ || listener_->CheckButtonClickWhileDragging(button);
}

void FullScreenDrag::OnListDown(DynamicList& list, engine::PointerEventData& pointer) {
  if (!observed_ && IsOnPage(list.Object().GetBelow<engine::Graphic>())) Observe(pointer, list.Object());
}

bool FullScreenDrag::IsOnPage(const engine::Graphic* graphic) const {
  const engine::Canvas* own = page_ ? engine::Canvas::Above(page_->Object()) : nullptr;
  engine::Canvas* canvas = graphic ? engine::Canvas::Above(graphic->Object()) : nullptr;
  // Canvases nested under the page's own count as well, through their root. That works only where
  // the page's canvas is itself the root; otherwise just that canvas counts.
  return own && canvas && (canvas == own || &canvas->Root() == own);
}

void FullScreenDrag::Observe(engine::PointerEventData& pointer, engine::SceneObject& pressed) {
  // Shares the event data rather than copying it, so that later frames see its current position
  // and dragging state.
  observed_ = pointer.shared_from_this();
  const auto* list = pressed.GetAbove<DynamicList>();
  pressed_ = list ? &list->Object() : &pressed;
}

// The drag

void FullScreenDrag::OnLateFrame() {
  // Who lets go beside what they pressed clicks nothing, and a mouse goes on moving.
  if (observed_ && !observed_->pressed && !observed_->dragged) ClearObservation();
  if (observed_ && IsHandedOver()) HandOver();
}

// Without a list, the drag threshold is enough. A list keeps drags along its own axis, and ties:
// on a vertical one with enableVertical_, a way of (30, 10) is handed over, (10, 30) and (20, 20)
// are not. One that scrolls both ways keeps each drag, as x and y can't both be the greater.
bool FullScreenDrag::IsHandedOver() const {
  const engine::Vector2 way = glm::abs(observed_->position - observed_->pressPosition);
  const auto* list = pressed_ ? pressed_->Get<DynamicList>() : nullptr;
  if (!list) {
    const auto* events = engine::EventSystem::Current();
    return observed_->dragging || (events && glm::length(way) >= static_cast<float>(events->pixelDragThreshold));
  }
  if (!observed_->dragging) return false;
  if (list->vertical && (way.x <= way.y || !enableVertical_)) return false;
  return !(list->horizontal && (way.x >= way.y || !enableHorizontal_));
}

void FullScreenDrag::HandOver() {
  // Both fields are emptied first, as the pointer-up sent below can come back through the list's
  // hook to ClearObservation. The local copies stay valid meanwhile.
  const auto pointer = std::exchange(observed_, nullptr);
  const engine::Ref<engine::SceneObject> pressed = std::exchange(pressed_, nullptr);
  if (!pressed || !inputArea_) return;
  if (auto* events = engine::EventSystem::Current()) events->SetSelected(nullptr);
  // What was pressed lets go.
  if (pressed->Get<engine::IPointerUpHandler>()) {
    engine::SendEvent(pressed.Get(), &engine::IEndDragHandler::OnEndDrag, *pointer);
    engine::SendEvent(pressed.Get(), &engine::IPointerUpHandler::OnPointerUp, *pointer);
  }
  engine::SceneObject* area = &inputArea_->Object();
  // Only now does the event point to the area; the old target had to get its end of drag and
  // pointer-up with the event still naming it. The area missed the real press, so it is told of it
  // here.
  pointer->currentRaycast.object = pointer->pressed = pointer->rawPressed = pointer->dragged = area;
  inputArea_->OnPointerDown(*pointer);
}
