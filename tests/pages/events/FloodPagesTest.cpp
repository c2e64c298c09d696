// The flood as a player goes through it: by the doors into the event, its pages, battles and what they bring.
#include <gmock/gmock.h>

#include "data/time/UnixTime.h"
#include "engine/ui/graphics/Text.h"
#include "game/events/EventFloodCoopManager.h"
#include "game/home/UserManager.h"
#include "game/missions/MissionManager.h"
#include "game/quests/AutoManager.h"
#include "game/quests/CoopManager.h"
#include "game/session/GameManager.h"
#include "game/story/PlayerStories.h"
#include "pages/events/EventFloodCoopDetail.h"
#include "pages/events/EventFloodCoopTop.h"
#include "pages/events/GuildBoostPages.h"
#include "pages/guild/GuildTop.h"
#include "pages/missions/MissionTop.h"
#include "pages/quests/QuestMultiRoom.h"
#include "pages/quests/QuestSelectTop.h"
#include "records/SvErr.h"
#include "records/methods/FloodCoop.h"
#include "records/player/Events.h"
#include "shared/banners/CustomEventBannerInfo.h"
#include "tests/battle/screen/BattlePageTest.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ButtonEx.h"

namespace {

// Puts the clock into the flood's second season and offers a way onto its page past whatever opens
// in front of it. The names of the pages met on that way are kept for the tests to check.
struct FloodPagesTest : BattlePageTest {
  static constexpr int32_t event = 2;
  static constexpr int64_t day = 86400;

  // In its second season.
  FloodPagesTest() {
    const auto top = PlayerStories::Events().Find(event);
    // Zero when the event isn't in the list, so that just the three days pass.
    const int64_t begins = top ? top->main_schedule.start_time - UnixTime::Now() : 0;
    // The division drops the fraction. With a start 5.5 days ahead, 5 + 3 = 8 days pass and the
    // clock stands 2.5 days after it; with a start 1.5 days ago, -1 + 3 = 2 days pass and it
    // stands 3.5 days after it.
    ComeAfter(int32_t(begins / day) + 3);
  }

  // That days have passed would lead home otherwise.
  void ComeAfter(int32_t days) {
    PassDays(days);
    const engine::Hold stays = GameManager::KeepFromHome();
    HaveBeenHome();
    // Clears a return home that the new day may have asked for, before the hold ends with this
    // method.
    GameManager::instance()->SetHomeReturnFlag(IsHomeReturnType::None);
  }

  // With all that it has to tell.
  EventFloodCoopTop& OpenFlood() {
    auto& page = Open<EventFloodCoopTop>([] {
      const PageEvent::Var ev = PageEvent::Make();
      ev->id = event;
      PageManager::instance()->mainContext->Change("EventFloodCoopTop", ev.obj());
    });
    BeTold();
    return page;
  }
  // Goes back from page to page, noting each name, until the flood's own page is in front. Stories
  // are skipped at the start and after each step, since closing a page may begin one.
  void BeTold() {
    SkipStory();
    // The bound keeps the test from hanging on a page that doesn't give way. After twenty steps
    // the loop just gives up, so callers check for themselves which page is in front.
    for (int i = 0; i < 20 && Front() != "EventFloodCoopTop"; i++) {
      told.push_back(Front());
      Picture(Front());
      GoBack();
      SkipStory();
    }
  }
  static std::string TextOf(const engine::Ref<engine::Text>& text) { return text ? text->GetText() : ""; }

