#pragma once

#include <cstdint>

#include "servers/Chance.h"

// What skills do in battle. content/tables/BALANCE.md tells why.
namespace servers {

struct Attack {
  int32_t attack = 0;
  int32_t defence = 0;          // of who is hit
  int32_t skillRate = 1000;     // per mille
  int32_t elementAdvantage = 0; // 1 against the weaker element, -1 against the stronger one
  int32_t criticalHitRate = 50; // per mille
  int32_t criticalDamage = 500; // that a critical hit does more, per mille
};
struct Hit {
  int32_t damage = 0;
  bool isCritical = false;
};
Hit Strike(const Attack& attack, Chance& chance);

int32_t Healing(int32_t support, int32_t skillRate);

// The time until who has used a skill acts again.
int32_t TimeToNextAction(int32_t coolTime, int32_t agility);

} // namespace servers
