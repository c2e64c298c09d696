/*
 * Tests the flood's rankings and the pages about its rewards. The fixture moves the clock into the
 * second season, loads the flood's data and empties the log of requests. The ranking tests then
 * read from that log which list a tab asks for, and when it asks again. The reward tests hand over
 * results or a quest made up on the spot and count the rows that come of them.
 */
#include "data/player/DiffResultDataManagerGen.h"
#include "data/time/UnixTime.h"
#include "engine/ui/graphics/Text.h"
#include "game/events/EventFloodCoopManager.h"
#include "game/quests/CoopManager.h"
#include "game/session/GameManager.h"
#include "game/story/StoryManager.h"
#include "pages/events/EventFloodCoopBattleResultDrop.h"
#include "pages/events/EventFloodCoopDamageRanking.h"
#include "pages/events/EventFloodCoopDamageRankingReward.h"
#include "pages/events/EventFloodCoopDamageReward.h"
#include "records/player/Events.h"
#include "tests/pages/PageTest.h"
#include "ui/lists/DynamicList.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/Switcher.h"
#include "ui/widgets/SwitcherGroup.h"
#include "ui/widgets/ToggleEx.h"

namespace {

constexpr int32_t flood = 2;

struct FloodRankingTest : PageTest {
  // On the third day of the flood, in its second season.
  FloodRankingTest() {
    constexpr int64_t day = 86400, cycle = 28 * day;
    const auto event = DiffResultDataManagerGen::Current().event_top_cache().Find(flood);
    const int64_t start = event->main_schedule.start_time;
    // The flood repeats every 28 days, so the wait is taken within one cycle. The remainder is
    // negative when the moment has passed: for a start 10 days ago it is -7.5 days, and adding the
    // cycle below makes 20.5, which ends 2.5 days into the next run.
    const int64_t wait = (start + 2 * day + day / 2 - UnixTime::Now()) % cycle;
    const engine::Hold stays = GameManager::KeepFromHome(); // where the new day waits
    PassMinutes(int32_t((wait + cycle) % cycle / 60));
    HaveBeenHome();
    GameManager::instance()->SetHomeReturnFlag(IsHomeReturnType::None);
    // The tests open the ranking pages directly, so the flood's data must be fetched here first.
    Floods().SendGetEventFloodCoopTop(flood, {}, {});
    Settle();
    // Forgets what the preparation has sent, or the first check of a test would find it.
    Requests();
  }
};

} // namespace

TEST_F(FloodRankingTest, EachTabAsksOnceForItsRanking) {
  auto& page = Open<EventFloodCoopDamageRanking>();
  EXPECT_EQ(Requests(), "GetEventFloodCoopSeasonRanking");
  // The last tab is the total over the seasons, which just the guilds have.
  EXPECT_FALSE(page.seasonRankInfos.back().tgl_Tab->Object().IsActive()) << "players have no places in all";
  Picture("players");
  Tap("btn_Button");
  EXPECT_EQ(Front(), "EventFloodCoopDamageRanking") << "whom the server has made up has no profile";
  Requests();
  Tap("tgl_RankingTypeTabs", 1);
  EXPECT_EQ(Requests(), "GetEventFloodCoopGuildSeasonRanking");
  Picture("guilds");
  Tap("tgl_Tab", 4);
  EXPECT_EQ(Requests(), "GetEventFloodCoopGuildSeasonTotalRanking");
  Picture("total");
  // The players have no total, so the page must leave that tab for the running season. Its list
  // came when the page opened, and nothing more is sent.
  Tap("tgl_RankingTypeTabs", 0);
  EXPECT_EQ(Requests(), "") << "back in the season that runs";
  // Seasons count from one and the tabs from zero: season 2 is entry 1.
  EXPECT_TRUE(page.seasonRankInfos[size_t(Floods().GetCurrentSeason()) - 1].tgl_Tab->IsOn());

  Refuse("GetEventFloodCoopGuildMemberSeasonRanking");
  Tap("tgl_RankingTypeTabs", 2);
  ASSERT_EQ(Front(), "SystemMessage") << Requests();
  Tap("btn_Button1");
  EXPECT_TRUE(page.txt_EmptyText->Object().IsActive());
  Picture("refused");
  // Leaving the tab and coming back makes a second attempt. The refused answer must not be
  // remembered as an empty ranking.
  Tap("tgl_RankingTypeTabs", 1);
  Requests();
  Tap("tgl_RankingTypeTabs", 2);
  EXPECT_EQ(Requests(), "GetEventFloodCoopGuildMemberSeasonRanking") << "what was refused is asked for again";
  Picture("members");

  Tap("tgl_RankingTypeTabs", 0);
  Tap("go_RankingBtn");
  ASSERT_EQ(Front(), "EventFloodCoopDamageRankingReward");
  Picture("rewards");
  Tap("btn_TabButton");
  const auto& rewards = On<EventFloodCoopDamageRankingReward>();
  // Null when no tab is lit, so it is tested before the objects are compared.
  const Switcher* lit = rewards.swt_Tab->activeSwitcher();
  EXPECT_TRUE(lit && &lit->Object() == &rewards.seasonRankInfos[0].btn_TabButton->Object());
}