  // Grows over the whole test, so whoever wants the pages of one visit alone clears it first.
  std::vector<std::string> told;
};

TEST_F(FloodPagesTest, AWayToItsMissionsOpensTheTabThatItNames) {
  Open<MissionTop>();
  for (const MissionCategory tab : {MissionCategory::EventFloodCoop_Guild, MissionCategory::EventFloodCoop_Personal}) {
    // Event and tab travel together in one id. The second pass asks for another tab while the
    // first is still open, so the page has to switch and not just open well.
    On<MissionTop>().PostEvent("ToMission", MissionManager::MakePageEventID(event, tab));
    Settle();
    const auto& missions = On<MissionTop>().missions();
    ASSERT_FALSE(missions.empty());
    EXPECT_EQ(missions.front(), MissionManager::instance()->GetShowMissionInfos(event, tab).front());
  }
}

TEST_F(FloodPagesTest, TheDoorsLeadToAllThatTheEventHas) {
  auto& quests = Open<QuestSelectTop>([] {
    const PageEvent::Var ev = PageEvent::Make();
    ev->name = "ToEvent";
    PageManager::instance()->mainContext->Change("QuestSelectTop", ev.obj());
  });
  Picture("events");
  for (int tap = 0; tap < 2; tap++) { // the first one brings its card to the middle
    quests.PostEvent("ToEventFloodCoop", event);
    Settle();
  }
  BeTold();
  ASSERT_EQ(Front(), "EventFloodCoopTop");
  // The fixture has put the clock into season two and this is the first visit, so the change of
  // season has to be among what was told.
  EXPECT_THAT(told, testing::Contains("EventFloodCoopSeasonChange"));
  auto& page = On<EventFloodCoopTop>();
  Picture("top");
  EXPECT_EQ(Floods().GetCurrentSeason(), 2);

  // The doors are tried one after the other from the same page, so each pass must end with the
  // flood in front again.
  for (const auto& [name, opened] :
       {std::pair("ToJVBoost", "EventFloodCoopGuildBoost"), std::pair("ToRescue", "EventFloodCoopRescueRoom"),
        std::pair("ToSearchRescueNumEnter", "EventFloodCoopRescueNumEnter"),
        std::pair("ToMission", "MissionTop_Quorin")}) {
    page.PostEvent(name);
    Settle();
    EXPECT_EQ(Front(), opened);
    Picture(opened);
    GoBack();
    // Coming back may bring something new to tell, which would hide the page from the check that
    // follows.
    BeTold();
    ASSERT_EQ(Front(), "EventFloodCoopTop");
  }
  // The missions were the last door, so the manager still holds the index they displayed. Turned
  // back into an event id, it shows whose missions they were, which the page's name alone doesn't
  // tell.
  const MissionManager& missions = *MissionManager::instance();
  EXPECT_EQ(missions.GetEventMissionTopID(missions.ToEventIndex(missions.displayIndex())), event)
      << "its own were shown";
  // Indices count from zero, so this is the second button of the list.
  Tap("lst_CoopList/btn_Button", 1);
  ASSERT_EQ(Front(), "EventFloodCoopDetail");
  Picture("detail");
  GoBack();
  EXPECT_EQ(Front(), "EventFloodCoopTop");
}

TEST_F(FloodPagesTest, TheGuildsHallHasADoorForWhoHasNotBeenThereYet) {
  auto& hall = Open<GuildTop>();
  // Other pages may stand before the hall when it opens; the door is tried with the hall itself in
  // front.
  BackTo("GuildTop");
  // None would leave the flood without a door here, and two would show it twice.
  EXPECT_EQ(std::ranges::count(hall.cmp_EventBannerInfo->banners(), "ToEventFloodCoop",
                               &CustomEventBannerInfo::BannerInfo::eventName),
            1);
  hall.PostEvent("ToEventFloodCoop");
  Settle();
  BeTold();
  EXPECT_EQ(Front(), "EventFloodCoopTop");
  // The quest page posts the event's id along with this name, the hall posts none, so it has to be
  // checked that the right flood was found.
  EXPECT_EQ(Floods().eventTopId(), event);
}

TEST_F(FloodPagesTest, ABoostOfALaterSeasonIsCovered) {
  OpenFlood();
  auto& page = Open<EventFloodCoopGuildBoost>();
  ASSERT_FALSE(page.lst_NormalGuildBoostList->GetItemList().empty());
  auto* row = page.lst_NormalGuildBoostList->GetItemList()[0]->As<EventFloodCoopGuildBoostListItem>();
  EXPECT_FALSE(row->go_Overlay->IsActive());
  // The first row is filled again with the last reward of the whole list. So the same row goes
  // from open to covered, and the test needn't scroll to a later one.
  row->Show(Floods().allBoostRewardList.back());
  EXPECT_TRUE(row->go_Overlay->IsActive());
  // Just the ending, Japanese for "from", is compared; what stands before it is left open.
  EXPECT_THAT(TextOf(row->txt_OverlayText), testing::EndsWith(" から"));
  EXPECT_FALSE(row->btn_Button->Interactable());
}

TEST_F(FloodPagesTest, ABattleIsFoughtAndPaid) {
  OpenFlood();
  Tap("lst_CoopList/btn_Button", 1);
  ASSERT_EQ(Front(), "EventFloodCoopDetail");
  // The page says beforehand how many tickets will be left. The text is kept and compared with the
  // true balance once the battle is over.
  const std::string after = TextOf(On<EventFloodCoopDetail>().txt_TicketAfter);
  Tap("btn_TicketUseButton");
  ASSERT_EQ(Front(), "DeckQuestTop");
  Picture("team");
  Tap("btn_BtnGrpMulti");
  ASSERT_EQ(Front(), "EventFloodCoopAutoBattleSettingPopup");
  Picture("repeat");
  Tap("btn_Button1");
  // Fighting needs somebody whose turn it is, so the test waits until the stage has an actor.
  WaitUntil([] { return Actor() != nullptr; });
  FightToTheEnd();
  Reach("InGameBattleResult");
  const auto& result = On<InGameBattleResultTop>();
  // The result may be in front before its button to go on is there, and a tap then would find
  // nothing to press.
  WaitUntil([&result] { return result.go_Button->IsActive(); });
  Settle();
  Picture("result");
  Tap("btn_NextButton");
  // The flood's page is looked for anywhere in the context, because the drops or a story may
  // already stand in front of it.
  WaitUntil([] { return PageManager::instance()->mainContext->FindPage("EventFloodCoopTop"); });
  Settle();
  // What was told on entering is dropped, since the list below must match exactly, in order as
  // well as in content.
  told.clear();
  BeTold();
  EXPECT_THAT(told, testing::ElementsAre("EventFloodCoopStoryChapterUnlock", "EventFloodCoopBattleResultDrop"))
      << "the story that was put off is offered on each visit";
  EXPECT_EQ(Front(), "EventFloodCoopTop");
  Picture("afterwards");
  EXPECT_EQ(std::to_string(UserManager::instance()->GetMoney(RewardType::MoneyFloodCoopTicket, event)), after);
}

TEST_F(FloodPagesTest, OnlyAFloodThatTakesStaminaWarnsWhoHasNone) {
  auto& page = OpenFlood();
  // Both kinds go to zero, so that neither can pay in place of the other.
  for (const LimitedPointType type : {LimitedPointType::CoopStamina, LimitedPointType::CoopStaminaPurchase}) {
    UserManager::instance()->GetLimitedPointInfo(type, 0)->point = 0;
  }
  // The same empty purse meets two battles: the first id must lead to the warning, the second
  // straight to the choice of a team.
  for (const auto& [coopid, next] : {std::pair(2000201, "QuestMultInformation"), std::pair(3000201, "DeckQuestTop")}) {
    page.PostEvent("ToDetail", coopid);
    Settle();
    Picture("detail_" + std::to_string(coopid));
    Tap("btn_TicketUseButton");
    EXPECT_EQ(Front(), next) << coopid;
    // Goes by the page that is really in front, so that after a failed check there are no taps on
    // buttons that aren't there.
    if (Front() == "QuestMultInformation") {
      Tap("btn_Button2");
      EXPECT_EQ(Front(), "MoneyShortcut") << "more can be bought";
    }
    BackTo("EventFloodCoopTop");
  }
}

TEST_F(FloodPagesTest, WhoLeavesTheRoomKeepsTheTicketAndCanComeAgain) {
  OpenFlood();
  // Asked anew at each call, because the balance falls on entering the room and rises again on
  // leaving it.
  const auto tickets = [] { return UserManager::instance()->GetMoney(RewardType::MoneyFloodCoopTicket, event); };
  const int64_t before = tickets();
  // With the second tab chosen, the button on the team's page opens a room; in the battle test,
  // which leaves the tab alone, it opens the settings for repeated battles.
  Tap("swt_CoopMode/tab", 1);
  Tap("lst_CoopList/btn_Button", 1);
  Tap("btn_TicketUseButton");
  // Twice, because the second round starts from what the first left behind: the team's page in
  // front, the work still set to the flood and the ticket given back.
  for (int i = 0; i < 2; i++) {
    ASSERT_EQ(Front(), "DeckQuestTop");
    EXPECT_EQ(StoryManager::instance()->workerType(), WorkerType::EventFloodCoop);
    EXPECT_EQ(tickets(), before);
    Tap("btn_BtnGrpMulti");
    ASSERT_EQ(Front(), "QuestMultiRoom");
    EXPECT_LT(tickets(), before);
    Picture("room");
    Tap("btn_Back");
    // Leaving has to be confirmed before the team's page comes back.
    Tap("btn_Button1");
  }
  GoBack();
  BeTold();
  EXPECT_EQ(Front(), "EventFloodCoopTop");
  EXPECT_EQ(tickets(), before);
  // The balance may be right while the page still shows the number from before, so its text is
  // checked too.
  EXPECT_EQ(TextOf(On<EventFloodCoopTop>().txt_TicketNum), std::to_string(before));

  Tap("lst_CoopList/btn_Button", 1);
  Tap("btn_TicketUseButton");
  Tap("btn_BtnGrpMulti");
  ASSERT_EQ(Front(), "QuestMultiRoom");
  // Calls the page's handler directly, as if the server had closed the room. Unlike one who leaves
  // by choice, the player lands on the flood's page and not on the team's, but the ticket must
  // come back just the same.
  On<QuestMultiRoom>().OnRecvForceLeave(int32_t(SvErr::ActionsvForceLeaveHostBreak));
  Settle();
  Tap("btn_Button1");
  BeTold();
  ASSERT_EQ(Front(), "EventFloodCoopTop");
  EXPECT_EQ(TextOf(On<EventFloodCoopTop>().txt_TicketNum), std::to_string(before)) << "the host has gone";
}

TEST_F(FloodPagesTest, WhoseTeamIsReadyWhenTheLastSeasonEndsFindsBackToItsPage) {
  // These days come on top of those from the fixture. The flood must still be open afterwards,
  // which is asserted below before the clock moves past its end.
  ComeAfter(4);
  OpenFlood();
  Tap("swt_CoopMode/tab", 1);
  Tap("lst_CoopList/btn_Button", 1);
  Tap("btn_TicketUseButton");
  ASSERT_EQ(Front(), "DeckQuestTop");
  ASSERT_TRUE(Floods().isOpen());
  // The division rounds down, and the added minute carries the clock over the end: with 150
  // seconds left, 150 / 60 + 1 = 3 minutes pass, 30 seconds more than needed.
  PassMinutes(int32_t(Floods().eventTopCache->main_schedule.end_time - UnixTime::Now()) / 60 + 1);
  Tap("btn_BtnGrpMulti");
  ASSERT_EQ(Front(), "SystemMessage");
  Picture("over");
  Tap("btn_Button1");
  // The refusal leaves the team's page standing, and the way back from there has to work although
  // the flood is over.
  EXPECT_EQ(Front(), "DeckQuestTop");
  GoBack();
  BeTold();
  EXPECT_EQ(Front(), "EventFloodCoopTop");
  Picture("top_over");
}

TEST_F(FloodPagesTest, WhoCallsForHelpIsHelped) {
  OpenFlood();
  Tap("btn_Rescue");
  ASSERT_EQ(Front(), "EventFloodCoopRescueRoom");
  Tap("btn_RescueRoom");
  ASSERT_EQ(Front(), "EventFloodCoopDetail");
  EXPECT_EQ(CoopManager::chosen().mode, BattleJoinType::Reserve);
  EXPECT_LT(CoopManager::chosen().roomid, 0) << "a room of the house";
  const std::string after = TextOf(On<EventFloodCoopDetail>().txt_TicketAfter);
  Tap("btn_TicketUseButton");
  ASSERT_EQ(Front(), "DeckQuestTop");
  // Who joins a room goes in by another button than who opens one. The ticket is paid here as
  // well, as the comparison with the announced number shows.
  Tap("go_BtnGrpGuest");
  EXPECT_TRUE(PageManager::instance()->mainContext->FindPage("QuestMultiRoom"));
  EXPECT_EQ(std::to_string(UserManager::instance()->GetMoney(RewardType::MoneyFloodCoopTicket, event)), after);
}

TEST_F(FloodPagesTest, WithoutTheServerItLeadsHome) {
  // The cover is a page of autoContext, not of mainContext where the other pages change, so it has
  // to be looked up there.
  const auto isCovered = [] { return PageManager::instance()->autoContext->FindPage("AutoBlocker") != nullptr; };
  AutoManager::instance()->Play({.max = 2}); // from its repeated battles, of which the next one couldn't begin
  WaitUntil(isCovered);
  Settle();
  // The repetition has failed before the page is refused its data. Leading home must then also
  // take the cover away, or it would still lie over the pages there.
  AutoManager::instance()->SetError();
  Refuse("GetEventFloodCoopTop");
  PageManager::instance()->mainContext->Change("EventFloodCoopTop");
  Settle();
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "LoginBonus") << "that comes before home";
  EXPECT_FALSE(isCovered());
}

} // namespace
