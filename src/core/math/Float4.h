#pragma once

#include <string>

#include "engine/describe/Description.h"
#include "engine/math/Color.h"
#include "engine/math/Vectors.h"

// Four floats that stand for a number, a vector, a colour (r, g, b, a) or a rotation (x, y, z, w): the value of
// whatever can move any of them.
struct Float4 {
  float x = 0, y = 0, z = 0, w = 0;

  constexpr Float4() = default;
  constexpr Float4(float x, float y = 0, float z = 0, float w = 0) : x(x), y(y), z(z), w(w) {}
  constexpr Float4(const engine::Vector2& v) : Float4(v.x, v.y) {}
  constexpr Float4(const engine::Vector3& v) : Float4(v.x, v.y, v.z) {}
  constexpr Float4(const engine::Vector4& v) : Float4(v.x, v.y, v.z, v.w) {}
  constexpr Float4(const engine::Color& c) : Float4(c.r, c.g, c.b, c.a) {}
  constexpr Float4(const engine::Quaternion& q) : Float4(q.x, q.y, q.z, q.w) {}

  constexpr float Float() const { return x; }
  constexpr engine::Vector2 Vector2() const { return {x, y}; }
  constexpr engine::Vector3 Vector3() const { return {x, y, z}; }
  constexpr engine::Vector4 Vector4() const { return {x, y, z, w}; }
  constexpr engine::Color Color() const { return {x, y, z, w}; }
  constexpr engine::Quaternion Quaternion() const { return engine::MakeQuaternion(x, y, z, w); }

  // A smaller vector leaves the other components as they are.
  constexpr void SetFloat(float value) { x = value; }
  constexpr void SetVector2(const engine::Vector2& v) { *this = {v.x, v.y, z, w}; }
  constexpr void SetVector3(const engine::Vector3& v) { *this = {v.x, v.y, v.z, w}; }

  friend constexpr bool operator==(const Float4&, const Float4&) = default;

  std::string ToString() const;
};

// Stored like a vector.
template <>
struct engine::describing::TypeMaker<Float4> : PlainMaker<engine::Kind::Vector4, Float4> {};
