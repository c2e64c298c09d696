/*
 * Swings chains of bones as points that keep part of their speed, are drawn to the animated pose
 * and are pushed by gravity and wind. OnLateFrame calls UpdateAllBones, which counts down setup
 * and stabilizing, takes the frame's wind, readies the colliders and passes the chains to
 * UpdateBones. That moves the points, limits their angles, pushes them out of colliders and turns
 * the bones to match. It goes from the root to the tip, because a bone's place depends on its
 * parent's. The points are in world space and last from frame to frame, so the model's own
 * movement makes them swing too.
 */
#include "stage/rig/Swinger.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Statics.h"
#include "engine/device/Clock.h"
#include "engine/math/Rotations.h"
#include "engine/math/Scalars.h"
#include "engine/objects/FramePlace.h"

namespace Kavik {
namespace {

using Bone = SwingerData::Bone;
using Flag = SwingerData::Flag;
using engine::Normalized;
using engine::Quaternion;
using engine::SceneObject;
using engine::Vector2;
using engine::Vector3;
using engine::Vector4;

const engine::PlacedInFrame<Swinger> swingerPlace(engine::FramePlace::HairAndClothes);
const engine::ClearedOnReset cleared([] {
  Swinger::ambientWind = Vector3(0);
  Swinger::isActiveGlobal = true;
  Swinger::fixedDeltaTime = 0;
  Swinger::activeCheckFunc = nullptr;
});

// What a step of that length makes of force and speed. It is tuned for 60 steps a second; other rates come near.
struct StepFactors {
  float force = 0;
  float speed = 0;

