/*
 * Loads small stages, written as texts, through a bundle server into a running game and checks
 * what StageGroundManager makes of them. The fixture builds the game, its renderer and the
 * manager; Load brings in a stage, and Pass lets time go by. Results are read in three places: the
 * properties shared with the shaders, the pixels of the rendered picture, and the fields of the
 * manager and of its scene settings. Most tests need a loaded stage first, as the settings come
 * with it.
 */
#include "engine/device/Screen.h"
#include "engine/draw/Light.h"
#include "engine/physics/ObjectCollider.h"
#include "stage/camera/DofAutoFocus.h"
#include "stage/render/InGameQualitySettings.h"
#include "stage/render/RenderManager.h"
#include "stage/scene/StageGroundManager.h"
#include "stage/scene/StageGroundSettings.h"
#include "tests/assets/load/LoadingGame.h"

using engine::Color;
using engine::Vector4;

namespace {

// Two stages as texts tell them, and the template of a shadow's panel.
const BundleServer::Content content = {
    {"look/game.colours.txt", "light #ffffff shade #404040\n"},
    {"stages/day.hours.txt",
     "noon 11 16 sun #ffffff .6 sky #ffffff .6 earth #808080 top #0000ff horizon #0000ff fog #ffffff 900 999 people "
     "#804020\n"},
    {"stages/all.things.txt", "thing lamp\n  box #000000 .1 2 .1\n  light 0 2 0 5\n"},
    {"stages/bg_00_000_01.stage.txt", "hours noon\nlight 90 0\nground 50 #00ff00 cells 8\nlamp 20 20\n"},
    {"stages/bg_00_000_02.stage.txt", "hours noon\nground 50 #ff0000 cells 8\n"},
    {"xor/one/settings/quality.template.json",
     R"({"name": "quality", "components": [{"class": "InGameQualitySettings", "fields":
        {"shadowCasterPanel": "xor/one/system/shadow_caster_panel"}}]})"},
};

// The order of the members matters. The server needs the folder, and the small screen has to
// replace the usual one before the game is made. As members go in reverse, the game ends before
// the screen and the server that it uses.
struct StageGroundTest : testing::Test {
  StageGroundTest() {
    screen.Resize(80, 45);
    game.Begin();
    game.loader->LoadAndInstantiate<engine::SceneObject>(AssetPath("xor/one/settings/quality"), game.main);
    game.Rest();
    render = &game.main->Add<RenderManager>();
    render->InitializeRender();
    render->mainCamera->Object().SetLocalPosition({0, 2, -4});
    // A stage is loaded as a scene, and the renderer and the manager on this object have to
    // outlast the change of scenes.
    game.main->KeepAcrossScenes();
    stage = &game.main->Add<StageGroundManager>();
  }

  // The wait is only for the loader to finish, which it also does for a stage that doesn't exist.
  // So a test has to check for itself whether the stage has come.
  void Load(const std::string& name) {
    stage->LoadStageScene(name);
    EXPECT_TRUE(game.Reaches([&] { return !stage->loader->isLoading(); }));
    game.Frame();
    game.Frame();
  }
  void Pass(double seconds) {
    // Counts a frame as 0.02 seconds and gives the last bit none: 0.51 makes 25 frames, which is
    // half a second.
    for (; seconds > 0.02; seconds -= 0.02) game.Frame();
  }
  static Vector4 Shared(const char* name) { return engine::GlobalProperties().GetVector(engine::PropertyId(name)); }
  // Rows count from the lower edge: with 45 of them, row 5 shows the ground and row 40 the sky.
  engine::Color32 Pixel(int x, int y) { return engine::RenderTarget{render->renderTex()}.Read().At(x, y); }

  StorageFolder folder;
  BundleServer server{folder.path, content, 7, true};
  engine::Screen screen;
  engine::ScopedValue<engine::Screen*> used{engine::Screen::replacement, &screen};
  LoadingGame game{server};
  engine::Ref<RenderManager> render;
  engine::Ref<StageGroundManager> stage;
};

TEST_F(StageGroundTest, ShowsAStageAsItsTextTells) {
  Load("bg_00_000_01");
  ASSERT_TRUE(stage->sceneSettings);
  // The colour of the people in the hours' text, #804020, as parts of 255: 0x80 is 128, 0x40 is 64
  // and 0x20 is 32.
  EXPECT_EQ(Shared("_AmbientLightColor"), Vector4(128 / 255.0f, 64 / 255.0f, 32 / 255.0f, 1));
  EXPECT_EQ(stage->sceneSettings->charaLight.angles, engine::Vector3(90, 0, 0));
  EXPECT_TRUE(stage->shadowCasterPanelRenderer && stage->shadowCasterPanelRenderer->IsEnabled());
  EXPECT_EQ(stage->shadowCasterPanelRenderer->Object().Layer(), 20);
  const engine::Color32 ground = Pixel(40, 5), sky = Pixel(40, 40);
  // White light on a pure green ground leaves hardly any red or blue. The fog begins only at 900,
  // so it adds nothing here.
  EXPECT_GT(ground.g, 100);
  EXPECT_LT(ground.r + ground.b, 10);
  EXPECT_GT(sky.b, 200);

  Load("bg_00_000_02");
  EXPECT_GT(Pixel(40, 5).r, 100);
  // No text tells of this stage, so loading it fails and must leave the one before untouched.
  Load("bg_99_999_99");
  EXPECT_EQ(stage->stageName, "bg_00_000_02"); // it is still there
  EXPECT_TRUE(stage->sceneSettings);
  stage->Reset();
  EXPECT_EQ(stage->stageName, "");
  EXPECT_FALSE(stage->lensFlareControlCollider);
}

