#pragma once

#include "ui/images/ImageEx.h"

// An image whose opacity may lie in a texture of its own: see SetAlphaTexture. Without one the picture's own counts.
class SplitAlphaImage : public ImageEx {
 public:
  SpriteData GetSpriteData() const override { return {GetSprite(), GetAlphaTexture()}; }
  void SetSpriteData(const SpriteData& data) override;

 protected:
  UIMaterials::Type GetDefaultShaderType() const override;

  COMPONENT(SplitAlphaImage, ImageEx)
};
