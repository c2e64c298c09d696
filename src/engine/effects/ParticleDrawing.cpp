/*
 * Turns particles into triangles in the world and appends them to the caller's two arrays. Add
 * works out a particle's colour, size and place, then builds a square of four corners or, when the
 * emitter has a mesh, has AddMesh copy that. Both take the vertex count from before as the base of
 * their indices, so one pair of arrays holds a whole system. PointOn draws a random place on a
 * mesh's triangles, where ParticleSystem lets particles begin.
 */
#include "engine/effects/ParticleDrawing.h"

#include <algorithm>
#include <cmath>

#include "engine/math/Rotations.h"
#include "engine/math/Scalars.h"

namespace engine {

void ParticleDrawing::Add(const ParticleEmitter& emitter, const Particle& particle) {
  float age = particle.Age();
  MeshVertex vertex;
  vertex.color = Color32(particle.color * emitter.color.Evaluate(age));
  vertex.uv1 = emitter.look;
  Vector3 position = toWorld * Vector4(particle.position, 1);
  // The length of that column is the scale along y; for particles in the world's space the matrix
  // is the identity and it is 1.
  float size = particle.size * emitter.size.Share(age) * length(Vector3(toWorld[1]));
  if (emitter.mesh) return AddMesh(*emitter.mesh, position, turned * FromEuler(particle.rotation), size, vertex);

  Quaternion facing = camera;
  if (emitter.facing == ParticleFacing::Ground) facing = AngleAxis(90, Right);
  if (emitter.facing == ParticleFacing::Free) {
    facing = turned * FromEuler(particle.rotation);
  } else {
    facing = facing * AngleAxis(particle.rotation.z, Forward);
  }
  Vector3 right = facing * Right, up = facing * Up;
  float height = size;
  if (emitter.facing == ParticleFacing::Ahead) {
    Vector3 way = toWorld * Vector4(particle.velocity, 0);
    Vector3 ahead = camera * Forward, seen = way - ahead * dot(way, ahead);
    // One that flies straight at the camera leaves nothing to normalize, so it keeps the axes from
    // above.
    if (length(seen) > 1e-5f) {
      up = normalize(seen);
      right = cross(up, ahead);
    }
    height += length(seen) * emitter.stretch;
  }
  right *= size * emitter.aspect * 0.5f;
  up *= height * 0.5f;

  int columns = std::max(emitter.columns, 1), rows = std::max(emitter.rows, 1), count = columns * rows;
  float share = particle.frame + (emitter.frames.keys.empty() ? 0 : emitter.frames.Evaluate(age));
  // The little more keeps "frame 3 of 16" from becoming frame 2.
  int frame = std::clamp(ToWhole(std::floor(share * float(count) + 1e-3f)), 0, count - 1);
  Vector2 cell(1.0f / float(columns), 1.0f / float(rows));
  // Frames count from the top row, v from the bottom: of 4 by 4, frame 5 is in column 1 and row 4
  // - 1 - 1 = 2.
  Vector2 corner(float(frame % columns), float(rows - 1 - frame / columns));

  auto first = uint32_t(vertices.size());
  vertex.normal = -(facing * Forward);
  for (Vector2 place : {Vector2(0, 0), Vector2(0, 1), Vector2(1, 1), Vector2(1, 0)}) {
    vertex.position = position + right * (place.x * 2 - 1) + up * (place.y * 2 - 1);
    vertex.uv0 = (corner + place) * cell;
    vertices.push_back(vertex);
  }
  for (uint32_t index : {0, 1, 2, 0, 2, 3}) indices.push_back(first + index);
}

void ParticleDrawing::AddMesh(const Mesh& mesh, const Vector3& position, const Quaternion& rotation, float size,
                              MeshVertex vertex) {
  auto first = uint32_t(vertices.size());
  Color tint = vertex.color;
  for (const MeshVertex& own : mesh.Vertices<MeshVertex>()) {
    vertex.position = position + rotation * (own.position * size);
    vertex.normal = rotation * own.normal;
    vertex.uv0 = own.uv0;
    vertex.color = Color32(tint * Color(own.color));
    vertices.push_back(vertex);
  }
  // Indices without vertices of their own would point into those of the next particle.
  if (vertices.size() == first) return;
  for (uint32_t index : mesh.Indices()) indices.push_back(first + index);
}

std::optional<Vector3> PointOn(const Mesh& mesh, Random& random) {
  std::span<const MeshVertex> vertices = mesh.Vertices<MeshVertex>();
  std::span<const uint32_t> indices = mesh.Indices();
  if (vertices.empty() || indices.size() < 3) return std::nullopt;
  size_t triangle = size_t(random.Int(0, int32_t(indices.size() / 3))) * 3;
  float a = random.Unit(), b = random.Unit();
  // Shares beyond the diagonal lie outside the triangle and are folded back: 0.7 and 0.6 become
  // 0.3 and 0.4.
  if (a + b > 1) a = 1 - a, b = 1 - b;
  const Vector3& corner = vertices[indices[triangle]].position;
  return corner + (vertices[indices[triangle + 1]].position - corner) * a +
         (vertices[indices[triangle + 2]].position - corner) * b;
}

} // namespace engine
