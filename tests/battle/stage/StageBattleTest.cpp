#include <cstdlib>
#include <filesystem>

#include "app/debug/StoryBattle.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameMediator.h"
#include "engine/base/LogCapture.h"
#include "engine/draw/GraphicsContext.h"
#include "engine/draw/RenderCameras.h"
#include "engine/text/Format.h"
#include "engine/web/WebRequest.h"
#include "stage/objects/StageObjectManager.h"
#include "tests/pages/RunningGame.h"

namespace {

// A battle of the game's first story, on its stage and with its characters, as the client plays it. With
// PICTURES=folder it is seen once a second.
struct StageBattleTest : testing::Test {
  static constexpr int32_t FirstStory = 100010101;

  static InGameManager& Battle() { return *InGameMediator::manager(); }

  void Begin() {
    StoryBattle::Begin(FirstStory);
    ASSERT_TRUE(Gets([] { return InGameMediator::isValid() && Battle().isRunningGame(); }, 60));
  }
  // The battle goes on until this holds, for so many seconds of the game.
  bool Gets(const std::function<bool()>& condition, int seconds) {
    for (int i = 0; i < seconds * 30; i++) {
      if (condition()) return true;
      game.Frame();
      engine::WebRequest::Rest(0.001);
      if (i % 30 == 0) Show();
    }
    return condition();
  }
  void Show() {
    const char* folder = std::getenv("PICTURES");
    if (!folder || !InGameMediator::isValid()) return;
    std::filesystem::create_directories(folder);
    engine::RenderCameras();
    engine::GraphicsContext::Current().SavePicture(engine::Format("{0}/battle_{1:D3}.png", folder, pictures_++));
  }

  RunningGame game{true};

 private:
  int pictures_ = 0;
};

TEST_F(StageBattleTest, EverybodyFightsToTheEnd) {
  engine::LogCapture log;
  Begin();
  ASSERT_TRUE(Gets([] { return Battle().playerGame->stageState == GameStageState::Start; }, 60));
  for (const InGameCard* card : Battle().entities->cards) {
    if (card->isArrived()) EXPECT_TRUE(card->hasCharacterObject()) << card->cardItem.key;
  }
  EXPECT_TRUE(
      Gets([] { return !InGameMediator::isValid() || Battle().playerGame->gameState > GameState::Stage; }, 600));
  EXPECT_EQ(log.entries, "");
}

// Nothing stays on the stage of a battle that is left in the middle of a blow.
TEST_F(StageBattleTest, ItCanBeLeftAtAnyMoment) {
  Begin();
  const auto isActing = [] {
    for (const InGameCard* card : Battle().entities->cards) {
      if (card->characterObject() && !card->characterObject()->IsEndAction()) return true;
    }
    return false;
  };
  ASSERT_TRUE(Gets(isActing, 120));
  InGameMediator::Destroy();
  for (int i = 0; i < 30; i++) game.Frame();
  EXPECT_FALSE(StageObjectManager::isValid());
}

} // namespace
