/*
 * Pins down how the quest helpers turn the periods of an event into what holds at the present
 * moment. The fixture logs a player in at a fixed second, feeds in event records as JSON and moves
 * the time across the borders of the periods. Results are squeezed into short texts of day
 * numbers, so one comparison covers a whole status. Sums of quest rewards and the names of enemies
 * and chapters are checked as well.
 */
#include "data/tables/TextTables.h"
#include "data/time/SvTime.h"
#include "game/quests/QuestRecords.h"
#include "game/quests/QuestUtility.h"
#include "game/session/GameManager.h"
#include "tests/app/GameDesk.h"
#include "tests/data/tables/TableMaker.h"

using namespace QuestUtility;
using testing::ElementsAre;

namespace {

constexpr int64_t start = 1'700'000'000, day = 86400;

struct QuestUtilityTest : GameDesk {
  QuestUtilityTest() : GameDesk({"HomeTop", "QuestSelectTop"}) {
    SetTime(start);
    Login();
  }
  void SetTime(int64_t unixTime) {
    clock.unixTime = double(unixTime);
    SvTime::Setup(unixTime);
  }
  // Announced for a day, played for two, seen for one more.
  void ReceiveEvent(int id, const std::string& holds) {
    // The text in holds goes raw into the event object, so it must be whole JSON members without a
    // comma at the end. The outer period spans days 0 to 4, the main one days 1 to 3.
    Receive(R"("event_top_cache":[{"modify":[{"event_topid":)" + std::to_string(id) + R"(,"schedule":{"start_time":)" +
            std::to_string(start) + R"(,"end_time":)" + std::to_string(start + 4 * day) +
            R"(},"main_schedule":{"start_time":)" + std::to_string(start + day) + R"(,"end_time":)" +
            std::to_string(start + 3 * day) + "}," + holds + "}]}]");
  }
  // In days since the start.
  static std::string Days(const std::optional<Schedule>& schedule) {
    if (!schedule) return "none";
    return std::to_string((schedule->start_time - start) / day) + "-" +
           std::to_string((schedule->end_time - start) / day);
  }
  static std::string Text(const SessionStatus& status) {
    return Days(status.schedule) + (status.isNotice ? " notice " : " ") + Days(status.notice);
  }
};

} // namespace

TEST_F(QuestUtilityTest, EventsGoThroughThreePeriods) {
  const auto status = [](ContentType type) { return Text(CheckContentSessionStatus(type, 7)); };
  EXPECT_EQ(status(ContentType::EventQuest), "none none");
  ReceiveEvent(7, R"("story_republishes":[{}],"competitions":[{}])");
  EXPECT_EQ(status(ContentType::EventQuest), "1-3 notice 0-1");
  EXPECT_EQ(status(ContentType::EventGuildBattle), "none none");
  EXPECT_EQ(Text(CheckCompetitionSessionStatus()), "1-3 notice 0-1");
  EXPECT_EQ(Text(CheckRecaptureBattleStatus()), "none none");
  EXPECT_EQ(GetSelectEventTopIDContentType(7), ContentType::EventCompetition);
  EXPECT_FALSE(GetEventTopCacheInfoToTopID(7));
  // Here each period is held against the present: on day 0 the main one, which begins on day 1, is
  // missing, while the outer one already runs.
  EXPECT_EQ(Days(CheckContentSchedule(ContentType::EventQuest, 7).main), "none");
  EXPECT_EQ(Days(CheckContentSchedule(ContentType::EventQuest, 7).publish), "0-4");

  SetTime(start + 2 * day);
  EXPECT_EQ(status(ContentType::EventQuest), "1-3 0-1");
  EXPECT_TRUE(GetEventTopCacheInfoToTopID(7));
  // An end is no longer part of its period: at exactly day 3 the main one is over, and the status
  // falls back to the outer one, 0-4.
  SetTime(start + 3 * day);
  EXPECT_EQ(status(ContentType::EventQuest), "0-4 0-1");
  EXPECT_THAT(GetDrawQuestType(), ElementsAre(ContentType::Coop, ContentType::Arena, ContentType::EventCompetition,
                                              ContentType::TrainingCompetition));
  SetTime(start + 4 * day);
  EXPECT_EQ(status(ContentType::EventQuest), "none 0-1");
  EXPECT_EQ(Days(GetCheckContentMainSchedule(ContentType::EventQuest, 7)), "1-3");
}

