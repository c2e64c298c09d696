#pragma once

#include <memory>

#include "engine/draw/Material.h"
#include "ui/images/SplitAlphaImage.h"

// The same with a second texture that takes away of its opacity: a picture behind a moving mask.
class SplitAlphaImageTwoAlpha : public SplitAlphaImage {
 public:
  engine::Ref<engine::Texture> alphaTexture2; // counts from the next time that the material is dirty

 protected:
  engine::Material* DefaultMaterial() const override;
  void UpdateMaterial() override;

 private:
  mutable std::unique_ptr<engine::Material> ownMaterial_;

  COMPONENT(SplitAlphaImageTwoAlpha, SplitAlphaImage, alphaTexture2)
};
