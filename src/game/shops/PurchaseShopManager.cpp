/*
 * Takes the lineup from the server, spreads it over four lists and one separate pass, hands the
 * goods to the device's store and carries out purchases. Real money goes through IapManager,
 * points go straight to the social server, and both report back through the callbacks of SendBuy.
 * After a purchase SendCommon changes the bought entry in place, then filters and sorts the lists
 * as Initialize does. Entries are shared, so one that drops out of its list lives on while a
 * purchase still holds it.
 */
#include "game/shops/PurchaseShopManager.h"

#include <algorithm>

#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "data/time/SvTime.h"
#include "engine/math/StableSort.h"
#include "game/home/HomeManager.h"
#include "game/session/GameManager.h"
#include "game/shops/AndroidPlatformPurchaser.h"
#include "game/shops/IapManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/SvErr.h"
#include "records/methods/Shops.h"
#include "settings/OutGameSettings.h"
#include "ui/root/Connecting.h"

using Lineup = PurchaseShopManager::Lineup;

namespace {

// None for what can't be bought.
std::optional<Goods> GoodsOf(const proto::PurchaseShopLineupOneInfo& info) {
  if (!info.purchase_product.empty()) return Goods{info.id, info.purchase_product[0].productid, info.name};
  if (!info.paypoint_product.empty()) return Goods{info.id, info.paypoint_product[0].productid, info.name};
  return std::nullopt;
}

// What can be bought first, then by the server's order; of equal ones what ends first, then the larger heap.
bool ComesBefore(const Lineup& a, const Lineup& b) {
  const auto place = [](const PurchaseLineup& lineup) {
    // Compared from left to right, smaller first. False precedes true, so sold-out ones go last;
    // the negated number puts 20 before 10. An end of 0 means none and comes before any date, and
    // a count of -1, without a limit, before any other.
    return std::tuple(lineup.isSoldOut(), -lineup.info.sort_num, lineup.scheduleEnd(), lineup.buyCount);
  };
  if (place(*a) != place(*b)) return place(*a) < place(*b);
  // Unless both are purchase items neither comes first, and the stable sort leaves them as they
  // were.
  return a->isPurchaseType() && b->isPurchaseType() &&
         a->info.purchase_product[0].product_type_num > b->info.purchase_product[0].product_type_num;
}

// Passes are only shown to who has one of their kind.
bool IsHeld(SeasonPassType type) {
  return !HomeManager::IsExpiredSeasonPass(type);
}

} // namespace

// What is sold

std::array<std::vector<Lineup>*, 4> PurchaseShopManager::Lists() {
  // The separate pass isn't among these: whoever clears, searches or counts down has to treat it
  // as well.
  return {&purchaseItemList, &paypointItemList, &normalPassItemList, &limitedPassItemList};
}

bool PurchaseShopManager::IsQuorinCityPassData(const LineupData& lineupData) {
  return lineupData.GetSelectPassData(SeasonPassType::QuorinCity);
}

void PurchaseShopManager::SendGetLineup(const Done& cb, const Refused& cb_warning) {
  // Lowered when the request leaves, not when it is answered, so a change that is reported
  // meanwhile raises it again and isn't lost.
  isRequestUpdateLineup = false;
  SocialsvProtoGen::Send(proto::GetPurchaseShopLineupSendData(),
                         {this, [this, cb](const auto& reply) { Initialize(cb, *reply); }}, cb_warning);
}

void PurchaseShopManager::ClearLineups() {
  for (auto* list : Lists()) list->clear();
  quorinCityPassData = nullptr;
}

// Null for what isn't shown in a list.
std::vector<Lineup>* PurchaseShopManager::PlaceOf(const LineupData& lineup) {
  // Passes are tested before the general kinds. One that the player doesn't hold ends here with
  // null and so can't slip into the ordinary purchase list.
  for (const SeasonPassType type : {SeasonPassType::CpUp, SeasonPassType::DailyMission}) {
    if (lineup.GetSelectPassData(type)) return IsHeld(type) ? &normalPassItemList : nullptr;
  }
  if (lineup.IsLimitedPass()) return &limitedPassItemList;
  if (lineup.isPurchaseType()) return &purchaseItemList;
  return lineup.info.paypoint_product.empty() ? nullptr : &paypointItemList;
}

