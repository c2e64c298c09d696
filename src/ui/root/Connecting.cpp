/*
 * Adds up how long requests or holds keep the client busy without a break, since one idle frame
 * sets the count back to zero.
 */
#include "ui/root/Connecting.h"

#include "engine/device/Clock.h"
#include "net/NetworkTmpl.h"
#include "net/social/SocialsvClient.h"

engine::Hold Connecting::HoldBusy() {
  holds_++;
  return engine::Hold([] { holds_--; });
}

void Connecting::OnCreated() {
  if (go_Base) go_Base->SetActive(false);
}

void Connecting::OnFrame() {
  if (!go_Base) return;
  const float dt = engine::Clock::Current().FrameTime();
  const bool isBusy = dummyBusy() || (Network::isoc() && Network::isoc()->isBusy());
  busyCounter_ = isBusy ? busyCounter_ + dt : 0;
  // Once visible, each busy frame refills the minimum time, so it runs down only after the work
  // ends.
  if (busyCounter_ > thresholdBusyTime || (isBusy && isVisible_)) {
    isVisible_ = true;
    visibleCounter_ = minimumVisibleTime;
  }
  go_Base->SetActive(isVisible_);
  if (isVisible_ && (visibleCounter_ -= dt) <= 0) isVisible_ = false;
}
