/*
 * Works out what the given runes add to one status. GetRuneStatus needs a rate and a flat part;
 * GetRuneEffectStatus sums each over the runes' main effects, their sub effects and the sets they
 * form. Runes and table rows that aren't found add nothing, so without player data both sums are
 * 0.
 */
#include "features/items/RuneManager.h"

#include <cmath>
#include <map>
#include <string>

#include "cards/status/StatusCalculatorUtility.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/RuneTables.h"
#include "engine/math/Scalars.h"
#include "records/player/Items.h"

namespace {

bool Matches(const auto& row, StatusType type, ItemRuneEffectType effect_type) {
  return row.paramType == type && row.effectType == effect_type;
}

} // namespace

std::shared_ptr<proto::UserRuneInfo> RuneManager::GetUserRuneInfo(int64_t uniq_id, bool /*findEdit*/) const {
  const auto* player = DiffResultDataManagerGen::Current();
  return player ? player->user_rune().Find(uniq_id) : nullptr;
}

int32_t RuneManager::GetRuneStatus(double value, std::span<const int64_t> uniq_ids, StatusType type) const {
  const int32_t rate = GetRuneEffectStatus(uniq_ids, type, ItemRuneEffectType::ParamRate);
  const int32_t flat = GetRuneEffectStatus(uniq_ids, type, ItemRuneEffectType::ParamValue);
  // The flat part counts in the base that the rate works on and is added once more outside it.
  // Rounding down comes last, on the total.
  return engine::ToWhole(std::floor(flat + StatusCalculatorUtility::CalcRate(value + flat, rate, 1000)));
}

int32_t RuneManager::GetRuneEffectStatus(std::span<const int64_t> uniq_ids, StatusType type,
                                         ItemRuneEffectType effect_type) const {
  int32_t sum = GetSetEffectStatus(uniq_ids, type, effect_type);
  for (const int64_t uniq_id : uniq_ids) {
    const auto rune = GetUserRuneInfo(uniq_id, true);
    if (!rune) continue;
    const auto row = ItemRuneContainer::Find(rune->runeid);
    // Level 1 gives the bare minimum: with a minimum of 10 and a growth of 3, level 5 gives 10 + 3
    // * 4 = 22.
    if (row && Matches(*row, type, effect_type)) sum += row->effectValueMin + row->effectGrow * (rune->lv - 1);
    for (const int32_t subid : {rune->subid1, rune->subid2, rune->subid3}) {
      const auto sub = subid >= 1 ? ItemRuneSubEffectContainer::Find(subid) : nullptr;
      if (sub && Matches(*sub, type, effect_type)) sum += sub->effectValue;
    }
  }
  return sum;
}

int32_t RuneManager::GetSetEffectStatus(std::span<const int64_t> uniq_ids, StatusType type,
                                        ItemRuneEffectType effect_type) const {
  std::map<std::string, int32_t> counts; // by set
  for (const int64_t uniq_id : uniq_ids) {
    const auto rune = GetUserRuneInfo(uniq_id, false);
    const auto row = rune ? ItemRuneContainer::Find(rune->runeid) : nullptr;
    if (row && !row->setName.empty()) counts[row->setName]++;
  }
  int32_t sum = 0;
  for (const auto& [setName, count] : counts) {
    const auto set = ItemRuneSetContainer::Find(setName);
    if (!set) continue;
    for (const ItemRuneSet& effect : set->container.items) {
      // The key is the count of runes that the effect needs. Steps add up: four runes of a set get
      // the effects with keys 2 and 4, but not one with key 6.
      if (effect.key >= 1 && effect.key <= count && Matches(effect, type, effect_type)) sum += effect.effectValue;
    }
  }
  return sum;
}
