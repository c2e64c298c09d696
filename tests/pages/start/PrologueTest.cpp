#include "data/player/DiffResultDataManagerGen.h"
#include "game/tutorials/TutorialManager.h"
#include "records/player/User.h"
#include "shared/story/AdventureTop.h"
#include "tests/pages/PageTest.h"
#include "tests/pages/WholeGame.h"

namespace {

// The first evening of somebody who has just installed the game.
struct PrologueTest : WholeGame<PageTest> {
  PrologueTest() : WholeGame(Player::Nobody) {}

  // The step at which the server has the player; -1 before there is one.
  static int32_t Step() {
    const auto& player = DiffResultDataManagerGen::Current();
    const auto tutorial = player.user_tutorial();
    return tutorial ? tutorial->play_tutorial_idx : -1;
  }

  // The game starts anew in the middle of a story: the next start leads to the step that the server knows.
  void LoseTheSessionIn(int32_t step, const char* page = "") {
    const auto isThere = [&] { return *page == 0 || PageManager::instance()->mainContext->FindPage(page); };
    PlayUntil([&] { return Step() == step && AdventureTop::IsPlaying() && isThere(); });
    LoseSession();
    PlayUntil(&AdventureTop::IsPlaying);
    EXPECT_EQ(Step(), step) << page;
  }
};

TEST_F(PrologueTest, ANewPlayerIsLedToTheFirstQuestWhateverIsRefused) {
  for (const auto& [page, request] :
       {std::pair("UserSex", "ChangeUserSex"), std::pair("SystemMessage", "NextTutorial")}) {
    PlayUntil([&] { return Front() == page; });
    Requests();
    Refuse(request);
    Tap(Front() == "UserSex" ? "btn_OkButton" : "btn_Button1");
    EXPECT_EQ(Requests(), request);
    EXPECT_EQ(Front(), "SystemMessage") << "the player hears why";
    Tap("btn_Button1");
  }
  LoseTheSessionIn(7);
  PlayUntil([this] { return Front() == "QuestSelectTop"; });
  EXPECT_FALSE(TutorialManager::isPrologue());
}

TEST_F(PrologueTest, EachStepIsTakenUpAgain) {
  for (const int32_t step : {0, 1, 2}) LoseTheSessionIn(step);
  LoseTheSessionIn(2, "TutorialSkipPopup");
  LoseTheSessionIn(4);
  LoseTheSessionIn(4, "InGameTop");
  LoseTheSessionIn(6);
}

} // namespace
