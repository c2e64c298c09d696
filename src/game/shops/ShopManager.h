#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "data/tables/ShopTables.h"
#include "engine/base/Callback.h"
#include "engine/text/DateTime.h"
#include "game/items/LimitBreakChoice.h"
#include "game/shops/ShopLineupData.h"
#include "net/social/Refused.h"

namespace proto {
struct EventTopCacheInfo;
struct UserLimitedPointInfo;
} // namespace proto

// The shops for the game's own moneys: which there are, what lies in the one that the player has selected, what is in
// the cart, and the purchases. Its wares are as they were when CreateLineup made their list. Start-up adds the manager
// to the main object.
class ShopManager : public ComponentSingleton<ShopManager> {
 public:
  using Done = engine::Callback<void()>;
  using LineupData = ShopLineupData;

  // The shops, as the server last told them

  std::vector<const ShopRow*> shops;        // all
  std::vector<const ShopRow*> shopTypeList; // those with a tab, in the order of these
  void SendGetShopList(const Done& success, const Refused& warning);
  bool updateOnReturnFlag = false; // the server has refused something: what is sold may have changed
  bool IsUpdateTime() const;       // so has the selected shop, by its hours
  static bool IsOpenShop(int32_t shop_id);
  // Why the player can't go there yet; nothing when they can.
  static std::optional<std::string> FindLock(const ShopRow& shop);

  // The selected one

  void SetupSelectShop(int32_t shop_id);
  const ShopRow* selectShopData = nullptr;
  int32_t selectShopID() const { return selectShopData ? selectShopData->key : 0; }
  ShopType selectShop() const { return selectShopData ? selectShopData->shopType : ShopType::Normal; }
  RewardType selectShopMoneyType() const;
  int32_t selectShopMoneyParam() const { return selectShopData ? selectShopData->needRewardTypeParam : 0; }
  int64_t GetNowMoney() const;
  // Null for a shop whose wares get dearer.
  const proto::ShopInfo* selectShopInfo() const;
  // What another line-up costs; nothing where there is none to be had.
  std::optional<int32_t> updateCost() const;

  // Its wares

  ShopLineup lineupDataList;
  void CreateLineup();
  bool isAllSoldOut() const;
  std::shared_ptr<LineupData> selectLineupData; // the one that the player has touched
  // The steps of its price. Null for wares that always cost the same.
  const proto::ShopQuantityLineupInfo* selectQuantityLineupInfo() const;

  // How the player wants to see the pieces that break limits. Two kinds of shops have that choice, each its own.
  bool HasLimitBreakChoice() const;
  LimitBreakChoice& limitBreakChoice() { return limitBreakChoices_[size_t(selectShop())]; }
  int32_t CountLimitBreak(const LimitBreakChoice& choice) const; // of all wares of the shop

  // So many pieces a card still takes up to its last limit, those not subtracted that the player holds.
  static int32_t GetNeedMaxLimitBreak(int32_t cardId);

  // The cart, where several wares are bought at once, one of each

  ShopLineup cartLineupDataList;
  bool isNotDrawCart() const; // the shop has none
  bool IsInCart(const LineupData& ware) const;
  int64_t cartInMoney() const;
  void CartInOut(const std::shared_ptr<LineupData>& ware); // in only when the money is enough for all
  void AllCartInOut();
  void ClearCart() { cartLineupDataList.clear(); }

  // Purchases. The wares stay as they were until they are listed anew.

  void SendBuyShopLineup(const std::shared_ptr<LineupData>& ware, int32_t num, const Done& success,
                         const Refused& warning);
  void SendBuyShopLineupMultiple(const ShopLineup& wares, const Done& success, const Refused& warning);
  void SendUpdateShop(const Done& success, const Refused& warning); // another line-up
  int32_t buyNum = 0;                                               // of the last ware
  bool buyLimitedShopFlag = false; // in the limited shop, since its wares were last shown

  // The limited shop changes its goods early for points that come back with time.
  static int32_t limitedShopUpdatePoint();
  static int32_t limitedShopUpdateCount();    // how often they suffice
  static int32_t limitedShopUpdateCountMax(); // how often they suffice when they are full
  static int32_t limitedShopUpdateRemain();   // how often more they can still come to suffice today
  static int32_t GetLimitedShopUpdateCount(); // how often it was done today

  // The notice that they suffice once more. The callback hears whether the player follows it, at once where nothing is
  // to be told.
  static void ShowPointNotice(const engine::Callback<void(bool isFollowed)>& cb);
  static bool isHideLimitedShopUpdatePointPopup();
  static void HidePointNotice(); // for good

  // Shops of events

  // To which the shop belongs, as long as its pages are to be seen; null when there is none.
  static std::shared_ptr<proto::EventTopCacheInfo> FindEvent(const ShopRow& shop);
  int32_t GetSelectShopEventId() const; // -1 when it belongs to none
  bool IsSelectShopOver() const;        // with its event
  // The purchase that opens the shop; empty when there is none.
  static std::string GetTargetPurchaseItemName(int32_t shop_id);

  // Called by PlayerDataHooks.
  using Point = std::shared_ptr<proto::UserLimitedPointInfo>;
  void OnUpdateUserLimitedPointInfoList(const Point& old, const Point& point);

  void OnCreated() override;

  COMPONENT(ShopManager, ComponentSingleton<ShopManager>)

 private:
  void CreateShopTypeList();
  const proto::ShopQuantityInfo* selectShopQuantityInfo() const;
  ShopLineup FindWares() const;
  ShopLineup FindLimitBreakPieces() const;
  template <class Request>
  void Buy(const Request& request, int32_t num, const Done& success, const Refused& warning);
  Refused OrRenewed(const Refused& warning); // after it the wares are fetched anew

  std::vector<proto::ShopInfo> shopInfos_;
  std::vector<proto::ShopQuantityInfo> quantityShopInfos_;
  engine::DateTime lastUpdateTime_; // by the game's clock
  ShopLineup allWares_;             // with those that the player doesn't want to see
  std::array<LimitBreakChoice, size_t(ShopType::SizeofShopType)> limitBreakChoices_;
};

inline ShopManager& Shops() {
  return *ShopManager::instance();
}
