#include "data/player/PlayerPrefsWrapper.h"
#include "game/home/HomeManager.h"
#include "game/room/RoomCharaReaction.h"
#include "shared/story/AdventureTop.h"
#include "tests/pages/PageTest.h"
#include "tests/pages/WholeGame.h"

namespace {

struct TitleTopTest : WholeGame<PageTest> {
  TitleTopTest() : WholeGame(Player::Nobody) { PlayerPrefsWrapper::SetIsAgreed(true); }
};

TEST_F(TitleTopTest, WhoeverIsAtHomeWillGreetByTheTimeOfDay) {
  TapUntil("btn_Start", &AdventureTop::IsPlaying);
  EXPECT_EQ(HomeManager::instance()->autoReactID, RoomCharaReaction::GetNowTimeReactID());
}

} // namespace
