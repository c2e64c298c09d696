/*
 * Plays quests from the page of a stage or a list through the battle to its result, and checks
 * where the buttons there lead and what is sent on the way. OpenQuests and OpenStage give two ways
 * in; GoToBattle, FightToTheEnd and SeeResult then follow in this order, and the button that a
 * case is about comes last. Progress is read from shared singletons such as StoryManager and
 * UserManager, so values to compare with are taken before the battle. Waits stand wherever a page
 * or story comes by itself, since a tap too early would miss it.
 */
#include <gmock/gmock.h>

#include "app/start/Visitor.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/decks/DeckManager.h"
#include "game/home/UserManager.h"
#include "game/quests/QuestDetail.h"
#include "game/rewards/RewardManager.h"
#include "pages/quests/QuestBattleInfo.h"
#include "pages/quests/QuestMultiResults.h"
#include "pages/quests/QuestSelectTop.h"
#include "pages/quests/TowerProgress.h"
#include "records/player/Story.h"
#include "shared/dialogs/CommonMessage.h"
#include "shared/quests/QuestChapterScrollList.h"
#include "stage/scene/StageGroundManager.h"
#include "tests/battle/screen/BattlePageTest.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/UIManager.h"

// Quests from the first touch to what they have brought, for who has seen what is new.
struct QuestBattlesTest : BattlePageTest {
  // The test framework makes a new fixture for each case, so these settings are written anew
  // before each one, and no case depends on what an earlier one has left under them.
  QuestBattlesTest() {
    PlayerPrefsWrapper::SetIsUserExpansionLock(UserExpansionType::DeckAssistAdd, true);
    PlayerPrefsWrapper::SetIsDeck(DeckManager::DeckUnlockEffectType::DeckGroupInformation, true);
    PlayerPrefsWrapper::SetIsDeck(DeckManager::DeckUnlockEffectType::DeckGroup, true);
    PlayerPrefsWrapper::SetIsRuneLockEffect(false);
  }

  // Hands out no page, as a battle lies between opening the quests and coming back to them; the
  // cases ask On for the one that is open at that moment.
  void OpenQuests(const std::string& event) {
    const PageEvent::Var ev = PageEvent::Make();
    ev->name = event;
    PageManager::instance()->mainContext->Change("QuestSelectTop", ev.obj());
    Settle();
  }
  // Goes straight to the detail of a stage, without a tab or a chapter being chosen. What to play
  // travels in the event: both records have to be given before Change.
  void OpenStage(int32_t story) {
    const PageEvent::Var ev = PageEvent::Make();
    ev->Give(QuestDetail{.workerType = WorkerType::Story});
    ev->Give(ToPlay{.battle = WorkerType::Story, .story = story});
    PageManager::instance()->mainContext->Change("StoryDetail", ev.obj());
    Settle();
  }
};

TEST_F(QuestBattlesTest, TheNextFloorOfATower) {
  constexpr int32_t tower = 1;
  OpenQuests("ToTower");
  Tap("btn_Base");
  // Copied before the battle. If 4 floors of 10 were cleared, the check at the end expects the
  // pair 5 and 10: one floor more, and the same number of floors.
  const auto [cleared, floors] = TowerProgress::GetClearInfo(tower);
  const int32_t stamina = UserManager::instance()->towerQuestStamina();
  Picture("floors");
  Tap("lst_QuestList/btn_Button"); // the highest that is open
  ASSERT_EQ(Front(), "StoryDetail");
  Picture("floor");
  Tap("btn_StaminaUseButton");
  ASSERT_EQ(Front(), "DeckQuestTop");
  Tap("btn_Start");
  FightToTheEnd();
  SeeResult();
  Tap("btn_NextButton");
  Reach("QuestSelectTop");
  EXPECT_EQ(On<QuestSelectTop>().nowQuestCategory(), QuestCategory::Tower);
  EXPECT_EQ(TowerProgress::GetClearInfo(tower), std::pair(cleared + 1, floors));
  EXPECT_EQ(UserManager::instance()->towerQuestStamina(), stamina - 1);
}

