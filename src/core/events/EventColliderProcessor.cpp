/*
 * Puts short-lived trigger capsules on an object and tells the owner what they touch. A capsule
 * comes from the pool or is newly made, is switched on and listed in colliders_, gets marked by
 * OnFixedUpdate, and is switched off and pooled again by the next OnLateUpdate. Marking and
 * removal are separate steps, so a capsule stays on through the physics step that marks it.
 */
#include "core/events/EventColliderProcessor.h"

#include <algorithm>

#include "engine/objects/SceneObject.h"

void ColliderHiter::OnTriggerEntered(engine::ObjectCollider& /*own*/, engine::ObjectCollider& other) {
  if (receiver) receiver->OnHitEventCollider(id, other, *Get<engine::CapsuleCollider>());
}

void EventColliderProcessor::Initialize(IEventColliderProcessor* owner, engine::SceneObject* transform) {
  owner_ = owner;
  transform_ = transform;
}

// Missing floats count as 0: with only four of them, the capsule gets height 0 and no rotation.
engine::CapsuleCollider* EventColliderProcessor::OnAnimEvent(const ProceduralEventData::EventInfo& event) {
  const auto vector = [&](int first) {
    return engine::Vector3(event.GetFloatParamSafe(first), event.GetFloatParamSafe(first + 1),
                           event.GetFloatParamSafe(first + 2));
  };
  return CreateCapsuleCollider(vector(0), event.GetFloatParamSafe(3), event.GetFloatParamSafe(4),
                               engine::FromEuler(vector(5)), event.GetIntParamSafe(0));
}

engine::CapsuleCollider* EventColliderProcessor::CreateCapsuleCollider(const engine::Vector3& center, float radius,
                                                                       float height, const engine::Quaternion& rotation,
                                                                       int id) {
  // Null also reaches the callers of OnAnimEvent, so they must check before using the capsule.
  if (!transform_) return nullptr;
  ColliderHiter& hiter = TakeCapsule();
  hiter.id = id;
  hiter.receiver = owner_;
  hiter.isDelete = false;
  engine::SceneObject& object = hiter.Object();
  object.SetLocalPosition(center);
  object.SetLocalRotation(rotation);
  auto* capsule = object.Get<engine::CapsuleCollider>();
  capsule->radius = radius;
  capsule->height = height;
  // Comes after id, receiver and shape are set, so a touch found from here on reports this event's
  // values and not those of the last use.
  object.SetActive(true);
  colliders_.push_back(&hiter);
  return capsule;
}

ColliderHiter& EventColliderProcessor::TakeCapsule() {
  // Pooled references can have become null; without this, back() could yield one to dereference.
  std::erase(collidersPool_, nullptr);
  if (!collidersPool_.empty()) {
    ColliderHiter& hiter = *collidersPool_.back();
    collidersPool_.pop_back();
    return hiter;
  }
  engine::SceneObject& object = engine::SceneObject::Create("EventColliderObject", transform_.Get());
  object.SetActive(false);
  object.Add<engine::CapsuleCollider>().isTrigger = true;
  return object.Add<ColliderHiter>();
}

void EventColliderProcessor::OnFixedUpdate() {
  for (const auto& hiter : colliders_) {
    // In a frame without a physics step nothing is marked, so the capsule outlasts that frame's
    // late step.
    if (hiter) hiter->isDelete = true;
  }
}

void EventColliderProcessor::OnLateUpdate() {
  std::erase_if(colliders_, [this](const engine::Ref<ColliderHiter>& hiter) {
    if (!hiter) return true;
    if (!hiter->isDelete) return false;
    hiter->Object().SetActive(false);
    hiter->receiver = nullptr;
    collidersPool_.push_back(hiter);
    return true;
  });
}
