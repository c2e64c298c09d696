/*
 * Covers the page of quests itself: its tabs, chapters and stages, the pages that open above it,
 * and the ways back. Cases open it through OpenQuests or with an event that names the page the
 * player comes from, tap their way on, and compare Front, the category and the selected status.
 * Chapter and Quest are two states of one page, so going back may change the status while Front
 * stays the same. Player data lives in shared singletons, which is why amounts are noted before a
 * step and some records are changed by hand. After messages that vanish by themselves, cases wait
 * for the page and let it settle before the next tap.
 */
#include <random>

#include <gmock/gmock.h>
#include <sanitizer/allocator_interface.h>

#include "app/start/Visitor.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/StoryId.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/graphics/Text.h"
#include "game/events/RaidManager.h"
#include "game/home/UserManager.h"
#include "game/items/ItemDetail.h"
#include "game/quests/QuestDetail.h"
#include "game/shops/ShopManager.h"
#include "game/story/StoryManager.h"
#include "pages/gacha/GachaDirection.h"
#include "pages/home/HomeTop.h"
#include "pages/items/ItemInventoryTop.h"
#include "pages/missions/CampaignList.h"
#include "pages/quests/EventQuestInfo.h"
#include "pages/quests/MissionStarGauge.h"
#include "pages/quests/QuestBattleInfo.h"
#include "pages/quests/QuestProgressRewardPopup.h"
#include "pages/quests/QuestSelectTop.h"
#include "pages/quests/SkipResult.h"
#include "records/player/User.h"
#include "shared/menus/GlobalMenu.h"
#include "shared/quests/QuestChapterScrollList.h"
#include "shared/quests/QuestDropListItem.h"
#include "shared/story/AdventureTop.h"
#include "tests/pages/PageTest.h"
#include "tests/pages/WholeGame.h"
#include "ui/lists/DynamicList.h"
#include "ui/navigation/PageManager.h"

namespace {

// The constructors are inherited so that a fixture derived from this one can choose another
// player, as the one for new players below does.
struct QuestSelectTopTest : WholeGame<PageTest> {
  using WholeGame::WholeGame;

