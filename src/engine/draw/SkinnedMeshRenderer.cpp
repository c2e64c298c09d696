/*
 * Gets a skinned mesh ready to draw and answers where its bones have put it. `Prepare` has to run
 * before a draw: it decides whether the camera is far, uploads the bone matrices and brings the
 * blend-shaped copy up to date. `ShownMesh` then prefers that copy, next the mesh for afar, and
 * last the full one. The bounds and vertex positions are worked out from the bones at the time of
 * the call instead.
 */
#include "engine/draw/SkinnedMeshRenderer.h"

#include <algorithm>

#include "engine/draw/Camera.h"
#include "engine/objects/SceneObject.h"

namespace engine {

void SkinnedMeshRenderer::SetBlendShapeWeight(size_t index, float weight) {
  // Weights skipped by growing the list start at 0, which leaves their shapes without effect.
  if (blendShapeWeights.size() <= index) blendShapeWeights.resize(index + 1);
  blendShapeWeights[index] = weight;
}

float SkinnedMeshRenderer::BlendShapeWeight(size_t index) const {
  return index < blendShapeWeights.size() ? blendShapeWeights[index] : 0;
}

// A bone that is missing or gone leaves its vertices to the object itself.
const Matrix4& SkinnedMeshRenderer::BoneToWorld(size_t index) const {
  SceneObject* bone = index < bones.size() ? bones[index].Get() : nullptr;
  return (bone ? *bone : Object()).LocalToWorld();
}

Vector3 SkinnedMeshRenderer::WorldPositionOf(size_t vertex) const {
  std::span<const SkinnedVertex> vertices = mesh ? mesh->Vertices<SkinnedVertex>() : std::span<const SkinnedVertex>();
  if (vertex >= vertices.size()) return Object().Position();
  const SkinnedVertex& at = vertices[vertex];
  Vector3 position(0);
  for (int i = 0; i < 4; i++) {
    size_t bone = at.boneIndices[i];
    if (at.boneWeights[i] <= 0 || bone >= mesh->bindPoses.size()) continue;
    // The bind pose takes the vertex into the bone's space, and the bone takes it into the world.
    // Weights are not normalized: 0.75 and 0.25 give a true mean, but a sum below 1 would pull the
    // result towards the world's origin.
    position += Vector3(BoneToWorld(bone) * mesh->bindPoses[bone] * Vector4(at.position, 1)) * at.boneWeights[i];
  }
  return position;
}

Bounds SkinnedMeshRenderer::WorldBounds() const {
  if (!mesh) return {};
  const std::vector<Bounds>& boxes = mesh->BoneBounds();
  if (boxes.empty()) return mesh->bounds.Transformed(Object().LocalToWorld());
  Bounds all = boxes[0].Transformed(BoneToWorld(0));
  // No bind pose is applied here, so the boxes have to be in the space of their bones.
  for (size_t i = 1; i < boxes.size(); i++) all.Encapsulate(boxes[i].Transformed(BoneToWorld(i)));
  return all;
}

void SkinnedMeshRenderer::Prepare(const Camera* camera) {
  if (!mesh) return;
  isFar_ = !camera || IsFarFrom(*camera);
  PlaceBones();
  Shape();
}

bool SkinnedMeshRenderer::IsFarFrom(const Camera& camera) const {
  const Matrix4 projection = camera.Projection();
  // An orthographic picture has the same scale at any distance, so 1 stands in for it.
  const float distance = camera.isOrthographic ? 1 : std::max(camera.DistanceTo(Vector3(BoneToWorld(0)[3])), 0.0f);
  // Metres that a pixel covers in height: with `projection[1][1]` = 1, 1000 pixels and a distance
  // of 4 it is 2 * 4 / 1000 = 0.008, which is beyond 0.006 and so far.
  return 2 * distance / (projection[1][1] * camera.PixelRect().height) > afar;
}

void SkinnedMeshRenderer::PlaceBones() {
  std::vector<Matrix4> toWorld;
  toWorld.reserve(mesh->bindPoses.size());
  // The count so far is the index of the bone that belongs to this bind pose.
  for (const Matrix4& bindPose : mesh->bindPoses) toWorld.push_back(BoneToWorld(toWorld.size()) * bindPose);
  bonesInWorld_.Set(toWorld);
}

void SkinnedMeshRenderer::Shape() {
  bool isShaped = std::ranges::any_of(blendShapeWeights, [](float weight) { return weight != 0; });
  // A copy made from another mesh has the wrong indices and submeshes, so it is dropped even if
  // the weights stayed the same.
  if (!isShaped || shapedFrom_ != mesh) shaped_.reset();
  if (!isShaped || (shaped_ && shapedWeights_ == blendShapeWeights)) return;
  if (!shaped_) {
    shaped_ = std::make_unique<Mesh>(MeshUse::Changes);
    shaped_->SetIndices(mesh->Indices());
    shaped_->submeshes = mesh->submeshes;
    shapedFrom_ = mesh;
  }
  shapedWeights_ = blendShapeWeights;
  std::vector<float> shares = blendShapeWeights;
  // Weights count to 100, shares to 1: 50 becomes 0.5.
  for (float& share : shares) share /= 100;
  shaped_->SetShaped(*mesh, shares);
}

} // namespace engine
