/*
 * Compares what has arrived from frame to frame and holds the busy sign once it has stood still
 * for more than a second.
 */
#include "shared/download/DownloadPatience.h"

#include "engine/device/Clock.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/Connecting.h"

void DownloadPatience::Update(int64_t received) {
  constexpr double longest = 1; // seconds
  const double now = engine::Clock::Current().RealTime();
  const auto pages = PageManager::instance();
  const bool isAsking = pages && pages->downloadContext && pages->downloadContext->isActive();
  // received_ starts at -1, so even a first count of 0 is a change and gives since_ a real time.
  if (received != received_ || isAsking) {
    received_ = received;
    since_ = now;
  }
  if (now - since_ <= longest) {
    sign_.GiveBack();
  } else if (!sign_) {
    sign_ = Connecting::HoldBusy();
  }
}
