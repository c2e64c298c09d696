// What lies in the selected shop, in the order in which the player sees it.
#include <algorithm>

#include "cards/CardManager.h"
#include "cards/CardUtility.h"
#include "data/player/ServerConstants.h"
#include "data/player/UserAccount.h"
#include "data/tables/LimitBreakPieces.h"
#include "data/time/ScheduleSimpleEx.h"
#include "game/items/ItemManager.h"
#include "game/shops/ShopManager.h"
#include "game/shops/ShopUtility.h"

namespace {

bool IsWanted(const LimitBreakItemData& piece, const LimitBreakChoice& choice) {
  // A piece must pass both the filter flags and the search for a name.
  return ItemUtility::IsFilterLimitBreakItem(choice.flags, piece.rarity, piece.cardType()) &&
         ItemUtility::IsFilterLimitBreakItemName(piece.charaID, choice.name);
}

// Pieces that break limits as the player wants to see them. All else follows, unless they look for pieces.
ShopLineup SortLimitBreak(const ShopLineup& wares, const LimitBreakChoice& choice) {
  // Keeps the piece's data next to its ware, so that it is fetched once and not at each comparison
  // of the sort.
  struct Sorted {
    LimitBreakItemData piece;
    std::shared_ptr<ShopLineupData> ware;
  };
  std::vector<Sorted> pieces;
  ShopLineup others;
  for (const auto& ware : wares) {
    // Card ID 0 marks a ware that is no piece. It is put aside, since neither filter nor
    // comparison can deal with it.
    if (ware->cardID() == 0) {
      others.push_back(ware);
    } else if (Sorted sorted{ware->Piece(), ware}; IsWanted(sorted.piece, choice)) {
      pieces.push_back(std::move(sorted));
    }
  }
  // Stable, so pieces that compare as equal stay in the order of IDs that CreateLineup gave them.
  std::ranges::stable_sort(pieces, [&](const Sorted& a, const Sorted& b) {
    return ItemUtility::CompareLimitBreakItem(a.piece, b.piece, choice.sort, choice.dir) < 0;
  });
  ShopLineup sorted;
  for (Sorted& piece : pieces) sorted.push_back(std::move(piece.ware));
  // Any active filter drops the other wares altogether.
  if (choice.CountFilters() == 0) sorted.insert(sorted.end(), others.begin(), others.end());
  return sorted;
}

// The step that counts now, told as a deal: what is left are the purchases at its price.
std::optional<cache::ShopLineupDealInfo> DealOf(const proto::ShopQuantityLineupInfo& lineup, size_t place) {
  const auto* step = ShopUtility::NowQuantityLineupDealInfo(lineup);
  if (!step) return std::nullopt;
  // buy_count_max is cumulative, so the total is taken from it: a step up to 10 with 7 bought
  // leaves 3. Once the last step is used up, 10 of 10 leaves 0. The ID is the place in the shop's
  // list, which keeps that order when CreateLineup sorts.
  return cache::ShopLineupDealInfo{.id = int64_t(place),
                                   .reward = step->reward,
                                   .need_price = step->need_price,
                                   .buy_count_max = step->buy_count_max,
                                   .remain_buy_count = step->buy_count_max - lineup.buy_total,
                                   .schedule = {}};
}

} // namespace

// What the player can still buy stands before what is sold out, and that before what they can't use any more.
void ShopManager::CreateLineup() {
  // allWares_ keeps everything that was found, without filters, because CountLimitBreak counts in
  // it. What follows changes lineupDataList alone.
  allWares_ = selectShop() == ShopType::LimitBreak ? FindLimitBreakPieces() : FindWares();
  lineupDataList = allWares_;
  std::ranges::sort(lineupDataList, {}, [](const auto& ware) { return ware->info.id; });
  if (HasLimitBreakChoice()) lineupDataList = SortLimitBreak(lineupDataList, limitBreakChoice());
  // The weaker rule goes first. The second pass then moves limited wares to the end whether sold
  // out or not, and both passes keep the order within each group. Swapped, sold-out wares would
  // end up last instead.
  std::ranges::stable_partition(lineupDataList, [](const auto& ware) { return !ware->IsSoldOut(); });
  std::ranges::stable_partition(lineupDataList, [](const auto& ware) { return !ware->is_limit; });
}

