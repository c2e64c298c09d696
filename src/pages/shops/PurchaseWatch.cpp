#include "pages/shops/PurchaseWatch.h"

#include "engine/device/Application.h"
#include "engine/device/Clock.h"
#include "game/shops/IapManager.h"
#include "game/shops/PurchaseShopManager.h"
#include "ui/navigation/Page.h"
#include "ui/navigation/PageManager.h"

namespace {

void SetWaiting(bool isWaiting) {
  if (const auto shop = PurchaseShopManager::instance()) shop->InitCheckBusyTime(isWaiting);
}

} // namespace

engine::Hold PurchaseWatch::Begin() {
  SetWaiting(true);
  return engine::Hold([] { SetWaiting(false); });
}

void PurchaseWatch::Count(const Page& page) {
  const auto shop = PurchaseShopManager::instance();
  if (!shop || !shop->checkBusyTimeFlag || !engine::Application::Current().IsFocused()) return;
  shop->checkBusyTimeCount += engine::Clock::Current().UnscaledFrameTime();
  if (!page.isBusy() || !shop->isCheckBusyTimeout()) return;
  SetWaiting(false);
  const auto store = IapManager::instance();
  const bool isPaying = store && store->isPurchasing();
  PageManager& pages = *PageManager::instance();
  pages.isNetworkMessage = true;
  pages.OpenSystemTopPage(isPaying ? "PurchaseOpenTimeoutMessage" : "PurchaseTimeoutMessage",
                          {&pages, [&pages](PageEvent&) {
                             pages.isNetworkMessage = false;
                             pages.ForceReset();
                           }});
}
