#include "engine/draw/SkinnedMeshRenderer.h"

#include <algorithm>

#include "engine/objects/SceneObject.h"

namespace engine {

void SkinnedMeshRenderer::SetBlendShapeWeight(size_t index, float weight) {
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

Bounds SkinnedMeshRenderer::WorldBounds() const {
  if (!mesh) return {};
  const std::vector<Bounds>& boxes = mesh->BoneBounds();
  if (boxes.empty()) return mesh->bounds.Transformed(Object().LocalToWorld());
  Bounds all = boxes[0].Transformed(BoneToWorld(0));
  for (size_t i = 1; i < boxes.size(); i++) all.Encapsulate(boxes[i].Transformed(BoneToWorld(i)));
  return all;
}

void SkinnedMeshRenderer::Prepare(const Camera*) {
  if (!mesh) return;
  PlaceBones();
  Shape();
}

void SkinnedMeshRenderer::PlaceBones() {
  std::vector<Matrix4> toWorld;
  toWorld.reserve(mesh->bindPoses.size());
  for (const Matrix4& bindPose : mesh->bindPoses) toWorld.push_back(BoneToWorld(toWorld.size()) * bindPose);
  bonesInWorld_.Set(toWorld);
}

void SkinnedMeshRenderer::Shape() {
  bool isShaped = std::ranges::any_of(blendShapeWeights, [](float weight) { return weight != 0; });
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
  for (float& share : shares) share /= 100;
  shaped_->SetShaped(*mesh, shares);
}

} // namespace engine
