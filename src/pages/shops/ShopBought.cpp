/*
 * Fills the receipt after a purchase, in one go and without waiting. It reads selectLineupData and
 * buyNum from ShopManager, so both must still be those of the purchase when the page opens.
 */
#include "pages/shops/ShopBought.h"

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/rewards/RewardManager.h"
#include "game/shops/ShopManager.h"
#include "pages/shops/ShopViews.h"
#include "shared/icons/Icon.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/text/ZunUIUtility.h"

COMPONENT_FIELDS(ShopBought, txt_Message, cmp_ItemIcon, go_Have, img_ItemNumIcon, txt_NowNum, txt_AfterNum, img_Money,
                 txt_MoneyName, txt_NowMoney, txt_AfterMoney, go_OverWarning, txt_OverWarning)

using ZunUIUtility::Grouped;

// The ware still tells what the player had before, the mirror what they have now.
engine::Task<> ShopBought::OnInitialize(PageEvent&) {
  const ShopManager& shops = *ShopManager::instance();
  const ShopLineupData& ware = *shops.selectLineupData;
  cache::RewardSimple bought = ware.info.reward;
  // Multiplies a copy, so the ware keeps its own reward. Three purchases of 5 pieces show 15.
  bought.num *= shops.buyNum;
  const int64_t money = ware.GetNowMoney();
  const std::string warning = ware.OverWarning(shops.buyNum, true);

  SetText(txt_Message, Words("shop_bought", 1, ware.name));
  ShopViews::ShowReward(cmp_ItemIcon, bought);
  ShopViews::ShowSign(img_ItemNumIcon, bought);
  // A negative haveNum marks what can't be counted. The numbers are still written, but hidden.
  Show(go_Have, ware.haveNum >= 0);
  SetText(txt_NowNum, Grouped(ware.haveNum));
  SetText(txt_AfterNum, Grouped(RewardManager::instance()->GetRewardHaveNum(bought)));
  SetText(txt_MoneyName, ware.MoneyName());
  ShopViews::ShowMoney(img_Money, ware.money, ware.moneyParam);
  // The old sum is worked back from the new one: with 400 left after three at 200, it shows 1000.
  // The price is widened first so that the product can't overflow 32 bits.
  SetText(txt_NowMoney, Grouped(money + int64_t{ware.info.need_price} * shops.buyNum));
  SetText(txt_AfterMoney, Grouped(money));
  Show(go_OverWarning, !warning.empty());
  SetText(txt_OverWarning, warning);
  return {};
}
