/*
 * Offers each event to a LoopSoundWork first; when that answers false, the event goes to
 * TweenEvent::handler, if there is one.
 */
#include "ui/tweens/TweenSounds.h"

#include "ui/tweens/LoopSoundWork.h"
#include "ui/tweens/TweenEvent.h"

TweenSounds::TweenSounds() = default;
TweenSounds::~TweenSounds() = default;

void TweenSounds::OnTweenEvent(TweenEvent& event) {
  if (!work_) work_ = std::make_unique<LoopSoundWork>();
  if (!work_->OnTweenEvent(event) && TweenEvent::handler) TweenEvent::handler->OnTweenEvent(event);
}

void TweenSounds::Clear() {
  if (work_) work_->Clear();
}
