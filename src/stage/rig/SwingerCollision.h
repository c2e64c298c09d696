#pragma once

#include <optional>

#include "engine/objects/SceneObject.h"

namespace Kavik {

// A shape that goes with a bone and that swinging bones don't enter. It stands anywhere in the model's template; the
// chains name those which they shall meet.
class SwingerCollisionBase : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> target; // the bone; null for the object on which it stands
  engine::Vector3 localPosition{0, 0, 0};  // of the shape's centre, as seen from the bone
  engine::Vector3 localAngles{0, 0, 0};    // of the shape's forward direction, in degrees

  virtual void Setup();
  // Once a frame, before any bone meets it.
  virtual void FrameUpdate() {}
  // Takes in where the bone is now.
  virtual void Update();
  // Moves a bone of that radius out of the shape.
  void Collide(engine::Vector3& point, float radius);

  COMPONENT(SwingerCollisionBase, Component, target, localPosition, localAngles)

 protected:
  virtual void MoveOut(engine::Vector3& point, float radius) const = 0;
  const engine::SceneObject& Bone() const { return target ? *target : Object(); }
  engine::Vector3 WorldForward() const;

  engine::Quaternion localRotation_;
  engine::Vector3 worldlPosition_{0, 0, 0};

 private:
  std::optional<uint32_t> placementVersion_; // of the bone, when it was last looked at
};

class SwingerCollisionSphere : public SwingerCollisionBase {
 public:
  float radius = 0.1f;

  void FrameUpdate() override;

  COMPONENT(SwingerCollisionSphere, SwingerCollisionBase, radius)

 private:
  void MoveOut(engine::Vector3& point, float boneRadius) const override;

  float scaledRadius_ = 0;
};

// Lies along its forward direction.
class SwingerCollisionCapsule : public SwingerCollisionBase {
 public:
  float radius = 0.1f;
  float height = 0.5f; // with the round ends; not more than these: a sphere

  void Setup() override;
  void FrameUpdate() override;
  void Update() override;

  COMPONENT(SwingerCollisionCapsule, SwingerCollisionBase, radius, height)

 private:
  void MoveOut(engine::Vector3& point, float boneRadius) const override;

  float scaledRadius_ = 0;
  float capsuleHeight_ = 0; // from the centre to those of the round ends
  engine::Vector3 worldSpherePosition0_{0, 0, 0};
  engine::Vector3 worldSpherePosition1_{0, 0, 0};
};

// Bones stay on the side to which it looks.
class SwingerCollisionPlane : public SwingerCollisionBase {
 public:
  void Update() override;

  COMPONENT(SwingerCollisionPlane, SwingerCollisionBase)

 private:
  void MoveOut(engine::Vector3& point, float boneRadius) const override;

  engine::Vector3 worldForward_{0, 0, 0};
};

// The shapes by their short names, and the rules by which each moves a point to its surface.
namespace SwingerCollision {

using Base = SwingerCollisionBase;
using Sphere = SwingerCollisionSphere;
using Capsule = SwingerCollisionCapsule;
using Plane = SwingerCollisionPlane;

void CollideSphere(engine::Vector3& point, float radius, const engine::Vector3& center, float sphereRadius);
// Tells whether it moved the point. One on the capsule's middle line stays: it has no side to go to.
bool CollideCapsule(engine::Vector3& point, float radius, const engine::Vector3& end0, const engine::Vector3& end1,
                    float capsuleRadius);
void CollidePlane(engine::Vector3& point, float radius, const engine::Vector3& origin, const engine::Vector3& normal);

} // namespace SwingerCollision
} // namespace Kavik
