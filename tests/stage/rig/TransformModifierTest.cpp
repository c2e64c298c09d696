/*
 * Checks small components that change the placement of their object after the motion: billboards,
 * a shift towards the camera, constraints, a rotation taken from the grandparent, and a list of
 * poses. The fixture has a camera and an object below a parent, and puts its own camera in place
 * of the one that camera based components look for. Tests place things, let the world pass a frame
 * and compare. Many also check that an object gets its old placement back when a component is
 * disabled or loses what it depends on.
 */
#include <gtest/gtest.h>

#include "engine/objects/FramePlace.h"
#include "engine/objects/World.h"
#include "stage/rig/TransformBillboard.h"
#include "stage/rig/TransformConstraint.h"
#include "stage/rig/TransformFrameAnim.h"
#include "stage/rig/TransformGrandParentRotation.h"
#include "stage/rig/TransformZShift.h"

namespace Kavik {
namespace {

using engine::AngleAxis;
using engine::Normalized;
using engine::SceneObject;
using engine::Up;
using engine::Vector3;

void ExpectNear(const Vector3& value, const Vector3& expected) {
  EXPECT_LT(distance(value, expected), 0.005f) << value.x << ", " << value.y << ", " << value.z;
}

// Takes the camera elsewhere when the stage camera would.
class Cut : public engine::Component {
 public:
  void OnLateFrame() override { Object().SetPosition({50, 0, 0}); }
  COMPONENT(Cut, Component)
};
// Gives Cut its turn among the cameras of a frame. The order of the two components would otherwise
// decide whether the billboard sees the camera before or after the move.
const engine::PlacedInFrame<Cut> cutPlace(engine::FramePlace::Cameras);

class TransformModifierTest : public testing::Test {
 protected:
  TransformModifierTest() {
    camera.SetEnabled(false); // nothing is drawn here
    // This hook is static and the function uses the fixture's camera, so each fixture sets it anew
    // and it is of no use after the fixture is gone.
    TransformCameraBasedModifierBase::GetTargetCamera = {&camera, [this](auto&) { return &camera; }};
    camera.Object().SetPosition({0, 0, -10});
    above.SetPosition({10, 0, -10});
    // With the parent at (10, 0, -10), the object starts at (10, 0, 0) in the world.
    object.SetLocalPosition({0, 0, 10});
  }

