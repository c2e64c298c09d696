#include "ui/root/Connecting.h"

#include "engine/device/Clock.h"
#include "net/NetworkTmpl.h"
#include "net/action/ActionsvClient.h"
#include "net/social/SocialsvClient.h"
#include "ui/navigation/PageManager.h"

namespace {

// Nothing is on its way while the player reads that the line has broken.
bool IsPlayerAsked() {
  const auto pages = PageManager::instance();
  return pages && pages->isNetworkMessage;
}

bool IsBattleWaiting() {
  constexpr double patience = 0.5; // battles show something meanwhile
  return Network::iact() && Network::iact()->Silence() > patience;
}

} // namespace

engine::Hold Connecting::HoldBusy() {
  holds_++;
  return engine::Hold([] { holds_--; });
}

void Connecting::OnCreated() {
  for (const auto& sign : {go_Base, go_Battle}) {
    if (sign) sign->SetActive(false);
  }
}

void Connecting::OnFrame() {
  if (!go_Base) return;
  const float dt = engine::Clock::Current().FrameTime();
  const bool isScreenWaiting = dummyBusy() || (Network::isoc() && Network::isoc()->isBusy());
  const bool isBusy = (isScreenWaiting || IsBattleWaiting()) && !IsPlayerAsked();
  if (isBusy) isOfBattle_ = go_Battle && !isScreenWaiting;
  busyCounter_ = isBusy ? busyCounter_ + dt : 0;
  if (busyCounter_ > thresholdBusyTime || (isBusy && isVisible_)) {
    isVisible_ = true;
    visibleCounter_ = minimumVisibleTime;
  }
  go_Base->SetActive(isVisible_ && !isOfBattle_);
  if (go_Battle) go_Battle->SetActive(isVisible_ && isOfBattle_);
  if (isVisible_ && (visibleCounter_ -= dt) <= 0) isVisible_ = false;
}
