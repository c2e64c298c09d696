#pragma once

#include <array>
#include <cstdint>

#include "cards/growth/GrowCardConditions.h"
#include "data/tables/CardGrowTables.h"

class ICardStatus;

// The bounds of levels: those of the table, and the player's own rank.
namespace GrowLevelCardEx {

int32_t GetMaxLevel();
bool IsMaxLevel(const ICardStatus& status);
int32_t GetLimitMaxLevel();
bool IsLimitMaxLevel(const ICardStatus& status);

} // namespace GrowLevelCardEx

// The experience up to the next level, of a card as it is or as it is proposed, and what levels cost it altogether.
class GrowLevelCardExpCondition final : public IGrowCardValueCondition {
 public:
  // Each gives more experience than those before it.
  static constexpr int32_t expItemCount = 3;
  static constexpr std::array<int32_t, expItemCount> expItemIds = {110001001, 110001002, 110001003};
  static int32_t GetItemExp(int32_t index); // of one item

  // How many times the experience of the table a card of that rarity takes.
  static float ExpRate(Rarity rarity);
  // In total, from the start; 0 for a level that isn't there.
  static int32_t GetLvTotalExp(int32_t lv, Rarity rarity);
  // The level that so much experience reaches, whatever the player's rank; null when it reaches none.
  static Found<CardRankRow> GetCardRankData(int32_t exp, Rarity rarity);
  // The same, up to the player's rank.
  static int32_t GetLevel(int32_t exp, Rarity rarity);
  // Of all experience items that the player holds, or of those before an index.
  static int64_t GetHaveTotalExp(int32_t itemCount = expItemCount);

  GrowLevelCardExpCondition(Rarity rarity, const ICardStatus& origin, const ICardStatus& edited);

  int32_t totalExp = 0;     // of the level
  int32_t nextTotalExp = 0; // of the next one; 0 when there is none
  int32_t nextExp = 0;      // what is missing; 0 also when the player's rank stands in the way
  float nextExpRate = 1;    // how much of the level is done

  int32_t NeedValue() const override { return nextExp; }
  // Of a card as it is: whether the player's items bring it to the next level.
  bool IsComplete() const override;

 private:
  int32_t exp_;
  bool isProposal_;
  bool isMax_;
};
