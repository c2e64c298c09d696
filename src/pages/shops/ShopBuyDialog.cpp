/*
 * Runs the dialogs in which a number of the selected ware is bought. The number lives in count_:
 * buttons reach it through OnEvent, typing through Take. ShowStepper writes it back to the field
 * and the buttons and then lets the derived class follow in ShowCount. "[YES]" leads to Buy, whose
 * answer goes back to the shop or to TellRefusal.
 */
#include "pages/shops/ShopBuyDialog.h"

#include <algorithm>

#include "data/tables/TextTables.h"
#include "engine/text/Numbers.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/widgets/InputField.h"
#include "game/shops/ShopManager.h"
#include "game/shops/ShopUtility.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageContextBaseEx.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(ShopBuyDialog, txt_NowNum, txt_MoneyName, cmp_UseNumInput, btn_Minus, btn_Plus, btn_Reset, btn_Max,
                 btn_Button1, go_MinusDisable, go_PlusDisable, go_ResetDisable, go_MaxDisable, go_DisableBuyButton)

engine::Task<> ShopBuyDialog::OnInitialize(PageEvent&) {
  ware_ = ShopManager::instance()->selectLineupData;
  // A negative haveNum, of what can't be counted, is written as 0.
  SetText(txt_NowNum, ZunUIUtility::Grouped(std::max<int64_t>(ware_->haveNum, 0)));
  SetText(txt_MoneyName, ware_->MoneyName());
  // While the player types, an emptied field is left alone, as Take would read it as 0 and a
  // number could be written into it at once. When editing ends, the empty field does count as 0.
  typing_ = cmp_UseNumInput->onValueChanged.Connect({this, [this](const std::string& text) {
                                                       if (!text.empty()) Take(text); // a number may follow
                                                     }});
  typed_ = cmp_UseNumInput->onEndEdit.Connect({this, &ShopBuyDialog::Take});
  ShowWare();
  // Comes after ShowWare, so the fixed parts are filled before the stepper starts.
  count_.Start(ware_->MostAtOnce(), {this, &ShopBuyDialog::ShowStepper});
  return {};
}

void ShopBuyDialog::Take(const std::string& typed) {
  // ShowStepper sets the field's text, which may land here again; equal text is dropped, so that
  // this can't go round in circles. "05" differs from "5" and is set as 5. What isn't a number
  // becomes 0.
  if (typed != std::to_string(count())) count_.Set(engine::ParseInt(typed).value_or(0));
}

void ShopBuyDialog::ShowStepper() {
  const bool isRaised = count() > 1; // of none there is nothing to take back
  cmp_UseNumInput->SetText(std::to_string(count()));
  SetUsable(btn_Minus, go_MinusDisable, isRaised);
  SetUsable(btn_Reset, go_ResetDisable, isRaised);
  SetUsable(btn_Plus, go_PlusDisable, count_.CanRaise());
  SetUsable(btn_Max, go_MaxDisable, count_.CanRaise());
  SetUsable(btn_Button1, go_DisableBuyButton, count() > 0);
  ShowCount();
}

bool ShopBuyDialog::OnEvent(PageEvent& ev) {
  // The stepper sees each event first and keeps those that are its own.
  if (count_.Take(ev.name)) return true;
  if (ev.name != "[YES]") return Page::OnEvent(ev);
  // Tested at the press, since the shop's time may run out while the dialog is open. With a count
  // of 0 the press has no effect.
  if (ShopManager::instance()->IsSelectShopOver()) {
    ShowBelt("event_deadline_caution", 3);
  } else if (count() > 0) {
    Buy();
  }
  return true;
}

void ShopBuyDialog::Buy() {
  // Success leads back to "ShopTop", which gets the event "ToBought".
  ShopManager::instance()->SendBuyShopLineup(
      ware_, count(),
      {this,
       [] { PageContextBaseEx::BackToAndSendEvent(*PageManager::instance()->mainContext, "ShopTop", "ToBought"); }},
      {this, &ShopBuyDialog::TellRefusal});
}

// What lies on a shelf may have changed meanwhile. Elsewhere the player may want to take fewer.
void ShopBuyDialog::TellRefusal(int64_t code, const std::string& text) {
  const ShopType shop = ShopManager::instance()->selectShop();
  // In these shops the server's text is shown and no step back is posted. In the others a fixed
  // text appears, and closing it leaves the dialog.
  if (shop == ShopType::LimitBreak || ShopUtility::IsQuantityShop(shop)) {
    return CommonWarningCallbackWithMaintenanceToHome(code, text);
  }
  CommonWarningCallbackWithMaintenanceToHome(code, Words("shop_update", 6), {this, [this] { PostEvent("[BACK]"); }});
}
