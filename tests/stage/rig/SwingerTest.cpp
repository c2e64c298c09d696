/*
 * Checks Swinger, which lets chains of bones swing, and the shapes that push its points away. The
 * shapes are tried alone first, by plain calls. The other tests add chains to a sleeping model,
 * change the data, wake the model with Begin and step clock and world with Frames. Waking is when
 * the settings of the levels are merged, so data belongs before Begin. Several switches and lists
 * are static and reach beyond one test.
 */
#include <gtest/gtest.h>

#include "engine/device/ManualClock.h"
#include "engine/objects/World.h"
#include "stage/rig/Swinger.h"
#include "tests/LogCapture.h"

namespace Kavik {
namespace {

using engine::SceneObject;
using engine::Vector3;
using Flag = SwingerData::Flag;

TEST(SwingerCollision, MovesPointsToTheSurface) {
  const Vector3 left(-1, 0, 0), right(1, 0, 0);
  const struct {
    const char* name;
    Vector3 point, sphere, capsule, plane; // where each shape moves it
  } cases[] = {
      {"above", {0, 0.5f, 0}, {0, 1, 0}, {0, 1, 0}, {0, 0.5f, 0}},
      {"at the centre", {0, 0, 0}, {0, 0, 0}, {0, 0, 0}, {0, 0.25f, 0}},
      {"beside", {1.5f, 0, 0}, {1.5f, 0, 0}, {2, 0, 0}, {1.5f, 0.25f, 0}},
      {"below", {0, -4, 0}, {0, -4, 0}, {0, -4, 0}, {0, 0.25f, 0}},
  };
  for (const auto& c : cases) {
    Vector3 bySphere = c.point, byCapsule = c.point, byPlane = c.point;
    SwingerCollision::CollideSphere(bySphere, 0.25f, Vector3(0), 0.75f);
    EXPECT_EQ(SwingerCollision::CollideCapsule(byCapsule, 0.25f, left, right, 0.75f), c.capsule != c.point) << c.name;
    SwingerCollision::CollidePlane(byPlane, 0.25f, Vector3(0), engine::Up);
    EXPECT_EQ(bySphere, c.sphere) << c.name;
    EXPECT_EQ(byCapsule, c.capsule) << c.name;
    EXPECT_EQ(byPlane, c.plane) << c.name;
  }
}

// Chains of four bones that stick out to the left, each 10 cm long.
class SwingerTest : public testing::Test {
 protected:
  static SceneObject& MakeSleeping() {
    SceneObject& object = SceneObject::Create("model");
    object.SetActive(false);
    return object;
  }
  std::vector<SceneObject*> AddChain() {
    std::vector<SceneObject*> bones;
    auto& chain = swinger.data.rootDatas.emplace_back();
    // The first bone sits at the model's own place and the other three follow at 10 cm each, so
    // the tip starts at x = -0.3.
    for (SceneObject* parent = &model; bones.size() < 4; parent = bones.back()) {
      bones.push_back(&SceneObject::Create("bone", parent));
      if (parent != &model) bones.back()->SetLocalPosition({-0.1f, 0, 0});
      chain.bones.emplace_back().target = bones.back();
    }
    return bones;
  }
  void Begin() { model.SetActive(true); }
  void Frames(int count) {
    for (int i = 0; i < count; i++) {
      clock.Pass(1.0 / 60);
      world.Frame();
    }
  }

