/*
 * Plays the opening film from the title's menu in the whole game, with no player yet, and leaves
 * it again.
 */
#include "shared/story/AdventureTop.h"
#include "tests/pages/PageTest.h"
#include "ui/images/RawImageEx.h"
#include "ui/movies/MovieManager.h"

struct TitleMenuTest : PageTest {
  TitleMenuTest() : PageTest(Player::Nobody) {}
};

TEST_F(TitleMenuTest, TheOpeningIsSeenBeforeThereIsAPlayer) {
  WaitUntil([this] { return Front() == "TitleTop"; });
  Tap("btn_Menu");
  Tap("btn_Opening");
  WaitUntil([this] { return Front() == "AdventureTop" && On<AdventureTop>().img_MovieImage->Object().IsActive(); });
  Picture("opening");
  GoBack();
  // Going back asks first; this button agrees, after which the title returns and the film must
  // have stopped.
  Tap("btn_Button1");
  WaitUntil([this] { return Front() == "TitleTop"; });
  EXPECT_FALSE(MovieManager::instance()->IsPlaying());
  Picture("title");
  Tap("btn_Start");
  EXPECT_EQ(Front(), "Agreement");
}
