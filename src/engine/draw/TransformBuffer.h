#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/math/Vectors.h"

namespace engine {

// Matrices on the graphics device: the bones of a skinned draw, or the places of an instanced one.
class TransformBuffer {
 public:
  static constexpr size_t Most = 341; // what every device takes; further ones are left out

  TransformBuffer() = default;
  ~TransformBuffer();
  TransformBuffer(const TransformBuffer&) = delete;

  // Uploads them when they differ from what is there.
  void Set(std::span<const Matrix4> toWorld);
  size_t Count() const { return rows_.size() / 3; }
  void Bind() const; // for drawing code only

 private:
  uint32_t handle_ = 0;
  std::vector<Vector4> rows_; // three a matrix: the fourth is always 0, 0, 0, 1
};

} // namespace engine
