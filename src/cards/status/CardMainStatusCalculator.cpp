/*
 * Looks up the table rows for one card once, in the constructor, and then works out any of its
 * main values from them. FindGrowth picks the three growth rows by the names that the card's row
 * gives. CalcValue reads the rates and fixed amounts for a type from those rows, passes them to
 * the static overload for the arithmetic and adds the bonus of the character's rank.
 */
#include "cards/status/CardMainStatusCalculator.h"

#include <cmath>

#include "cards/status/StatusCharaRankCalculator.h"
#include "data/tables/CardGrowTables.h"
#include "data/tables/CardId.h"
#include "data/tables/CardTables.h"
#include "engine/math/Scalars.h"
#include "records/data/Common.h"

CardMainStatusCalculator::CardMainStatusCalculator(int32_t cardid, int32_t rank, int32_t powerup_rank,
                                                   int32_t limit_break_count, int32_t cp_rank)
    : cpRank_(cp_rank) {
  // The id alone decides which table is searched. If the card isn't found, the growth rows stay
  // null too, which CalcValue relies on.
  if (CardId::IsBattle(cardid)) {
    battleCard_ = BattleCardContainer::Find(cardid);
    if (battleCard_) FindGrowth(*battleCard_, rank, powerup_rank, limit_break_count);
  } else {
    assistCard_ = AssistCardContainer::Find(cardid);
    if (assistCard_) FindGrowth(*assistCard_, rank, powerup_rank, limit_break_count);
  }
}

void CardMainStatusCalculator::FindGrowth(const auto& card, int32_t rank, int32_t powerup_rank,
                                          int32_t limit_break_count) {
  // A card without a limit break uses the row numbered by its rarity, so a card of rarity 3 with a
  // count of 0 reads row 3.
  if (limit_break_count == 0) limit_break_count = static_cast<int32_t>(card.rarity);
  rankGrow_ = CardRankGrowContainerEx::Get(CardRankGrowContainer::instance(), card.rankGrowName, rank);
  limitBreakGrow_ = CardLimitBreakGrowContainerEx::Get(CardLimitBreakGrowContainer::instance(), card.limitBreakGrowName,
                                                       limit_break_count);
  powerupGrow_ =
      CardPowerupRankGrowContainerEx::Get(CardPowerupRankGrowContainer::instance(), card.powerupGrowName, powerup_rank);
}

int64_t CardMainStatusCalculator::CalcValue(StatusType status_type) const {
  // This covers the card pointers as well: growth rows are looked up only for a card that was
  // found, so past this line one of the two is set.
  if (!rankGrow_ || !limitBreakGrow_ || !powerupGrow_) return 0;
  const int64_t full_value = battleCard_ ? BattleCardContainerEx::GetStatus(*battleCard_, status_type)
                                         : AssistCardContainerEx::GetStatus(*assistCard_, status_type);
  // The character's bonus is added after all rates, so no growth rate multiplies it.
  return CalcValue(full_value, CardRankGrowContainerItemEx::GetRate(*rankGrow_, status_type),
                   CardLimitBreakGrowItemEx::GetRate(*limitBreakGrow_, status_type),
                   CardLimitBreakGrowItemEx::GetFixed(*limitBreakGrow_, status_type),
                   CardPowerupRankGrowItemEx::GetRate(*powerupGrow_, status_type),
                   CardPowerupRankGrowItemEx::GetFixed(*powerupGrow_, status_type)) +
         StatusCharaRankCalculator::Calc(status_type, cpRank_);
}

cache::CardStatusCommon CardMainStatusCalculator::CalcAll() const {
  const auto value = [this](StatusType type) { return static_cast<int32_t>(CalcValue(type)); };
  return {.hp = value(StatusType::Hp),
          .atk = value(StatusType::Atk),
          .support = value(StatusType::Support),
          .def = value(StatusType::Def),
          .agi = value(StatusType::Agi)};
}

// Rounds up after the rank, down after the limit break and down after the power-up, then adds the
// fixed amounts. With 1234 and rates of 505, 1100 and 1050, 623.17 becomes 624, 686.4 becomes 686
// and 720.3 becomes 720; fixed amounts of 10 and 5 make it 735. Merging the rates into one factor
// or moving a rounding step would change results.
int64_t CardMainStatusCalculator::CalcValue(int64_t full_value, int32_t card_rank_rate, int32_t limit_break_rate,
                                            int32_t limit_break_fixed, int32_t powerup_rate, int32_t powerup_fixed) {
  double value = std::ceil(static_cast<double>(full_value) * card_rank_rate / 1000.0);
  value = std::floor(value * limit_break_rate / 1000.0);
  value = std::floor(value * powerup_rate / 1000.0);
  return engine::ToWhole<int64_t>(std::round(value + limit_break_fixed + powerup_fixed));
}
