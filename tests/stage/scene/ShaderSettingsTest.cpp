/*
 * Checks the values that the stage's shaders share, by setting them through Kavik::ShaderSettings
 * or a StageShaderSettings component and reading them back from the global properties. The last
 * test turns to the values of a single renderer, which StageShaderInstancingProps writes into that
 * renderer's own properties. The shared values outlive a test's world, so the fixture initializes
 * them before and after each test.
 */
#include <gtest/gtest.h>

#include "engine/draw/Renderer.h"
#include "engine/objects/World.h"
#include "settings/ShaderSettings.h"
#include "stage/scene/StageShaderInstancingProps.h"
#include "stage/scene/StageShaderSettings.h"

using engine::Color;
using engine::Vector4;

namespace {

Vector4 Shared(const char* name) {
  return engine::GlobalProperties().GetVector(engine::PropertyId(name));
}

struct ShaderSettingsTest : testing::Test {
  ShaderSettingsTest() { Kavik::ShaderSettings::Initialize(); }
  ~ShaderSettingsTest() override { Kavik::ShaderSettings::Initialize(); }

  // The world is declared above the object because members are made in this order, and the object
  // is created in that world.
  engine::World world;
  engine::SceneObject& stage = engine::SceneObject::Create("stage");
};

TEST_F(ShaderSettingsTest, FogGoesByDistanceAndHeight) {
  Kavik::ShaderSettings::Fog fog;
  fog.zEnable = fog.yEnable = true;
  // The shader gets a factor and an offset instead of the two distances. From 10 to 110 the share
  // of clear sight falls by 1 in 100, so the factor is -0.01 and the offset 1.1: 10 gives 1 and
  // 110 gives 0.
  fog.zStart = 10;
  fog.zEnd = 110;
  // Equal heights would mean a division by zero. What is expected is a very steep edge instead: 1
  // at 5 and already 0 at 5.01.
  fog.yStart = fog.yEnd = 5;
  Kavik::ShaderSettings::SetFog(fog);
  const auto left = [](float place, float factor, float at0) { return place * factor + at0; };
  const Vector4 params = Shared("kavik_FogParams");
  EXPECT_NEAR(left(10, params.z, params.w), 1, 1e-5);
  EXPECT_NEAR(left(110, params.z, params.w), 0, 1e-5);
  EXPECT_NEAR(left(5, params.x, params.y), 1, 1e-3);
  EXPECT_NEAR(left(5.01f, params.x, params.y), 0, 1e-3);

  Kavik::ShaderSettings::SetEnableFog(false);
  const Vector4 none = Shared("kavik_FogParams");
  // A value above 1, even at a distance of 1000, means that no fog is seen. Turning the fog on
  // again has to bring back the very same numbers, so they are kept while it is off.
  EXPECT_GT(left(1000, none.z, none.w), 1);
  Kavik::ShaderSettings::SetEnableFog(true);
  EXPECT_EQ(Shared("kavik_FogParams"), params);
}

TEST_F(ShaderSettingsTest, FogKeepsTheTintThatItWasSetWith) {
  Kavik::ShaderSettings::Fog fog;
  fog.Reset();
  // The tint is worked into the fog's colour when SetFog is called. The white set afterwards
  // changes _StageColor but not the fog.
  Kavik::ShaderSettings::SetStageColor({0.5f, 0.5f, 0.5f});
  Kavik::ShaderSettings::SetFog(fog);
  Kavik::ShaderSettings::SetStageColor(Color::White);
  EXPECT_EQ(Shared("kavik_FogColor"), Vector4(0.5f, 0.5f, 0.5f, 1));
  EXPECT_EQ(Shared("_StageColor"), Vector4(1));
}

TEST_F(ShaderSettingsTest, ScalesCountOnlyWhileTheyAreOn) {
  Kavik::ShaderSettings::SetDynamicRangeScale(0.5f);
  EXPECT_EQ(Shared("_DynamicRangeScale").x, 1);
  Kavik::ShaderSettings::SetEnableDynamicRangeScale(true);
  EXPECT_EQ(Shared("_DynamicRangeScale").x, 0.5f);
  Kavik::ShaderSettings::SetEnableDynamicRangeScale(false);
  EXPECT_EQ(Shared("_DynamicRangeScale").x, 1);
}

TEST_F(ShaderSettingsTest, AStageTakesItsValuesBack) {
  engine::Texture colors(256, 16);
  auto& settings = stage.Add<StageShaderSettings>();
  settings.fog.zEnable = true;
  settings.fog.zEnd = 50;
  settings.lut.tex = &colors;
  settings.chara.ambientColor = {0.2f, 0.4f, 0.6f};
  auto& other = stage.Add<StageShaderSettings>();
  other.fog = settings.fog;
  other.lut = settings.lut;
  other.chara = settings.chara;
  world.Frame();
  EXPECT_EQ(StageShaderSettings::instance(), &settings);
  // One part of the width, one part of the height, and the height less one: 1/256, 1/16 and 16 -
  // 1.
  EXPECT_EQ(Shared("_StageLUTParams"), Vector4(0.00390625f, 0.0625f, 15, 0));
  EXPECT_EQ(Shared("_Chr_AmbientColor"), Vector4(0.2f, 0.4f, 0.6f, 1));

  // Both components hold the same values, and the first one is the instance. The end of the second
  // must not reset what is shared; only the end of the first does.
  engine::DestroyNow(&other); // it was never the one that counts
  EXPECT_EQ(Shared("_Chr_AmbientColor"), Vector4(0.2f, 0.4f, 0.6f, 1));
  engine::DestroyNow(&settings);
  EXPECT_FALSE(StageShaderSettings::isValid());
  EXPECT_EQ(Shared("_Chr_AmbientColor"), Vector4(1));
  EXPECT_GT(Shared("kavik_FogParams").w, 1e6f);
}

TEST_F(ShaderSettingsTest, ARendererGetsOnlyTheValuesThatAreOn) {
  auto& renderer = stage.Add<engine::MeshRenderer>();
  auto& props = stage.Add<StageShaderInstancingProps>();
  props.Apply();
  EXPECT_TRUE(renderer.properties.IsEmpty());
  props.enabledMainColor = true;
  props.mainColor = {0.2f, 0.4f, 0.6f, 0.5f};
  props.mainColorPower = 0.5f;
  props.Apply();
  const Vector4 color = renderer.properties.GetVector(engine::PropertyId("_MainColor"));
  // The power blends from white to the colour: 1 + (0.2 - 1) x 0.5 = 0.6, and likewise 0.7 and
  // 0.8. The alpha isn't blended, or it would be 0.75.
  EXPECT_NEAR(distance(color, Vector4(0.6f, 0.7f, 0.8f, 0.5f)), 0, 1e-6);
  EXPECT_FALSE(renderer.properties.Has(engine::PropertyId("_SubColor")));
  props.SetEnabled(false);
  EXPECT_TRUE(renderer.properties.IsEmpty());
}

} // namespace
