#include "ui/root/Connecting.h"

#include "engine/device/Clock.h"
#include "net/NetworkTmpl.h"
#include "net/action/ActionsvClient.h"
#include "net/social/SocialsvClient.h"

void Connecting::OnCreated() {
  if (go_Base) go_Base->SetActive(false);
}

bool Connecting::IsBusy() {
  constexpr double patience = 0.5; // battles show something meanwhile
  return dummyBusy || (Network::isoc() && Network::isoc()->isBusy()) ||
         (Network::iact() && Network::iact()->Silence() > patience);
}

void Connecting::OnFrame() {
  if (!go_Base) return;
  const float dt = engine::Clock::Current().FrameTime();
  const bool isBusy = IsBusy();
  busyCounter_ = isBusy ? busyCounter_ + dt : 0;
  if (busyCounter_ > thresholdBusyTime || (isBusy && isVisible_)) {
    isVisible_ = true;
    visibleCounter_ = minimumVisibleTime;
  }
  go_Base->SetActive(isVisible_);
  if (isVisible_ && (visibleCounter_ -= dt) <= 0) isVisible_ = false;
}
