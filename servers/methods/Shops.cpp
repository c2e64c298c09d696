// The shops for the game's own moneys. What the player pays is reckoned here; the client only says what it showed.
#include "records/methods/Shops.h"

#include <set>

#include "data/player/UserAccount.h"
#include "data/tables/CardTables.h"
#include "data/tables/LimitBreakPieces.h"
#include "game/shops/ShopUtility.h"
#include "records/player/Cards.h"
#include "records/player/Items.h"
#include "records/player/ServerConst.h"
#include "servers/rules/Goods.h"
#include "servers/rules/Missions.h"
#include "servers/rules/Passes.h"
#include "servers/rules/Points.h"
#include "servers/rules/Shelves.h"

namespace servers {
namespace {

using cache::RewardSimple;

proto::ShopQuantityInfo QuantityInfoOf(SocialTurn& turn, const ShopRow& shop) {
  return {.shopid = shop.key, .lineups = WaresOn(turn, shop, ShelfOf(turn, shop)), .reset_time = {}};
}

proto::ShopInfo InfoOf(SocialTurn& turn, const ShopRow& shop) {
  const ShopShelf shelf = ShelfOf(turn, shop);
  proto::ShopInfo info{
      .shopid = shop.key, .update_cost = UpdateCost(turn, shop), .update_idx = shelf.update_idx, .deals = {{}}};
  if (const auto schedule = ScheduleOf(turn, shop)) info.schedule = {*schedule};
  for (const Ware& ware : WaresOn(turn, shop, shelf)) {
    const proto::ShopQuantityLineupDealInfo& deal = ware.deals[0];
    info.deals[0].deals.push_back({.id = int64_t(info.deals[0].deals.size()), // the game sorts by it
                                   .reward = deal.reward,
                                   .need_price = deal.need_price,
                                   .buy_count_max = deal.buy_count_max,
                                   .remain_buy_count = std::max(deal.buy_count_max - ware.buy_total, 0)});
  }
  return info;
}

proto::GetShopListReceiveData GetShopList(SocialTurn& turn, const proto::GetShopListSendData&) {
  proto::GetShopListReceiveData reply;
  for (const ShopRow* shop : Shops(turn)) {
    // One that came after the player had begun.
    if (!turn.Find<proto::UserShopInfo>(shop->key)) turn.Put(proto::UserShopInfo{shop->key, ShopState::Open});
    if (ShopUtility::IsQuantityShop(shop->shopType)) {
      reply.quantity_shop_info_list.push_back(QuantityInfoOf(turn, *shop));
    } else {
      reply.shop_info_list.push_back(InfoOf(turn, *shop));
    }
  }
  return reply;
}

// Some stalls let in only those who have bought an invitation.
bool IsInvited(const SocialTurn& turn, const ShopRow& shop) {
  const auto invitations = PassEffects(turn, PurchaseItemEffectType::ShopLineup);
  return shop.isPurchase != 1 || std::ranges::count(invitations, shop.key, &PassEffect::target) > 0;
}

// Where the player wants to buy something now.
const ShopRow& EnterShop(const SocialTurn& turn, int32_t shopid) {
  const std::vector<const ShopRow*> shops = Shops(turn);
  const auto shop = std::ranges::find(shops, shopid, &ShopRow::key);
  if (shop == shops.end()) Refuse(SvErr::UserShopLineupScheduleEndWarn);
  const auto own = turn.Find<proto::UserShopInfo>(shopid);
  const bool isOpen = own && own->state == ShopState::Open && IsInvited(turn, **shop);
  if (!isOpen) Refuse(SvErr::Generic, "この店はまだ開いていません。");
  if (IsRenewed(turn, **shop)) Refuse(SvErr::UserShopUpdateTimeWarn);
  return **shop;
}

void CheckPrice(int64_t price, int32_t shown) {
  if (price != shown) Refuse(SvErr::Generic, "値段が変わりました。");
}

// Counts and gives it, and answers what it costs. Nobody buys at two prices at once.
int64_t Take(SocialTurn& turn, ShopShelf& shelf, const Ware& ware, int32_t num) {
  const proto::ShopQuantityLineupDealInfo& step = *ShopUtility::NowQuantityLineupDealInfo(ware);
  const bool isLeft = step.buy_count_max == 0 || num <= step.buy_count_max - ware.buy_total;
  const int64_t given = int64_t{step.reward.num} * num;
  if (num < 1 || !isLeft || given > INT32_MAX) Refuse(SvErr::Generic, "その数は買えません。");
  RewardSimple reward = step.reward;
  if (reward.type == RewardType::Stamp && turn.Find<proto::UserStampInfo>(reward.id)) {
    Refuse(SvErr::Generic, "そのスタンプは、もう持っています。");
  }
  reward.num = int32_t(given);
  GiveOrSend(turn, reward, PresentBoxReason::InventoryOver);
  auto bought = std::ranges::find(shelf.bought, ware.lineupid, &ShopShelf::Purchase::wareid);
  if (bought == shelf.bought.end()) bought = shelf.bought.insert(bought, {ware.lineupid, 0});
  bought->count += num;
  Count(turn, RecordCountType::ShopBuy);
  return int64_t{step.need_price} * num;
}

void Pay(SocialTurn& turn, const ShopRow& shop, int64_t price, int32_t shown) {
  CheckPrice(price, shown);
  Spend(turn, {{.type = shop.needRewardType, .num = shown, .param1 = shop.needRewardTypeParam}});
}

// One ware, or all in the cart.
proto::BuyShopLineupsReceiveData BuyShopLineups(SocialTurn& turn, const proto::BuyShopLineupsSendData& request) {
  const ShopRow& shop = EnterShop(turn, request.shopid);
  ShopShelf shelf = ShelfOf(turn, shop);
  if (request.update_idx != shelf.update_idx) Refuse(SvErr::UserShopUpdatedWarn);
  const std::vector<Ware> wares = WaresOn(turn, shop, shelf);
  const std::set<int32_t> places(request.lineup_idxs.begin(), request.lineup_idxs.end());
  const bool isWhole = !places.empty() && places.size() == request.lineup_idxs.size() &&
                       request.buy_nums.size() == places.size() && *places.begin() >= 0 &&
                       size_t(*places.rbegin()) < wares.size() && !ShopUtility::IsQuantityShop(shop.shopType);
  if (!isWhole) throw ProtocolError("these aren't wares of the shop, each with a number");
  int64_t price = 0;
  for (size_t i = 0; i < request.lineup_idxs.size(); i++) {
    price += Take(turn, shelf, wares[size_t(request.lineup_idxs[i])], request.buy_nums[i]);
  }
  Pay(turn, shop, price, request.total_price);
  Keep(turn, shelf);
  return {InfoOf(turn, shop)};
}

proto::BuyShopLineupQuantityReceiveData BuyShopLineupQuantity(SocialTurn& turn,
                                                              const proto::BuyShopLineupQuantitySendData& request) {
  const ShopRow& shop = EnterShop(turn, ShopOf(request.lineupid));
  ShopShelf shelf = ShelfOf(turn, shop);
  const std::vector<Ware> wares = WaresOn(turn, shop, shelf);
  const auto ware = std::ranges::find(wares, request.lineupid, &Ware::lineupid);
  if (ware == wares.end() || !ShopUtility::IsQuantityShop(shop.shopType)) throw ProtocolError("there is no such ware");
  Pay(turn, shop, Take(turn, shelf, *ware, request.buy_num), request.total_price);
  Keep(turn, shelf);
  return {QuantityInfoOf(turn, shop)};
}

// Another line-up: for points that come back in the shop that opens for them, for its money in others.
proto::UpdateShopReceiveData UpdateShop(SocialTurn& turn, const proto::UpdateShopSendData& request) {
  const ShopRow& shop = EnterShop(turn, request.shopid);
  const int32_t cost = UpdateCost(turn, shop);
  if (cost < 0) Refuse(SvErr::Generic, "この店の品ぞろえは変えられません。");
  CheckPrice(cost, request.cost);
  auto updates = turn.Find<proto::UserShopNormalLineupsInfo>(shop.key).value_or(
      proto::UserShopNormalLineupsInfo{.shopid = shop.key});
  if (shop.shopType == ShopType::Limited) {
    if (updates.update_count >= turn.Constants().shop_limited_shop_open_max) {
      Refuse(SvErr::Generic, "今日はもう入れかえられません。");
    }
    AddPoint(turn, LimitedPointType::LimitedShopUpdate, 0, -cost);
  } else {
    Pay(turn, shop, cost, request.cost);
  }
  updates.update_count++;
  updates.update_time = uint32_t(turn.Now());
  turn.Put(updates);
  FillAnew(turn, shop);
  return {InfoOf(turn, shop)};
}

// Pieces for a card of the player's, as many as it still needs and at one price.
template <class Cards, class Info>
void BuyPieces(SocialTurn& turn, Info card, const proto::BuyShopLineupLimitBreakSendData& request) {
  const auto row = turn.Table<Cards>().Get(request.cardid);
  const int32_t pieces = turn.Constants().item_card_limit_break_itemid;
  const auto step = LimitBreakPieces::PriceAfter(turn.Constants(), card.card_limit_break_buy_total);
  const int64_t needed = LimitBreakPieces::Needed(turn.Table<CardLimitBreakCostContainer>(), row->rarity,
                                                  card.card_grow_limit_break_count) -
                         Held(turn, RewardType::Item, pieces, request.cardid);
  const bool isSold = row->obtain != CardObtainType::ShopLimited;
  if (!isSold || request.num < 1 || request.num > std::min<int64_t>(needed, step.left)) {
    Refuse(SvErr::Generic, "その数は交換できません。");
  }
  CheckPrice(int64_t{step.price} * request.num, request.total_price);
  Spend(turn, {{.type = UserAccount::GetMoneyLimitBreakPieceTypeByCardID(request.cardid), .num = request.total_price}});
  card.card_limit_break_buy_total += request.num;
  turn.Put(card);
  RewardSimple reward{.type = RewardType::Item, .id = pieces, .num = request.num, .param1 = request.cardid};
  GiveOrSend(turn, reward, PresentBoxReason::InventoryOver);
  Count(turn, RecordCountType::ShopBuy);
}

proto::BuyShopLineupLimitBreakReceiveData BuyShopLineupLimitBreak(
    SocialTurn& turn, const proto::BuyShopLineupLimitBreakSendData& request) {
  if (EnterShop(turn, request.shopid).shopType != ShopType::LimitBreak) {
    throw ProtocolError("this shop has no pieces for cards");
  }
  const auto& battle = turn.All<proto::UserBattleCardInfo>();
  const auto& assist = turn.All<proto::UserAssistCardInfo>();
  if (const auto card = std::ranges::find(battle, request.cardid, &proto::UserBattleCardInfo::battle_cardid);
      card != battle.end()) {
    BuyPieces<BattleCardContainer>(turn, *card, request);
  } else if (const auto other = std::ranges::find(assist, request.cardid, &proto::UserAssistCardInfo::assist_cardid);
             other != assist.end()) {
    BuyPieces<AssistCardContainer>(turn, *other, request);
  } else {
    Refuse(SvErr::Generic, "そのカードは持っていません。");
  }
  return {};
}

const SocialMethods shops{answers<GetShopList>, answers<BuyShopLineups>, answers<BuyShopLineupQuantity>,
                          answers<UpdateShop>, answers<BuyShopLineupLimitBreak>};

} // namespace
} // namespace servers
