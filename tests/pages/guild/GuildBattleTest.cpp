/*
 * Takes teams from the guild's hall to the boss and back, and checks the pages and the records
 * when battles end, are refused or are broken off. Each test lets days pass before it enters the
 * hall, and BackToBoss returns to the boss through whatever lies above it. The pages and the tests
 * share the records in GuildBattles(); some tests write there themselves, to bring about what a
 * battle or another member would have caused.
 */
#include "data/player/DiffResultDataManagerGen.h"
#include "data/time/SvTime.h"
#include "data/time/UnixTime.h"
#include "game/guild/GuildBattleManager.h"
#include "game/session/GameManager.h"
#include "game/story/StoryManager.h"
#include "pages/guild/GuildBattleRanking.h"
#include "pages/guild/GuildBattleTop.h"
#include "pages/start/TitleComeback.h"
#include "pages/start/TitleTop.h"
#include "records/SvErr.h"
#include "records/data/GuildBattles.h"
#include "records/methods/GuildBattle.h"
#include "records/player/Cards.h"
#include "records/player/Events.h"
#include "tests/battle/screen/BattlePageTest.h"
#include "tests/pages/guild/GuildHallTest.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/lists/DynamicList.h"

namespace {

// The week in which guilds fight against bosses. The new day doesn't lead the player home.
struct GuildBattleTest : InGuildHall<BattlePageTest> {
  // The hold is a member so that it lasts for the whole test; within the constructor alone it
  // would end before the first day passes.
  GuildBattleTest() : stays(GameManager::KeepFromHome()) {}

  // The days have to pass before the hall is entered, so that the guild's page opens on the new
  // day.
  void EnterAfterDays(int32_t days) {
    PassDays(days);
    Enter();
  }
  void BackToBoss() { BackTo("GuildBattleTop"); }

