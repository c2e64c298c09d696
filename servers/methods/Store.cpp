// The shop for real money. A purchase has a transaction from its beginning on; the device's store is paid, and its
// signed receipt brings the goods, once.
#include "engine/device/Store.h"

#include <algorithm>

#include "engine/describe/Json.h"
#include "engine/device/StoreReceipt.h"
#include "engine/text/Format.h"
#include "records/methods/Shops.h"
#include "records/player/ServerConst.h"
#include "records/player/User.h"
#include "servers/rules/Days.h"
#include "servers/rules/Goods.h"
#include "servers/rules/Store.h"

namespace servers {
namespace {

using Lineup = proto::PurchaseShopLineupOneInfo;

// Months are those of the game's zone, counted from year 0.
int32_t MonthNow(const SocialTurn& turn) {
  // Months count from 0 within the year, so that neighbours differ by 1 across its end too:
  // December 2023 is 24287, January 2024 is 24288.
  const engine::DateTime now = ClockTime(turn);
  return now.Year() * 12 + now.Month() - 1;
}

// The limits are read from the sample reply that PurchaseCheck also shows, so the client is told
// the same ones that MonthlyMaximum applies.
std::vector<cache::CesaLimitCache> Brackets(const SocialTurn& turn) {
  return turn.common.Sample<proto::PurchaseCheckReceiveData>("PurchaseCheck").cesalimits;
}

// 0 for any sum, negative before the month of birth is known. Who was born in this month isn't a year older yet.
int32_t MonthlyMaximum(const SocialTurn& turn) {
  const StoreAccount& store = turn.player->store;
  if (store.birth_year == 0) return -1;
  const engine::DateTime now = ClockTime(turn);
  // With a birth in August 2010, May 2024 gives 2024 - 2010 - 1 = 13. With one in May 2010 it is
  // still 13 through all of May, and 14 from June on.
  const bool isYounger = store.birth_month >= now.Month();
  const int32_t age = now.Year() - store.birth_year - isYounger;
  // The first bracket above the age wins, so the rows must be sorted by rising age. Whoever is too
  // old for the last one has no limit.
  for (const cache::CesaLimitCache& bracket : Brackets(turn)) {
    if (age < bracket.age) return bracket.limit;
  }
  return 0;
}

proto::MonthryPurchaseInfo ThisMonth(SocialTurn& turn) {
  StoreAccount& store = turn.player->store;
  const int32_t month = MonthNow(turn);
  // The first call in a new month stores that month and clears the sum. So store.spent is only
  // good for the present month after this has run: call it before reading the sum or adding to it.
  if (std::exchange(store.month, month) != month) store.spent = 0;
  return {store.spent, MonthlyMaximum(turn)};
}

proto::GetPurchaseShopLineupReceiveData GetPurchaseShopLineup(SocialTurn& turn,
                                                              const proto::GetPurchaseShopLineupSendData&) {
  std::vector<Lineup> lineups = StoreLineups(turn);
  // What is sold for money stays listed, but closed: somebody may have paid for it in time.
  std::erase_if(lineups,
                [&](const Lineup& lineup) { return !CanBuy(turn, lineup) && lineup.purchase_product.empty(); });
  // After the removal above, only lineups with a product for money can still be closed here.
  for (Lineup& lineup : lineups) {
    if (!CanBuy(turn, lineup)) lineup.is_close = {1};
  }
  return {lineups};
}

proto::PurchaseCheckReceiveData PurchaseCheck(SocialTurn& turn, const proto::PurchaseCheckSendData&) {
  const StoreAccount& store = turn.player->store;
  proto::PurchaseCheckReceiveData reply{.monthry_purchase = ThisMonth(turn)};
  reply.cesalimits = Brackets(turn);
  // An unknown month of birth (-1) and no limit (0) both become 0 here. The client can still tell
  // them apart by monthry_purchase.max_currency, which keeps its sign.
  reply.limit_currency = std::max(reply.monthry_purchase.max_currency, 0);
  if (store.birth_year != 0) reply.birth_year_month = engine::Format("{0}-{1:D2}", store.birth_year, store.birth_month);
  return reply;
}

proto::PurchaseLimitSetBirthDateReceiveData PurchaseLimitSetBirthDate(
    SocialTurn& turn, const proto::PurchaseLimitSetBirthDateSendData& request) {
  constexpr int32_t earliest = 1900;
  const bool isMonth = request.month >= 1 && request.month <= 12 && request.year >= earliest;
  // Both sides count months as MonthNow does. The present month is refused as well, so the latest
  // one accepted is the month before.
  if (!isMonth || request.year * 12 + request.month - 1 >= MonthNow(turn)) {
    throw ProtocolError("nobody is born then");
  }
  StoreAccount& store = turn.player->store;
  // A year of 0 means that none is registered. The lower bound of 1900 keeps a stored year from
  // being 0, so the month can be set just once.
  if (store.birth_year != 0) Refuse(SvErr::Generic, "生まれた月は、もう登録されています。");
  store.birth_year = request.year;
  store.birth_month = request.month;
  return {ThisMonth(turn)};
}

// Transactions

StoreTransaction& Open(SocialTurn& turn, int32_t lineupid, const std::string& productid) {
  auto& transactions = turn.player->store.transactions;
  // Clears away purchases that were begun over a day ago and never got an order. Those that are
  // done stay, since GooglePlayPurchaseComeback looks them up by their order. The cleaning happens
  // only when another one is opened.
  std::erase_if(transactions, [&](const StoreTransaction& old) {
    return !old.is_done && old.orderid.empty() && old.time < turn.Now() - day;
  });
  // The reference points into the player's list, so take what is needed from it before the list
  // changes again. Both callers copy the id at once.
  return transactions.emplace_back(StoreTransaction{
      .id = turn.NewId(), .lineupid = lineupid, .productid = productid, .orderid = {}, .time = turn.Now()});
}

// Null unless the lineup is sold for money as just this product; only the first product counts.
// The pointer leads into the caller's lineup and must not outlive it. Where a temporary is passed,
// the result may only be compared with null.
const proto::PurchaseProductInfo* ProductOf(const std::optional<Lineup>& lineup, const std::string& productid) {
  const bool isSold = lineup && !lineup->purchase_product.empty() && lineup->purchase_product[0].productid == productid;
  return isSold ? &lineup->purchase_product[0] : nullptr;
}

proto::GooglePlayPurchaseStartReceiveData GooglePlayPurchaseStart(
    SocialTurn& turn, const proto::GooglePlayPurchaseStartSendData& request) {
  const auto lineup = FindStoreLineup(turn, request.shop_lineupid);
  const proto::PurchaseProductInfo* product = ProductOf(lineup, request.productid);
  // The test of product comes first because it also shows that lineup has a value. Refuse doesn't
  // return; the lines below rely on that.
  if (!product || !CanBuy(turn, *lineup)) Refuse(SvErr::PurchaseOutOfScheduleWarn);
  const proto::MonthryPurchaseInfo month = ThisMonth(turn);
  // Negative means that the month of birth is missing, and nothing can be bought until it is set;
  // 0 skips the comparison. The limit itself may be reached: with 4000 spent of 5000, a price of
  // 1000 passes and 1200 doesn't.
  if (month.max_currency < 0 || (month.max_currency > 0 && month.now_currency + product->price > month.max_currency)) {
    Refuse(SvErr::PurchaseOverLimitCurrency);
  }
  const auto user = turn.Find<proto::UserInfo>().value();
  // Bought and free gems have a maximum each. Both are checked before the player pays, as is the
  // monthly limit, because GooglePlayPurchaseProductComplete makes none of these checks once the
  // money is gone. The sums are made in 64 bits, so they can't overflow.
  if (int64_t{user.paypoint_googleplay} + product->product_type_num > turn.Constants().paypoint_max) {
    Refuse(SvErr::PurchaseOverHoldingLimitCurrency);
  }
  if (int64_t{user.paypoint_googleplay_free} + product->free_product_type_num > turn.Constants().paypoint_free_max) {
    Refuse(SvErr::PurchaseOverHoldingLimitFreeCurrency);
  }
  return {Open(turn, request.shop_lineupid, request.productid).id};
}

// It was paid, but the client has lost the transaction.
proto::GooglePlayPurchaseComebackReceiveData GooglePlayPurchaseComeback(
    SocialTurn& turn, const proto::GooglePlayPurchaseComebackSendData& request) {
  engine::StorePurchase purchase;
  if (!engine::FromJson(request.receipt, purchase) || purchase.orderId.empty()) Refuse(SvErr::Generic);
  auto& transactions = turn.player->store.transactions;
  // An order is written into a transaction only when it is completed, so a match here is one that
  // is already done. The client gets its id back, and completing it again is refused.
  auto found = std::ranges::find(transactions, purchase.orderId, &StoreTransaction::orderid);
  if (found != transactions.end()) return {found->id};
  // Next comes a transaction that was begun for the same goods and still has no order. Only if
  // there is none is a new one opened, and then without CanBuy, as the sale may have ended since
  // the payment.
  found = std::ranges::find_if(transactions, [&](const StoreTransaction& open) {
    return !open.is_done && open.orderid.empty() && open.lineupid == request.shop_lineupid &&
           open.productid == request.productid;
  });
  if (found != transactions.end()) return {found->id};
  if (!ProductOf(FindStoreLineup(turn, request.shop_lineupid), request.productid)) {
    Refuse(SvErr::PurchaseOutOfScheduleWarn);
  }
  return {Open(turn, request.shop_lineupid, request.productid).id};
}

proto::GooglePlayPurchaseProductCompleteReceiveData GooglePlayPurchaseProductComplete(
    SocialTurn& turn, const proto::GooglePlayPurchaseProductCompleteSendData& request) {
  const engine::Payments payments = turn.common.content.Read<engine::Payments>("payments");
  engine::StorePurchase purchase;
  // The signature is checked over the receipt's text before that text is parsed, and nothing in it
  // is used unless both succeed.
  if (!engine::IsSignedBy(payments.key, {request.bill.receipt, request.bill.signature}) ||
      !engine::FromJson(request.bill.receipt, purchase) || purchase.orderId.empty()) {
    Refuse(SvErr::PurchaseDepositRefundWarn);
  }
  if (turn.common.state.IsPaidOut(purchase.orderId)) Refuse(SvErr::PurchaseUsedReceipt);
  auto& transactions = turn.player->store.transactions;
  const auto transaction = std::ranges::find(transactions, request.bill.gavrinTransId, &StoreTransaction::id);
  const auto lineup =
      transaction != transactions.end() ? FindStoreLineup(turn, transaction->lineupid) : std::optional<Lineup>();
  // The lineup comes from the transaction, the product from the signed receipt, and the two must
  // belong together. An unknown transaction gives no lineup and so no product, which is why the
  // next condition may look into transaction after testing product.
  const proto::PurchaseProductInfo* product = ProductOf(lineup, purchase.productId);
  if (!product || transaction->is_done || purchase.purchaseState != engine::StorePurchase::Paid) {
    Refuse(SvErr::Generic);
  }
  // From here on the transaction counts as done: GooglePlayPurchaseCancel leaves it alone, and
  // another completion with its id is refused above.
  transaction->orderid = purchase.orderId;
  transaction->is_done = true;
  // Called for its effect, before the sum grows. If the last purchase was in April and this one is
  // in May, April's sum goes now. Without this call, the one after Deliver would clear the new
  // price along with it.
  ThisMonth(turn);
  turn.player->store.spent += product->price; // whatever the client says that it was
  Deliver(turn, *lineup);
  const proto::MonthryPurchaseInfo month = ThisMonth(turn);
  // The lineup is looked up again, so that the reply shows it as it is after the delivery.
  return {{std::max(month.max_currency, 0), month}, {FindStoreLineup(turn, lineup->id).value()}};
}

proto::GooglePlayPurchaseCancelReceiveData GooglePlayPurchaseCancel(
    SocialTurn& turn, const proto::GooglePlayPurchaseCancelSendData& request) {
  // A transaction that is done is kept, as it carries the order. An id that isn't found changes
  // nothing and is no error.
  std::erase_if(turn.player->store.transactions, [&](const StoreTransaction& transaction) {
    return transaction.id == request.gavrinTransId && !transaction.is_done;
  });
  return {};
}

// For gems

proto::BuyPaypointItemReceiveData BuyPaypointItem(SocialTurn& turn, const proto::BuyPaypointItemSendData& request) {
  const auto lineup = FindStoreLineup(turn, request.purchase_shop_lineupid);
  // The order matters: the lineup must exist before its products are looked at, and CanBuy takes
  // its value.
  if (!lineup || lineup->paypoint_product.empty() || !CanBuy(turn, *lineup)) {
    Refuse(SvErr::Generic, "この品物は、いま買えません。");
  }
  const proto::PaypointProductInfo& product = lineup->paypoint_product[0];
  // Where free gems aren't permitted, PayBoughtPoints takes the price from bought ones only. Both
  // numbers given to PayPoints are the lineup's own price.
  if (product.is_permit_free > 0) {
    PayPoints(turn, product.paypoint_num, product.paypoint_num, lineup->name);
  } else {
    PayBoughtPoints(turn, product.paypoint_num, lineup->name);
  }
  Deliver(turn, *lineup);
  return {{FindStoreLineup(turn, lineup->id).value()}};
}

proto::GetPayPointHistoryReceiveData GetPayPointHistory(SocialTurn& turn, const proto::GetPayPointHistorySendData&) {
  const StoreAccount& store = turn.player->store;
  // The number is the length of the longer list: 12 deposits and 30 payments give 30.
  return {store.deposits, store.payments, int32_t(std::max(store.deposits.size(), store.payments.size())),
          Brackets(turn)};
}

const SocialMethods store{answers<GetPurchaseShopLineup>,      answers<PurchaseCheck>,
                          answers<PurchaseLimitSetBirthDate>,  answers<GooglePlayPurchaseStart>,
                          answers<GooglePlayPurchaseComeback>, answers<GooglePlayPurchaseProductComplete>,
                          answers<GooglePlayPurchaseCancel>,   answers<BuyPaypointItem>,
                          answers<GetPayPointHistory>};

} // namespace
} // namespace servers
