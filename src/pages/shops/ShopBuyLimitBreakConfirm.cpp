/*
 * Fills two pages about exchanging pieces of one card: the one that buys them, and the one that
 * lists their prices step by step. The first draws what stays the same in ShowWare and whatever
 * hangs on the count in ShowCount. When asked for "ToCost", it gives the kind of money that the
 * second takes in OnInitialize.
 */
#include "pages/shops/ShopBuyLimitBreakConfirm.h"

#include <limits>

#include "data/player/ServerConstants.h"
#include "data/tables/LimitBreakPieces.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/shops/ShopManager.h"
#include "pages/shops/ShopViews.h"
#include "shared/icons/Icon.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/text/ZunUIUtility.h"

COMPONENT_FIELDS(ShopBuyLimitBreakConfirm, itemIcon, itemIconNow, txt_Name, txt_AfterNum, txt_Price, txt_ItemPriceNum,
                 txt_Quantity, txt_TotalPrice, txt_Piece, txt_AfterPiece, txt_Message, img_Money, img_Total, img_Price)
COMPONENT_FIELDS(ShopBuyLimitBreakCost, txt_Left, txt_Right, txt_Price, img_Icon)

using ZunUIUtility::Grouped;

namespace {

constexpr size_t steps = 5;

} // namespace

void ShopBuyLimitBreakConfirm::ShowWare() {
  ShopViews::ShowReward(itemIcon, ware().info.reward);
  ShopViews::ShowSign(itemIconNow, ware().info.reward);
  for (const auto& image : {img_Money, img_Total, img_Price}) ShopViews::ShowMoney(image, ware().money);
  SetText(txt_Name, ware().name);
  SetText(txt_Price, Grouped(ware().info.need_price));
  SetText(txt_ItemPriceNum, Grouped(ware().info.need_price));
  SetText(txt_Piece, Grouped(ware().GetNowMoney()));
}

void ShopBuyLimitBreakConfirm::ShowCount() {
  const int64_t after = ware().haveNum + gain();
  SetText(txt_AfterNum, Grouped(after));
  SetText(txt_Quantity, Grouped(count()));
  SetText(txt_TotalPrice, Grouped(price()));
  SetText(txt_AfterPiece, Grouped(ware().GetNowMoney() - price()));
  // What is owned already counts along with the purchase: if 100 are needed, 70 owned and 20
  // chosen, 10 are missing and the first text names them. From 100 on the second text is shown.
  const int64_t missing = ShopManager::GetNeedMaxLimitBreak(ware().cardID()) - after;
  SetText(txt_Message, missing > 0 ? Words("shop_limit_break", 1, missing) : Words("shop_limit_break", 2));
}

void ShopBuyLimitBreakConfirm::OnQuery(PageEvent& ev) {
  if (ev.name == "ToCost") ev.Give(LimitBreakPrices{.money = ware().money});
}

engine::Task<> ShopBuyLimitBreakCost::OnInitialize(PageEvent& ev) {
  const RewardType money = ev.Take<LimitBreakPrices>().money;
  int32_t bought = 0;
  for (size_t i = 0; i < std::min(steps, txt_Price.size()); i++) {
    // The price that holds once this many are bought, and how many more go at it. If 10 are left
    // at first, the first row reads 1 to 10, bought becomes 10 and the next row starts at 11.
    const auto step = LimitBreakPieces::PriceAfter(*ServerConstants(), bought);
    // The largest int32 marks a price without an end. Such a row has no last piece, and bought
    // must not grow by it, since the sum would overflow.
    const bool isLast = step.left == std::numeric_limits<int32_t>::max();
    SetText(txt_Left[i], Grouped(bought + 1));
    SetText(txt_Right[i], isLast ? "" : Grouped(bought + step.left));
    Show(txt_Right[i], !isLast); // its unit stands in it
    SetText(txt_Price[i], Grouped(step.price));
    ShopViews::ShowMoney(img_Icon[i], money);
    if (!isLast) bought += step.left;
  }
  return {};
}