void PurchaseShopManager::Initialize(const Done& cb, const proto::GetPurchaseShopLineupReceiveData& data) {
  ClearLineups();
  std::vector<Goods> goods;
  for (const proto::PurchaseShopLineupOneInfo& info : data.lineups) {
    const auto lineup = std::make_shared<LineupData>(LineupData{.info = info});
    // Without an end remainTime keeps its default, which UpdateRemainTime takes as nothing to
    // count.
    if (lineup->scheduleEnd() > 0) SvTime::Remain(lineup->scheduleEnd(), lineup->remainTime);
    // Also what isn't shown: it may have been paid for.
    if (const auto sold = GoodsOf(info)) goods.push_back(*sold);
    if (IsQuorinCityPassData(*lineup)) {
      quorinCityPassData = lineup;
    } else if (auto* list = PlaceOf(*lineup)) {
      list->push_back(lineup);
    }
  }
  for (auto* list : Lists()) {
    std::erase_if(*list, [&](const Lineup& lineup) {
      const bool isClosed = !lineup->info.is_close.empty() && lineup->info.is_close[0] == 1;
      const bool isOver = lineup->scheduleEnd() != 0 && !SvTime::Available(lineup->scheduleEnd());
      // A closed normal pass stays in its list; one whose time is over goes from every list.
      return (isClosed && list != &normalPassItemList) || isOver;
    });
  }
  RemoveProductForSoldOut();
  RemoveProductForMaxMonthry();
  SortLineups();
  // Last, because the callback may come at once and must find the lists finished. The goods still
  // include what was filtered out above.
  SetUpStore(goods, cb);
}

void PurchaseShopManager::Initialize(const Done& cb, const proto::PurchaseShopLineupOneInfo& lineup_info) {
  ClearLineups();
  const auto goods = GoodsOf(lineup_info);
  // The lists stay empty for a single offer. If it can't be bought, the store isn't touched and
  // the caller goes on directly.
  goods ? SetUpStore({*goods}, cb) : cb();
}

void PurchaseShopManager::RemoveProductForSoldOut() {
  for (auto* list : Lists()) {
    // Also drops what has neither a purchase nor a point product, since there would be nothing to
    // buy.
    std::erase_if(*list, [](const Lineup& lineup) { return lineup->isSoldOut() || !GoodsOf(lineup->info); });
  }
}

void PurchaseShopManager::SortLineups() {
  for (auto* list : Lists()) engine::StableSort(*list, ComesBefore);
}

Lineup PurchaseShopManager::GetLineupData(int32_t lineupId) const {
  const auto isIt = [lineupId](const Lineup& lineup) { return lineup && lineup->info.id == lineupId; };
  if (isIt(quorinCityPassData)) return quorinCityPassData;
  for (const auto* list : {&purchaseItemList, &paypointItemList, &normalPassItemList, &limitedPassItemList}) {
    const auto found = std::ranges::find_if(*list, isIt);
    if (found != list->end()) return *found;
  }
  return nullptr;
}

// True only in the call in which an item crosses zero: with 0.5 seconds left and 1 elapsed it
// reports the end, and the next call skips that item. All are counted down even after one has
// ended.
bool PurchaseShopManager::UpdateRemainTime(double elapsed_time) {
  bool isOver = false;
  const auto pass = [&](const Lineup& lineup) {
    if (!lineup || lineup->remainTime <= engine::TimeSpan()) return; // without an end, or told before
    lineup->remainTime = lineup->remainTime - engine::TimeSpan(std::chrono::duration<double>(elapsed_time));
    isOver |= lineup->remainTime <= engine::TimeSpan();
  };
  for (auto* list : Lists()) std::ranges::for_each(*list, pass);
  pass(quorinCityPassData);
  return isOver;
}

// Names only the largest unit that isn't zero: 2 days and 5 hours give entry 12 with 2. Under a
// minute it is entry 14 with 0.
std::string PurchaseShopManager::RemainText(engine::TimeSpan remain) {
  if (remain.Days() > 0) return Words("purchase_shop_item", 12, remain.Days());
  if (remain.Hours() > 0) return Words("purchase_shop_item", 13, remain.Hours());
  return Words("purchase_shop_item", 14, remain.Minutes());
}

