#pragma once

#include <optional>
#include <vector>

#include "data/tables/RegulationTables.h"
#include "records/data/PvpAndRaids.h"
#include "records/player/Events.h"
#include "servers/SocialTurn.h"

// The cup of limited PvP: a week of three phases. On each day the player meets three others and fights for the places
// among the four; places bring winning points, and these lead from class to class when a phase ends.
namespace servers {

struct LimitedPvpRound {
  int32_t phase = 0; // both from 1 on
  int32_t day = 0;
  int64_t start_time = 0; // of the battles
  int64_t end_time = 0;

  bool Has(int64_t time) const { return time >= start_time && time < end_time; }
};

struct LimitedPvpEvent {
  proto::EventTopCacheInfo info; // with the times of this turn
  std::vector<LimitedPvpRound> rounds;

  const LimitedPvpRound& RoundAt(int64_t time) const; // up to its end; the last one afterwards, too
  EventLimitedPvpScheduleType PeriodAt(int64_t time) const;
  bool IsLastPhase(const LimitedPvpRound& round) const { return round.phase == rounds.back().phase; }
};
// Refuses one that isn't there, or can't be seen now.
LimitedPvpEvent OpenLimitedPvp(const SocialTurn& turn, int32_t event_topid);
std::optional<LimitedPvpEvent> FindLimitedPvp(const SocialTurn& turn, int32_t event_topid);
// The one that ran on that game day.
std::optional<LimitedPvpEvent> FindLimitedPvp(const SocialTurn& turn, int32_t event_topid, int32_t gameDay);
// In which a battle has ended; nothing for one that came too late.
std::optional<LimitedPvpRound> RoundOf(const SocialTurn& turn, const EndedBattle& end);

// Whenever the player asks for it: rewards the places of a day that has passed, settles the class after a phase, and
// brings new rivals on a new day.
void EnterLimitedPvp(SocialTurn& turn, const LimitedPvpEvent& event);
// The same rewards for who doesn't come back to its page.
void SettleLastCup(SocialTurn& turn);

// What is stronger than usual on that day.
std::vector<CompetitionCondition> RulesOf(const SocialTurn& turn, const LimitedPvpRound& round);
Opponent OpponentOf(const SocialTurn& turn, const LimitedPvpRival& rival);

// All that the pages show of it now.
proto::EventLimitedPvpInfo TellLimitedPvp(const SocialTurn& turn, const LimitedPvpEvent& event);
constexpr int32_t battlesADay = 5;
std::vector<int32_t> FoughtRivals(const LimitedPvpProgress& progress);
int32_t TotalScore(const LimitedPvpProgress& progress);

// What a battle is worth, and for what.
std::vector<proto::EventLimitedPvpBattlePointDetail> ScoresOf(const EndedBattle& end);
int32_t PointsOf(const EndedBattle& end); // altogether

} // namespace servers
