/*
 * Both functions are plain sums over the row and constants they are given, and keep no state.
 */
#include "data/tables/LimitBreakPieces.h"

#include <algorithm>
#include <limits>
#include <numeric>

#include "records/player/ServerConst.h"

int32_t LimitBreakPieces::Needed(const CardLimitBreakCostContainer& costs, Rarity rarity, int32_t limitBreak) {
  const auto row = costs.Get(int32_t(rarity));
  if (!row) return 0;
  const int32_t steps[] = {row->needNum1, row->needNum2, row->needNum3, row->needNum4, row->needNum5};
  // Limit 4 skips three steps and leaves needNum4 + needNum5; from 6 on the range is empty and the
  // sum 0.
  const int32_t reached = std::clamp(limitBreak - 1, 0, int32_t(std::size(steps)));
  return std::reduce(steps + reached, std::end(steps));
}

LimitBreakPieces::PriceStep LimitBreakPieces::PriceAfter(const proto::ServerConstInfo& of, int32_t bought) {
  int32_t price = of.shop_limit_break_start_price;
  for (const int32_t size : {of.shop_limit_break_buy_count1, of.shop_limit_break_buy_count2,
                             of.shop_limit_break_buy_count3, of.shop_limit_break_buy_count4}) {
    // With counts of 10 and 10, 12 bought gives one raise and 8 left.
    if (bought < size) return {price, size - bought};
    bought -= size;
    price += of.shop_limit_break_add_price;
  }
  return {price, std::numeric_limits<int32_t>::max()};
}
