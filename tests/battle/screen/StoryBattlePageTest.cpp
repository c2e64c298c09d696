#include "battle/net/MatchingManager.h"
#include "battle/result/InGameBattleResultTop.h"
#include "game/decks/DeckUtility.h"
#include "game/story/StoryManager.h"
#include "shared/story/AdventureTop.h"
#include "tests/battle/screen/BattlePageTest.h"
#include "ui/navigation/PageManager.h"

namespace {

// The battles of the story on the screen, from the first touch to where the result leads.
struct StoryBattlePageTest : BattlePageTest {
  static constexpr int32_t FirstStory = 100010101;

  StoryBattlePageTest() : BattlePageTest(Player::New) {}

  void Start(int32_t storyId) {
    const auto battle = [storyId] {
      MatchingManager::instance()->CreateRoom(WorkerType::Story, {.storyid = storyId}, {});
    };
    StoryManager::instance()->StartStory(storyId, DeckUtility::GetDeckTypeSelectDeckID(DeckType::Common), true,
                                         {StoryManager::instance().Get(), battle}, {});
    WaitUntil([] { return Actor() != nullptr; });
  }
  // What is told before a battle and after it.
  void SkipStory() {
    if (!AdventureTop::IsPlaying()) return;
    AdventureTop::Skip();
    Settle();
  }
  // From the page that tells about a story to its first turn.
  void GoToBattle() {
    ASSERT_EQ(Front(), "StoryDetail");
    Tap("btn_StaminaUseButton");
    while (Front() == "SystemMessage") Tap("btn_Button1"); // the first time, news of teams
    ASSERT_EQ(Front(), "DeckQuestTop");
    Tap("btn_Start");
    SkipStory();
    WaitUntil([] { return Actor() != nullptr; });
  }
  // A battle that was won, up to its buttons.
  void SeeResult() {
    Reach("InGameBattleResult");
    const auto& result = On<InGameBattleResultTop>();
    WaitUntil([&result] { return result.go_Tap->IsActive(); });
    Picture("result_1");
    Tap("btn_Tap");
    WaitUntil([&] { return result.go_Button->IsActive() || Front() != "InGameBattleResult"; });
    while (Front() != "InGameBattleResult") GoBack(); // a new rank, and what it opens
    WaitUntil([&result] { return result.go_Button->IsActive(); });
    Settle();
    Picture("result_2");
  }
  void GiveUp() {
    GoBack();
    ASSERT_EQ(Front(), "InGameYesNo");
    Tap("btn_Button1");
    Reach("InGameDefeatTipsScreen");
  }
};

} // namespace

TEST_F(StoryBattlePageTest, TheFirstIsWonAndLeadsToTheSecondWhichIsLost) {
  const PageEvent::Var ev = PageEvent::Make();
  ev->name = "ToMainStory";
  PageManager::instance()->mainContext->Change("QuestSelectTop", ev.obj());
  Settle();
  Tap("btn_Group");
  Tap("lst_QuestList/btn_Button");
  GoToBattle();
  EXPECT_EQ(StoryManager::instance()->storyId, FirstStory);
  FightToTheEnd();
  SeeResult();
  Tap("btn_NextBattleButton");
  SkipStory();
  GoToBattle();
  EXPECT_EQ(StoryManager::instance()->storyId, FirstStory + 1);
  TapAttack();
  TapAttack();
  WaitUntil([] { return Actor() != nullptr; });
  GiveUp();
  Picture("defeat");
  Tap("btn_Next");
  Reach("QuestSelectTop");
  EXPECT_FALSE(InGameMediator::isValid());
}

TEST_F(StoryBattlePageTest, ASkillIsChosenAndMeant) {
  Start(FirstStory);
  Picture("battle_turn");
  InGameCard& card = *Actor();
  TapAttack();
  EXPECT_EQ(card.skillOrder.command, GameCardSelectSkill::Attack);
  ASSERT_NE(card.skillOrder.targets.FrontCard(), nullptr);
  EXPECT_FALSE(card.skillOrder.targets.FrontCard()->player.isFriendSide());
  Picture("battle_skill");

  GoBack();
  EXPECT_EQ(Front(), "InGameYesNo");
  Picture("battle_giveup");
  Tap("btn_Button2");
  EXPECT_EQ(Front(), "InGameTop");
  EXPECT_NE(Actor(), nullptr) << "the battle goes on";
}

TEST_F(StoryBattlePageTest, AWonBattleIsFoughtAgain) {
  Start(FirstStory);
  FightToTheEnd();
  SeeResult();
  Tap("btn_RematchButton");
  ASSERT_EQ(Front(), "InGameRematch");
  Picture("rematch");
  Tap("btn_Button1");
  WaitUntil([] { return Actor() != nullptr; });
  EXPECT_EQ(Front(), "InGameTop");
  Picture("rematch_turn");
  GiveUp();
  Tap("btn_Next");
  Reach("QuestSelectTop");
}