TEST(QuestRecordsTest, RewardsOfSeveralQuestsAreAddedUp) {
  const auto item = [](int32_t num) { return cache::RewardCommon{.type = RewardType::Item, .id = 1101, .num = num}; };
  const proto::QuestRewardInfo quest{.once_rewards = {}, .rewards = {item(5)}, .battle_rewards = {item(2)}};
  // The same quest twice gives 5 + 5 and 2 + 2. Both sums are of item 1101, yet they stay two
  // entries.
  const auto rewards = ReceiveQuestRewardListReceiveDataEx::GetRewards({{quest, quest}});
  ASSERT_EQ(rewards.size(), 2u);
  EXPECT_EQ(rewards[0].num, 10);
  EXPECT_EQ(rewards[1].num, 4) << "what the battles gave stands by itself";
  proto::QuestInfo one;
  EXPECT_EQ(QuestInfoEx::EnemyName(one), "");
  // A and B are both bosses, and the later one gives the name. C comes last but is no boss.
  one.enemies = {{.name = "A", .is_boss = 1}, {.name = "B", .is_boss = 1}, {.name = "C"}};
  EXPECT_EQ(QuestInfoEx::EnemyName(one), "B");
}

TEST_F(QuestUtilityTest, LimitedPvpIsPlayedUntilItsLastBattle) {
  const auto entry = [](int round, int type, int end) {
    return R"({"day":)" + std::to_string(round) + R"(,"sched_type":)" + std::to_string(type) + R"(,"end_time":)" +
           std::to_string(start + end * day) + "}";
  };
  ReceiveEvent(5, R"("limited_pvps":[{}])");
  EXPECT_EQ(Days(GetCheckContentMainSchedule(ContentType::EventLimitedPvp, 5)), "1-3") << "without any battle";
  // The first phase has one entry, the second has three. The latest end among those of type 2 is
  // day 2, and both periods of the event are cut to it; the entry of type 3, which ends on day 3,
  // doesn't lengthen them.
  ReceiveEvent(5, R"("limited_pvps":[{"schedules":[{"type_schedules":[)" + entry(1, 2, 1) + "]},{\"type_schedules\":[" +
                      entry(1, 2, 1) + "," + entry(2, 2, 2) + "," + entry(2, 3, 3) + "]}]}]");
  EXPECT_EQ(Text(CheckContentSessionStatus(ContentType::EventLimitedPvp, 5)), "1-2 notice 0-1");
  EXPECT_EQ(Days(GetCheckContentSchedule(ContentType::EventLimitedPvp, 5)), "0-2");
  const auto event = Player().event_top_cache().Find(5);
  EXPECT_EQ(event->schedule.end_time, start + 4 * day) << "the player's data stays as it is";

  const auto& phases = event->limited_pvps[0].schedules;
  EXPECT_TRUE(IsLimitedPvpFinalPahse(2, phases) && !IsLimitedPvpFinalPahse(1, phases));
  EXPECT_TRUE(IsLimitedPvpFinalRound(2, phases) && !IsLimitedPvpFinalRound(1, phases));
  EXPECT_FALSE(IsLimitedPvpFinalRound(0, {}));
  EXPECT_TRUE(IsLimitedPvpFinalRound(0, LimitedPvpPhases(1)));
  // At day 2 all entries of type 2 have ended, which leaves the one of type 3 with its end on day
  // 3.
  SetTime(start + 2 * day);
  EXPECT_EQ(GetNowLimitedPvpScheduleType(event.get()), EventLimitedPvpScheduleType::Summary);
}

TEST_F(QuestUtilityTest, WhoeverComesTooLateIsTold) {
  const TableMaker<StringContainer> strings("string",
                                            "group,key,text\nevent_deadline_caution,2,over\nstory_title,6,{0}-{1}\n");
  pages->mainContext->Change("QuestSelectTop");
  Settle();
  int failures = 0;
  const Done fail(network, [&] { failures++; });
  EXPECT_TRUE(IsAvailableMainSchedule(Schedule{}, fail));
  EXPECT_FALSE(IsAvailableMainSchedule(std::nullopt, fail));
  const Schedule over{.start_time = 1, .end_time = 2};
  Settle();
  EXPECT_EQ(System(), "");
  // The last argument keeps the player on the page once the message is closed; without it, as
  // below, closing the message leads to HomeTop.
  EXPECT_FALSE(IsAvailableMainSchedule(over, fail, true, true));
  Settle();
  EXPECT_EQ(System(), "SystemMessage");
  Close("[OK]");
  EXPECT_EQ(Main(), "QuestSelectTop");
  EXPECT_EQ(failures, 2);
  EXPECT_FALSE(IsAvailableMainSchedule(over, fail, true));
  Settle();
  Close("[OK]");
  EXPECT_EQ(Main(), "QuestSelectTop HomeTop");

  EXPECT_EQ(GetQuestChapterName(0), "");
  // The second number ignores the tens, so 03 and 83 both give 3. The first is 2 from the digits
  // 02, but an id that begins with 4 gives 1 with the same digits.
  EXPECT_EQ(GetQuestChapterName(100010203), "2-3");
  EXPECT_EQ(GetQuestChapterName(100010283), "2-3");
  EXPECT_EQ(GetQuestChapterName(400010283), "1-3");
}
