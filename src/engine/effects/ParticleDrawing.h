#pragma once

#include <optional>

#include "engine/effects/ParticleSystem.h"

namespace engine {

// Makes the squares and meshes of particles, in the world.
struct ParticleDrawing {
  Matrix4 toWorld;   // from the space of the particles
  Quaternion turned; // how that space is turned
  Quaternion camera;
  std::vector<MeshVertex>& vertices;
  std::vector<uint32_t>& indices;

  void Add(const ParticleEmitter& emitter, const Particle& particle);

 private:
  void AddMesh(const Mesh& mesh, const Vector3& position, const Quaternion& rotation, float size, MeshVertex vertex);
};

// Somewhere on the surface; nothing for a mesh without readable triangles.
std::optional<Vector3> PointOn(const Mesh& mesh, Random& random);

} // namespace engine
