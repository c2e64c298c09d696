#pragma once

#include "engine/ui/graphics/RawImage.h"
#include "ui/root/UIMaterials.h"

// A raw image that chooses its shader.
class RawImageEx : public engine::RawImage {
 public:
  UIMaterials::Type shaderType = UIMaterials::Type::Default;

 protected:
  virtual UIMaterials::Type GetDefaultShaderType() const { return UIMaterials::Type::Basic; }

  COMPONENT(RawImageEx, RawImage, shaderType)
};