TEST_F(StageGroundTest, HidesAStageWithAllThatBelongsToIt) {
  Load("bg_00_000_01");
  stage->SetVisible(false);
  game.Frame();
  EXPECT_EQ(Pixel(40, 5), engine::Color32(0, 0, 0));
  // This flag is static and belongs to no object of the stage, so hiding the objects alone
  // wouldn't change it.
  EXPECT_FALSE(engine::Light::areShadowsOn);
  stage->SetVisible(true);
  game.Frame();
  EXPECT_GT(Pixel(40, 5).g, 100);
  EXPECT_TRUE(engine::Light::areShadowsOn);
}

TEST_F(StageGroundTest, TintsGoFromWhereTheyAre) {
  int ended = 0;
  const StageGroundManager::Action count(stage.Get(), [&] { ended++; });
  stage->SetColor({0, 0, 0}, 0, count); // there is no stage: only the answer
  EXPECT_EQ(ended, 1);
  EXPECT_FALSE(stage->isColorChange);

  Load("bg_00_000_01");
  stage->SetColor({0, 0, 0}, 1, count);
  // Half of the one second from white to black, hence 0.5.
  Pass(0.51);
  EXPECT_NEAR(Shared("_StageColor").x, 0.5, 0.01);
  // The new blend starts at the 0.5 reached so far, not at black or white. About half of its half
  // second later the tint is 0.75. The count is 2 at the end: one answer without a stage and one
  // from this blend.
  stage->ResetColor(0.5f, count); // the first blend ends without its answer
  EXPECT_TRUE(stage->isColorAnime());
  Pass(0.26);
  EXPECT_NEAR(Shared("_StageColor").x, 0.75, 0.01);
  Pass(0.5);
  EXPECT_EQ(Shared("_StageColor"), Vector4(1));
  EXPECT_EQ(ended, 2);
  EXPECT_FALSE(stage->isColorChange);
}

TEST_F(StageGroundTest, LightsCharactersFromAllowedSides) {
  Load("bg_00_000_01");
  StageGroundSettings& settings = *stage->sceneSettings;
  const auto yaw = [] {
    const Vector4 way = Shared("_CharaLightDir"); // towards the light
    // The shared vector points to the light, so it is turned round to get the way the light
    // shines, and the angle about the upright axis is read from that.
    return engine::ToEuler(engine::LookRotation(-engine::Vector3(way))).y;
  };
  settings.SetCharaLightDir({0, 90, 0});
  EXPECT_NEAR(yaw(), 90, 0.01);
  // 90 lies as far from 0 as from 180, and 180 is taken. With the ends swapped in the next call
  // the light stays at 180 and doesn't go back to 90.
  settings.EnableCharaLightLimitAngleY(0, {true, {0, 180}});
  EXPECT_NEAR(yaw(), 180, 0.01); // of two equally near ones that clockwise
  settings.EnableCharaLightLimitAngleY(0, {true, {180, 0}});
  EXPECT_NEAR(yaw(), 180, 0.01);
  stage->SetCharaLight(Color::White, 0.5f, {0, 45, 0}, 0, true);
  EXPECT_NEAR(yaw(), 45, 0.01);
  stage->ResetCharaLight(0);
  settings.DisableCharaLightLimitAngleY();
  EXPECT_NEAR(Shared("_CharaLightDir").y, 1, 1e-5); // from above, as the stage says

  stage->SetCharaLight({1, 0, 0}, 0.9f, {0, 0, 0}, 1, false);
  Pass(2);
  EXPECT_EQ(settings.charaLightComponent->color, Color(1, 0, 0));
  EXPECT_NEAR(settings.charaLightComponent->intensity, 0.9, 1e-5);
  // With all angles 0 the light shines along +z, so the way towards it is -z.
  EXPECT_NEAR(Shared("_CharaLightDir").z, -1, 1e-5);
}

TEST_F(StageGroundTest, EventsBlurByValuesOfTheirOwn) {
  Load("bg_00_000_01");
  // Outside an event the call has no effect. EnableDofEvent has to come first; it also switches
  // the automatic focus off, which would otherwise set a distance of its own.
  stage->SetDofDistance(3, 0); // no event
  const float usual = render->GetDepthOfFieldFocusDistance();
  EXPECT_NE(usual, 3);
  stage->EnableDofEvent(2, true, 1);
  EXPECT_TRUE(render->IsActiveDepthOfField());
  stage->SetDofDistance(3, 0);
  game.Frame();
  EXPECT_NEAR(render->GetDepthOfFieldFocusDistance(), 3, 1e-5);
  EXPECT_FALSE(render->autoFocus->IsEnabled());
  stage->DisableDofEvent();
  EXPECT_TRUE(render->autoFocus->IsEnabled());
  game.Frame();
  EXPECT_GT(render->GetDepthOfFieldFocusDistance(), 1e6) << "nothing is blurred by the stage's own values";
}

} // namespace
