/*
 * Keeps colliders in a list sorted by id and tests shapes against it one by one. The casts end in
 * one search that keeps the nearest hits in the caller's span. Step finds the touching pairs
 * afresh and compares them with those of the step before, which works because both lists are
 * sorted.
 */
#include "engine/physics/PhysicsWorld.h"

#include <algorithm>
#include <iterator>

namespace engine {

ColliderId PhysicsWorld::Add(const Collider& collider) {
  // Counts from 1, so None is never given. Rising ids put at the end keep the list sorted for the
  // binary searches below.
  ColliderId id{++lastId_};
  entries_.push_back({id, collider});
  return id;
}

void PhysicsWorld::Remove(ColliderId id) {
  auto found = std::ranges::lower_bound(entries_, id, {}, &Entry::id);
  if (found != entries_.end() && found->id == id) entries_.erase(found);
}

Collider* PhysicsWorld::Find(ColliderId id) {
  auto found = std::ranges::lower_bound(entries_, id, {}, &Entry::id);
  return found != entries_.end() && found->id == id ? &found->collider : nullptr;
}

size_t PhysicsWorld::RayCast(const Vector3& origin, const Vector3& direction, std::span<CastHit> hits,
                             const CastOptions& options) const {
  return SphereCast(origin, 0, direction, hits, options);
}

size_t PhysicsWorld::SphereCast(const Vector3& center, float radius, const Vector3& direction, std::span<CastHit> hits,
                                const CastOptions& options) const {
  return Cast(CollisionShape::Sphere(center, radius), direction, hits, options);
}

size_t PhysicsWorld::CapsuleCast(const Vector3& end1, const Vector3& end2, float radius, const Vector3& direction,
                                 std::span<CastHit> hits, const CastOptions& options) const {
  return Cast(CollisionShape::Capsule(end1, end2, radius), direction, hits, options);
}

size_t PhysicsWorld::Cast(const CollisionShape& moving, const Vector3& direction, std::span<CastHit> hits,
                          const CastOptions& options) const {
  size_t count = 0;
  for (const auto& [id, collider] : entries_) {
    if (collider.isTrigger && !options.hitsTriggers) continue;
    // The shift comes before the &: with layers 0b101, layer 2 passes and layer 1 doesn't.
    if (!(options.layers >> collider.layer & 1)) continue;
    auto contact = moving.Cast(direction, options.maxDistance, collider.shape);
    if (!contact) continue;

    // Looks for its place from the back. Of equal distances the older collider stays first. With 1
    // and 4 in a span of two, a hit at 3 takes place 1 and the 4 drops out.
    size_t place = count;
    while (place > 0 && contact->distance < hits[place - 1].contact.distance) place--;
    // Farther than a full span can hold; an empty span ends up here too.
    if (place == hits.size()) continue;
    count = std::min(count + 1, hits.size());
    std::move_backward(hits.begin() + place, hits.begin() + count - 1, hits.begin() + count);
    hits[place] = {id, collider.owner, *contact};
  }
  return count;
}

std::vector<PhysicsWorld::Pair> PhysicsWorld::FindTouching() const {
  std::vector<Pair> pairs;
  // Both loops run in the order of the ids, so the pairs come out sorted, as the set differences
  // in Step need them.
  for (const Entry& trigger : entries_) {
    if (!trigger.collider.isTrigger) continue;
    for (const Entry& other : entries_) {
      // Of two triggers the older one stands first.
      if (other.collider.isTrigger && other.id <= trigger.id) continue;
      if (trigger.collider.shape.Overlaps(other.collider.shape)) pairs.push_back({trigger.id, other.id});
    }
  }
  return pairs;
}

void PhysicsWorld::Step(const std::function<void(const TriggerNotice&)>& listener) {
  // The new state is stored before the listener hears of anything, and the loops below run over
  // local lists, so changes to the colliders don't disturb them. Pairs of a removed collider are
  // missing from the new list and so count as parted.
  std::vector<Pair> before = std::exchange(touching_, FindTouching());
  std::vector<Pair> parted, met;
  std::ranges::set_difference(before, touching_, std::back_inserter(parted));
  std::ranges::set_difference(touching_, before, std::back_inserter(met));

  for (const Pair& pair : parted) listener({pair.trigger, pair.other, false});
  for (const Pair& pair : met) {
    if (Find(pair.trigger) && Find(pair.other)) {
      listener({pair.trigger, pair.other, true});
    } else {
      std::erase(touching_, pair); // removed by an earlier notice: it never met, so it won't part
    }
  }
}

} // namespace engine
