/*
 * Follows players through battles fought together: finding or making a room, filling and leaving
 * it, answering calls for help, and repeating battles automatically. The way leads from the coop
 * tab of QuestSelectTop over StoryDetail and DeckQuestTop to QuestMultiRoom, and the helpers of
 * the fixture cover its first steps. Pages lie in several contexts: dialogs in systemContext, the
 * cover of automatic play in autoContext, explanations in skitContext. Tests therefore ask the
 * context itself where something else may be in front. CoopManager and AutoManager keep the chosen
 * room and the state of the repetition between pages.
 */
#include <gmock/gmock.h>

#include "battle/state/InGameManager.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "engine/ui/graphics/Text.h"
#include "game/quests/AutoManager.h"
#include "game/quests/CoopManager.h"
#include "game/session/PageHistoryDataManager.h"
#include "game/story/StoryManager.h"
#include "game/tutorials/TutorialManager.h"
#include "net/NetworkTmpl.h"
#include "net/action/ActionsvClient.h"
#include "pages/home/HomeTop.h"
#include "pages/quests/QuestMultiRoom.h"
#include "pages/quests/QuestSelectTop.h"
#include "records/SvErr.h"
#include "records/player/User.h"
#include "shared/quests/AutoBlocker.h"
#include "shared/quests/QuestMultPlayerInfoListItem.h"
#include "shared/quests/QuestMultiResultReport.h"
#include "stage/model/CharaModel.h"
#include "stage/render/RenderManager.h"
#include "tests/pages/PageTest.h"
#include "ui/lists/DynamicList.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ButtonEx.h"

namespace {

struct CoopQuestTest : PageTest {
  static void GoToCoops() {
    const PageEvent::Var ev = PageEvent::Make();
    ev->name = "ToCoop";
    PageManager::instance()->mainContext->Change("QuestSelectTop", ev.obj());
  }
  // Hands over the way instead of an event, and gets the page once it is open.
  QuestSelectTop& OpenCoops() { return Open<QuestSelectTop>(&GoToCoops); }
  void ChooseTeam() {
    Tap("lst_QuestList/button");
    EXPECT_EQ(Front(), "StoryDetail");
    Picture("detail");
    Tap("btn_StaminaUseButton");
    EXPECT_EQ(Front(), "DeckQuestTop");
    Picture("team");
  }
  // Its explanation, of the second 64, is still to come.
  static void ExplainTheRoom() {
    // Each record holds 64 flags, so explanation 71 is bit 71 - 64 = 7 of record 1. Only that bit
    // is cleared: the other explanations stay as they were.
    constexpr int64_t waitingRoom = 71 - 64;
    DiffResultDataManagerGen::Current().user_flag().Find(FlagType::SubTutorial, 1)->flag &=
        ~(int64_t{1} << waitingRoom);
  }
  int Members() {
    const auto& rows = On<QuestMultiRoom>().playerInfoArray;
    // Rows without a player have the user id 0 and don't count.
    return int(std::ranges::count_if(rows, [](const auto& row) { return row->view().userid() != 0; }));
  }
  // Those who stand on the stage.
  static size_t Figures() {
    const engine::SceneObject* stage = engine::World::Current().Find("QuestMultiRoom3D");
    // Without a stage there are no figures, so this can be asked before the room is built and
    // after it is left.
    return stage ? stage->GetAllBelow<CharaModel>().size() : 0;
  }
};

TEST_F(CoopQuestTest, WhoFindsNoneHearsWhatWasRefused) {
  Refuse("GetCoopList");
  // Goes there without OpenCoops, since a message comes to the front here and not the page.
  GoToCoops();
  Settle();
  ASSERT_EQ(Front(), "SystemMessage") << "why there are none";
  Tap("btn_Button1");
  ASSERT_EQ(Front(), "QuestSelectTop");
  TapFor("ToChallengeMulti");
  EXPECT_TRUE(On<QuestSelectTop>().lst_QuestList->Object().IsActive()) << "asked for again, they come";
}

TEST_F(CoopQuestTest, ARoomIsMadeFilledAndLeft) {
  OpenCoops();
  EXPECT_THAT(Requests(), testing::HasSubstr("GetCoopList"));
  Picture("list");
  // The second tab is the one where a room is made. Its team leads straight into the room, with no
  // question about repetitions.
  Tap("swt_CoopMode/tab", 1);
  EXPECT_EQ(CoopManager::instance()->selectTab, CoopModeTab::Create);
  Picture("create");
  ChooseTeam();
  Tap("btn_BtnGrpMulti");
  ASSERT_EQ(Front(), "QuestMultiRoom");
  Picture("room");
  EXPECT_EQ(Members(), 1) << "nobody comes unasked";
  EXPECT_EQ(Figures(), 1u);

  Tap("btn_BtnSetting");
  EXPECT_EQ(Front(), "SystemRichYesNo");
  Picture("open_to_all");
  auto& page = On<QuestMultiRoom>();
  PageManager::instance()->systemContext->FindPage("SystemRichYesNo")->PostEvent("[YES]");
  // Once opened to all, the room can't be opened again: the button is shut until somebody has
  // come, which the lines below wait for.
  WaitUntil([&page] { return page.go_BtnSettingDisable->IsActive(); });
  EXPECT_FALSE(page.btn_BtnSetting->IsInteractable()) << "nobody knows yet whether others may come";
  WaitUntil([this] { return Members() > 1; });
  EXPECT_TRUE(page.btn_BtnSetting->IsInteractable());
  Settle();
  EXPECT_EQ(Figures(), size_t(Members()));
  Picture("company");
  // The camera looks from the negative side of z, so the negated value grows as it moves away.
  const auto distance = [] { return -RenderManager::instance()->mainCamera->Object().Position().z; };
  const float before = distance();
  // The width falls from 16:9 to 4:3 of the height, so the camera has to step back to keep the
  // outer figures in sight. It gets a second to move.
  engine::Screen::Current().Resize(800, 600);
  PassSeconds(1);
  EXPECT_GT(distance(), before) << "a narrow window still shows everybody";
  Picture("narrow");
  engine::Screen::Current().Resize(1280, 720);
  PassSeconds(1);

  // That room wouldn't have the player; the next one does.
  proto::RoomSvForkResponse next;
  next.number = 482913;
  page.ReloadRoom(next);
  // Waits for both: the new number in the text and as many figures as members, as the stage
  // follows the new room too.
  WaitUntil([&] { return page.txt_RoomNum->GetText() == "482913" && Figures() == size_t(Members()); });
  Tap("btn_Back");
  EXPECT_EQ(Front(), "SystemYesNo");
  Picture("leave");
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "DeckQuestTop");
  EXPECT_FALSE(InGameManager::isValid());

