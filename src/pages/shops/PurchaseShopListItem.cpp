/*
 * Fills one row of the shop from a line-up and decides whether it can be bought. ShowLineup stores
 * the line-up, and Setup goes through texts, icon, price, bargain and limits in turn, reading
 * lineupData throughout. The main split is isPurchaseType(): such line-ups are paid for with
 * money, the others with gems, which changes the labels, the button and the event it sends.
 * UpdateLineupRemainTime can be called later to renew the remaining time alone.
 */
#include "pages/shops/PurchaseShopListItem.h"

#include <algorithm>

#include "assets/load/SingleAssetLoader.h"
#include "data/tables/TextTables.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/graphics/Text.h"
#include "game/rewards/RewardManager.h"
#include "game/shops/ShopUtility.h"
#include "shared/icons/ItemIcon.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(PurchaseShopListItem, txt_Name, txt_Description, cmp_ItemIcon, go_RemainNumTop, txt_RemainNum,
                 go_BuyCount, txt_BuyCount, txt_Price, txt_PriceLabel, go_PriceLabel, go_PayPointLabel,
                 go_PayPointPurchase, btn_BuyButton, img_BuyButton, btn_Contents, go_InfoButton, go_SaleLabel,
                 img_SaleIcon, saleIconArray, go_DeadLineTop, txt_DeadLineText)

namespace {

// What is in it, where the server has no words of its own.
std::string GetDescription(const PurchaseLineup& lineup) {
  if (!lineup.info.description.empty()) return lineup.info.description;
  std::string text;
  if (lineup.isPurchaseType()) {
    const proto::PurchaseProductInfo& product = lineup.info.purchase_product[0];
    // With 100 paid and 20 free gems the first line tells 120 and the second both parts; with no
    // free ones the second line tells the 100 alone. This needs at least one product in the
    // line-up.
    const int32_t paid = product.product_type_num, free = product.free_product_type_num;
    text = Words("purchase_shop_item", 3, paid + free) + "\n" +
           (free < 1 ? Words("purchase_shop_item", 5, paid) : Words("purchase_shop_item", 4, paid, free)) + "\n";
  }
  for (const cache::RewardSimple& reward : lineup.Rewards()) {
    // For a line-up bought with gems the break goes between rewards, so there is none before the
    // first.
    if (!text.empty() && !lineup.isPurchaseType()) text += "\n";
    const std::string name =
        RewardManager::instance()->GetRewardName(reward.type, reward.id, reward.num, reward.param1, reward.param2);
    text += Words("item_num", 1, name, reward.num);
  }
  return text;
}

// Nobody pays for what they can't hold.
bool IsOverGetRewardItem(const PurchaseLineup& lineup) {
  return std::ranges::any_of(lineup.Rewards(), [](const cache::RewardSimple& reward) {
    // A negative count is taken as nothing held. With 990 held and room for 999, a reward of 9
    // still fits and one of 10 does not. One reward that doesn't fit is enough to bar the whole
    // line-up, but only types that IsTruncate names are checked.
    const int64_t held = std::max<int64_t>(RewardManager::instance()->GetRewardHaveNum(reward), 0);
    return ShopUtility::IsTruncate(reward.type) && held + reward.num > ShopUtility::GetMaxPossessions(reward.type);
  });
}

} // namespace

void PurchaseShopListItem::ShowLineup(const PurchaseShopManager::Lineup& lineup) {
  lineupData = lineup;
  // Without a line-up the row keeps what it showed before, since Setup reads lineupData unchecked.
  if (lineupData) Setup();
}

void PurchaseShopListItem::Setup() {
  const proto::PurchaseShopLineupOneInfo& info = lineupData->info;
  SetText(txt_Name, info.name);
  SetText(txt_Description, GetDescription(*lineupData));
  const RewardType pictures = lineupData->isPurchaseType() ? RewardType::PaypointFree : RewardType::Item;
  cmp_ItemIcon->LoadImage(info.iconid, pictures, 0);
  Show(go_InfoButton, lineupData->isInfo());
  btn_Contents->clickEventID = info.id;
  SetupBuyLabel();
  ShowBargain();
  ShowLimits();
}

void PurchaseShopListItem::SetupBuyLabel() {
  const bool isPurchase = lineupData->isPurchaseType();
  // paypoint_product is read only for line-ups bought with gems, and those must have at least one
  // entry. A value of 1 means that free gems will do as well.
  const bool isPermitFree = !isPurchase && lineupData->info.paypoint_product[0].is_permit_free == 1;
  Show(go_PriceLabel, isPurchase);
  Show(go_PayPointLabel, !isPurchase);
  Show(go_PayPointPurchase, !isPurchase && !isPermitFree);
  const std::string price = engine::Format("{0:N0}", lineupData->GetPrice());
  SetText(txt_Price, Words("purchase_shop_item", isPurchase ? 10 : 24, price));
  if (isPurchase) SetText(txt_PriceLabel, Words("purchase_shop_item", 16));
  // The name picks the way of paying, so money and gems reach different handlers from the same
  // button.
  btn_BuyButton->clickEventName = isPurchase ? "OnBuyButton" : "OnBuyPayPointItem";
  // The second button picture is for line-ups that take only gems that were paid for.
  LoadSupportUtility::LoadSpriteFromAtlas(img_BuyButton->Object().GetOrAdd<SingleAssetLoader>(), *img_BuyButton,
                                          "common", isPurchase || isPermitFree ? "cmn_btn_02_l" : "cmn_btn_03_l");
}

void PurchaseShopListItem::ShowBargain() {
  // The kind of bargain counts from 1 and the icons from 0, so kind 1 takes saleIconArray[0], and
  // 0 means no bargain. A kind without an icon still shows the label, with the picture it already
  // had.
  const auto bargain = size_t(lineupData->isBargain());
  Show(go_SaleLabel, bargain > 0);
  if (bargain < 1 || bargain > saleIconArray.size() || !saleIconArray[bargain - 1]) return;
  SetSprite(img_SaleIcon, saleIconArray[bargain - 1]);
}

void PurchaseShopListItem::ShowLimits() {
  const std::vector<int32_t>& remain = lineupData->info.remain_num;
  Show(go_BuyCount, lineupData->GetBuyMax() > 0);
  SetText(txt_BuyCount, Words("purchase_shop_headline", 2, lineupData->GetBuyMax()));
  Show(go_RemainNumTop, !remain.empty());
  if (!remain.empty()) SetText(txt_RemainNum, Words("purchase_shop_item", 11, remain[0]));
  // An empty remain_num means no count to run out, so it doesn't shut the button. A count of 0
  // does, and so does a reward that there is no room for.
  SetUsable(btn_BuyButton, (remain.empty() || remain[0] > 0) && !IsOverGetRewardItem(*lineupData));
  const std::string deadline = lineupData->Deadline();
  Show(go_DeadLineTop, !deadline.empty() && !lineupData->isHideDeadLine());
  SetText(txt_DeadLineText, deadline);
}

void PurchaseShopListItem::UpdateLineupRemainTime() {
  if (!lineupData || lineupData->isHideDeadLine()) return;
  // An empty remaining time leaves the last text standing. Whether the deadline is visible stays
  // as ShowLimits set it.
  if (const std::string remain = lineupData->RemainResetTime(); !remain.empty()) SetText(txt_DeadLineText, remain);
}
