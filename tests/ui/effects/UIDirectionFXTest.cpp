/*
 * Draws an image with UIDirectionFX and reads back the middle pixel, first at a blend of 0 and
 * then at 1.
 */
#include "engine/draw/Sprite.h"
#include "tests/engine/ui/CanvasStudio.h"
#include "ui/effects/UIDirectionFX.h"
#include "ui/images/SplitAlphaImage.h"

namespace {

class UIDirectionFXTest : public engine::CanvasStudio {};

TEST_F(UIDirectionFXTest, ExposesThePicture) {
  engine::Texture texture(engine::Picture{2, 2, std::vector<engine::Color32>(4, {100, 50, 0, 255})});
  engine::Sprite sprite(&texture);
  auto& image = Add<SplitAlphaImage>({0, 0, 400, 300});
  image.SetSprite(&sprite);
  auto& effect = image.Object().Add<UIDirectionFX>();
  effect.exposure = 2;
  effect.radialBlur = 100;
  for (const float blend : {0.0f, 1.0f}) {
    effect.blend = blend;
    world.Frame();
    // A single colour stays the same under a blur, so what shows is the exposure of 2: red goes
    // from 100 to 200.
    EXPECT_NEAR(Draw().At(200, 150).r, 100 + 100 * int(blend), 2);
  }
}

} // namespace
