/*
 * Hashes each of the four grid corners around a point into a slope, takes what these slopes give
 * at the point, and blends the results along x, then along y.
 */
#include "engine/math/Noise.h"

#include <cmath>
#include <cstdint>

#include "engine/math/Scalars.h"

namespace engine {
namespace {

// How steep the noise is at a corner of the grid, along one of eight directions.
float Slope(int32_t cornerX, int32_t cornerY, float x, float y) {
  // Unsigned, since these products overflow: here they wrap, while signed ones would be undefined.
  uint32_t hash = uint32_t(cornerX) * 0x9E3779B1u ^ uint32_t(cornerY) * 0x85EBCA77u;
  hash = (hash ^ (hash >> 15)) * 0x2C1B3C6Du;
  hash ^= hash >> 13;
  const float u = (hash & 1) ? x : -x, v = (hash & 2) ? y : -y;
  constexpr float diagonal = 0.70710678f;
  if (hash & 4) return (u + v) * diagonal;
  return (hash & 8) ? u : v;
}

float Smooth(float t) {
  // Its first and second derivatives are 0 at both 0 and 1, so no crease shows where two cells
  // meet.
  return t * t * t * (t * (t * 6 - 15) + 10);
}

} // namespace

float PerlinNoise(float x, float y) {
  const float left = std::floor(x), bottom = std::floor(y);
  const auto column = ToWhole(left), row = ToWhole(bottom);
  const float u = x - left, v = y - bottom;
  const float low = LerpUnclamped(Slope(column, row, u, v), Slope(column + 1, row, u - 1, v), Smooth(u));
  const float high =
      LerpUnclamped(Slope(column, row + 1, u, v - 1), Slope(column + 1, row + 1, u - 1, v - 1), Smooth(u));
  return Clamp01(0.5f + LerpUnclamped(low, high, Smooth(v)) * 0.70710678f);
}

} // namespace engine
