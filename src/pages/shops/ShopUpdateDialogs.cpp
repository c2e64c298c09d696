/*
 * Asks whether a shop's wares should be changed, and sends the update. The derived dialogs fill in
 * their own price or points and then hand over to ShopUpdateDialog::OnInitialize; the answer is
 * handled in the base for both. After a success the player goes back to ShopTop with the
 * UpdateLineup event, on which it shows the new wares.
 */
#include "pages/shops/ShopUpdateDialogs.h"

#include "data/player/ServerConstants.h"
#include "data/tables/TextTables.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Text.h"
#include "game/shops/ShopManager.h"
#include "game/shops/ShopUtility.h"
#include "pages/shops/ShopViews.h"
#include "records/player/ServerConst.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/navigation/PageContextBaseEx.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/ZunUIUtility.h"

COMPONENT_FIELDS(ShopUpdateDialog, txt_Message)
COMPONENT_FIELDS(ShopResetConfirm, txt_NowMoney, txt_AfterMoney, img_MoneyIcon)
COMPONENT_FIELDS(ShopLimitedUpdate, txt_PointNum, txt_PointAfterNum, img_GaugeDrop, img_GaugeBody)

using ZunUIUtility::Grouped;

bool ShopUpdateDialog::OnEvent(PageEvent& ev) {
  if (ev.name != "[YES]") return Page::OnEvent(ev);
  ShopManager::instance()->SendUpdateShop(
      {this,
       [] { PageContextBaseEx::BackToAndSendEvent(*PageManager::instance()->mainContext, "ShopTop", "UpdateLineup"); }},
      ShowRefusalWithMaintenanceToHome());
  // Consumed, so Page does not see [YES]. The dialog is left only once the server has agreed.
  return true;
}

engine::Task<> ShopResetConfirm::OnInitialize(PageEvent& ev) {
  const ShopManager& shops = *ShopManager::instance();
  const RewardType money = shops.selectShopMoneyType();
  // No cost counts as 0, and both amounts are then the same. With 1200 in hand and a cost of 50,
  // the second one reads 1150.
  const int32_t cost = shops.updateCost().value_or(0);
  SetText(txt_Message, Words("shop_update", 4, ShopUtility::MoneyName(money, 0), Grouped(cost)));
  SetText(txt_NowMoney, Grouped(shops.GetNowMoney()));
  SetText(txt_AfterMoney, Grouped(shops.GetNowMoney() - cost));
  ShopViews::ShowMoney(img_MoneyIcon, money);
  return ShopUpdateDialog::OnInitialize(ev);
}

engine::Task<> ShopLimitedUpdate::OnInitialize(PageEvent& ev) {
  SetText(txt_Message, Words("shop_limited_shop", 1, ShopManager::GetLimitedShopUpdateCount(),
                             ServerConstants()->shop_limited_shop_open_max));
  SetText(txt_PointNum, ShopViews::UpdatesText());
  // The same text after one more update: with 2 of 2 left, the two lines read 2/2 and 1/2.
  SetText(txt_PointAfterNum, ShopViews::UpdatesText(1));
  ShopViews::ShowPoints(img_GaugeDrop, img_GaugeBody, 1);
  return ShopUpdateDialog::OnInitialize(ev);
}
