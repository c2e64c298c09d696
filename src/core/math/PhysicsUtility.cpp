/*
 * Each cast supplies only its own world query as a lambda; FindNearest provides the buffer, runs
 * the query and leaves the choice to GetNearRaycastHit. That function can also be called directly
 * with hits gathered elsewhere, in any order.
 */
#include "core/math/PhysicsUtility.h"

#include <array>

namespace PhysicsUtility {

using engine::CastHit;
using engine::CastOptions;
using engine::PhysicsWorld;
using engine::Vector3;

namespace {

// The cast fills the hits it is given and tells their number.
template <class Cast>
bool FindNearest(CastHit& result, bool ignoreOverlap, Cast cast) {
  // The buffer limits the search: the nearest is picked among the hits that the query stored here,
  // so a query with more to report may leave a nearer one out.
  std::array<CastHit, raycastHitsLength> hits;
  const std::size_t count = cast(std::span<CastHit>(hits));
  return GetNearRaycastHit(result, std::span(hits).first(count), ignoreOverlap);
}

} // namespace

bool GetNearRaycastHit(CastHit& result, std::span<const CastHit> hits, bool ignoreOverlap) {
  const CastHit* nearest = nullptr;
  for (const CastHit& hit : hits) {
    // Only a distance of exactly 0 counts as an overlap.
    if (ignoreOverlap && hit.contact.distance == 0) continue;
    // Strictly less, so the first of several equally near hits wins.
    if (nearest == nullptr || hit.contact.distance < nearest->contact.distance) nearest = &hit;
  }
  // Overwritten on a miss too, so a result reused between casts doesn't keep an older hit.
  result = nearest != nullptr ? *nearest : CastHit();
  return nearest != nullptr;
}

bool RayCast(CastHit& result, const PhysicsWorld& world, const Vector3& origin, const Vector3& direction,
             const CastOptions& options, bool ignoreOverlap) {
  return FindNearest(result, ignoreOverlap,
                     [&](std::span<CastHit> hits) { return world.RayCast(origin, direction, hits, options); });
}

bool SphereCast(CastHit& result, const PhysicsWorld& world, const Vector3& origin, float radius,
                const Vector3& direction, const CastOptions& options, bool ignoreOverlap) {
  return FindNearest(result, ignoreOverlap, [&](std::span<CastHit> hits) {
    return world.SphereCast(origin, radius, direction, hits, options);
  });
}

bool CapsuleCast(CastHit& result, const PhysicsWorld& world, const Vector3& point1, const Vector3& point2, float radius,
                 const Vector3& direction, const CastOptions& options, bool ignoreOverlap) {
  return FindNearest(result, ignoreOverlap, [&](std::span<CastHit> hits) {
    return world.CapsuleCast(point1, point2, radius, direction, hits, options);
  });
}

} // namespace PhysicsUtility
