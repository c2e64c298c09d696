/*
 * Ties collider components to entries in the physics world. Enabling one adds an entry and files
 * the component under its id in a static map; FollowObjects copies its present state there, and
 * Step turns the world's notices into calls on the handlers of both objects.
 */
#include "engine/physics/ObjectCollider.h"

#include <algorithm>
#include <map>

#include "engine/objects/SceneObject.h"
#include "engine/objects/World.h"

namespace engine {
namespace {

// Those that are enabled, and until the next step those that were.
std::map<ColliderId, Ref<ObjectCollider>>& Colliders() {
  static auto& colliders = *new std::map<ColliderId, Ref<ObjectCollider>>;
  return colliders;
}

float Largest(const Vector3& scale) {
  return std::max({std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)});
}

void Tell(ObjectCollider& own, ObjectCollider& other, bool hasEntered) {
  // Refs rather than pointers, since a handler may destroy a later one, which the check below then
  // skips.
  std::vector<Ref<ITriggerHandler>> handlers;
  for (auto* handler : own.Object().GetAll<ITriggerHandler>()) handlers.push_back(handler);
  for (const auto& handler : handlers) {
    if (!handler) continue;
    try {
      hasEntered ? handler->OnTriggerEntered(own, other) : handler->OnTriggerLeft(own, other);
    } catch (...) {
      ReportFailure("ITriggerHandler");
    }
  }
}

} // namespace

void ObjectCollider::OnObjectEnabled() {
  id_ = World::Current().Physics().Add({Shape(), Object().Layer(), isTrigger, this});
  Colliders()[id_] = this;
}

void ObjectCollider::OnObjectDisabled() {
  // The map entry stays, so that Step can still tell of the parting; without its id it counts as
  // stale there.
  World::Current().Physics().Remove(std::exchange(id_, ColliderId::None));
}

void ObjectCollider::FollowObjects(PhysicsWorld& physics) {
  for (const auto& [id, collider] : Colliders()) {
    Collider* placed = physics.Find(id);
    const ObjectCollider* component = collider.Get();
    if (!placed || !component) continue;
    placed->shape = component->Shape();
    placed->layer = component->Object().Layer();
    placed->isTrigger = component->isTrigger;
  }
}

void ObjectCollider::Step(PhysicsWorld& physics) {
  physics.Step([](const TriggerNotice& notice) {
    Ref<ObjectCollider> trigger = Colliders()[notice.trigger], other = Colliders()[notice.other];
    if (trigger && other) Tell(*trigger, *other, notice.entered);
    // Tested again, because the handlers of the first call may have destroyed either one.
    if (trigger && other) Tell(*other, *trigger, notice.entered);
  });
  // Drops the disabled, the destroyed, those enabled anew under another id, and empty entries that
  // operator[] made above.
  std::erase_if(Colliders(), [&](const auto& entry) { return !entry.second || entry.second->Id() != entry.first; });
}

CollisionShape BoxCollider::Shape() const {
  return CollisionShape::Box(Object().ToWorld(center), Object().Rotation(), size * Object().LossyScale());
}

CollisionShape SphereCollider::Shape() const {
  return CollisionShape::Sphere(Object().ToWorld(center), radius * Largest(Object().LossyScale()));
}

CollisionShape CapsuleCollider::Shape() const {
  Vector3 scale = abs(Object().LossyScale()), direction(0);
  direction[int(axis)] = 1;
  float along = scale[int(axis)];
  // Leaves Largest the two scales across the axis.
  scale[int(axis)] = 0;
  float width = radius * Largest(scale);
  // Radius 0.5, height 2, axis Y and scale (2, 3, 1) give width 1 and a half line of 2 * 3 / 2 - 1
  // = 2. Where the round ends take up the whole height, a sphere is left.
  Vector3 half = Object().Rotation() * direction * std::max(height * along / 2 - width, 0.0f);
  Vector3 middle = Object().ToWorld(center);
  return CollisionShape::Capsule(middle - half, middle + half, width);
}

} // namespace engine
