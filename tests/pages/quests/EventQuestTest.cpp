/*
 * Walks through the pages of event quests by tapping buttons by name, then checks which page is in
 * front and what the managers hold. OpenQuests changes the main context to QuestSelectTop with the
 * name of a tab; TapFor then picks a door by event name and id, and Tap a button by name and
 * index. The managers and the player's records are shared singletons, so a case prepares itself by
 * writing into them, and the moment counts: some values must be there before the page opens,
 * others between opening it and entering the event.
 */
#include <gmock/gmock.h>

#include "data/player/DiffResultDataManagerGen.h"
#include "engine/ui/graphics/Text.h"
#include "game/events/CharacterBonusManager.h"
#include "game/home/UserManager.h"
#include "game/session/GameManager.h"
#include "game/story/PlayerStories.h"
#include "game/story/StoryManager.h"
#include "pages/quests/CompetitionList.h"
#include "pages/quests/EventQuestInfo.h"
#include "pages/quests/MissionStarGauge.h"
#include "pages/quests/QuestBaseButtonListItem.h"
#include "pages/quests/QuestBattleInfo.h"
#include "pages/quests/QuestBattleInfoRows.h"
#include "pages/quests/QuestSelectTop.h"
#include "records/player/Events.h"
#include "records/player/Story.h"
#include "records/player/User.h"
#include "shared/backgrounds/BackGroundScreen.h"
#include "shared/quests/QuestChapterScrollList.h"
#include "shared/story/AdventureTop.h"
#include "sound/SoundManagerEx.h"
#include "tests/pages/PageTest.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ButtonEx.h"

