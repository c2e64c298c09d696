#pragma once

#include "engine/draw/Renderer.h"
#include "engine/draw/TransformBuffer.h"

namespace engine {

// Draws one mesh many times at once, up to TransformBuffer::Most times. What differs between them besides the place
// goes into `properties` as lists, one value each: the shader finds its own by gl_InstanceID.
class InstancedRenderer : public Renderer {
 public:
  Ref<Mesh> mesh;
  std::vector<Matrix4> places; // in the world

  const Mesh* ShownMesh() const override { return places.empty() ? nullptr : mesh.Get(); }
  Bounds WorldBounds() const override;
  void Prepare(const Camera* /*camera*/) override { transforms_.Set(places); }

 protected:
  const TransformBuffer* Bones() const override { return &transforms_; }
  uint32_t Instances() const override { return uint32_t(transforms_.Count()); }

 private:
  TransformBuffer transforms_;

  COMPONENT(InstancedRenderer, Renderer, mesh)
};

} // namespace engine
