#pragma once

#include "engine/ui/graphics/RawImage.h"
#include "ui/root/UIMaterials.h"

namespace engine {
class Sprite;
}

// A raw image that chooses its shader, and that masks leave whole on demand.
class RawImageEx : public engine::RawImage {
 public:
  UIMaterials::Type shaderType = UIMaterials::Type::Default;
  bool clipping = true; // whether the masks above it clip it

  // Shows the part of its texture in which the sprite lies; without one nothing changes.
  void SetUVRect(const engine::Sprite* sprite);
  void SetClipRect(const engine::Rect& onCanvas, bool valid) override {
    RawImage::SetClipRect(onCanvas, valid && clipping);
  }

 protected:
  virtual UIMaterials::Type GetDefaultShaderType() const { return UIMaterials::Type::Basic; }
  engine::Material* DefaultMaterial() const override {
    return UIMaterials::Get(shaderType, false, GetDefaultShaderType());
  }
  void OnPopulateMesh(engine::UiMesh& mesh) override;

  COMPONENT(RawImageEx, RawImage, shaderType, clipping)
};