  // Reads the record anew at each call, so a value from before a reward can be compared with a
  // later one. It counts the free ones alone.
  static int32_t Gems() { return UserManager::instance()->userinfo->paypoint_free; }
  QuestSelectTop& OpenQuests(const std::string& event = "ToMainStory") {
    return Open<QuestSelectTop>([event] {
      const PageEvent::Var ev = PageEvent::Make();
      ev->name = event;
      PageManager::instance()->mainContext->Change("QuestSelectTop", ev.obj());
    });
  }
};

TEST_F(QuestSelectTopTest, FromAChapterOverAStageToTheTeam) {
  auto& page = OpenQuests();
  Picture("chapters");
  const int newest = page.lst_QuestChapterScrollList->focusIndex;
  Tap("btn_Group", size_t(newest));
  EXPECT_EQ(page.nowSelectStatus(), QuestSelectTop::SelectStatus::Quest);
  Picture("stages");
  Tap("lst_QuestList/btn_Button", 1);
  EXPECT_EQ(Front(), "StoryDetail");
  Picture("detail");
  Tap("btn_TicketUseButton");
  EXPECT_EQ(Front(), "SystemMessageBelt") << "without all stars nobody skips";
  // The belt goes away by itself. Until then the page below it isn't in front, and the next button
  // mustn't be tapped.
  WaitUntil([this] { return Front() == "StoryDetail"; });
  Settle();
  Tap("btn_StaminaUseButton");
  EXPECT_EQ(Front(), "DeckQuestTop");
}

TEST_F(QuestSelectTopTest, FromTheStagesTheWayBackLeadsOverTheChapters) {
  auto& page = OpenQuests();
  Tap("btn_Group", size_t(page.lst_QuestChapterScrollList->focusIndex));
  GoBack();
  EXPECT_EQ(page.nowSelectStatus(), QuestSelectTop::SelectStatus::Chapter);
  GoBack();
  EXPECT_NE(Front(), "QuestSelectTop");
}

TEST_F(QuestSelectTopTest, ALookAtTheGachaLeavesTheWayBackAsItWas) {
  HaveBeenHome();
  Open<HomeTop>();
  // The quests are opened while the arguments are worked out, so the page and its focus are there
  // before the tap happens.
  Tap("btn_Group", size_t(OpenQuests().lst_QuestChapterScrollList->focusIndex));
  Tap("btn_SwitchMenu");
  TapFor("ToGacha");
  // The order is that of the way back: first the stages that were left for the gacha, then their
  // chapters. The page is asked for anew each time, as it needn't be the one from before.
  for (const auto status : {QuestSelectTop::SelectStatus::Quest, QuestSelectTop::SelectStatus::Chapter}) {
    GoBack();
    ASSERT_EQ(Front(), "QuestSelectTop");
    EXPECT_EQ(On<QuestSelectTop>().nowSelectStatus(), status);
  }
  GoBack();
  EXPECT_EQ(Front(), "HomeTop");
}

TEST_F(QuestSelectTopTest, AStageOfALockedChapterLeadsToTheNewestOne) {
  const PageEvent::Var ev = PageEvent::Make();
  ev->name = "ToSelectMainStory";
  // The id of a story begins with that of its book, so this stage would lie in 1000199. As that
  // isn't open, the selection has to end up in 1000103.
  ev->id = 100019901;
  auto& page = Open<QuestSelectTop>(ev.obj());
  EXPECT_EQ(Front(), "QuestSelectTop") << "nobody looks at a stage that they can't play";
  EXPECT_EQ(StoryId::BookId(StoryManager::instance()->selectStoryId()), 1000103);
  EXPECT_GT(page.lst_QuestList->settings.itemCount, 0);
}

TEST_F(QuestSelectTopTest, AChapterThatTheLastBattleHasOpenedIsOneStepBack) {
  HaveBeenHome();
  const int newest = OpenQuests().lst_QuestChapterScrollList->focusIndex;
  // With the newest chapter at index 0, the last comparison would also hold for a list that had
  // set no focus at all.
  ASSERT_GT(newest, 0);
  GoBack();
  auto& known = StoryManager::instance()->middleItems; // the newest first: it wasn't there yet
  // Takes out the first chapter that isn't merely announced, in the manager's own list. There has
  // to be one, since the result of the search is erased without being tested. That the focus later
  // equals the old index shows that the chapters were fetched again.
  known.erase(std::ranges::find(known, false, &Detail::MiddleItem::isComingSoon));
  const PageEvent::Var ev = PageEvent::Make();
  // Together these say that the player comes from the result of this battle, so the page opens at
  // its stages and not at the chapters.
  ev->page = "InGameBattleResult";
  ev->id = 100010106;
  const auto& page = Open<QuestSelectTop>(ev.obj());
  EXPECT_EQ(page.nowSelectStatus(), QuestSelectTop::SelectStatus::Quest);
  EXPECT_EQ(StoryId::BookId(StoryManager::instance()->selectStoryId()), StoryId::BookId(ev->id));
  GoBack();
  EXPECT_EQ(page.nowSelectStatus(), QuestSelectTop::SelectStatus::Chapter);
  EXPECT_EQ(page.lst_QuestChapterScrollList->focusIndex, newest);
  Picture("opened_chapter");
}

TEST_F(QuestSelectTopTest, TheEventOfTheStoryStandsBesideItsStages) {
  HaveBeenHome();
  Open<HomeTop>();
  auto& page = OpenQuests();
  Tap("btn_Group", size_t(page.lst_QuestChapterScrollList->focusIndex));
  Picture("story_event");
  page.PostEvent("Left");
  Settle();
  // Noted after the move to the left, so it is the chapter that shows when the rewards are opened,
  // whichever that is.
  const int32_t chapter = StoryId::BookId(StoryManager::instance()->selectStoryId());
  Tap("btn_MainStoryCampaignIcon");
  EXPECT_EQ(Front(), "MissionTop_Quorin");
  Picture("story_event_rewards");
  GoBack();
  ASSERT_EQ(Front(), "QuestSelectTop");
  EXPECT_EQ(On<QuestSelectTop>().nowSelectStatus(), QuestSelectTop::SelectStatus::Quest) << "the chapter is still open";
  EXPECT_EQ(StoryId::BookId(StoryManager::instance()->selectStoryId()), chapter);
}

TEST_F(QuestSelectTopTest, TabsShowWhatTheySay) {
  auto& page = OpenQuests();
  // Pairs of a tab's index, counted from zero, and the category that it has to show.
  for (const auto& [tab, category] : {std::pair{1, QuestCategory::Grow}, std::pair{6, QuestCategory::Tower}}) {
    Tap("swt_TabQuestSelect/quests_category", size_t(tab));
    EXPECT_EQ(page.nowQuestCategory(), category);
    Picture("tab" + std::to_string(tab));
  }
}

// Its doors and banners, while the page is open.
TEST_F(QuestSelectTopTest, TheSideMenuOpensTheTabs) {
  constexpr int32_t fair = 1, someBanner = 2;
  HaveBeenHome();
  Open<HomeTop>();
  // The reference is kept for all doors: they have to switch the tab of the open page. What is
  // checked each time is this page, and not a fresh one.
  auto& page = OpenQuests();
  struct Door {
    const char* event;
    int32_t id;
    QuestCategory category;
    bool isOneEvent = false;
  };
  // The order matters. The fair is opened once from the main story and once while the events
  // already show, and each door after it has to put away the view of the single event again.
  for (const auto& [event, id, category, isOneEvent] :
       {Door{"ToSelectEvent", fair, QuestCategory::Event, true},
        Door{"ToCompetition", someBanner, QuestCategory::Auction},
        Door{"ToSelectEventFloodCoop", someBanner, QuestCategory::Event},
        Door{"ToSelectEvent", fair, QuestCategory::Event, true}, Door{"ToTower", 0, QuestCategory::Tower},
        Door{"ToSelectCampaignMulti", 0, QuestCategory::Coop}, Door{"ToMainStory", 0, QuestCategory::MainQuest}}) {
    SCOPED_TRACE(event);
    GlobalMenu::Instance()->PostEvent(event, id);
    Settle();
    EXPECT_EQ(Front(), "QuestSelectTop");
    EXPECT_EQ(page.nowQuestCategory(), category);
    EXPECT_EQ(page.cmp_EventQuestInfo->Object().IsActive(), isOneEvent);
  }
  // The last door led to the main story, so the event chosen earlier must have been forgotten.
  EXPECT_EQ(StoryManager::instance()->selectEventId(), 0) << "the way back leads to this tab";
  Tap("swt_TabQuestSelect/quests_category", 5);
  EXPECT_EQ(StoryManager::instance()->selectEventId(), 0) << "none has been chosen yet";
}

TEST_F(QuestSelectTopTest, TheWayBackFromTheMissionsOfAnEventLeadsToTheEvents) {
  OpenQuests();
  Tap("swt_TabQuestSelect/quests_category", 5);
  TapFor("ToNewAdditionalStoryEvent"); // its card comes to the middle
  TapFor("ToNewAdditionalStoryEvent");
  ASSERT_EQ(Front(), "MissionTop_Quorin");
  GoBack();
  ASSERT_EQ(Front(), "QuestSelectTop");
  // The cast gives null if something else is on top, which makes the test fail instead of reading
  // a wrong page.
  const auto* page = dynamic_cast<QuestSelectTop*>(PageManager::instance()->mainContext->TopPage());
  ASSERT_TRUE(page);
  EXPECT_EQ(page->nowQuestCategory(), QuestCategory::Event);
}

struct QuestsOfANewPlayerTest : QuestSelectTopTest {
  // The same steps as above, but for a player who hasn't opened anything yet; what is a tab for
  // others is a lock here.
  QuestsOfANewPlayerTest() : QuestSelectTopTest(Player::New) {}
};

TEST_F(QuestsOfANewPlayerTest, LockedTabsSayWhatOpensThem) {
  auto& page = OpenQuests();
  Picture("new_chapters");
  Tap("swt_TabQuestSelect/quests_category", 1);
  EXPECT_EQ(Front(), "SystemMessageBelt");
  // The belt alone isn't enough: the tab mustn't have changed behind it.
  EXPECT_EQ(page.nowQuestCategory(), QuestCategory::MainQuest);
  WaitUntil([this] { return Front() == "QuestSelectTop"; });
  Settle();
  TapFor("LockQuestLevel");
  EXPECT_EQ(Front(), "SystemMessageBelt") << "so does the lock of the hard stages";
  WaitUntil([this] { return Front() == "QuestSelectTop"; });
  Settle();
  Tap("btn_Group", 1); // the next chapter
  EXPECT_EQ(Front(), "SystemMessageBelt");
  Picture("locked_chapter");
  WaitUntil([this] { return Front() == "QuestSelectTop"; });
  Settle();
  Tap("btn_Group");
  Picture("new_stages");
}

TEST_F(QuestSelectTopTest, TheArenaHasADoorHere) {
  HaveBeenHome();
  Open<HomeTop>();
  // From two different tabs, so that the result doesn't hang on which one was open. In both cases
  // the way back passes over the quests, which would have no content for the arena's tab.
  for (const char* tab : {"ToMainStory", "ToTower"}) {
    OpenQuests(tab);
    Tap("swt_TabQuestSelect/quests_category", 4);
    EXPECT_EQ(Front(), "ArenaTop");
    Picture("arena");
    GoBack();
    EXPECT_EQ(Front(), "HomeTop") << "its tab shows nothing";
  }
}

TEST_F(QuestSelectTopTest, WhatTheStarsOfAChapterGiveIsReceived) {
  constexpr int32_t book = 1000102;
  auto& page = OpenQuests();
  ASSERT_TRUE(MissionStarGauge::HasOpenReward(book));
  const int32_t before = Gems();
  Tap("btn_ProgressButton", 1);
  ASSERT_EQ(Front(), "QuestProgressRewardPopup");
  Picture("stars");
  EXPECT_FALSE(Visitor::PlacesOf("rt_SubGoalRewards/btn_Button").empty()) << "a closed reward tells what it is";
  // The first attempt fails with a message and the second succeeds, so a refusal must leave the
  // button usable and the reward unclaimed.
  Refuse("ReceiveStoryBookSubgoalTotalRewardAll");
  Tap("btn_GetAllButton");
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  Tap("btn_GetAllButton");
  EXPECT_NE(Front(), "QuestProgressRewardPopup") << "shows what it was";
  Picture("received");
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "QuestProgressRewardPopup");
  EXPECT_FALSE(MissionStarGauge::HasOpenReward(book));
  EXPECT_GT(Gems(), before);

