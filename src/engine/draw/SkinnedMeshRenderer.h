#pragma once

#include "engine/draw/Renderer.h"
#include "engine/draw/TransformBuffer.h"
#include "engine/objects/SceneObject.h"

namespace engine {

// Draws a mesh whose vertices follow bones and which changes with its blend shapes.
class SkinnedMeshRenderer : public Renderer {
 public:
  // From where a pixel shows more than so many metres, `meshFromAfar` is drawn.
  static inline float afar = 0.006f;

  Ref<Mesh> mesh;
  Ref<Mesh> meshFromAfar; // the same with fewer vertices, on the same bones, also for its shadow; null: there is none
  std::vector<Ref<SceneObject>> bones; // as many as the mesh has bind poses
  // One for each blend shape, 0 to 100; what is missing counts as 0.
  std::vector<float> blendShapeWeights;

  void SetBlendShapeWeight(size_t index, float weight);
  float BlendShapeWeight(size_t index) const;

  // Where the bones have that vertex now, without blend shapes; the object's place when there is none.
  Vector3 WorldPositionOf(size_t vertex) const;

  const Mesh* ShownMesh() const override {
    return shaped_ ? shaped_.get() : isFar_ && meshFromAfar ? meshFromAfar.Get() : mesh.Get();
  }
  Bounds WorldBounds() const override;
  void Prepare(const Camera* camera) override;

 protected:
  const TransformBuffer* Bones() const override { return bonesInWorld_.Count() > 0 ? &bonesInWorld_ : nullptr; }

 private:
  bool IsFarFrom(const Camera& camera) const;
  const Matrix4& BoneToWorld(size_t index) const;
  void PlaceBones();
  void Shape();

  TransformBuffer bonesInWorld_;
  std::unique_ptr<Mesh> shaped_; // null while all weights are 0
  Ref<Mesh> shapedFrom_;
  std::vector<float> shapedWeights_;
  bool isFar_ = false;

  COMPONENT(SkinnedMeshRenderer, Renderer, mesh, meshFromAfar, bones, blendShapeWeights)
};

} // namespace engine
