/*
 * Plays the recapture battle event in a whole game, from the map through teams, battles and
 * results to the rankings and the end of the event. The fixture chooses places by posting events
 * to the map's page and can set out into a battle, after which the tests go on with taps.
 * Recapture() and Guilds() hold the state that the pages share, so some tests store a reply there
 * before they open a page. Others refuse a request by name or let days pass. Settle, WaitUntil and
 * PassSeconds stand between an action and its check, because pages load and move over several
 * frames.
 */
#include <gmock/gmock.h>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/TextTables.h"
#include "data/time/UnixTime.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/graphics/Text.h"
#include "game/decks/DeckUtility.h"
#include "game/guild/GuildManager.h"
#include "game/home/HomeManager.h"
#include "game/recapture/RecaptureBattleInfoEx.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "pages/decks/DeckCallSelect.h"
#include "pages/decks/DeckTop.h"
#include "pages/guild/GuildTop.h"
#include "pages/recapture/RecaptureBattleBonuses.h"
#include "pages/recapture/RecaptureBattleDeckBonus.h"
#include "pages/recapture/RecaptureBattleDone.h"
#include "pages/recapture/RecaptureBattleEnemies.h"
#include "pages/recapture/RecaptureBattleObjectStage.h"
#include "pages/recapture/RecaptureBattleRankings.h"
#include "pages/recapture/RecaptureBattleRateGauge.h"
#include "pages/recapture/RecaptureBattleResult.h"
#include "pages/recapture/RecaptureBattleStageInfo.h"
#include "pages/recapture/RecaptureBattleTop.h"
#include "pages/recapture/RecaptureBattleTopUI.h"
#include "pages/recapture/RecaptureBattleTotalResult.h"
#include "records/data/Guilds.h"
#include "records/methods/Cards.h"
#include "records/methods/RecaptureBattle.h"
#include "records/player/Cards.h"
#include "shared/menus/Header.h"
#include "shared/quests/QuestBattleInfoOfferListItem.h"
#include "tests/battle/screen/BattlePageTest.h"
#include "tests/pages/WholeGame.h"
#include "tests/pages/recapture/RecaptureMap.h"
#include "ui/images/RawImageEx.h"
#include "ui/lists/DynamicList.h"

namespace {

// When the guild has taken the first places.
struct RecaptureBattleTopTest : RecaptureMap<WholeGame<BattlePageTest>> {
  RecaptureBattleTopTest() : RecaptureMap(5) {}

