// How much of real money the player may spend in a month, by their age.
#include <algorithm>

#include "data/player/UserAccount.h"
#include "data/time/SvTime.h"
#include "engine/text/Numbers.h"
#include "game/session/GameManager.h"
#include "game/shops/PurchaseShopManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/ConstGen.h"
#include "records/SvErr.h"
#include "records/methods/Shops.h"
#include "ui/navigation/PageManager.h"

// The reply is taken in before success runs, so the callback already sees the new limits and birth
// date.
void PurchaseShopManager::SendCheck(const Done& success, const Refused& warning) {
  SocialsvProtoGen::Send(proto::PurchaseCheckSendData(),
                         {this,
                          [this, success](const auto& reply) {
                            TakeCheck(*reply);
                            success();
                          }},
                         warning);
}

void PurchaseShopManager::SendCheckQuietly() {
  SocialsvProtoGen::SendQuietly(proto::PurchaseCheckSendData(),
                                {this, [this](const auto& reply) { TakeCheck(*reply); }});
}

void PurchaseShopManager::TakeCheck(const proto::PurchaseCheckReceiveData& reply) {
  monthryInfo = reply.monthry_purchase;
  const std::string_view date = reply.birth_year_month;
  const size_t dash = date.find('-');
  // Takes exactly one dash: "1990-5" gives 1990 and 5, while an empty text or one with two dashes
  // leaves the earlier values. A part that isn't a number becomes 0.
  if (dash != date.npos && date.find('-', dash + 1) == date.npos) {
    birthYear = int16_t(engine::ParseInt(date.substr(0, dash)).value_or(0));
    birthMonth = int8_t(engine::ParseInt(date.substr(dash + 1)).value_or(0));
  }
  // An empty list keeps the limits known so far.
  if (!reply.cesalimits.empty()) cesaLimits = reply.cesalimits;
}

void PurchaseShopManager::SendSetBirthDate(int16_t year, int8_t month, const Done& cb, const Refused& cb_err) {
  SocialsvProtoGen::Send(
      proto::PurchaseLimitSetBirthDateSendData{year, month},
      {this,
       [this, year, month, cb](const std::shared_ptr<proto::PurchaseLimitSetBirthDateReceiveData>& reply) {
         monthryInfo = reply->monthry_purchase;
         // Kept only once the server has accepted them; a refusal leaves the old date.
         birthYear = year;
         birthMonth = month;
         cb();
       }},
      cb_err);
}

int32_t PurchaseShopManager::AgeOf(int32_t year, int32_t month) {
  const engine::DateTime now = SvTime::Now();
  // The day of birth isn't known, so the birth month still counts as before the birthday. In month
  // 6 of 2020, someone born in month 6 of 2002 gets 2020 - 2002 - 1 = 17, and someone born in
  // month 5 gets 18.
  return now.Year() - year - (month >= now.Month() ? 1 : 0);
}

// Answers an empty string when the purchase may go on, otherwise the name of the event to raise;
// the other two overloads do the same.
std::string PurchaseShopManager::CheckBuy(const proto::PurchaseProductInfo& product) const {
  if (!isAgeVerified()) return "ToBuyError";
  // Summed in 64 bits so that it can't overflow. A most of 0 means no limit; with 5000 allowed and
  // 4500 spent, a price of 500 still passes and 501 doesn't.
  const int64_t most = monthryInfo->max_currency, total = int64_t{monthryInfo->now_currency} + product.price;
  return most == 0 || total <= most ? "" : "ToBuyError";
}

std::string PurchaseShopManager::CheckBuy(const proto::PaypointProductInfo& product) {
  const auto user = UserAccount::instance();
  const bool isFreeToo = product.is_permit_free > 0;
  // Free points count only where the product permits them. With 30 charged and 50 free, a price of
  // 60 passes if they are permitted (80), and fails if not (30).
  const int64_t points = user->chargesPaypoint() + (isFreeToo ? user->freePaypoint() : 0);
  if (points >= product.paypoint_num) return "";
  return isFreeToo ? "ToPayFreeBuyError" : "ToPayBuyError";
}

std::string PurchaseShopManager::CheckBuy(const LineupData* lineupData) const {
  // The age is asked for goods paid in points as well, not just for real money.
  if (!lineupData || !isAgeVerified()) return "ToBuyError";
  if (lineupData->isPurchaseType()) return CheckBuy(lineupData->info.purchase_product[0]);
  return lineupData->info.paypoint_product.empty() ? "ToPayBuyError" : CheckBuy(lineupData->info.paypoint_product[0]);
}

// What would pass the month's limit isn't even shown.
void PurchaseShopManager::RemoveProductForMaxMonthry() {
  int64_t total = 0, most = 0;
  if (monthryInfo) {
    total = monthryInfo->now_currency;
    // Until the server has told the month's sums the age stands in for them, with nothing counted
    // as spent: up to 15 the first limit, 16 and 17 the second, and from 18 on most stays 0, which
    // removes nothing.
    most = monthryInfo->max_currency;
  } else if (const int32_t age = AgeOf(birthYear, birthMonth); age < 18) {
    most = age < 16 ? ConstGen::PurchaseLimitCurrencyAge15 : ConstGen::PurchaseLimitCurrencyAge17;
  }
  if (most == 0) return;
  std::erase_if(purchaseItemList, [&](const Lineup& lineup) { return lineup->GetPrice() + total > most; });
}

void PurchaseShopManager::OpenPurchaseShop(const Done& cb,
                                           const engine::Callback<void(int64_t error_code)>& cb_warning) {
  const engine::Hold blocker = PageManager::instance()->HoldBlocker(); // until the server has answered
  // Both callbacks hold a copy of the blocker, which keeps it up after this method has returned.
  const auto open = [this, cb, blocker] {
    // With the home return open the header stays as it is, but the caller is still answered.
    if (!GameManager::instance()->isHomeReturnOpen()) {
      PageManager::instance()->headerContext->Change(isAgeVerified() ? "PurchaseShopTop"
                                                                     : "PurchaseShopAgeVerification");
    }
    cb();
  };
  const auto warn = [cb_warning, blocker](int64_t error_code, const std::string& text) {
    // Maintenance of the content gets no message here; the caller learns of it by the code.
    if (SvErr(error_code) != SvErr::MaintenanceContentWarn) PageManager::instance()->OpenSystemMessage(text);
    cb_warning(error_code);
  };
  SendCheck({this, open}, {this, warn});
}
