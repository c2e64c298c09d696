#pragma once

#include <vector>

#include "core/events/ProceduralEventData.h"
#include "engine/physics/ObjectCollider.h"

// Who is told what the capsules of events touch.
class IEventColliderProcessor {
 public:
  virtual void OnHitEventCollider(int id, engine::ObjectCollider& touched, engine::CapsuleCollider& capsule) = 0;

 protected:
  ~IEventColliderProcessor() = default;
};

// The capsule of one event.
class ColliderHiter : public engine::Component, public engine::ITriggerHandler {
 public:
  int id = 0; // of the event
  engine::Ref<IEventColliderProcessor> receiver;
  bool isDelete = false; // its physics step has come

  void OnTriggerEntered(engine::ObjectCollider& own, engine::ObjectCollider& other) override;

  COMPONENT(ColliderHiter, Component)
};

// Makes events hit: each puts a capsule on an object, which touches things for one physics step. The owner calls
// OnFixedUpdate in each physics step and OnLateUpdate in each late frame step.
class EventColliderProcessor {
 public:
  void Initialize(IEventColliderProcessor* owner, engine::SceneObject* transform);

  // By the event's parameters: a whole number for the id; floats for the centre (3), the radius, the height and the
  // angles in degrees (3).
  engine::CapsuleCollider* OnAnimEvent(const ProceduralEventData::EventInfo& event);
  engine::CapsuleCollider* CreateCapsuleCollider(const engine::Vector3& center, float radius, float height,
                                                 const engine::Quaternion& rotation, int id);
  void OnFixedUpdate();
  void OnLateUpdate();

 private:
  ColliderHiter& TakeCapsule();

  engine::Ref<IEventColliderProcessor> owner_;
  engine::Ref<engine::SceneObject> transform_;
  std::vector<engine::Ref<ColliderHiter>> colliders_;
  std::vector<engine::Ref<ColliderHiter>> collidersPool_;
};
