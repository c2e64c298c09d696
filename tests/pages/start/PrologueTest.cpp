#include <algorithm>
#include <array>

#include "app/start/Visitor.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "game/tutorials/TutorialManager.h"
#include "records/player/User.h"
#include "shared/story/AdventureTop.h"
#include "tests/pages/PageTest.h"
#include "ui/navigation/PageManager.h"

namespace {

// The first evening of somebody who has just installed the game.
struct PrologueTest : PageTest {
  PrologueTest() : PageTest(Player::Nobody) {}

  // The step at which the server has the player; -1 before there is one.
  static int32_t Step() {
    const auto* player = DiffResultDataManagerGen::Current();
    const auto tutorial = player ? player->user_tutorial() : nullptr;
    return tutorial ? tutorial->play_tutorial_idx : -1;
  }

  // Touches what there is to touch until it has come to this: agrees, gives a name, reads, answers and fights.
  void PlayUntil(const std::function<bool()>& condition) {
    constexpr std::array onTheWay{"btn_Dummy",   "btn_Screen",     "btn_Start",  "btn_Yes",
                                  "btn_Button1", "btn_Button2",    "btn_Button", "btn_OkButton",
                                  "btn_ChoiceA", "btn_NextButton", "go_Blocker"};
    const auto isThere = [](const char* name) { return !Visitor::PlacesOf(name).empty(); };
    while (!HasFailure() && !condition()) {
      auto button = onTheWay.end();
      WaitUntil([&] {
        button = std::ranges::find_if(onTheWay, isThere);
        return button != onTheWay.end() || condition();
      });
      if (button == onTheWay.end()) continue;
      if (isThere("txt_Name")) {
        Tap("txt_Name");
        Type("Mira");
      }
      Tap(*button);
    }
  }

  // The game starts anew in the middle of a step: the next start leads there again.
  void LoseTheSessionIn(int32_t step) {
    PlayUntil([step] { return Step() == step && AdventureTop::IsPlaying(); });
    PageManager::instance()->ForceReset();
    WaitUntil([this] { return PageManager::isValid() && Front() == "TitleTop"; });
    PlayUntil(&AdventureTop::IsPlaying);
    EXPECT_EQ(Step(), step);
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
  for (const int32_t step : {0, 1, 2, 4}) LoseTheSessionIn(step);
}

} // namespace
