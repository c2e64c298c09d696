#pragma once

#include <vector>

#include "Fighter.h"
#include "servers/SocialTurn.h"

// Who fights: the cards of decks and the enemies of the tables, with the status that their growth gives them.
namespace servers {

// Of the deck that the player has chosen last for such battles; of several teams the one with this number, from 0 on.
// It fights where the battle is. Empty when it has no card.
std::vector<Fighter> PartyOf(const SocialTurn& turn, WorkerType type, int32_t contentid, size_t team = 0);

// For company in battles of several: the cards that the story gives everybody, as grown as is usual at this level.
std::vector<Fighter> SampleParty(const Tables& tables, int32_t level);

// As the client reckons it for the pages of teams, whatever the rules of a battle change afterwards.
int32_t PowerOf(const proto::ServerConstInfo& constants, const Fighter& fighter);

// Of all waves; empty for what is no battle.
std::vector<Fighter> EnemiesOf(const Tables& tables, BattleType type, int32_t contentid);

} // namespace servers
