/*
 * Models a stone and a cluster of crystals from flat facets and renders them into a texture with a
 * camera and a light of their own. The two fill functions collect faces in a Facets, which then
 * hands its vertices and indices to a mesh. The constructor hangs both meshes under one object,
 * which Turn rotates as a whole. Colours and light change through materials and properties, so the
 * meshes are built only once.
 */
#include "Crystal.h"

#include <cmath>
#include <random>

#include "engine/draw/Properties.h"
#include "engine/math/Scalars.h"

namespace gallery {

using namespace engine;

namespace {

// Faces of one colour each, with sharp edges.
class Facets {
 public:
  // The corners go clockwise when seen from the front.
  void Add(std::initializer_list<Vector3> corners, float brightness) {
    // The normal comes from the first three corners alone and is given to all of them. No vertex
    // is shared between faces, which keeps the edges sharp; at least three corners are needed, and
    // the first three must not lie in one line.
    const Vector3* corner = corners.begin();
    Vector3 normal = normalize(cross(corner[1] - corner[0], corner[2] - corner[0]));
    // Clamped first, because a float beyond the range of a byte has no defined conversion.
    auto byte = uint8_t(std::clamp(brightness, 0.0f, 1.0f) * 255);
    // Taken before the corners are added: it is the index of this face's first vertex.
    auto first = uint32_t(vertices_.size());
    for (const Vector3& place : corners) {
      MeshVertex vertex;
      vertex.position = place;
      vertex.normal = normal;
      vertex.color = {byte, byte, byte};
      vertices_.push_back(vertex);
    }
    // A fan around the first corner: four corners starting at vertex 8 give the triangles 8, 9, 10
    // and 8, 10, 11.
    for (uint32_t i = 2; i < corners.size(); i++) indices_.insert(indices_.end(), {first, first + i - 1, first + i});
  }

  void Fill(Mesh& mesh) const {
    mesh.SetVertices(vertices_);
    mesh.SetIndices(indices_);
  }

  // The same pseudo-random numbers in every run.
  float Vary(float from, float to) { return from + (to - from) * float(random_() % 1000) / 1000; }

