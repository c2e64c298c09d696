/*
 * Swings a chain of nodes: each goes on with its last movement, is pushed by forces and drawn to
 * its rest direction, and is then held at a fixed length from the node before it. The first frame
 * takes the rest pose, on which all later steps build. A step runs from the root down, because a
 * node hangs on the position just found for its predecessor, and it writes the objects as it goes.
 * The list of chains and the bits that switch them off are shared by all instances.
 */
#include "stage/rig/SwingerRoot.h"

#include <algorithm>

#include "core/math/Math.h"
#include "core/utility/KavikUtility.h"
#include "engine/base/Statics.h"
#include "engine/device/Clock.h"
#include "engine/objects/FramePlace.h"
#include "stage/rig/SwingerWind.h"

namespace Kavik {

using engine::FromToRotation;
using engine::Matrix4;
using engine::Normalized;
using engine::Quaternion;
using engine::SceneObject;
using engine::Slerp;
using engine::Vector3;
using engine::Vector4;

namespace {

const engine::PlacedInFrame<SwingerRoot> swingerRootPlace(engine::FramePlace::HairAndClothes);

// The 0 leaves out the matrix's translation but not its scale. Setup goes into the root's space
// and UpdateNodes comes back, so the length is 1 again as long as the root's scale stays the same.
Vector3 Direction(const Matrix4& matrix, const Vector3& direction) {
  return Vector3(matrix * Vector4(direction, 0));
}

// Of about that length; a zero vector stays zero.
Vector3 Scaled(const Vector3& vector, float length) {
  return vector * (Math::RSqrt(dot(vector, vector)) * length);
}

} // namespace

// One node on its way.
struct SwingerRoot::Step {
  Vector3 origin;      // the node before it
  float length;        // to which it keeps
  Vector3 rest;        // where it would point at rest
  Quaternion restTurn; // how it would be turned
  Quaternion rootTurn; // the same of the root
  Vector3 pos;         // where it gets to
  Vector3 way = pos - origin;

