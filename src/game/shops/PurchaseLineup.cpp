/*
 * Answers what the shop's pages ask about one lineup, out of the info that the server sent. A
 * lineup is paid either with real money or with points, and the product id, price and rewards come
 * from the first product of that kind. Optional values arrive as lists, where an empty one means
 * not set and gets a default. Passes are found by looking up the rewards in the item table, and
 * the countdowns come from the player's buy count.
 */
#include "game/shops/PurchaseLineup.h"

#include <algorithm>

#include "data/player/UserAccount.h"
#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "data/time/SvTime.h"
#include "game/shops/PurchaseShopManager.h"
#include "records/player/User.h"

using engine::TimeSpan;

namespace {

bool IsPass(const PurchaseItemRow& row, PurchaseItemType type) {
  return row.purchaseItemType == type;
}

// Any other reward ends the search. The second product is only asked where the first one has nothing.
const PurchaseItemRow* FindPass(const PurchaseLineup& lineup, auto condition) {
  const auto& info = lineup.info;
  using Rewards = std::vector<cache::RewardSimple>;
  const Rewards none;
  // The empty list stands in for a missing product, so that the first element of an empty vector
  // is never read.
  for (const Rewards* rewards : {info.purchase_product.empty() ? &none : &info.purchase_product[0].rewards,
                                 info.paypoint_product.empty() ? &none : &info.paypoint_product[0].rewards}) {
    for (const cache::RewardSimple& reward : *rewards) {
      // Leaves the whole search, second product included. With a pass, another reward and a second
      // pass, only the first pass is tested; if all are purchase items and none fits, the points
      // product is still looked at.
      if (reward.type != RewardType::PurchaseItem) return nullptr;
      const auto row = PurchaseItemContainer::Find(reward.id);
      if (row && condition(*row)) return &*row;
    }
  }
  return nullptr;
}

// Null when the player has no such count for this lineup; both callers check for it.
std::shared_ptr<proto::UserLimitedPointInfo> CountOf(const PurchaseLineup& lineup) {
  return UserAccount::instance()->GetLimitedPointInfo(LimitedPointType::PaypointShopLineupBuyCount, lineup.info.id);
}

} // namespace

PurchaseShopType PurchaseLineup::shopType() const {
  // Real money wins if a lineup has both kinds of product.
  return info.purchase_product.empty() ? PurchaseShopType::Paypoint : PurchaseShopType::Purchase;
}

std::string PurchaseLineup::GetProductId() const {
  // Relies on isPurchaseType() being true only where purchase_product has an element.
  if (isPurchaseType()) return info.purchase_product[0].productid;
  return info.paypoint_product.empty() ? "" : info.paypoint_product[0].productid;
}

// The unit depends on the kind: money for the one, points for the other, and 0 without any
// product.
int32_t PurchaseLineup::GetPrice() const {
  if (isPurchaseType()) return info.purchase_product[0].price;
  return info.paypoint_product.empty() ? 0 : info.paypoint_product[0].paypoint_num;
}

const std::vector<cache::RewardSimple>& PurchaseLineup::Rewards() const {
  // Static because a reference is returned, which has to stay valid after the call.
  static const std::vector<cache::RewardSimple> none;
  if (isPurchaseType()) return info.purchase_product[0].rewards;
  return info.paypoint_product.empty() ? none : info.paypoint_product[0].rewards;
}

int64_t PurchaseLineup::scheduleEnd() const {
  // The 0 stands for no end. Callers that find another value may therefore read the first schedule
  // without a check.
  return info.schedule.empty() ? 0 : info.schedule[0].end_time;
}

int32_t PurchaseLineup::UpdateBuyCount() {
  // -1 tells that the server sent no remaining number, as distinct from 0, where none are left.
  return buyCount = info.remain_num.empty() ? -1 : info.remain_num[0];
}

PurchaseShopBargainType PurchaseLineup::isBargain() const {
  return info.is_bargain.empty() ? PurchaseShopBargainType::None : info.is_bargain[0];
}