  // Somebody among the rewards introduces themselves, then all else is told.
  GoBack();
  // Called directly, since the rewards of this chapter needn't include a character. The card has
  // to bring its introduction first, and the list of all rewards follows after it.
  page.starRewards().Show(
      {{.type = RewardType::BattleCard, .id = 100400101, .num = 1}, {.type = RewardType::Item, .id = 1101, .num = 1}},
      page.charaGetEffectName, {});
  WaitUntil([this] { return Front() == "QuestCharacterGetDirection"; });
  Settle();
  const auto& somebody = On<GachaDirection>();
  // The page is in front before the profile shows, and the name is read from the profile.
  WaitUntil([&] { return somebody.go_ProfileStatus->IsActive(); });
  Picture("somebody_new");
  EXPECT_TRUE(somebody.txt_ProfileName->GetText().ends_with("レン・ロウ")) << "the first letter is set off";
  TapUntil("btn_Next", [this] { return Front() == "SystemItemGet"; });
  EXPECT_EQ(Front(), "SystemItemGet");
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "QuestSelectTop");
}

TEST_F(QuestSelectTopTest, AStageWithAllItsStarsIsSkipped) {
  OpenQuests();
  Tap("btn_Group"); // the first chapter comes into focus, then it opens
  Tap("btn_Group");
  Tap("lst_QuestList/btn_Button", 2);
  ASSERT_EQ(Front(), "StoryDetail");
  auto& drops = *On<QuestBattleInfo>().lst_ItemList;
  const int first = drops.GetShowCenterIndex();
  // Scrolls to the last drop. The position must really have changed, or the comparison after the
  // visit to the other page would hold for a list that starts over.
  drops.FocusIndexTail(drops.listInfo().itemCount - 1, true);
  const int seen = drops.GetShowCenterIndex();
  ASSERT_GT(seen, first);
  On<QuestBattleInfo>().SendEvent("ToStaminaHeal");
  Settle();
  ASSERT_EQ(Front(), "MoneyShortcut");
  GoBack();
  EXPECT_EQ(drops.GetShowCenterIndex(), seen) << "the list stays where it was";
  const int32_t stamina = UserManager::instance()->stamina();
  // Raises the number of skips from one to two, so the cost at the end is 2 times 5, that is 10
  // stamina. The refused attempt before it must cost nothing.
  Tap("btn_TicketPlusButton");
  Refuse("SkipStory");
  Tap("btn_TicketUseButton");
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  EXPECT_EQ(UserManager::instance()->stamina(), stamina);
  Tap("btn_TicketUseButton");
  WaitUntil([this] { return Front() == "TicketResult"; });
  Settle();
  Picture("skipped");
  auto& reward = *On<SkipResult>().cmp_Base->lst_DynamicList->GetItemList().front()->As<QuestDropListItem>();
  // Puts the reward back to the start of its drop, where it can't be seen. If coming back from the
  // details played the drop again, its alpha would rise; it has to stay 0.
  QuestDropListItem::InitDropItem(reward);
  Tap("btn_Detail");
  EXPECT_EQ(Front(), "TicketResultDetails");
  Picture("skip_by_skip");
  GoBack();
  EXPECT_EQ(reward.cvs_Drop->Alpha(), 0) << "rewards don't drop in once more";
  GoBack();
  EXPECT_EQ(Front(), "StoryDetail");
  constexpr int32_t cost = 5;
  EXPECT_EQ(UserManager::instance()->stamina(), stamina - 2 * cost);
}

