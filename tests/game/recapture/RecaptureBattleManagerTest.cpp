/*
 * Drives the manager of recapture battles the way the game does: event records reach the player's
 * data, the manager takes them up, asks the server for the state of the map or for the logs, and
 * derives its lists and flags from the answer. The fixture puts the manager into the scene before
 * the login and starts events at a chosen distance from the present. The order matters in the
 * tests, since the manager asks for nothing while it knows of no event.
 */
#include <gmock/gmock.h>

#include "data/tables/RecaptureTables.h"
#include "data/time/SvTime.h"
#include "data/time/UnixTime.h"
#include "game/recapture/RecaptureBattleInfoEx.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "records/methods/RecaptureBattle.h"
#include "records/player/Events.h"
#include "tests/app/GameDesk.h"
#include "tests/data/tables/TableMaker.h"
#include "ui/effects/Transitions.h"

namespace {

using testing::ElementsAre;
using Type = RecaptureBattleManager::LogDetailData::TYPE;

struct RecaptureBattleManagerTest : GameDesk {
  static constexpr int64_t day = 86400;

  RecaptureBattleManagerTest() : GameDesk({"HomeTop"}) {
    constexpr int64_t noon = 1'704'078'000; // in the game's time zone
    clock.unixTime = double(noon);
    SvTime::Setup(noon);
    engine::SceneObject::Create("Managers").Add<RecaptureBattleManager>();
    Login();
  }

  // An event that began so many days ago.
  void Begin(int days) {
    // An event lasts 14 days, so Begin(13) leaves one day of it. The outer and the main period are
    // the same here.
    const int64_t start = UnixTime::Now() - days * day;
    const std::string times =
        "{\"start_time\":" + std::to_string(start) + ",\"end_time\":" + std::to_string(start + 14 * day) + "}";
    Receive(R"("event_top_cache":[{"modify":[{"event_topid":6,"recapture_battle":[{}],"schedule":)" + times +
            ",\"main_schedule\":" + times + "}]}]");
  }
  // Needs a running event, or there is no request to answer. The line breaks serve only the reader
  // of the raw strings and are taken out before sending.
  void FetchTop(std::string reply) {
    std::erase(reply, '\n');
    manager().SendGetEventRecaptureBattleTop({}, {});
    Answer("", reply);
  }
  static RecaptureBattleManager& manager() { return *RecaptureBattleManager::instance(); }
};

// Until somebody has explained the event to the player.
TEST_F(RecaptureBattleManagerTest, TheWayIntoRecaptureBattlesIsSpecial) {
  engine::SceneObject::Create("Transitions").Add<Transitions>();
  Receive(
      R"("event_top_cache":[{"modify":[{"event_topid":3,"recapture_battle":[{}],"sub_tutorials":[{"eventid":30}]}]}])");
  auto& context = *pages->normalContext;
  const PageSceneData town{.name = "Home"}, event{.name = "RecaptureBattle"};
  const PageData page;
  PageHierarchy::Data before;
  before.sceneData = &town;
  const auto typeOf = [&](const PageSceneData& next) {
    Transitions::OnBeforeFadeOut(context, &before, &next, &page);
    return context.TakeFadeType();
  };
  // The player's data has the event already, but the manager learns of it only through
  // UpdateCache.
  EXPECT_EQ(typeOf(event), 0) << "nobody knows of the event";
  manager().UpdateCache();
  EXPECT_EQ(typeOf(town), 0);
  EXPECT_EQ(typeOf(event), int(TransitionType::RecaptureBattle));
  // The tutorial named by the event, 30, is now among the player's events, and that alone ends the
  // special fade.
  Receive(R"("user_event":[{"modify":[{"eventid":30}]}])");
  EXPECT_EQ(typeOf(event), 0);
}

TEST_F(RecaptureBattleManagerTest, EachEventAsksOnceBeforeTheFirstTeamSetsOut) {
  const auto isAsked = [] {
    manager().UpdateCache();
    manager().InitNotifyFirstStartWarnFlag();
    return manager().isNotifyFirstStartWarn;
  };
  Begin(13);
  EXPECT_TRUE(isAsked());
  manager().UpdateNotifyFirstStartWarnFlag();
  EXPECT_FALSE(isAsked());
  // The start is now 13 days later than before. What is remembered must therefore depend on more
  // than the id, or the second event would never ask.
  Begin(0); // the next one, under the same id
  EXPECT_TRUE(isAsked());
}

TEST_F(RecaptureBattleManagerTest, TellsWhatIsNewOnTheMap) {
  const TableMaker<RecaptureBattleMapObjectContainer> map("recapturebattlemapobject", R"(
key,objectType,x,y,param1,param2
1,STAGE,0,0,1,1
1,STAGE,1,0,2,1
1,STAGE,2,0,3,2
)");
  bool isAnswered = false;
  // The callback runs before the call returns, without any answer, so a caller that waits for it
  // isn't left hanging.
  manager().SendGetEventRecaptureBattleTop({&manager(), [&] { isAnswered = true; }}, {});
  EXPECT_TRUE(isAnswered) << "nothing is asked without an event";
  Begin(1);
  FetchTop(R"({"recapture_battle":{"map_layoutid":1},"last_battle_number":2,"total_gauge":300,"prev_total_gauge":40,
    "guild_stamina_trade_rank_need_total_gauge":[0,100,300],"received_rewards":[
      {"number":4,"damage_log_type":2},{"number":2,"damage_log_type":2,"rewards":[{"num":1}]}],
    "locations":[
      {"location_base":{"number":4,"location_type":2}},
      {"location_base":{"number":3,"location_type":3,"condition_numbers":[0,2],"complete_bonus_rules":[{"count":5}]}},
      {"location_base":{"number":1,"location_type":1}},
      {"location_base":{"number":2,"location_type":3,"complete_count":1,"gauge":1000,
        "complete_bonus_rules":[{"count":1,"description":"+{0}% {9}","desc_value1":[3]}]}}]})");
  EXPECT_EQ(manager().selectStageNo, 2);
  EXPECT_EQ(manager().diff(), 1);
  ASSERT_EQ(manager().locationBonusList.size(), 2u);
  EXPECT_EQ(manager().locationBonusList[0].stageNo, 2) << "what is taken comes first";
  // {0} takes the first of the description's values, 3, while {9} has no value and stays as it is.
  EXPECT_EQ(RecaptureBattleManager::BuildBonusDescription(manager().locationBonusList[0].info), "+3% {9}");
  ASSERT_EQ(manager().rewardLocationBonusList.size(), 1u);
  ASSERT_EQ(manager().bossLocationList.size(), 2u) << "4 isn't on the map";
  EXPECT_EQ(manager().difficultyNoticeLocationList.size(), 1u);
  EXPECT_TRUE(manager().isRateRankUp());
  EXPECT_TRUE(manager().isOpenLastBoss());
  EXPECT_FALSE(manager().isRecapture()) << "no battle was fought";
  // Only the kind of the received rewards changes here, and that alone decides between showing the
  // last boss and not.
  for (auto& reward : manager().topData->received_rewards) {
    reward.damage_log_type = RecaptureBattleDamageLogType::DefeatAgain;
  }
  EXPECT_FALSE(manager().isOpenLastBoss()) << "the boss would appear after each battle at a taken place";

