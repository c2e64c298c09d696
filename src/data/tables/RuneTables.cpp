/*
 * Sums what worn runes add to a status. OfRunes goes rune by rune, while OfSets relies on
 * ActiveSets, which counts the runes by set name. The sums take in only effects that match both
 * the status and the effect type, so values and rates need separate calls. A missing table or row
 * adds nothing.
 */
#include "data/tables/RuneTables.h"

#include <cmath>
#include <map>

#include "engine/math/Scalars.h"
#include "records/player/Items.h"

namespace {

const TableClass<ItemRuneContainer> itemRunes("itemrune");
const TableClass<ItemRuneRankCostContainer> itemRuneRankCosts("itemrunerankcost");
const TableClass<ItemRuneSetContainer> itemRuneSets("itemruneset");
const TableClass<ItemRuneSubEffectContainer> itemRuneSubEffects("itemrunesubeffect");
const TableClass<ItemRuneSubLotteryContainer> itemRuneSubLotteries("itemrunesublottery");

template <class Table>
auto FindIn(const Table* table, const auto& key) {
  return table ? table->Get(key) : nullptr;
}

bool Matches(const auto& row, StatusType type, ItemRuneEffectType effect_type) {
  return row.paramType == type && row.effectType == effect_type;
}

} // namespace

int32_t RuneEffects::OfRune(const proto::UserRuneInfo& rune, StatusType type, ItemRuneEffectType effect_type) const {
  int32_t sum = 0;
  const auto row = FindIn(runes, rune.runeid);
  // The growth starts after lv 1: a minimum of 100 and a growth of 10 give 100 + 10 * 2 = 120 at
  // lv 3.
  if (row && Matches(*row, type, effect_type)) sum += row->effectValueMin + row->effectGrow * (rune.lv - 1);
  for (const int32_t subid : {rune.subid1, rune.subid2, rune.subid3}) {
    // Ids below 1 count as no sub effect. The same id in two places counts twice.
    const auto sub = subid >= 1 ? FindIn(subEffects, subid) : nullptr;
    if (sub && Matches(*sub, type, effect_type)) sum += sub->effectValue;
  }
  return sum;
}

int32_t RuneEffects::OfRunes(const std::vector<proto::UserRuneInfo>& worn, StatusType type,
                             ItemRuneEffectType effect_type) const {
  int32_t sum = 0;
  for (const proto::UserRuneInfo& rune : worn) sum += OfRune(rune, type, effect_type);
  return sum;
}

std::vector<RuneEffects::ActiveSet> RuneEffects::ActiveSets(const std::vector<proto::UserRuneInfo>& worn) const {
  std::map<std::string, int32_t> counts; // by set
  for (const proto::UserRuneInfo& rune : worn) {
    const auto row = FindIn(runes, rune.runeid);
    // Two runes with the same id count as two.
    if (row && !row->setName.empty()) counts[row->setName]++;
  }
  std::vector<ActiveSet> active;
  for (const auto& [setName, count] : counts) {
    const auto set = FindIn(sets, setName);
    if (!set) continue;
    for (const ItemRuneSet& effect : set->container.items) {
      // Every threshold that is met counts: with entries for 2 and 4 runes, 3 worn give the first
      // and 4 give both. The pointer leads into the set table, which must outlive the result.
      if (effect.key >= 1 && effect.key <= count) active.push_back({setName, &effect});
    }
  }
  return active;
}

int32_t RuneEffects::OfSets(const std::vector<proto::UserRuneInfo>& worn, StatusType type,
                            ItemRuneEffectType effect_type) const {
  int32_t sum = 0;
  for (const ActiveSet& set : ActiveSets(worn)) {
    if (Matches(*set.effect, type, effect_type)) sum += set.effect->effectValue;
  }
  return sum;
}

int32_t RuneEffects::Gain(double status, int32_t value, int32_t rate) {
  // The rate also applies to the added value: status 1000, value 100 and rate 50 give 100 + 50 *
  // 1100 / 1000 = 155. Rounding down comes last.
  return engine::ToWhole(std::floor(value + rate * (status + value) / 1000));
}
