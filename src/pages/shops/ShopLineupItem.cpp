/*
 * Draws one ware of the ShopManager's lineup in a row of the shop's list. The index leads to the
 * ware and is also sent by both buttons, so it holds good only for the lineup from which the row
 * was drawn. What can be touched follows from the ware's limit and stock, the player's money and
 * the cart.
 */
#include "pages/shops/ShopLineupItem.h"

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/shops/ShopManager.h"
#include "pages/shops/ShopViews.h"
#include "shared/icons/Icon.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(ShopLineupItem, btn_Buy, btn_CartBtn, txt_Name, txt_Price, priceLabelColor, txt_HaveNum, cmp_Item,
                 img_MoneyIcon, go_SelectOverray, go_CartBtnImgs, go_CartBtnDisable, go_BoughtOverlay, go_Limit,
                 go_SoldOut, go_HaveBG, go_LimitBadge, txt_LimitText, go_Balloon, txt_Balloon)

using ZunUIUtility::Grouped;

void ShopLineupItem::UpdateItem(int index, int, int) {
  const ShopManager& shops = *ShopManager::instance();
  // An index outside the lineup leaves the row as it was. The sign is tested first, as a negative
  // number would turn into a huge size_t.
  if (index < 0 || size_t(index) >= shops.lineupDataList.size()) return;
  const ShopLineupData& ware = *shops.lineupDataList[size_t(index)];
  const int64_t money = ware.GetNowMoney();
  const bool isThere = !ware.IsSoldOut() && !ware.is_limit;

  SetText(txt_Name, ware.name);
  SetText(txt_Price, Grouped(ware.info.need_price));
  SetColor(txt_Price, priceLabelColor, money < ware.info.need_price);
  SetText(txt_HaveNum, Words("shop_buy", 2, Grouped(ware.haveNum)));
  Show(go_HaveBG, ware.haveNum >= 0 && !ware.isStamp());
  ShopViews::ShowReward(cmp_Item, ware.info.reward);
  ShopViews::ShowMoney(img_MoneyIcon, ware.money, ware.moneyParam);
  // A ware may be at its limit and sold out at once. The limit wins then, so the two signs never
  // show together.
  Show(go_Limit, ware.is_limit);
  Show(go_SoldOut, ware.IsSoldOut() && !ware.is_limit);
  Show(go_BoughtOverlay, !isThere);
  // Whoever touches a ware that they only can't pay is told what they lack.
  btn_Buy->clickEventName = money < ware.info.need_price ? "LackMoney" : "Buy";
  btn_Buy->clickEventID = index;
  btn_Buy->SetInteractable(isThere);
  // The look is set apart from the touch: a ware that is too dear looks disabled but still takes
  // the touch, or "LackMoney" could not be sent. One that is sold out below its limit is not
  // greyed, as its overlay tells enough.
  ZunUIUtility::ShowButtonDisable(btn_Buy.Get(), ware.is_limit || (money < ware.info.need_price && !ware.IsSoldOut()));

  const bool hasCart = !shops.isNotDrawCart(), isInCart = hasCart && shops.IsInCart(ware);
  btn_CartBtn->clickEventID = index;
  Show(btn_CartBtn, hasCart && isThere);
  Show(go_SelectOverray, isInCart);
  // The first image stands for a ware in the cart, the others for one outside it.
  for (size_t i = 0; i < go_CartBtnImgs.size(); i++) Show(go_CartBtnImgs[i], (i == 0) == isInCart);
  // What the cart already costs is taken off first: with 1000 owned and 800 in the cart, the ware
  // is judged against 200. One in the cart stays enabled, so that it can be taken out again.
  Show(go_CartBtnDisable, !isInCart && !ware.CanBuy(money - shops.cartInMoney()));

  // Shops with a cart or with the choice of limit break pieces show no balloon, nor do wares
  // without a limit on purchases.
  const bool hasBalloon =
      !hasCart && !shops.HasLimitBreakChoice() && !ware.IsUnlimited() && shops.selectShop() != ShopType::ArenaTrinity;
  Show(go_LimitBadge, ware.isStamp() && !ware.is_limit);
  SetText(txt_LimitText, Words("shop_limit_text", 1, ware.info.remain_buy_count));
  Show(go_Balloon, hasBalloon && !ware.IsSoldOut());
  SetText(txt_Balloon, Words("shop_remain_buy_count", 1, ware.info.remain_buy_count));
}
