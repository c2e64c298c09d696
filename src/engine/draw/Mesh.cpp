/*
 * Holds vertices and indices in driver buffers and describes their layout to a vertex array.
 * Vertices go in first, because SetIndices and AddBlendShape check against their count. A mesh of
 * MeshUse::Stays also keeps its data in memory, from which bounds, bone bounds and blended shapes
 * are worked out; one of MeshUse::Changes is only uploaded. SetShaped joins the two: it reads a
 * kept mesh and fills this one with the result.
 */
#include "engine/draw/Mesh.h"

#include <algorithm>
#include <limits>
#include <stdexcept>

#include "engine/draw/DrawStatistics.h"
#include "engine/draw/Gl.h"
#include "engine/draw/GraphicsContext.h"

namespace engine {
namespace {

// The position must stay first: FindBounds and SetShaped take it from field 0.
constexpr VertexField meshFields[] = {
    {VertexPart::Position, VertexFormat::Float3, offsetof(MeshVertex, position)},
    {VertexPart::Normal, VertexFormat::Float3, offsetof(MeshVertex, normal)},
    {VertexPart::Tangent, VertexFormat::Float4, offsetof(MeshVertex, tangent)},
    {VertexPart::Color, VertexFormat::Color32, offsetof(MeshVertex, color)},
    {VertexPart::Uv0, VertexFormat::Float2, offsetof(MeshVertex, uv0)},
    {VertexPart::Uv1, VertexFormat::Float2, offsetof(MeshVertex, uv1)},
};
// The first six offsets are those of MeshVertex, so a SkinnedVertex has to begin with the same
// layout.
constexpr VertexField skinnedFields[] = {
    meshFields[0],
    meshFields[1],
    meshFields[2],
    meshFields[3],
    meshFields[4],
    meshFields[5],
    {VertexPart::BoneWeights, VertexFormat::Float4, offsetof(SkinnedVertex, boneWeights)},
    {VertexPart::BoneIndices, VertexFormat::Short4, offsetof(SkinnedVertex, boneIndices)},
};

constexpr float limit = std::numeric_limits<float>::max();

// Starts inside out, so that the first point sets both corners. If none was added, min is still
// above max and Box gives an empty Bounds.
struct Corners {
  Vector3 min{limit}, max{-limit};

  void Add(const Vector3& point) {
    min = glm::min(min, point);
    max = glm::max(max, point);
  }
  Bounds Box() const { return min.x > max.x ? Bounds() : Bounds::FromMinMax(min, max); }
};

void TellField(const VertexField& field, size_t vertexSize) {
  auto part = GLuint(field.part);
  auto size = GLsizei(vertexSize);
  auto* offset = reinterpret_cast<const void*>(uintptr_t(field.offset));
  glEnableVertexAttribArray(part);
  if (field.format == VertexFormat::Short4) {
    glVertexAttribIPointer(part, 4, GL_UNSIGNED_SHORT, size, offset);
  } else if (field.format == VertexFormat::Color32) {
    // Normalized: a byte of 255 reaches the shader as 1.
    glVertexAttribPointer(part, 4, GL_UNSIGNED_BYTE, GL_TRUE, size, offset);
  } else {
    // The number of floats comes from the format's own number, so Float2, Float3 and Float4 must
    // count as 0, 1 and 2.
    glVertexAttribPointer(part, 2 + GLint(field.format), GL_FLOAT, GL_FALSE, size, offset);
  }
}

// Takes each four vertices as the corners of a square, in order round its edge, and makes two
// triangles of them: the second square gets 4, 5, 6 and 4, 6, 7. The cube's 24 vertices thus give
// 36 indices.
Mesh& Shared(std::string_view name, const std::vector<MeshVertex>& vertices) {
  auto& mesh = *new Mesh; // lives as long as the context
  mesh.SetName(name);
  mesh.SetVertices(vertices);
  std::vector<uint32_t> indices;
  for (uint32_t first = 0; first < vertices.size(); first += 4) {
    for (uint32_t corner : {0, 1, 2, 0, 2, 3}) indices.push_back(first + corner);
  }
  mesh.SetIndices(indices);
  return mesh;
}

// A square of side 1 whose front looks along the normal.
void AddSquare(std::vector<MeshVertex>& vertices, const Vector3& center, const Vector3& normal, const Vector3& up) {
  Vector3 right = cross(normal, up);
  // The corners go round the edge, as Shared expects. Corner (0, 1) lies half a unit against right
  // and half a unit along up from the center.
  for (Vector2 corner : {Vector2(0, 0), Vector2(0, 1), Vector2(1, 1), Vector2(1, 0)}) {
    MeshVertex vertex;
    vertex.position = center + right * (corner.x - 0.5f) + up * (corner.y - 0.5f);
    vertex.normal = normal;
    vertex.tangent = Vector4(right, 1);
    vertex.uv0 = vertex.uv1 = corner;
    vertices.push_back(vertex);
  }
}

} // namespace

const std::span<const VertexField> MeshVertex::Fields = meshFields;
const std::span<const VertexField> SkinnedVertex::Fields = skinnedFields;

Mesh::Mesh(MeshUse use) : use_(use) {
  // Opens a context if there is none yet; the calls below need one.
  GraphicsContext::Current();
  glGenVertexArrays(1, &vertexArray_);
  GLuint buffers[2];
  glGenBuffers(2, buffers);
  vertexBuffer_ = buffers[0];
  indexBuffer_ = buffers[1];
  gl::BindVertexArray(vertexArray_);
  // This binding is remembered by the vertex array, so SetIndices needs to bind only that to reach
  // the index buffer.
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer_);
}

