/*
 * Tells the player about the limited shop's update points and offers the way there. The check box
 * only takes effect when the notice is answered: yes or back with the box on hides later notices,
 * and yes also opens the shop. Each event then goes on to CommonMessage.
 */
#include "pages/shops/CommonLimitedShopUpdatePointNotice.h"

#include <algorithm>

#include "data/tables/TextTables.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Text.h"
#include "game/shops/ShopManager.h"
#include "pages/shops/ShopViews.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(CommonLimitedShopUpdatePointNotice, tgl_CheckBox, txt_PointNum, txt_RemainUpdateNum, img_GaugeDrop,
                 img_GaugeBody)

engine::Task<> CommonLimitedShopUpdatePointNotice::OnInitialize(PageEvent& ev) {
  SetText(txt_PointNum, ShopViews::UpdatesText());
  // A remainder below zero is shown as 0.
  SetText(txt_RemainUpdateNum, Words("shop_limited_shop", 20, std::max(0, ShopManager::limitedShopUpdateRemain())));
  ShopViews::ShowPoints(img_GaugeDrop, img_GaugeBody, 0);
  return CommonMessage::OnInitialize(ev);
}

bool CommonLimitedShopUpdatePointNotice::OnEvent(PageEvent& ev) {
  if (ev.name == "OnCheck") tgl_CheckBox->Switch();
  const bool isYes = ev.name == "[YES]";
  // Going back counts as well as yes, so a player who declines can still turn the notice off.
  if ((isYes || ev.name == "[BACK]") && tgl_CheckBox->IsOn()) ShopManager::HidePointNotice();
  if (isYes) GoToShop(ev.page);
  return CommonMessage::OnEvent(ev);
}

void CommonLimitedShopUpdatePointNotice::GoToShop(const std::string& from) {
  PageManager& pages = *PageManager::instance();
  const PageEvent::Var ev = PageEvent::Make();
  ev->id = int32_t(ShopType::Limited);
  ev->page = from;
  // The way back from the shop is set to HomeTop, whatever page the notice came from; that one
  // travels in ev->page.
  ev->wayBack = {"HomeTop"};
  pages.mainContext->Change("ShopTop", ev.obj());
  // The menu is not there on every page, so the event is posted only when it is found.
  if (pages.globalContext->FindPage("GlobalMenu")) pages.globalContext->PostEvent("MenuBlocker");
}