  engine::World world;
  engine::Camera& camera = SceneObject::Create("camera").Add<engine::Camera>();
  SceneObject& above = SceneObject::Create("above");
  SceneObject& object = SceneObject::Create("object", &above);
};

TEST_F(TransformModifierTest, BillboardsFaceTheCameraTheUpperOneFirst) {
  // The parent sleeps while both are added, so they start together and the order of creation alone
  // would favour the lower one.
  above.SetActive(false);
  auto& lower = object.Add<TransformBillboard>(); // first in the order of creation
  auto& upper = above.Add<TransformBillboard>();
  upper.lookAtTarget = lower.lookAtTarget = BillboardLookAtTarget::Camera;
  above.SetActive(true);
  world.Frame();
  ExpectNear(above.Forward(), -engine::Right);
  // The parent turns to -x and carries the object 10 m along from x = 10 to 0, exactly to the
  // camera. A lower billboard that went first would have turned from its old place.
  ExpectNear(object.Position(), {0, 0, -10}); // at the camera: it has no direction to turn to
  camera.Object().SetPosition({0, 0, -20});
  world.Frame();
  ExpectNear(object.Forward(), Normalized(camera.Object().Position() - object.Position()));

  upper.SetEnabled(false);
  // Disabling gives the rotation back at once, which also brings the object back to (10, 0, 0).
  EXPECT_EQ(above.LocalRotation(), engine::Quaternion());
  camera.Object().SetPosition({50, 0, 0});
  world.Frame(); // the lower one goes on by itself
  ExpectNear(object.Forward(), engine::Right);
}

TEST_F(TransformModifierTest, BillboardsFollowACutInTheSameFrame) {
  object.Add<TransformBillboard>().lookAtTarget = BillboardLookAtTarget::Camera;
  camera.Object().Add<Cut>();
  world.Frame();
  ExpectNear(object.Forward(), engine::Right);
}

TEST_F(TransformModifierTest, AnUprightBillboardStaysAsItIsBelowTheCamera) {
  auto& billboard = object.Add<TransformBillboard>();
  billboard.lookAtTarget = BillboardLookAtTarget::Camera;
  billboard.type = BillboardType::AxisY;
  // The upright kind ignores the height: of (3, 5, 0) only the x part remains, and the object
  // faces right.
  camera.Object().SetPosition(object.Position() + Vector3(3, 5, 0));
  world.Frame();
  ExpectNear(object.Forward(), engine::Right);
  // Straight above, nothing remains without the height, so there is no direction and the last
  // rotation is kept.
  camera.Object().SetPosition(object.Position() + Up * 5.0f);
  world.Frame();
  ExpectNear(object.Forward(), engine::Right);
}

TEST_F(TransformModifierTest, ShiftsTowardsTheCamera) {
  above.SetLocalRotation(AngleAxis(90, Up));
  const Vector3 place = object.Position();
  auto& shift = object.Add<TransformZShift>();
  // Several frames show that the shift starts from the original place each time and doesn't add
  // up.
  for (int i = 0; i < 3; i++) world.Frame();
  const Vector3 toCamera = Normalized(camera.Object().Position() - place);
  // The direction is taken into the object's own axes and then applied through the parent's
  // rotation. As the object has no rotation of its own here, this is simply 0.25 towards the
  // camera: from (20, 0, -10) to (19.75, 0, -10).
  ExpectNear(object.Position(), place + above.Rotation() * (conjugate(object.Rotation()) * toCamera) * 0.25f);
  shift.SetTargetCamera(nullptr);
  // Taking the camera away undoes the shift without waiting for a frame.
  ExpectNear(object.Position(), place);
  world.Frame();
  shift.SetEnabled(false);
  ExpectNear(object.Position(), place);
}

TEST_F(TransformModifierTest, HoldsWhatItIsTold) {
  auto& constraint = object.Add<TransformConstraint>();
  constraint.position.enableY = constraint.rotation.enableX = constraint.scale.enableZ = true;
  constraint.scale.z = 3;
  above.SetPosition({1, 2, 3});
  above.SetLocalScale({2, 2, 2});
  world.Frame();
  // The parent would put the object at (1, 2, 23); only y is held, at its default of 0.
  ExpectNear(object.Position(), {1, 0, 23});
  // The scale is meant for the world: 3 below a parent of scale 2 needs a local 1.5, while x and y
  // keep their local 1.
  ExpectNear(object.LocalScale(), {1, 1, 1.5f});

  SceneObject& trace = SceneObject::Create("trace");
  trace.SetPosition({0, 7, 0});
  trace.SetRotation(AngleAxis(30, engine::Right));
  // With an object to trace, the held axes follow its height and tilt instead of the fixed
  // numbers.
  constraint.traceTransform = &trace;
  world.Frame();
  EXPECT_NEAR(object.Position().y, 7, 0.001f);
  ExpectNear(object.Up(), AngleAxis(30, engine::Right) * Up);

  constraint.SetEnabled(false);
  ExpectNear(object.LocalPosition(), {0, 0, 10});
  EXPECT_EQ(object.LocalScale(), Vector3(1));
}

TEST_F(TransformModifierTest, TurnsWithTheGrandParent) {
  SceneObject& top = SceneObject::Create("top");
  above.SetParent(&top);
  auto& modifier = object.Add<TransformGrandParentRotation>();
  world.Frame();
  EXPECT_EQ(modifier.grandParent(), &top);
  above.SetLocalRotation(AngleAxis(90, Up));
  world.Frame();
  // The parent's quarter turn would swing the object to its right side. Rotation and offset follow
  // the grandparent, which hasn't turned, so both still point forward.
  ExpectNear(object.Forward(), engine::Forward);
  ExpectNear(object.Position(), above.Position() + Vector3(0, 0, 10));
  object.SetParent(&top, engine::KeepPlacement::Local);
  // To stand still against the turned parent, the local position had been changed; a new parent
  // has to find the original one, even when local values are kept.
  ExpectNear(object.LocalPosition(), {0, 0, 10});
}

TEST_F(TransformModifierTest, PosesFollowOneAnother) {
  object.SetActive(false);
  auto& anim = object.Add<TransformFrameAnim>();
  anim.positionAnimDatas = {{0, 0, 0}, {1, 0, 0}, {2, 0, 0}};
  anim.rotationAnimDatas = {{0, 90, 0}};
  object.SetActive(true);
  // The first pose is there on waking, before a frame has passed, and after the third the list
  // starts over. The single rotation holds all the while.
  for (float x : {0, 1, 2, 0, 1}) {
    EXPECT_EQ(object.LocalPosition().x, x);
    world.Frame();
  }
  EXPECT_EQ(object.LocalEulerAngles(), Vector3(0, 90, 0));
}

} // namespace
} // namespace Kavik