  // The map then glides there, and takes no touches until it has come.
  void ChooseStage(RecaptureBattleTop& page, int32_t number = Recapture().selectStageNo) {
    // The default number is read at each call, so without one it is the place that Recapture()
    // holds as chosen at that moment.
    page.PostEvent("Stage", number);
    Settle();
    PassSeconds(1);
  }
  // From the choice of a place to the battle, for the first time.
  void SetOut() {
    constexpr int32_t strongestTeam = 3;
    // The rental team is set before the map opens, so that the fights don't depend on the player's
    // own cards.
    SocialsvProtoGen::Send(proto::SetRentalDeckSendData{DeckType::RecaptureBattle, 1, strongestTeam});
    Settle();
    ChooseStage(OpenMap());
    Tap("btn_EditButton");
    // These assertions end only SetOut when they fail; the test that called it goes on to its next
    // wait.
    ASSERT_EQ(Front(), "DeckQuestTop");
    Tap("btn_Start");
    ASSERT_EQ(Front(), "RecaptureBattleStartConfirm");
    Picture("confirm");
    Tap("btn_Warning");
    ASSERT_EQ(Front(), "RecaptureBattleStartWarningConfirm");
    Picture("warning");
    Tap("btn_Button1");
    ASSERT_EQ(Front(), "SystemYesNo") << "it is the first time";
    Tap("btn_Button1");
  }
};

TEST_F(RecaptureBattleTopTest, TheGuildHasFoughtAndAllIsTold) {
  auto& page = OpenMap();
  // The matcher asks for these three in any order and lets other announcements pass, so a further
  // one at the opening doesn't break the test.
  EXPECT_THAT(told, testing::IsSupersetOf({"RecaptureBattleReward", "RecaptureBattleRewardBonus", "SystemMessage"}))
      << "the last one is about the drink that the guild has for its visitors";
  EXPECT_GT(Recapture().topData->total_gauge, 0);
  Picture("map");
  ChooseStage(page);
  EXPECT_EQ(page.mode(), RecaptureBattleTop::MODE::STAGE_INFO);
  Picture("place");
  // Only a part of the page's name is compared, while the button's name also serves as the name of
  // the picture.
  for (const auto& [button, opened] : {std::pair("btn_DetailButton", "Detail"), std::pair("btn_DropButton", "Drop"),
                                       std::pair("btn_LogButton", "Log")}) {
    Tap(button);
    EXPECT_THAT(Front(), testing::HasSubstr(opened));
    Picture(button);
    GoBack();
  }
  page.PostEvent("ToInfo");
  Settle();
  Picture("info");
  const auto& offers = On<RecaptureBattleInfo>().lst_OfferList->GetItemList();
  ASSERT_FALSE(offers.empty());
  EXPECT_NE(offers[0]->As<QuestBattleInfoOfferListItem>()->txt_Text->GetText(), "");
  // Without the first condition two textures that are both missing would be null and count as the
  // same place.
  const auto* place = page.stageInfo->img_Stage->GetTexture();
  EXPECT_TRUE(place && place == On<RecaptureBattleInfo>().img_Stage->GetTexture()) << "both show the chosen place";
  GoBack();
  Tap("btn_LogButton");
  Tap("btn_DeckButton");
  EXPECT_EQ(Front(), "RecaptureBattleLogDeck");
  GoBack();
  EXPECT_EQ(Front(), "RecaptureBattleLog");
  GoBack();
  // The step before has closed the log; this one closes the panel of the chosen place. The map's
  // page stays, and only its mode goes back to TOP.
  GoBack();
  EXPECT_EQ(page.mode(), RecaptureBattleTop::MODE::TOP);
  for (const char* event : {"ToRanking", "ToRankingReward", "ToGroupHistory", "ToBonus", "ToLog"}) {
    page.PostEvent(event);
    Settle();
    EXPECT_THAT(Front(), testing::StartsWith("RecaptureBattle")) << event;
    Picture(event);
    GoBack();
  }
  ChooseStage(page, 1);
  Tap("btn_EditButton");
  EXPECT_NE(Front(), "DeckQuestTop") << "it is taken";
  GoBack();
  constexpr int32_t lastBoss = 12;
  ChooseStage(page, lastBoss);
  Picture("locked");
  EXPECT_TRUE(page.stageInfo->grp_Lock.txt_text.at(1)->Object().IsActive()) << "when it opens is told, too";
  GoBack();
  // Kept as a number, because the data are fetched anew by Refresh and the old value is needed for
  // the comparison. A day has to pass in between for the gauge to grow.
  const int32_t before = Recapture().topData->total_gauge;
  BeginDay(1);
  page.PostEvent("Refresh");
  Settle();
  EXPECT_GT(Recapture().topData->total_gauge, before);
}

// From the choice of a place to a brighter town.
TEST_F(RecaptureBattleTopTest, ATeamSetsOut) {
  SetOut();
  // SetOut ends with a tap and not with a battle, so there is no actor to fight with until the
  // battle has loaded.
  WaitUntil([] { return Actor() != nullptr; });
  FightToTheEnd();
  WaitUntil([this] { return Front() == "InGameBattleResult"; });
  TapUntil("btn_NextButton", [this] { return Front() == "RecaptureBattleResult"; });
  const auto& result = On<RecaptureBattleResult>();
  // This copy of the pointer keeps the reply alive for the reference below, which is used up to
  // the last line, even if the manager lets go of its own.
  const auto reply = Recapture().endData;
  const proto::EndEventRecaptureBattleReceiveData& end = *reply;
  EXPECT_GT(end.get_gauge, 0);
  // The page has one panel for usual enemies and one for bosses. RaidEnemy takes the first and any
  // other type, such as RaidLastBoss, the second; all later waits must look at the panel chosen
  // here, since the other one isn't the one that moves on.
  const bool isBoss = end.location_base.location_type != RecaptureBattleLocationType::RaidEnemy;
  const auto& panel = isBoss ? result.bossResultInfo : result.enemyResultInfo;
  WaitUntil([&] { return panel.go_ResultUI_1->IsActive(); });
  PassSeconds(5); // who has fallen is marked, and the place becomes brighter
  Picture("result_place");
  // The panel goes through three parts, and taps lead from one to the next. The number of taps
  // isn't fixed, because a tap may also just end a motion, so the condition is the part that has
  // to show up.
  TapUntil("btn_Tap", [&] { return panel.go_ResultUI_2->IsActive(); });
  Settle();
  Picture("result_score");
  EXPECT_EQ(panel.txt_TotalScore->GetText(), std::to_string(end.score));
  TapUntil("btn_Tap", [&] { return panel.go_ResultUI_3->IsActive(); });
  WaitUntil([&] { return panel.go_NextBtn->IsActive(); });
  Settle();
  Picture("result_finds");
  Tap("btn_Next");
  // Other pages of the event may come before the map, so either counts as having left the result.
  WaitUntil([this] { return IsOnMap() || Front().starts_with("RecaptureBattle"); });
  Settle();
  // The map must agree with what the reply to the battle's end said about the place, or the win
  // would be shown differently on the two pages.
  EXPECT_EQ(Recapture().GetLocation()->location_base.gauge, end.location_base.gauge);
}

TEST_F(RecaptureBattleTopTest, WhomNoRoomTakesIsLedHomeFromTheTitle) {
  Refuse("CreateActionsvRoom", Page::MaintenanceCode);
  SetOut();
  PlayUntil([this] { return Front() == "TitleTop"; });
  // The first refusal is used up by the way to the title, so the second try at a room needs its
  // own.
  Refuse("CreateActionsvRoom", Page::MaintenanceCode);
  const auto isHome = [this] { return Front() == "HomeTop" || Front().find("LoginBonus") != std::string::npos; };
  // An actor means that a battle has begun after all. The wait ends then, too, and the check below
  // fails at once instead of after the whole waiting time.
  PlayUntil([&] { return isHome() || Actor(); });
  EXPECT_TRUE(isHome()) << "not to the title again and again";
}

TEST_F(RecaptureBattleTopTest, ABattleWhoseEndIsRefusedCountsOnTheMap) {
  SetOut();
  WaitUntil([] { return Actor() != nullptr; });
  FightToTheEnd();
  // The fight is over by now, and only the report of its end is refused. This is said once more
  // before GoBack, since the next attempt is to fail as well.
  Refuse("EndEventRecaptureBattle");
  WaitUntil([this] { return Front() == "InGameBattleResult"; });
  TapUntil("btn_NextButton", [this] { return Front() == "SystemMessage"; });
  Settle();
  Refuse("EndEventRecaptureBattle");
  GoBack();
  WaitUntil([this] { return Front().starts_with("RecaptureBattle"); });
  Settle();
  EXPECT_TRUE(RecaptureBattleManager::isBattleEnd()) << "refused twice, and the map is open all the same";
  // Nothing is refused this time, so Refresh gets through: the finds are shown and the battle no
  // longer counts as one whose end is open.
  On<RecaptureBattleTop>().PostEvent("Refresh");
  WaitUntil([this] { return Front().starts_with("SystemItem"); });
  EXPECT_FALSE(RecaptureBattleManager::isBattleEnd()) << "the next battle would take its place";
  // The announcements have to be gone first, or GoBack would close one of them and not the map.
  HearAll(On<RecaptureBattleTop>());
  GoBack();
  EXPECT_THAT(Front(), testing::Not(testing::StartsWith("RecaptureBattle"))) << "the same map once more";
}

TEST_F(RecaptureBattleTopTest, WhoHasBeatenAllUsualEnemiesSeesTheFinds) {
  HaveBeenHome();
  // The page reads its outcome from endData, so a reply filled in here opens it without a fight.
  // Fields that aren't set keep their defaults.
  const auto end = std::make_shared<proto::EndEventRecaptureBattleReceiveData>();
  end->location_base.location_type = RecaptureBattleLocationType::RaidEnemy;
  end->location_base.enemies.emplace_back().keep.emplace_back(); // without strength
  Recapture().endData = end;
  const auto& result = Open<RecaptureBattleResult>();
  EXPECT_FALSE(Header::Instance()->isVisible());
  GameManager::instance()->SetHomeReturnFlag(IsHomeReturnType::Back); // they are called home, but not yet
  TapUntil("btn_Tap", [&] { return result.enemyResultInfo.go_ResultUI_3->IsActive(); });
  // The way home has to wait until the finds have been shown. A return that came at once would
  // take the page away before go_ResultUI_3 could become active.
  WaitUntil([this] { return Front() == "HomeTop"; });
  EXPECT_TRUE(Header::Instance()->isVisible());
}

TEST_F(RecaptureBattleTopTest, WhoIsBeatenAtATakenPlaceHasWonNothingBack) {
  HaveBeenHome();
  const auto end = std::make_shared<proto::EndEventRecaptureBattleReceiveData>();
  // The gauge of 1000 below alone would speak for a place won back, so the title has to heed the
  // lost battle as well.
  end->game_result = GameResult::Lose;
  end->location_base.location_type = RecaptureBattleLocationType::RaidEnemy;
  end->location_base.gauge = 1000;
  Recapture().endData = end;
  const auto& result = Open<RecaptureBattleResult>();
  EXPECT_TRUE(result.finishTitleInfo.go_Root->IsActive());
  EXPECT_FALSE(result.completeTitleInfo.go_Root->IsActive());
  Picture("beaten");
}

TEST_F(RecaptureBattleTopTest, APartyIsCalled) {
  ChooseStage(OpenMap());
  Tap("btn_EditButton");
  Tap("btn_Menu");
  Tap("go_SelectGroup");
  Tap("btn_BaseBtn");
  // Read before the tap on the button, because the page with the choice isn't in front afterwards.
  const auto called = On<DeckCallSelect>().GetBaseDeckInfo(0);
  Tap("btn_OK");
  ASSERT_EQ(Front(), "DeckCallConfirmation");
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "DeckMenu") << "from which it began";
  // Calling a party takes over its cards, so the unique ids are compared and not the decks
  // themselves.
  EXPECT_EQ(UserDeckInfoEx::GetBattleCardUniqIDs(*DeckUtility::GetDeckInfo()),
            UserDeckInfoEx::GetBattleCardUniqIDs(*called));
}

