/*
 * Lists what a shop's offer costs and contains, for the page that explains it. An id is looked up
 * in the shop's lists and then among the sales of the home data; a lineup at hand can be used
 * directly. AddProducts runs before AddBonuses, and both append to the same bonuses, so free
 * points that come with a purchase stand before the other extras.
 */
#include "shared/web/ShopPageData.h"

#include <algorithm>

#include "data/tables/TextTables.h"
#include "game/home/UserManager.h"
#include "game/rewards/RewardManager.h"
#include "game/shops/PurchaseShopManager.h"
#include "records/methods/Home.h"

namespace {

using Lineup = proto::PurchaseShopLineupOneInfo;

const Lineup* FindLineup(int32_t shopid) {
  if (PurchaseShopManager::isValid()) {
    const PurchaseShopManager& shop = *PurchaseShopManager::instance();
    // The first match wins, so the shop's lists go before the sales. The result points into the
    // manager's data and is meant for use at once.
    for (const auto* list : {&shop.purchaseItemList, &shop.paypointItemList}) {
      for (const auto& data : *list) {
        if (data->info.id == shopid) return &data->info;
      }
    }
  }
  if (!UserManager::isValid() || !UserManager::instance()->getHomeData) return nullptr;
  const auto& sales = UserManager::instance()->getHomeData->sale_lineups;
  const auto sale = std::ranges::find(sales, shopid, &Lineup::id);
  return sale != sales.end() ? &*sale : nullptr;
}

std::string RewardName(const cache::RewardSimple& reward) {
  return RewardManager::isValid() ? RewardManager::instance()->GetRewardName(reward.type, reward.id, reward.num,
                                                                             reward.param1, reward.param2)
                                  : "";
}

// Entry 1 is for points that were paid for, 2 for those that come free with them.
std::string PaypointName(int entry) {
  return Words("purchase_shop_lineup_paypoint_name", entry, RewardName({.type = RewardType::PaypointFree}));
}

PurchaseShopReplace::Items ItemsOf(const std::vector<cache::RewardSimple>& rewards) {
  PurchaseShopReplace::Items items;
  for (const cache::RewardSimple& reward : rewards) {
    // Free points in a reward list get the shop's own wording, not the plain reward name.
    const bool isPaypoint = reward.type == RewardType::PaypointFree;
    items.push_back({isPaypoint ? PaypointName(2) : RewardName(reward), reward.num});
  }
  return items;
}

void Append(PurchaseShopReplace::Items& items, const std::vector<cache::RewardSimple>& rewards) {
  // The list is a temporary made here, so its texts can be moved out.
  std::ranges::move(ItemsOf(rewards), std::back_inserter(items));
}

} // namespace

PurchaseShopReplace PurchaseShopReplace::build(int32_t shopid) {
  const Lineup* lineup = FindLineup(shopid);
  return lineup ? build(*lineup) : PurchaseShopReplace();
}

PurchaseShopReplace PurchaseShopReplace::build(const Lineup& lineup) {
  PurchaseShopReplace page;
  page.AddProducts(lineup);
  page.AddBonuses(lineup);
  return page;
}

void PurchaseShopReplace::AddProducts(const Lineup& lineup) {
  if (!lineup.purchase_product.empty()) {
    // The page shows one product of each kind, the first.
    const proto::PurchaseProductInfo& product = lineup.purchase_product[0];
    ProductInfo info{.price = product.price, .items = {}};
    // Paid points count as part of the goods, free ones as a bonus: with 100 and 20, the items
    // begin with 100 paid points and the bonuses with 20 free ones. A count of 0 adds no entry.
    if (product.product_type_num > 0) info.items.push_back({PaypointName(1), product.product_type_num});
    Append(info.items, product.rewards);
    products.push_back(std::move(info));
    if (product.free_product_type_num > 0) bonuses.push_back({PaypointName(2), product.free_product_type_num});
  }
  if (!lineup.paypoint_product.empty()) {
    const proto::PaypointProductInfo& product = lineup.paypoint_product[0];
    paypoints.push_back({product.paypoint_num, product.is_permit_free, ItemsOf(product.rewards)});
  }
}

// Those of the steps in their order.
void PurchaseShopReplace::AddBonuses(const Lineup& lineup) {
  std::vector<const proto::PurchaseShopBonusInfo*> steps;
  for (const proto::PurchaseShopBonusInfo& bonus : lineup.bonus_infos) {
    // A step below 1 means that the bonus belongs to no step. Steps 2, 0 and 1 put the rewards of
    // 0 into bonuses, and 1 and 2 in this order into step_bonuses.
    if (bonus.step < 1) {
      Append(bonuses, bonus.bonus_rewards);
    } else if (!bonus.bonus_rewards.empty()) {
      steps.push_back(&bonus);
    }
  }
  // Stable, so that entries of the same step keep the lineup's order. The pointers lead into the
  // lineup, which outlives this call.
  std::ranges::stable_sort(steps, {}, &proto::PurchaseShopBonusInfo::step);
  for (const auto* bonus : steps) {
    step_bonuses.push_back({bonus->step, bonus->switch_count, ItemsOf(bonus->bonus_rewards)});
  }
}
