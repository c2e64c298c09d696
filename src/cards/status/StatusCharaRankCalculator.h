#pragma once

#include <cstdint>

#include "records/enums/Cards.h"

// What the ranks of a character add to the values of its cards.
namespace StatusCharaRankCalculator {

// The sum over all ranks from 1 to this one.
int32_t Calc(StatusType status_type, int32_t cp_rank);

} // namespace StatusCharaRankCalculator
