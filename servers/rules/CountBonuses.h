#pragma once

#include <vector>

#include "records/data/Battle.h"
#include "records/enums/Cards.h"
#include "servers/SocialTurn.h"
#include "servers/battle/Fighter.h"

// What makes the player's cards stronger in battles of events, the more there is of something: cards of an element, or
// battles of the whole guild.
namespace servers {

using CountRules = std::vector<proto::BattleBonusCountRuleInfo>; // ascending by their count

// The highest one that is reached; null below the first.
const proto::BattleBonusCountRuleInfo* ReachedRule(const CountRules& rules, int32_t count);
// `count_group` of a rule is the condition that it brings, its first value is in percent.
void AddBonus(const proto::BattleBonusCountRuleInfo& rule, BattleTerms& terms);

// Of the party's cards, with those that assist.
int32_t CountElement(const SocialTurn& turn, const std::vector<Fighter>& party, ElementType element);

} // namespace servers
