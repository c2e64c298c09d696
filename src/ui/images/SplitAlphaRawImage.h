#pragma once

#include "ui/images/RawImageEx.h"

// A large picture, loaded while its page is there already: until then nothing is drawn. Its opacity may lie in a
// texture of its own: see SetAlphaTexture.
class SplitAlphaRawImage : public RawImageEx {
 protected:
  void OnPopulateMesh(engine::UiMesh& mesh) override {
    if (GetTexture()) RawImageEx::OnPopulateMesh(mesh);
  }
  UIMaterials::Type GetDefaultShaderType() const override { return UIMaterials::Type::SplitAlpha; }

  COMPONENT(SplitAlphaRawImage, RawImageEx)
};
