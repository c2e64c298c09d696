/*
 * Runs whole battles inside the running game, with stage, characters, camera and pages. Some
 * follow a story as it plays by itself, waiting with Gets until a condition holds; one is driven
 * by script rows, and during those the camera is watched after each frame. Both ways go through
 * Frame, which also saves pictures on request. The tests look mainly at what is left afterwards: a
 * battle that ends, a stage given back, and nothing remaining of a battle that was left.
 */
#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <filesystem>

#include "app/debug/StoryBattle.h"
#include "assets/load/AssetLoader.h"
#include "battle/screen/InGameTop.h"
#include "battle/stage/GachaDirectionSp.h"
#include "battle/stage/InGameCardStageObjects.h"
#include "battle/stage/InGameCharacterObjectSharedParam.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameMediator.h"
#include "engine/draw/GraphicsContext.h"
#include "engine/draw/RenderCameras.h"
#include "engine/text/Format.h"
#include "engine/web/WebRequest.h"
#include "net/NetworkTmpl.h"
#include "net/action/ActionsvClient.h"
#include "stage/model/CharaLayer.h"
#include "stage/objects/StageObjectManager.h"
#include "stage/render/RenderManager.h"
#include "stage/scene/StageGroundManager.h"
#include "stage/story/AdventureFacade.h"
#include "tests/LogCapture.h"
#include "tests/battle/BattleScript.h"
#include "tests/pages/RunningGame.h"
#include "ui/navigation/PageManager.h"

namespace {

// A battle of the game's first story, on its stage and with its characters, as the client plays it. With
// PICTURES=folder it is seen once a second.
struct StageBattleTest : testing::Test {
  static constexpr int32_t FirstStory = 100010101, FirstBoss = 100010106;

  static InGameManager& Battle() { return *InGameMediator::manager(); }

  void Begin(int32_t story = FirstStory) {
    PageManager::instance()->StartTask(StoryBattle::Begin(story));
    // Starting is a task that takes many frames, and Battle() may be used only once the mediator
    // is valid, so that is asked first.
    ASSERT_TRUE(Gets([] { return InGameMediator::isValid() && Battle().isRunningGame(); }, 60));
  }
  // The battle goes on until this holds, for so many seconds of the game.
  bool Gets(const std::function<bool()>& condition, int seconds) {
    // A second is 30 frames, so 60 seconds are at most 1800. The condition is asked before each
    // frame and once more after the last.
    for (int i = 0; i < seconds * 30; i++) {
      if (condition()) return true;
      Frame();
    }
    return condition();
  }
  void Frame() {
    game.Frame();
    engine::WebRequest::Rest(0.001);
    // Counts first and shows at frames 0, 30, 60 and so on.
    if (frames_++ % 30 == 0) Show();
  }
  static bool IsAnybody(const std::function<bool(const InGameCharacterObject& character)>& so) {
    // Cards without a character are passed over, so the condition can rely on getting one.
    return std::ranges::any_of(Battle().entities->cards, [&](const InGameCard* card) {
      return card->characterObject() && so(*card->characterObject());
    });
  }
  // A script decides, not the server.
  void Play(const std::vector<std::string_view>& rows) {
    // Only scripted rows watch the camera; waiting with Gets passes plain frames.
    script_.Play(rows, 3000, [this] { Frame(), Watch(); });
  }
  // The camera never shows the inside of somebody.
  void Watch() {
    // There may be no battle, or the main camera may be switched off; in both cases there is
    // nothing to check.
    const engine::SceneObject* camera = InGameMediator::isValid() && RenderManager::instance()->mainCamera->IsEnabled()
                                            ? RenderManager::instance()->mainCameraTransform()
                                            : nullptr;
    if (!camera) return;
    for (const InGameCard* card : Battle().entities->cards) {
      const InGameCharacterObject* character = card->characterObject();
      // Whoever is inactive, has no head node or has its renderers switched off is left out.
      if (!character || !character->Object().IsActive() || !character->headTransform) continue;
      if (character->rendererOffFlag != RendererOffFlag::None) continue;
      const engine::Vector3 way = camera->Position() - character->_position();
      constexpr float body = 0.25f;
      // The body counts as an upright cylinder. A camera 0.1 and 0.2 away along the ground is
      // 0.224 from its axis, so it is inside unless it is higher than the head.
      const bool isInside = std::hypot(way.x, way.z) < body && way.y < character->headTransform->Position().y;
      EXPECT_FALSE(isInside) << character->Object().Name() << " at frame " << frames_;
    }
  }
  void Show() {
    const char* folder = std::getenv("PICTURES");
    // Does nothing unless PICTURES names a folder.
    if (!folder || !InGameMediator::isValid()) return;
    std::filesystem::create_directories(folder);
    // Draws the cameras first, so that the picture holds the present frame.
    engine::RenderCameras();
    engine::GraphicsContext::Current().SavePicture(engine::Format("{0}/battle_{1:D3}.png", folder, pictures_++));
  }

