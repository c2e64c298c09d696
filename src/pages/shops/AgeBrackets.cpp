/*
 * Turns the spending limits held by PurchaseShopManager into texts, for a whole table or for one
 * age. Both ways read the limits through Told, and the texts for one age first find its bracket
 * with IndexOf, where 2 means past both limits.
 */
#include "pages/shops/AgeBrackets.h"

#include <algorithm>

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/shops/PurchaseShopManager.h"
#include "ui/Widgets.h"

namespace {

using Brackets = std::vector<cache::CesaLimitCache>;

// Two of them; whoever is older may spend any sum. The texts have no place for others.
const Brackets& Told() {
  // Stands in while fewer than two limits are there, so entries 0 and 1 can be read everywhere
  // without a check.
  static const Brackets none(2);
  const Brackets& limits = PurchaseShopManager::instance()->cesaLimits;
  return limits.size() < none.size() ? none : limits;
}

size_t IndexOf(int32_t age) {
  const Brackets& limits = Told();
  // Needs the ages in rising order. With 16 and 20, an age of 15 gives 0, 16 and 19 give 1, and 20
  // gives 2.
  return age < limits[0].age ? 0 : age < limits[1].age ? 1 : 2;
}

} // namespace

void AgeBrackets::Show(const std::vector<engine::Ref<engine::Text>>& ages,
                       const std::vector<engine::Ref<engine::Text>>& limits) {
  const Brackets& told = Told();
  for (size_t i = 0; i < std::min(ages.size(), told.size()); i++) {
    SetText(ages[i], Words("cesa_limit_age", i, told[0].age));
  }
  for (size_t i = 0; i < std::min(limits.size(), told.size()); i++) {
    SetText(limits[i], Words("cesa_limit_money", 0, told[i].limit));
  }
}

std::string AgeBrackets::TextOf(int32_t age) {
  const Brackets& limits = Told();
  switch (IndexOf(age)) {
    case 0:
      return Words("purchase_confirm", 6, limits[0].age);
    case 1:
      // The second age is the first one outside this bracket, hence the minus one: 16 and 20 read
      // as 16 to 19.
      return Words("purchase_confirm", 7, limits[0].age, limits[1].age - 1);
    default:
      return Words("purchase_confirm", 8, limits[1].age);
  }
}

std::string AgeBrackets::LimitOf(int32_t age) {
  const size_t index = IndexOf(age);
  // Index 2 has no limit to look up, so it must be sorted out before Told is indexed.
  return index < 2 ? Words("purchase_confirm", 9, Words("purchase_confirm", 11, Told()[index].limit))
                   : Words("purchase_confirm", 13);
}
