#pragma once

#include <cstddef>
#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "engine/math/Bounds.h"
#include "engine/math/Color.h"
#include "engine/objects/Asset.h"

namespace engine {

// What shaders call the parts of a vertex: position, normal, tangent, color, uv0 to uv3, boneWeights, boneIndices.
enum class VertexPart : uint8_t { Position, Normal, Tangent, Color, Uv0, Uv1, Uv2, Uv3, BoneWeights, BoneIndices };
enum class VertexFormat : uint8_t { Float2, Float3, Float4, Color32, Short4 };

struct VertexField {
  VertexPart part;
  VertexFormat format;
  uint16_t offset;
};

// The vertices of solid things. Any plain struct with such a table serves, when that begins with a Float3 position.
struct MeshVertex {
  Vector3 position;
  Vector3 normal;
  Vector4 tangent;
  Color32 color{255, 255, 255};
  Vector2 uv0;
  Vector2 uv1;

  static const std::span<const VertexField> Fields;
};

struct SkinnedVertex : MeshVertex {
  Vector4 boneWeights; // their sum is 1
  uint16_t boneIndices[4] = {};

  static const std::span<const VertexField> Fields;
};

// A part of a mesh that is drawn with a material of its own.
struct Submesh {
  uint32_t firstIndex = 0;
  uint32_t indexCount = 0;
};

// How a mesh differs when its weight is full.
struct BlendShape {
  struct Change {
    uint32_t vertex;
    Vector3 position;
    Vector3 normal;
  };
  std::string name;
  std::vector<Change> changes;
};

// One that changes often is given new memory each time, so that nobody waits for the drawing of the last frame.
// One that stays keeps its vertices readable.
enum class MeshUse : uint8_t { Stays, Changes };

// Triangles that can be drawn; their corners go clockwise when seen from the front.
class Mesh : public Asset {
 public:
  explicit Mesh(MeshUse use = MeshUse::Stays);
  ~Mesh() override;
  Mesh(const Mesh&) = delete;

  template <class Vertex>
  void SetVertices(std::span<const Vertex> vertices) {
    SetVertices(std::as_bytes(vertices), sizeof(Vertex), Vertex::Fields);
  }
  template <class Vertex>
  void SetVertices(const std::vector<Vertex>& vertices) {
    SetVertices(std::span(vertices));
  }
  // Three a triangle, all in one submesh. Those of a mesh that stays are checked against its vertices.
  void SetIndices(std::span<const uint32_t> indices);

  std::vector<Submesh> submeshes;
  Bounds bounds; // in its own space; set with the vertices of a mesh that stays
  std::vector<BlendShape> blendShapes;
  // Throws std::invalid_argument when there is one of its name, or when it changes vertices that there aren't.
  void AddBlendShape(BlendShape shape);

  // For skinned meshes: from the mesh's space into each bone's, at rest.
  std::vector<Matrix4> bindPoses;
  // In each bone's space, around the vertices that it moves. Found once the bind poses are set.
  const std::vector<Bounds>& BoneBounds() const;

  // Takes the vertices of another mesh, changed by its blend shapes; full weights are 1.
  void SetShaped(const Mesh& base, std::span<const float> weights);

  size_t VertexCount() const { return vertexCount_; }
  template <class Vertex>
  std::span<const Vertex> Vertices() const {
    if (fields_.data() != Vertex::Fields.data()) return {};
    return {reinterpret_cast<const Vertex*>(vertices_.data()), vertices_.size() / sizeof(Vertex)};
  }
  std::span<const uint32_t> Indices() const { return indices_; }

  // For drawing code only.
  void Bind() const;

  // A cube of side 1 and an upright square of side 1 that faces -z.
  static Mesh& Cube();
  static Mesh& Square();

 private:
  void SetVertices(std::span<const std::byte> vertices, size_t size, std::span<const VertexField> fields);
  void FindBounds();

  MeshUse use_;
  uint32_t vertexArray_ = 0;
  uint32_t vertexBuffer_ = 0;
  uint32_t indexBuffer_ = 0;
  size_t vertexCount_ = 0;
  size_t vertexSize_ = 0;
  std::span<const VertexField> fields_;
  std::vector<std::byte> vertices_;
  std::vector<uint32_t> indices_;
  mutable std::vector<Bounds> boneBounds_;
};

} // namespace engine
