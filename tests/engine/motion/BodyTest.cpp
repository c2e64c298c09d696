/*
 * Checks how an Animator moves its figure by the clip's own motion and bends an arm, the head and
 * the eyes towards goals. The first test works on OwnMotion alone. The others share a fixture: Use
 * puts one clip into a machine with one state and runs a frame without time, then each Pass moves
 * the clock and runs one frame. Handler components on the figure take the motion over or write the
 * goals during that frame.
 */
#include <gtest/gtest.h>

#include "engine/device/ManualClock.h"
#include "engine/math/Scalars.h"
#include "engine/motion/Animator.h"
#include "engine/motion/OwnMotion.h"
#include "engine/objects/World.h"

namespace engine {
namespace {

// Walks one metre ahead and turns by 90 degrees to the right in each second.
AnimationClip Walking(bool loops) {
  AnimationClip clip;
  clip.loops = loops;
  clip.times = {0, 1};
  // The track starts at z = 5 and ends at z = 6, so a way of one metre comes out only if the start
  // is taken off.
  clip.places = {{"", {{0, 0, 5}, {0, 0, 6}}, {Quaternion(), AngleAxis(90, Up)}, {}}};
  return clip;
}

void ExpectNear(const Vector3& found, const Vector3& wanted, float tolerance = 1e-4f) {
  EXPECT_LT(length(found - wanted), tolerance) << found.x << ' ' << found.y << ' ' << found.z;
}

TEST(OwnMotion, GoesOnFromRunToRun) {
  AnimationClip clip = Walking(true);
  OwnMotion oneRun = OwnMotion::Between(clip, 0, 1);
  // The turn of one run bends the way of the next: the first leads to (0, 0, 1), the second from
  // there to the right, to (1, 0, 1).
  ExpectNear(oneRun.way, {0, 0, 1});
  // Four runs lead round a square, however they are cut.
  ExpectNear(OwnMotion::Between(clip, 0, 2).way, {1, 0, 1});
  ExpectNear(OwnMotion::Between(clip, 3, 7).way, {0, 0, 0});
  // The second piece passes the clip's end twice, at 1 and 2 seconds. Then has to turn its way by
  // what the first piece turned already.
  OwnMotion cut = OwnMotion::Between(clip, 0, 0.7f).Then(OwnMotion::Between(clip, 0.7f, 2.2f));
  OwnMotion whole = OwnMotion::Between(clip, 0, 2.2f);
  ExpectNear(cut.way, whole.way);
  EXPECT_NEAR(AngleBetween(cut.turn, whole.turn), 0, 0.01f);
  clip.loops = false;
  ExpectNear(OwnMotion::Between(clip, 0, 9).way, {0, 0, 1});
}

class Mover : public Component, public IRootMotionHandler {
 public:
  void OnRootMotion(Animator& animator) override { way += animator.DeltaPosition(); }
  Vector3 way;
  COMPONENT(Mover, Component)
};

class Grasp : public Component, public IIkHandler {
 public:
  void OnIKPass(Animator& animator) override {
    animator.GoalOf(Hand::Left) = hand;
    animator.Look() = look;
  }
  HandGoal hand;
  LookGoal look;
  COMPONENT(Grasp, Component)
};

class Body : public testing::Test {
 protected:
  SceneObject& Bone(const char* name, SceneObject& parent, const Vector3& position) {
    SceneObject& bone = SceneObject::Create(name, &parent);
    bone.SetPosition(position);
    return bone;
  }
  // The state keeps a pointer to the clip, so the clip has to outlive every later frame of the
  // test.
  void Use(AnimationClip& clip) {
    AnimatorState state;
    state.name = "idle";
    state.clip = &clip;
    machine.layers = {{"Base Layer", 1, {state}}};
    animator.SetController(&machine);
    world.Frame();
  }
  void Pass(double seconds) {
    clock.Pass(seconds);
    world.Frame();
  }