TEST_F(FloodRankingTest, NoOtherListStandsThereWhileOneIsAwaited) {
  constexpr int32_t ofGuilds = 1;
  const PageEvent::Var ev = PageEvent::Make();
  // For this page the id names the kind of ranking to begin with, here the guilds.
  ev->id = ofGuilds;
  auto& page = Open<EventFloodCoopDamageRanking>(ev.obj());
  Tap("tgl_Tab", 4);
  EXPECT_TRUE(page.seasonRankInfos.back().lst_SeasonRankList->Object().IsActive());
  // Switched directly and without settling, so that the page can be seen between the question and
  // the answer. The guilds' total must be gone by then, or it would pass for the players' list.
  page.tgl_RankingTypeTabs[0]->SetIsOn(true);
  for (const auto& season : page.seasonRankInfos) EXPECT_FALSE(season.lst_SeasonRankList->Object().IsActive());
  Settle();
  EXPECT_TRUE(page.seasonRankInfos[1].lst_SeasonRankList->Object().IsActive());
}

TEST_F(FloodRankingTest, BattlesAreSummedUp) {
  const auto results = std::make_shared<CoopResults>();
  results->coopid = 2000201;
  const cache::RewardSimple coins{RewardType::Money, 0, 100}, boost{RewardType::GuildBattleBoost, 1, 1},
      rare{RewardType::GuildBattleBoost, 3, 1};
  // A lost battle counts like a won one: 2 times 100 coins make 200.
  for (const GameResult result : {GameResult::Win, GameResult::Lose}) {
    CoopResults::Game& game = results->games.emplace_back();
    game.result = result;
    game.received.reward.battle_rewards = {coins, boost};
    game.received.reward.event_rewards = {rare};
  }
  EXPECT_EQ(results->GetTotalRewards().at(0).num, 200);
  // The boost with id 3 comes first in the sum, although id 1 was received before it.
  EXPECT_EQ(results->GetTotalGuildBoostRewards().at(0).id, rare.id);
  const PageEvent::Var ev = PageEvent::Make();
  ev->Give(results);
  auto& page = Open<EventFloodCoopBattleResultDrop>(ev.obj());
  EXPECT_EQ(page.lst_ItemList->settings.itemCount, 1);
  // Four boosts were received, but equal ones are joined: id 1 twice and id 3 twice make two
  // entries. The breakdown below has one row for each battle instead.
  EXPECT_EQ(page.lst_GuildBoostList->settings.itemCount, 2);
  Picture("drops");
  Tap("btn_breakdown");
  EXPECT_EQ(On<EventFloodCoopBattleResultDropDetail>().lst_Results->settings.itemCount, 2);
  Picture("breakdown");
}

TEST_F(FloodRankingTest, AQuestTellsWhatOnesPartInItBrings) {
  const auto coop = std::make_shared<proto::CoopInfo>();
  coop->reward.attack_ctb_rewards = {{1, {{RewardType::Money, 0, 10}}}, {5, {{RewardType::Money, 0, 20}}}};
  // The page is given no quest of its own and takes this one, so it must be set before opening.
  StoryManager::instance()->coopToPlay() = coop;
  auto& page = Open<EventFloodCoopDamageReward>();
  EXPECT_EQ(page.lst_AttackRewards->settings.itemCount, 2);
  TapFor("Tab", 1);
  EXPECT_TRUE(page.lst_AttackRewards->Object().IsActive());
  Picture("part");
}
