#pragma once

// Include GLM through this header only: a default vector is then zero and a default rotation none everywhere.
#define GLM_FORCE_CTOR_INIT
#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

namespace engine {

// The world is left-handed: x to the right, y up, z forward. dot, cross, length and the like are found
// without naming their namespace.
using Vector2 = glm::vec2;
using Vector3 = glm::vec3;
using Vector4 = glm::vec4;
using Vector2Int = glm::ivec2;
using Matrix4 = glm::mat4;
// Beware: its constructor takes w first. MakeQuaternion takes x, y, z, w.
using Quaternion = glm::quat;

constexpr Quaternion MakeQuaternion(float x, float y, float z, float w) {
  return Quaternion(w, x, y, z);
}

inline constexpr Vector3 Right{1, 0, 0};
inline constexpr Vector3 Up{0, 1, 0};
inline constexpr Vector3 Forward{0, 0, 1};

// Of length 1; zero when the vector is too short to have a direction.
template <int Size>
glm::vec<Size, float> Normalized(const glm::vec<Size, float>& vector) {
  float length = glm::length(vector);
  return length > 1e-5f ? vector / length : glm::vec<Size, float>(0);
}

// One step of at most maxDistance, never past the target.
template <int Size>
glm::vec<Size, float> MoveTowards(const glm::vec<Size, float>& current, const glm::vec<Size, float>& target,
                                  float maxDistance) {
  auto way = target - current;
  float distance = glm::length(way);
  return distance <= maxDistance || distance == 0 ? target : current + way / distance * maxDistance;
}

} // namespace engine
