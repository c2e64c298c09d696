/*
 * Checks what EventFloodCoopManager makes of the server's replies: sorted boosts, changes after
 * battles, places in rankings, and the popup for a new season. The fixture sets the time, creates
 * the manager, logs in and makes event 2 known, since a reply for an unknown event is not kept.
 * Most tests then load the top data with FetchTop and send further requests, whose replies are
 * merged into it. The rankings also depend on the current season named in that data.
 */
#include <gmock/gmock.h>

#include "data/tables/GuildTables.h"
#include "data/tables/TextTables.h"
#include "data/time/SvTime.h"
#include "data/time/UnixTime.h"
#include "game/events/EventFloodCoopManager.h"
#include "records/methods/FloodCoop.h"
#include "tests/app/GameDesk.h"
#include "tests/data/tables/TableMaker.h"

using testing::ElementsAre;

namespace {

struct EventFloodCoopManagerTest : GameDesk {
  using Type = EventFloodCoopManager::EventFloodCoopRankingType;

  EventFloodCoopManagerTest() : GameDesk({"HomeTop", "EventFloodCoopTop", "EventFloodCoopSeasonChange"}) {
    constexpr int64_t noon = 1'704'078'000;
    // The clock has to be set before Begin, which reckons the end of the event from the present
    // time.
    clock.unixTime = double(noon);
    SvTime::Setup(noon);
    engine::SceneObject::Create("Managers").Add<EventFloodCoopManager>();
    Login();
    Begin(10);
  }

  // The event goes on for so many hours.
  void Begin(int hours) {
    // A negative number gives an event that is already over: Begin(-1) lets it end an hour ago.
    // The start stays far in the past either way.
    const std::string times = R"({"start_time":1,"end_time":)" + std::to_string(UnixTime::Now() + hours * 3600) + "}";
    Receive(R"("event_top_cache":[{"modify":[{"event_topid":2,"flood_coops":[{}],"main_schedule":)" + times +
            R"(,"schedule":{"start_time":1}}]}])");
  }
  void FetchTop(std::string reply, int32_t event = 2) {
    // The line breaks of the raw strings serve the reader and are taken out before the reply is
    // given.
    std::erase(reply, '\n');
    Floods().SendGetEventFloodCoopTop(event, {}, {});
    Answer("", reply);
  }
  template <class Boosts>
  static std::string Ids(const Boosts& boosts) {
    // The ids are joined without a separator, which can be read back because the boosts here have
    // ids of one digit.
    std::string ids;
    for (const auto& boost : boosts) ids += std::to_string(boost.boostId);
    return ids;
  }

  // Boost 9 is left out, so a reply that names it has a boost of unknown rarity.
  const TableMaker<GuildBoostContainer> table{"guildboost", R"(
key,rarity
1,N
2,N
3,R
4,Ssr
5,R
)"};
  // The first text is for a place within a bracket, the second for no place, the third for a place
  // in the last bracket, which is named by the bound before it.
  const TableMaker<StringContainer> texts{"string", R"(
group,key,text
flood_coop_damage_ranking,1,top {0}
flood_coop_damage_ranking,2,none
flood_coop_damage_ranking,3,below {0}
)"};
};

TEST_F(EventFloodCoopManagerTest, SortsWhatTheGuildHasFound) {
  const std::string info = R"("event_info":{
    "event_coop_guild":{"boosts":[{"boostid":2,"value":7},{"boostid":5,"value":1}]},
    "guild_boosts":[{"boostid":4,"season":2},{"boostid":9,"season":1},{"boostid":1,"season":1,"max_value":30},
    {"boostid":2,"season":1},{"boostid":3,"season":1},{"boostid":5,"season":1}]})";
  FetchTop("{" + info + R"(,"season_infos":[{"season":1}]})");
  const EventFloodCoopManager& floods = Floods();
  // Season 1 comes first: 5 and 3 are R, and 5 has the higher value; 2 and 1 are N, and 2 has the
  // value 7; 9 has no row. Then comes 4 of season 2. The current season is 1, so the next list
  // lacks 4, and 9 is neither rare nor normal.
  EXPECT_EQ(Ids(floods.allBoostRewardList), "532194") << "by season, rarity and value; unknown ones last";
  EXPECT_EQ(Ids(floods.currentBoostRewardList), "53219");
  EXPECT_EQ(Ids(floods.rareBoostRewardList), "53");
  EXPECT_EQ(Ids(floods.normalBoostRewardList), "21");
  EXPECT_EQ(Ids(floods.seasonRareBoostRewardTable.at(2)), "4");
  // The value comes from the guild's own boosts in event_coop_guild and is joined to the entry of
  // the same id in guild_boosts.
  EXPECT_EQ(floods.GetGuildBoost(2)->value, 7);
  EXPECT_EQ(floods.GetGuildBoostMax(1), 30);
  EXPECT_FALSE(floods.GetGuildBoost(8));
  // The reply holds the same boosts, but event 77 is not in the cache, and the lists of the fetch
  // before must not remain.
  FetchTop("{" + info + "}", 77);
  EXPECT_TRUE(floods.allBoostRewardList.empty()) << "the player knows no such event";
}

