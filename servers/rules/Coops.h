#pragma once

#include "records/data/Arena.h"
#include "servers/SocialTurn.h"
#include "servers/battle/Battle.h"

// Co-op quests, the usual ones and those of floods. What their games give waits until the list of quests fetches it.
namespace servers {

class Room;
struct PersonRow;

// Coop, or EventFloodCoop for those of floods.
BattleType BattleTypeOf(int32_t coopid);
// By which terms it is fought: an endless flood ends after so many turns.
BattleTerms TermsOfCoop(int32_t coopid);
// What the damage in an endless one is called, by content/server/damageranks.csv.
std::vector<Battle::DamageRank> DamageRanks(const SocialTurn& turn);
// What the tables know of it, with the rewards of a victory.
proto::CoopInfo CoopOf(const SocialTurn& turn, int32_t coopid);

// Somebody always needs help there who is about as far as the player.
const PersonRow& WhoWaits(const SocialTurn& turn, int32_t coopid);
// How grown the cards are of those whom the house sends along.
int32_t LevelOfCompany(const SocialTurn& turn, int32_t coopid);
// And what the person with that number brings: a team of the same number, see TeamOf.
std::vector<Fighter> PartyOfCompany(const SocialTurn& turn, int32_t coopid, int32_t number);

// Where the player has fought with others, as long as these may meet again. Null when there is none.
std::shared_ptr<Room> FormerRoom(const SocialTurn& turn);

// For all players who have left a battle that is over now, also for those who went ahead of the others.
void KeepCoopGames(SocialTurn& turn);
std::vector<proto::CoopHistoryInfo> WaitingCoopGames(SocialTurn& turn, BattleType type);
// Pays the game out and forgets it. Nothing when no such game waits, since each is paid once.
std::optional<proto::CoopReceiveHistoryInfo> ReceiveCoopGame(SocialTurn& turn, BattleType type, int32_t history_time);

} // namespace servers
