/*
 * Turns bones after a figure has been posed: Reach bends an arm towards a goal, and LookAt spreads
 * a turn over spine, head and eyes. Both start from how the bones stand now and set world
 * rotations, so parents are turned before what hangs on them. Missing bones and weights of 0 leave
 * things as they are.
 */
#include "engine/motion/BodyBones.h"

#include <algorithm>
#include <cmath>

#include "engine/math/Scalars.h"

namespace engine {
namespace {

// In degrees, between the sides a and b of a triangle.
float Corner(float a, float b, float opposite) {
  // The law of cosines: sides 3 and 4 with 5 opposite give 0, which is 90 degrees. Rounding can
  // push the value just past 1, where acos has no result, hence the clamp.
  float cosine = (a * a + b * b - opposite * opposite) / (2 * a * b);
  return std::acos(std::clamp(cosine, -1.0f, 1.0f)) * RadiansToDegrees;
}

void Turn(const Ref<SceneObject>& bone, const Quaternion& turn, float share) {
  if (SceneObject* object = bone.Get(); object && share > 0) {
    object->SetRotation(Slerp(Quaternion(), turn, share) * object->Rotation());
  }
}

} // namespace

void Reach(const ArmBones& bones, const HandGoal& goal) {
  SceneObject *arm = bones.arm.Get(), *forearm = bones.forearm.Get(), *hand = bones.hand.Get();
  if (!arm || !forearm || !hand) return;
  Vector3 shoulder = arm->Position(), elbow = forearm->Position(), wrist = hand->Position();
  float upper = length(elbow - shoulder), lower = length(wrist - elbow);
  if (goal.positionWeight > 0 && upper > 1e-5f && lower > 1e-5f) {
    Vector3 target = Lerp(wrist, goal.position, goal.positionWeight);
    // Keeps the triangle possible: with bones of 0.3 and 0.25 the distance stays between 0.0501
    // and 0.5499, so a goal too far away only stretches the arm.
    float reach = std::clamp(length(target - shoulder), std::abs(upper - lower) + 1e-4f, upper + lower - 1e-4f);
    // The axis of the plane the arm lies in now; bending about it keeps the elbow on its side.
    Vector3 across = cross(wrist - shoulder, elbow - shoulder);
    if (length(across) < 1e-6f) across = arm->Rotation() * Right; // a straight arm bends somewhere
    float atShoulder = Corner(upper, reach, lower) - AngleBetween(wrist - shoulder, elbow - shoulder);
    float atElbow = Corner(upper, lower, reach) - AngleBetween(shoulder - elbow, wrist - elbow);
    Quaternion raise = AngleAxis(atShoulder, across), bend = AngleAxis(atElbow, across);
    Quaternion swing = FromToRotation(wrist - shoulder, target - shoulder);
    // Worked out before the arm is turned, since that would carry the forearm along and change the
    // rotation read here.
    Quaternion forearmRotation = swing * raise * bend * forearm->Rotation();
    arm->SetRotation(swing * raise * arm->Rotation());
    forearm->SetRotation(forearmRotation);
  }
  if (goal.rotationWeight > 0) hand->SetRotation(Slerp(hand->Rotation(), goal.rotation, goal.rotationWeight));
}

void LookAt(const BodyBones& body, const SceneObject& figure, const LookGoal& goal) {
  const SceneObject* head = body.head.Get();
  if (!head || !(goal.weight > 0)) return;
  Vector3 direction = goal.position - head->Position();
  if (length(direction) < 1e-4f) return;
  Quaternion turn = LookRotation(direction, figure.Up()) * conjugate(LookRotation(figure.Forward(), figure.Up()));
  float angle = AngleBetween(figure.Forward(), direction), most = 180 * (1 - Clamp01(goal.clamp));
  // Past the limit, only part of the turn is made: a clamp of 0.5 allows 90 degrees, so a goal at
  // 120 gets 90 / 120 = 0.75 of it.
  float share = Clamp01(goal.weight) * (angle > most ? most / angle : 1);
  Turn(body.spine, turn, share * goal.body);
  Turn(body.head, turn, share * goal.head);
  Turn(body.leftEye, turn, share * goal.eyes);
  Turn(body.rightEye, turn, share * goal.eyes);
}

} // namespace engine
