#pragma once

#include "engine/ui/graphics/MeshGraphic.h"

namespace engine {

// Shows a texture, or a part of it; its colour alone when it has none.
class RawImage : public MeshGraphic {
 public:
  Texture* GetTexture() const { return texture_.Get(); }
  void SetTexture(Texture* texture);
  // The part that fills the rectangle, in texture coordinates. What lies beyond 0 to 1 is up to the texture's wrap.
  Rect UvRect() const { return {uvCorner_.x, uvCorner_.y, uvSize_.x, uvSize_.y}; }
  void SetUvRect(const Rect& part);

 protected:
  Texture* MainTexture() const override { return texture_.Get(); }
  void OnPopulateMesh(UiMesh& mesh) override;

 private:
  Ref<Texture> texture_;
  Vector2 uvCorner_{0, 0};
  Vector2 uvSize_{1, 1};

  COMPONENT(RawImage, MeshGraphic, texture_, uvCorner_, uvSize_)
};

} // namespace engine
