/*
 * Checks the functions that read an event's cached data: its periods, its kind, its days, its
 * seasons and stages, and the caches that belong to it. The fixture holds one event whose main
 * schedule lies within a longer one, and the tests add contents to it step by step. Many answers
 * depend on the present time, so SetTime moves the clock and SvTime together before they are asked
 * for.
 */
#include "data/time/SvTime.h"
#include "data/time/UnixTime.h"
#include "game/events/EventTopCacheInfoEx.h"
#include "tests/data/player/PlayerDataTest.h"

using namespace EventTopCacheInfoEx;
using testing::ElementsAre;

namespace {

constexpr int64_t hour = 3600, day = 24 * hour;
constexpr int64_t noon = 1'704'078'000; // 2024-01-01 12:00 in the game's time zone

struct EventTopTest : PlayerDataTest {
  EventTopTest() { SetTime(noon); }
  void SetTime(int64_t unixTime) {
    clock.unixTime = double(unixTime);
    SvTime::Setup(unixTime);
  }
  // Times are written as hours after noon and cut to five characters. Seconds are dropped first by
  // the whole division by 60, so 1019 minutes become 16.98. A schedule without an end gives an
  // empty text.
  static std::string Hours(const Schedule& schedule) {
    const auto text = [](int64_t time) { return std::to_string((time - noon) / 60 / 60.0).substr(0, 5); };
    return schedule.end_time == 0 ? "" : text(schedule.start_time) + " to " + text(schedule.end_time);
  }

  proto::EventTopCacheInfo event{.event_topid = 12,
                                 .schedule = {.start_time = noon - day, .end_time = noon + 3 * day},
                                 .main_schedule = {.start_time = noon, .end_time = noon + 2 * day}};
};

} // namespace

TEST_F(EventTopTest, IsAnnouncedPlayedAndSeen) {
  const auto periods = [&](int64_t time) {
    SetTime(time);
    // The letters show how the periods overlap. The event is available during the outer schedule,
    // announced until the main one starts, held from then until the outer end, and open during the
    // main one. Each period includes its start but not its end.
    return std::string(IsAvailable(event) ? "a" : "") + (IsNotice(event) ? "n" : "") + (IsHeld(event) ? "h" : "") +
           (IsOpen(event) ? "o" : "");
  };
  EXPECT_EQ(periods(noon - day - 1), "");
  EXPECT_EQ(periods(noon - 1), "an");
  EXPECT_EQ(periods(noon), "aho");
  EXPECT_EQ(periods(noon + 2 * day), "ah");
  EXPECT_EQ(periods(noon + 3 * day), "");
}

TEST_F(EventTopTest, IsAboutWhatItHolds) {
  // The contents are added to the same event one after another, so each new expectation also shows
  // which kind wins over those already there: guild battles over floods, and floods over stories.
  const auto kind = [&] { return std::pair(GetEventContentType(event), GetEventStoryType(&event)); };
  EXPECT_EQ(kind(), std::pair(ContentType::Home, EventStoryType::None));
  event.stories.emplace_back();
  EXPECT_EQ(kind(), std::pair(ContentType::StoryEvent, EventStoryType::Story));
  EXPECT_FALSE(IsValidStory(&event));
  // An entry alone doesn't make a valid story; its event type has to say so too.
  event.stories[0].event_info.event_type = ZunEventType::Story;
  EXPECT_TRUE(IsValidStory(&event));
  event.flood_coops.emplace_back();
  EXPECT_EQ(kind(), std::pair(ContentType::Home, EventStoryType::EventFloodCoop));
  event.guild_battles.push_back({.guild_battle_type = GuildBattleType::EventRaidLeague});
  EXPECT_EQ(kind(), std::pair(ContentType::EventGuildBattle, EventStoryType::GuildLeague));
  event.guild_battles[0].preliminary = {0};
  EXPECT_EQ(kind().second, EventStoryType::GuildPreliminary);
  EXPECT_EQ(GetEventStoryType(nullptr), EventStoryType::None);
}

TEST_F(EventTopTest, ItsDaysChangeWithTheGames) {
  settings.DateChangeHour = 5;
  // Days are counted from the main schedule's start, not the outer one's. Noon plus 17 hours is
  // 5:00, when the second day begins, and plus 41 the third. Noon minus 8 is 4:00, still the game
  // day before, hence 0.
  const std::pair<int64_t, int> days[] = {{0, 1}, {16, 1}, {17, 2}, {40, 2}, {41, 3}, {-8, 0}};
  for (const auto& [hours, expected] : days) {
    SetTime(noon + hours * hour);
    EXPECT_EQ(TodayCount(event), expected) << hours;
  }

  SetTime(noon);
  EXPECT_EQ(Hours(GetGuildBattleBossSchedule(event, 1)), "") << "there is no guild battle";
  event.guild_battles.resize(1);
  // The first day is short, as it runs from the start at noon to the change at 5:00. The second
  // has its full 24 hours.
  EXPECT_EQ(Hours(GetGuildBattleBossSchedule(event, 0)), "0.000 to 17.00");
  EXPECT_EQ(Hours(GetGuildBattleBossSchedule(event, 2)), "17.00 to 41.00");
  EXPECT_EQ(Hours(GetGuildBattleRestSchedule(event, 1)), "");
  // With a window of its own the battle ends after 10 hours, and what remains of the day is rest.
  // Without one, as just before, the battle fills the day and there is no rest.
  event.guild_battles[0].boss_schedules = {{.battle_limit_schedule = {{uint32_t(noon), uint32_t(noon + 10 * hour)}}}};
  EXPECT_EQ(Hours(GetGuildBattleBossSchedule(event, 1)), "0.000 to 10.00");
  EXPECT_EQ(Hours(GetGuildBattleRestSchedule(event, 1)), "10.00 to 16.98") << "22:00 to 4:59";
}

