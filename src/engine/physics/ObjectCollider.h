#pragma once

#include "engine/objects/Component.h"
#include "engine/physics/PhysicsWorld.h"

namespace engine {

// A shape that goes with its object, for rays and triggers: see World::Physics. A hit's owner is this component.
class ObjectCollider : public Component {
 public:
  bool isTrigger = false;
  Vector3 center{0, 0, 0}; // as seen from the object, like the sizes of the shapes

  virtual CollisionShape Shape() const = 0;
  ColliderId Id() const { return id_; } // while it is enabled

  void OnObjectEnabled() override;
  void OnObjectDisabled() override;

  // For the world: brings all to where their objects are, and tells the ITriggerHandlers what has met and parted.
  static void FollowObjects(PhysicsWorld& physics);
  static void Step(PhysicsWorld& physics);

 private:
  ColliderId id_ = ColliderId::None;

  COMPONENT(ObjectCollider, Component, isTrigger, center)
};

class BoxCollider : public ObjectCollider {
 public:
  Vector3 size{1, 1, 1};

  CollisionShape Shape() const override;

  COMPONENT(BoxCollider, ObjectCollider, size)
};

class SphereCollider : public ObjectCollider {
 public:
  float radius = 0.5f;

  CollisionShape Shape() const override;

  COMPONENT(SphereCollider, ObjectCollider, radius)
};

enum class CapsuleAxis : int32_t { X, Y, Z };
ENUM_NAMES(CapsuleAxis, X, Y, Z)

class CapsuleCollider : public ObjectCollider {
 public:
  float radius = 0.5f;
  float height = 1; // with the round ends
  CapsuleAxis axis = CapsuleAxis::Y;

  CollisionShape Shape() const override;

  COMPONENT(CapsuleCollider, ObjectCollider, radius, height, axis)
};

// Stands on the object of a collider and is told when that meets another one and when they part; one of them is a
// trigger. One that is disabled or destroyed parts from all.
class ITriggerHandler {
 public:
  virtual void OnTriggerEntered(ObjectCollider& own, ObjectCollider& other) = 0;
  // The other one may be disabled, but not yet gone.
  virtual void OnTriggerLeft(ObjectCollider& /*own*/, ObjectCollider& /*other*/) {}

 protected:
  ~ITriggerHandler() = default;
};

} // namespace engine
