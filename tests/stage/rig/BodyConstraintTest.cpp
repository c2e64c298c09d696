/*
 * Checks the components that correct a body after its motion: joints, shoulders, a long skirt and
 * the eyes. Each test fills in a component on a sleeping figure, wakes the figure so that the
 * component starts with complete data, then poses the bones that are watched and compares the
 * bones that are moved. Most of them let the world pass a frame for this, while the eyes are
 * applied by a direct call. Two tests wake components with unusable data and expect them to switch
 * themselves off.
 */
#include <gtest/gtest.h>

#include "engine/objects/World.h"
#include "stage/model/CharaModel.h"
#include "stage/rig/CharaConstraintHuman.h"
#include "stage/rig/CharaConstraintLift.h"
#include "stage/rig/CharaConstraintLongSkirt.h"
#include "stage/rig/CharaModelTurnEyes.h"

namespace {

using engine::Quaternion;
using engine::SceneObject;
using engine::Vector3;
using TransformType = CharaModel::TransformType;

void ExpectNear(const Vector3& value, const Vector3& expected, const char* what) {
  EXPECT_LT(distance(value, expected), 0.0001f) << what << ": " << value.x << ", " << value.y << ", " << value.z;
}

class BodyConstraintTest : public testing::Test {
 protected:
  // The figure sleeps while a test adds components and fills their fields; waking it earlier would
  // start them with empty data.
  BodyConstraintTest() { figure.SetActive(false); }