Mesh::~Mesh() {
  gl::DeleteVertexArray(vertexArray_);
  GLuint buffers[] = {vertexBuffer_, indexBuffer_};
  glDeleteBuffers(2, buffers);
}

void Mesh::SetVertices(std::span<const std::byte> vertices, size_t size, std::span<const VertexField> fields) {
  gl::BindVertexArray(vertexArray_);
  glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer_);
  // The vertex array remembers the layout, which is told again only for another table of fields,
  // compared by address. The same table must therefore come with the same vertex size. TellField
  // also ties the fields to the bound array buffer, so that is bound before.
  if (fields_.data() != fields.data()) {
    for (const VertexField& field : fields_) glDisableVertexAttribArray(GLuint(field.part));
    for (const VertexField& field : fields) TellField(field, size);
    fields_ = fields;
  }
  vertexCount_ = vertices.size() / size;
  vertexSize_ = size;
  GLenum use = use_ == MeshUse::Changes ? GL_STREAM_DRAW : GL_STATIC_DRAW;
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices.size()), vertices.data(), use);
  DrawStatistics::CountUpload(vertices.size());
  // A changing mesh keeps no copy, and its bounds are left as they are.
  if (use_ == MeshUse::Changes) return;
  vertices_.assign(vertices.begin(), vertices.end());
  // Empty bone bounds make BoneBounds work them out anew from the new vertices.
  boneBounds_.clear();
  FindBounds();
}

void Mesh::SetIndices(std::span<const uint32_t> indices) {
  auto isThere = [this](uint32_t index) { return index < vertexCount_; };
  // Checked before anything is uploaded, so a throw leaves the old indices in place. Changing
  // meshes skip the check.
  if (use_ == MeshUse::Stays && !std::ranges::all_of(indices, isThere)) {
    throw std::out_of_range("mesh \"" + Name() + "\" has no such vertex");
  }
  gl::BindVertexArray(vertexArray_);
  GLenum use = use_ == MeshUse::Changes ? GL_STREAM_DRAW : GL_STATIC_DRAW;
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size_bytes()), indices.data(), use);
  DrawStatistics::CountUpload(indices.size_bytes());
  // Replaces any earlier division by one submesh of all indices; a finer one has to be set
  // afterwards.
  submeshes = {{0, uint32_t(indices.size())}};
  if (use_ == MeshUse::Stays) indices_.assign(indices.begin(), indices.end());
}