namespace {

struct EventQuestTest : PageTest {
  // The name is copied into the lambda, so it doesn't depend on how long the caller's string
  // lives. The returned reference is good as long as this page stays open; once another has
  // replaced it, On has to be asked for the new one.
  QuestSelectTop& OpenQuests(const std::string& event) {
    return Open<QuestSelectTop>([event] {
      const PageEvent::Var ev = PageEvent::Make();
      ev->name = event;
      PageManager::instance()->mainContext->Change("QuestSelectTop", ev.obj());
    });
  }
};

TEST_F(EventQuestTest, FromTheFairToItsQuestsItsStoriesAndBack) {
  auto& page = OpenQuests("ToEvent");
  EXPECT_EQ(page.nowQuestCategory(), QuestCategory::Event);
  Picture("events");
  TapFor("ToEventChapter", 1);
  ASSERT_EQ(Front(), "QuestSelectTop");
  Picture("top");
  Tap("btn_Quest");
  Picture("quests");
  // The number counts equally named buttons from zero, so this is the third tab. In TapFor above
  // it is the id of the event instead.
  Tap("quests_eventtab", 2);
  EXPECT_EQ(page.cmp_EventQuestInfo->selectEventQuestType(), EventQuestInfo::EventQuestType::Boss);
  EXPECT_EQ(MissionStarGauge::ClearCountOf(4000103, false), 5) << "the stars of all its bosses count together";
  Picture("bosses");
  Tap("lst_QuestList/btn_Button");
  EXPECT_EQ(Front(), "StoryDetail");
  Picture("boss");
  EXPECT_TRUE(On<QuestBattleInfo>().txt_VeryHard->IsActive()) << "the hardest says so";
  GoBack();
  // Checked after the boss page has closed and before the event is left, so a return that starts
  // other music would show here.
  EXPECT_EQ(SoundManagerEx::instance()->GetBGMID(), 10070001) << "that of events goes on";
  Tap("btn_ToStory");
  Picture("stories");
  // The first step closes the stories, the second leaves the event for the list of chapters. Both
  // states belong to the same page, so Front alone couldn't tell them apart and the status is
  // compared too.
  GoBack();
  GoBack();
  EXPECT_EQ(page.nowSelectStatus(), QuestSelectTop::SelectStatus::Chapter);
  EXPECT_EQ(Front(), "QuestSelectTop");
}

// Missions take the place of the page, so a new one leads back to the events.
TEST_F(EventQuestTest, TheEventThatWasLeftIsInFocus) {
  // Written before the page opens, so that its list is built in this order. At the front the event
  // would have index 0, and the last check couldn't tell a remembered focus from none.
  PlayerStories::Events().Find(1)->sort_order = 100; // behind the others
  OpenQuests("ToEvent");
  TapFor("ToEventChapter", 1);
  Tap("btn_Mission");
  GoBack();
  GoBack();
  const auto& page = On<QuestSelectTop>();
  EXPECT_EQ(page.nowSelectStatus(), QuestSelectTop::SelectStatus::Chapter);
  EXPECT_GT(page.lst_QuestChapterScrollList->focusIndex, 0);
}

TEST_F(EventQuestTest, TheFirstStoryBeginsByItselfUntilItIsRead) {
  constexpr int32_t first = 400010101;
  HaveBeenHome();
  OpenQuests("ToEvent");
  // Entering the event is what looks for an unread story, so the state has to change after the
  // page has opened and before the tap.
  PlayerStories::Find(first)->state = StoryState::Open;
  TapFor("ToEventChapter", 1);
  WaitUntil([] { return AdventureTop::IsPlaying(); });
  // The result is dropped on purpose: what was sent up to here mustn't count in the match below.
  Requests();
  AdventureTop::Skip();
  WaitUntil([this] { return !AdventureTop::IsPlaying() && Front() == "QuestSelectTop"; });
  Settle();
  EXPECT_THAT(Requests(), testing::HasSubstr("ReceiveStoryOnceReward"));
  PlayerStories::Find(first)->state = StoryState::Open; // as if it hadn't been read
  Picture("welcomed");
  Tap("btn_Quest");
  // Going back to the event's top tries to start the story again. The refusal shows as a message,
  // and confirming it leads home while the story is still Open, which is the state that the second
  // visit below needs.
  Refuse("StartStory");
  GoBack();
  ASSERT_EQ(Front(), "SystemMessage") << "it was to begin once more";
  Tap("btn_Button1");
  ASSERT_EQ(Front(), "HomeTop");
  OpenQuests("ToEvent");
  TapFor("ToEventChapter", 1);
  EXPECT_EQ(Front(), "QuestSelectTop") << "a refused one doesn't keep the event shut";
  EXPECT_FALSE(AdventureTop::IsPlaying());
}

TEST_F(EventQuestTest, WhoFirstComesToTheFairHearsWhatThereIs) {
  using Explained = DiffResultDataManagerGen::UserEventInfoList;
  // The accessor hands out a const list, but the case has to take an entry out of the very list
  // that the game reads; a copy would change nothing.
  auto& explained = const_cast<Explained&>(DiffResultDataManagerGen::Current().user_event());
  HaveBeenHome();
  OpenQuests("ToEvent");
  // Without this entry the explanation of the event counts as not yet heard. The index goes
  // straight into RemoveAt, so the entry has to exist at this point.
  explained.RemoveAt(explained.FindIndexByKeys(PlayerStories::Events().Find(1)->sub_tutorials.at(0).eventid));
  TapFor("ToEventChapter", 1);
  int touches = 0;
  // The limit of 20 ends the loop even if the explanation doesn't end; the check of Front after it
  // then tells.
  for (; AdventureTop::IsPlaying() && touches < 20; touches++) {
    WaitUntil([] { return !AdventureTop::IsPlaying() || !Visitor::PlacesOf("go_Blocker").empty(); });
    Picture("explained" + std::to_string(touches));
    // The wait above also ends when the explanation is over, and then there is no blocker left to
    // tap.
    if (AdventureTop::IsPlaying()) Tap("go_Blocker");
  }
  EXPECT_GT(touches, 1);
  ASSERT_EQ(Front(), "QuestSelectTop");
  Tap("btn_Bonus");
  EXPECT_EQ(Front(), "CharacterBonusTop");
  Picture("bonuses");
  GoBack();
  EXPECT_EQ(Front(), "QuestSelectTop");
}

TEST_F(EventQuestTest, TheHardestBossHasAPageOfItsOwn) {
  // Next and Prev walk through one list: from 400010381 on to 400010382, back to 400010381, and
  // from there to the usual boss, 400010301.
  constexpr int32_t boss = 400010301, hardBoss = 400010381;
  OpenQuests("ToEvent");
  Open<QuestBattleInfo>([] {
    const PageEvent::Var ev = PageEvent::Make();
    ev->Give(QuestDetail{.workerType = WorkerType::EventBoss});
    ev->Give(ToPlay{.battle = WorkerType::Story, .story = hardBoss});
    PageManager::instance()->mainContext->Change("StoryDetail", ev.obj());
  });
  Picture("hard");
  Tap("btn_Next");
  EXPECT_EQ(Front(), "CommonStoryDetail");
  EXPECT_EQ(StoryManager::instance()->selectStoryId(), hardBoss + 1);
  // The page in front has another name now but is still a QuestBattleInfo, so it is taken from the
  // top of the context by its type, after the tap that opened it.
  const auto& hardest = *PageManager::instance()->mainContext->TopPage()->As<QuestBattleInfo>();
  EXPECT_EQ(hardest.txt_Chapter->GetText(), "") << "two of the three would have one number";
  EXPECT_TRUE(hardest.cmp_EventHardBossChallenge->Object().IsActive()) << "only so often a day";
  EXPECT_TRUE(hardest.go_NonePlayValu->IsActive()) << "it has no goals";
  Picture("hardest");
  Tap("btn_Prev");
  EXPECT_EQ(StoryManager::instance()->selectStoryId(), hardBoss);
  Tap("btn_Prev");
  EXPECT_EQ(StoryManager::instance()->selectStoryId(), boss) << "the usual one stands in the same list";
  // One step is enough after three moves between neighbours, so these don't pile up as pages to go
  // back through.
  GoBack();
  EXPECT_EQ(Front(), "QuestSelectTop");
}

// After a battle its quests come at once, without its top.
TEST_F(EventQuestTest, ItsCardsCountMoreHoweverThePlayerComes) {
  constexpr int32_t boss = 400010301;
  // Has to come before the page opens: after the reset, the bonus can only be there because
  // opening the quests has set it.
  CharacterBonusManager::instance()->ResetBonus(); // as other quests leave it
  const PageEvent::Var ev = PageEvent::Make();
  ev->page = "InGameBattleResult";
  ev->id = boss;
  Open<QuestSelectTop>(ev.obj());
  EXPECT_TRUE(CharacterBonusManager::instance()->IsBonus());
}

TEST_F(EventQuestTest, TheBattleOfTheGuildsHasADoorHere) {
  constexpr int32_t guildBattle = 3;
  const engine::Hold stays = GameManager::KeepFromHome(); // the new day leads there
  PassDays(8);
  HaveBeenHome();
  const QuestChapterScrollList& events = *OpenQuests("ToEvent").lst_QuestChapterScrollList;
  Dismiss("CommonCoopStaminaGet", "btn_Later");
  // The cards are looked through once, without another try, so the list has to be complete first.
  WaitUntil([&] { return !events.isBuilding(); });
  EXPECT_TRUE(std::ranges::any_of(events.listItems, [](const auto& item) {
    // The list may hold cards of other classes, for which the cast gives null; hence the test
    // before the button is read.
    const auto* card = item->template As<QuestBaseButtonListItem>();
    return card && card->btn_EventButton->clickEventName == "ToEventChapter" &&
           card->btn_EventButton->clickEventID == guildBattle;
  }));
  for (int tap = 0; tap < 2 && Front() == "QuestSelectTop"; tap++) { // the first one brings its card to the middle
    TapFor("ToEventChapter", guildBattle);
    Picture("guild_battle" + std::to_string(tap));
  }
  EXPECT_TRUE(PageManager::instance()->mainContext->FindPage("GuildBattleTop"));
}

TEST_F(EventQuestTest, CompetitionsLeadToTheirPage) {
  auto& page = OpenQuests("ToAuction");
  EXPECT_EQ(page.cmp_CompetitionList->eventList.size(), 1u);
  Picture("competitions");
  // Waits a second before it reads the texture, so that a change of background has time to happen.
  // The pointers are only compared, to tell one picture from another.
  const auto behind = [this] {
    PassSeconds(1);
    return engine::World::Current().GetAll<BackGroundScreen>().at(0)->img_BGImage->GetTexture();
  };
  const engine::Texture* quests = behind();
  Tap("lst_CompetionList/btn_Button", 1);
  EXPECT_EQ(Front(), "CompetitionTop");
  EXPECT_NE(behind(), quests);
  GoBack();
  EXPECT_EQ(behind(), quests) << "not the arena";

  // Has to be a reference into the page's own list, since the next line changes what the button
  // will find there.
  auto& schedule = On<QuestSelectTop>().cmp_CompetitionList->eventList.at(0)->main_schedule;
  schedule.start_time = schedule.end_time; // it is only announced
  Tap("lst_CompetionList/btn_Button", 1);
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "QuestSelectTop");
}

TEST_F(EventQuestTest, ItsBossTakesTicketsAndNoStamina) {
  constexpr int32_t event = 1;
  const UserManager& player = *UserManager::instance();
  const auto stamina = player.GetLimitedPointInfo(LimitedPointType::Stamina, 0);
  // With both kinds of points at zero, a battle that cost stamina couldn't start, so reaching the
  // deck page and StartStory shows that the boss asks for none.
  const engine::ScopedValue none(stamina->point, 0), noMore(stamina->extra_point, 0);
  OpenQuests("ToEvent");
  TapFor("ToEventChapter", event);
  Tap("btn_Quest");
  Tap("quests_eventtab", 2);
  const int64_t tickets = player.GetMoney(RewardType::MoneyEventBossTicket, event);
  Tap("lst_QuestList/btn_Button");
  Tap("btn_StaminaUseButton");
  ASSERT_EQ(Front(), "DeckQuestTop");
  Requests();
  Tap("btn_Start");
  EXPECT_THAT(Requests(), testing::StartsWith("StartStory"));
  EXPECT_LT(player.GetMoney(RewardType::MoneyEventBossTicket, event), tickets);
}

} // namespace
