/*
 * Checks the player of additive camera movements and the component that captures the camera's
 * picture. After() gives the player a fresh pose for one update, so what differs from Pose() is
 * the offset at that moment, while the time played adds up from call to call. The capture test
 * draws frames in a Studio world and looks at the textures its callbacks were given.
 */
#include <gtest/gtest.h>

#include "engine/math/Rotations.h"
#include "stage/camera/CameraAddAnimProcessor.h"
#include "stage/camera/CaptureCameraOutput.h"
#include "tests/engine/draw/Studio.h"

namespace {

using engine::Quaternion;
using engine::Vector3;

struct Pose {
  Vector3 position{1, 2, 3};
  Quaternion rotation = engine::FromEuler({0, 90, 0}); // looks along x
};

Pose After(CameraAddAnimProcessor& player, float seconds) {
  Pose pose;
  float fieldOfView = 45;
  player.Update(seconds, pose.position, pose.rotation, fieldOfView);
  EXPECT_EQ(fieldOfView, 45);
  return pose;
}

TEST(CameraAddAnimProcessor, LaysMovementsOverThePose) {
  CameraAddAnimData data;
  data.time.value = 1;
  struct Case {
    CameraAddAnimData::AnimValue& value;
    // The pose looks along x, so forward is +x and right is -z. Half of the 1 second brings a
    // value of 4 to 2, which makes moveX {0, 0, -2}.
    Vector3 moved;
  } cases[] = {{data.moveZ, {2, 0, 0}}, {data.moveY, {0, 2, 0}}, {data.moveX, {0, 0, -2}}};
  CameraAddAnimProcessor player;
  for (const Case& test : cases) {
    test.value.value = 4;
    player.Play(&data);
    EXPECT_LT(distance(After(player, 0.5f).position, Pose().position + test.moved), 1e-5f);
    test.value.value = 0;
  }
  // Half of 180 is a quarter turn about the line of sight, which lays the up direction onto +z.
  data.rollZ.value = 180;
  player.Play(&data);
  EXPECT_LT(distance(After(player, 0.5f).rotation * engine::Up, Vector3(0, 0, 1)), 1e-5f);
  data.rollZ.value = 0;

  data.shakeFrequency.value = 1;
  data.shakeStrength.value = 4;
  player.Play(&data);
  const Vector3 shaken = After(player, 0.25f).position - Pose().position; // up and down, at its widest
  EXPECT_LT(distance(shaken, Vector3(0, 4 * data.shakeStrength.Evaluate(0.25f), 0)), 1e-4f);
}

TEST(CameraAddAnimProcessor, PlaysAsLongAsItIsTold) {
  auto data = std::make_unique<CameraAddAnimData>();
  data->time.value = 0.5f;
  data->moveZ.value = 1;
  CameraAddAnimProcessor player;
  // Asking for 0 leaves the data's own 0.5 seconds in force, 1.2 replaces them. The updates stop
  // 0.01 before the end and then 0.01 past it.
  for (const auto& [asked, length] : {std::pair(0.0f, 0.5f), {1.2f, 1.2f}}) {
    player.Play(data.get(), asked);
    EXPECT_NE(After(player, length - 0.01f).position, Pose().position);
    EXPECT_EQ(After(player, 0.02f).position, Pose().position);
    EXPECT_FALSE(player.isPlaying());
  }
  player.Play(data.get());
  data.reset(); // unloaded
  EXPECT_EQ(After(player, 0.1f).position, Pose().position);
}

using CaptureCameraOutputTest = engine::Studio;

TEST_F(CaptureCameraOutputTest, GivesTheNextPictureToAllWhoAsked) {
  auto& capture = camera.Object().Add<CaptureCameraOutput>();
  std::vector<std::shared_ptr<engine::Texture>> taken;
  const auto ask = [&] {
    capture.prepareCaptureTexture(
        {&world, [&](std::shared_ptr<engine::Texture> texture) { taken.push_back(texture); }});
  };
  camera.backgroundColor = engine::Color(1, 0, 0);
  ask();
  ask();
  EXPECT_TRUE(taken.empty());
  world.Frame();
  // Red was taken with the first frame; green would show if the picture came from the second.
  camera.backgroundColor = engine::Color(0, 1, 0);
  world.Frame();
  ASSERT_EQ(taken.size(), 2);
  EXPECT_EQ(taken[0], taken[1]);
  taken.pop_back();
  EXPECT_EQ(taken[0]->Size(), engine::Vector2(40, 40));
  EXPECT_EQ(engine::RenderTarget{dynamic_cast<engine::RenderTexture*>(taken[0].get())}.Read().At(20, 20), engine::Red);
}

} // namespace