TEST_F(QuestSelectTopTest, StaminaThatHasGrownMeanwhileIsSpent) {
  const auto stamina = UserManager::instance()->GetLimitedPointInfo(LimitedPointType::Stamina, 0);
  // Read before the points are set to zero below, as it is the amount that the last check counts
  // from.
  const int32_t before = UserManager::instance()->stamina();
  const engine::ScopedValue none(stamina->point, 0), noMore(stamina->extra_point, 0);
  OpenQuests();
  Tap("btn_Group");
  Tap("btn_Group");
  Tap("lst_QuestList/btn_Button", 2);
  Tap("btn_StaminaUseButton");
  ASSERT_EQ(Front(), "SystemYesNo") << "do they want to buy some?";
  GoBack();
  // Changed behind the open page, as if time had passed. The button has to look at the points anew
  // and not remember that there were none.
  stamina->point = 10;
  Tap("btn_StaminaUseButton");
  ASSERT_EQ(Front(), "DeckQuestTop");
  Tap("btn_Start");
  constexpr int32_t cost = 5;
  // Counted from the amount at the beginning and not from the 10 written above: with 50 at first,
  // 45 are expected.
  EXPECT_EQ(UserManager::instance()->stamina(), before - cost);
}

TEST_F(QuestSelectTopTest, AfterARefusedNeighbourTheStageThatShowsIsPlayed) {
  OpenQuests();
  Tap("btn_Group");
  Tap("btn_Group");
  Tap("lst_QuestList/btn_Button", 2);
  ASSERT_EQ(Front(), "StoryDetail");
  const int32_t shown = StoryManager::instance()->selectStoryId();
  Refuse("GetStoryDetail");
  // The first and the last stage of a list have a neighbour on one side only, so the button that
  // shows is taken.
  Tap(On<QuestBattleInfo>().btn_Prev->IsActive() ? "btn_Prev" : "btn_Next");
  ASSERT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "StoryDetail");
  // The neighbour was refused, so the selection has to be the stage on the screen again; otherwise
  // its buttons would start another one.
  EXPECT_EQ(StoryManager::instance()->selectStoryId(), shown);
}