  explicit StepFactors(float dt) {
    if (dt <= 0) return;
    // At 60 steps a second rate is 1, giving 0.5 * dt * dt and full speed. At 30 it is 0.5, giving
    // 0.38 * dt * dt and 0.94 of the speed. Above 60 the speed factor stays at 1, so that short
    // steps add no speed.
    const float rate = std::max(1 / dt, 0.0001f) / 60;
    force = engine::LerpUnclamped(0.26f, 0.5f, rate) * dt * dt;
    speed = std::min(engine::LerpUnclamped(0.88f, 1.0f, rate), 1.0f);
  }
};

// Turns the part of the vector across axisY until its angle from axisZ towards axisX is within the limits.
Vector3 Limit(const Vector3& axisX, const Vector3& axisY, const Vector3& axisZ, const Vector2& limits,
              const Vector3& vector) {
  const Vector3 height = axisY * dot(vector, axisY);
  const Vector3 across = vector - height;
  const float size = length(across);
  if (size == 0) return vector;
  const float angle = std::asin(std::clamp(dot(across / size, axisX), -1.0f, 1.0f)) * engine::RadiansToDegrees;
  // With limits of -10 and 20, an angle of 35 becomes 20. Height and size are kept, so the
  // vector's length doesn't change.
  const float limited = std::max(limits.x, std::min(angle, limits.y)) * engine::DegreesToRadians;
  return height + (axisZ * std::cos(limited) + axisX * std::sin(limited)) * size;
}

// Takes where the pose has the bone for where it is.
void Follow(Bone& bone) {
  // The last place is kept as the previous one, so when swinging takes over again the bone starts
  // with the speed that the motion gave it.
  bone.runtime.prevPosition = bone.runtime.currentPosition;
  bone.runtime.currentPosition = bone.target->Position();
}

// At the distance that it has in the pose at rest.
void KeepLength(const Bone& parent, Bone& child) {
  const Vector3& origin = parent.runtime.currentPosition;
  Vector3& position = child.runtime.currentPosition;
  position = origin + Normalized(position - origin) * child.runtime.distanceToParent;
}

void LimitAngles(const Bone& parent, Bone& child) {
  const Quaternion parentRotation = parent.target->Rotation();
  const SceneObject* reference = child.limitAngleReference.Get();
  Bone::Runtime& now = child.runtime;

  // With a reference the offset turns about the mixed frame's own axes, without one about the
  // world's; the two products can't be exchanged.
  const Quaternion frame =
      reference && child.referenceWeight > 0
          ? engine::Slerp(parentRotation, reference->Rotation(), child.referenceWeight) * now.limitOffsetRotation
          : now.limitOffsetRotation * parentRotation;
  const Vector3 left = frame * -engine::Right, down = frame * -engine::Up, back = frame * -engine::Forward;
  const Vector3& origin = parent.runtime.currentPosition;
  // The child's direction is measured from the frame's left. The first limit turns it towards
  // down, the second turns the result of the first towards back.
  const Vector3 limitedY = Limit(down, back, left, child.limitAngleY, now.currentPosition - origin);
  now.currentPosition = origin + Limit(back, down, left, child.limitAngleZ, limitedY);
  KeepLength(parent, child);

  if (reference && Has(child.flags, Flag::EnableLimitAnglesPlaneLimit)) {
    const Vector3 normal = parentRotation * now.limitPlaneRotation * engine::Forward;
    SwingerCollision::CollidePlane(now.currentPosition, 0, parent.target->Position(), normal);
  }
}

// Turns the parent to where its child is, and puts the child there.
void RotateTowards(const Bone& parent, const Bone& child) {
  SceneObject& object = *parent.target;
  // The 0 as fourth component leaves out the object's position, so this is a direction and not a
  // point.
  const Vector3 direction(object.LocalToWorld() * Vector4(child.target->LocalPosition(), 0));
  const Vector3 wanted = child.runtime.currentPosition - parent.runtime.currentPosition;
  object.SetRotation(engine::FromToRotation(direction, wanted) * object.Rotation());
  // Turning the parent has carried the child along, so the child is placed after the turn.
  child.target->SetPosition(child.runtime.currentPosition);
}

} // namespace

void Swinger::ForceInitialize(int frame_count) {
  data.ResetBones();
  data.Initialize();
  // At least 1, so that the next update sets the chains up again; a longer countdown already
  // running is kept.
  setupFrameCounter_ = std::max(setupFrameCounter_, 1);
  RequestStabilize(frame_count);
}

void Swinger::RequestSetup(int frame_count) {
  // 0 cancels a countdown, since setup happens only on the step from 1 to 0.
  setupFrameCounter_ = frame_count < 0 ? defaultSetupFrameCount : frame_count;
}

void Swinger::RequestStabilize(int frame_count) {
  stabilizeFrameCounter_ = frame_count < 0 ? defaultStabilizeFrameCount : frame_count;
}

void Swinger::ClearAllSelfWind() {
  for (Swinger* swinger : list_) {
    swinger->selfWorldWindForce = Vector3(0);
    swinger->cycleWind.enable = false;
  }
}

void Swinger::OnCreated() {
  // The list holds plain pointers, so OnTeardown has to take this one out again.
  list_.push_back(this);
  data.Initialize();
  RequestSetup(-1);
  RequestStabilize(-1);
}

void Swinger::OnObjectEnabled() {
  data.ClearBonesMove();
}

void Swinger::OnLateFrame() {
  const bool isBlended = blendRate > 0 && blendRate < 1;
  // The motion's pose has to be stored before swinging overwrites it. At 0 and 1 there is nothing
  // to mix: the bones swing fully or, in UpdateBones, follow the pose.
  if (isBlended) data.Store();
  UpdateAllBones();
  if (isBlended) data.Blend(blendRate);
}

void Swinger::OnObjectDisabled() {
  data.ResetBones();
}

void Swinger::OnTeardown() {
  std::erase(list_, this);
}

void Swinger::UpdateAllBones() {
  const bool needSetup = setupFrameCounter_ > 0 && --setupFrameCounter_ == 0;
  if (needSetup) isSetuped_ = true;
  // Returning here leaves the stabilizing count untouched, so its frames begin only once the
  // chains are set up.
  if (!isSetuped_) return;

  const bool isActive = isActiveGlobal && (!activeCheckFunc || activeCheckFunc(*this));
  // True just in the frame in which swinging stops. lastActive_ is renewed before the chains run,
  // because UpdateBones reads it.
  const bool needClear = lastActive_ && !isActive;
  lastActive_ = isActive;
  const bool needStabilize = stabilizeFrameCounter_ > 0;
  if (needStabilize) stabilizeFrameCounter_--;

  const float frameTime = fixedDeltaTime != 0 ? fixedDeltaTime : engine::Clock::Current().SmoothedFrameTime();
  // Taken once for all chains, because it moves the gust timers on.
  windForce_ = WindForce(frameTime);
  for (const auto& collider : data.colliders) {
    if (collider) collider->FrameUpdate();
  }

  // Frames of a millisecond or less add no movement. Long ones are cut to maxDeltaTime, since the
  // force grows with the square of the time and would fling the bones away.
  const float dt = frameTime > 0.001f ? std::min(frameTime, maxDeltaTime) : 0;
  for (SwingerData::RootData& chain : data.rootDatas) {
    // Bones whose object is gone have to leave first; the code below uses target without asking.
    std::erase_if(chain.bones, [](const Bone& bone) { return !bone.target; });
    if (needSetup) chain.Setup();
    if (needStabilize) Stabilize(chain);
    if (needClear) data.ClearBonesMove();
    if (needClearBonesMove_) {
      needClearBonesMove_ = false;
      data.ClearBonesMove();
    } else if (lastActive_) {
      UpdateBones(chain, dt);
    }
  }
}

Vector3 Swinger::WindForce(float dt) {
  Vector3 own(0);
  if (Has(data.flags, Flag::EnableLocalWind)) own += data.localWind.Update(dt);
  own += cycleWind.Update(dt);
  // Local and cycle wind turn with the model; the other two keep their direction in the world.
  return selfWorldWindForce + (enableAmbientWind ? ambientWind : Vector3(0)) + Object().Rotation() * own;
}

void Swinger::Stabilize(SwingerData::RootData& chain) {
  // With the default values, 8 steps of 0.05 seconds let a chain swing for 0.4 seconds within one
  // frame, on top of the usual step.
  for (int i = 0; i < stabilizeLoopCount; i++) UpdateBones(chain, stabilizeDeltaTime);
}

void Swinger::UpdateBones(SwingerData::RootData& chain, float dt) {
  std::vector<Bone>& bones = chain.bones;
  if (bones.size() < 2) return;
  if (blendRate >= 1) {
    for (Bone& bone : bones) Follow(bone);
    return;
  }
  if (!needClearBonesMove_ && lastActive_) chain.Reset();
  // The root isn't simulated: it goes where the pose has it, and the others hang from it.
  Follow(bones[0]);

  const StepFactors factors(dt);
  const Vector3 wind = Has(chain.flags, Flag::NotReceiveWind) ? Vector3(0) : windForce_;
  for (size_t i = 1; i < bones.size(); i++) {
    const Bone& parent = bones[i - 1];
    const SwingerData::Parameter& parameter = bones[i].parameter;
    Bone::Runtime& now = bones[i].runtime;
    const Vector3 target = bones[i].target->Position();
    // The way made in the last step stands for the speed; drag 0 keeps all of it, 1 none.
    const Vector3 speed = (now.currentPosition - now.prevPosition) * (1 - parameter.drag);
    const Vector3 force =
        parameter.stiffness * (target - now.currentPosition) + Vector3(0, parameter.gravity, 0) + wind;
    now.prevPosition = now.currentPosition;
    // At 60 steps a second the force factor is 0.5 / 3600, so a force of 72 moves the bone by 0.01
    // in a step.
    now.currentPosition += force * factors.force + speed * factors.speed;

    // As far from its parent as the pose has it.
    const Vector3 way = now.currentPosition - parent.runtime.currentPosition;
    if (length(way) > 0) {
      // If the way is 1.2 long and the pose has 1.0, the bone is drawn back by 0.2 along it.
      now.currentPosition -= Normalized(way) * (length(way) - distance(parent.target->Position(), target));
    }
  }

  // A loop of its own, because turning a bone moves those below it, and the loop above needs their
  // places in the untouched pose.
  for (size_t i = 1; i < bones.size(); i++) {
    // The limits use the parent's rotation, which by now includes the turns of the bones above it.
    if (Has(bones[i].flags, Flag::EnableLimitAngles)) LimitAngles(bones[i - 1], bones[i]);
    RotateTowards(bones[i - 1], bones[i]);
  }

  const float scale = Object().LossyScale().y;
  for (size_t i = 1; i < bones.size(); i++) {
    const float radius = std::abs(bones[i].parameter.radius * scale);
    for (const auto& collider : chain.colliders) {
      if (!collider) continue;
      // Colliders work in the order of the list, each on what the one before left. Restoring the
      // length afterwards can draw the bone a little way back into a shape.
      collider->Collide(bones[i].runtime.currentPosition, radius);
      KeepLength(bones[i - 1], bones[i]);
    }
  }
  // The colliders have moved the points since the bones were last turned.
  for (size_t i = 1; i < bones.size(); i++) RotateTowards(bones[i - 1], bones[i]);
}

} // namespace Kavik
