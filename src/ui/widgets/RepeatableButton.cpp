/*
 * Runs a task while the button is held, which sends the event after invokeTime and then at
 * repeatRate. Release, disabling and app pause or focus changes stop it.
 */
#include "ui/widgets/RepeatableButton.h"

#include "engine/device/Clock.h"

void RepeatableButton::SendRepeatEvent() {
  PageEvent::Send(&Object(), repeatEventName, repeatEventID, eventReceiver);
}

engine::Task<> RepeatableButton::Repeat() {
  double due = engine::Clock::Current().GameTime() + invokeTime;
  while (true) {
    co_await engine::Until([due] { return engine::Clock::Current().GameTime() >= due; });
    SendRepeatEvent();
    // A rate of 0 means one event for a press.
    if (repeatRate <= 0) co_return;
    // Counts from the last due time, not from now, so late frames don't add up.
    due += repeatRate;
  }
}

void RepeatableButton::OnPointerDown(engine::PointerEventData& pointer) {
  if (IsInteractable() && !isJustShown()) {
    repeating_.Stop();
    repeating_ = StartTask(Repeat());
  }
  ButtonEx::OnPointerDown(pointer);
}

void RepeatableButton::Release(engine::PointerEventData* pointer) {
  repeating_.Stop();
  ButtonEx::Release(pointer);
}

void RepeatableButton::OnObjectDisabled() {
  repeating_.Stop();
  ButtonEx::OnObjectDisabled();
}
