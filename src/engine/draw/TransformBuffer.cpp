/*
 * Keeps a list of matrices in a uniform buffer for shaders. `Set` packs each matrix into three
 * rows and uploads them only if they differ from the copy in `rows_`; `Bind` then attaches the
 * buffer where shaders expect it, so `Set` has to come first.
 */
#include "engine/draw/TransformBuffer.h"

#include <algorithm>

#include "engine/draw/DrawStatistics.h"
#include "engine/draw/Gl.h"
#include "engine/draw/GraphicsContext.h"
#include "engine/draw/ShaderPrelude.h"

namespace engine {

TransformBuffer::~TransformBuffer() {
  if (handle_) glDeleteBuffers(1, &handle_);
}

void TransformBuffer::Set(std::span<const Matrix4> toWorld) {
  std::vector<Vector4> rows;
  rows.reserve(toWorld.size() * 3);
  // 341 matrices of 48 bytes make 16368, just within the 16384 that OpenGL guarantees for a
  // uniform block.
  for (const Matrix4& matrix : toWorld.first(std::min(toWorld.size(), Most))) {
    // glm stores columns, so transposing makes the first three columns the matrix's rows.
    Matrix4 turned = glm::transpose(matrix);
    rows.insert(rows.end(), {turned[0], turned[1], turned[2]});
  }
  // The handle is checked too, so that even an empty first list makes a buffer.
  if (handle_ && rows == rows_) return;
  rows_ = std::move(rows);

  GraphicsContext::Current();
  if (!handle_) glGenBuffers(1, &handle_);
  glBindBuffer(GL_UNIFORM_BUFFER, handle_);
  // Shaders may only read a buffer that has room for all they declare.
  glBufferData(GL_UNIFORM_BUFFER, Most * 3 * sizeof(Vector4), nullptr, GL_STREAM_DRAW);
  // Only the given matrices are written; the contents after them are undefined.
  GLsizeiptr size = GLsizeiptr(rows_.size() * sizeof(Vector4));
  glBufferSubData(GL_UNIFORM_BUFFER, 0, size, rows_.data());
  DrawStatistics::CountUpload(uint64_t(size));
}

void TransformBuffer::Bind() const {
  glBindBufferBase(GL_UNIFORM_BUFFER, TransformsBinding, handle_);
}

} // namespace engine
