/*
 * Weighs each status value of a card by its server rate, counted in ten-thousandths, and adds them
 * up; agility alone is also multiplied by the rank. The factor from skill ranks and skill tags
 * raises that sum, which is rounded up.
 */
#include "cards/status/TotalPower.h"

#include <cmath>

#include "engine/math/Scalars.h"
#include "records/data/Common.h"
#include "records/player/ServerConst.h"

namespace {

float Product(int32_t value, int32_t rate) {
  // Multiplied in 64 bits, because two 32-bit numbers can overflow their own type.
  return static_cast<float>(int64_t{value} * rate);
}

} // namespace

int32_t TotalPower(const proto::ServerConstInfo& rates, int32_t rank, const cache::CardStatusCommon& status,
                   std::span<const int32_t> skill_ranks, int32_t activeSkillTags) {
  float skillSum = 0;
  for (const int32_t skill_rank : skill_ranks) skillSum += Product(skill_rank, rates.card_power_skill_rate) / 10000;

  constexpr float unit = 0.0001f;
  const float hp = Product(status.hp, rates.card_power_hp_rate) * unit;
  const float atk = Product(status.atk, rates.card_power_attack_rate) * unit;
  const float support = Product(status.support, rates.card_power_support_rate) * unit;
  const float def = Product(status.def, rates.card_power_defence_rate) * unit;
  const float agi = Product(status.agi, rates.card_power_agi_rate) * unit * static_cast<float>(rank);

  const float base = def + (hp + atk + support) + agi;
  // The 1 stands for the base itself: a skill rank of 5 at a rate of 500 adds 0.25, so a base of
  // 1000 becomes 1250.
  const float factor = skillSum + Product(activeSkillTags, rates.card_power_skilltag_rate) / 10000 + 1;
  return engine::ToWhole(std::ceil(base * factor));
}
