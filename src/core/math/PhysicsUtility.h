#pragma once

#include <span>

#include "engine/physics/PhysicsWorld.h"

// Casts that ask only for the nearest hit. What already overlapped the start (distance 0) is left out unless
// ignoreOverlap is cleared. Without a hit they are false and the result is empty.
namespace PhysicsUtility {

// How many hits of one cast are looked at.
inline constexpr int raycastHitsLength = 8;

bool GetNearRaycastHit(engine::CastHit& result, std::span<const engine::CastHit> hits, bool ignoreOverlap = true);

bool RayCast(engine::CastHit& result, const engine::PhysicsWorld& world, const engine::Vector3& origin,
             const engine::Vector3& direction, const engine::CastOptions& options = {}, bool ignoreOverlap = true);
bool SphereCast(engine::CastHit& result, const engine::PhysicsWorld& world, const engine::Vector3& origin, float radius,
                const engine::Vector3& direction, const engine::CastOptions& options = {}, bool ignoreOverlap = true);
bool CapsuleCast(engine::CastHit& result, const engine::PhysicsWorld& world, const engine::Vector3& point1,
                 const engine::Vector3& point2, float radius, const engine::Vector3& direction,
                 const engine::CastOptions& options = {}, bool ignoreOverlap = true);

} // namespace PhysicsUtility