void PurchaseShopManager::InitCheckBusyTime(bool flag) {
  checkBusyTimeCount = 0;
  // The new hold replaces the former one, so calling this with false takes the busy sign away.
  waitSign_ = flag ? Connecting::HoldBusy() : engine::Hold();
}

bool PurchaseShopManager::isCheckBusyTimeout() const {
  return checkBusyTimeCount >= OutGameSettings::Current().purchaseTimtoutTime;
}

// The device's store

void PurchaseShopManager::SetUpStore(const std::vector<Goods>& goods, const Done& cb) {
  if (GameManager::isCBT()) return cb();
  // A store that refuses leads to the same callback as one that is ready: the caller goes on
  // either way.
  Object().Add<IapManager>().Display(std::make_unique<AndroidPlatformPurchaser>(), goods, cb,
                                     {this, [cb](PurchaseError) { cb(); }});
}

engine::Task<> PurchaseShopManager::Terminate() {
  const engine::Ref<IapManager> store = IapManager::instance();
  if (!store) co_return;
  co_await store->Terminate();
  // Deleted only after its own ending has been awaited.
  store->DeleteThis();
}

// Purchases

void PurchaseShopManager::DoSendBuy(
    const LineupData& lineupData,
    const engine::Callback<void(const Lineups& lineup_info, bool is_deferred)>& recv_success_cb,
    const NotBought& recv_warning_cb) {
  if (lineupData.isPurchaseType()) {
    const auto store = IapManager::instance();
    return store ? store->Buy(lineupData.GetProductId(), recv_success_cb, recv_warning_cb)
                 : recv_warning_cb(PurchaseError::Error);
  }
  // Points are spent on the server alone, so this way never reports a deferred purchase.
  SocialsvProtoGen::Send(
      proto::BuyPaypointItemSendData{lineupData.info.id},
      {this, [recv_success_cb](const auto& reply) { recv_success_cb(reply->lineup_info, false); }},
      {this, [recv_warning_cb](int64_t code, const std::string&) {
         using enum SvErr;
         // Three refusals keep their meaning because CommonBuyWarningCallback answers each
         // differently; the others become the general error.
         recv_warning_cb(SvErr(code) == PurchaseOverHoldingLimitFreeCurrency
                             ? PurchaseError::OverHoldingLimitFreeCurrency
                         : SvErr(code) == PurchaseOverHoldingLimitCurrency ? PurchaseError::OverHoldingLimitCurrency
                         : SvErr(code) == MaintenanceContentWarn           ? PurchaseError::MaintenanceContentWarn
                                                                           : PurchaseError::Error);
       }});
}

void PurchaseShopManager::SendBuy(const Lineup& lineupData, const Bought& recv_success_cb,
                                  const NotBought& recv_warning_cb) {
  if (!lineupData) return recv_warning_cb(PurchaseError::Error);
  DoSendBuy(*lineupData,
            {this,
             [this, lineupData, recv_success_cb](const Lineups& lineup_info, bool is_deferred) {
               // Copied before SendCommon, which may put the server's new record in place of info:
               // the player is told the name of what they bought.
               const std::string name = lineupData->info.name;
               SendCommon(*lineupData, lineup_info, is_deferred);
               recv_success_cb(name, is_deferred);
             }},
            recv_warning_cb);
}

void PurchaseShopManager::SendCommon(LineupData& data, const Lineups& receiveData, bool is_deferred) {
  // A deferred purchase changes neither the month's sum nor the record. Otherwise the price is
  // added while info still describes what was bought: 1000 spent and a price of 500 make 1500.
  if (!is_deferred) {
    if (data.isPurchaseType() && monthryInfo) monthryInfo->now_currency += data.GetPrice();
    if (!receiveData.empty()) data.info = receiveData[0];
  }
  // After the new record and before the filter, which goes by this count to drop what is sold out.
  data.UpdateBuyCount();
  RemoveProductForSoldOut();
  RemoveProductForMaxMonthry();
  SortLineups();
}
