/*
 * Cuts stories off by losing the session and checks what the player still holds after coming home.
 * A story without a battle is paid after its first, interrupted reading and not again; one with a
 * battle gives its stamina back if it is lost before the fight and keeps its rewards afterwards.
 * The helpers open a story by touches, read one line and return home, in that order.
 */
#include "data/player/DiffResultDataManagerGen.h"
#include "game/home/UserManager.h"
#include "game/story/StoryManager.h"
#include "pages/quests/QuestSelectTop.h"
#include "pages/story/StorySelectTop.h"
#include "records/player/Story.h"
#include "records/player/User.h"
#include "tests/battle/screen/BattlePageTest.h"
#include "tests/pages/WholeGame.h"
#include "ui/navigation/PageManager.h"

namespace {

// Stories that the player doesn't get to finish: the game starts anew in their middle.
struct LostSessionTest : WholeGame<BattlePageTest> {
  LostSessionTest() : WholeGame(Player::New) { HaveBeenHome(); }

  static int32_t Gems() { return UserManager::instance()->userinfo->paypoint_free; }
  static StoryState StateOf(int32_t story) { return StoryManager::GetStory(story)->state; }

  // Touches one line and asserts that the story still runs, so that the session is lost in its
  // middle and not after its end.
  void ReadALine() {
    WaitUntil(&AdventureTop::IsPlaying);
    Tap("go_Blocker");
    ASSERT_TRUE(AdventureTop::IsPlaying());
  }
  void ComeHomeAgain() {
    LoseSession();
    PlayUntil([this] { return Front() == "HomeTop"; });
    Settle();
  }

  void OpenBook() {
    Open<StorySelectTop>();
    Tap("btn_Base");
  }
  void OpenFirstQuest() {
    Open<QuestSelectTop>([] {
      const PageEvent::Var ev = PageEvent::Make();
      ev->name = "ToMainStory";
      PageManager::instance()->mainContext->Change("QuestSelectTop", ev.obj());
    });
    Tap("btn_Group");
    Tap("lst_QuestList/btn_Button", 1);
  }
};

TEST_F(LostSessionTest, AStoryToReadPaysOnce) {
  constexpr int32_t diary = 700010101;
  const int32_t gems = Gems();
  OpenBook();
  Tap("lst_StoryList/btn_Button", 1); // below the next one, which is closed
  ReadALine();
  ComeHomeAgain();
  EXPECT_EQ(Gems(), gems + 10);
  EXPECT_EQ(StateOf(diary), StoryState::OnceRewardReceived);

  OpenBook();
  // Drops the requests noted so far, so that the comparison below sees those of this story alone.
  Requests();
  Tap("lst_StoryList/btn_Button", 2);
  PlayUntil([] { return !AdventureTop::IsPlaying(); });
  Settle();
  EXPECT_EQ(Requests(), "StartStory ReceiveStoryOnceReward");
  EXPECT_EQ(Gems(), gems + 10);
}

// Before its battle nothing of it is left, after the battle all that was won.
TEST_F(LostSessionTest, AStoryWithABattleBeginsAnew) {
  constexpr int32_t quest = 100010101;
  const int32_t stamina = UserManager::instance()->stamina();
  OpenFirstQuest();
  GoToTeam();
  Tap("btn_Start");
  // Shows that the stamina was really taken; otherwise its return below would prove nothing.
  EXPECT_LT(UserManager::instance()->stamina(), stamina);
  ReadALine();
  ComeHomeAgain();
  EXPECT_EQ(StateOf(quest), StoryState::Open);
  EXPECT_EQ(UserManager::instance()->stamina(), stamina);

  OpenFirstQuest();
  GoToBattle();
  FightToTheEnd();
  SeeResult();
  // Taken after the result, so the rewards are already in it and the loss must not change them.
  const int32_t gems = Gems();
  EXPECT_EQ(StateOf(quest), StoryState::OnceRewardReceived);
  ComeHomeAgain();
  EXPECT_EQ(Gems(), gems);
  EXPECT_EQ(StoryManager::instance()->storyId, 0);
}

} // namespace
