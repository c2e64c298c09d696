/*
 * Checks SwingerRoot, which lets the nodes below an object swing, on a rope that would stick out
 * to the right without it. The fixture builds the rope asleep; tests change the settings and then
 * call Frames, which wakes the rope and steps clock and world together. They look at where the
 * nodes come to rest, or at how far they get within a few frames.
 */
#include <gtest/gtest.h>

#include "engine/device/ManualClock.h"
#include "engine/objects/World.h"
#include "stage/rig/SwingerRoot.h"
#include "stage/rig/SwingerWind.h"

namespace Kavik {
namespace {

using engine::SceneObject;
using engine::Vector3;

// A rope of three nodes that sticks out to the right, each a metre long.
class SwingerRootTest : public testing::Test {
 protected:
  SwingerRootTest() {
    // Each node becomes the parent of the next. The rope object itself isn't in the list, so the
    // last node starts at x = 3.
    for (SceneObject* parent = &rope; nodes.size() < 3; parent = nodes.back()) {
      nodes.push_back(&SceneObject::Create("node", parent));
      nodes.back()->SetLocalPosition(engine::Right);
    }
    rope.SetActive(false);
    root = &rope.Add<SwingerRoot>();
    root->force = {0, -10, 0};
    root->radius = 0.1f;
  }
  // The switch is static and would otherwise stay off for the tests that follow.
  ~SwingerRootTest() override { SwingerRoot::SetAllDisable(false, 3); }

  void Frames(int count) {
    // Starts the simulation on the first call; on later calls the rope is already awake.
    rope.SetActive(true);
    for (int i = 0; i < count; i++) {
      clock.Pass(1.0 / 30);
      world.Frame();
    }
  }

  engine::ManualClock clock;
  engine::World world;
  SceneObject& rope = SceneObject::Create("rope");
  std::vector<SceneObject*> nodes;
  SwingerRoot* root;
};

TEST_F(SwingerRootTest, HangsDownAndKeepsItsLength) {
  Frames(600);
  EXPECT_LT(nodes[2]->Position().y, -2.8f);
  for (int i = 1; i < 3; i++) EXPECT_NEAR(distance(nodes[i]->Position(), nodes[i - 1]->Position()), 1, 0.01f);
  // Without rootSwing, the nodes swing but the object that carries them isn't turned.
  EXPECT_EQ(rope.LocalRotation(), engine::Quaternion());

  SwingerRoot::SetAllDisable(true, 3);
  // Switching off puts the nodes back into their pose at once, with no frame in between.
  EXPECT_EQ(nodes[2]->Position(), Vector3(3, 0, 0));
  Frames(10);
  EXPECT_EQ(nodes[2]->Position(), Vector3(3, 0, 0));
}

TEST_F(SwingerRootTest, TurnsItsNodesAndTheRoot) {
  root->rootSwing = root->adjustNodeRotation = true;
  Frames(600);
  EXPECT_LT(distance(rope.Right(), -engine::Up), 0.2f);
  for (SceneObject* node : nodes) EXPECT_LT(distance(node->Right(), -engine::Up), 0.2f);
}

TEST_F(SwingerRootTest, StaysOutOfSpheresAndAbovePlanes) {
  auto& spheres = SceneObject::Create("sphere").Add<SwingerSphereCollider>();
  spheres.datas = {{.transform = &spheres.Object(), .radius = 0.5f, .offsets = {{0.2f, -1, 0}}}};
  root->colliders = {&spheres};
  root->planeCollider = &SceneObject::Create("ground").Add<SwingerPlaneCollider>();
  root->planeCollider->localOffset = -1.5f;
  Frames(600);
  // The sphere's radius of 0.5 and the node's of 0.1 make 0.6; the test leaves 0.05 for the
  // solver.
  EXPECT_GT(distance(nodes[0]->Position(), Vector3(0.2f, -1, 0)), 0.55f);
  for (SceneObject* node : nodes) EXPECT_GT(node->Position().y, -1.8f); // not -3
}

TEST_F(SwingerRootTest, FollowsTheMotionByItsShare) {
  // A rate of 1 leaves the pose of the motion untouched, and 0 gives the swing alone.
  root->blendRate = 1;
  Frames(10);
  EXPECT_EQ(nodes[2]->Position(), Vector3(3, 0, 0));
  root->blendRate = 0;
  root->fixedUpdate = true;
  Frames(10);
  EXPECT_LT(nodes[2]->Position().y, -0.5f);
}

TEST_F(SwingerRootTest, WindAndOneShovePushIt) {
  // With force, gravity and stiffness gone, what still moves the rope is the shove or the wind.
  root->force = {0, 0, 0};
  root->enableGravity = false;
  root->stiffness = 0;
  auto& wind = SceneObject::Create("wind").Add<SwingerWind>();
  wind.strength = 0;
  root->triceForce = {0, 0, 5};
  Frames(2);
  EXPECT_GT(nodes[2]->Position().z, 0.1f);
  // The shove is used up and set back to zero, so it doesn't push again in later frames.
  EXPECT_EQ(root->triceForce, Vector3(0));

  wind.strength = 50;
  // Half a turn makes the wind blow towards -z, against the shove before it.
  wind.Object().SetLocalRotation(engine::AngleAxis(180, engine::Up));
  Frames(60);
  EXPECT_LT(nodes[2]->Position().z, -1);
  wind.SetEnabled(false);
  EXPECT_EQ(SwingerWind::windForce, Vector3(0));
}

} // namespace
} // namespace Kavik