  // Declared before the script, so the game is there before it and goes after it.
  RunningGame game{RunningGame::Player::Grown};

 private:
  BattleScript script_;
  int frames_ = 0, pictures_ = 0;
};

TEST_F(StageBattleTest, EverybodyFightsToTheEnd) {
  engine::LogCapture log;
  Begin();
  ASSERT_TRUE(Gets([] { return Battle().playerGame->stageState == GameStageState::Start; }, 60));
  for (const InGameCard* card : Battle().entities->cards) {
    // Only cards that have arrived must have a character by the time the stage starts.
    if (card->isArrived()) EXPECT_TRUE(card->hasCharacterObject()) << card->cardItem.key;
  }
  EXPECT_TRUE(
      Gets([] { return !InGameMediator::isValid() || Battle().playerGame->gameState > GameState::Stage; }, 600));
  EXPECT_EQ(log.entries, "");
}

TEST_F(StageBattleTest, GoesOnWhenTheLineIsLostInASpecialSkill) {
  Begin(FirstBoss);
  Battle().ChangeSpeed(3);
  ASSERT_TRUE(Gets([] { return IsAnybody([](const auto& one) { return one.IsPlayingSPSkillMotion(); }); }, 600));
  // Hands the network the same kind of exception a broken connection would raise, while the
  // special motion is still playing. The battle must come to its end all the same.
  Network::iact()->CatchException(std::runtime_error("lost"));
  EXPECT_TRUE(
      Gets([] { return !InGameMediator::isValid() || Battle().playerGame->gameState > GameState::Stage; }, 600));
}

// Whatever a motion takes from the stage, and from those who stand on it, is there again after the turn.
TEST_F(StageBattleTest, SpecialSkillsAndOrdersGiveBackTheStage) {
  engine::LogCapture log;
  Play({"InGameInitBegin", "InGameInitStage 101", "InGameInitSkipMajorDirection true",
        "InGameInitBattleCard A1 100500101", "InGameInitBattleCardParam 900 100", // before a background of its own
        "InGameInitBattleCard A2 100800101", "InGameInitBattleCardParam 900 200", // leaps at one enemy
        "InGameInitBattleCard A3 101100101", "InGameInitBattleCardParam 900 300", // heals everybody
        "InGameInitBattleCard B1 1090100101", "InGameInitBattleCardParam 9000 900",
        "InGameInitBattleCard B2 1090300101", "InGameInitBattleCardParam 9000 900", "InGameOfferMission strike 1 0",
        "InGameInitEnd", "InGameOfferStart Normal 6001"});
  // B1 has 9000 hp and loses 50 three times, so it stands through all turns and the reference can
  // be kept.
  const InGameCard& struck = *Battle().entities->GetCardFromSideAndNumber(GameSide::B, 1);
  // Each turn's rows go with the damage that B1 should take from them. The third heals A1 instead,
  // so B1 loses nothing.
  const std::pair<std::vector<std::string_view>, int32_t> turns[] = {
      {{"InGameActionSkill A1 Special", "InGameActionDefence B1 50 true", "InGameActionTurn"}, 50},
      {{"InGameActionSkill A2 Special", "InGameActionDefence B1 50 true", "InGameActionTurn"}, 50},
      {{"InGameActionSkill A3 Special", "InGameActionDefence A1 -50 false", "InGameActionTurn"}, 0},
      {{"InGameActionDefence B1 50 false", "InGameOfferAction"}, 50}, // the leader calls, the others answer
  };
  for (const auto& [rows, damage] : turns) {
    SCOPED_TRACE(rows.front());
    const int32_t hp = struck.param().hp_now;
    Play(rows);
    // The rows may be done while the struck character is still moving, so its action gets up to
    // five seconds to end.
    EXPECT_TRUE(Gets([&] { return struck.characterObject()->IsEndAction(); }, 5));
    EXPECT_EQ(struck.param().hp_now, hp - damage);
    // Special skills may hide the stage, the page's group and other characters, change layers and
    // move people about. All of it has to be undone before the next turn, with everybody back
    // within 0.01 of the base position.
    EXPECT_TRUE(StageGroundManager::instance()->stageVisible);
    EXPECT_TRUE(Battle().pageTop->go_Group->IsActive());
    for (const InGameCard* card : Battle().entities->cards) {
      const InGameCharacterObject& character = *card->characterObject();
      EXPECT_EQ(character.rendererOffFlag, RendererOffFlag::None) << character.Object().Name();
      EXPECT_EQ(character.Object().Layer(), charaLayer) << "the main camera doesn't see it";
      EXPECT_LT(distance(character._position(), card->stageObjects->basePosition), 0.01f);
    }
  }
  // Nobody interrupts the way back before the stage is there.
  InGameCharacterObjectSharedParam& shared = *Battle().characterObjectSharedParam;
  shared.PlaySpecialBG(true, 0, 0);
  // The way back is tested only once the stage has really gone; otherwise it would be visible from
  // the start.
  ASSERT_TRUE(Gets([] { return !StageGroundManager::instance()->stageVisible; }, 5));
  shared.PlaySpecialBG(false, .2f, .2f);
  EXPECT_TRUE(Gets([&] { return !shared.isSpecialBG(); }, 5));
  // No frame passes after the wait, so the stage must be back at the very moment the special
  // background reports its end.
  EXPECT_TRUE(StageGroundManager::instance()->stageVisible);
  EXPECT_EQ(log.entries, "");
}

TEST_F(StageBattleTest, AGachaShowsASpecialSkillWithoutABattle) {
  engine::LogCapture log;
  GachaDirectionSp::Create();
  GachaDirectionSp& gacha = *GachaDirectionSp::instance();
  gacha.InitializeAndLoad(*PageManager::instance(), *BattleCardContainer::Find(100100101));
  // Playing has to wait for the load, which runs over many frames.
  ASSERT_TRUE(Gets([&] { return !gacha.isLoading(); }, 60));
  gacha.Play();
  EXPECT_TRUE(gacha.isPlaying());
  EXPECT_TRUE(Gets([&] { return !gacha.isPlaying(); }, 5));
  GachaDirectionSp::Delete();
  // Gives what was deleted a second to leave before the test looks for remains.
  for (int i = 0; i < 30; i++) Frame();
  EXPECT_FALSE(InGameMediator::isValid());
  EXPECT_FALSE(StageObjectManager::isValid());
  EXPECT_EQ(log.entries, "");
}

TEST_F(StageBattleTest, WhatIsToldAfterItHasTheStageAndTheCamera) {
  Begin();
  ASSERT_TRUE(Gets([] { return Battle().playerGame->stageState == GameStageState::Start; }, 60));
  engine::SceneObject& kept = engine::SceneObject::Create("Loader");
  // Loading a scene clears away the old one, and the loader has to outlive that, because it also
  // runs the story's first task below.
  kept.KeepAcrossScenes();
  auto& loader = kept.Add<AssetLoader>();
  loader.LoadScene(AssetPath("xor/one/adventure/adventure_00"), false);
  ASSERT_TRUE(Gets([] { return AdventureFacade::isValid(); }, 10));
  const engine::Ref<AdventureFacade> story = AdventureFacade::instance();
  loader.StartTask(story->OnInitialized());
  for (int i = 0; i < 30; i++) Frame();
  EXPECT_EQ(RenderManager::instance()->mainCameraTransform()->Position(), story->initCameraPos());
  // The battle itself is still there, since its cards are read here; only its characters have left
  // the stage.
  EXPECT_FALSE(IsAnybody([](const InGameCharacterObject&) { return true; }));
  story->OnRelease();
}

// Nothing stays on the stage of a battle that is left in the middle of a blow.
TEST_F(StageBattleTest, ItCanBeLeftAtAnyMoment) {
  Begin();
  // Waits until somebody is in the middle of an action, so that the battle is left with motions
  // still running.
  ASSERT_TRUE(Gets([] { return IsAnybody([](const auto& one) { return !one.IsEndAction(); }); }, 120));
  InGameMediator::Destroy();
  for (int i = 0; i < 30; i++) game.Frame();
  EXPECT_FALSE(StageObjectManager::isValid());
}

} // namespace
