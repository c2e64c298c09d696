#pragma once

#include <compare>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <limits>
#include <span>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/physics/CollisionShape.h"

namespace engine {

// Names a collider for as long as its world lives; never given twice.
enum class ColliderId : uint64_t { None };

struct Collider {
  CollisionShape shape;
  int layer = 0; // 0 to 31
  bool isTrigger = false;
  Ref<Tracked> owner; // whoever put it there; handed back with each hit
};

struct CastHit {
  ColliderId collider = ColliderId::None;
  Ref<Tracked> owner;
  Contact contact;
};

struct CastOptions {
  uint32_t layers = UINT32_MAX; // one bit a layer
  float maxDistance = std::numeric_limits<float>::infinity();
  bool hitsTriggers = false;
};

// A trigger met another collider, which may be a trigger too, or parted from it.
struct TriggerNotice {
  ColliderId trigger = ColliderId::None;
  ColliderId other = ColliderId::None;
  bool entered = false;
};

// All colliders that can be hit. They are moved by those who put them there; nothing here pushes anything.
class PhysicsWorld {
 public:
  ColliderId Add(const Collider& collider);
  void Remove(ColliderId id);
  // To move or change it; null once it is removed. Adding and removing colliders invalidates the pointer.
  Collider* Find(ColliderId id);

  // Fill `hits` with the nearest ones, in the order of their distance, and tell how many there are.
  // What overlaps the start is hit at distance 0.
  size_t RayCast(const Vector3& origin, const Vector3& direction, std::span<CastHit> hits,
                 const CastOptions& options = {}) const;
  size_t SphereCast(const Vector3& center, float radius, const Vector3& direction, std::span<CastHit> hits,
                    const CastOptions& options = {}) const;
  size_t CapsuleCast(const Vector3& end1, const Vector3& end2, float radius, const Vector3& direction,
                     std::span<CastHit> hits, const CastOptions& options = {}) const;

  // Once a physics step: tells what has met and parted since the last one, partings first. One that was removed has
  // parted from all. The listener may add and remove colliders.
  void Step(const std::function<void(const TriggerNotice&)>& listener);

 private:
  struct Entry {
    ColliderId id;
    Collider collider;
  };
  struct Pair {
    ColliderId trigger, other;
    friend auto operator<=>(const Pair&, const Pair&) = default;
  };

  size_t Cast(const CollisionShape& moving, const Vector3& direction, std::span<CastHit> hits,
              const CastOptions& options) const;
  std::vector<Pair> FindTouching() const;

  std::vector<Entry> entries_; // in the order of their ids
  std::vector<Pair> touching_; // at the last step, sorted
  uint64_t lastId_ = 0;
};

} // namespace engine
