/*
 * Tests the cup's stage, where the team stands as models that can be touched and turned, and the
 * opening that is played before the cup's page. The stage is driven by raw touches at places
 * computed from the models' bones, the opening by the button that is in reach at the moment. Much
 * of it takes time, so the tests wait for conditions and not for a fixed number of frames.
 */
#include "engine/device/Input.h"
#include "pages/arena/LimitedPvpBG.h"
#include "pages/arena/LimitedPvpBGChara.h"
#include "pages/arena/LimitedPvpDirectionTop.h"
#include "stage/model/CharaModel.h"
#include "tests/LogCapture.h"
#include "tests/pages/arena/CupTest.h"
#include "ui/root/UISystemManager.h"

namespace {

struct LimitedPvpStageTest : CupTest {
  // Where somebody's chest is seen on the screen.
  static engine::Vector2 PlaceOf(const LimitedPvpBGChara& chara) {
    // The model's camera and that of the UI may differ in size, so the place is scaled from one to
    // the other. A chest at x 400 for a camera 800 wide is touched at x 800 where the UI is 1600
    // wide.
    const engine::SceneObject* chest = chara.charaModel->GetTransform(CharaModel::TransformType::Spine01);
    const engine::Vector2 place(chara.camera->WorldToScreen(chest->Position()));
    return place * UISystemManager::instance()->uiCamera->PixelRect().Size() / chara.camera->PixelRect().Size();
  }
  void Touch(engine::TouchPhase phase, const engine::Vector2& place) {
    engine::Input::Current().TellTouch(0, phase, place);
    bool hasPassed = false;
    // The condition is false when first asked and true the second time, so the game gets a turn to
    // see this touch before the next one is told.
    WaitUntil([&hasPassed] { return std::exchange(hasPassed, true); });
  }
};

TEST_F(LimitedPvpStageTest, FourPeopleTurnAndSpeak) {
  GoTo(27);
  OpenCup();
  HearAll();
  ASSERT_TRUE(LimitedPvpBG::isValid());
  LimitedPvpBG& stage = *LimitedPvpBG::instance();
  constexpr int32_t missing = 1;
  engine::LogCapture missed; // says so
  stage.CreateCharas({100100101, 100300101, missing, 100500101, 0, 100400101});
  WaitUntil([&] { return stage.isReady(); });
  ASSERT_EQ(stage.charaList().size(), 4u) << "whose model is missing keeps nobody away";
  PassSeconds(1);
  Picture("team");

  const engine::Ref<LimitedPvpBGChara> first = stage.charaList()[0];
  EXPECT_TRUE(first->charaModel->idl2.enabled) << "they move as in battles";
  // Whoever still speaks from before would fulfil the wait below without having been touched.
  WaitUntil([&] { return !first->isSpeaking() && first->canPlayVoice(); });
  const engine::Vector2 place = PlaceOf(*first);
  Touch(engine::TouchPhase::Began, place);
  Touch(engine::TouchPhase::Ended, place);
  WaitUntil([&] { return first->isSpeaking(); });
  PassSeconds(0.5);
  Picture("team_speaks");

  // One swipe moves the finger 12 times by 30, thus 360 to the right. How far that turns the team
  // is left open: swipes are repeated until somebody else is first, and given up after 12.
  for (int swipe = 0; swipe < 12 && stage.charaList()[0] == first; swipe++) {
    engine::Vector2 finger = place;
    Touch(engine::TouchPhase::Began, finger);
    for (int i = 0; i < 12; i++) {
      finger.x += 30;
      Touch(engine::TouchPhase::Moved, finger);
    }
    Touch(engine::TouchPhase::Ended, finger);
  }
  EXPECT_NE(stage.charaList()[0], first) << "a drag brings others to the front";
  PassSeconds(1);
  Picture("team_turned");

  GoBack();
  EXPECT_FALSE(LimitedPvpBG::isValid());
}

TEST_F(LimitedPvpStageTest, TheOpeningIsTappedThrough) {
  GoTo(3);
  OpenCup();
  WaitUntil([this] { return Front() == "LimitedPvpDirectionTop"; });
  const std::vector<std::string> steps{"PhaseStart", "ClassOpen", "ClassD",    "PhaseEnd",
                                       "RoundReady", "Players",   "RoundStart"};
  EXPECT_EQ(On<LimitedPvpDirectionTop>().Steps(), steps);
  // A copy of the list, since the page may be closed while it is still being asked about below.
  const auto panels = On<LimitedPvpDirectionTop>().baseObjs;
  const auto isTappable = [] {
    return std::ranges::count(Visitor::ButtonsInReach(), "TapNext", &Visitor::Button::event) > 0;
  };
  int32_t seconds = 0; // that the steps take, without the films
  for (int i = 0; Front() == "LimitedPvpDirectionTop" && i < 60; i++) {
    if (isTappable()) TapFor("TapNext"); // a film that ended by itself closes the page
    PassSeconds(1);
    Picture("opening_" + std::to_string(i));
    // Adds one for a second at whose end a panel is active, and nothing while only a film runs.
    seconds += std::ranges::any_of(panels, [](const auto& panel) { return panel && panel->IsActive(); });
  }
  EXPECT_LE(seconds, 8) << "untouched they take more than ten";
  HearAll();
}

} // namespace
