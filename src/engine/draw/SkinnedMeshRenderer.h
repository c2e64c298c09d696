#pragma once

#include "engine/draw/Renderer.h"
#include "engine/draw/TransformBuffer.h"
#include "engine/objects/SceneObject.h"

namespace engine {

// Draws a mesh whose vertices follow bones and which changes with its blend shapes.
class SkinnedMeshRenderer : public Renderer {
 public:
  Ref<Mesh> mesh;
  std::vector<Ref<SceneObject>> bones; // as many as the mesh has bind poses
  // One for each blend shape, 0 to 100; what is missing counts as 0.
  std::vector<float> blendShapeWeights;

  void SetBlendShapeWeight(size_t index, float weight);
  float BlendShapeWeight(size_t index) const;

  // Where the bones have that vertex now, without blend shapes; the object's place when there is none.
  Vector3 WorldPositionOf(size_t vertex) const;

  const Mesh* ShownMesh() const override { return shaped_ ? shaped_.get() : mesh.Get(); }
  Bounds WorldBounds() const override;
  void Prepare(const Camera* camera) override;

 protected:
  const TransformBuffer* Bones() const override { return bonesInWorld_.Count() > 0 ? &bonesInWorld_ : nullptr; }

 private:
  const Matrix4& BoneToWorld(size_t index) const;
  void PlaceBones();
  void Shape();

  TransformBuffer bonesInWorld_;
  std::unique_ptr<Mesh> shaped_; // null while all weights are 0
  Ref<Mesh> shapedFrom_;
  std::vector<float> shapedWeights_;

  COMPONENT(SkinnedMeshRenderer, Renderer, mesh, bones, blendShapeWeights)
};

} // namespace engine
