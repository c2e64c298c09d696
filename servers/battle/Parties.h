#pragma once

#include <vector>

#include "Fighter.h"
#include "servers/SocialTurn.h"

// Who fights: the cards of decks and the enemies of the tables, with the status that their growth gives them.
namespace servers {

// Of the deck that the player has chosen last. Empty when it has no card.
std::vector<Fighter> PartyOf(const SocialTurn& turn);

// For company in battles of several: the cards that the story gives everybody, as grown as is usual at this level.
std::vector<Fighter> SampleParty(const Tables& tables, int32_t level);

// Of all waves; empty for what is no battle.
std::vector<Fighter> EnemiesOf(const Tables& tables, BattleType type, int32_t contentid);

} // namespace servers
