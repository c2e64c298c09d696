/*
 * Checks how RaidManager keeps news of raids, reports the end of a battle, and holds the data of
 * raid tops and lists. The fixture creates the managers before it logs in and receives event 2345,
 * whose name the raids are shown under. News of raids comes along with the reply to some other
 * request, while the remaining data is asked for directly. A battle's end is told to the server
 * again when it is busy, until it accepts or the manager gives up.
 */
#include <gmock/gmock.h>

#include "data/player/PlayerPrefsWrapper.h"
#include "data/time/SvTime.h"
#include "game/decks/DeckManager.h"
#include "game/events/RaidManager.h"
#include "game/events/RaidRecordsEx.h"
#include "records/SvErr.h"
#include "records/methods/PvpAndRaids.h"
#include "records/player/Events.h"
#include "tests/app/GameDesk.h"

namespace {

using testing::ElementsAre;

struct RaidManagerTest : GameDesk {
  RaidManagerTest() : GameDesk({"HomeTop"}) {
    auto& managers = engine::SceneObject::Create("Managers");
    managers.Add<RaidManager>();
    managers.Add<DeckManager>();
    Login();
    Receive(R"("event_top_cache":[{"modify":[{"event_topid":2345,"name":"門の影"}]}])");
  }
  // Some reply tells of raids of these difficulties.
  void Appear(const std::vector<int32_t>& difficulties) {
    std::string raids;
    for (const int32_t difficulty : difficulties) {
      raids += (raids.empty() ? "" : ",") + std::string(R"({"raid":{"raidid":)") +
               std::to_string(RaidId::CreateRaidId(1, 2345, difficulty)) + R"(,"raid_uniqid":)" +
               std::to_string(++lastRaid_) + "}}";
    }
    // What is sent doesn't matter here: new raids stand in the common part of a reply, so there
    // has to be some request to answer.
    SocialsvProtoGen::Send(proto::ActiveSendData());
    Answer(R"("cmn":[{"result_info":[{"new_raids":[)" + raids + "]}]}]");
  }
  static std::vector<int32_t> Others() {
    std::vector<int32_t> difficulties;
    for (const auto& raid : Raids().newOtherRaidInfo) difficulties.push_back(RaidManager::DifficultyOf(raid));
    return difficulties;
  }

 private:
  int lastRaid_ = 0;
};

} // namespace

