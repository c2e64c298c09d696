/*
 * Tells long presses from short ones by longDownTimer. A press starts the timer and registers the
 * button with UISystemManager; OnLongDown sets it to -1, and letting go earlier sets it back to 0.
 */
#include "ui/widgets/LongDownableButton.h"

#include "engine/base/Hold.h"
#include "engine/device/Clock.h"
#include "ui/root/UISystemManager.h"

void LongDownableButton::OnPointerDown(engine::PointerEventData& pointer) {
  if (!IsInteractable() || isJustShown()) return;
  if (UISystemManager::isValid()) {
    // With 0.5 s and a last frame of 0.02 s the timer starts at 0.52.
    longDownTimer = longDownTime + engine::Clock::Current().UnscaledFrameTime(); // which was over when the finger came
    UISystemManager::instance()->RegistLongDownButton(this);
  }
  ButtonEx::OnPointerDown(pointer);
}

void LongDownableButton::OnLongDown() {
  longDownTimer = -1;
  SendLongDownEvent();
  if (!onLongDown) return;
  const engine::ScopedValue current(currentLongDownableButton, this);
  onLongDown();
  if (isDown(*this)) Release(nullptr);
}

void LongDownableButton::Release(engine::PointerEventData* pointer) {
  // Must come before Unregister, whose 0 would make a short press look like a long one.
  if (longDownTimer <= 0) SendLongDownEndEvent();
  Unregister();
  ButtonEx::Release(pointer);
}

void LongDownableButton::OnPointerClick(engine::PointerEventData& pointer) {
  // At -1 the press was a long one, so its click is dropped.
  if (longDownTimer >= 0) ButtonEx::OnPointerClick(pointer);
}

void LongDownableButton::SendLongDownEvent() {
  PageEvent::Send(&Object(), longDownEventName, longDownEventID, eventReceiver);
}

void LongDownableButton::SendLongDownEndEvent() {
  if (!longDownEventName.empty()) PageEvent::Send(&Object(), longDownEventName + "End", longDownEventID, eventReceiver);
}

void LongDownableButton::OnObjectDisabled() {
  ButtonEx::OnObjectDisabled();
  Unregister();
}

void LongDownableButton::Unregister() {
  // Leaves -1 as it is, because OnPointerClick still has to see it.
  if (longDownTimer <= 0) return;
  longDownTimer = 0;
  if (UISystemManager::isValid()) UISystemManager::instance()->UnregistLongDownButton(this);
}