TEST_F(RecaptureBattleTopTest, TheGuildIsComparedWithOthers) {
  auto& page = OpenMap();
  page.PostEvent("ToRanking");
  Settle();
  // The refusal meets the first tap only; the second one, on another row, gets its answer and
  // opens the guild.
  Refuse("GetGuildDetailAndMemberGuild");
  Tap("lst_RankingList/btn_Button");
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  Tap("lst_RankingList/btn_Button", 1);
  EXPECT_EQ(Front(), "GuildStatus");
  Picture("other_guild");
  GoBack();
  EXPECT_EQ(Front(), "RecaptureBattleRanking");

  // Yesterday is told at home, the end in the guild.
  BeginDay(0);
  BeginDay(1);
  // One finished day makes exactly one result; a second would mean that a day is told twice.
  ASSERT_EQ(HomeManager::instance()->notices.recaptureBattleGroupRankingResults.size(), 1u);
  const auto& day = Open<RecaptureBattleGroupRankingResult>();
  Picture("yesterday");
  EXPECT_GT(day.lst_RewardList->settings.itemCount, 0);
  GoBack();

  BeginDay(9);
  // The total result comes with the guild's data, so these have to be fetched after the days have
  // passed.
  Guilds().SendGetGuildParam({}, {});
  Settle();
  ASSERT_TRUE(Guilds().recaptureBattleResult);
  EXPECT_GT(Guilds().recaptureBattleResult->total_gauge, 0);
  const auto& total = Open<RecaptureBattleTotalResult>();
  Picture("total_title");
  TapUntil("btn_Next", [&] { return total.go_Tween02->IsActive(); });
  Settle();
  Picture("total_place");
  TapUntil("btn_Next", [&] { return total.go_Tween03->IsActive(); });
  Settle();
  Picture("total_town");
  TapUntil("btn_Next", [this] { return Front() != "RecaptureBattleTotalResult"; });
  // Going through to the end takes the stored result away, so that it is told once.
  EXPECT_FALSE(Guilds().recaptureBattleResult);
}