  const engine::Hold stays;
};

TEST_F(GuildBattleTest, ATeamSetsOutFromTheHallAndSeesWhatItHasDone) {
  EnterAfterDays(8);
  Tap("btn_GuildBattle");
  BackToBoss(); // the guild may have felled one
  Picture("boss");
  // Keeps hold of the record as it is now, to be compared with the one that is there after the
  // battle.
  const auto before = GuildBattles().guildBattleTopData;
  ASSERT_TRUE(before && !before->enemy_infos.empty()) << Front();
  Tap("btn_Team", 1);
  Tap("btn_Battle");
  WaitUntil([] { return Actor() != nullptr; });
  Picture("battle");
  // Up to three rounds of two attacks. Nobody may be on turn after the first touch, so Actor() is
  // asked again before the second. The wait also ends when the battle is over, as no actor would
  // come then.
  for (int attack = 0; attack < 3 && !IsOver(); attack++) {
    TapAttack();
    if (Actor()) TapAttack();
    WaitUntil([] { return Actor() || IsOver(); });
  }
  GoBack();
  Refuse("EndBattleEventGuildBattle");
  Tap("btn_Button1"); // they give up: what was done counts
  Reach("InGameDefeatTipsScreen");
  Tap("btn_Next");
  Reach("SystemMessage");
  // The end of the battle is refused twice, here and when it was given up. It must not be lost:
  // the result appears only after the hall has been entered once more.
  Refuse("EndBattleEventGuildBattle");
  GoBack(); // the guild's page asks again, and opens whatever it hears
  Reach("GuildBattleTop");
  Enter();
  Tap("btn_GuildBattle");
  Reach("GuildBattleResult");
  Picture("result");
  const auto end = GuildBattles().endBattleData;
  EXPECT_GT(end->result.damage, 0);
  BackToBoss();
  Picture("after");
  const auto after = GuildBattles().guildBattleTopData;
  EXPECT_EQ(after->score_point, end->score_point);
  // At least this much and not exactly, since the score belongs to the whole guild: from 5000,
  // with a damage of 300, it must be 5300 or more.
  EXPECT_GE(after->guild_score_point, before->guild_score_point + end->result.damage);
  EXPECT_TRUE(GuildBattleManager::isChallengeRaid());
  Tap("btn_Team", 1);
  Tap("btn_Battle"); // the next team goes, not the tired one
  WaitUntil([] { return Actor() != nullptr; });
}

TEST_F(GuildBattleTest, WhereTheBossHasFallenTheNextOneIsSeenFirst) {
  EnterAfterDays(8);
  // Makes the end of a battle by hand, with the fallen boss as the reason for breaking off, and
  // marks it as new so that the page has something to tell.
  const auto end = std::make_shared<proto::EndBattleEventGuildBattleReceiveData>();
  end->cancel_reason = {GuildBattleCancelReason::KillBoss};
  GuildBattles().endBattleData = end;
  GuildBattles().isResultNew = true;
  Tap("btn_GuildBattle");
  ASSERT_EQ(Front(), "SystemMessage");
  Picture("fallen");
  // Empties the record, so that the request found below must come from closing the message: the
  // boss that was shown is out of date.
  Requests();
  GoBack();
  EXPECT_THAT(Requests(), testing::HasSubstr("GetEventGuildBattleTop"));
  BackToBoss(); // the guild has got something for it

  // Another member has just begun to fight it.
  const auto begun = std::make_shared<proto::GuildBattleDamageLog>();
  begun->user_name = "ミラ";
  begun->time = int32_t(UnixTime::ToUnixTime(SvTime::Now()));
  // The entry has to name the boss that is chosen now, by card and level, since the question is
  // about the one the player is going to fight.
  const proto::GuildBattleEnemyInfo& boss = *GuildBattles().selectEnemyInfo();
  GuildBattles().damageLog.battleStartList = {{.type = GuildDamageLog::DamageLogType::Challenge,
                                               .enemy_cardid = boss.enemy_cardid,
                                               .enemy_level = boss.enemy_level,
                                               .log = begun,
                                               .time = {}}};
  Tap("btn_Battle");
  ASSERT_EQ(Front(), "SystemYesNo");
  Picture("alone");
  Tap("btn_Button1");
  WaitUntil([] { return Actor() != nullptr; });
}

TEST_F(GuildBattleTest, ItsPagesOpenAndSurviveRefusals) {
  EnterAfterDays(8);
  Refuse("GetEventGuildBattleTop", int32_t(SvErr::GuildNotLockWarn)); // isn't asked again, either
  Tap("btn_GuildBattle");
  EXPECT_EQ(Front(), "SystemMessage");
  GoBack();
  ASSERT_EQ(Front(), "GuildTop") << "the page doesn't open";
  EnterAfterDays(4); // the last one leaves a choice
  Tap("btn_GuildBattle");
  BackToBoss();
  Picture("choice");
  Tap("cmp_Bosses/btn_Body", 1);
  // Compares addresses, so the chosen boss must be the entry of the list itself and not an equal
  // copy. With a single boss, at(1) throws.
  EXPECT_EQ(GuildBattles().selectEnemyInfo(), &GuildBattles().guildBattleTopData->enemy_infos.at(1));
  struct Way {
    const char* event;
    const char* method;
    const char* page;
  };
  // Each page is asked for twice: refused, it must leave the way back to the boss open, and the
  // second touch must then open it.
  for (const Way& way : {Way{"ToLog", "GetEventGuildBattleDamageLog", "GuildBattleLog"},
                         Way{"ToRanking", "GetEventGuildBattleRanking", "GuildBattleRanking"},
                         Way{"ToReward", "GetEventGuildBattleRewardDetail", "GuildBattleReward"}}) {
    SCOPED_TRACE(way.event);
    Refuse(way.method);
    TapFor(way.event);
    EXPECT_EQ(Front(), "SystemMessage");
    BackToBoss();
    TapFor(way.event);
    EXPECT_EQ(Front(), way.page);
    Picture(way.event);
    // Made a string so that the letters are compared; two plain pointers would compare their
    // addresses.
    if (way.page == std::string("GuildBattleRanking")) {
      for (const size_t tab : {1, 2, 3}) {
        Tap("swt_Tabs/tab", tab);
        Picture("ranking_" + std::to_string(tab));
      }
      EXPECT_EQ(On<GuildBattleRanking>().lst_Ranking->settings.itemCount, 4) << "the days before the last one";
    }
    BackToBoss();
  }
  Refuse("StartBattleEventGuildBattle");
  Tap("btn_Battle");
  EXPECT_EQ(Front(), "SystemMessage");
  BackToBoss();
  Tap("btn_Team", 2);
  // Leaves the choice of another kind of battle behind, which the way to the teams has to clear.
  StoryManager::instance()->ChooseBattle(WorkerType::TrainingCompetition); // the player has just been there
  TapFor("ToDeck");
  EXPECT_EQ(Front(), "DeckBuildTop");
  EXPECT_FALSE(StoryManager::instance()->IsSelectCompetiton()) << "its rules for costs stay there";
  EXPECT_EQ(DeckManager::instance()->editDeckIndex(), 2) << "the chosen team";
  Picture("teams");
  GoBack();
  BackToBoss();
  GuildBattles().OpenGuildTournamentRankingSimple(3);
  Settle();
  EXPECT_EQ(Front(), "GuildTournamentRankingSimple");
  Picture("tournament");

  BackToBoss();
  using Decks = DiffResultDataManagerGen::UserDeckInfoList;
  // The list is given out as constant, so the cast is needed to take the first team away. The page
  // then has to open for a player who has none.
  auto& decks = const_cast<Decks&>(DiffResultDataManagerGen::Current().user_deck());
  decks.RemoveAt(decks.FindIndexByKeys(DeckType::EventGuildBattleRaid, 1));
  TapFor("ToDeck");
  EXPECT_EQ(Front(), "DeckBuildTop") << "for somebody's first team";
}

TEST_F(GuildBattleTest, NobodyHasLostWhenTheTurnsAreOver) {
  EnterAfterDays(8);
  Tap("btn_GuildBattle");
  BackToBoss();
  Tap("btn_Battle");
  WaitUntil([] { return Actor() != nullptr; });
  for (const char* side : {"0", "1"}) Order(std::string("/buff_mode ") + side + " muteki on"); // nobody falls
  InGameMediator::manager()->playerGame->Skip();
  Reach("InGameBattleResult");
  Picture("turns_over");
  // With nobody able to fall, the battle ends by its turns, and the result has an image of its own
  // for that.
  EXPECT_TRUE(On<InGameBattleResultTop>().img_ResultImageFinish->Object().IsActive());
}

TEST_F(GuildBattleTest, WhoeverTakesTheBattleUpAgainComesBackToTheBoss) {
  EnterAfterDays(8);
  Tap("btn_GuildBattle");
  BackToBoss();
  Tap("btn_Battle");
  WaitUntil([] { return Actor() != nullptr; });
  Restart();
  // Does by hand what the title page offers after a restart. It is a local of the test, so it
  // still exists while the battle is loaded.
  TitleComeback comeback(On<TitleTop>(), {});
  comeback.StartComebackInGame();
  WaitUntil([] { return Actor() != nullptr; });
  GoBack();
  Tap("btn_Button1");
  Reach("InGameDefeatTipsScreen");
  Tap("btn_Next");
  Reach("GuildBattleResult");
  BackToBoss();
  // This way leads past the hall's button, so the event must have become known by the return from
  // the battle.
  EXPECT_TRUE(GuildBattles().isAvailable()) << "the page knows its event";
}

} // namespace
