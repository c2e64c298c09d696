#pragma once

#include "engine/math/Vectors.h"

// Between vectors of different sizes. The forms that end in z go to and from the ground plane.
namespace Extension {

constexpr engine::Vector2 ToVector2(const engine::Vector3& v) {
  return {v.x, v.y};
}
constexpr engine::Vector2 ToVector2z(const engine::Vector3& v) {
  return {v.x, v.z};
}
constexpr engine::Vector3 ToVector3(const engine::Vector2& v, float z = 0) {
  return {v.x, v.y, z};
}
constexpr engine::Vector3 ToVector3z(const engine::Vector2& v, float y = 0) {
  return {v.x, y, v.y};
}
constexpr engine::Vector3 ToVector3(const engine::Vector4& v) {
  return {v.x, v.y, v.z};
}
constexpr engine::Vector4 ToVector4(const engine::Vector3& v, float w = 0) {
  return {v.x, v.y, v.z, w};
}

} // namespace Extension
