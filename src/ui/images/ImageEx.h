#pragma once

#include "engine/draw/Sprite.h"
#include "engine/ui/graphics/Image.h"
#include "ui/root/UIMaterials.h"

// An image that chooses its shader, and that masks leave whole on demand.
class ImageEx : public engine::Image {
 public:
  // A picture and the texture that holds its opacity, if it doesn't hold that itself.
  struct SpriteData {
    engine::Ref<engine::Sprite> sprite;
    engine::Ref<engine::Texture> alphaTexture;
  };
  virtual SpriteData GetSpriteData() const { return {GetSprite(), nullptr}; }
  virtual void SetSpriteData(const SpriteData& data) { SetSprite(data.sprite.Get()); }

  UIMaterials::Type shaderType = UIMaterials::Type::Default;
  bool clipping = true; // whether the masks above it clip it

  void SetClipRect(const engine::Rect& onCanvas, bool valid) override {
    Image::SetClipRect(onCanvas, valid && clipping);
  }

 protected:
  virtual UIMaterials::Type GetDefaultShaderType() const { return UIMaterials::Type::Basic; }
  engine::Material* DefaultMaterial() const override {
    return UIMaterials::Get(shaderType, false, GetDefaultShaderType());
  }
  void OnPopulateMesh(engine::UiMesh& mesh) override;

  COMPONENT(ImageEx, Image, shaderType, clipping)
};
