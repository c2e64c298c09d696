#pragma once

#include "records/data/Decks.h"
#include "servers/rules/People.h"

namespace servers {

// One of content/server/teams.csv, whose rows count from 1; behind the last one they begin anew.
cache::CardDeckSimpleCache TeamOf(const SocialTurn& turn, int32_t number);
int32_t TeamCount(const SocialTurn& turn);
// The one with which somebody fights.
cache::CardDeckSimpleCache DeckOf(const SocialTurn& turn, const PersonRow& person);

} // namespace servers
