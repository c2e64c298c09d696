/*
 * Works out how many items an exchange can make, from the player's materials, the rate and the
 * room left in the inventory.
 */
#include "pages/items/GradeItemExchange.h"

#include <algorithm>

#include "data/player/ServerConstants.h"
#include "records/player/ServerConst.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconPartsNum.h"
#include "ui/navigation/PageEvent.h"

int32_t GradeItemExchange::Highest() const {
  // With 25 materials, a rate of 10 and room for 1, min(2, 1) gives 1. Missing constants or a full
  // inventory give 0, and a rate of 0, which Rate() can return, never reaches the division.
  const auto* constants = ServerConstants();
  const int32_t room = constants ? constants->inventory_item_max - haveNum : 0;
  return rate > 0 ? std::max(std::min(materialNum / rate, room), 0) : 0;
}

int32_t GradeItemExchange::Rate() {
  const auto* constants = ServerConstants();
  return constants ? constants->exchange_powerupitem_rate : 0;
}

void GradeItemExchange::ShowItem(Icon& icon, int32_t itemId, int32_t num) {
  const cache::RewardSimple reward{.type = RewardType::Item, .id = itemId, .num = num};
  icon.SetRewardIcon(reward);
  if (icon.num) icon.num->SetVisble(num > 0);
}