// The next story of these has no battle: the button tells it, after what follows the battle, and the list comes back.
TEST_F(QuestBattlesTest, TheStoryAfterABattleIsOnlyRead) {
  for (const int32_t battle : {100010102, 100010204}) {
    SCOPED_TRACE(battle);
    OpenStage(battle);
    GoToBattle();
    FightToTheEnd();
    SeeResult();
    Requests();
    // As somebody's first reading gives.
    RewardManager::instance()->AddReward(cache::RewardSimple{.type = RewardType::Money, .num = 10});
    Tap("btn_NextBattleButton");
    const auto isBack = [] { return PageManager::instance()->mainContext->FindPage("QuestSelectTop") != nullptr; };
    // The ids of the stories in the order they were told. Others may come first, but the last has
    // to be the one right after the battle: 100010103 for 100010102.
    std::vector<int32_t> told;
    bool isSeenAgain = false;
    // A failure ends the loop as well, so a list that doesn't come back can't keep it running for
    // good.
    while (!isBack() && !HasFailure()) {
      WaitUntil([&] {
        const bool isInFront = Front() == "InGameBattleResult" && !UIManager::instance()->isFadeOut();
        // Looked at in each round of the wait and kept once true, as the result might show for a
        // moment only. It doesn't count before the first story, when it is rightly there, and the
        // page is asked for only if it is in front.
        isSeenAgain |= !told.empty() && isInFront && On<InGameBattleResultTop>().go_Button->IsActive();
        return AdventureTop::IsPlaying() || isBack();
      });
      // The wait has two ends; without a story playing it was the list that came, and there is
      // nothing to note or skip.
      if (!AdventureTop::IsPlaying()) break;
      told.push_back(StoryManager::instance()->storyId);
      Picture("told" + std::to_string(told.size()));
      AdventureTop::Skip();
      // Without this wait the next round could find the same story still playing and count it
      // twice.
      WaitUntil([] { return !AdventureTop::IsPlaying(); });
    }
    Settle();
    EXPECT_FALSE(isSeenAgain) << "the result, after a story";
    EXPECT_EQ(told.back(), battle + 1);
    EXPECT_THAT(Requests(), testing::HasSubstr("StartStory ReceiveStoryOnceReward"));
    EXPECT_EQ(Front(), "QuestSelectTop");
    EXPECT_EQ(On<QuestSelectTop>().nowSelectStatus(), QuestSelectTop::SelectStatus::Quest);
    // The books are compared and not the stories, since the selection may have moved on within the
    // chapter.
    EXPECT_EQ(StoryId::BookId(StoryManager::instance()->selectStoryId()), StoryId::BookId(battle));
    Picture("list");
  }
}

// Its result then still leads on.
TEST_F(QuestBattlesTest, TheStageAfterABattleIsSkipped) {
  OpenStage(100010101);
  GoToBattle();
  FightToTheEnd();
  SeeResult();
  Tap("btn_NextBattleButton");
  ASSERT_EQ(Front(), "StoryDetail");
  Tap("btn_TicketUseButton");
  Reach("TicketResult");
  // The result of the battle still lies below the pages of the skipped stage and has to work as
  // before.
  BackTo("InGameBattleResult");
  Tap("btn_NextButton");
  Reach("QuestSelectTop");
  EXPECT_EQ(On<QuestSelectTop>().nowSelectStatus(), QuestSelectTop::SelectStatus::Quest);
}

// Who helped can be introduced to the guild.
TEST_F(QuestBattlesTest, ARoomWithCompanyAndWhatItsBattleBrings) {
  OpenQuests("ToCoop");
  Tap("swt_CoopMode/tab", 1);
  Tap("lst_QuestList/button");
  Tap("btn_StaminaUseButton");
  ASSERT_EQ(Front(), "DeckQuestTop");
  Tap("btn_BtnGrpMulti");
  ASSERT_EQ(Front(), "QuestMultiRoom");
  Tap("btn_BtnSetting");
  Tap("btn_Button1");
  const auto isThere = [](const char* button) { return !Visitor::PlacesOf(button).empty(); };
  const auto isPlaying = [] { return PageManager::instance()->mainContext->FindPage("InGameTop") != nullptr; };
  // Each round answers a message if there is one, else starts, then waits until either button is
  // there or the battle has begun. The message goes first because it has to be closed before
  // starting can be tried again.
  while (!isPlaying() && !HasFailure()) { // whoever comes in that moment lets the host ask again
    if (isThere("btn_Button1")) {
      Tap("btn_Button1"); // not everybody has come yet
    } else if (isThere("btn_Start")) {
      Tap("btn_Start");
    }
    WaitUntil([&] { return isPlaying() || isThere("btn_Button1") || isThere("btn_Start"); });
  }
  // The loop also ends on a failure, so it has to be asked once more whether the battle is there.
  ASSERT_TRUE(isPlaying());
  FightToTheEnd();
  Reach("InGameBattleResult");
  WaitUntil([this] { return On<InGameBattleResultTop>().go_Button->IsActive(); });
  Settle();
  Tap("btn_NextButton");
  Reach("QuestMultiResultRewards");
  Picture("coop_rewards");
  Tap("btn_report");
  ASSERT_EQ(Front(), "QuestMultiResultReport");
  Picture("coop_report");
  // The refusal meets the first request only. The same button is therefore tapped twice: the first
  // message must differ from the text of success, the second must be it.
  Refuse("RequestInviteGuild");
  Tap("btn_GuildButton");
  EXPECT_NE(On<CommonMessage>().txt_Message->GetText(), Words("guild_introduce", 3));
  Tap("btn_Button1");
  Tap("btn_GuildButton");
  EXPECT_EQ(On<CommonMessage>().txt_Message->GetText(), Words("guild_introduce", 3));
}

