/*
 * Checks that ScreenEffect parts the colours while a button is held, joins them again after the
 * release, and does nothing once it is switched off or destroyed. The scene shows a white button
 * and is expected to stay grey otherwise, so a pixel whose red and blue differ is taken as the
 * sign of the split.
 */
#include "engine/draw/GraphicsContext.h"
#include "engine/ui/RectTransform.h"
#include "stage/render/ScreenEffect.h"
#include "tests/ui/navigation/PageDesk.h"
#include "ui/images/RawImageEx.h"
#include "ui/root/UIUtility.h"
#include "ui/widgets/ButtonEx.h"

namespace {

struct ScreenEffectTest : PageDesk {
  // A white button in the middle.
  ScreenEffectTest() {
    const CanvasItem canvas = UISystemManager::instance()->canvasContainer->Get("buttons", 6, true, true);
    engine::SceneObject& button = engine::SceneObject::Create("button", canvas.gameObject.Get());
    button.SetLayer(UIUtility::uiLayer);
    button.Add<engine::RectTransform>().SetSizeDelta({800, 400});
    button.Add<RawImageEx>();
    button.Add<ButtonEx>();
  }
  void Touch(engine::TouchPhase phase) {
    input.BeginFrame();
    input.TellTouch(0, phase, {568, 320});
    Settle(2);
    input.BeginFrame();
  }
  bool HasColours() {
    const engine::Picture picture = engine::GraphicsContext::Current().ReadScreen();
    return std::ranges::any_of(picture.pixels, [](const engine::Color32& pixel) { return pixel.r != pixel.b; });
  }

  ScreenEffect& effect = UISystemManager::instance()->Object().Add<ScreenEffect>();
};

TEST_F(ScreenEffectTest, ColoursPartForAMomentWhenAButtonIsPressed) {
  Settle(2);
  EXPECT_FALSE(HasColours());
  // The same effect runs with the split on and then off, so the settling after the release has to
  // clear the first split before the second press is judged.
  for (const bool isOn : {true, false}) {
    effect.enableChromaticAberration = isOn;
    Touch(engine::TouchPhase::Began);
    EXPECT_EQ(HasColours(), isOn);
    Touch(engine::TouchPhase::Ended);
    Settle(10);
    EXPECT_FALSE(HasColours());
  }
  engine::DestroyNow(&effect);
  Touch(engine::TouchPhase::Began);
  EXPECT_FALSE(HasColours());
}

} // namespace
