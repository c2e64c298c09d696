#pragma once

#include <optional>

#include "servers/SocialTurn.h"
#include "servers/battle/Battle.h"

// Who has won on which floors of the towers, and how: guilds compare that.
namespace servers {

// After a victory in a story; only floors of towers count.
void KeepTowerVictory(SocialTurn& turn, int32_t storyid, const Battle& battle);
// Players of long ago have cleared floors of which no victory was kept: it counts as one of their present team.
void RememberTowerVictories(SocialTurn& turn);

// Of a player or one of people.csv; nothing for who hasn't cleared that floor.
std::optional<TowerVictory> FindTowerVictory(const SocialTurn& turn, int32_t userid, int32_t storyid);

} // namespace servers
