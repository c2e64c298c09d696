/*
 * Pushes the points of swinging bones out of spheres, capsules and planes that go with a bone of
 * the model. Setup works out what depends on the shape's own fields, and FrameUpdate renews the
 * scaled radius of the round shapes. Collide then renews the place in the world if the bone has
 * moved and lets the shape's MoveOut do the push. The geometry is in the functions at the end,
 * which keep no state and can be called without a shape, as Swinger does with CollidePlane.
 */
#include "stage/rig/SwingerCollision.h"

#include <cmath>

#include "engine/math/Rotations.h"

namespace Kavik {

using engine::Normalized;
using engine::Vector3;

void SwingerCollisionBase::Setup() {
  localRotation_ = engine::FromEuler(localAngles);
  // Changed fields don't show in the bone's version, so forgetting it makes the next Collide call
  // Update.
  placementVersion_.reset();
}

void SwingerCollisionBase::Update() {
  worldlPosition_ = Bone().ToWorld(localPosition);
}

void SwingerCollisionBase::Collide(Vector3& point, float radius) {
  const uint32_t version = Bone().PlacementVersion();
  // An empty version differs from every number, so the first call updates too. Later calls reuse
  // the placement while the bone stands still.
  if (placementVersion_ != version) Update();
  placementVersion_ = version;
  MoveOut(point, radius);
}

Vector3 SwingerCollisionBase::WorldForward() const {
  return Bone().Rotation() * (localRotation_ * engine::Forward);
}

void SwingerCollisionSphere::FrameUpdate() {
  // A mirrored model has a negative scale, but a radius must not be negative.
  scaledRadius_ = std::abs(radius * Bone().LossyScale().y);
}

void SwingerCollisionSphere::MoveOut(Vector3& point, float boneRadius) const {
  SwingerCollision::CollideSphere(point, boneRadius, worldlPosition_, scaledRadius_);
}

void SwingerCollisionCapsule::Setup() {
  SwingerCollisionBase::Setup();
  // Height 0.5 and radius 0.1 give 0.15, so the round ends reach 0.25 from the centre. Height 0.2
  // gives 0, a sphere.
  capsuleHeight_ = height * 0.5f - radius;
}

void SwingerCollisionCapsule::FrameUpdate() {
  scaledRadius_ = std::abs(radius * Bone().LossyScale().x);
}

void SwingerCollisionCapsule::Update() {
  SwingerCollisionBase::Update();
  // The end points may stay old here, since MoveOut doesn't read them for a sphere.
  if (capsuleHeight_ <= 0) return;
  const Vector3 half = WorldForward() * capsuleHeight_;
  worldSpherePosition0_ = worldlPosition_ - half;
  worldSpherePosition1_ = worldlPosition_ + half;
}

void SwingerCollisionCapsule::MoveOut(Vector3& point, float boneRadius) const {
  if (capsuleHeight_ > 0) {
    SwingerCollision::CollideCapsule(point, boneRadius, worldSpherePosition0_, worldSpherePosition1_, scaledRadius_);
  } else {
    SwingerCollision::CollideSphere(point, boneRadius, worldlPosition_, scaledRadius_);
  }
}

void SwingerCollisionPlane::Update() {
  SwingerCollisionBase::Update();
  worldForward_ = WorldForward();
}

void SwingerCollisionPlane::MoveOut(Vector3& point, float boneRadius) const {
  SwingerCollision::CollidePlane(point, boneRadius, worldlPosition_, worldForward_);
}

void SwingerCollision::CollideSphere(Vector3& point, float radius, const Vector3& center, float sphereRadius) {
  const float reach = radius + sphereRadius;
  const Vector3 way = point - center;
  // Comparing squares saves a root for points outside. With radii of 0.05 and 0.1, a point 0.1
  // from the centre moves out to 0.15.
  if (dot(way, way) < reach * reach) point = center + Normalized(way) * reach;
}

bool SwingerCollision::CollideCapsule(Vector3& point, float radius, const Vector3& end0, const Vector3& end1,
                                      float capsuleRadius) {
  const Vector3 line = end1 - end0;
  const float squaredLength = dot(line, line);
  const float along = dot(point - end0, line);
  // The nearest point of the middle line.
  Vector3 nearest = end0;
  // On a line of length 2, a point beside its first quarter has along 1 and squaredLength 4, so
  // 0.25. If both ends are the same, along is 0 and nothing is divided.
  if (along > 0) nearest = along >= squaredLength ? end1 : end0 + line * (along / squaredLength);

  const float reach = radius + capsuleRadius;
  const Vector3 way = point - nearest;
  const float squaredDistance = dot(way, way);
  if (squaredDistance <= 0 || squaredDistance >= reach * reach) return false;
  point = nearest + Normalized(way) * reach;
  return true;
}

void SwingerCollision::CollidePlane(Vector3& point, float radius, const Vector3& origin, const Vector3& normal) {
  // Measured from the plane raised by the radius; normal must have length 1. With radius 0.05, a
  // point 0.02 above the plane has height -0.03 and is lifted by 0.03, however deep or far to the
  // side others may lie.
  const float height = dot(point - (origin + normal * radius), normal);
  if (height <= 0) point -= normal * height;
}

} // namespace Kavik
