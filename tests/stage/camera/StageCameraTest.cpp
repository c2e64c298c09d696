/*
 * Runs the stage camera in a small world on a manual clock and checks where the shown camera ends
 * up. The fixture sets up screen, UI and rendering before the camera; a test then adds presets or
 * clips, starts one and lets time go by with Pass(). Results are read from the main camera, after
 * blending, following, screen shape and shaking have had their say.
 */
#include <gtest/gtest.h>

#include "engine/device/ManualClock.h"
#include "engine/device/Screen.h"
#include "engine/objects/World.h"
#include "stage/camera/CameraAngles.h"
#include "stage/camera/StageCameraManager.h"
#include "stage/render/RenderManager.h"
#include "tests/LogCapture.h"
#include "ui/root/UIManager.h"

using engine::SceneObject;
using engine::Vector3;

// The rig that clips move, and presets as a test wants them.
class CameraForTests : public StageCameraManager {
 public:
  CameraForTests() {
    SceneObject& base = SceneObject::Create("rig");
    SceneObject& animated = SceneObject::Create("animated", &base);
    t_AnimationBase = &base;
    cameraAnimator = &animated.Add<engine::Animator>();
    animatorTransform = &SceneObject::Create("camera", &animated);
    states.layers = {{.states = {{.name = "clip", .placeholder = "DUMMY"}}}};
    states.OnCreated();
    animatorController = &states;
  }

  // The reference points into a vector, and the next Preset() may move its elements, so finish
  // with one preset before adding another.
  CameraSettings& Preset(const std::string& name, float angleH) {
    presetSettings.push_back({.name = name, .angleV = 0, .angleH = angleH});
    return presetSettings.back();
  }
  std::vector<CameraSettings>& presets() { return presetSettings; }

  engine::StateMachine states;

  COMPONENT(CameraForTests, StageCameraManager)
};

namespace {

struct StageCameraTest : testing::Test {
  StageCameraTest() {
    screen.Resize(1600, 900);
    SceneObject::Create("ui").Add<UIManager>();
    SceneObject::Create("render").Add<RenderManager>().InitializeRender();
    camera = &SceneObject::Create("camera").Add<CameraForTests>();
    camera->Preset("front", 0);
    camera->Preset("left", 350);
  }

  // Pass(0.5) makes steps of 0.2, 0.2 and 0.1. The last step runs in any case, so Pass(0) still
  // gives the world a frame.
  void Pass(double seconds) {
    for (; seconds > 0.2; seconds -= 0.2) Step(0.2); // longer frames are cut
    Step(seconds);
  }
  void Step(double seconds) {
    clock.Pass(seconds);
    world.Frame();
  }
  SceneObject& Shown() { return camera->mainCamera->Object(); }
  float Yaw() { return engine::ToEuler(Shown().Rotation()).y; }

