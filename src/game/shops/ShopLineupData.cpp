/*
 * Makes a ware out of one deal of the server's list and works out how many of it the player may
 * buy. Of counts what the player holds at that moment, and the limits and warnings later reckon
 * with that count, while the money is asked for anew at each call. MostAtOnce narrows MostWanted
 * by the price.
 */
#include "game/shops/ShopLineupData.h"

#include <algorithm>
#include <limits>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/UserAccount.h"
#include "data/tables/TextTables.h"
#include "game/items/ItemManager.h"
#include "game/items/RuneManager.h"
#include "game/rewards/RewardManager.h"
#include "game/rewards/RewardRecords.h"
#include "game/shops/ShopManager.h"
#include "game/shops/ShopUtility.h"
#include "records/player/Items.h"

// Fills info before it asks IsSoldOut, and the reward and item before cardID, as these read the
// fields of the half-made ware. A ware that is sold out keeps the reward as the deal gave it.
std::shared_ptr<ShopLineupData> ShopLineupData::Of(int32_t index, const cache::ShopLineupDealInfo& deal,
                                                   RewardType money, int32_t moneyParam) {
  const auto ware = std::make_shared<ShopLineupData>();
  ware->index = index;
  ware->info = deal;
  if (!ware->IsSoldOut()) ware->info.reward = RewardSimpleEx::WhatComes(deal.reward);
  const cache::RewardSimple& reward = ware->info.reward;
  ware->money = money;
  ware->moneyParam = moneyParam;
  if (reward.type == RewardType::Item) ware->item = ItemContainer::Find(reward.id);
  ware->haveNum = RewardManager::instance()->GetRewardHaveNum(reward);
  if (ware->cardID() != 0) {
    ware->name = ItemManager::GetLimitBreakItemName(ware->cardID());
    ware->is_limit = ware->haveNum >= ShopManager::GetNeedMaxLimitBreak(ware->cardID());
  } else if (ware->isStamp()) {
    ware->name = Words("shop_stamp", 1);
    ware->is_limit = DiffResultDataManagerGen::Current().user_stamp().Find(reward.id) != nullptr;
  } else {
    const bool isCard = reward.type == RewardType::BattleCard || reward.type == RewardType::AssistCard;
    ware->name = RewardManager::instance()->GetRewardName(reward);
    if (isCard && reward.num > 1) ware->name = Words("item_num", 1, ware->name, reward.num); // their icon has no number
    const bool isCut = ShopUtility::IsTruncate(reward.type);
    // One more purchase must fit whole: with 95 held, 10 per purchase and a maximum of 100, 105 is
    // too much and the ware counts as full.
    ware->is_limit = isCut && ware->haveNum + reward.num > ShopUtility::GetMaxPossessions(reward.type);
  }
  return ware;
}

int32_t ShopLineupData::cardID() const {
  return ItemContainerEx::IsCardLimitBreak(item) ? info.reward.param1 : 0;
}

LimitBreakItemData ShopLineupData::Piece() const {
  LimitBreakItemData piece;
  piece.item = item;
  piece.num = int32_t(haveNum);
  piece.cardID = cardID();
  piece.charaID = CardId::GetCharaId(piece.cardID);
  piece.rarity = ItemManager::GetLimitBreakItemRarity(piece.cardID);
  return piece;
}

// A card that lacks 5 pieces, at 2 per purchase, allows (5 + 1) / 2 = 3 purchases in a quantity
// shop and 5 / 2 = 2 elsewhere. With 1 missing the division elsewhere gives 0, which the outer
// maximum lifts to 1.
int32_t ShopLineupData::MostWanted() const {
  constexpr int64_t atOnce = 999;
  const int64_t perBuy = std::max(info.reward.num, 1);
  int64_t most = IsUnlimited() ? atOnce : info.remain_buy_count;
  if (cardID() != 0) {
    const int64_t missing = std::max<int64_t>(ShopManager::GetNeedMaxLimitBreak(cardID()) - haveNum, 0);
    const bool isQuantity = ShopUtility::IsQuantityShop(ShopManager::instance()->selectShop());
    const int64_t last = isQuantity ? perBuy - 1 : 0; // there, one that brings more than is missing counts, too
    most = std::min(most, std::max((missing + last) / perBuy, std::min<int64_t>(missing, 1)));
  }
  if (ShopUtility::IsTruncate(info.reward.type)) {
    most = std::min(most, (ShopUtility::GetMaxPossessions(info.reward.type) - haveNum) / perBuy);
  }
  // Holding more than the maximum makes the room negative, which counts as no purchase.
  return int32_t(std::max<int64_t>(most, 0));
}

int32_t ShopLineupData::MostAtOnce() const {
  constexpr int64_t told = std::numeric_limits<int32_t>::max(); // the server is told the sum in 32 bits
  // A price of 0 or less skips the division, so that MostWanted alone decides. With 1000 to pay
  // and a price of 300 it gives 3.
  const int64_t payable = info.need_price > 0 ? std::min(GetNowMoney(), told) / info.need_price : told;
  return int32_t(std::clamp<int64_t>(payable, 0, MostWanted()));
}

std::string ShopLineupData::OverWarning(int32_t num, bool isBought) const {
  const RewardType type = info.reward.type;
  const int64_t added = int64_t{info.reward.num} * num;
  int64_t excess = haveNum + added - ShopUtility::GetMaxPossessions(type);
  // haveNum dates from before the purchase, so this holds until the wares are listed anew: 95 held
  // and 10 bought would make 105, and 100 held now means that 5 didn't fit.
  if (isBought && haveNum >= 0) {
    excess = haveNum + added - RewardManager::instance()->GetRewardHaveNum(info.reward);
  } else if (type == RewardType::Rune) { // all of them share one storage
    excess = RuneManager::userRuneInfos()->Count() + added - RuneManager::nowStorageMax();
  }
  return ShopUtility::OverWarning(type, excess, isBought);
}

int64_t ShopLineupData::GetNowMoney() const {
  return UserAccount::instance()->GetMoney(money, moneyParam);
}

std::string ShopLineupData::MoneyName() const {
  return ShopUtility::MoneyName(money, moneyParam);
}

std::string ShopLineupData::LackMoneyText() const {
  return Words("shop_buy", 4, MoneyName());
}
