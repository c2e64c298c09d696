#pragma once

#include <vector>

#include "records/data/Battle.h"
#include "servers/SocialTurn.h"
#include "servers/battle/Terms.h"

// Whoever is beaten by the boss of an event, or withdraws, finds it at the next try as they have left it.
namespace servers {

// The boss as it is, by its place among the enemies of the story; none where it is unhurt.
std::vector<cache::BattleKeepEnemyCache> WoundsOf(const SocialTurn& turn, int32_t storyid);
BattleTerms TermsOfStory(const SocialTurn& turn, int32_t storyid);
// The player's last battle there. Who wins meets another one.
void KeepWounds(SocialTurn& turn, int32_t storyid, const EndedBattle& end);

} // namespace servers