// In 1'234'567 the millions are the type 1, the next four digits the event 2345, and the last two
// the difficulty 67. Without the difficulty it is the group 12'345. An id of type 2 names no event
// and gives 0.
static_assert(RaidId::GetRaidType(1'234'567) == 1 && RaidId::GetRaidGroupId(1'234'567) == 12'345);
static_assert(RaidId::GetEventTopID(1'234'567) == 2'345 && RaidId::GetEventTopID(2'234'567) == 0);
static_assert(RaidId::CreateRaidId(1, 2'345, 67) == 1'234'567);

TEST_F(RaidManagerTest, TheHardestNewRaidIsToldByItself) {
  Raids().SetUpdateListInterval(60);
  Appear({});
  EXPECT_FALSE(Raids().hasNewRaid() || Raids().isCanUpdateList());
  // The raids get the unique ids 1 to 4. The first of difficulty 5 has id 2 and is kept apart; the
  // other three stay in the order in which they came. News also lifts the wait of the interval.
  Appear({3, 5, 5, 2});
  EXPECT_EQ(Raids().newRaidInfo->raid.raid_uniqid, 2) << "the first one of the hardest";
  EXPECT_THAT(Others(), ElementsAre(3, 5, 2));
  EXPECT_TRUE(Raids().isCanUpdateList()) << "there is something new in the list";

  // With this set, even a raid harder than those before it joins the others instead of being told
  // by itself.
  PlayerPrefsWrapper::SetInt("HIDE_RAID", 1);
  Appear({7});
  EXPECT_THAT(Others(), ElementsAre(3, 5, 2, 7));
  Raids().ClearNewRaidData(true);
  EXPECT_FALSE(Raids().hasNewRaid());
}

TEST_F(RaidManagerTest, AnEndedBattleIsToldUntilTheServerHasTimeForIt) {
  int done = 0;
  int64_t refused = 0;
  const auto end = [&] {
    Raids().EndBattleEventRaid({&Raids(), [&] { done++; }}, {&Raids(), [&](int64_t code, auto&) { refused = code; }});
  };
  Receive(R"("user_play_raid":[{"modify":[{"raidid":1234567,"state":1,"is_rescue_raid":1}]}])");
  EXPECT_TRUE(RaidManager::isBattleBefore() && RaidManager::isEvent() && !RaidManager::isPlay());
  // State 1 is a battle not yet begun, so there is nothing to report, and the success callback is
  // called at once without a request. State 3 below is one that has ended.
  end();
  EXPECT_EQ(done, 1) << "nothing has ended";
  EXPECT_TRUE(requests.empty());

  const std::string busy = Warning(int(SvErr::RaidNotLockRaidRescueBoardWarn));
  Receive(R"("user_play_raid":[{"modify":[{"raidid":1234567,"state":3,"is_rescue_raid":1}]}])");
  end();
  EXPECT_EQ(Raids().GetRaidEventName(), "門の影");
  EXPECT_TRUE(Raids().isRescue);
  // The first refusal is followed by another try at once, which the second call answers. After
  // that one the manager waits, and the request goes out during Settle.
  Answer(busy);
  Answer(busy);
  EXPECT_TRUE(requests.empty()) << "it isn't asked again at once each time";
  Settle(60);
  Answer("", R"({"total_score_point":430})");
  EXPECT_EQ(done, 2);
  EXPECT_EQ(Raids().endBattleRaidData->total_score_point, 430);

  end();
  // The tries are limited. After eleven refusals, with time to wait after each, the error reaches
  // the caller and no request is left.
  for (int i = 0; i < 11; i++) {
    Answer(busy);
    Settle(200);
  }
  EXPECT_EQ(SvErr(refused), SvErr::RaidNotLockRaidRescueBoardWarn);
  EXPECT_TRUE(requests.empty());
}

TEST_F(RaidManagerTest, KeepsWhatTheServerTells) {
  Raids().GetRaidDamageRankingRewardInfo({}, {});
  EXPECT_TRUE(requests.empty()) << "no raid is chosen";
  Raids().GetRaidTopData(2345, {}, {});
  Answer("", R"({"daily_high_score_points":[100,250,80]})");
  // The daily high score is the last entry, 80, not the greatest. The raid score is the sum, 100 +
  // 250 + 80 = 430.
  EXPECT_EQ(GetEventRaidTopReceiveDataEx::GetDailyHighScore(*Raids().currentRaidTopData), 80);
  EXPECT_EQ(GetEventRaidTopReceiveDataEx::GetRaidScore(*Raids().currentRaidTopData), 430);

  Raids().GetRaidListData({}, {});
  Answer("", R"({"infos":[{"raid":{"raid_uniqid":4,"state":3}},{"raid":{"raid_uniqid":5,"state":1},)"
             R"("used_battle_card_uniqids":[9]}]})");
  EXPECT_EQ(Raids().GetListIndex(5), 1);
  EXPECT_EQ(Raids().GetListIndex(6), -1);
  Raids().GetAllResultEventRaid({}, {});
  // Raid 4 has the state 3 and raid 5 the state 1, so results are asked for just the one that has
  // ended.
  EXPECT_EQ(requests.front().json, R"({"raid_uniqids":[4]})");
  Answer("");
  // IsChallenged looks at the raid in hand, so one has to be set first. Its used cards are battle
  // cards, and the same id as an assist card doesn't count.
  Raids().currentRaidInfo = Raids().raidList[1];
  EXPECT_TRUE(Raids().IsChallenged(CharacterType::Battle, 9));
  EXPECT_FALSE(Raids().IsChallenged(CharacterType::Assist, 9));

  const proto::GetEventRaidRankingReceiveData nobody{{{.ranking_type = RankingType(1), .score_point = 7}}};
  EXPECT_EQ(GetEventRaidRankingReceiveDataEx::GetRankingScore(nobody, RankingType(1)), -1);
}