ShopLineup ShopManager::FindWares() const {
  ShopLineup wares;
  // The place is the position in the shop's own list and not in wares, so entries that are skipped
  // don't shift the later ones. selectQuantityLineupInfo depends on this when it goes back from a
  // ware to its lineup.
  const auto add = [&](size_t place, const cache::ShopLineupDealInfo& deal) {
    wares.push_back(LineupData::Of(int32_t(place), deal, selectShopMoneyType(), selectShopMoneyParam()));
  };
  if (const auto* shop = selectShopInfo(); shop && !shop->deals.empty()) {
    const auto& deals = shop->deals[0].deals;
    for (size_t i = 0; i < deals.size(); i++) {
      // A deal without a schedule is on sale at any time; with one, the first entry decides.
      if (deals[i].schedule.empty() || ScheduleSimpleEx::IsOpen(deals[i].schedule[0])) add(i, deals[i]);
    }
  }
  if (const auto* shop = selectShopQuantityInfo()) {
    for (size_t i = 0; i < shop->lineups.size(); i++) {
      // A lineup without price steps gives no deal and is left out.
      if (const auto deal = DealOf(shop->lineups[i], i)) add(i, *deal);
    }
  }
  return wares;
}

// For each card that the player has, but for those that are sold only for a time.
ShopLineup ShopManager::FindLimitBreakPieces() const {
  ShopLineup wares;
  const auto* constants = ServerConstants();
  // Prices are worked out from these constants, so without them the shop is empty.
  if (!constants) return wares;
  const int32_t pieces = ItemManager::GetLimitBreakItemID();
  const auto add = [&](const auto& cards) {
    for (const auto& entry : cards.list.datas) {
      const auto& card = entry.value;
      if (card->data()->obtain == CardObtainType::ShopLimited) continue;
      // The price depends on how many pieces were bought for this card. What is left at that price
      // serves as both the maximum and the remainder, since earlier purchases belong to steps
      // already passed.
      const auto step = LimitBreakPieces::PriceAfter(*constants, card->status()->limitBreakBuyTotal());
      const cache::ShopLineupDealInfo deal{
          .id = card->cardId(),
          .reward = {.type = RewardType::Item, .id = pieces, .num = 1, .param1 = card->cardId()},
          .need_price = step.price,
          .buy_count_max = step.left,
          .remain_buy_count = step.left,
          .schedule = {}};
      // The size before the insertion is the new ware's place, so the places run on from battle
      // cards into assist cards. The money depends on the card, unlike in FindWares, where the
      // selected shop sets it for all.
      wares.push_back(LineupData::Of(int32_t(wares.size()), deal,
                                     UserAccount::GetMoneyLimitBreakPieceTypeByCardID(card->cardId()), 0));
    }
  };
  add(CardManager::instance()->haveBattleCards());
  add(CardManager::instance()->haveAssistCards());
  return wares;
}

bool ShopManager::isAllSoldOut() const {
  // Looks at the list after the player's filters, and is true for an empty one as well.
  return std::ranges::all_of(lineupDataList, [](const auto& ware) { return ware->is_limit || ware->IsSoldOut(); });
}

const proto::ShopQuantityLineupInfo* ShopManager::selectQuantityLineupInfo() const {
  // Null comes back when no ware is selected, when the selected shop has no quantity lineups, or
  // when the ware's index lies beyond them.
  const auto* shop = selectLineupData ? selectShopQuantityInfo() : nullptr;
  const size_t place = shop ? size_t(selectLineupData->index) : 0;
  return shop && place < shop->lineups.size() ? &shop->lineups[place] : nullptr;
}

// Pieces that break limits

bool ShopManager::HasLimitBreakChoice() const {
  return selectShop() == ShopType::LimitBreak || selectShop() == ShopType::Competition;
}

int32_t ShopManager::CountLimitBreak(const LimitBreakChoice& choice) const {
  // Counts in the unfiltered wares, so a choice can be tried out before it is applied and doesn't
  // depend on the one in force.
  return int32_t(std::ranges::count_if(
      allWares_, [&](const auto& ware) { return ware->cardID() != 0 && IsWanted(ware->Piece(), choice); }));
}

// A card that the player doesn't have takes those that bring it, too.
int32_t ShopManager::GetNeedMaxLimitBreak(int32_t cardId) {
  const auto costs = CardLimitBreakCostContainer::instance();
  std::shared_ptr<ICardInfo> card;
  if (!costs) return 0;
  if (!CardManager::instance()->GetCard(cardId, card)) {
    // An unknown card has no rarity to go by, so it is reckoned as one of rarity N that the player
    // doesn't have.
    return LimitBreakPieces::Needed(*costs, Rarity::N, 1) + CardUtility::ExchangeNeedMaterialNum(Rarity::N);
  }
  const Rarity rarity = card->data()->rarity;
  // An owned card needs pieces from its present limit break onwards. One that isn't owned is
  // reckoned from 1, plus the materials that it is exchanged for.
  if (card->isHave()) return LimitBreakPieces::Needed(*costs, rarity, card->status()->limitBreak());
  return LimitBreakPieces::Needed(*costs, rarity, 1) + CardUtility::ExchangeNeedMaterialNum(rarity);
}