  engine::LogCapture log;
  engine::ManualClock clock;
  engine::Screen screen;
  // Members are built in this order, so the replacement screen is in place before the world
  // exists.
  engine::ScopedValue<engine::Screen*> used{engine::Screen::replacement, &screen};
  engine::World world;
  engine::Ref<CameraForTests> camera;
};

TEST(CameraAnglesTest, TurnsGoTheShorterWay) {
  // At the edges -360 becomes 360 and not 0, and half a turn counts as -180. 10 - 350 is -340,
  // which is 20 the shorter way.
  EXPECT_EQ(ClampDegree(-360), 360);
  EXPECT_EQ(ClampDegree(370), 10);
  EXPECT_EQ(SubDegree(10, 350), 20);
  EXPECT_EQ(SubDegree(350, 10), -20);
  EXPECT_EQ(SubDegree(180, 0), -180);
}

TEST_F(StageCameraTest, GoesToAPresetByTheShorterWay) {
  camera->Preset("right", 10).lerpTime = 1;
  camera->Play("left");
  Pass(0.1);
  EXPECT_NEAR(Yaw(), 350, 0.01);
  EXPECT_NEAR(distance(Shown().Position(), engine::FromEuler({0, 350, 0}) * Vector3(0, 0, -9)), 0, 1e-3);
  camera->Play("right");
  EXPECT_TRUE(camera->isPlayingTask());
  Pass(0.25);
  Pass(0.15);
  // After 0.4 seconds the yaw is about 0, in the middle of the 20 degrees from 350 to 10. The long
  // way would lead through 180.
  EXPECT_NEAR(SubDegree(Yaw(), 0), 0, 0.2);
  Pass(1);
  EXPECT_NEAR(Yaw(), 10, 0.01);
  EXPECT_FALSE(camera->isPlayingTask());
  camera->Play("nowhere");
  Pass(0.1);
  EXPECT_EQ(camera->GetNowPresetName(), "right");
}

TEST_F(StageCameraTest, ACurveThatArrivesEarlyLeavesTheCameraThere) {
  CameraSettings& preset = camera->Preset("early", 90);
  preset.lerpTime = 1;
  preset.position = {0, 5, 0};
  preset.curves = std::make_shared<engine::Curve>();
  preset.curves->keys = {{0, 0}, {0.2f, 1}, {1, 1}};
  camera->Play("early");
  for (int i = 0; i < 8; i++) Pass(0.1);
  EXPECT_TRUE(camera->isPlayingTask());
  // The curve is at 1 from 0.2 on, though the task lasts the whole second. Yaw 90 looks along x,
  // so 9 behind is x = -9, and the preset adds the height of 5.
  EXPECT_NEAR(distance(Shown().Position(), Vector3(-9, 5, 0)), 0, 1e-3);
}

TEST_F(StageCameraTest, FollowsATargetOnItsWay) {
  SceneObject& target = SceneObject::Create("target");
  camera->Preset("near", 0).type = CameraPointType::Character;
  camera->Preset("far", 0).lerpTime = 1;
  camera->presets().back().type = CameraPointType::Character;
  camera->presets().back().distance = 20;
  camera->Play("near", &target);
  target.SetPosition({3, 0, 0});
  Pass(0.1);
  EXPECT_NEAR(Shown().Position().x, 3, 1e-3);
  camera->Play("far", &target);
  Pass(0.5);
  // The goal moves at half time. The camera must end 20 behind where the target is now, not where
  // it was at the start.
  target.SetPosition({7, 0, 0});
  Pass(0.6);
  EXPECT_NEAR(distance(Shown().Position(), Vector3(7, 0, -20)), 0, 1e-3);
  engine::DestroyNow(&target);
  Pass(0.1);
  EXPECT_NEAR(Shown().Position().x, 0, 1e-3);
}

TEST_F(StageCameraTest, PresetsFollowEachOther) {
  CameraSettings& first = camera->Preset("first", 20);
  first.next = "second";
  first.waitTime = 0.5f;
  camera->Preset("second", 40);
  camera->Play("first");
  EXPECT_TRUE(camera->isPlayingTask()); // the second one waits
  Pass(0.1);
  EXPECT_NEAR(Yaw(), 20, 0.01);
  Pass(0.5);
  EXPECT_NEAR(Yaw(), 40, 0.01);
  EXPECT_FALSE(camera->isPlayingTask());

  // A preset that names itself as the next has no end, so Play() must come back and log it.
  camera->Preset("ring", 60).next = "ring";
  camera->Play("ring");
  EXPECT_TRUE(log.Has("go in a ring"));
}

TEST_F(StageCameraTest, PlaysClips) {
  engine::AnimationClip clip;
  clip.length = 2;
  clip.times = {0, 2};
  clip.places = {{.path = "camera", .positions = {{0, 0, 0}, {0, 4, 0}}, .scales = {{1, 1, 30}}}};
  EXPECT_FALSE(camera->PlayAnimation("", "rise", CameraPointType::Position, nullptr, nullptr, 0, 1));
  camera->AddAnimation("rise", nullptr); // still on its way
  EXPECT_FALSE(camera->PlayAnimation("", "rise", CameraPointType::Position, nullptr, nullptr, 0, 1));
  camera->AddAnimation("rise", &clip);
  EXPECT_TRUE(camera->PlayAnimation("", "rise", CameraPointType::Position, nullptr, nullptr, 0, 1));
  // No time passes, yet y is 2: the clip starts at 1 of its 2 seconds, halfway from 0 to 4. The
  // field of view is read from the z scale of 30.
  Pass(0);
  EXPECT_NEAR(Shown().Position().y, 2, 1e-3);
  EXPECT_NEAR(camera->mainCamera->fieldOfView, 30, 1e-3);
  EXPECT_NEAR(Yaw(), 180, 0.01);
}

TEST_F(StageCameraTest, NarrowScreensSeeAsMuchFromLeftToRight) {
  CameraSettings& preset = camera->Preset("wide", 0);
  preset.fieldOfView = 40;
  preset.fovType = FOVType::FitOut;
  preset.rateDiffMin = {4.0f / 3, {0, 1, 0}};
  preset.rateDiffMax = {16.0f / 9, {0, 3, 0}};
  camera->Play("wide");
  Pass(0.1);
  EXPECT_NEAR(camera->mainCamera->fieldOfView, 40, 0.01);
  EXPECT_NEAR(Shown().Position().y, 3, 1e-2);
  screen.Resize(1200, 900);
  RenderManager::instance()->InitializeRender();
  Pass(0.1);
  // The tangent of half the angle, 20 degrees, is 0.364. Going from 16:9 to 4:3 multiplies it by
  // 4/3 to 0.485, the tangent of 25.9 degrees, so the full angle is 51.8.
  EXPECT_NEAR(camera->mainCamera->fieldOfView, 51.8, 0.05);
  EXPECT_NEAR(Shown().Position().y, 1, 1e-2);
}

TEST_F(StageCameraTest, ShakesAndComesToRest) {
  camera->Play("front");
  camera->ShakeCamera(0.15f, 0.06f, 0.08f, 0);
  // A wave takes 0.06 seconds, so 0.015 is its top and 0.045 its bottom. At 0.245 the 0.15 seconds
  // of shaking are over.
  Pass(0.015);
  EXPECT_NEAR(Shown().Position().y, 0.08, 1e-4);
  Pass(0.03);
  EXPECT_NEAR(Shown().Position().y, -0.08, 1e-4);
  Pass(0.2);
  EXPECT_EQ(Shown().Position().y, 0);

  camera->ShakeCamera(1, 0, 1, 1); // no wave without a length
  camera->ShakeAction(1, 1, 0, 0);
  Pass(0.1);
  EXPECT_EQ(Shown().Position(), Vector3(0, 0, -9));

  camera->ShakeAction(1, 0.5f, 4, 0.2f);
  // The last argument holds the shake back for 0.2 seconds. The 2 seconds of the loop then cover
  // the shaking and the rest after it.
  Pass(0.1);
  EXPECT_EQ(Shown().Position(), Vector3(0, 0, -9));
  float farthest = 0;
  for (int i = 0; i < 100; i++) {
    Pass(0.02);
    farthest = std::max(farthest, distance(Shown().Position(), Vector3(0, 0, -9)));
  }
  EXPECT_GT(farthest, 0.01f);
  EXPECT_EQ(Shown().Position(), Vector3(0, 0, -9));
}

TEST(CameraShakeActionTest, StepsGetLonger) {
  // The rate runs in a straight line from 1 - 0.7 to 1 + 0.7. A single step gets 1, where the line
  // would give 1.7.
  EXPECT_NEAR(CameraShakeAction::CalcIntervalRate(0.7f, 0, 4), 0.3, 1e-6);
  EXPECT_NEAR(CameraShakeAction::CalcIntervalRate(0.7f, 2, 4), 1, 1e-6);
  EXPECT_NEAR(CameraShakeAction::CalcIntervalRate(0.7f, 4, 4), 1.7, 1e-6);
  EXPECT_EQ(CameraShakeAction::CalcIntervalRate(0.7f, 1, 1), 1);
}

} // namespace
