/*
 * Checks how RenderManager makes, resizes and drops the picture its main camera draws into, and
 * how it switches effects and focus. InitializeRender creates the picture, with a depth buffer of
 * the same size and a hair shadow map of half the size; until then nothing is drawn. After that a
 * frame adapts them to the window, and ClearRenderTexture takes them away.
 */
#include <limits>

#include <gtest/gtest.h>

#include "engine/device/ManualClock.h"
#include "stage/camera/DofAutoFocus.h"
#include "stage/model/HairShadowRenderer.h"
#include "stage/render/RenderManager.h"
#include "tests/engine/draw/Studio.h"

namespace {

using camera_effect::Section;

struct RenderManagerTest : engine::Studio {
  // The studio's own camera is off, so what is drawn and counted comes from the manager's.
  RenderManagerTest() { camera.SetEnabled(false); }
  void Pass(double seconds) {
    clock.Pass(seconds);
    world.Frame();
  }

  engine::ManualClock clock;
  RenderManager& manager = engine::SceneObject::Create("RenderManager").Add<RenderManager>();
  camera_effect::Params& stage = manager.cameraEffect->controller().GetEffects(Section::Stage);
};

TEST_F(RenderManagerTest, MakesThePictureAsLargeAsItIsTold) {
  // The width is the one asked for, 1280 for -1 and 0, but at most that of the screen, and the
  // height follows its shape: 1080 * 1280 / 2400 = 576. For 2340 it is 590.8, rounded to 591, and
  // the shadow map gets 591 / 2 = 295 in whole numbers.
  struct Case {
    int screenWidth, screenHeight, asked, width, height;
  } cases[] = {{2400, 1080, -1, 1280, 576}, // without settings
               {2340, 1080, 0, 1280, 591},
               {800, 400, 1280, 800, 400}, // never more than the screen has
               {800, 400, 200, 200, 100}};
  for (const Case& test : cases) {
    screen.Resize(test.screenWidth, test.screenHeight);
    manager.InitializeRender(test.asked);
    EXPECT_EQ(manager.renderTex()->Size(), engine::Vector2(test.width, test.height));
    EXPECT_EQ(manager.depthBuffer()->Size(), manager.renderTex()->Size());
    EXPECT_FLOAT_EQ(manager.renderScale, float(test.width) / float(test.screenWidth));
    EXPECT_EQ(HairShadowRenderer::instance()->shadowMap()->Size(), engine::Vector2(test.width / 2, test.height / 2));
  }
}

TEST_F(RenderManagerTest, KeepsTheShapeOfTheWindow) {
  screen.Resize(800, 400);
  manager.InitializeRender(200);
  manager.ChangeBloom(true);
  manager.mainCamera->backgroundColor = engine::Color(1, 0, 0);
  Pass(0.1);
  const engine::RenderTexture* shown = manager.renderTex();
  screen.Resize(400, 400);
  Pass(0.1);
  // The same texture is resized in place, because whoever holds a pointer to it must go on seeing
  // the picture.
  EXPECT_EQ(manager.renderTex(), shown) << "others have it";
  // The width of 200 stays and the height follows the square window, from 100 to 200. The scale is
  // now 200 / 400.
  EXPECT_EQ(shown->Size(), engine::Vector2(200, 200));
  EXPECT_EQ(manager.depthBuffer()->Size(), shown->Size());
  EXPECT_EQ(HairShadowRenderer::instance()->shadowMap()->Size(), engine::Vector2(100, 100));
  EXPECT_FLOAT_EQ(manager.renderScale, 0.5f);
  EXPECT_TRUE(manager.IsActiveBloom());
  // This pixel lies beyond the old height of 100, so the larger picture has really been drawn.
  EXPECT_GT(engine::RenderTarget{manager.renderTex()}.Read().At(190, 190).r, 200);

  manager.mainCamera->SetEnabled(false); // what it drew last is still seen
  screen.Resize(800, 400);
  Pass(0.1);
  // Resized with no camera to draw it again, the picture must carry its contents over.
  EXPECT_GT(engine::RenderTarget{manager.renderTex()}.Read().At(190, 90).r, 200);
}

TEST_F(RenderManagerTest, DrawsOnlyWhileThereIsAPicture) {
  int drawn = 0;
  const engine::Connection drawing = engine::Camera::onAfterRender.Connect({&world, [&](engine::Camera&) { drawn++; }});
  Pass(0.1);
  EXPECT_EQ(drawn, 0);
  manager.InitializeRender();
  manager.mainCamera->backgroundColor = engine::Color(1, 0, 0);
  Pass(0.1);
  EXPECT_EQ(drawn, 1);
  EXPECT_EQ(engine::RenderTarget{manager.renderTex()}.Read().At(20, 20), engine::Red);
  manager.ClearRenderTexture();
  Pass(0.1);
  // The count hasn't moved: without a picture the frame draws nothing.
  EXPECT_EQ(drawn, 1);
  EXPECT_FALSE(manager.renderTex());
  EXPECT_FALSE(HairShadowRenderer::instance()->shadowMap());
}

TEST_F(RenderManagerTest, SwitchesEffects) {
  manager.InitializeRender();
  EXPECT_FALSE(manager.IsActiveBloom() || manager.IsActiveFXAA() || manager.IsActiveDepthOfField());
  EXPECT_EQ(stage.bloom.threshold, 1.3f);
  // The result tells whether anything changed. These are the values already set, and the next call
  // differs in the last one.
  EXPECT_FALSE(manager.SetBloomParams(1.3f, 0.22f, 0.5f));
  EXPECT_TRUE(manager.SetBloomParams(1.3f, 0.22f, 0.6f));
  manager.SetBloomRadius(0);
  EXPECT_EQ(stage.bloom.radius, 0);
  manager.SetBloomRadius();
  EXPECT_EQ(stage.bloom.radius, RenderManager::DefaultBloomRadius);
  manager.SetFXAAQuality(camera_effect::FxaaQuality::Performance);
  manager.SetFXAAQuality(camera_effect::FxaaQuality(-1)); // none is named
  EXPECT_EQ(stage.fxaa.quality, camera_effect::FxaaQuality::Performance);

  manager.EnablePostProcess(true);
  stage.tone.fade = 1;
  // With false the three effects that the manager switches itself are spared and the others, such
  // as tone, go off. With true those three go off too.
  manager.DisableCameraEffects(false);
  EXPECT_TRUE(manager.IsActiveBloom() && manager.IsActiveFXAA() && manager.IsActiveDepthOfField());
  EXPECT_FALSE(stage.tone.isActive());
  manager.DisableCameraEffects(true);
  EXPECT_FALSE(manager.IsActiveBloom() || manager.IsActiveFXAA() || manager.IsActiveDepthOfField());
}

TEST_F(RenderManagerTest, FocusFollowsItsTarget) {
  manager.InitializeRender();
  Pass(0.1);
  // Without a target the focus is as far away as a float can say.
  EXPECT_EQ(manager.GetDepthOfFieldFocusDistance(), std::numeric_limits<float>::max());
  engine::SceneObject& target = engine::SceneObject::Create("target");
  manager.autoFocus->focusTarget = &target;
  manager.autoFocus->focusOffsetVec = {5, 0, 1};
  manager.autoFocus->focusOffsetDistance = 2;
  // The distance is measured along the view: 7 + 1 + 2 = 10, and the 5 to the side doesn't count.
  // For -20 the sum is -17, behind the camera, and is held at 0.
  for (const auto& [z, distance] : {std::pair(7.0f, 10.0f), {-20.0f, 0.0f}}) {
    target.SetPosition({1, 1, z});
    Pass(0.1);
    EXPECT_FLOAT_EQ(manager.GetDepthOfFieldFocusDistance(), distance);
  }
  target.SetPosition({1, 1, 7});
  // Making a new picture must not lose the target or its offsets.
  manager.InitializeRender(20); // another quality in the middle of a scene
  Pass(0.1);
  EXPECT_FLOAT_EQ(manager.GetDepthOfFieldFocusDistance(), 10);
}

} // namespace