// Whoever leaves it hears all the same that the day has changed.
TEST_F(RecaptureBattleTopTest, TheEndIsToldInTheGuild) {
  OpenMap();
  BeginDay(10);
  Open<GuildTop>([] { PageManager::instance()->mainContext->Change("GuildTop"); });
  BackTo("RecaptureBattleTotalResult");
  GameManager& game = *GameManager::instance();
  game.SetHomeReturnFlag(IsHomeReturnType::DateChange);
  EXPECT_FALSE(game.IsHomeReturn());
  // In the guild the change of day was held back, as the check above shows. The flag stays set,
  // and the notice opens after the change to a page outside.
  PageManager::instance()->mainContext->Change("CharacterTop");
  WaitUntil([&game] { return game.isHomeReturnOpen(); }, 60);
  bool isToldSo = false;
  // The check follows without a wait, so the callback has to run before this call returns.
  Guilds().SendGetGuildParam({}, {}, {&game, [&isToldSo] { isToldSo = true; }});
  EXPECT_TRUE(isToldSo) << "who asks now gets no other answer";
}

// Other teams have been looked at before.
TEST_F(RecaptureBattleTopTest, APlaceCountsTheCardsOfTheTeamThatWouldGo) {
  Open<DeckTop>();
  ChooseStage(OpenMap());
  Tap("grp_Detail/touch");
  ASSERT_EQ(Front(), "RecaptureBattleDeckBonus");
  Picture("team_bonus");
  ASSERT_TRUE(DeckUtility::GetEditDeckInfo());
  // DeckTop was opened first, so a team of another kind could still be the edited one; the map has
  // to switch to the team of this event.
  EXPECT_EQ(DeckUtility::GetEditDeckInfo()->deck_type, DeckType::RecaptureBattle);
  Tap("swt_Tab/tab", 1);
  Picture("place_bonus");
  const auto& places = On<RecaptureBattleDeckBonus>().lst_StageBonus->GetItemList();
  ASSERT_FALSE(places.empty());
  EXPECT_TRUE(places[0]->As<RecaptureBattleBonusListItem>()->grp_bases[0].go_Label[0]->IsActive())
      << "whether a place helps already isn't told";
}

