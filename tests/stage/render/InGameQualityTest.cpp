/*
 * Checks that InGameQualitySettings passes the options of a quality level on to the render size,
 * the reflections, the post effects and the frame rate. The fixture puts a screen of 1600 by 900
 * in place of the real one, so sizes don't depend on the device. The quality flag and the
 * reflection settings are static, and the fixture sets them back after each test.
 */
#include <gtest/gtest.h>

#include "engine/device/ManualClock.h"
#include "engine/device/Screen.h"
#include "engine/objects/World.h"
#include "stage/render/InGameQualitySettings.h"
#include "stage/render/RenderManager.h"
#include "stage/scene/SinglePlanarReflection.h"
#include "stage/scene/StageGroundManager.h"
#include "stage/scene/StageGroundSettings.h"
#include "ui/root/UIManager.h"

using Kavik::SinglePlanarReflection;

namespace {

struct InGameQualityTest : testing::Test {
  InGameQualityTest() { screen.Resize(1600, 900); }
  ~InGameQualityTest() override {
    InGameQualitySettings::SetIsQualityLow(false);
    SinglePlanarReflection::isEnabled = true;
    SinglePlanarReflection::SetRenderTexSize(512);
  }

  engine::ManualClock clock;
  engine::Screen screen;
  // Declared after the screen it points to and before the world, so the world is gone before the
  // screen is.
  engine::ScopedValue<engine::Screen*> used{engine::Screen::replacement, &screen};
  engine::World world;
  engine::SceneObject& main = engine::SceneObject::Create("main");
  InGameQualitySettings& quality = main.Add<InGameQualitySettings>();
};

TEST_F(InGameQualityTest, AppliesTheOptionOfALevel) {
  main.Add<UIManager>();
  RenderManager& render = main.Add<RenderManager>();
  quality.high.screenSize = 1400;
  quality.high.planarReflectionResolution = 256;
  quality.middle.screenSize = 800;
  quality.middle.planarReflectionResolution = 0;
  quality.middle.enableQualityLowKeyword = true;
  quality.ApplySetting(2);
  EXPECT_EQ(render.renderTex()->Width(), 1400);
  EXPECT_EQ(SinglePlanarReflection::renderTexSize(), 256);
  EXPECT_FALSE(InGameQualitySettings::isQualityLow());
  quality.ApplySetting(7); // what nobody knows is middle
  EXPECT_EQ(render.renderTex()->Width(), 800);
  EXPECT_FALSE(SinglePlanarReflection::isEnabled);
  // A resolution of 0 switches the reflection off but isn't taken as a size; 256 is left from the
  // level before.
  EXPECT_EQ(SinglePlanarReflection::renderTexSize(), 256);
  EXPECT_TRUE(InGameQualitySettings::isQualityLow());

  // A radius of 0 means no bloom on this level.
  quality.middle.bloomRadius = 0;
  quality.high.overrideFXAA = true; // with a quality that names no preset
  quality.ApplyPostProcess(2);
  EXPECT_TRUE(render.IsActiveBloom());
  EXPECT_TRUE(render.IsActiveFXAA());
  quality.ApplyPostProcess(1);
  EXPECT_FALSE(render.IsActiveBloom());
  quality.ResetSetting();
  EXPECT_EQ(render.renderTex(), nullptr);
}

TEST_F(InGameQualityTest, StagesHaveAFrameRateOfTheirOwn) {
  quality.fpsValues = {.fps3DHigh = 58, .fps3DMiddle = 44, .fps3DLow = 22, .fps2D = 0};
  quality.ApplyFPS();
  // Without a stage the 2D rate counts, and its 0 is raised to 1.
  EXPECT_EQ(engine::Clock::Current().TargetFrameRate(), 1);
  main.Add<StageGroundManager>();
  main.Add<StageGroundSettings>();
  // The rate changes without another call of ApplyFPS, once the stage's components are there, and
  // goes back on Reset.
  EXPECT_EQ(engine::Clock::Current().TargetFrameRate(), 44);
  StageGroundManager::instance()->Reset();
  EXPECT_EQ(engine::Clock::Current().TargetFrameRate(), 1);
}

} // namespace
