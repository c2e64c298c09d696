#pragma once

#include <cstdint>
#include <string>

#include "data/tables/RowTables.h"
#include "records/enums/Rewards.h"

// How a gacha raises hopes before it shows its cards: the first entry counts whose rate reaches a random number from 0
// to 10000.
struct GachaChanceUp {
  int32_t total_rate = 0; // ascending
  Rarity chance_up1{};
  bool chance_up2 = false;
  bool chance_up3 = false;
  Rarity chance_up4{};
  bool chance_up5 = false;
  int32_t promotion_num1 = 0;
  int32_t promotion_num2 = 0;
  int32_t promotion_num3 = 0;

  DESCRIBE(GachaChanceUp, total_rate, chance_up1, chance_up2, chance_up3, chance_up4, chance_up5, promotion_num1,
           promotion_num2, promotion_num3)
};
using GachaChanceUpContainer = IntKeyContainerBase<GroupRow<int32_t, GachaChanceUp>>;

struct GachaClientRow {
  int32_t key = 0; // the gacha
  std::string caution_text;

  DESCRIBE(GachaClientRow, key, caution_text)
};
using GachaClientContainer = IntKeyContainerBase<GachaClientRow>;
