/*
 * Fills the page that buys pieces whose price rises in steps. ShowWare draws the ware and, through
 * ShowSteps, the table of prices from the lineup selected in the ShopManager. ShowCount redraws
 * the totals and the warning that the card will have enough.
 */
#include "pages/shops/ShopBuyQuantityConfirm.h"

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/shops/ShopManager.h"
#include "pages/shops/ShopViews.h"
#include "shared/icons/Icon.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/text/ZunUIUtility.h"

COMPONENT_FIELDS(ShopBuyQuantityConfirm, cmp_Item, cmp_ItemNum, txt_BuyItemType, txt_Name, txt_NeedNum, txt_BuyCountMax,
                 txt_TotalNum, txt_NowMoney, txt_TotalMoney, txt_Info, txt_Warning, go_BuyLimitOver, img_Money,
                 img_Price, list_BuyMaxCount)
DESCRIPTION_OF(ShopBuyQuantityConfirm::BuyMaxCountList, go_ListItem, cmp_ItemNum, txt_Num, txt_BuyMinNum, txt_BuyMaxNum,
               img_Price, txt_price)

using ZunUIUtility::Grouped;

void ShopBuyQuantityConfirm::ShowWare() {
  const cache::RewardSimple& reward = ware().info.reward;
  // Wares without a card have 0 here; the texts below then get an empty word in that place.
  const std::string kind = ware().cardID() != 0 ? Words("shop_quantity_item", 1) : "";
  SetText(txt_Name, ware().name);
  SetText(txt_BuyItemType, Words("shop_quantity", 1, kind));
  SetText(txt_Warning, Words("shop_quantity", 4, kind));
  SetText(txt_Info, Words("shop_quantity", 2, ware().MoneyName()));
  ShopViews::ShowReward(cmp_Item, reward);
  ShopViews::ShowSign(cmp_ItemNum, reward);
  for (const auto& image : {img_Money, img_Price}) ShopViews::ShowMoney(image, ware().money, ware().moneyParam);
  SetText(txt_NeedNum, Grouped(ware().info.need_price));
  SetText(txt_BuyCountMax, Grouped(ware().MostWanted()));
  SetText(txt_NowMoney, Grouped(ware().GetNowMoney()));
  ShowSteps();
}

void ShopBuyQuantityConfirm::ShowSteps() {
  const auto* lineup = ShopManager::instance()->selectQuantityLineupInfo();
  // The lineup gives just the last purchase of a step, so its first one follows from the step
  // before. With maxima of 5 and 10 the rows read 1 to 5 and 6 to 10.
  int32_t first = 1;
  for (size_t i = 0; i < list_BuyMaxCount.size(); i++) {
    const BuyMaxCountList& row = list_BuyMaxCount[i];
    // The page has a fixed set of rows. Those beyond the deals are hidden, and without a lineup
    // all of them are, so lineup is not touched below when it is null.
    const bool isThere = lineup && i < lineup->deals.size();
    Show(row.go_ListItem, isThere);
    if (!isThere) continue;
    const proto::ShopQuantityLineupDealInfo& step = lineup->deals[i];
    ShopViews::ShowSign(row.cmp_ItemNum, ware().info.reward);
    SetText(row.txt_Num, Words("shop_quantity", 3, step.reward.num));
    SetText(row.txt_BuyMinNum, Grouped(first));
    SetText(row.txt_BuyMaxNum, Grouped(step.buy_count_max));
    SetText(row.txt_price, Grouped(step.need_price));
    ShopViews::ShowMoney(row.img_Price, ware().money, ware().moneyParam);
    first = step.buy_count_max + 1;
  }
}

void ShopBuyQuantityConfirm::ShowCount() {
  // Each purchase may bring several pieces, so the gain is added and not the count: 45 owned and 5
  // purchases of 2 make 55.
  const int64_t after = ware().haveNum + gain();
  SetText(txt_TotalNum, Grouped(after));
  SetText(txt_TotalMoney, Grouped(ware().GetNowMoney() - price()));
  const int32_t cardId = ware().cardID();
  // Reaching the need exactly counts too: with a need of 50 it shows at 50, not at 49. Wares
  // without a card are sorted out first, so no need is looked up for card 0.
  Show(go_BuyLimitOver, cardId != 0 && after >= ShopManager::GetNeedMaxLimitBreak(cardId));
}
