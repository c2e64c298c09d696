#pragma once

#include "records/enums/Home.h"
#include "servers/SocialTurn.h"

// What players do, counted, and the missions that ask for it.
namespace servers {

// For the player's records and for the missions that name them: Count(turn, RecordCountType::CardRankup).
void Count(SocialTurn& turn, RecordCountType kind, int32_t param = 0, int64_t n = 1);
// For what only missions ask for, such as gachas: Count(turn, CompleteCountType::GachaExecuteCount, gachaid, 10).
void Count(SocialTurn& turn, CompleteCountType kind, int32_t param = 0, int64_t n = 1);
// For the missions of all events in whose time it is done, whatever else they name.
void CountInEvents(SocialTurn& turn, CompleteCountType kind, int64_t n);

// Looks at all missions whose goal can be read off the player's data: ranks, stories, cards. Runs after each request.
void JudgeMissions(SocialTurn& turn);

// Opens the missions that there are now, again those whose day, week or event has begun since the former day, and takes
// back the others, also those that the game has no longer. What was earned and not fetched goes to the present box.
void RenewMissions(SocialTurn& turn, int32_t formerDay);

// What they give who has the daily pass, for the page that sells it.
std::vector<proto::MissionPassMissionOneInfo> MissionsOfDailyPass(const SocialTurn& turn);

} // namespace servers