  Tap("btn_BtnGrpMulti");
  Tap("btn_Back");
  PageManager::instance()->systemContext->FindPage("SystemYesNo")->PostEvent("[YES]");
  // The player's own yes is under way when the host breaks up the room. Both want to lead out, but
  // the page may follow only one of them.
  PassSeconds(0.01);
  On<QuestMultiRoom>().OnRecvForceLeave(int32_t(SvErr::ActionsvForceLeaveHostBreak)); // at the same moment
  Settle();
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "QuestSelectTop") << "the player goes once";
}

TEST_F(CoopQuestTest, ALostLineIsToldInFrontOfTheRoomsOwnQuestion) {
  OpenCoops();
  Tap("swt_CoopMode/tab", 1);
  ChooseTeam();
  Tap("btn_BtnGrpMulti");
  ASSERT_EQ(Front(), "QuestMultiRoom");
  Tap("btn_Back");
  ASSERT_EQ(Front(), "SystemYesNo");
  // Hands the failure to the client directly, as a broken connection would. Its message must lie
  // above the open question, because the touch that follows has to reach the message and lead to
  // the title.
  Network::iact()->CatchException(std::runtime_error("lost"));
  Settle();
  EXPECT_EQ(Front(), "SystemScrollMessage");
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "TitleTop");
}

