/*
 * Turns the numbers of a skill into damage, healing and waiting time; damage alone draws on
 * chance, first for the critical hit and then for the spread.
 */
#include "Hits.h"

#include <algorithm>

namespace servers {

Hit Strike(const Attack& attack, Chance& chance) {
  const double own = std::max(attack.attack, 1), other = std::max(attack.defence, 0);
  const bool isCritical = chance.Happens(attack.criticalHitRate, 1000);
  // Attack 100 against defence 100 at rate 1000 gives 50; own is at least 1, so the divisor is
  // never zero.
  double damage = own * attack.skillRate / 1000 * own / (own + other);
  if (attack.elementAdvantage > 0) damage *= 1.3;
  if (attack.elementAdvantage < 0) damage *= 0.75;
  if (isCritical) damage *= 1 + attack.criticalDamage / 1000.0;
  return {std::max(int32_t(damage * chance.Between(0.95, 1.05)), 1), isCritical};
}

int32_t Healing(int32_t support, int32_t skillRate) {
  return int32_t(int64_t{support} * skillRate / 1000);
}

int32_t TimeToNextAction(int32_t coolTime, int32_t agility) {
  return int32_t(int64_t{coolTime} * 100 / std::max(agility, 1));
}

} // namespace servers
