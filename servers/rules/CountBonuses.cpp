/*
 * Finds the rule of a count bonus that applies, turns it into a battle condition, and counts the
 * cards on which such a bonus rests.
 */
#include "CountBonuses.h"

#include "data/tables/CardTables.h"

namespace servers {

const proto::BattleBonusCountRuleInfo* ReachedRule(const CountRules& rules, int32_t count) {
  const proto::BattleBonusCountRuleInfo* reached = nullptr;
  for (const auto& rule : rules) {
    // Goes on to the end, which relies on ascending rules: with counts 2, 4 and 6, a count of 5
    // ends at 4.
    if (rule.count <= count) reached = &rule;
  }
  return reached;
}

void AddBonus(const proto::BattleBonusCountRuleInfo& rule, BattleTerms& terms) {
  const int32_t percent = rule.desc_value1.empty() ? 0 : rule.desc_value1[0];
  // Conditions are in tenths of a percent: 5 becomes 50.
  terms.conditions.push_back({.condType = BattleRegulationConditionType(rule.count_group), .condValue = 10 * percent});
}

int32_t CountElement(const SocialTurn& turn, const std::vector<Fighter>& party, ElementType element) {
  int32_t count = 0;
  // Cards missing from the tables count as 0.
  const auto add = [&](const auto& row) { count += row && row->element == element; };
  for (const Fighter& fighter : party) {
    add(turn.Table<BattleCardContainer>().Get(fighter.record.cardid));
    for (const auto& assist : fighter.record.assist_cards) {
      add(turn.Table<AssistCardContainer>().Get(assist.assist_cardid));
    }
  }
  return count;
}

} // namespace servers
