#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "engine/base/Callback.h"
#include "engine/base/Hold.h"
#include "engine/tasks/Task.h"
#include "game/shops/PurchaseError.h"
#include "game/shops/PurchaseLineup.h"
#include "net/social/Refused.h"
#include "records/data/Shops.h"

struct Goods;
class Page;
namespace proto {
struct GetPurchaseShopLineupReceiveData;
struct PurchaseCheckReceiveData;
} // namespace proto

// The shop for real money: what it sells, how much the player may still spend this month, and each purchase. The pages
// of the shop set the device's store up with what they sell, and end it when they close. Start-up adds it to the main
// object.
class PurchaseShopManager : public ComponentSingleton<PurchaseShopManager> {
 public:
  using Done = engine::Callback<void()>;
  using LineupData = PurchaseLineup;
  using Lineup = std::shared_ptr<LineupData>;
  using Bought = engine::Callback<void(const std::string& item_name, bool is_deferred)>;
  using NotBought = engine::Callback<void(PurchaseError err)>;

  // What is sold, the first one to be seen first.
  std::vector<Lineup> purchaseItemList; // for real money
  std::vector<Lineup> paypointItemList; // for the points that real money buys
  Lineup quorinCityPassData;            // null without one
  std::vector<Lineup> normalPassItemList;
  std::vector<Lineup> limitedPassItemList;
  bool isRequestUpdateLineup = false; // the server has changed them
  Lineup GetLineupData(int32_t lineupId) const;
  static bool IsQuorinCityPassData(const LineupData& lineupData);
  // True when one of them has run out.
  bool UpdateRemainTime(double elapsed_time);
  static std::string RemainText(engine::TimeSpan remain);

  // Both set the store up, and call back once it is ready or refuses to be.
  void SendGetLineup(const Done& cb, const Refused& cb_warning);
  void Initialize(const Done& cb, const proto::GetPurchaseShopLineupReceiveData& data);
  void Initialize(const Done& cb, const proto::PurchaseShopLineupOneInfo& lineup_info); // for a single offer
  engine::Task<> Terminate();                                                           // of the store

  // One of the two is called, whatever comes of it.
  void SendBuy(const Lineup& lineupData, const Bought& recv_success_cb, const NotBought& recv_warning_cb);

  // A page that waits for the shop counts how long.
  float checkBusyTimeCount = 0;
  void InitCheckBusyTime(bool flag);
  bool isCheckBusyTimeout() const;

  // What the player may spend. Who hasn't told when they were born buys nothing.
  std::optional<proto::MonthryPurchaseInfo> monthryInfo; // none before the first check
  int16_t birthYear = 0;
  int8_t birthMonth = 0;
  std::vector<cache::CesaLimitCache> cesaLimits; // by age, the youngest first
  bool isAgeVerified() const { return monthryInfo && monthryInfo->max_currency >= 0; }
  void SetCesaLimits(const std::vector<cache::CesaLimitCache>& limits) { cesaLimits = limits; }
  // Before the shop opens.
  void SendCheck(const Done& success, const Refused& warning);
  void SendCheckQuietly(); // ahead: whoever buys asks again
  void SendSetBirthDate(int16_t year, int8_t month, const Done& cb, const Refused& cb_err);
  // Who was born in this month counts as a year older from the next one on.
  static int32_t AgeOf(int32_t year, int32_t month);
  // The event that leads to what speaks against it; empty when the player may buy that.
  std::string CheckBuy(const LineupData* lineupData) const;
  std::string CheckBuy(const proto::PurchaseProductInfo& product) const;
  static std::string CheckBuy(const proto::PaypointProductInfo& product);

  // Opens the shop once the server has been asked; before the first time the player tells their age. A refusal is told,
  // but for maintenance: the caller knows where that leads.
  void OpenPurchaseShop(const Done& cb, const engine::Callback<void(int64_t error_code)>& cb_warning);

  // What is told of a purchase. A page is needed where the player may go on to a web page.
  void CommonBuySuccessCallback(const std::string& item_name, bool is_deferred);
  void CommonBuyPendingSuccessCallback(const std::string& item_name) { CommonBuySuccessCallback(item_name, false); }
  void CommonBuySuccessPopupCallback(const std::string& message);
  void CommonBuyWarningCallback(Page* page, PurchaseError err);

  COMPONENT(PurchaseShopManager, ComponentSingleton<PurchaseShopManager>)

 private:
  using Lineups = std::vector<proto::PurchaseShopLineupOneInfo>;

  void TakeCheck(const proto::PurchaseCheckReceiveData& reply);
  std::array<std::vector<Lineup>*, 4> Lists();
  std::vector<Lineup>* PlaceOf(const LineupData& lineup);
  void ClearLineups();
  void RemoveProductForSoldOut();
  void RemoveProductForMaxMonthry();
  void SortLineups();
  void SetUpStore(const std::vector<Goods>& goods, const Done& cb);
  void DoSendBuy(const LineupData& lineupData,
                 const engine::Callback<void(const Lineups& lineup_info, bool is_deferred)>& recv_success_cb,
                 const NotBought& recv_warning_cb);
  void SendCommon(LineupData& data, const Lineups& receiveData, bool is_deferred);

  engine::Hold waitSign_; // the store gives none of its own until it asks the player
};