TEST_F(EventTopTest, FloodsHaveSeasonsOfSeveralWindows) {
  const auto window = [](int64_t from, int64_t to) {
    return cache::ScheduleEventFloodCoopCache{
        .battle_limit_schedule = {{uint32_t(noon + from * hour), uint32_t(noon + to * hour)}}};
  };
  EXPECT_FALSE(GetFloodCoopSeasonScheduleList(event, 1));
  // Season 1 has its windows in the wrong order and a gap between them, season 2 is missing, and
  // season 4 has a schedule without windows.
  event.flood_coops = {{.seasons = {{.season = 1, .schedules = {window(5, 6), window(1, 2)}},
                                    {.season = 3, .schedules = {window(8, 9)}},
                                    {.season = 4, .schedules = {{}}}}}};
  EXPECT_EQ(GetFloodCoopSeasonScheduleList(event, 1)->size(), 2u);
  // The two windows are joined from the earliest start to the latest end, with the gap from 2 to 5
  // included.
  EXPECT_EQ(Hours(*GetFloodCoopSeasonSchedule(event, 1)), "1.000 to 6.000");
  EXPECT_FALSE(GetFloodCoopSeasonSchedule(event, 2));
  EXPECT_FALSE(GetFloodCoopSeasonSchedule(event, 4)) << "it has no windows";
  // Unlike the joined schedule, the current season heeds the gap: at hour 3 there is none, and at
  // hour 5 season 1 is back.
  const std::pair<int64_t, int> seasons[] = {{0, -1}, {1, 1}, {3, -1}, {5, 1}, {8, -1}};
  for (const auto& [hours, expected] : seasons) {
    SetTime(noon + hours * hour);
    EXPECT_EQ(GetEventFloodCoopCurrentSeason(event), expected) << hours;
  }
}

TEST_F(EventTopTest, LimitedPvpGoesThroughItsStages) {
  using enum EventLimitedPvpScheduleType;
  // Here from and to are seconds after noon, not hours, so that each stage lasts one second.
  const auto entry = [](int32_t round, EventLimitedPvpScheduleType type, int64_t from, int64_t to) {
    return cache::EventLimitedPvpTypeScheduleInfoCache{
        .day = round, .sched_type = type, .start_time = uint32_t(noon + from), .end_time = uint32_t(noon + to)};
  };
  EXPECT_EQ(GetLimitedPvpNowScheduleInfoDateValue(event), INT32_MAX);
  EXPECT_FALSE(GetLimitedPvpNowSchedule(event));
  event.limited_pvps = {{.schedules = {{{entry(0, Matching, 0, 1), entry(2, Battle, 1, 2), entry(2, Summary, 2, 3),
                                         entry(2, Result, 2, 3)}},
                                       {{entry(1, Matching, 3, 4), entry(1, Summary, 4, 5)}}}}};
  // The thousands tell which of the two lists holds the present stage, counted from 1, and the
  // hundreds its round, where round 0 gives 1 as well. The last Summary has no value, though its
  // schedule is still found.
  const int values[] = {1101, 1202, 1201, 2101, INT32_MAX};
  for (int second = 0; second < 5; second++) {
    SetTime(noon + second);
    EXPECT_EQ(GetLimitedPvpNowScheduleInfoDateValue(event), values[second]) << second;
    EXPECT_EQ(GetLimitedPvpNowSchedule(event)->start_time, noon + second);
  }
  // Summary and Result share this second, and Result is the one given.
  SetTime(noon + 2);
  EXPECT_EQ(GetLimitedPvpNowScheduleInfo(event, false).sched_type, Result);
}

TEST_F(EventTopTest, CachesAreFoundByTheirType) {
  std::vector<int32_t> found;
  const auto note = [&](const auto& cache) { found.push_back(cache.event_info.eventid); };
  const cache::ScheduleSimple over{.start_time = 1, .end_time = 2};
  const std::vector<cache::EventPointCache> points = {
      {.event_info = {.eventid = 1201, .event_type = ZunEventType::Mission}},
      {.event_info = {.eventid = 1202, .event_type = ZunEventType::Mission, .schedule = over}},
      {.event_info = {.eventid = 1203, .event_type = ZunEventType::Boss}}};
  // With false at the end, the event that is over is found as well; with true, 1202 is passed
  // over. Asking for top id 13 finds nothing, because these ids belong to 12.
  MultiFind(points, ZunEventType::Mission, note, false);
  MultiFind(event, 12, points, ZunEventType::Mission, note, true);
  MultiFind(event, 13, points, ZunEventType::Mission, note, false);
  MultiFind(std::vector<cache::EventPanelMissionCache>(1), ZunEventType::None, note, false);
  EXPECT_THAT(found, ElementsAre(1201, 1202, 1201));
  // An event id is the top id times 100 plus an index: 1203 gives 12 and 3.
  EXPECT_EQ(EventCacheEx::GetTopID(points[2].event_info), 12);
  EXPECT_EQ(EventCacheEx::GetIndex(points[2].event_info), 3);
}
