#pragma once

#include "ui/images/RawImageEx.h"

// A raw image whose opacity may lie in a texture of its own: see SetAlphaTexture.
class SplitAlphaRawImage : public RawImageEx {
 protected:
  UIMaterials::Type GetDefaultShaderType() const override { return UIMaterials::Type::SplitAlpha; }

  COMPONENT(SplitAlphaRawImage, RawImageEx)
};
