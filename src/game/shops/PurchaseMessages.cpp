// What the player is told of their purchases.
#include "data/tables/TextTables.h"
#include "game/shops/PurchaseShopManager.h"
#include "game/system/Websites.h"
#include "settings/OutGameSettings.h"
#include "ui/navigation/Page.h"
#include "ui/navigation/PageManager.h"

namespace {

// The values are entry numbers in the text table, counted from 1. A new one in the middle would
// shift all that follow onto other texts.
enum BuyMessage {
  Success = 1,
  Error,
  Cancel,
  OverLimitRefund,
  OverHoldingLimitCurrency,
  OverHoldingLimitFreeCurrency,
  Deferred,
  PurchasePending,
  Refund,
};

std::string Message(BuyMessage entry) {
  return Words("purchase_buy_message", entry);
}

// What has no text of its own, such as Retry, gets the general error.
BuyMessage MessageOf(PurchaseError err) {
  using enum PurchaseError;
  switch (err) {
    case Cancelled:
      return Cancel;
    case RefundWarn:
      return Refund;
    case ExistingPurchasePending:
      return PurchasePending;
    // Both enums have this name. Within this function the bare one means the PurchaseError, so the
    // text that is returned needs BuyMessage in front of it.
    case PurchaseError::OverHoldingLimitCurrency:
      return BuyMessage::OverHoldingLimitCurrency;
    case PurchaseError::OverHoldingLimitFreeCurrency:
      return BuyMessage::OverHoldingLimitFreeCurrency;
    default:
      return BuyMessage::Error;
  }
}

} // namespace

void PurchaseShopManager::CommonBuySuccessCallback(const std::string& item_name, bool is_deferred) {
  // Without a name nothing is shown, not even for a deferred purchase, though its text doesn't
  // take the name.
  if (item_name.empty()) return;
  CommonBuySuccessPopupCallback(is_deferred ? Message(Deferred) : Words("purchase_buy_message", Success, item_name));
}

void PurchaseShopManager::CommonBuySuccessPopupCallback(const std::string& message) {
  const auto pages = PageManager::instance();
  if (!pages || message.empty()) return;
  const PageEvent::Var ev = PageEvent::Make();
  ev->strings.Add(message);
  PageContextBase* context = pages->isOpenSale() ? pages->mainContext : pages->headerContext;
  context->Change("PurchaseShopBuyPopup", ev.obj());
}

void PurchaseShopManager::CommonBuyWarningCallback(Page* page, PurchaseError err) {
  const auto pages = PageManager::instance();
  // The order of these checks matters: the silent errors, maintenance and the refund question are
  // sorted out first, so MessageOf sees only what a plain popup can tell. CompletedWarn, for
  // example, ends here, while Retry goes on to the popup.
  if (!pages || err == PurchaseError::CompletedWarn || err == PurchaseError::DoNotWarn) return;
  if (err == PurchaseError::MaintenanceContentWarn) return pages->OpenSystemTopMaintenanceContent();
  if (err != PurchaseError::OverLimitRefund) return CommonBuySuccessPopupCallback(Message(MessageOf(err)));
  // The question leads to the contact page and keeps the page busy meanwhile, so without a page it
  // isn't asked.
  if (!page) return;
  pages->OpenSystemYesNo(Message(BuyMessage::OverLimitRefund),
                         {page, [page](bool isYes) {
                            if (!isYes) return;
                            Utility::ShowWebsiteAddQuery(OutGameSettings::Current().contact, page->BusyUntilCalled());
                          }});
}