TEST_F(QuestSelectTopTest, AStageWithoutABattleOnlyTellsItsStory) {
  // A reference to the member of the open page. The story is told above that page, so the lock can
  // still be read when it is over.
  const auto& lock = OpenQuests().go_TabEventLock;
  lock->SetActive(true); // for somebody to whom that story opens the events
  Tap("btn_Group");
  Tap("btn_Group");
  Tap("lst_QuestList/btn_Button", 3);
  ASSERT_TRUE(AdventureTop::IsPlaying());
  Requests();
  AdventureTop::Skip();
  WaitUntil([this] { return Front() == "QuestSelectTop"; });
  Settle();
  EXPECT_EQ(On<QuestSelectTop>().nowSelectStatus(), QuestSelectTop::SelectStatus::Quest);
  EXPECT_THAT(Requests(), testing::HasSubstr("ReceiveStoryOnceReward"));
  // It was put on by hand, so it can only have gone because the page looked again at what is open
  // once the story had been told.
  EXPECT_FALSE(lock->IsActiveSelf());
  Picture("told");

  Tap("btn_Campaigns");
  EXPECT_FALSE(On<CampaignList>().Object().GetAllBelow<CampaignListItem>().empty());
  Picture("campaigns");
  GoBack();
  EXPECT_EQ(Front(), "QuestSelectTop");
}

