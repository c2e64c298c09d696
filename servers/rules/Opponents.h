#pragma once

#include <optional>
#include <vector>

#include "records/data/Users.h"
#include "servers/SocialTurn.h"
#include "servers/battle/Fighter.h"

// Whose cards fight while they are away. What pages show of them and what stands in battle are the same cards.
namespace servers {

// People of content/server/people.csv have the negative of their key as user id, those of rivals.csv -1000 less the
// key; positive ids are the players of this machine, who fight with their deck of this type, or else with their usual
// one. Rivals are of the player's own rank until somebody gives them another. Nothing for whoever isn't known, or has
// no cards.
std::optional<Opponent> FindOpponent(const SocialTurn& turn, int32_t userid, DeckType type = DeckType::ArenaDefence);
// Those of the tables together, whose place in a ranking may choose them: they count from 0, again and again.
Opponent OpponentAt(const SocialTurn& turn, int32_t number);

// One of their teams, from 0 on.
std::vector<Fighter> PartyOf(const SocialTurn& turn, const Opponent& opponent, size_t team = 0,
                             FavoritePlace place = FavoritePlace::None);
int32_t PowerOf(const SocialTurn& turn, const Opponent& opponent, size_t team = 0,
                FavoritePlace place = FavoritePlace::None);

// As pages show them, with so many teams.
cache::BattleUserInfo Introduce(const SocialTurn& turn, const Opponent& opponent, size_t teams = 1,
                                FavoritePlace place = FavoritePlace::None);

} // namespace servers