  using namespace GetEventRecaptureBattleTopReceiveDataEx;
  // A rank is reached at exactly its gauge: 99 falls short of 100 and gives rank 1, while the
  // total of 300 meets the third entry and gives rank 3.
  EXPECT_EQ(GetRank(*manager().topData, 99), 1);
  EXPECT_EQ(GetRank(*manager().topData), 3);
  const TopData dark{.total_gauge = 40, .guild_stamina_trade_rank_need_total_gauge = {0, 100}};
  // From 40 to 100 there are 60 missing, which comes out as 6, a tenth of the gauge. At the
  // highest rank nothing is missing.
  EXPECT_FLOAT_EQ(GetNextRankNeedRate(dark, 1), 6);
  EXPECT_EQ(GetNextRankNeedRate(*manager().topData, 3), 0);

  using namespace RecaptureBattleLocationInfoEx;
  EXPECT_EQ(GetState(*manager().GetLocation(2)), Recaptured);
  // Place 3 asks for 0 and 2: 2 is completed, and 0, which names no place in the answer, doesn't
  // hold it back. The place made below asks for 1, which was never completed.
  EXPECT_EQ(GetState(*manager().GetLocation(3)), Playable);
  proto::RecaptureBattleLocationInfo place{.location_base = {.condition_numbers = {1}}};
  EXPECT_EQ(GetState(place), Locked);
  place.location_base.deck_bonus_element_rules = {{.count = 2}, {.count = 4}, {.count = 6}};
  // Five cards meet the rules for 2 and 4 but not the one for 6, hence level 2. A single card
  // meets none, and the rule is null.
  EXPECT_EQ(GetDeckBonus(place, 5).lv, 2);
  EXPECT_EQ(GetDeckBonus(place, 1).rule, nullptr);
}

TEST_F(RecaptureBattleManagerTest, LogsHaveHeadingsForDaysThatAreOver) {
  Begin(3);
  FetchTop("{}");
  const int64_t start = manager().recaptureBattleCache->main_schedule.start_time;
  const auto log = [](int64_t time, int gauge, int type) {
    return R"({"number":1,"time":)" + std::to_string(time) + ",\"get_gauge\":" + std::to_string(gauge) +
           ",\"damage_log_type\":" + std::to_string(type) + "}";
  };
  manager().SendGetEventRecaptureBattleLogAll({}, {});
  // The logs are sent out of order and come back newest first, each day below its heading. A gauge
  // of 0 makes a row a challenge instead of damage. The completing row shows the running total,
  // 100 + 0 + 900 = 1000, and not its own 900.
  Answer("", "{\"logs\":[" + log(start + 2, 0, 1) + "," + log(start + day + 1, 900, 2) + "," + log(start + 1, 100, 1) +
                 "]}");
  std::vector<std::pair<Type, int32_t>> rows;
  for (const auto& row : manager().logAllData->logDetailList) rows.emplace_back(row.type, row.day);
  using enum Type;
  EXPECT_THAT(rows, ElementsAre(std::pair(DATE, 2), std::pair(COMPLETE, 2), std::pair(DATE, 1), std::pair(CHALLENGE, 1),
                                std::pair(DAMAGE, 1)));
  EXPECT_EQ(manager().logAllData->logDetailList[1].gauge, 1000);
}

} // namespace