void Mesh::FindBounds() {
  Corners corners;
  for (size_t start = 0; start < vertices_.size(); start += vertexSize_) {
    corners.Add(*reinterpret_cast<const Vector3*>(&vertices_[start + fields_[0].offset]));
  }
  bounds = corners.Box();
}

const std::vector<Bounds>& Mesh::BoneBounds() const {
  // The result is kept until SetVertices clears it or the number of bind poses changes. Poses
  // replaced by as many others don't renew it.
  if (boneBounds_.size() == bindPoses.size()) return boneBounds_;
  std::vector<Corners> corners(bindPoses.size());
  for (const SkinnedVertex& vertex : Vertices<SkinnedVertex>()) {
    for (int i = 0; i < 4; i++) {
      uint16_t bone = vertex.boneIndices[i];
      // A vertex counts for each bone that moves it, up to four. Unused slots and bones without a
      // bind pose are passed over.
      if (vertex.boneWeights[i] <= 0 || bone >= corners.size()) continue;
      // The bind pose takes the vertex into the bone's own space, so the box can later move with
      // the bone.
      corners[bone].Add(Vector3(bindPoses[bone] * Vector4(vertex.position, 1)));
    }
  }
  boneBounds_.resize(corners.size());
  for (size_t i = 0; i < corners.size(); i++) boneBounds_[i] = corners[i].Box();
  return boneBounds_;
}

void Mesh::AddBlendShape(BlendShape shape) {
  if (std::ranges::find(blendShapes, shape.name, &BlendShape::name) != blendShapes.end()) {
    throw std::invalid_argument("the mesh has a shape of that name");
  }
  if (std::ranges::any_of(shape.changes, [&](const auto& change) { return change.vertex >= vertexCount_; })) {
    throw std::invalid_argument("the mesh has fewer vertices");
  }
  blendShapes.push_back(std::move(shape));
}

// Adds the weighted changes of each shape to a copy of the base's vertices: a change of (0, 2, 0)
// at weight 0.5 moves a vertex up by 1, and several shapes add up. The base must be of
// MeshUse::Stays, since only such a mesh has vertices to copy. Normals are not brought back to
// length 1.
void Mesh::SetShaped(const Mesh& base, std::span<const float> weights) {
  std::vector<std::byte> shaped = base.vertices_;
  auto change = [&](uint32_t vertex, const VertexField& field, const Vector3& by) {
    *reinterpret_cast<Vector3*>(&shaped[vertex * base.vertexSize_ + field.offset]) += by;
  };
  auto normal = std::ranges::find(base.fields_, VertexPart::Normal, &VertexField::part);
  // Weights beyond the last shape are ignored, and shapes without a weight stay out.
  for (size_t i = 0; i < std::min(weights.size(), base.blendShapes.size()); i++) {
    if (weights[i] == 0) continue;
    for (const BlendShape::Change& by : base.blendShapes[i].changes) {
      // The base may have been given fewer vertices since the shape was added.
      if (by.vertex >= base.vertexCount_) continue;
      change(by.vertex, base.fields_[0], by.position * weights[i]);
      if (normal != base.fields_.end()) change(by.vertex, *normal, by.normal * weights[i]);
    }
  }
  SetVertices(shaped, base.vertexSize_, base.fields_);
}

void Mesh::Bind() const {
  gl::BindVertexArray(vertexArray_);
}

Mesh& Mesh::Cube() {
  static Mesh& cube = []() -> Mesh& {
    std::vector<MeshVertex> vertices;
    for (Vector3 normal : {Right, -Right, Up, -Up, Forward, -Forward}) {
      // Up would be parallel to the normals of top and bottom and make their cross product zero,
      // so those two faces take Forward.
      AddSquare(vertices, normal * 0.5f, normal, normal.y == 0 ? Up : Forward);
    }
    return Shared("cube", vertices);
  }();
  return cube;
}

// Made at the first call and shared from then on, so a change to it shows wherever it is drawn.
Mesh& Mesh::Square() {
  static Mesh& square = []() -> Mesh& {
    std::vector<MeshVertex> vertices;
    AddSquare(vertices, {}, -Forward, Up);
    return Shared("square", vertices);
  }();
  return square;
}

} // namespace engine
