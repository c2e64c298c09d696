/*
 * Closes the age check and sends the player back to where they were buying. The shop data taken at
 * the start is kept until the page closes, when OnFinalize looks for an open sale popup.
 */
#include "pages/shops/PurchaseShopAgeVerificationCompleted.h"

#include "ui/navigation/PageManager.h"

engine::Task<> PurchaseShopAgeVerificationCompleted::OnInitialize(PageEvent& ev) {
  shop_ = ev.Take<PurchaseShopStart>();
  // Nobody is asked again.
  PageManager::instance()->headerContext->history.Forget("PurchaseShopAgeVerification");
  return CommonMessage::OnInitialize(ev);
}

engine::Task<> PurchaseShopAgeVerificationCompleted::OnFinalize(PageEvent& ev) {
  PageManager& pages = *PageManager::instance();
  if (ev.name == "BLOCKER" || ev.name == "[YES]") {
    // A popup that is still open gets told and carries on by itself; opening the shop is for when
    // there is none.
    if (PageBase* offer = pages.mainContext->FindPage("PurchaseShopSalePopup")) {
      offer->PostEvent("AgeVerified");
    } else {
      const PageEvent::Var shop = PageEvent::Make();
      shop->Give(shop_);
      pages.headerContext->Change("PurchaseShopTop", shop.obj());
    }
  }
  return CommonMessage::OnFinalize(ev);
}
