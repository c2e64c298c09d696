/*
 * Prepares the bone chains of a model for swinging and moves poses between the bones' objects and
 * their runtime state. Initialize has to come first: it drops bones without an object, settles the
 * parameters that count for the rest, and takes the pose of that moment as the one to which
 * ResetBones returns. Store and Blend are a pair: the first keeps the local pose, the second mixes
 * it into whatever the objects have by then.
 */
#include "stage/rig/SwingerData.h"

#include <algorithm>

#include "engine/math/Rotations.h"

namespace Kavik {

using engine::FromEuler;
using engine::SceneObject;
using engine::Vector3;

namespace {

// Calls it for each bone that is still there, with its object.
void EachBone(std::vector<SwingerData::RootData>& chains, auto action) {
  for (auto& chain : chains) {
    for (auto& bone : chain.bones) {
      if (SceneObject* target = bone.target.Get()) action(bone.runtime, *target);
    }
  }
}

} // namespace

// Reads the objects without a check, so Initialize erases bones without one just before the call.
void SwingerData::RootData::Setup() {
  const Vector3* previous = nullptr;
  for (Bone& bone : bones) {
    Bone::Runtime& now = bone.runtime;
    now.currentPosition = now.prevPosition = bone.target->Position();
    now.defaultLocalPosition = bone.target->LocalPosition();
    now.defaultLocalRotation = bone.target->LocalRotation();
    // Measured in the world between neighbours in the list, whatever lies between them in the
    // scene.
    if (previous) now.distanceToParent = distance(now.currentPosition, *previous);
    previous = &now.currentPosition;
  }
}

void SwingerData::RootData::Reset() {
  for (Bone& bone : bones) {
    bone.target->SetLocalPosition(bone.runtime.defaultLocalPosition);
    bone.target->SetLocalRotation(bone.runtime.defaultLocalRotation);
  }
}

engine::Curve SwingerData::Wind::Gusts() {
  using engine::CurveWrap;
  // Both ends are 0, so the loop has no jump; time 1.7 reads like 0.7, the peak.
  return engine::Curve({{0, 0}, {0.2f, 0.5f}, {0.4f, 0.2f}, {0.7f, 1}, {1, 0}}, CurveWrap::Loop, CurveWrap::Loop);
}

Vector3 SwingerData::Wind::Update(float dt) {
  if (curve.keys.empty()) return force;
  time += dt;
  return force * curve.Evaluate(time);
}

void SwingerData::Initialize() {
  for (RootData& chain : rootDatas) {
    std::erase_if(chain.bones, [](const Bone& bone) { return !bone.target; });
    for (Bone& bone : chain.bones) {
      const auto choose = [&](Flag overwrites, float Parameter::*value) {
        if (Has(bone.flags, overwrites)) return;
        // The bone's own value wins, then the chain's, then that of the whole: with a drag of 0.4
        // for the whole and 0.6 in a chain that overwrites it, a bone without the flag gets 0.6.
        // The result is written into the bone, so later changes above don't reach it by
        // themselves.
        bone.parameter.*value = (Has(chain.flags, overwrites) ? chain.parameter : parameter).*value;
      };
      choose(Flag::OverwriteStiffness, &Parameter::stiffness);
      choose(Flag::OverwriteDrag, &Parameter::drag);
      choose(Flag::OverwriteGravity, &Parameter::gravity);
      choose(Flag::OverwriteRadius, &Parameter::radius);
      bone.runtime.limitOffsetRotation = FromEuler(bone.limitOffsetAngles);
      bone.runtime.limitPlaneRotation = FromEuler({0, -bone.referencePlaneAngle, 0});
    }
    for (const auto& collider : chain.colliders) {
      // A collider that several chains share is listed once, so it is set up once.
      if (std::ranges::count(colliders, collider) == 0) colliders.push_back(collider);
    }
    chain.Setup();
  }
  SetupColliders();
}

void SwingerData::SetupColliders() {
  for (const auto& collider : colliders) {
    if (collider) collider->Setup();
  }
}

void SwingerData::ResetBones() {
  EachBone(rootDatas, [](Bone::Runtime& bone, SceneObject& object) {
    object.SetLocalPosition(bone.defaultLocalPosition);
    object.SetLocalRotation(bone.defaultLocalRotation);
  });
}

void SwingerData::ClearBonesMove() {
  EachBone(rootDatas, [](Bone::Runtime& bone, SceneObject& object) {
    bone.prevPosition = bone.currentPosition = object.Position();
  });
}

void SwingerData::Store() {
  EachBone(rootDatas, [](Bone::Runtime& bone, SceneObject& object) {
    bone.storeLocalPosition = object.LocalPosition();
    bone.storeLocalRotation = object.LocalRotation();
  });
}

void SwingerData::Blend(float rate) {
  EachBone(rootDatas, [rate](Bone::Runtime& bone, SceneObject& object) {
    // Needs a Store before it: until then the stored position is zero, which would draw the bone
    // to its parent's origin.
    object.SetLocalPosition(engine::Slerp(object.LocalPosition(), bone.storeLocalPosition, rate));
    object.SetLocalRotation(engine::Slerp(object.LocalRotation(), bone.storeLocalRotation, rate));
  });
}

} // namespace Kavik