  // Members are built in this order and destroyed in reverse: the log is there before the world
  // and outlives it, so it also hears what the world's end reports.
  engine::LogCapture log;
  engine::ManualClock clock;
  engine::World world;
  SceneObject& model = MakeSleeping();
  Swinger& swinger = model.Add<Swinger>();
};

TEST_F(SwingerTest, ChainsFallAndComeToRest) {
  const auto bones = AddChain();
  Begin();
  Frames(1);
  // The first frame still shows the pose of the motion.
  EXPECT_EQ(bones[3]->Position(), Vector3(-0.3f, 0, 0));
  Frames(3); // in which they settle
  EXPECT_LT(bones[3]->Position().y, -0.2f);
  Frames(600);
  EXPECT_LT(distance(bones[3]->Position(), Vector3(0, -0.3f, 0)), 0.01f);
  for (int i = 1; i < 4; i++) EXPECT_NEAR(distance(bones[i]->Position(), bones[i - 1]->Position()), 0.1f, 0.0001f);

  // Going to sleep has to give the bones their pose back, or the hanging one would be taken for
  // the motion at the next start.
  model.SetActive(false);
  EXPECT_LT(distance(bones[3]->Position(), Vector3(-0.3f, 0, 0)), 0.001f);
}

TEST_F(SwingerTest, StiffnessComesFromTheNearestLevelThatSaysSo) {
  AddChain();
  auto& data = swinger.data;
  data.parameter = {.stiffness = 1, .drag = 1, .gravity = 1, .radius = 1};
  data.rootDatas[0].parameter = {.stiffness = 2, .drag = 2, .gravity = 2, .radius = 2};
  data.rootDatas[0].flags = Flag::OverwriteStiffness | Flag::OverwriteDrag;
  data.rootDatas[0].bones[2].parameter = {.stiffness = 3, .drag = 3, .gravity = 3, .radius = 3};
  data.rootDatas[0].bones[2].flags = Flag::OverwriteDrag | Flag::OverwriteRadius;
  Begin();
  // Waking writes the merged values into the bone's own parameters. Drag and radius are marked on
  // the bone and stay 3; stiffness is marked on the chain and becomes 2; gravity is marked nowhere
  // and comes from the top as 1, even though the chain and the bone had values for it.
  const auto& own = data.rootDatas[0].bones[2].parameter;
  EXPECT_EQ(Vector3(own.stiffness, own.drag, own.gravity), Vector3(2, 3, 1));
  EXPECT_EQ(own.radius, 3);
}

TEST_F(SwingerTest, LimitsHowFarABoneSwings) {
  const auto bones = AddChain();
  auto& bone = swinger.data.rootDatas[0].bones[1];
  bone.flags = Flag::EnableLimitAngles;
  bone.limitAngleY = {-15, 30};
  Begin();
  Frames(300);
  // Gravity would pull the bone 90 degrees down, but the limit holds it at 30.
  EXPECT_NEAR(engine::AngleBetween(bones[1]->Position(), -engine::Right), 30, 0.5f);

  // A plane that faces up, given by a reference.
  bone.flags = bone.flags | Flag::EnableLimitAnglesPlaneLimit;
  bone.limitAngleReference = &model;
  bone.referencePlaneAngle = 90; // faces left
  swinger.selfWorldWindForce = {100, 0, 0};
  // Opens the angle limits entirely, so that the plane alone can hold the bone against the wind,
  // which blows to the right.
  bone.limitAngleY = bone.limitAngleZ = {-180, 180};
  swinger.ForceInitialize(-1);
  Frames(300);
  EXPECT_LT(bones[1]->Position().x, 0.001f);
}

TEST_F(SwingerTest, StaysOutOfShapes) {
  const auto bones = AddChain();
  auto& sphere = SceneObject::Create("head", &model).Add<SwingerCollision::Sphere>();
  sphere.radius = 0.05f;
  // In the way of the hanging chain: at rest, the second bone would be at y = -0.1, just 2 cm from
  // the centre.
  sphere.localPosition = {0, -0.12f, 0};
  auto& capsule = SceneObject::Create("back", &model).Add<SwingerCollision::Capsule>();
  capsule.localAngles = {90, 0, 0}; // upright
  capsule.localPosition = {0, -0.2f, 0};
  capsule.radius = 0.02f;
  capsule.height = 0.4f;
  swinger.data.rootDatas[0].colliders = {&sphere, &capsule};
  Begin();
  Frames(300);
  EXPECT_GT(distance(bones[1]->Position(), Vector3(0, -0.12f, 0)), 0.05f);
  // The chain comes from the left and has to stay on that side of the capsule, not slip through
  // it.
  EXPECT_LT(bones[3]->Position().x, -0.02f);
}

TEST_F(SwingerTest, FollowsTheMotionByItsShare) {
  const auto bones = AddChain();
  Begin();
  swinger.blendRate = 1;
  Frames(10);
  EXPECT_EQ(bones[3]->Position(), Vector3(-0.3f, 0, 0));

  swinger.blendRate = 0;
  Frames(600);
  for (SceneObject* bone : bones) bone->SetLocalRotation(engine::Quaternion()); // as an animator does in each frame
  swinger.blendRate = 0.5f;
  Frames(1);
  // The motion points left and the chain hangs down, 90 degrees apart; half of each gives 45.
  EXPECT_NEAR(engine::AngleBetween(bones[1]->Position(), -engine::Right), 45, 2);
}

TEST_F(SwingerTest, AClearedChainWaitsForAFrame) {
  const auto first = AddChain(), second = AddChain();
  Begin();
  Frames(10);
  const Vector3 before = first[3]->Position();
  swinger.RequestClearBonesMove();
  Frames(1);
  EXPECT_EQ(first[3]->Position(), before);
  EXPECT_NE(second[3]->Position(), before); // only the first one does

  Swinger::isActiveGlobal = false;
  Frames(1);
  const Vector3 resting = second[3]->Position();
  Frames(10);
  EXPECT_EQ(second[3]->Position(), resting);
  // The switch is shared by every Swinger, so it has to be on again for the next test.
  Swinger::isActiveGlobal = true;
}

TEST_F(SwingerTest, WindBlowsInGusts) {
  // Equal lower and upper bounds leave nothing to chance, and a frequency of 1 puts the full force
  // at a quarter of a second.
  CycleWind wind{.enable = true, .minForce = {1, 2, 3}, .maxForce = {1, 2, 3}, .minFrequency = 1, .maxFrequency = 1};
  wind.Setup();
  EXPECT_LT(distance(wind.Update(0.25f), Vector3(1, 2, 3)), 0.001f);
  EXPECT_LT(length(wind.Update(0.5f)), 0.001f);

  const auto bones = AddChain();
  Begin();
  // The upward part cancels the pull of gravity, so the sideways part can stretch the chain along
  // z to nearly its full 0.3.
  swinger.selfWorldWindForce = {0, 9.81f, 20};
  Frames(600);
  EXPECT_GT(bones[3]->Position().z, 0.29f);
  Swinger::ClearAllSelfWind();
  Frames(600);
  EXPECT_LT(bones[3]->Position().y, -0.29f);
}

TEST_F(SwingerTest, LosesABoneAndGoesOn) {
  const auto bones = AddChain();
  Begin();
  Frames(3);
  // The bone goes while the simulation still has it in its data; the rest of the chain must go on
  // and nothing may be logged.
  engine::DestroyNow(bones[3]);
  Frames(100);
  EXPECT_LT(bones[2]->Position().y, -0.15f);
  // From here on, the fixture's references to the model and its Swinger are dead and mustn't be
  // used.
  engine::DestroyNow(&model);
  EXPECT_TRUE(Swinger::list().empty());
  EXPECT_TRUE(log.entries.empty()) << log.entries;
}

} // namespace
} // namespace Kavik
