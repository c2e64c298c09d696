/*
 * Fills four pages once, as they open; none of them sends a request or handles events of its own.
 * Figures come from PurchaseShopManager and UserAccount, and the limits by age from AgeBrackets.
 * Only PurchaseShopBuyConfirm has to prepare something: ContentsOf turns a line-up into lines of
 * text, which the rows of its list then read by index.
 */
#include "pages/shops/PurchaseShopConfirms.h"

#include "data/player/UserAccount.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/rewards/RewardManager.h"
#include "game/shops/PurchaseShopManager.h"
#include "pages/shops/AgeBrackets.h"
#include "pages/shops/ShopViews.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/text/ZunUIUtility.h"

COMPONENT_FIELDS(PurchaseShopShopConfirm, txt_BirthInfoText, txt_AgeText, txt_PaidText, txt_CesalimitAge,
                 txt_CesalimitMoney)
COMPONENT_FIELDS(PurchaseShopBuyError, txt_CesalimitAge, txt_CesalimitMoney)
COMPONENT_FIELDS(PurchaseShopBuyConfirm, lst_RewardList)
COMPONENT_FIELDS(PurchaseShopBuyConfirmListItem, txt_RewardText)
COMPONENT_FIELDS(PurchaseShopPossessionPayPoint, txt_Paid, txt_Free, txt_Total, img_MoneyIcon)

namespace {

using Texts = std::vector<std::string>;

std::string NameOf(const cache::RewardSimple& reward) {
  return RewardManager::instance()->GetRewardName(reward.type, reward.id, reward.num, reward.param1, reward.param2);
}

// Entry 1 is for gems that were paid for, 2 for those that come with them.
void AddPaypoints(Texts& texts, int32_t entry, int32_t num) {
  // A product without free gems gets no line for them: 100 paid and 0 free gives one line, 100 and
  // 20 gives two.
  if (num < 1) return;
  // Both kinds take the same gem name; the entry of the text table is what tells them apart.
  const std::string gems = NameOf({.type = RewardType::PaypointFree});
  const std::string name = Words("purchase_shop_lineup_paypoint_name", entry, gems);
  texts.push_back(Words("item_num", 1, name, num));
}

void AddRewards(Texts& texts, const std::vector<cache::RewardSimple>& rewards) {
  for (const cache::RewardSimple& reward : rewards) texts.push_back(NameOf(reward));
}

// The order here is the order on the page: the gems of each product, paid before free, then the
// rewards, then the bonuses. Bonuses are listed only for line-ups of the purchase type.
Texts ContentsOf(const PurchaseLineup& lineup) {
  Texts texts;
  for (const proto::PurchaseProductInfo& product : lineup.info.purchase_product) {
    AddPaypoints(texts, 1, product.product_type_num);
    AddPaypoints(texts, 2, product.free_product_type_num);
  }
  AddRewards(texts, lineup.Rewards());
  if (!lineup.isPurchaseType()) return texts;
  for (const proto::PurchaseShopBonusInfo& bonus : lineup.info.bonus_infos) AddRewards(texts, bonus.bonus_rewards);
  return texts;
}

} // namespace

engine::Task<> PurchaseShopShopConfirm::OnInitialize(PageEvent&) {
  const PurchaseShopManager& shop = *PurchaseShopManager::instance();
  const int32_t age = PurchaseShopManager::AgeOf(shop.birthYear, shop.birthMonth);
  SetText(txt_BirthInfoText, Words("purchase_confirm", 1, shop.birthYear, shop.birthMonth));
  SetText(txt_AgeText, Words("purchase_confirm", 2, AgeBrackets::TextOf(age)));
  // Until the month's figures are there, the amount spent shows as 0.
  SetText(txt_PaidText, Words("purchase_confirm", 3, shop.monthryInfo ? shop.monthryInfo->now_currency : 0));
  AgeBrackets::Show(txt_CesalimitAge, txt_CesalimitMoney);
  return {};
}

engine::Task<> PurchaseShopBuyError::OnInitialize(PageEvent&) {
  AgeBrackets::Show(txt_CesalimitAge, txt_CesalimitMoney);
  return {};
}

engine::Task<> PurchaseShopBuyConfirm::OnInitialize(PageEvent& ev) {
  // An id without a line-up adds no lines, so a newly opened page shows an empty list.
  if (const auto lineup = PurchaseShopManager::instance()->GetLineupData(ev.id)) rewardListText = ContentsOf(*lineup);
  FillList<PurchaseShopBuyConfirmListItem>(
      lst_RewardList, int(rewardListText.size()), this,
      [this](auto& row, int index) { SetText(row.txt_RewardText, rewardListText[size_t(index)]); });
  return {};
}

engine::Task<> PurchaseShopPossessionPayPoint::OnInitialize(PageEvent&) {
  const UserAccount& user = *UserAccount::instance();
  SetText(txt_Paid, ZunUIUtility::Grouped(user.chargesPaypoint()));
  SetText(txt_Free, ZunUIUtility::Grouped(user.freePaypoint()));
  // The total is the account's own figure, not a sum made here.
  SetText(txt_Total, ZunUIUtility::Grouped(user.paypoint()));
  // One icon stands for gems of either kind.
  for (const auto& icon : img_MoneyIcon) ShopViews::ShowMoney(icon, RewardType::PaypointFree);
  return {};
}
