#pragma once

#include <cstdint>
#include <vector>

#include "data/tables/RegulationTables.h"
#include "records/data/Arena.h"
#include "records/data/Common.h"
#include "records/player/Battles.h"
#include "servers/SocialTurn.h"
#include "servers/rules/Opponents.h"

// The ladders of both arenas: one where a team fights, and one where three do. Everybody in them has a place, down to
// the last one; whoever beats somebody better takes theirs. ArenaPrizes.h tells what that brings.
namespace servers {

constexpr WorkerType WorkerOf(ArenaType type) {
  return type == ArenaType::Trinity ? WorkerType::ArenaTrinity : WorkerType::Arena;
}
constexpr size_t TeamsOf(ArenaType type) {
  return type == ArenaType::Trinity ? 3 : 1;
}

constexpr int32_t lastArenaPlace = 1000;

// The one that runs now. At its end the places are summed up, and nobody fights.
struct ArenaSeason {
  int32_t id = 0;       // the content of its battles, too: there are six, in turn
  int32_t firstDay = 0; // by which one season is told from another
  cache::ScheduleSimple open;
  cache::ScheduleSimple summary;
};
ArenaSeason SeasonNow(const SocialTurn& turn);
bool IsArenaOpen(const SocialTurn& turn);
FavoritePlace StageOf(const SocialTurn& turn, ArenaType type);
// What is stronger or weaker than usual in this season.
std::vector<CompetitionCondition> RulesOf(const ArenaSeason& season, const SocialTurn& turn);

// The player's record, and what only the server knows of them there.
proto::UserArenaInfo ArenaOf(const SocialTurn& turn, ArenaType type);
ArenaProgress& ProgressIn(Player& player, ArenaType type);

// Whenever the player may look: brings them into the season that runs, tells them where others have put them, and takes
// back a battle that was never fought. The rankings of days that have passed are rewarded, and the hours counted.
void EnterArena(SocialTurn& turn, ArenaType type);
// Those that are missing come back with the new day.
void AddPlays(SocialTurn& turn, ArenaType type, int32_t n);

// Nobody can fight somebody who has a team missing.
bool HasAllTeams(const SocialTurn& turn, const Opponent& who, ArenaType type);
// Somebody stands at each place, always the same: another player of this machine, or people of the tables, who are
// stronger the higher they stand.
Opponent WhoStandsAt(const SocialTurn& turn, ArenaType type, int32_t place);
rocache::ReadOnlyArenaUser ShowPlace(const SocialTurn& turn, ArenaType type, int32_t place);

// This one or, where another player stands there, the next below. For who comes to a place without a victory.
int32_t FreePlace(const SocialTurn& turn, ArenaType type, int32_t place);

// Where to look for opponents: well above the player, just above them and just below, each time with others there.
std::vector<int32_t> PlacesToFight(const SocialTurn& turn, ArenaType type, int32_t own);

// After a victory over somebody better.
void TakePlace(SocialTurn& turn, ArenaType type, proto::UserArenaInfo& arena, int32_t place);

} // namespace servers
