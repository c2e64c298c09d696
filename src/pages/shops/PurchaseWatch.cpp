/*
 * Counts how long a busy page has waited and gives up when PurchaseShopManager reports a timeout.
 * Begin resets the manager's count and starts CountWait as its task; the end of the hold stops the
 * task and resets the count. If time runs out first, GiveUpWaiting opens the message.
 */
#include "pages/shops/PurchaseWatch.h"

#include "engine/device/Application.h"
#include "engine/device/Clock.h"
#include "game/shops/IapManager.h"
#include "game/shops/PurchaseShopManager.h"
#include "ui/navigation/Page.h"
#include "ui/navigation/PageManager.h"

namespace {

void GiveUpWaiting() {
  PageManager& pages = *PageManager::instance();
  const auto store = IapManager::instance();
  // When there is no store, or it has nothing to give up, the way leads on to the reset.
  if (store && store->GiveUpOnStore()) return pages.OpenSystemTopPage("PurchaseOpenTimeoutMessage", {});
  pages.isNetworkMessage = true;
  pages.OpenSystemTopPage("PurchaseTimeoutMessage", {&pages, [&pages](PageEvent&) {
                                                       pages.isNetworkMessage = false;
                                                       pages.ForceReset();
                                                     }});
}

engine::Task<> CountWait(engine::Ref<Page> page) {
  PurchaseShopManager& shop = *PurchaseShopManager::instance();
  // Also ends when the page is gone, and then no message follows.
  while (page && !(page->isBusy() && shop.isCheckBusyTimeout())) {
    // Stands before the tests so that continue, too, waits a frame.
    co_await engine::NextFrame();
    const bool isSeen = PageManager::instance()->GetTopPage(true) == page.Get();
    if (!isSeen || !engine::Application::Current().IsFocused()) continue;
    shop.checkBusyTimeCount += engine::Clock::Current().UnscaledFrameTime();
  }
  shop.InitCheckBusyTime(false);
  if (page) GiveUpWaiting();
}

} // namespace

engine::Hold PurchaseWatch::Begin(Page& page) {
  const auto shop = PurchaseShopManager::instance();
  shop->InitCheckBusyTime(true);
  return engine::Hold([shop, counting = shop->StartTask(CountWait(&page))]() mutable {
    counting.Stop();
    if (shop) shop->InitCheckBusyTime(false);
  });
}
