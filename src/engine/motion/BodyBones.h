#pragma once

#include "engine/objects/SceneObject.h"

namespace engine {

enum class Hand : uint8_t { Left, Right };

struct ArmBones {
  Ref<SceneObject> arm;
  Ref<SceneObject> forearm;
  Ref<SceneObject> hand;
  DESCRIBE(ArmBones, arm, forearm, hand)
};

// The bones of a figure by what they are for. Those of others are all null.
struct BodyBones {
  Ref<SceneObject> spine;
  Ref<SceneObject> head;
  Ref<SceneObject> leftEye;
  Ref<SceneObject> rightEye;
  ArmBones leftArm;
  ArmBones rightArm;
  DESCRIBE(BodyBones, spine, head, leftEye, rightEye, leftArm, rightArm)
};

// Where a hand is wanted, in the world.
struct HandGoal {
  Vector3 position;
  float positionWeight = 0;
  Quaternion rotation;
  float rotationWeight = 0;
};

// What a figure looks at, in the world. Of the whole turn towards it, body, head and eyes make their shares.
struct LookGoal {
  Vector3 position;
  float weight = 0;
  float body = 0;
  float head = 1;
  float eyes = 0;
  float clamp = 0.5f; // 0: it may turn all the way round, 0.5: half of that, 1: not at all
};

// Turns arm and forearm so that the hand comes as near to its goal as they reach; the elbow stays on its side.
void Reach(const ArmBones& arm, const HandGoal& goal);
// Turns body, head and eyes away from the figure's forward direction.
void LookAt(const BodyBones& body, const SceneObject& figure, const LookGoal& goal);

} // namespace engine
