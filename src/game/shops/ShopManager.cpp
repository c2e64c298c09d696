/*
 * Keeps the server's two lists of shops, one of line-ups and one of wares sold by quantity, and
 * sends the purchases made in them. A shop is selected first; its id then decides which list
 * answers, what money counts and which request a purchase becomes. Each successful reply is stored
 * and the cart emptied where it could be stale, before the caller's callback runs, so that the
 * callback sees the new state. Wares are known by their index in the server's list, which ties the
 * cart to the line-up it was filled from.
 */
#include "game/shops/ShopManager.h"

#include <algorithm>
#include <limits>
#include <numeric>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerDataHooks.h"
#include "data/player/ServerConstants.h"
#include "data/player/UserAccount.h"
#include "data/tables/OpenConditionText.h"
#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "data/time/SvTime.h"
#include "game/rewards/RewardManager.h"
#include "game/session/GameManager.h"
#include "game/shops/ShopUtility.h"
#include "game/story/StoryManager.h"
#include "game/tutorials/TutorialManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Shops.h"
#include "records/player/Events.h"
#include "records/player/Items.h"
#include "records/player/ServerConst.h"

namespace {

// Null when the shop isn't in this list. The pointer leads into the vector, so it mustn't be kept
// over a later SendGetShopList, whose reply assigns the list anew.
template <class Shop>
const Shop* Find(const std::vector<Shop>& shops, int32_t shop_id) {
  const auto shop = std::ranges::find(shops, shop_id, &Shop::shopid);
  return shop != shops.end() ? &*shop : nullptr;
}

// A reply about one shop takes the place of what was known of it.
template <class Shop>
void Replace(std::vector<Shop>& shops, const Shop& shop) {
  // A shop that isn't in the list yet is not added; the next full list brings it.
  const auto old = std::ranges::find(shops, shop.shopid, &Shop::shopid);
  if (old != shops.end()) *old = shop;
}

} // namespace

void ShopManager::OnCreated() {
  PlayerDataHooks::Enter<ShopManager>(this);
  ComponentSingleton::OnCreated();
}

// The shops

void ShopManager::SendGetShopList(const Done& success, const Refused& warning) {
  const engine::DateTime sent = SvTime::NowLocal(); // new wares may come while the reply is on its way
  SocialsvProtoGen::Send(proto::GetShopListSendData(),
                         {this,
                          [this, success, sent](const std::shared_ptr<proto::GetShopListReceiveData>& reply) {
                            shopInfos_ = reply->shop_info_list;
                            quantityShopInfos_ = reply->quantity_shop_info_list;
                            lastUpdateTime_ = sent;
                            updateOnReturnFlag = false;
                            // Needs both lists in place, and comes before success, which may
                            // already read the tabs.
                            CreateShopTypeList();
                            success();
                          }},
                         warning);
}

// Ids without a row in the tables are left out. The rest are sorted by tab and, within a tab, by
// key; erasing keeps that order, so shopTypeList is shops without those that have no tab.
void ShopManager::CreateShopTypeList() {
  shops.clear();
  const auto add = [this](int32_t shop_id) {
    if (const auto shop = ShopContainer::Find(shop_id)) shops.push_back(shop);
  };
  for (const proto::ShopInfo& shop : shopInfos_) add(shop.shopid);
  for (const proto::ShopQuantityInfo& shop : quantityShopInfos_) add(shop.shopid);
  const auto tab = [](const ShopRow* shop) { return ShopUtility::ConvShopType2SHOPTYPE(*shop); };
  std::ranges::sort(shops, {}, [tab](const ShopRow* shop) { return std::pair(tab(shop), shop->key); });
  shopTypeList = shops;
  std::erase_if(shopTypeList, [tab](const ShopRow* shop) { return tab(shop) == SHOP_TYPE::None; });
}

// Looks for the latest time that each hour struck and asks whether the list is older. With hour 5,
// at 06:00 a list from 03:00 is due, as 05:00 lies between them. At 04:00 it isn't, since 05:00
// last struck yesterday. The first hour counts for all shops, the other two for the normal one.
bool ShopManager::IsUpdateTime() const {
  const auto* constants = ServerConstants();
  if (!constants) return false;
  const engine::DateTime now = SvTime::NowLocal();
  const auto isDue = [&](int32_t hour) {
    engine::DateTime last = now.Date() + std::chrono::hours(hour);
    if (last > now) last = last - std::chrono::days(1); // the shop may lie open over midnight
    return lastUpdateTime_ < last;
  };
  if (isDue(constants->shop_lineup_normal_update_time1)) return true;
  return selectShop() == ShopType::Normal &&
         (isDue(constants->shop_lineup_normal_update_time2) || isDue(constants->shop_lineup_normal_update_time3));
}

// A shop that the player's data has no record of counts as closed.
bool ShopManager::IsOpenShop(int32_t shop_id) {
  const auto shop = DiffResultDataManagerGen::Current().user_shop().Find(shop_id);
  return shop && shop->state == ShopState::Open;
}