// News come first, and lead away or not.
TEST_F(QuestSelectTopTest, BeforeAStageThePlayerHearsWhatIsNew) {
  PlayerPrefsWrapper::SetInt("ShowLimitedShopUpdatePointNotice", 1);
  // Both pieces of news are prepared before the stage opens. An empty record is enough for the
  // raid, as it is its presence that counts.
  RaidManager::instance()->newRaidInfo.emplace();
  const auto openDetail = [] {
    const PageEvent::Var ev = PageEvent::Make();
    ev->Give(QuestDetail{.workerType = WorkerType::Story});
    ev->Give(ToPlay{.battle = WorkerType::Story, .story = 100010101});
    PageManager::instance()->mainContext->Change("StoryDetail", ev.obj());
  };
  Open<QuestBattleInfo>(openDetail);
  ASSERT_EQ(Front(), "SystemLimitedShopUpdatePointNotice");
  Picture("shop_points");
  // Ticked before the notice is closed, since its choice is what the last part of this case relies
  // on.
  Tap("tgl_CheckBox");
  Tap("btn_Button2");
  ASSERT_EQ(Front(), "CommonRaidCutin");
  Picture("raid");
  GoBack();
  EXPECT_EQ(Front(), "StoryDetail");

  PlayerPrefsWrapper::SetInt("ShowLimitedShopUpdatePointNotice", 1);
  // Starts as true, so the check below fails both if the callback isn't called and if it reports
  // that the player went to the shop. It has to be called at once, as nothing waits for it.
  bool isAsked = true;
  ShopManager::ShowPointNotice({ShopManager::instance().Get(), [&](bool isFollowed) { isAsked = isFollowed; }});
  EXPECT_FALSE(isAsked) << "never again, as the player wanted";
}