  // Takes just the direction from the wanted position and keeps the length: from origin 0 with
  // length 2, a wish for (3, 0, 4) ends at about (1.2, 0, 1.6). So a push out of a shape may not
  // arrive in full.
  void MoveTo(const Vector3& position) {
    way = Scaled(position - origin, length);
    pos = origin + way;
  }
};

void SwingerRoot::SetAllDisable(bool disable, int id) {
  const bool wasDisabled = isAllDisable();
  Utility::SetBit(allDisableFlags_, id, disable);
  // Resets on the change from on to off alone. With reasons 0 and 3 the flags are 9; taking back 0
  // leaves 8, so the chains stay off.
  if (!wasDisabled && isAllDisable()) ResetAllNodes();
}

const engine::ClearedOnReset SwingerRoot::cleared_([] { allDisableFlags_ = 0; });

void SwingerRoot::ResetAllNodes() {
  for (SwingerRoot* root : list_) root->ResetNodes();
}

void SwingerRoot::ResetNodes() {
  // Before the first frame there is no rest pose to go back to.
  if (!isStarted_ || datas_.empty()) return;
  if (enableRootSwing_) Object().SetLocalRotation(initRootLocalRot_);
  for (Data& node : datas_) {
    SceneObject* object = node.transform.Get();
    if (!object) continue;
    object->SetLocalPosition(node.initLocalPos);
    object->SetLocalRotation(node.initLocalRot);
    // Read once the local pose is back; with both positions equal the node starts without speed.
    node.prev = node.pos = object->Position();
  }
}

void SwingerRoot::OnCreated() {
  list_.push_back(this);
  for (const auto& node : nodes) {
    if (node) datas_.push_back({.transform = node});
  }
  // A list with entries decides alone, even if they are all null.
  if (!nodes.empty()) return;
  for (SceneObject* node = &Object(); node->ChildCount() > 0;) {
    node = &node->Child(0);
    datas_.push_back({.transform = node});
  }
}

void SwingerRoot::OnFirstFrame() {
  isStarted_ = true;
  Setup();
  ResetNodes();
}

void SwingerRoot::Setup() {
  const SceneObject& root = Object();
  const Matrix4 toLocal = inverse(root.LocalToWorld());
  Vector3 previous = root.ToWorld(rootOffset);
  for (Data& node : datas_) {
    const SceneObject& object = *node.transform;
    node.initLocalPos = object.LocalPosition();
    node.initLocalRot = object.LocalRotation();
    node.rot = conjugate(root.Rotation()) * object.Rotation();
    node.prev = node.pos = object.Position();
    node.len = distance(node.pos, previous);
    node.dir = Direction(toLocal, Normalized(node.pos - previous));
    previous = node.pos;
  }
  // The object can turn with the first node only if that node is its direct child.
  enableRootSwing_ = rootSwing && !datas_.empty() && datas_[0].transform->Parent() == &root;
  initRootLocalRot_ = root.LocalRotation();
  scaledRadius_ = radius * root.LossyScale().z;
  // Chooses between two kinds of collision: with a plane on the nodes, UpdateNodes doesn't call
  // Collide, so planeCollider and radius don't count.
  enablePlaneCollider_ = Normalized(planeNormal) != Vector3(0) && !colliders.empty();
}

void SwingerRoot::OnPhysicsStep() {
  if (fixedUpdate && !isAllDisable()) UpdateSwinger(engine::Clock::Current().FixedStep());
}

void SwingerRoot::OnLateFrame() {
  if (!fixedUpdate && !isAllDisable()) {
    // A frame of 0.5 s moves the chain by 1/15 s at the default limit, so a hitch doesn't fling it
    // away.
    UpdateSwinger(std::min(engine::Clock::Current().FrameTime(), deltaTimeLimit));
  }
}

void SwingerRoot::OnObjectDisabled() {
  if (resetOnDisable) ResetNodes();
}

void SwingerRoot::OnTeardown() {
  std::erase(list_, this);
}

void SwingerRoot::UpdateSwinger(float dt) {
  // The steps below use the objects without a check, so nodes that have lost theirs go first.
  std::erase_if(datas_, [](const Data& node) { return !node.transform; });
  if (blendRate <= 0) return UpdateNodes(dt);
  if (blendRate >= 1) {
    // The positions still follow the motion, so the chain takes over its speed when the rate falls
    // below 1.
    for (Data& node : datas_) node.prev = std::exchange(node.pos, node.transform->Position());
    return;
  }
  SceneObject& root = Object();
  const Vector3 rootPos = root.LocalPosition();
  const Quaternion rootRot = root.LocalRotation();
  for (Data& node : datas_) {
    // The pose of the motion has to be read here, since UpdateNodes writes over it.
    node.baseLocalPos = node.transform->LocalPosition();
    node.baseLocalRot = node.transform->LocalRotation();
  }
  UpdateNodes(dt);
  const auto blend = [this](SceneObject& object, const Vector3& pos, const Quaternion& rot) {
    object.SetLocalPosition(Slerp(object.LocalPosition(), pos, blendRate));
    object.SetLocalRotation(Slerp(object.LocalRotation(), rot, blendRate));
  };
  if (enableRootSwing_) blend(root, rootPos, rootRot);
  for (Data& node : datas_) blend(*node.transform, node.baseLocalPos, node.baseLocalRot);
}

void SwingerRoot::UpdateNodes(float dt) {
  SceneObject& root = Object();
  // Takes away the turn that Pose gave the root in the last step; else it would go into the matrix
  // and add up.
  if (enableRootSwing_) root.SetLocalRotation(initRootLocalRot_);
  const Matrix4 toWorld = root.LocalToWorld();
  const Quaternion rootTurn = root.Rotation();
  Vector3 push = force + std::exchange(triceForce, Vector3(0));
  if (enableGravity) push += gravityForce;
  if (enableWind) push += SwingerWind::windForce;

  Vector3 previous = root.ToWorld(rootOffset);
  for (size_t i = 0; i < datas_.size(); i++) {
    Data& node = datas_[i];
    const Vector3 rest = Direction(toWorld, node.dir);
    const Vector3 pushed = node.pos + (push + stiffness * rest) * dt;
    Step step{previous, node.len, rest, rootTurn * node.rot, rootTurn, node.pos};
    // Speed is the way since the last step, so there is no division by time. On one axis, from 0.9
    // to 1 with a push of 0.05 and drag 0.2: pushed is 1.05, and 0.8 * 0.15 more gives 1.17.
    step.MoveTo(pushed + (1 - drag) * (pushed - node.prev));
    if (enablePlaneCollider_) {
      CollideNodePlane(node, step);
    } else {
      Collide(step);
    }
    node.prev = std::exchange(node.pos, step.pos);
    previous = step.pos;
    Pose(i, step);
  }
}

// Keeps the spheres on one side of the plane that the node carries.
void SwingerRoot::CollideNodePlane(Data& node, Step& step) {
  const Vector3 restNormal = step.restTurn * Normalized(planeNormal);
  Vector3 normal = restNormal;
  bool isMoved = true;
  for (const auto& collider : colliders) {
    if (!collider) continue;
    collider->UpdateParams();
    for (const auto& spheres : collider->datas) {
      for (const Vector3& center : spheres.worldPosList) {
        // The plane turns with the node's way, so its normal is worked out anew only after a move.
        if (isMoved) normal = FromToRotation(step.rest, step.way) * restNormal;
        const float depth = spheres.scaledRaduis - dot(center - step.pos, normal);
        isMoved = depth > 0;
        if (!isMoved) continue;
        const bool isBehind = dot(center - step.origin, step.way) < 0;
        // The node turns about its origin like a lever: for a sphere behind the origin, the plane
        // gives way there when the node moves to the other side. A radius of 0.5 and a centre 0.2
        // before the plane give a depth of 0.3.
        step.MoveTo(step.pos - normal * (isBehind ? -depth : depth));
        node.pos = step.pos; // so it begins the next step without speed
      }
    }
  }
}

void SwingerRoot::Collide(Step& step) {
  if (planeCollider) {
    Vector3 position, normal;
    planeCollider->GetParam(position, normal);
    const float height = dot(step.pos - position, normal);
    // With radius 0.5 and height 0.2 the node is lifted by 0.3. The spheres come afterwards and
    // may move it again.
    if (height <= scaledRadius_) step.MoveTo(step.pos + normal * (scaledRadius_ - height));
  }
  for (const auto& collider : colliders) {
    if (!collider) continue;
    collider->UpdateParams();
    for (const auto& spheres : collider->datas) {
      const float reach = scaledRadius_ + spheres.scaledRaduis;
      for (const Vector3& center : spheres.worldPosList) {
        const Vector3 way = step.pos - center;
        if (dot(way, way) <= reach * reach) step.MoveTo(center + Scaled(way, reach));
      }
    }
  }
}

void SwingerRoot::Pose(size_t index, const Step& step) {
  SceneObject& object = *datas_[index].transform;
  const Quaternion turn = FromToRotation(step.rest, step.way);
  const bool isFirst = index == 0;
  if (isFirst && enableRootSwing_) Object().SetRotation(turn * step.rootTurn);
  if (adjustNodeRotation && !isFirst) {
    const Data& before = datas_[index - 1];
    // Only now is it known where the next node lies, so the node before is turned here. That can
    // carry its children along, so this node's position is written afterwards.
    before.transform->SetRotation(FromToRotation(step.rest, step.pos - before.pos) * step.rootTurn * before.rot);
  }
  object.SetPosition(step.pos);
  // A middle node is turned when its successor comes. The last has none, and the first gets this
  // turn until the second node replaces it.
  if (!adjustNodeRotation || isFirst || index + 1 == datas_.size()) object.SetRotation(turn * step.restTurn);
}

} // namespace Kavik