TEST_F(RecaptureBattleTopTest, TheLastBattleHasTakenItsPlace) {
  const auto end = std::make_shared<proto::EndEventRecaptureBattleReceiveData>();
  end->location_base.number = 1;
  end->location_base.gauge = 1000;
  Recapture().endData = end;
  // Here the way in leads through the guild, with the reply already stored. The map then has an
  // outcome to show: the place is marked as taken first, and the reward follows by itself.
  Guilds().ChangeRecaptureBattleTop();
  WaitUntil([] { return !engine::World::Current().GetAll<RecaptureBattleDone>().empty(); });
  PassSeconds(1.6);
  Picture("taken");
  WaitUntil([this] { return Front() == "RecaptureBattleReward"; });
}

TEST_F(RecaptureBattleTopTest, WhoIsNewSeesTheFilm) {
  using Explained = DiffResultDataManagerGen::UserEventInfoList;
  auto& explained = const_cast<Explained&>(DiffResultDataManagerGen::Current().user_event());
  // The film is for players to whom the event hasn't been explained, so its entry is taken out of
  // their list. The cast is needed because the player's data are handed out as const.
  explained.RemoveAt(explained.FindIndexByKeys(Recapture().recaptureBattleCache->sub_tutorials.at(0).eventid));
  Guilds().ChangeRecaptureBattleTop();
  const RecaptureBattleTop* page = nullptr;
  // Another page may still be on top, which makes the cast null, and the film's image and texture
  // come later than the page. Each is therefore checked before the next is used.
  WaitUntil([&page] { // on a busy machine the film may be over before all else has loaded
    page = dynamic_cast<RecaptureBattleTop*>(PageManager::instance()->GetTopPage());
    return page && page->img_Movie && page->img_Movie->GetTexture();
  });
  PassSeconds(4);
  Picture("film");
  engine::Input::Current().TellKey(engine::Key::Escape, true);
  // Both touches are at the same point and 0.2 seconds apart, so they make a tap and not a drag.
  engine::Input::Current().TellTouch(0, engine::TouchPhase::Began, {300, 300});
  PassSeconds(0.2);
  engine::Input::Current().TellTouch(0, engine::TouchPhase::Ended, {300, 300});
  EXPECT_TRUE(page->img_Movie->Object().IsActive()) << "neither the back key nor a touch ends it";
  EXPECT_FALSE(AdventureTop::IsPlaying());
  // The film ends by its own length alone, and the story takes over from it.
  WaitUntil([] { return AdventureTop::IsPlaying(); });
  EXPECT_FALSE(page->img_Movie->Object().IsActive());
}

