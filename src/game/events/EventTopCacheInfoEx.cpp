/*
 * Answers questions about an event top from its cached record and the clock: whether it is
 * announced or running, what kind it is, and which day, season or round it has reached. Nothing is
 * stored here, so answers change as time passes. Calendar steps are done in the game's time zone
 * and turned back into Unix time before they leave in a Schedule. The guild battle, flood and
 * limited PvP parts read only the first entry of their lists. The helpers on top return pointers
 * into the record, which must outlive them.
 */
#include "game/events/EventTopCacheInfoEx.h"

#include <algorithm>
#include <chrono>
#include <limits>

#include "data/tables/CardId.h"
#include "data/time/SvTime.h"
#include "data/time/UnixTime.h"

using engine::DateTime;

namespace EventTopCacheInfoEx {
namespace {

bool HasStories(const Info& info) {
  return !info.stories.empty() || !info.story_republishes.empty();
}

// Dates as a clock in the game's time zone shows them.

DateTime GameTime(int64_t unix_time) {
  return UnixTime::FromUnixTimeToJapan(unix_time);
}

int64_t FromGameTime(DateTime time) {
  return UnixTime::ToUnixTime(UnixTime::FromJapanToUnixDateTime(time));
}

// When the game day begins that has the date of `time`, or one some days later.
DateTime DateChange(DateTime time, int32_t days) {
  // The clock time is dropped first. If days change at 4:00, 10 May 02:00 with 1 day gives 11 May
  // 04:00, although 02:00 still belongs to the game day before.
  return time.Date() + std::chrono::days(days) + std::chrono::hours(SvTime::GetDateChangeHour());
}

const cache::ScheduleStartEndSimple* FindBattleWindow(const Info& info, int32_t day) {
  // Days count from 1 and the list from 0. Testing for day < 1 first also keeps the cast below
  // from turning a negative day into a huge one.
  if (info.guild_battles.empty() || day < 1) return nullptr;
  const auto& days = info.guild_battles[0].boss_schedules;
  if (static_cast<size_t>(day) > days.size() || days[day - 1].battle_limit_schedule.empty()) return nullptr;
  return &days[day - 1].battle_limit_schedule[0];
}

const cache::EventFloodCoopSeasonCache* FindSeason(const Info& info, int32_t season) {
  if (info.flood_coops.empty()) return nullptr;
  const auto& seasons = info.flood_coops[0].seasons;
  // A season listed without schedules is treated as if it weren't there.
  const auto found = std::ranges::find_if(
      seasons, [&](const auto& entry) { return entry.season == season && !entry.schedules.empty(); });
  return found == seasons.end() ? nullptr : &*found;
}

Schedule Whole(int64_t start, int64_t end) {
  return {.start_time = start, .end_time = end, .open_time = start, .close_time = end};
}

int32_t RoundOf(const cache::EventLimitedPvpTypeScheduleInfoCache& entry) {
  // A day of 0 counts as round 1. Both the search for the current stage and the later search for
  // its entry go through here, so their rounds match.
  return std::max(entry.day, 1);
}

} // namespace

bool IsAvailable(const Info& info) {
  return ScheduleSimpleEx::Available(info.schedule);
}

bool IsNotice(const Info& info) {
  return ScheduleSimpleEx::Available(info.schedule.start_time, info.main_schedule.start_time);
}

bool IsHeld(const Info& info) {
  // This reaches past the end of main_schedule, so an event can be held while IsOpen is already
  // false.
  return ScheduleSimpleEx::Available(info.main_schedule.start_time, info.schedule.end_time);
}

bool IsOpen(const Info& info) {
  return ScheduleSimpleEx::Available(info.main_schedule);
}

ContentType GetEventContentType(const Info& info) {
  // The order decides when an event has several parts. Stories win over raids and guild battles
  // here, while GetEventStoryType asks for those first: an event with stories and a raid is
  // StoryEvent here and Raid there. A flood isn't named by its stories, and with nothing else it
  // ends as Home.
  if (HasStories(info) && info.flood_coops.empty()) return ContentType::StoryEvent;
  if (!info.recapture_battle.empty()) return ContentType::EventRecaptureBattle;
  if (!info.raids.empty()) return ContentType::EventRaid;
  if (!info.guild_battles.empty()) return ContentType::EventGuildBattle;
  if (!info.worlds.empty()) return ContentType::EventWorldStepupCount;
  if (!info.limited_pvps.empty()) return ContentType::EventLimitedPvp;
  return ContentType::Home;
}

EventStoryType GetEventStoryType(const Info* info) {
  using enum EventStoryType;
  if (!info) return None;
  if (!info->guild_battles.empty()) {
    const cache::EventGuildBattleCache& battle = info->guild_battles[0];
    if (!battle.preliminary.empty()) return GuildPreliminary;
    return battle.guild_battle_type == GuildBattleType::EventRaidLeague ? GuildLeague : GuildRaid;
  }
  if (!info->raids.empty()) return Raid;
  if (HasStories(*info) && info->flood_coops.empty()) return Story;
  if (!info->worlds.empty()) return World;
  if (!info->competitions.empty()) return Auction;
  if (!info->drop_story_event_points.empty()) return StoryEventPoint;
  if (!info->recapture_battle.empty()) return RecaptureBattle;
  if (!info->flood_coops.empty()) return EventFloodCoop;
  if (!info->limited_pvps.empty()) return LimitedPvp;
  return info->panel_missions.empty() ? None : PanelMission;
}

bool IsEventFloodCoopEvent(const Info* info) {
  return info && !info->flood_coops.empty();
}

bool IsPanelMissionsEvent(const Info* info) {
  return info && !info->panel_missions.empty();
}

bool IsNewAdditionalStoryEvent(const Info* info) {
  return info && !info->drop_story_event_points.empty();
}

bool IsValidStory(const Info* info) {
  const auto has = [](const std::vector<cache::EventStoryCache>& stories, ZunEventType type) {
    return std::ranges::any_of(stories, [type](const auto& story) { return story.event_info.event_type == type; });
  };
  // Each list is searched for its own type only; a Story entry among the republished ones doesn't
  // count.
  return info &&
         (has(info->stories, ZunEventType::Story) || has(info->story_republishes, ZunEventType::StoryRepublish));
}

std::vector<int32_t> GetEventTopCardImageIDs(const Info* info) {
  std::vector<int32_t> images;
  if (!info) return images;
  // Republished stories are used only when there are no others; the two lists are never mixed.
  for (const cache::EventStoryCache& story : info->stories.empty() ? info->story_republishes : info->stories) {
    for (const int32_t cardid : story.top_cardids) {
      if (cardid != 0) images.push_back(CardId::GetImageId(cardid));
    }
  }
  return images;
}

int32_t TodayCount(const Info& info) {
  const DateTime now = SvTime::NowLocal();
  // For a start on 10 May and a change of day at 4:00, 12 May 03:00 gives 2 and 12 May 05:00 gives
  // 3. Before the change of day on the first date it is 0.
  const int32_t days = (now.Date() - GameTime(info.main_schedule.start_time).Date()).Days();
  return now.Hour() < SvTime::GetDateChangeHour() ? days : days + 1;
}

Schedule GetGuildBattleBossSchedule(const Info& info, int32_t day) {
  if (info.guild_battles.empty()) return {};
  if (day < 1) day = TodayCount(info);
  if (const auto* window = FindBattleWindow(info, day)) {
    return {.start_time = window->start_time, .end_time = window->end_time};
  }
  const int64_t start = info.main_schedule.start_time;
  const DateTime first = GameTime(start);
  // Without a battle window the whole game day counts. If the event starts on 10 May and days
  // change at 4:00, day 1 runs from the event's own start to 11 May 04:00, and day 2 from then to
  // 12 May 04:00.
  return {.start_time = day == 1 ? start : FromGameTime(DateChange(first, day - 1)),
          .end_time = FromGameTime(DateChange(first, day))};
}

// From the full hour after the battle to the minute before the day changes.
Schedule GetGuildBattleRestSchedule(const Info& info, int32_t day) {
  if (info.guild_battles.empty()) return {};
  if (day < 1) day = TodayCount(info);
  const auto* battle = FindBattleWindow(info, day);
  if (!battle) return {};
  // The added minute carries an end of 21:59 over to 22:00 before the minutes are cut off; without
  // it the rest would start at 21:00. An end of 22:00 still gives 22:00.
  const DateTime end = GameTime(battle->end_time) + std::chrono::minutes(1);
  return {.start_time = FromGameTime(end.Date() + std::chrono::hours(end.Hour())),
          .end_time = FromGameTime(DateChange(GameTime(battle->start_time), 1) - std::chrono::minutes(1))};
}

std::optional<std::vector<Schedule>> GetFloodCoopSeasonScheduleList(const Info& info, int32_t season) {
  // No value means that there is no flood at all; an empty list means that the flood lacks this
  // season.
  if (info.flood_coops.empty()) return std::nullopt;
  std::vector<Schedule> windows;
  if (const auto* found = FindSeason(info, season)) {
    for (const cache::ScheduleEventFloodCoopCache& day : found->schedules) {
      if (day.battle_limit_schedule.empty()) continue;
      windows.push_back(Whole(day.battle_limit_schedule[0].start_time, day.battle_limit_schedule[0].end_time));
    }
  }
  return windows;
}

std::optional<Schedule> GetFloodCoopSeasonSchedule(const Info& info, int32_t season) {
  const auto windows = GetFloodCoopSeasonScheduleList(info, season);
  if (!windows || windows->empty()) return std::nullopt;
  // Start and end are searched separately, so the windows needn't be in order. Pauses between them
  // are covered by the result.
  return Whole(std::ranges::min(*windows, {}, &Schedule::start_time).start_time,
               std::ranges::max(*windows, {}, &Schedule::end_time).end_time);
}

int32_t GetEventFloodCoopCurrentSeason(const Info& info) {
  for (int32_t season = 1;; season++) {
    const auto windows = GetFloodCoopSeasonScheduleList(info, season);
    // This ends the loop: the first season without windows stops the count, so one behind a gap
    // would never be reached. It is also the way out during a pause between two windows, as each
    // window is tested by itself.
    if (!windows || windows->empty()) return -1;
    if (std::ranges::any_of(*windows, [](const Schedule& window) { return ScheduleSimpleEx::Available(window); })) {
      return season;
    }
  }
}

LimitedPvpStage GetLimitedPvpNowScheduleInfo(const Info& info, bool is_ignore_result) {
  LimitedPvpStage stage;
  if (info.limited_pvps.empty()) return stage;
  const auto& phases = info.limited_pvps[0].schedules;
  for (size_t phase = 0; phase < phases.size(); phase++) {
    for (const auto& entry : phases[phase].type_schedules) {
      // Leaving results out lets another entry that runs at the same time be found. If several
      // fit, the last one wins, as later ones overwrite the stage.
      if (is_ignore_result && entry.sched_type == EventLimitedPvpScheduleType::Result) continue;
      if (!ScheduleSimpleEx::Available(entry.start_time, entry.end_time)) continue;
      stage = {.phase = static_cast<int32_t>(phase),
               .round = RoundOf(entry),
               .sched_type = entry.sched_type,
               .is_last_phase = phase + 1 == phases.size()};
    }
  }
  return stage;
}

int32_t GetLimitedPvpNowScheduleInfoDateValue(const Info& info) {
  using enum EventLimitedPvpScheduleType;
  constexpr int32_t over = std::numeric_limits<int32_t>::max();
  const LimitedPvpStage stage = GetLimitedPvpNowScheduleInfo(info, true);
  if (stage.sched_type == None || (stage.sched_type == Summary && stage.is_last_phase)) return over;
  // Battle in round 2 of the first phase gives 1000 + 200 + 2 = 1202. Types other than Battle
  // share the final 1, so a change between two of them within a round leaves the number as it is.
  return 1000 * (stage.phase + 1) + 100 * stage.round + (stage.sched_type == Battle ? 2 : 1);
}

std::optional<Schedule> GetLimitedPvpNowSchedule(const Info& info) {
  const LimitedPvpStage stage = GetLimitedPvpNowScheduleInfo(info, true);
  if (stage.phase < 0) return std::nullopt;
  const auto& entries = info.limited_pvps[0].schedules[stage.phase].type_schedules;
  // The result needs no check against the end: the stage was taken from this very list, so an
  // entry with its round and type exists.
  const auto entry = std::ranges::find_if(
      entries, [&](const auto& one) { return RoundOf(one) == stage.round && one.sched_type == stage.sched_type; });
  return Whole(entry->start_time, entry->end_time);
}

std::string GetEventInformationCheckedTypeKey(const Info& info) {
  // Event top 1203 gives EventInformationCheckedType1203. Changing the prefix would make devices
  // lose what they remember.
  return std::string(EventInformationCheckedTypeName) + std::to_string(info.event_topid);
}

std::string GetEventInformationCheckedDateKey(const Info& info) {
  return std::string(EventInformationCheckedDateName) + std::to_string(info.event_topid);
}

} // namespace EventTopCacheInfoEx