TEST_F(CoopQuestTest, WhoCallsForHelpIsHelped) {
  constexpr int32_t secondCall = 1000102;
  OpenCoops();
  Tap("btn_Relief");
  ASSERT_EQ(Front(), "QuestMultiRoomListPopup");
  Picture("calls");
  Tap("btn_Room", 1);
  ASSERT_EQ(Front(), "StoryDetail");
  // The second row was tapped, so the second call must be the chosen one, and not merely the first
  // in the list.
  EXPECT_EQ(CoopManager::chosen().coopid, secondCall);
  Tap("btn_StaminaUseButton");
  ASSERT_EQ(Front(), "DeckQuestTop");
  GoBack();
  ASSERT_EQ(Front(), "StoryDetail") << "of the same room";
  Tap("swt_Switchers"); // other runes are taken apart
  // The setting has to be stored before the player goes on to the team. When that is refused, the
  // detail page stays and the same button works at the second try.
  Refuse("SetRuneAutoDisassemble");
  Tap("btn_StaminaUseButton");
  ASSERT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  Tap("btn_StaminaUseButton");
  ASSERT_EQ(Front(), "DeckQuestTop");
  Tap("go_BtnGrpGuest");
  EXPECT_TRUE(PageManager::instance()->mainContext->FindPage("QuestMultiRoom"));
}

// Wherever the player is: the quests may show another tab, or this one.
TEST_F(CoopQuestTest, TheSideMenuLeadsToWhoCallsForHelp) {
  HaveBeenHome();
  Open<HomeTop>();
  for (const char* from : {"home", "another tab", "here"}) {
    SCOPED_TRACE(from);
    // Compared as a string_view, since two pointers would compare addresses and not letters. In
    // the third round nothing is changed, so the menu is used on the coop tab itself.
    if (from == std::string_view("another tab")) Tap("swt_TabQuestSelect/quests_category", 1);
    Tap("btn_View");
    Tap("cmp_HelpCall/btn_Button");
    ASSERT_EQ(Front(), "QuestMultiRoomListPopup");
    GoBack();
    ASSERT_EQ(Front(), "QuestSelectTop");
    EXPECT_EQ(On<QuestSelectTop>().nowQuestCategory(), QuestCategory::Coop);
  }
  // Changing tabs afterwards must not bring up the list of rooms again: the menu's wish is used
  // up.
  Tap("swt_TabQuestSelect/quests_category", 1);
  Tap("swt_TabQuestSelect/quests_category", 2);
  EXPECT_EQ(Front(), "QuestSelectTop") << "only once";
}

// Only there it is told what they have brought, and that a repetition is over. An item's details may have led to the
// quest from another tab.
TEST_F(CoopQuestTest, ItsBattlesLeadBackToItsTab) {
  HaveBeenHome();
  Open<HomeTop>(); // which forgets all detours
  PageHistoryDataManager& detours = *PageHistoryDataManager::instance();
  // Comes after home, which would have dropped it. The detour remembers the main quests, while the
  // last battle was a coop one, and on the way from the result page the battle has to win.
  detours.AddItemInventoryHistoryData(0, 0, PageManager::instance()->mainContext->history);
  detours.Set(&PageHistoryDataManager::History::nowQuestCategory, QuestCategory::MainQuest);
  StoryManager::instance()->ChooseBattle(WorkerType::Coop);
  const PageEvent::Var ev = PageEvent::Make();
  ev->page = "InGameBattleResult";
  EXPECT_EQ(Open<QuestSelectTop>(ev.obj()).nowQuestCategory(), QuestCategory::Coop);
}

TEST_F(CoopQuestTest, WhoDidNothingIsNotTheBest) {
  // Gives two letters for each member, A for the attack badge and O for the other, with a dash
  // where one is missing. Both values of a member get the same points, so 0 and 5 give "--AO": the
  // second is best in both. With 0 and 0 nobody is, although both hold the highest number.
  const auto marks = [this](int32_t first, int32_t second) {
    const auto results = std::make_shared<CoopResults>();
    auto& members = results->games.emplace_back().received.members;
    for (const int32_t points : {first, second}) members.push_back({.attack_ctb = points, .offer_ctb = points});
    const PageEvent::Var ev = PageEvent::Make();
    ev->Give(results);
    const auto& rows = Open<QuestMultiResultReport>(ev.obj()).lst_users->GetItemList();
    std::string shown;
    for (const auto& row : rows) {
      const auto& report = *row->As<QuestMultiResultReportItem>();
      shown += report.go_AttackBadge->IsActive() ? "A" : "-";
      shown += report.go_OfferBadge->IsActive() ? "O" : "-";
    }
    GoBack();
    return shown;
  };
  EXPECT_EQ(marks(0, 0), "----");
  EXPECT_EQ(marks(0, 5), "--AO");
}