  ManualClock clock;
  World world;
  StateMachine machine;
  SceneObject& figure = SceneObject::Create("figure");
  Animator& animator = figure.Add<Animator>();
};

TEST_F(Body, MovesByItselfOrHandsItsWayOn) {
  AnimationClip clip = Walking(true);
  figure.SetRotation(AngleAxis(-90, Up));
  figure.SetPosition({1, 0, 0});
  Use(clip);
  Pass(0.25);
  EXPECT_EQ(figure.Position(), Vector3(1, 0, 0));
  // The first quarter of a second isn't caught up on. From here the clip goes from 0.25 to 0.5
  // seconds and turns by 22.5 degrees, so -90 becomes -67.5.
  animator.appliesRootMotion = true;
  Pass(0.25);
  EXPECT_LT(figure.Position().x, 0.8f);
  EXPECT_NEAR(AngleBetween(figure.Rotation(), AngleAxis(-67.5f, Up)), 0, 1);

  Vector3 before = figure.Position();
  // With a handler on the same object the figure stays exactly in place, and the step of 0.25
  // metres arrives in way.
  auto& mover = figure.Add<Mover>();
  Pass(0.25);
  EXPECT_EQ(figure.Position(), before);
  EXPECT_NEAR(length(mover.way), 0.25f, 1e-4f);
}

TEST_F(Body, HandsReachTheirGoalsAndTheElbowStaysOnItsSide) {
  SceneObject& arm = Bone("arm", figure, {-0.2f, 1.4f, 0});
  SceneObject& forearm = Bone("forearm", arm, {-0.5f, 1.4f, -0.05f});
  SceneObject& hand = Bone("hand", forearm, {-0.8f, 1.4f, 0});
  arm.SetRotation(FromEuler({10, 20, 30})); // bones' own axes don't matter
  animator.body.leftArm = {&arm, &forearm, &hand};
  auto& grasp = figure.Add<Grasp>();
  AnimationClip still;
  still.places = {{"arm", {}, {arm.LocalRotation()}, {}}, {"arm/forearm", {}, {forearm.LocalRotation()}, {}}};
  Use(still);
  // Turning the arm has swung forearm and hand along, so the resting place is measured here.
  Vector3 before = hand.Position();
  for (const Vector3& goal : {Vector3(-0.3f, 1.2f, 0.4f), Vector3(-0.4f, 1.7f, 0.1f), Vector3(0.2f, 1.3f, 0.2f)}) {
    grasp.hand = {goal, 1, AngleAxis(33, Up), 1};
    Pass(0.02);
    ExpectNear(hand.Position(), goal, 1e-3f);
    EXPECT_NEAR(AngleBetween(hand.Rotation(), AngleAxis(33, Up)), 0, 0.05f);
    EXPECT_NEAR(length(forearm.Position() - arm.Position()), length(Vector3(0.3f, 0, 0.05f)), 1e-4f);
  }
  grasp.hand = {{-9, 1.4f, 0}, 1, {}, 0}; // out of reach: straight towards it
  Pass(0.02);
  EXPECT_NEAR(AngleBetween(hand.Position() - arm.Position(), Vector3(-1, 0, 0)), 0, 0.5f);
  grasp.hand.positionWeight = 0;
  Pass(0.02);
  ExpectNear(hand.Position(), before);
}

TEST_F(Body, LooksAtItsGoalAsFarAsTheClampAllows) {
  SceneObject& head = Bone("head", figure, {0, 1.5f, 0});
  head.SetRotation(FromEuler({0, 0, 90}));
  figure.SetRotation(AngleAxis(180, Up));
  animator.body.head = &head;
  Quaternion rest = head.LocalRotation();
  auto& grasp = figure.Add<Grasp>();
  AnimationClip still;
  still.places = {{"head", {}, {rest}, {}}};
  Use(still);
  // How far the head looks to the figure's right.
  auto turnFor = [&](LookGoal look) {
    grasp.look = look;
    Pass(0.02);
    // The turn of the head since rest, seen from the figure. Taking rest off removes the bone's
    // own tilted axes.
    Vector3 forward = conjugate(figure.Rotation()) * head.Rotation() * conjugate(rest) * Forward;
    EXPECT_NEAR(forward.y, 0, 1e-4f);
    return std::atan2(forward.x, forward.z) * RadiansToDegrees;
  };
  Vector3 right{-5, 1.5f, 0}; // the figure looks back
  EXPECT_NEAR(turnFor({right, 1, 0, 1, 0, 0}), 90, 0.1f);
  EXPECT_NEAR(turnFor({right, 0.5f, 0, 1, 0, 0}), 45, 0.1f);
  // The goal is 90 degrees away. A clamp of 0.75 stops at 45 and one of 1 allows no turn, which
  // fits a limit of (1 - clamp) * 180 degrees.
  EXPECT_NEAR(turnFor({right, 1, 0, 1, 0, 0.75f}), 45, 0.1f);
  EXPECT_NEAR(turnFor({right, 1, 0, 1, 0, 1}), 0, 0.1f);
  EXPECT_NEAR(turnFor({right, 0, 0, 1, 0, 0}), 0, 0.1f);
}

TEST_F(Body, EyesThatNoClipMovesStayWhereTheyLook) {
  animator.body.head = &Bone("head", figure, {0, 1.5f, 0});
  SceneObject& eye = Bone("eye", *animator.body.head, {0, 1.5f, 0.1f});
  animator.body.leftEye = &eye;
  auto& grasp = figure.Add<Grasp>();
  grasp.look = {{5, 1.5f, 0}, 1, 0, 0, 0.2f, 0};
  // The clip has no track for the eye, so it doesn't reset it between frames. Five passes have to
  // give the same 18 degrees, 0.2 of the 90 to the goal, and not add up.
  AnimationClip still;
  Use(still);
  for (int i = 0; i < 5; i++) Pass(0.02);
  EXPECT_NEAR(AngleBetween(eye.Forward(), Forward), 18, 0.1f);
  grasp.look.weight = 0;
  Pass(0.02);
  EXPECT_NEAR(AngleBetween(eye.Forward(), Forward), 0, 0.1f);
}

} // namespace
} // namespace engine