// The first reason found is the one told. The checks before IsOpenShop can lock even a shop whose
// state is open, so their place ahead of it matters.
std::optional<std::string> ShopManager::FindLock(const ShopRow& shop) {
  const TutorialType tutorial = ShopUtility::GetTutorialType(shop.shopType);
  if (shop.isPurchase == 1 && !StoryManager::IsOpenPurchaseEventShop()) return Words("purchase_event_shop_lock", 1);
  if (shop.shopType == ShopType::Guild && GameManager::isCBT()) return Words("attention_cbt_lock_content", 21);
  if (TutorialManager::IsContentLock(tutorial)) return TutorialManager::GetContentLockMessage(tutorial);
  if (IsOpenShop(shop.key)) return std::nullopt;
  return OpenConditionTextContainerEx::GetText(OpenConditionTextContainer::instance(), OpenConditionTextType::Shop,
                                               shop.key);
}

// The old wares and cart must go, as their indexes belong to the list of the shop selected before.
// lineupDataList stays empty until CreateLineup fills it. An id without a row leaves
// selectShopData null, and the getters then fall back to id 0, the normal shop and plain money.
void ShopManager::SetupSelectShop(int32_t shop_id) {
  selectShopData = ShopContainer::Find(shop_id);
  lineupDataList.clear();
  allWares_.clear();
  ClearCart();
}

RewardType ShopManager::selectShopMoneyType() const {
  return selectShopData ? selectShopData->needRewardType : RewardType::Money;
}

int64_t ShopManager::GetNowMoney() const {
  return UserAccount::instance()->GetMoney(selectShopMoneyType(), selectShopMoneyParam());
}

const proto::ShopInfo* ShopManager::selectShopInfo() const {
  return Find(shopInfos_, selectShopID());
}

const proto::ShopQuantityInfo* ShopManager::selectShopQuantityInfo() const {
  return Find(quantityShopInfos_, selectShopID());
}

// A cost of 0 is still a cost and allows another line-up; a negative one means that there is none.
std::optional<int32_t> ShopManager::updateCost() const {
  const auto* shop = selectShopInfo();
  return shop && shop->update_cost >= 0 ? std::optional(shop->update_cost) : std::nullopt;
}

// The cart

bool ShopManager::isNotDrawCart() const {
  return selectShop() != ShopType::Normal && selectShop() != ShopType::Limited;
}

// Compares indexes and not pointers, so a ware is still found after its list was made anew with
// other objects.
bool ShopManager::IsInCart(const LineupData& ware) const {
  return std::ranges::any_of(cartLineupDataList, [&](const auto& other) { return other->index == ware.index; });
}

int64_t ShopManager::cartInMoney() const {
  return std::accumulate(cartLineupDataList.begin(), cartLineupDataList.end(), int64_t{0},
                         [](int64_t sum, const auto& ware) { return sum + ware->info.need_price; });
}

void ShopManager::CartInOut(const std::shared_ptr<LineupData>& ware) {
  const auto isSame = [&](const auto& other) { return other->index == ware->index; };
  if (std::erase_if(cartLineupDataList, isSame) > 0 || isNotDrawCart()) return;
  constexpr int64_t told = std::numeric_limits<int32_t>::max(); // the server is told the sum in 32 bits
  // What the cart already costs is taken off first: with 1000 in hand and 700 in the cart, a ware
  // for 400 stays out, as 300 is left.
  if (ware->CanBuy(std::min(GetNowMoney(), told) - cartInMoney())) cartLineupDataList.push_back(ware);
}

// Goes through the shelf in order and passes over what no longer fits: with 500 and prices of 300,
// 400 and 200, the first and third go in. When the cart holds anything at all, it is emptied
// instead.
void ShopManager::AllCartInOut() {
  if (!cartLineupDataList.empty()) return ClearCart();
  for (const auto& ware : lineupDataList) CartInOut(ware);
}

// Purchases

Refused ShopManager::OrRenewed(const Refused& warning) {
  // The flag is set before the warning is passed on, so whoever handles it can already see that
  // the shops need fetching. It is set for any refusal, whatever its code.
  return {this, [this, warning](int64_t code, const std::string& text) {
            updateOnReturnFlag = true;
            warning(code, text);
          }};
}

// The way that all purchases take, whatever their request. The reply's type decides at compile
// time which list is renewed; one with neither field leaves both as they are. Since success runs
// last, it finds buyNum, the flags and the shop's data up to date.
template <class Request>
void ShopManager::Buy(const Request& request, int32_t num, const Done& success, const Refused& warning) {
  SocialsvProtoGen::Send(request,
                         {this,
                          [this, num, success](const std::shared_ptr<typename Request::Reply>& reply) {
                            buyNum = num;
                            ClearCart(); // whatever of it was bought
                            buyLimitedShopFlag = selectShop() == ShopType::Limited;
                            updateOnReturnFlag = false;
                            RewardManager::ResetSendPresentBoxFlag(); // the shop's dialogs tell it themselves
                            if constexpr (requires { reply->shop_info; }) Replace(shopInfos_, reply->shop_info);
                            if constexpr (requires { reply->quantity_shop_info; }) {
                              Replace(quantityShopInfos_, reply->quantity_shop_info);
                            }
                            success();
                          }},
                         warning);
}

