#pragma once

#include <vector>

#include "data/tables/ShopTables.h"
#include "servers/SocialTurn.h"

// What the passes give that players have bought.
namespace servers {

struct PassEffect {
  int32_t value = 0;
  int32_t target = 0; // an event, a shop or a part of the missions; 0 for all
  int64_t end = 0;    // 0 for never
};
// Those of a kind that hold now.
std::vector<PassEffect> PassEffects(const SocialTurn& turn, PurchaseItemEffectType type);

// How much they give together for this target.
int32_t PassBonus(const SocialTurn& turn, PurchaseItemEffectType type, int32_t target = 0);

// Opens and closes the place in the office that passes give. Whoever is at work there comes home in any case.
void RenewOfficeSlot(SocialTurn& turn);
// Brings limits in line with the passes: with each new day, and when the player gets one.
void RenewPassLimits(SocialTurn& turn);

// The co-op stamina that passes bring each day.
void GiveDailyCoopStamina(SocialTurn& turn, int32_t n);

} // namespace servers
