/*
 * Shows a ware of fixed price in the dialog that ShopBuyDialog runs. ShowWare fills what stays the
 * same while the dialog is open, ShowCount what changes with the chosen number. The base calls
 * both.
 */
#include "pages/shops/ShopBuyConfirm.h"

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "pages/shops/ShopViews.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconPartsNum.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/text/ZunUIUtility.h"

COMPONENT_FIELDS(ShopBuyConfirm, txt_Message, cmp_ItemIcon, go_Have, img_ItemNumIcon, txt_AfterNum, img_MoneyNumIcon,
                 txt_NowMoney, txt_AfterMoney, go_NumButtonBase, go_WarningLackPrice, txt_WarningLackPrice,
                 go_OverWarning, txt_OverWarning)

using ZunUIUtility::Grouped;

void ShopBuyConfirm::ShowWare() {
  const cache::RewardSimple& reward = ware().info.reward;
  SetText(txt_Message, Words("shop_buy", 1, ware().MoneyName(), Grouped(ware().info.need_price), ware().name));
  ShopViews::ShowReward(cmp_ItemIcon, reward);
  const bool isCounted = reward.num > 0 && !ware().isStamp();
  // Must follow ShowReward, as it only narrows what the icon shows: a number that is disabled
  // stays hidden.
  if (cmp_ItemIcon->num) cmp_ItemIcon->num->SetVisble(cmp_ItemIcon->num->isEnabled() && isCounted);
  ShopViews::ShowSign(img_ItemNumIcon, reward);
  Show(go_Have, ware().haveNum >= 0);
  ShopViews::ShowMoney(img_MoneyNumIcon, ware().money, ware().moneyParam);
  SetText(txt_NowMoney, Grouped(ware().GetNowMoney()));
  // With a single one left there is nothing to choose, so the stepper is hidden.
  Show(go_NumButtonBase, ware().IsUnlimited() || ware().info.remain_buy_count > 1);
  // Measured by the price of one: at a price of 100, 99 warns and 100 doesn't. Sold out takes
  // precedence in the text.
  Show(go_WarningLackPrice, ware().IsSoldOut() || ware().GetNowMoney() < ware().info.need_price);
  SetText(txt_WarningLackPrice, ware().IsSoldOut() ? "SOLD OUT" : ware().LackMoneyText());
}

void ShopBuyConfirm::ShowCount() {
  // For a count of 0 no warning is asked for.
  const std::string warning = count() > 0 ? ware().OverWarning(count(), false) : "";
  SetText(txt_AfterNum, Grouped(ware().haveNum + gain()));
  SetText(txt_AfterMoney, Grouped(ware().GetNowMoney() - price()));
  Show(go_OverWarning, !warning.empty());
  SetText(txt_OverWarning, warning);
}
