#pragma once

#include <vector>

#include "records/data/Decks.h"
#include "servers/rules/People.h"

namespace servers {

// The team with which somebody fights, of content/server/teams.csv.
cache::CardDeckSimpleCache DeckOf(const SocialTurn& turn, const PersonRow& person);
// The others in the player's guild; nobody without one.
std::vector<const PersonRow*> GuildMates(const SocialTurn& turn);

} // namespace servers