// Who wins sees what comes next, and it opens before their eyes.
TEST_F(QuestBattlesTest, AStageShowsWhatOpensTheNextOne) {
  constexpr int32_t stage = 100010303;
  OpenQuests("ToMainStory");
  Tap("btn_Group", size_t(On<QuestSelectTop>().lst_QuestChapterScrollList->focusIndex));
  EXPECT_EQ(StoryManager::GetStory(stage + 1)->state, StoryState::Close);
  Picture("locked_stage");
  // The list has its newest stage on top: index 0 is the locked 100010304 and index 1 is
  // 100010303. After the victory index 0 can be played, which is why the later tap goes without a
  // number.
  Tap("lst_QuestList/btn_Button", 1); // the first that is open
  GoToBattle();
  ASSERT_EQ(StoryManager::instance()->storyId, stage);
  FightToTheEnd();
  SeeResult();
  Tap("btn_NextButton");
  Reach("QuestSelectTop");
  Picture("unlocked_stage");
  // Zero means that no stage is waiting to be shown as opened any more.
  EXPECT_EQ(StoryManager::instance()->unlockEffectStoryId, 0);
  Tap("lst_QuestList/btn_Button");
  ASSERT_EQ(Front(), "StoryDetail");
  EXPECT_EQ(StoryManager::instance()->selectStoryId(), stage + 1);
}

// What follows the victory is told once the player goes on.
TEST_F(QuestBattlesTest, ARematchBeginsAtOnce) {
  OpenStage(100010204);
  GoToBattle();
  // Twice, so that a rematch is also begun from the result of a rematch.
  for (int battle = 0; battle < 2; battle++) {
    FightToTheEnd();
    SeeResult();
    Tap("btn_RematchButton");
    Requests();
    Tap("btn_Button1");
    // Waits for a story as well as for the battle, so that a story told too early is noticed at
    // once by the next check.
    WaitUntil([] { return AdventureTop::IsPlaying() || Actor() != nullptr; });
    EXPECT_FALSE(AdventureTop::IsPlaying());
    EXPECT_TRUE(StageGroundManager::instance()->sceneSettings);
    Picture("next_battle");
    EXPECT_EQ(Front(), "InGameTop");
    EXPECT_THAT(Requests(), testing::HasSubstr("ReceiveStoryOnceReward StartStory CreateActionsvRoom"));
  }
  FightToTheEnd();
  SeeResult();
  Tap("btn_NextButton");
  WaitUntil([] { return AdventureTop::IsPlaying(); });
}

// Led home from the result, they see the shelf first.
TEST_F(QuestBattlesTest, AStageThatHasOpenedIsNoNewsOnTheShelf) {
  StoryManager& stories = *StoryManager::instance();
  OpenQuests("ToMainStory");
  Tap("btn_Group", size_t(On<QuestSelectTop>().lst_QuestChapterScrollList->focusIndex));
  ASSERT_EQ(On<QuestSelectTop>().nowSelectStatus(), QuestSelectTop::SelectStatus::Quest);
  PageManager::instance()->mainContext->Change("HomeTop");
  Settle();
  // Puts a stage in line to be shown as opened while the player is at home. It has to differ from
  // the selected one, or the page might treat it as the stage just played.
  stories.unlockEffectStoryId = stories.smallItems.front()->storyid;
  ASSERT_NE(stories.unlockEffectStoryId, stories.selectStoryId());
  OpenQuests("ToMainStory");
  // Gone as soon as the chapters show. The tap on a chapter then has to open its stages as usual.
  EXPECT_EQ(stories.unlockEffectStoryId, 0);
  Tap("btn_Group", size_t(On<QuestSelectTop>().lst_QuestChapterScrollList->focusIndex));
  EXPECT_EQ(On<QuestSelectTop>().nowSelectStatus(), QuestSelectTop::SelectStatus::Quest);
}