TEST_F(RecaptureBattleTopTest, TheWayLeadsToTheLastBoss) {
  OpenMap();
  for (const auto& [event, opened] : {std::pair("ToModeConfirm", "RecaptureBattleModeConfirm"),
                                      std::pair("ToModeSetting", "RecaptureBattleModeSetting"),
                                      std::pair("ToConfirm", "RecaptureBattleModeSettingConfirm"),
                                      std::pair("ToLastBoss", "RecaptureBattleLastBossCutin")}) {
    // Each event goes to the page that the one before has opened, so the order of the pairs is the
    // order of the way.
    PageManager::instance()->mainContext->TopPage()->PostEvent(event);
    Settle();
    ASSERT_EQ(Front(), opened);
    Picture(opened);
  }
  Tap("btn_Stage");
  EXPECT_EQ(Front(), "RecaptureBattleLastBossCutin") << "the first touch only ends the motion";
  Tap("btn_Stage");
  WaitUntil([this] { return IsOnMap(); });
  const auto boss = Recapture().GetLastBoss();
  ASSERT_TRUE(boss);
  EXPECT_EQ(Recapture().selectStageNo, boss->location_base.number);
}

// Others open the way to them while the player thinks about a place.
TEST_F(RecaptureBattleTopTest, WhereALastBossAppearsIsWhatThePanelTells) {
  auto& page = OpenMap();
  ChooseStage(page, 1);
  // What was noted while the map opened is dropped, so that only a boss who appears from here on
  // ends the loop.
  told.clear();
  // The day on which the boss comes isn't fixed here, so days pass one by one, eight at the most.
  // If none has come by then, the assertion after the loop says so.
  for (int day = 0; day < 8 && std::ranges::count(told, "boss") == 0; day++) {
    BeginDay(1);
    page.PostEvent("Refresh");
    HearAll(page);
  }
  ASSERT_THAT(told, testing::Contains("boss"));
  const auto place = Recapture().GetLocation();
  // Place 1 was chosen and no other choice was made since, yet the current place must now be the
  // boss's, with the panel still open and carrying its name.
  EXPECT_EQ(place->location_base.location_type, RecaptureBattleLocationType::RaidLastBoss);
  EXPECT_EQ(page.mode(), RecaptureBattleTop::MODE::STAGE_INFO);
  EXPECT_THAT(page.stageInfo->txt_StageName->GetText(), testing::HasSubstr(place->location_base.name));
  constexpr int32_t whereThreeStand = 4;
  for (const auto& [number, shown] : {std::pair(whereThreeStand, 1), std::pair(place->location_base.number, 0)}) {
    SCOPED_TRACE(number);
    ChooseStage(page, number);
    // Index 1 is the second enemy. Where three stand it is valid and stays 1; at the boss's place
    // the same index has nobody behind it and has to become 0. It is set after the choice of the
    // place, so that the choice can't change it.
    Recapture().selectEnemyDetailIdx = 1; // a last boss stands alone
    Tap("btn_DetailButton");
    ASSERT_EQ(Front(), "RecaptureBattleBossDetail");
    EXPECT_EQ(Recapture().selectEnemyDetailIdx, shown);
    EXPECT_NE(On<RecaptureBattleBossDetail>().txt_Hp->GetText(), "");
    GoBack();
  }
}

TEST_F(RecaptureBattleTopTest, TheMapIsThereWithoutItsLog) {
  auto& page = OpenMap();
  for (const char* event : {"Refresh", "StageLog"}) {
    // Refused inside the loop, because each of the two events makes a request of its own.
    Refuse("GetEventRecaptureBattleLog");
    page.PostEvent(event);
    Settle();
    EXPECT_EQ(Front(), "SystemMessage") << event;
    Tap("btn_Button1");
  }
  // A log that fails must not take the map's own data with it.
  EXPECT_TRUE(Recapture().topData);
}

