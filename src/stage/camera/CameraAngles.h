#pragma once

#include <cmath>

#include "engine/math/Scalars.h"
#include "engine/math/Vectors.h"

// Angles of cameras, in degrees.

// From 0 to 360.
inline float ClampDegree(float degree) {
  return std::fmod(degree, 360.0f) + (degree < 0 ? 360 : 0);
}

// The shorter turn from one to the other.
inline float SubDegree(float to, float from) {
  const float turn = ClampDegree(to) - ClampDegree(from);
  if (std::abs(turn) < 180) return turn;
  return turn < 0 ? turn + 360 : turn - 360;
}

inline engine::Vector3 ClampDegrees(const engine::Vector3& degrees) {
  return {ClampDegree(degrees.x), ClampDegree(degrees.y), ClampDegree(degrees.z)};
}

inline engine::Vector3 SubDegrees(const engine::Vector3& to, const engine::Vector3& from) {
  return {SubDegree(to.x, from.x), SubDegree(to.y, from.y), SubDegree(to.z, from.z)};
}

constexpr float wideRate = 16.0f / 9;

// The field of view in which a narrower picture shows as much from left to right as a wide one.
inline float FitOut(float fieldOfView, float rate) {
  if (rate >= wideRate) return fieldOfView;
  const float half = std::tan(fieldOfView * 0.5f * engine::DegreesToRadians) * wideRate / rate;
  return 2 * std::atan(half) * engine::RadiansToDegrees;
}
