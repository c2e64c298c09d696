#pragma once

#include <cstdint>

#include "records/enums/Cards.h"

struct AssistCardRow;
struct BattleCardRow;
struct CardLimitBreakGrow;
struct CardPowerupRankGrow;
struct CardRankGrow;
namespace cache {
struct CardStatusCommon;
}

// Works out the five main values of a card at a rank, a power-up rank and a limit break, with what the rank of its
// character adds. The order of the steps, each rounded in its own way, is part of the result.
class CardMainStatusCalculator {
 public:
  CardMainStatusCalculator(int32_t cardid, int32_t rank, int32_t powerup_rank, int32_t limit_break_count,
                           int32_t cp_rank);

  // 0 when the card, or a row of its growth, is missing.
  int64_t CalcValue(StatusType status_type) const;
  cache::CardStatusCommon CalcAll() const;

  // All rates are per mille.
  static int64_t CalcValue(int64_t full_value, int32_t card_rank_rate, int32_t limit_break_rate,
                           int32_t limit_break_fixed, int32_t powerup_rate, int32_t powerup_fixed);

 private:
  void FindGrowth(const auto& card, int32_t rank, int32_t powerup_rank, int32_t limit_break_count);

  const BattleCardRow* battleCard_ = nullptr; // one of these two
  const AssistCardRow* assistCard_ = nullptr;
  const CardRankGrow* rankGrow_ = nullptr;
  const CardLimitBreakGrow* limitBreakGrow_ = nullptr;
  const CardPowerupRankGrow* powerupGrow_ = nullptr;
  int32_t cpRank_;
};
