/*
 * Checks that a finger coming down on the screen leaves a ripple at that place, unless the
 * settings turn this off. Touches go into a replaced Input, Frame() lets the world react to them,
 * and the ripples are then counted below the front canvas.
 */
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/draw/Camera.h"
#include "settings/GlobalSettings.h"
#include "stage/effect/TouchEffect.h"
#include "tests/stage/effect/EffectStage.h"
#include "ui/root/UIManager.h"

using engine::SceneObject;

namespace {

class TouchEffectTest : public EffectStage {
 protected:
  TouchEffectTest() {
    screen.Resize(1136, 640);
    ui.frontEffectCanvas = ui.canvasContainer->Get("FrontEffect", 21, true, false);
    world.Frame();
  }
  // Ripples that are on the screen.
  std::vector<EffectCtrl*> Ripples() const { return ui.frontEffectCanvas.gameObject->GetAllBelow<EffectCtrl>(); }
  void Touch(int finger, engine::TouchPhase phase, engine::Vector2 place) { input.TellTouch(finger, phase, place); }
  // BeginFrame() comes after the world's frame, so touches told before are still there when the
  // world looks at them.
  void Frame() {
    Pass(0.02);
    input.BeginFrame();
  }

  engine::Screen screen;
  // Screen and input are replaced before the ui and the touch effect below are built.
  engine::ScopedValue<engine::Screen*> usedScreen{engine::Screen::replacement, &screen};
  engine::Input input;
  engine::ScopedValue<engine::Input*> usedInput{engine::Input::replacement, &input};
  UIManager& ui = SceneObject::Create("ui").Add<UIManager>();
  GlobalSettings& settings = SceneObject::Create("settings").Add<GlobalSettings>();
  TouchEffect& touches = SceneObject::Create("touches").Add<TouchEffect>();
};

} // namespace

TEST_F(TouchEffectTest, RipplesWhereFingersTouchTheScreen) {
  Add(TouchEffect::name);
  Touch(0, engine::TouchPhase::Began, {568, 320});
  Touch(1, engine::TouchPhase::Began, {100, 320});
  Frame();
  ASSERT_EQ(Ripples().size(), 2u);
  const engine::Vector2 seen = ui.uiCamera->WorldToScreen(Ripples()[1]->Object().Position());
  EXPECT_LT(distance(seen, engine::Vector2(100, 320)), 1);
  // Moving and lifting add nothing. Ripples live for 0.5 seconds and the four frames take 0.08, so
  // none has ended that could hide a new one.
  Touch(0, engine::TouchPhase::Moved, {580, 320});
  Frame();
  Touch(0, engine::TouchPhase::Ended, {580, 320});
  Frame();
  EXPECT_EQ(Ripples().size(), 2u);

  settings.option.systemDrawButtonEffect = false;
  Touch(2, engine::TouchPhase::Began, {10, 10});
  Frame();
  EXPECT_EQ(Ripples().size(), 2u);
}
