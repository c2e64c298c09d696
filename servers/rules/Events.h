#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "records/data/Common.h"
#include "records/player/Events.h"
#include "servers/SocialTurn.h"

// Events, and what else comes back again and again. content/server/turns.csv says after how many days; times in the
// records of such things are hours from the beginning of a turn.
namespace servers {

// The game day on which the turn began that runs on the given one; 0 for what is always there.
int32_t FirstDayOfTurn(const SocialTurn& turn, std::string_view kind, int32_t id, int32_t day);
int32_t FirstDayOfNextTurn(const SocialTurn& turn, std::string_view kind, int32_t id, int32_t day);

// Moves all schedules in the record to the turn that runs now: MoveToThisTurn(turn, gacha, "Gacha", gachaid).
void MoveToThisTurn(const SocialTurn& turn, const engine::Type& type, void* record, std::string_view kind, int32_t id);
template <class Record>
void MoveToThisTurn(const SocialTurn& turn, Record& record, std::string_view kind, int32_t id) {
  MoveToThisTurn(turn, engine::typeOf<Record>, &record, kind, id);
}

bool IsRunning(const SocialTurn& turn, const cache::ScheduleSimple& schedule);

// Those of everybody, with the times of this turn.
std::vector<proto::EventTopCacheInfo> Events(const SocialTurn& turn);
std::optional<proto::EventTopCacheInfo> FindEvent(const SocialTurn& turn, int32_t event_topid);
// With those of the turn that runs on that game day.
std::optional<proto::EventTopCacheInfo> FindEvent(const SocialTurn& turn, int32_t event_topid, int32_t gameDay);
// When the event is played in the turn of it that runs on that game day.
cache::ScheduleSimple PlayedOn(const SocialTurn& turn, const proto::EventTopCacheInfo& event, int32_t gameDay);

// What the battles of an event cost: some each day, for whoever visits it.
void GiveTicketsOfDay(SocialTurn& turn, RewardType tickets, int32_t event_topid);

// So many materials make another one; campaigns make it cheaper.
int32_t ExchangeRate(const SocialTurn& turn);

// What is the same for all players, as it is now.
proto::DiffResultReceiveData EverybodyNow(const SocialTurn& turn);

// For a new day: tells the times of the events, and takes from the player what belongs to turns that have ended.
void RenewEvents(SocialTurn& turn, int32_t formerDay);

} // namespace servers
