/*
 * Starts the whole game from the title, once for somebody new and once for a player who has been
 * home before.
 */
#include "cards/CardManager.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "game/home/HomeManager.h"
#include "game/home/UserManager.h"
#include "game/room/RoomCharaReaction.h"
#include "game/session/MainObject.h"
#include "shared/story/AdventureTop.h"
#include "tests/pages/PageTest.h"
#include "tests/pages/WholeGame.h"
#include "ui/navigation/PageManager.h"

namespace {

struct TitleTopTest : WholeGame<PageTest> {
  // Without this consent the start button would lead to the "Agreement" page and not into the
  // story.
  TitleTopTest() : WholeGame(Player::Nobody) { PlayerPrefsWrapper::SetIsAgreed(true); }
};

TEST_F(TitleTopTest, WhoeverIsAtHomeWillGreetByTheTimeOfDay) {
  TapUntil("btn_Start", &AdventureTop::IsPlaying);
  EXPECT_EQ(HomeManager::instance()->autoReactID, RoomCharaReaction::GetNowTimeReactID());
}

struct ReturningPlayersTitleTest : WholeGame<PageTest> {
  ReturningPlayersTitleTest() { HaveBeenHome(); }
};

// The connection goes on, the managers are new.
TEST_F(ReturningPlayersTitleTest, AfterADownloadTheGameKnowsThePlayerAsBefore) {
  MainObject::initializePelmo = false;
  LoseSession();
  // The manager is checked first, because Front can't be asked while the pages are being built
  // anew.
  PlayUntil([this] { return PageManager::isValid() && Front() == "HomeTop"; });
  EXPECT_TRUE(UserManager::instance()->status);
  EXPECT_GT(CardManager::instance()->haveBattleCards().list.Count(), 1);
}

} // namespace