  engine::World world;
  SceneObject& figure = SceneObject::Create("figure");
};

TEST_F(BodyConstraintTest, JointsStayFullWhereTheyBend) {
  auto& human = figure.Add<CharaConstraintHuman>();
  for (int i = 0; i < 6; i++) {
    human.targets.push_back(&SceneObject::Create("corrective", &figure));
    human.references.push_back(&SceneObject::Create("limb", &figure));
    human.targets[i]->SetLocalPosition({1, 1, 1});
  }
  SceneObject &elbow = *human.targets[0], &forearm = *human.references[0];
  SceneObject &buttock = *human.targets[5], &thigh = *human.references[5];
  // This angle is there before the figure wakes and becomes the rest of the elbow: bends are
  // counted from 10 degrees, not from 0.
  forearm.SetLocalEulerAngles({0, 0, 10});
  human.elbow = {.move = {0, 0.2f, 0}, .rotate = {30, 0, 0}, .scale = {2, 1, 1}};
  human.buttockForward.move = {0, 0, 1};
  human.buttockBack.move = {0, 0, -1};
  human.buttockSide.move = {1, 0, 0};
  figure.SetActive(true);

  // The bend is the angle beyond the rest in units of 90 degrees and doesn't go below zero: (55 -
  // 10) / 90 = 0.5, (145 - 10) / 90 = 1.5, while -20 gives 0.
  const struct {
    float angle, bend;
  } elbows[] = {{10, 0}, {55, 0.5f}, {-20, 0}, {145, 1.5f}};
  for (const auto& [angle, bend] : elbows) {
    forearm.SetLocalRotation(engine::FromEuler({0, 0, angle}));
    world.Frame();
    ExpectNear(elbow.LocalPosition(), {1, 1 + 0.2f * bend, 1}, "elbow");
    // The size stops growing at a bend of 1, whereas place and rotation go on: at 1.5 the x scale
    // is 2, but the move is 0.3 and the turn 45 degrees.
    ExpectNear(elbow.LocalScale(), {1 + std::min(bend, 1.0f), 1, 1}, "its size");
    EXPECT_NEAR(elbow.LocalEulerAngles().x, 30 * bend, 0.01f);
  }
  // The side move takes its share first and the rest goes to the move along z. Half sideways, the
  // side gets 0.6, which leaves 0.4, and with the thigh still hanging by 0.8 that makes 0.32 along
  // z.
  const struct {
    const char* name;
    Vector3 points, moved; // where the thigh points that hangs along its -x
  } thighs[] = {
      {"hanging", {-1, 0, 0}, {0, 0, 1}},
      {"forward past the horizontal", {0.6f, 0, 0.8f}, {0, 0, -1.8f}},
      {"sideways", {0, -1, 0}, {1, 0, 0}},
      {"half sideways", {-0.8f, -0.6f, 0}, {0.6f, 0, 0.8f * 0.4f}},
  };
  for (const auto& c : thighs) {
    thigh.SetLocalRotation(engine::FromToRotation(-engine::Right, c.points));
    world.Frame();
    ExpectNear(buttock.LocalPosition() - Vector3(1), c.moved, c.name);
  }
}

TEST_F(BodyConstraintTest, AJointWithoutItsBonesIsLeftOut) {
  auto& human = figure.Add<CharaConstraintHuman>();
  // Six empty targets and no references at all: the component has to notice this when it wakes,
  // before a frame could use them.
  human.targets.resize(6);
  figure.SetActive(true);
  EXPECT_FALSE(human.IsEnabled());
}

TEST_F(BodyConstraintTest, ShouldersGoUpWithTheArm) {
  auto& lift = figure.Add<CharaConstraintLift>();
  SceneObject& trunk = SceneObject::Create("trunk");
  SceneObject& shoulder = SceneObject::Create("shoulder");
  lift.trunk = &trunk;
  // The second side is missing here, and the first one has to work without it.
  lift.targets = {&shoulder, nullptr};
  figure.SetActive(true);
  // The share is (90 - angle) / 47 with an upper limit of 1: 66.5 gives 23.5 / 47 = 0.5, 137 gives
  // -1, and 20 stays at 1 instead of about 1.5.
  const std::pair<float, float> cases[] = {{43, 1}, {20, 1}, {90, 0}, {66.5f, 0.5f}, {137, -1}};
  for (const auto& [angle, share] : cases) {
    // The trunk isn't a child of the figure, so turning the figure changes the angle between the
    // two.
    figure.SetLocalRotation(engine::AngleAxis(180 - angle, engine::Up));
    world.Frame();
    EXPECT_NEAR(shoulder.LocalPosition().x, 0.07f * share, 0.0001f) << angle;
  }
}

// A square ring of four bones, a metre from the middle, and a knee in it.
TEST_F(BodyConstraintTest, ASkirtGivesWayToTheKnee) {
  auto& skirt = figure.Add<CharaConstraintLongSkirt>();
  skirt.data.center = &figure;
  for (const Vector3& corner : {Vector3(-1, 0, -1), Vector3(1, 0, -1), Vector3(1, 0, 1), Vector3(-1, 0, 1)}) {
    SceneObject& bone = SceneObject::Create("skirt", &figure);
    bone.SetLocalPosition(corner);
    // The order in which the bones are added makes the ring: corners 2 and 3 are neighbours and
    // share the edge at z = 1. Each bone has one effect, which listens to its own index and turns
    // about x.
    const int32_t index = int32_t(skirt.data.bones.size());
    skirt.data.bones.push_back({.target = &bone, .effects = {{.boneIndex = index, .angleFactor = {1, 0, 0}}}});
  }
  SceneObject& knee = SceneObject::Create("knee", &figure);
  skirt.data.points.push_back({.basePos = {0.5f, 0}, .target = &knee});
  figure.SetActive(true);
  // Reads how far a bone was turned and then puts it back. Without the reset, the turns of several
  // frames would add up in the bone and the next reading would be too large.
  const auto turn = [&](int bone) {
    SceneObject& object = *skirt.data.bones[bone].target;
    const float angle = engine::AngleBetween(object.LocalRotation(), Quaternion());
    object.SetLocalRotation(Quaternion()); // as the motion does in each frame
    return angle;
  };

  knee.SetLocalPosition({0.5f, 0, 1.2f});
  // The knee is already outside the ring, yet the first 15 frames must leave the bone alone; the
  // sixteenth is the first one that turns it.
  for (int i = 0; i < 15; i++) world.Frame();
  EXPECT_EQ(turn(2), 0);
  world.Frame(); // 20 cm beyond the edge from bone 2 to bone 3, nearer to 2
  // The 20 degrees are split by nearness along the edge, which is 2 m long. The knee is 0.5 m from
  // bone 2 and 1.5 m from bone 3, so they get 0.75 and 0.25 of it: 15 and 5.
  EXPECT_NEAR(turn(2), 15, 0.01f);
  EXPECT_NEAR(turn(3), 5, 0.01f);
  EXPECT_EQ(turn(0), 0);

  // Back inside the ring, the skirt doesn't snap back. Each frame keeps three quarters of the last
  // turn: 15, 11.25, 8.4375.
  knee.SetLocalPosition({0, 0, 0.5f});
  for (float left : {11.25f, 8.4375f}) {
    world.Frame();
    EXPECT_NEAR(turn(2), left, 0.01f);
  }
  for (int i = 0; i < 10; i++) world.Frame();
  // Throws away what the ten frames have added up, so that the last reading covers one frame.
  // Plain shrinking would still leave about 0.36 degrees there, so zero means that a small
  // remainder is dropped.
  turn(2);
  world.Frame();
  EXPECT_EQ(turn(2), 0);
}

TEST_F(BodyConstraintTest, ASkirtWithoutSuchAxesIsLeftOut) {
  auto& skirt = figure.Add<CharaConstraintLongSkirt>();
  skirt.data.center = &figure;
  // An axis index of 3 is refused when the component wakes, and it disables itself.
  skirt.data.centerAxisIdx = {0, 3};
  figure.SetActive(true);
  EXPECT_FALSE(skirt.IsEnabled());
}

TEST_F(BodyConstraintTest, EyesTurnToTheirTarget) {
  auto& model = figure.Add<CharaModel>();
  auto& eyes = figure.Add<CharaModelTurnEyes>();
  SceneObject& head = SceneObject::Create("head", &figure);
  head.SetLocalPosition({0, 1.5f, 0});
  SceneObject& left = SceneObject::Create("left eye", &head);
  SceneObject& right = SceneObject::Create("right eye", &head);
  left.SetLocalPosition({-0.03f, 0, 0});
  right.SetLocalPosition({0.03f, 0, 0});
  for (SceneObject* eye : {&left, &right}) eye->SetLocalEulerAngles({0, 90, 0}); // their z points to the right
  // The places in this list tell the model which bone is which, so head, left and right have to
  // stay in this order.
  model.transforms = {&head, &left, &right};
  figure.SetActive(true);
  ASSERT_TRUE(eyes.IsEnabled());

  // Moves and turns are added to the resting pose and grow in proportion to the weight: 0.5 halves
  // 7 mm and 7 degrees to 3.5. As the eyes rest with a yaw of 90 degrees, looking up shows as a
  // turn about their z and looking aside as one about their x.
  const struct {
    const char* name;
    Vector3 direction;
    float weight;
    Vector3 leftMove, rightMove, leftTurn, rightTurn;
  } cases[] = {
      {"ahead", {0, 0, 1}, 1, {}, {}, {}, {}},
      {"up", {0, 1, 0}, 1, {-0.007f, 0, 0}, {-0.007f, 0, 0}, {0, 0, -7}, {0, 0, -7}},
      {"half up", {0, 1, 0}, 0.5f, {-0.0035f, 0, 0}, {-0.0035f, 0, 0}, {0, 0, -3.5f}, {0, 0, -3.5f}},
      {"left", {-1, 0, 0}, 1, {0, -0.001f, 0.004f}, {0, -0.001f, 0.004f}, {-5, 0, 0}, {-5, 0, 0}},
      {"right", {1, 0, 0}, 1, {0, -0.001f, -0.004f}, {0, -0.001f, -0.004f}, {5, 0, 0}, {5, 0, 0}},
  };
  for (const auto& c : cases) {
    eyes.weight = c.weight;
    eyes.targetPos = head.Position() + c.direction * 5.0f;
    eyes.Apply(CharaModelTurnEyes::s_settings);
    ExpectNear(left.LocalPosition(), Vector3(-0.03f, 0, 0) + c.leftMove, c.name);
    ExpectNear(right.LocalPosition(), Vector3(0.03f, 0, 0) + c.rightMove, c.name);
    ExpectNear(left.LocalEulerAngles(), Vector3(0, 90, 0) + c.leftTurn, c.name);
    ExpectNear(right.LocalEulerAngles(), Vector3(0, 90, 0) + c.rightTurn, c.name);
  }
  eyes.SetDefault();
  EXPECT_EQ(left.LocalPosition(), Vector3(-0.03f, 0, 0));

  // Down and to the right, the eyes change their parts.
  eyes.targetPos = head.Position() + Vector3(3, -4, 0);
  eyes.Apply(CharaModelTurnEyes::s_settings);
  // The direction is (0.6, -0.8, 0), so the downward move has a share of 0.8: 4.8 mm along x for
  // both eyes. The left eye still makes the full 4 mm to the side, while the right one makes 0.6
  // of it, 2.4 mm, and its y blends two values: 0.2 * 1 + 0.8 * 1.5 = 1.4 mm.
  ExpectNear(left.LocalPosition() - Vector3(-0.03f, 0, 0), {0.8f * 0.006f, -0.001f, -0.004f}, "left eye");
  ExpectNear(right.LocalPosition() - Vector3(0.03f, 0, 0), {0.8f * 0.006f, -0.2f * 0.001f - 0.8f * 0.0015f, -0.0024f},
             "right eye");
}

} // namespace
