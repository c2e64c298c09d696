/*
 * Turns surplus pieces of cards into requests to exchange them for one item. IsGrown and the
 * item's own flag decide whether a piece qualifies, the item manager gives its rate, and Room
 * limits how much can be gained. Nothing is sent from here: SellAll and Sell only fill a request
 * and hand it back.
 */
#include "game/items/LimitBreakSale.h"

#include <algorithm>

#include "cards/CardManager.h"
#include "cards/CardUtility.h"
#include "data/player/ServerConstants.h"
#include "game/items/ItemManager.h"
#include "records/methods/Home.h"
#include "records/player/Items.h"
#include "records/player/ServerConst.h"
#include "ui/navigation/PageEvent.h"

namespace {

// The three lists run in parallel, so each call must push to all of them: entry n of each belongs
// to the same card. The price is the total for the card, not for one piece.
void Add(LimitBreakSale::Request& request, int32_t card_id, int32_t num, int32_t value) {
  request.itemid = ItemManager::GetLimitBreakItemID();
  request.limit_break_params.push_back(card_id);
  request.total_nums.push_back(num);
  request.total_prices.push_back(num * value);
}

} // namespace

int32_t LimitBreakSale::GainedItem() {
  return ServerConstants() ? ServerConstants()->card_active_skill_rankup_cost_item3 : 0;
}

int32_t LimitBreakSale::Room() {
  return ServerConstants() ? ServerConstants()->inventory_item_max - ItemManager::GetHaveNum(GainedItem(), 0) : 0;
}

bool LimitBreakSale::IsGrown(int32_t card_id) {
  std::shared_ptr<ICardInfo> card;
  return CardManager::instance()->GetCard(card_id, card) && card->isHave() &&
         CardUtility::IsLimitBreakMax(card->status()->limitBreak());
}

int32_t LimitBreakSale::ValueOf(const LimitBreakItemData& piece) {
  return !piece.item->not_sell && IsGrown(piece.cardID) ? ItemManager::GetLimitBreakSellRateByCardId(piece.cardID) : -1;
}

bool LimitBreakSale::CanSellAny() {
  const int32_t room = Room();
  return std::ranges::any_of(ItemManager::instance()->limitBreakItemDataList(), [&](const LimitBreakItemData& piece) {
    const int32_t value = ValueOf(piece);
    return value >= 0 && value <= room;
  });
}

std::shared_ptr<LimitBreakSale::Request> LimitBreakSale::SellAll() {
  const auto request = std::make_shared<Request>();
  int32_t room = Room();
  for (const LimitBreakItemData& piece : ItemManager::instance()->limitBreakItemDataList()) {
    const int32_t value = ValueOf(piece);
    // With room for 25, a value of 10 and 4 pieces, min(4, 2) takes 2 and leaves room for 5 to the
    // cards after it. The test for a value above 0 also keeps the division from being by zero.
    const int32_t num = value > 0 ? std::min(piece.num, room / value) : 0;
    if (num < 1) continue;
    Add(*request, piece.cardID, num, value);
    room -= num * value;
  }
  return request;
}

std::shared_ptr<LimitBreakSale::Request> LimitBreakSale::Sell(int32_t card_id, int32_t num) {
  const int32_t value = ItemManager::GetLimitBreakSellRateByCardId(card_id);
  if (value < 0) return nullptr;
  const auto request = std::make_shared<Request>();
  Add(*request, card_id, num, value);
  return request;
}
