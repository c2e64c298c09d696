/*
 * Follows each finger and the mouse as a pointer record and sends events to the objects under it.
 * In each input phase the selected object is served first, then the touches, then the mouse. A
 * pointer is moved, which raycasts and updates hover, before it presses, drags or releases.
 * Handlers may call Clear in the middle of this, so the steps check whether their pointer is still
 * followed. Shared ownership keeps a record alive for the step that works on it, even after it has
 * left the list.
 */
#include "engine/ui/InputModule.h"

#include <algorithm>
#include <utility>

#include "engine/device/Clock.h"
#include "engine/objects/World.h"
#include "engine/ui/EventHandlers.h"
#include "engine/ui/EventSystem.h"

namespace engine {

void InputModule::OnObjectEnabled() {
  // Starts from where the pointer is now, so that enabling the module doesn't count as a mouse
  // movement.
  lastPlace_ = Input::Current().Pointer();
  input_ = World::Current().onInput.Connect({this, &InputModule::Process});
}

void InputModule::OnObjectDisabled() {
  input_.Disconnect();
  Clear();
}

void InputModule::Clear() {
  // The list is emptied before any exit event goes out, so handlers already find no pointer
  // followed. Presses and drags are dropped without up or end drag events; only hover and
  // selection are ended through their usual paths.
  for (const Pointer& pointer : std::exchange(pointers_, {})) {
    pointer->pressed = pointer->rawPressed = pointer->dragged = nullptr;
    pointer->eligibleForClick = pointer->dragging = false;
    HoverOver(*pointer, nullptr);
  }
  if (auto* system = Get<EventSystem>()) system->SetSelected(nullptr);
}

void InputModule::Process() {
  auto* system = Get<EventSystem>();
  // Of several event systems, only the module on the current one acts.
  if (!system || system != EventSystem::Current()) return;
  ServeSelected(*system);
  // Iterates over a copy, so that the loop doesn't depend on the input's list while handlers run.
  for (const Touch& touch : std::vector(Input::Current().Touches())) FollowTouch(*system, touch);
  FollowMouse(*system);
}

void InputModule::ServeSelected(EventSystem& system) {
  // The selection is read anew for each event, since the handler before may have changed it.
  SendEvent(system.Selected(), &IUpdateSelectedHandler::OnUpdateSelected);
  const Input& input = Input::Current();
  if (input.WentDown(Key::Enter)) SendEvent(system.Selected(), &ISubmitHandler::OnSubmit);
  if (input.WentDown(Key::Escape)) SendEvent(system.Selected(), &ICancelHandler::OnCancel);
}

// Pointers

InputModule::Pointer InputModule::Find(int pointerId) const {
  auto found = std::ranges::find(pointers_, pointerId, [](const Pointer& pointer) { return pointer->pointerId; });
  return found == pointers_.end() ? nullptr : *found;
}

// A new one in place of the last with that id; it is over what that one was over.
InputModule::Pointer InputModule::Begin(int pointerId) {
  auto pointer = std::make_shared<PointerEventData>();
  pointer->pointerId = pointerId;
  // The hover list moves to the new record, so the next move sends exits to objects the pointer
  // has left and no second enter to those it is still over.
  if (Pointer last = Find(pointerId)) {
    pointer->hovered = std::move(last->hovered);
    std::erase(pointers_, last);
  }
  pointers_.push_back(pointer);
  return pointer;
}

// False once a handler cleared everything.
bool InputModule::IsFollowed(const PointerEventData& pointer) const {
  // Compares the record itself, not just the id: one that Begin replaced isn't followed any more
  // either.
  return Find(pointer.pointerId).get() == &pointer;
}

void InputModule::FollowTouch(EventSystem& system, const Touch& touch) {
  bool begins = touch.phase == TouchPhase::Began;
  Pointer pointer = begins ? Begin(touch.finger) : Find(touch.finger);
  // A finger whose record was cleared is ignored until it begins again.
  if (!pointer) return;
  // Set ahead of the move, so that a new touch starts with a delta of zero instead of a jump from
  // the origin.
  if (begins) pointer->position = touch.position;
  Move(system, *pointer, touch.position);
  if (!IsFollowed(*pointer)) return;
  if (begins) {
    Press(system, *pointer);
  } else {
    Drag(system, *pointer);
  }
  if (touch.phase != TouchPhase::Ended && touch.phase != TouchPhase::Cancelled) return;
  Release(*pointer, touch.phase == TouchPhase::Cancelled);
  if (touch.finger == MouseFinger) return; // it is still over something
  HoverOver(*pointer, nullptr);
  std::erase(pointers_, pointer);
}

void InputModule::FollowMouse(EventSystem& system) {
  const Input& input = Input::Current();
  Vector2 place = input.Pointer(), wheel = input.Wheel();
  bool isTouched = !input.Touches().empty();
  // The exchange comes first in the condition, so the last place is kept up to date during touches
  // too, and what happened meanwhile isn't taken for a movement afterwards.
  bool moved = std::exchange(lastPlace_, place) != place && !isTouched; // no finger can do that
  bool turned = wheel != Vector2();

  Pointer mouse = Find(MouseFinger);
  if (!mouse && (moved || turned)) {
    mouse = Begin(MouseFinger);
    mouse->position = place;
  }
  if (!mouse) return;
  // A resting mouse is cast again at its old position, so hover follows widgets that move beneath
  // it. After a touch that position is where the touch ended, until the mouse itself moves or its
  // wheel turns.
  if (!isTouched) Move(system, *mouse, moved || turned ? place : mouse->position);
  mouse->scrollDelta = wheel;
  if (turned) SendEventUp(mouse->currentRaycast.object.Get(), &IScrollHandler::OnScroll, *mouse);
}

void InputModule::Move(const EventSystem& system, PointerEventData& pointer, const Vector2& position) {
  // Needs the old position, so it comes before the next line. The first raycast result is taken as
  // the hit; with none, the pointer hovers over nothing.
  pointer.delta = position - pointer.position;
  pointer.position = position;
  system.Raycast(pointer, results_);
  pointer.currentRaycast = results_.empty() ? RaycastResult() : results_.front();
  HoverOver(pointer, pointer.currentRaycast.object.Get());
}

// An object is left or entered with all above it that the pointer wasn't over already.
void InputModule::HoverOver(PointerEventData& pointer, SceneObject* object) {
  // The front of the hover list is the object that was hit, followed by its parents. The same hit
  // means no change, and so does no hit with an empty list.
  bool isKnown = object ? !pointer.hovered.empty() && pointer.hovered.front().Get() == object : pointer.hovered.empty();
  if (isKnown) return;
  std::vector<Ref<SceneObject>> before = std::move(pointer.hovered), now;
  for (; object; object = object->Parent()) now.push_back(object);
  // Stored before any event is sent, so that a handler that clears the module empties the new
  // list. Going from one button to another in the same panel, the first gets an exit and the
  // second an enter, the panel neither.
  pointer.hovered = now;
  auto has = [](const std::vector<Ref<SceneObject>>& list, const Ref<SceneObject>& wanted) {
    return std::ranges::find(list, wanted) != list.end();
  };
  for (const auto& left : before) {
    if (!has(now, left)) SendEvent(left.Get(), &IPointerExitHandler::OnPointerExit, pointer);
  }
  for (const auto& entered : now) {
    if (pointer.hovered.empty()) return; // a handler cleared everything
    if (!has(before, entered)) SendEvent(entered.Get(), &IPointerEnterHandler::OnPointerEnter, pointer);
  }
}

// Presses

void InputModule::Press(EventSystem& system, PointerEventData& pointer) {
  Ref<SceneObject> hit = pointer.currentRaycast.object;
  pointer.pressPosition = pointer.position;
  pointer.pressRaycast = pointer.currentRaycast;
  pointer.pressTime = Clock::Current().GameTime();
  pointer.eligibleForClick = true;
  // Pressing something outside the selected object's reach ends the selection; a press that leads
  // to the same select handler keeps it.
  if (FindEventHandler<ISelectHandler>(hit.Get()) != system.Selected()) system.SetSelected(nullptr);

  // An object that handles only clicks still becomes the pressed one, as a click on release needs
  // it.
  Ref<SceneObject> pressed = FindEventHandler<IPointerDownHandler>(hit.Get());
  if (!pressed) pressed = FindEventHandler<IPointerClickHandler>(hit.Get());
  pointer.rawPressed = hit;
  pointer.pressed = pressed;
  // Comes after pressed is set, which it compares, and before the down event, whose handler can
  // then read the count.
  CountClick(pointer);
  SendEvent(pressed.Get(), &IPointerDownHandler::OnPointerDown, pointer);
  if (!IsFollowed(pointer)) return;

  pointer.dragged = FindEventHandler<IDragHandler>(hit.Get());
  SendEvent(pointer.dragged.Get(), &IInitializePotentialDragHandler::OnInitializePotentialDrag, pointer);
  // It was set to true above, so a handler has turned it off: the press ends, while a drag may
  // still follow. After a Clear, pressed and dragged are both null and nothing is sent.
  if (!pointer.eligibleForClick) GiveUpPress(pointer);
}

void InputModule::GiveUpPress(PointerEventData& pointer) {
  // An object that handles both press and drag keeps its press while it is dragged.
  if (pointer.pressed == pointer.dragged) return;
  // Emptied before the event goes out, so that Release doesn't send a second up.
  Ref<SceneObject> pressed = std::exchange(pointer.pressed, nullptr);
  pointer.rawPressed = nullptr;
  pointer.eligibleForClick = false;
  SendEvent(pressed.Get(), &IPointerUpHandler::OnPointerUp, pointer);
}

void InputModule::CountClick(PointerEventData& pointer) {
  constexpr double longestPause = 0.3;
  double now = Clock::Current().UnscaledGameTime();
  // Time runs from press to press: presses on one object at 1.0, 1.2 and 1.6 count 1, 2, 1. A
  // press on nothing starts over. The state is shared by all pointers, so two fingers can add to
  // the same count.
  bool again = pointer.pressed && pointer.pressed == lastPressed_ && now - lastPressAt_ < longestPause;
  clickCount_ = again ? clickCount_ + 1 : 1;
  lastPressed_ = pointer.pressed;
  lastPressAt_ = now;
  pointer.clickCount = clickCount_;
}

void InputModule::Drag(const EventSystem& system, PointerEventData& pointer) {
  if (!pointer.dragged || pointer.delta == Vector2()) return;
  if (!pointer.dragging) {
    // Measured from where the press began, so slow movement adds up: with a threshold of 10, three
    // steps of 4 in a line start the drag at the third, with 12.
    bool isFar = distance(pointer.position, pointer.pressPosition) >= float(system.pixelDragThreshold);
    if (pointer.useDragThreshold && !isFar) return;
    pointer.dragging = true;
    SendEvent(pointer.dragged.Get(), &IBeginDragHandler::OnBeginDrag, pointer);
  }
  // The begin handler may have refused the drag by resetting the flag, or cleared everything.
  if (!pointer.dragging) return;
  GiveUpPress(pointer);
  SendEvent(pointer.dragged.Get(), &IDragHandler::OnDrag, pointer);
}

void InputModule::Release(PointerEventData& pointer, bool isCancelled) {
  SceneObject* hit = pointer.currentRaycast.object.Get();
  // A cancelled touch still gets its up and end drag, so that handlers can finish what they began;
  // only click and drop are left out.
  SendEvent(pointer.pressed.Get(), &IPointerUpHandler::OnPointerUp, pointer);
  if (!isCancelled) {
    // A click begins and ends on the same handler.
    SceneObject* clicked = FindEventHandler<IPointerClickHandler>(pointer.pressed.Get());
    // Compares handlers, not the objects hit, so the finger may slide between parts of one button
    // and still click.
    bool isOver = clicked == FindEventHandler<IPointerClickHandler>(hit);
    if (isOver && pointer.eligibleForClick) SendEvent(clicked, &IPointerClickHandler::OnPointerClick, pointer);
    if (pointer.dragging && pointer.dragged) SendEventUp(hit, &IDropHandler::OnDrop, pointer);
  }
  if (pointer.dragging) SendEvent(pointer.dragged.Get(), &IEndDragHandler::OnEndDrag, pointer);
  // The mouse's record outlives the release, so nothing of this press may stay in it.
  pointer.pressed = pointer.rawPressed = pointer.dragged = nullptr;
  pointer.eligibleForClick = pointer.dragging = false;
}

} // namespace engine