// Those who came for an item go on to another series, and nothing behind them opens once more.
TEST_F(QuestSelectTopTest, TheLastSkipOfASeriesLeadsToTheNext) {
  Open<ItemInventoryTop>();
  ::Open(ItemDetail{.itemId = 2101});
  Settle();
  Tap("lst_DynamicList/btn_Base");
  ASSERT_EQ(Front(), "StoryDetail");
  const int32_t stamina = UserManager::instance()->stamina();
  Tap("btn_TicketUseButton");
  WaitUntil([this] { return Front() == "TicketResult"; });
  Settle();
  Picture("last_skip");
  EXPECT_GE(UserManager::instance()->stamina(), stamina) << "a series only takes plays";
  constexpr int fragments = 6; // one of each colour, and nothing that has no icon
  EXPECT_THAT(On<SkipResult>().cmp_Base->lst_DynamicList->settings.itemCount,
              testing::AnyOf(fragments, 2 * fragments)); // now and then a bonus lies beside them
  Tap("btn_GrowButton");
  ASSERT_EQ(Front(), "QuestSelectTop");
  EXPECT_EQ(On<QuestSelectTop>().nowSelectStatus(), QuestSelectTop::SelectStatus::Quest);
  // Copied, because the text is compared after this page has been left and another opened.
  const std::string next = On<QuestSelectTop>().txt_QuestStoryTitle->GetText();
  for (const char* page : {"StoryDetail", "ItemDetail", "ItemInventoryTop"}) {
    EXPECT_FALSE(PageManager::instance()->mainContext->FindPage(page)) << "below the quests: " << page;
  }
  // The first step leads from the stages to the chapters, the second out of the quests. The
  // inventory isn't in the context by then, as the loop has shown, so it has to be opened afresh.
  GoBack();
  GoBack();
  EXPECT_EQ(Front(), "ItemInventoryTop");

  const PageEvent::Var ev = PageEvent::Make(); // another last skip, for another item
  // Where the player comes from, what they want and which series they had: the same event as from
  // the button above, but without playing up to it.
  ev->page = "TicketResult";
  ev->name = "ToGrow";
  ev->id = 321030000;
  const std::string other = Open<QuestSelectTop>(ev.obj()).txt_QuestStoryTitle->GetText();
  EXPECT_EQ(other, "灯石の坑道");
  EXPECT_NE(other, next);
}

TEST_F(QuestSelectTopTest, ThePopupOfNewStagesLeadsToTheirSeries) {
  StoryManager& stories = *StoryManager::instance();
  // Replaces whatever was waiting to be announced, so the popup has one entry and the tap can't
  // hit another series.
  stories.addedStory = {StoryManager::GetStory(321030002)};
  stories.ShowAdded({});
  Settle();
  ASSERT_EQ(Front(), "CommonStoryChapterUnlock");
  Tap("lst_DynamicList/btn_Button");
  Settle();
  EXPECT_EQ(On<QuestSelectTop>().nowSelectStatus(), QuestSelectTop::SelectStatus::Quest);
  EXPECT_EQ(On<QuestSelectTop>().txt_QuestStoryTitle->GetText(), "灯石の坑道");
  Picture("led");
}