// Each kind of shop names its ware differently: by card for limit breaks, by index and update_idx
// for a line-up, by lineupid for a quantity shop. The limit break shop has to be asked about
// first, as it returns before either list is searched.
void ShopManager::SendBuyShopLineup(const std::shared_ptr<LineupData>& ware, int32_t num, const Done& success,
                                    const Refused& warning) {
  // Multiplied in 32 bits, so num has to stay within MostAtOnce, which keeps the product below
  // that bound.
  const int32_t price = ware->info.need_price * num;
  if (selectShop() == ShopType::LimitBreak) {
    return Buy(proto::BuyShopLineupLimitBreakSendData{selectShopID(), ware->cardID(), num, price}, num, success,
               warning);
  }
  if (const auto* shop = selectShopInfo()) {
    return Buy(proto::BuyShopLineupsSendData{shop->shopid, shop->update_idx, {ware->index}, {num}, price}, num, success,
               OrRenewed(warning));
  }
  const auto* shop = selectShopQuantityInfo();
  // Nothing is sent and neither callback runs here. A negative index turns into a huge size_t and
  // is caught by the same comparison.
  if (!shop || size_t(ware->index) >= shop->lineups.size()) return;
  Buy(proto::BuyShopLineupQuantitySendData{shop->lineups[size_t(ware->index)].lineupid, num, price}, num, success,
      warning);
}

// The two lists run in parallel, one entry per ware, each bought once. The total fits 32 bits for
// wares that came through CartInOut, which caps their sum.
void ShopManager::SendBuyShopLineupMultiple(const ShopLineup& wares, const Done& success, const Refused& warning) {
  const auto* shop = selectShopInfo();
  if (!shop) return;
  proto::BuyShopLineupsSendData request{.shopid = shop->shopid, .update_idx = shop->update_idx};
  for (const auto& ware : wares) {
    request.lineup_idxs.push_back(ware->index);
    request.buy_nums.push_back(1);
    request.total_price += ware->info.need_price;
  }
  Buy(request, 1, success, OrRenewed(warning));
}

// Returns without a callback where updateCost gives nothing. On success the cart is emptied,
// because its indexes would point at places in the old line-up.
void ShopManager::SendUpdateShop(const Done& success, const Refused& warning) {
  const auto cost = updateCost();
  if (!cost) return;
  SocialsvProtoGen::Send(proto::UpdateShopSendData{selectShopID(), *cost},
                         {this,
                          [this, success](const std::shared_ptr<proto::UpdateShopReceiveData>& reply) {
                            ClearCart();
                            updateOnReturnFlag = false;
                            Replace(shopInfos_, reply->shop_info);
                            success();
                          }},
                         warning);
}

// Shops of events

std::shared_ptr<proto::EventTopCacheInfo> ShopManager::FindEvent(const ShopRow& shop) {
  // For these shops needRewardTypeParam is the key of the event. ShopType::Event needs carnivals
  // in it, the other event shops need point shops; without them the event is treated as absent.
  const auto& player = DiffResultDataManagerGen::Current();
  if (!ShopUtility::IsEventShop(shop.shopType)) return nullptr;
  const auto event = player.event_top_cache().Find(shop.needRewardTypeParam);
  const bool hasShop =
      event && (shop.shopType == ShopType::Event ? !event->event_carnivals.empty() : !event->event_point_shops.empty());
  return hasShop ? event : nullptr;
}

int32_t ShopManager::GetSelectShopEventId() const {
  const auto event = selectShopData ? FindEvent(*selectShopData) : nullptr;
  return event ? event->event_topid : -1;
}

// An event that FindEvent no longer finds counts as over, just as one whose schedule has run out.
// Shops without an event are never over.
bool ShopManager::IsSelectShopOver() const {
  if (!selectShopData || !ShopUtility::IsEventShop(selectShopData->shopType)) return false;
  const auto event = FindEvent(*selectShopData);
  return !event || !ScheduleSimpleEx::Available(event->schedule);
}

// Takes the first purchase, in table order, that has among its effects a ShopLineup one aimed at
// this shop. Purchases without an effect group are passed over.
std::string ShopManager::GetTargetPurchaseItemName(int32_t shop_id) {
  const auto purchases = PurchaseItemContainer::instance();
  const auto effects = PurchaseItemEffectGroupContainer::instance();
  if (!purchases || !effects) return "";
  for (const PurchaseItemRow& purchase : purchases->items) {
    const auto group = effects->Get(purchase.key);
    if (group && std::ranges::any_of(group->container.items, [&](const PurchaseItemEffect& effect) {
          return effect.type == PurchaseItemEffectType::ShopLineup && effect.type_targetid == shop_id;
        })) {
      return purchase.name;
    }
  }
  return "";
}
