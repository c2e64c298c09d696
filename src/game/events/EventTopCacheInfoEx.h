#pragma once

#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <type_traits>
#include <vector>

#include "data/time/ScheduleSimpleEx.h"
#include "engine/describe/Description.h"
#include "records/enums/Home.h"
#include "records/player/Events.h"

// What sort of event an event top is about; screens choose their texts and pictures by it.
enum class EventStoryType : int32_t {
  None,
  Story,
  Raid,
  GuildRaid,
  GuildPreliminary,
  GuildLeague,
  StoryEventPoint,
  EventFloodCoop,
  PanelMission,
  RecaptureBattle,
  LimitedPvp,
  World,
  Auction,
};
ENUM_NAMES(EventStoryType, None, Story, Raid, GuildRaid, GuildPreliminary, GuildLeague, StoryEventPoint, EventFloodCoop,
           PanelMission, RecaptureBattle, LimitedPvp, World, Auction)

// The id of an event is that of its event top and an index there: 120305 is the event 5 of the event top 1203.
namespace EventCacheEx {

constexpr int32_t EventIdToEventTopId(int32_t eventid) {
  return eventid / 100;
}
constexpr int32_t GetTopID(const cache::EventCache& cache) {
  return EventIdToEventTopId(cache.eventid);
}
constexpr int32_t GetIndex(const cache::EventCache& cache) {
  return cache.eventid % 100;
}

} // namespace EventCacheEx

// Questions about an event top. It is announced from the start of `schedule`, played during `main_schedule`, and seen
// until the end of `schedule`.
namespace EventTopCacheInfoEx {

using Info = proto::EventTopCacheInfo;
using Schedule = cache::ScheduleSimple;

bool IsAvailable(const Info& info); // at all
bool IsNotice(const Info& info);    // announced, but not begun
bool IsHeld(const Info& info);      // begun, and still to be seen
bool IsOpen(const Info& info);      // played

// What it is about. Null is nothing.
ContentType GetEventContentType(const Info& info);
EventStoryType GetEventStoryType(const Info* info);
bool IsEventFloodCoopEvent(const Info* info);
bool IsPanelMissionsEvent(const Info* info);
bool IsNewAdditionalStoryEvent(const Info* info);
bool IsValidStory(const Info* info);
// The pictures of the cards on its page.
std::vector<int32_t> GetEventTopCardImageIDs(const Info* info);

// The game day of the event, which is 1 on the first one.
int32_t TodayCount(const Info& info);

// When a guild battle is fought on that day, and when it rests after that. A day below 1 is today. Without times where
// there is none.
Schedule GetGuildBattleBossSchedule(const Info& info, int32_t day);
Schedule GetGuildBattleRestSchedule(const Info& info, int32_t day);

// A season of a flood has several windows; they are counted from 1 without gaps. Nothing, or -1, where there is none.
std::optional<std::vector<Schedule>> GetFloodCoopSeasonScheduleList(const Info& info, int32_t season);
std::optional<Schedule> GetFloodCoopSeasonSchedule(const Info& info, int32_t season); // from the first to the last one
int32_t GetEventFloodCoopCurrentSeason(const Info& info);

// Where a limited PvP stands now.
struct LimitedPvpStage {
  int32_t phase = -1; // from 0
  int32_t round = -1; // from 1
  EventLimitedPvpScheduleType sched_type{};
  bool is_last_phase = false;
};
LimitedPvpStage GetLimitedPvpNowScheduleInfo(const Info& info, bool is_ignore_result);
// The same as one number, to compare it with what the player has seen last.
int32_t GetLimitedPvpNowScheduleInfoDateValue(const Info& info);
std::optional<Schedule> GetLimitedPvpNowSchedule(const Info& info);

// Under which this device remembers what the information page showed last.
inline constexpr std::string_view EventInformationCheckedTypeName = "EventInformationCheckedType";
inline constexpr std::string_view EventInformationCheckedDateName = "EventInformationCheckedDate";
std::string GetEventInformationCheckedTypeKey(const Info& info);
std::string GetEventInformationCheckedDateKey(const Info& info);

// The kinds of caches that are told apart by the event in them.
template <class Cache, class... Kinds>
inline constexpr bool isOneOf = (std::same_as<Cache, Kinds> || ...);
template <class Cache>
inline constexpr bool hasSearchedEvent =
    isOneOf<Cache, cache::EventStoryCache, cache::EventPointCache, cache::EventTrailerCache,
            cache::EventCardLimitBreakCache, cache::EventBossCache, cache::EventGachaBoxCache,
            cache::EventBattleBoostCache, cache::EventCoopBoostCache, cache::EventRaidBoostCache,
            cache::EventUIMissionCache, cache::EventSpecialMissionCache, cache::EventDungeonCache,
            cache::EventBonusCache, cache::EventGuildBattleCache>;

template <class Cache>
bool IsMatch(const Cache& cache, ZunEventType event_type, bool is_check_schedule) {
  if constexpr (std::same_as<Cache, cache::EventCache>) {
    return cache.event_type == event_type && (!is_check_schedule || ScheduleSimpleEx::Available(cache.schedule));
  } else if constexpr (hasSearchedEvent<Cache>) {
    return IsMatch(cache.event_info, event_type, is_check_schedule);
  } else if constexpr (std::same_as<Cache, cache::EventTotalBeatCache>) {
    return cache.event_type == event_type;
  } else {
    return std::same_as<Cache, cache::EventHomeEffectCache>;
  }
}

// Calls `cb` for the caches of that type, one after the other; with `is_check_schedule` only for those that run now.
template <class Cache>
void MultiFind(const std::vector<Cache>& event_caches, ZunEventType event_type, auto cb, bool is_check_schedule) {
  for (const Cache& cache : event_caches) {
    if (IsMatch(cache, event_type, is_check_schedule)) cb(cache);
  }
}
// Only when the event top is that one.
template <class Cache>
void MultiFind(const Info& info, int32_t event_top_id, const std::vector<Cache>& event_caches, ZunEventType event_type,
               auto cb, bool is_check_schedule) {
  if (info.event_topid == event_top_id) MultiFind(event_caches, event_type, cb, is_check_schedule);
}

} // namespace EventTopCacheInfoEx