// Whatever the player does before a tab has opened: the last one that they asked for is shown, nothing else, and
// nothing is left over.
TEST_F(QuestSelectTopTest, AHundredTabsInAHurry) {
  auto& page = OpenQuests();
  const std::pair<std::string_view, QuestCategory> tabs[] = {
      {"ToMainStory", QuestCategory::MainQuest}, {"ToGrow", QuestCategory::Grow},   {"ToCoop", QuestCategory::Coop},
      {"ToAuction", QuestCategory::Auction},     {"ToEvent", QuestCategory::Event}, {"ToTower", QuestCategory::Tower}};
  // Each tab is opened once in peace, so that what is loaded and kept for it is already counted
  // when memory is measured first.
  for (const auto& [event, category] : tabs) { // what they show stays at hand for a while
    page.PostEvent(event);
    Settle();
  }
  // A fixed seed gives the same tabs and pauses in each run, so a failure can be repeated.
  std::minstd_rand random(29);
  std::vector<size_t> memory;
  for (int i = 0; i < 100; i++) {
    const auto& [event, category] = tabs[random() % std::size(tabs)];
    page.PostEvent(event);
    // Between 0 and 15 rounds of waiting, fewer than a tab may need to open, so requests overtake
    // each other. With 0 the wait ends at its first look and the next tab follows right away.
    int frames = int(random() % 16);
    WaitUntil([&] { return frames-- == 0; });
    // Lets the page come to rest after every twentieth tab: at i = 19, 39, 59, 79 and 99. The tab
    // asked for last is the one that has to show.
    if (i % 20 != 19) continue;
    Settle();
    EXPECT_EQ(page.nowQuestCategory(), category) << event;
    // These two fill the page with views of their own, so for them the list of cards has to be put
    // away or empty.
    const bool hasCards = category != QuestCategory::Coop && category != QuestCategory::Auction;
    EXPECT_EQ(page.go_SelectChapterTop->IsActive() && page.lst_QuestChapterScrollList->ItemCount() > 0, hasCards)
        << event;
    // Memory is measured with the same tab open each time, as tabs of different size couldn't be
    // compared.
    page.PostEvent("ToMainStory");
    Settle();
    memory.push_back(__sanitizer_get_current_allocated_bytes());
    constexpr size_t passing = 500'000; // texts and pictures come and go
    // The first reading is compared with itself and sets the measure; the four after it may exceed
    // it by less than 500,000 bytes.
    EXPECT_LT(memory.back(), memory.front() + passing);
  }
}

TEST_F(QuestSelectTopTest, ASkipAsTheFirstActOfADayShowsWhatItGave) {
  OpenQuests();
  Tap("btn_Group");
  Tap("btn_Group");
  Tap("lst_QuestList/btn_Button", 2);
  ASSERT_EQ(Front(), "StoryDetail");
  const int32_t exp = UserManager::instance()->status->total_exp;
  // The day changes while the page of the stage is open, so the skip is the first thing that is
  // sent on the new one. Its result has to come before the message that leads home.
  PassDays(1);
  Tap("btn_TicketUseButton");
  WaitUntil([this] { return Front() == "TicketResult"; });
  Settle();
  EXPECT_GT(UserManager::instance()->status->total_exp, exp);
  EXPECT_GT(On<SkipResult>().cmp_Base->lst_DynamicList->settings.itemCount, 0);
  BackTo("SystemEditButtonMessage"); // only now the day leads home
}

TEST_F(QuestSelectTopTest, AStarOnTheGaugeGivesItsReward) {
  constexpr int32_t book = 1000102;
  const int32_t before = Gems();
  Open<QuestSelectTop>([] {
    // Multiplying the book's id makes one in the form of a story's, from which the page can tell
    // the chapter to open.
    const PageEvent::Var ev = PageEvent::Make(nullptr, "ToSelectMainStory", book * StoryId::BookNum);
    PageManager::instance()->mainContext->Change("QuestSelectTop", ev.obj());
  });
  // Without a reward waiting, a tap on the star couldn't show that it is received.
  ASSERT_TRUE(MissionStarGauge::HasOpenReward(book));
  TapFor("MissionStar");
  EXPECT_FALSE(MissionStarGauge::HasOpenReward(book));
  EXPECT_NE(Front(), "QuestSelectTop") << "the player is told";
  EXPECT_GT(Gems(), before);
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "QuestSelectTop");
}

} // namespace