PurchaseDeadlineShowType PurchaseLineup::deadlineShowType() const {
  return info.deadline_show_type.empty() ? PurchaseDeadlineShowType::Limit : info.deadline_show_type[0];
}

std::string PurchaseLineup::BuyLimitTime() const {
  if (scheduleEnd() == 0 || deadlineShowType() != PurchaseDeadlineShowType::Limit) return "";
  return ScheduleSimpleEx::ToEndString(info.schedule[0], Words("purchase_shop_item_deadline", 5),
                                       Words("event_deadline_format", 2));
}

std::string PurchaseLineup::RemainResetTime() const {
  // Uses the same end as BuyLimitTime but the other show type, so at most one of the two texts is
  // filled.
  if (scheduleEnd() == 0 || deadlineShowType() != PurchaseDeadlineShowType::Reset) return "";
  // Shows just the largest unit that isn't zero: 1 day and 5 hours gives 1 day, 5 hours and 20
  // minutes gives 5 hours. Under an hour it is minutes, held at 0 once the time has run out.
  if (remainTime.Days() > 0) return Words("purchase_shop_item_deadline", 10, remainTime.Days());
  if (remainTime.Hours() > 0) return Words("purchase_shop_item_deadline", 11, remainTime.Hours());
  return Words("purchase_shop_item_deadline", 12, std::max(remainTime.Minutes(), 0));
}

const PurchaseItemRow* PurchaseLineup::GetSelectPassData(SeasonPassType seasonPassType) const {
  return FindPass(*this, [seasonPassType](const PurchaseItemRow& row) {
    return IsPass(row, PurchaseItemType::SeasonPass) && row.seasonPassType == seasonPassType;
  });
}

SeasonPassType PurchaseLineup::GetSeasonPassType() const {
  const auto* row =
      FindPass(*this, [](const PurchaseItemRow& one) { return IsPass(one, PurchaseItemType::SeasonPass); });
  // None also comes back when another reward lies before the season pass, since FindPass stops
  // there; IsSeasonPass() still answers true then.
  return row ? row->seasonPassType : SeasonPassType::None;
}

const PurchaseItemRow* PurchaseLineup::GetLimitedPassData() const {
  return FindPass(*this, [](const PurchaseItemRow& row) { return IsPass(row, PurchaseItemType::Pass); });
}

// Wherever it lies among the rewards.
bool PurchaseLineup::IsSeasonPass() const {
  const auto isPass = [](const cache::RewardSimple& reward) {
    const auto row =
        reward.type == RewardType::PurchaseItem ? PurchaseItemContainer::Find(reward.id) : Found<PurchaseItemRow>();
    return row && IsPass(*row, PurchaseItemType::SeasonPass);
  };
  // Goes through all products of both kinds, unlike the getters above, which read the first one.
  return std::ranges::any_of(info.purchase_product,
                             [&](const auto& product) { return std::ranges::any_of(product.rewards, isPass); }) ||
         std::ranges::any_of(info.paypoint_product,
                             [&](const auto& product) { return std::ranges::any_of(product.rewards, isPass); });
}

int32_t PurchaseLineup::PointNextTime() const {
  const auto count = CountOf(*this);
  if (!count) return 0;
  TimeSpan left;
  SvTime::Remain(count->point_next_time, left);
  // A day that has begun counts as whole: 2 days and 3 hours gives 3, and less than a day gives 1.
  // The 0 above is kept for a lineup without a count.
  return left.Days() + 1;
}

std::string PurchaseLineup::CountDown() const {
  const auto count = CountOf(*this);
  TimeSpan left;
  // The time is read only after the checks before it, so a missing count, a time of 0 or one that
  // has passed gives an empty text.
  return count && count->point_next_time != 0 && SvTime::Remain(count->point_next_time, left)
             ? PurchaseShopManager::RemainText(left)
             : "";
}