 private:
  std::vector<MeshVertex> vertices_;
  std::vector<uint32_t> indices_;
  // The fixed seed gives each Facets the same sequence. Another call of Vary, or another order of
  // calls, changes every shade and shape that follows.
  std::minstd_rand random_{7};
};

// A six-sided column with a pointed end. It grows from its foot along its direction.
void AddCrystal(Facets& facets, const Vector3& foot, const Vector3& direction, float length, float width) {
  constexpr int sides = 6;
  // Two axes at right angles to the direction, for the circle around it. A direction parallel to
  // (0.3, 0.1, 1) would make the cross product zero and leave no axis to normalize.
  Vector3 up = normalize(direction), right = normalize(cross(up, Vector3(0.3f, 0.1f, 1))), ahead = cross(right, up);
  auto around = [&](int side, float radius, float height) {
    float angle = float(side) * 2 * std::numbers::pi_v<float> / sides;
    return foot + up * height + (right * std::cos(angle) + ahead * std::sin(angle)) * radius;
  };
  // A little off the axis, so the point looks grown and not turned on a lathe.
  Vector3 tip = foot + up * length + right * width * 0.15f;
  for (int i = 0; i < sides; i++) {
    // The shoulder is higher at odd corners by a fifth of the width: 1.564 and 1.648 for the
    // largest crystal. The last face ends at corner 6, which is even like corner 0, so the ring
    // closes; an odd number of sides would leave a gap.
    float low = length * 0.68f + width * 0.2f * float(i % 2), next = length * 0.68f + width * 0.2f * float((i + 1) % 2);
    Vector3 a = around(i, width * 0.8f, 0), b = around(i + 1, width * 0.8f, 0);
    Vector3 c = around(i, width, low), d = around(i + 1, width, next);
    facets.Add({a, c, d, b}, facets.Vary(0.74f, 0.92f));
    facets.Add({c, tip, d}, facets.Vary(0.86f, 1));
  }
}

Mesh& FillStone(Mesh& mesh) {
  Facets facets;
  constexpr int sides = 11;
  constexpr float heights[] = {0.12f, -0.1f, -0.42f}, radii[] = {0.82f, 1.12f, 0.55f};
  // Three rings of corners, from the flat top over the widest part to the narrow foot. All are
  // made before any face, because neighbouring faces have to meet in the same varied corners.
  Vector3 rings[3][sides];
  for (int ring = 0; ring < 3; ring++) {
    for (int i = 0; i < sides; i++) {
      // Each ring is turned half a step, about 16 degrees, against the one above, so the sides
      // fall into slanted triangles.
      float angle = (float(i) + 0.5f * float(ring)) * 2 * std::numbers::pi_v<float> / sides;
      float radius = radii[ring] * facets.Vary(0.88f, 1.1f);
      rings[ring][i] = {std::cos(angle) * radius, heights[ring] + facets.Vary(-0.05f, 0.05f), std::sin(angle) * radius};
    }
  }
  const Vector3 middle(0, 0.2f, 0), bottom(0, -0.55f, 0);
  for (int i = 0; i < sides; i++) {
    // After corner 10 comes corner 0 again, which closes the stone.
    int next = (i + 1) % sides;
    facets.Add({middle, rings[0][next], rings[0][i]}, facets.Vary(0.85f, 1));
    for (int ring = 0; ring < 2; ring++) {
      facets.Add({rings[ring][i], rings[ring][next], rings[ring + 1][i]}, facets.Vary(0.7f, 0.95f));
      facets.Add({rings[ring][next], rings[ring + 1][next], rings[ring + 1][i]}, facets.Vary(0.7f, 0.95f));
    }
    facets.Add({rings[2][i], rings[2][next], bottom}, facets.Vary(0.6f, 0.8f));
  }
  facets.Fill(mesh);
  return mesh;
}

Mesh& FillCluster(Mesh& mesh) {
  // One Facets for all seven crystals: they end up in one mesh with one material. Their feet are
  // at height 0, inside the stone, whose top has its middle at 0.2.
  Facets facets;
  AddCrystal(facets, {0, 0, 0}, {0.05f, 1, 0}, 2.3f, 0.42f);
  AddCrystal(facets, {0.3f, 0, 0.1f}, {0.55f, 1, 0.1f}, 1.45f, 0.26f);
  AddCrystal(facets, {-0.3f, 0, -0.05f}, {-0.5f, 1, -0.2f}, 1.6f, 0.28f);
  AddCrystal(facets, {0.05f, 0, -0.35f}, {0.2f, 1, -0.7f}, 1.1f, 0.22f);
  AddCrystal(facets, {-0.1f, 0, 0.35f}, {-0.25f, 1, 0.75f}, 1.2f, 0.22f);
  AddCrystal(facets, {0.5f, 0, -0.25f}, {0.9f, 0.8f, -0.5f}, 0.7f, 0.15f);
  AddCrystal(facets, {-0.5f, 0, 0.25f}, {-0.9f, 0.7f, 0.4f}, 0.75f, 0.16f);
  facets.Fill(mesh);
  return mesh;
}

} // namespace

// The stone's renderer is made in the initializer list and hangs under cluster_. That works
// because cluster_, the meshes and the materials are declared before stone_; members are
// initialized in that order.
Crystal::Crystal() : stone_(Add(FillStone(stoneMesh_), stoneMaterial_)) {
  Add(FillCluster(crystalMesh_), crystalMaterial_);
  stoneMaterial_.SetColor(PropertyId("_Color"), {0.5f, 0.53f, 0.6f});
  // Follows both calls of Add, so the layer reaches both parts.
  cluster_.SetLayerDeep(layer);

  auto& camera = SceneObject::Create("crystal camera").Add<Camera>();
  camera.target = &target_;
  // A mask with one bit per layer: layer 8 gives 256.
  camera.layers = 1u << layer;
  camera.depth = -1; // before the canvas that shows it
  camera.fieldOfView = 30;
  camera.backgroundColor = {0.85f, 0.9f, 0.95f, 0};
  camera.Object().SetPosition({0, 2.1f, -6.2f});
  camera.Object().SetLocalEulerAngles({11, 0, 0});
  light_.Object().SetLocalEulerAngles({42, 38, 0});
}

MeshRenderer& Crystal::Add(Mesh& mesh, Material& material) {
  auto& renderer = SceneObject::Create("part", &cluster_).Add<MeshRenderer>();
  // The renderer keeps a pointer to the mesh, which therefore is a member of Crystal and not a
  // local.
  renderer.mesh = &mesh;
  renderer.SetMaterial(&material);
  return renderer;
}

void Crystal::SetColor(const Color& color) {
  crystalMaterial_.SetColor(PropertyId("_Color"), color);
}

void Crystal::SetLight(const Color& color, float brightness) {
  light_.color = color;
  // A brightness of 0.65 gives an intensity of 0.5225 and an ambient factor of 0.9425. The ambient
  // colour is a global property, so it isn't limited to this crystal's materials.
  light_.intensity = Lerp(0.1f, 0.75f, brightness);
  GlobalProperties().SetColor(PropertyId("AmbientColor"), Color(0.7f, 0.73f, 0.8f) * Lerp(0.65f, 1.1f, brightness));
}

void Crystal::Turn(float degrees) {
  // Wrapped at 360, so 350 and 20 more give 10. The angle stays small and keeps its precision
  // however long it turns.
  angle_ = Repeat(angle_ + degrees, 360);
  cluster_.SetLocalEulerAngles({0, angle_, 0});
}

} // namespace gallery
