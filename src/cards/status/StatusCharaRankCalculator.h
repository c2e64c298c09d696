#pragma once

#include <cstdint>

#include "data/tables/CharaTables.h"
#include "data/tables/ItemTables.h"

// What the ranks of a character add to the values of its cards.
namespace StatusCharaRankCalculator {

// The sum over all ranks from 1 to this one.
int32_t Calc(StatusType status_type, int32_t cp_rank);

// The same from tables that aren't those of the game in this process.
struct Tables {
  const CharaRankBenefitContainer* benefits;
  const CharaRankRewardContainer* rewards;
  const ItemContainer* items;
};
int32_t Calc(const Tables& tables, StatusType status_type, int32_t cp_rank);

} // namespace StatusCharaRankCalculator