TEST_F(EventFloodCoopManagerTest, TakesOverWhatBattlesHaveChanged) {
  FetchTop(R"({"season_infos":[{"season":3,"high_score":5}],
    "coops":[{"coopid":1,"is_new":[1]},{"coopid":2,"is_lock":[1]}],
    "histories":[{"coopid":1,"game_result":0,"history_time":4},{"coopid":1,"game_result":1,"history_time":5}]})");
  const auto receive = [&](const std::string& reply) {
    EXPECT_TRUE(Floods().TrySendReceiveEventFloodCoopRewardList({}, {}));
    // The battle of time 4 has the result 0 and isn't asked about. If no other is left, as at the
    // end of this test, nothing is sent and the call returns false.
    EXPECT_EQ(requests.front().json, R"({"history_times":[5]})");
    Answer("", reply);
  };
  // Coop 2 was locked and now isn't, so it is noted for the unlock effect; coop 1 was never
  // locked. Coop 3 wasn't in the top data and isn't added.
  receive(R"({"season_info":{"season":3,"high_score":9},"coops":[{"coopid":1},{"coopid":2},{"coopid":3}]})");
  EXPECT_EQ(Floods().topData->season_infos[0].high_score, 9);
  EXPECT_TRUE(Floods().IsClear(1));
  EXPECT_FALSE(Floods().GetCoopInfo(3));
  EXPECT_THAT(Floods().unlockEffectCoopIdList, ElementsAre(2));

  // When the event is over, nobody needs to see what was opened.
  Floods().unlockEffectCoopIdList.clear();
  Begin(-1);
  FetchTop(R"({"coops":[{"coopid":2,"is_lock":[1]}],"histories":[{"game_result":2,"history_time":5}]})");
  receive(R"({"coops":[{"coopid":2}]})");
  EXPECT_TRUE(Floods().unlockEffectCoopIdList.empty());
  FetchTop(R"({"histories":[{"coopid":1,"game_result":0,"history_time":4}]})");
  EXPECT_FALSE(Floods().TrySendReceiveEventFloodCoopRewardList({}, {}));
}

TEST_F(EventFloodCoopManagerTest, TellsPlacesByTheirBrackets) {
  FetchTop(R"({"season_infos":[{"season":2}],"guild_total_ranking_infos":[{"ranking":[{"rank":[3]}]}]})");
  EXPECT_NE(Floods().GetRankings(Type::Guild).currentSeasonRank, 3) << "players have no places yet";
  // The bounds come unsorted and with 5 twice. In order they are 1, 5, 10, 30 and 100, so place 7
  // falls between 5 and 10 and is named by the upper bound. Place 45 falls in the last bracket and
  // is named by 30. Place 0 means none.
  FetchTop(R"({"season_infos":[{"season":2}],
    "ranking_infos":[{"ranking":[{"rank":[8],"rank_per":[7]}],"ranking_range":[{"rank_pers":[100,5,1,10,30,5]}]}],
    "guild_total_ranking_infos":[{"ranking":[{"rank":[3]}]}]})");
  const auto text = [](int32_t place) { return Floods().GetDamageRankingRankPerText(Type::Default, 2, place, false); };
  EXPECT_EQ(text(7), "top 10");
  EXPECT_EQ(text(45), "below 30");
  EXPECT_EQ(text(0), "none");
  EXPECT_EQ(Floods().GetRankings(Type::Default).currentSeasonRank, 8);
  EXPECT_EQ(Floods().GetRankings(Type::Guild).currentSeasonRank, 3);

  EventFloodCoopManager::Ranking ranking;
  const auto isHeld = [&](int32_t season, bool isTotal) {
    // The result tells whether the ranking is here or on its way. A caller may get true with a
    // null ranking and must check it before use.
    return Floods().GetRankingInfo(Type::Guild, season, isTotal, ranking);
  };
  EXPECT_FALSE(isHeld(1, false));
  Floods().SendGetRanking(Type::Guild, 0, false, {}, {});
  EXPECT_TRUE(isHeld(1, false)) << "a season of 0 is the first";
  EXPECT_EQ(ranking, nullptr);
  Answer("", R"({"user_high_score":50,"ranking_rank_infos":[{"ranking_rank":[9],)"
             R"("ranking_per_rewards":[{"max_rank":100}]}]})");
  EXPECT_TRUE(isHeld(1, false));
  EXPECT_EQ(ranking->ranking_rank[0], 9);
  EXPECT_EQ(Floods().userSeasonHighScores.at(1), 50);
  EXPECT_EQ(Floods().GetRankings(Type::Guild).currentSeasonRank, 3) << "that was an earlier season";
  EXPECT_EQ(Floods().GetDamageRankingRankPerText(Type::Guild, 1, 45, false), "top 100") << "there is none before it";

  Floods().SendGetRanking(Type::Guild, 2, false, {}, {});
  Answer(Warning(-5));
  // A refusal takes back the mark that was set when the request was sent; otherwise the ranking
  // could never be fetched after one error.
  EXPECT_FALSE(isHeld(2, false)) << "it can be asked for again";
  EXPECT_FALSE(isHeld(0, true));
  Floods().SendGetRanking(Type::Guild, 0, true, {}, {});
  EXPECT_TRUE(isHeld(0, true)) << "it is asked for";
  Answer(Warning(-5));
  EXPECT_FALSE(isHeld(0, true));
  Floods().SendGetRanking(Type::Guild, 0, true, {}, {});
  // Even an empty reply counts as an answer, so the ranking stays held.
  Answer("", "{}");
  EXPECT_TRUE(isHeld(0, true));
}

TEST_F(EventFloodCoopManagerTest, ASeasonIsAnnouncedAboveItsEvent) {
  EventFloodCoopManager::OpenSeasonChangePopup(2);
  Settle();
  EXPECT_EQ(Main(), "");
  // The first call came while another page was shown and opened nothing. Once the event's own page
  // has settled, the same call brings up the popup.
  pages->mainContext->Change("EventFloodCoopTop");
  Settle();
  EventFloodCoopManager::OpenSeasonChangePopup(2);
  Settle();
  EXPECT_THAT(Main(), testing::HasSubstr("EventFloodCoopSeasonChange"));
}

} // namespace