TEST_F(RecaptureBattleTopTest, AMarkerSaysWhyItsPlaceIsLockedWhateverItSaidBefore) {
  auto* marker = OpenMap().go_Layers.back()->GetBelow<RecaptureBattleObjectStage>();
  ASSERT_TRUE(marker);
  marker->SetLockText({"one reason", "another"}); // they take turns
  const auto& text = marker->enemyGrp.txt_LockText->Object();
  const auto alpha = [&text] { return text.Get<engine::CanvasGroup>()->Alpha(); };
  // The two reasons change by fading, so this catches the text when it is more than half gone. The
  // single reason set next has no turn to wait for and must bring the text back to full strength.
  WaitUntil([&] { return alpha() < 0.5f; }, 10);
  marker->SetLockText({"the only one"});
  PassSeconds(1);
  EXPECT_EQ(alpha(), 1);
}

TEST_F(RecaptureBattleTopTest, TheMapFillsAWiderWindow) {
  const auto& map = OpenMap().img_BG->Object();
  constexpr float allTheWay = -9;
  engine::Input::Current().TellWheel({0, allTheWay});
  PassSeconds(0.1);
  EXPECT_LT(map.LocalScale().x, 0.8f);
  const engine::RectTransform& bar = *On<RecaptureBattleTop>().topUI->grp_Rate.Gauge->rt_GaugeBar;
  // The lit share of the gauge, for example 30 of 120 gives 0.25. Both widths may change with the
  // window, but the share must not.
  const auto lit = [&bar] { return bar.Size().x / bar.Parent()->Size().x; };
  const float before = lit();
  EXPECT_GT(before, 0);
  // The new window is 2.5 times as wide as high. The map was drawn smaller than 0.8 before and has
  // to grow past 0.9 to cover that width.
  engine::Screen::Current().Resize(1600, 640);
  Settle();
  EXPECT_GT(map.LocalScale().x, 0.9f);
  EXPECT_NEAR(lit(), before, 0.001f);
}

TEST_F(RecaptureBattleTopTest, TheMapSaysThatTheEventIsOver) {
  auto& page = OpenMap();
  const auto endAt = [this](int64_t time) {
    // A changed copy replaces the cached event, so whoever still holds the former one sees no
    // change in it.
    const auto event = std::make_shared<proto::EventTopCacheInfo>(*Recapture().recaptureBattleCache);
    event->main_schedule.end_time = time;
    Recapture().recaptureBattleCache = event;
    // The second gives the page time to write the remaining time anew.
    PassSeconds(1);
  };
  const auto left = [&page] { return page.topUI->grp_Schedual.txt_RemainTime->GetText(); };
  endAt(0); // it has none
  EXPECT_THAT(left(), testing::Not(testing::StartsWith("00:00:"))) << "until the next day";
  // 3700 seconds are 1 hour, 1 minute and 40 seconds. The second that endAt lets pass leaves
  // 01:01:39, so the minutes hold even if the test is some seconds slower.
  endAt(UnixTime::Now() + 3700); // hours before the day changes
  EXPECT_THAT(left(), testing::StartsWith("01:01:"));
  endAt(UnixTime::Now());
  // The choice is posted as ever, but once the end has come the panel must not open, so the mode
  // stays TOP.
  ChooseStage(page);
  EXPECT_EQ(page.mode(), RecaptureBattleTop::MODE::TOP) << "nobody fights there any more";
  Picture("over");
  const auto& term = page.topUI->grp_Schedual.txt_Term;
  EXPECT_TRUE(term->Object().IsActive());
  EXPECT_EQ(term->GetText(), Words("recapture_battle", 11));
  PassSeconds(5); // until the belt has gone
  page.PostEvent("Refresh");
  Settle();
  Picture("over_and_drawn_anew");
  constexpr size_t canBePlayed = 1;
  const auto marks = page.Object().GetAllBelow<RecaptureBattleObjectStage>();
  EXPECT_FALSE(marks.empty());
  // Every mark has a group for each kind of enemy, and all three are checked, so that no kind of
  // place still offers a battle after the end. The check for an empty list above keeps this loop
  // from passing without a single mark.
  for (const RecaptureBattleObjectStage* mark : marks) {
    for (const auto* group : {&mark->enemyGrp, &mark->bossGrp, &mark->lastBossGrp}) {
      EXPECT_FALSE(group->go_ConditionLabel[canBePlayed]->IsActive());
    }
  }
}

} // namespace