// The list then lies above the dialog that asks for the number.
TEST_F(CoopQuestTest, FromAListOfRoomsOneDialogHigher) {
  OpenCoops();
  Tap("btn_RoomNum");
  ASSERT_EQ(Front(), "QuestMultiRoomNumEnterPopup");
  const PageEvent::Var ev = PageEvent::Make();
  ev->name = "ToRscueRoomList";
  PageManager::instance()->mainContext->Change("QuestMultiRoomListPopup", ev.obj());
  Settle();
  Tap("btn_Room");
  EXPECT_EQ(Front(), "StoryDetail");
  Tap("btn_StaminaUseButton");
  Tap("go_BtnGrpGuest");
  EXPECT_TRUE(PageManager::instance()->mainContext->FindPage("QuestMultiRoom"));
}

TEST_F(CoopQuestTest, AnyRoomLeadsIntoTheBattleByItself) {
  ExplainTheRoom();
  OpenCoops();
  // No tab is changed before, so this is the way into any room and not into one's own. It asks for
  // the number of repetitions first.
  ChooseTeam();
  Tap("btn_BtnGrpMulti");
  ASSERT_EQ(Front(), "QuestMultAutoBattleSettingPopup");
  // Raises the number from one to two, which is the maximum checked below.
  Tap("btn_Plus");
  Picture("repeat");
  Tap("btn_Button1");
  ASSERT_TRUE(PageManager::instance()->mainContext->FindPage("QuestMultiRoom"));
  EXPECT_EQ(Front(), "AutoBlocker");
  EXPECT_TRUE(AutoManager::instance()->isPlay());
  EXPECT_EQ(AutoManager::instance()->autoData->max, 2);
  Picture("blocked_room");
  // Nothing is tapped from here on: the battle has to come by itself, although the explanation of
  // the room was still due.
  WaitUntil([] { return PageManager::instance()->mainContext->FindPage("InGameTop"); });
  EXPECT_FALSE(PageManager::instance()->skitContext->isActive()) << "nobody could touch an explanation below the cover";
}

TEST_F(CoopQuestTest, ABattleDoesNotBeginBelowTheExplanationOfItsRoom) {
  ExplainTheRoom();
  OpenCoops();
  ChooseTeam();
  Tap("btn_BtnGrpMulti");
  // Keeps the number as it is. The room then explains itself, which it didn't do in the automatic
  // play above.
  Tap("btn_Button1");
  WaitUntil([] { return PageManager::instance()->skitContext->isActive(); });
  // The explanation is left unread. The battle has to close it, and as it wasn't finished, its
  // flag stays unset.
  WaitUntil([] { return PageManager::instance()->mainContext->FindPage("InGameTop"); });
  EXPECT_FALSE(PageManager::instance()->skitContext->isActive());
  EXPECT_FALSE(TutorialManager::IsCompleteSubTutorial(71)) << "the next room explains itself";
}

TEST_F(CoopQuestTest, TwoTouchesAtOnceAskWhetherToStopTheLastPlay) {
  AutoManager& automatic = *AutoManager::instance();
  automatic.Play({.max = 1});
  WaitUntil([] { return PageManager::instance()->autoContext->FindPage("AutoBlocker"); });
  Settle();
  // One of one has been played, so this is the last.
  automatic.autoData->num = 1;
  // Both touches are posted before the page can answer the first. They have to end in a single
  // question, with the repetition paused behind it.
  for (int touch = 0; touch < 2; touch++) PageManager::instance()->autoContext->TopPage()->PostEvent("BLOCKER");
  Settle();
  EXPECT_EQ(Front(), "AutoCoopCancel");
  EXPECT_TRUE(automatic.isPause());
}

TEST_F(CoopQuestTest, ATouchFreesTheScreenFromARepetitionThatIsOver) {
  AutoManager& automatic = *AutoManager::instance();
  // Looks for the cover at each call and gives null once it is gone, so one lambda serves to wait
  // for it, to touch it and to see that it has left.
  const auto cover = [] { return PageManager::instance()->autoContext->FindPage("AutoBlocker"); };
  automatic.Play({.max = 2});
  WaitUntil([&cover] { return cover() != nullptr; });
  Settle();
  automatic.SetError(); // on a page that doesn't tell so
  cover()->PostEvent("BLOCKER");
  Settle();
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  EXPECT_FALSE(cover());
}

} // namespace
