#include "pages/shops/PurchaseWatch.h"

#include "engine/device/Clock.h"
#include "game/shops/IapManager.h"
#include "game/shops/PurchaseShopManager.h"
#include "ui/navigation/Page.h"
#include "ui/navigation/PageManager.h"

void PurchaseWatch::Count(const Page& page) {
  const auto shop = PurchaseShopManager::instance();
  const auto store = IapManager::instance();
  const bool isPaying = store && store->isPurchasing();
  if (!shop || !shop->checkBusyTimeFlag || isPaying) return;
  shop->checkBusyTimeCount += engine::Clock::Current().UnscaledFrameTime();
  if (!page.isBusy() || !shop->isCheckBusyTimeout()) return;
  shop->InitCheckBusyTime(false);
  PageManager& pages = *PageManager::instance();
  pages.isNetworkMessage = true;
  pages.OpenSystemTopPage("PurchaseTimeoutMessage", {&pages, [&pages](PageEvent&) {
                                                       pages.isNetworkMessage = false;
                                                       pages.ForceReset();
                                                     }});
}
