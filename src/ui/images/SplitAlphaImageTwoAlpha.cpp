/*
 * Gives each object its own default material, made on first request, and sets the second alpha
 * texture after the base class has updated the material.
 */
#include "ui/images/SplitAlphaImageTwoAlpha.h"

engine::Material* SplitAlphaImageTwoAlpha::DefaultMaterial() const {
  if (!ownMaterial_) ownMaterial_ = std::make_unique<engine::Material>("Zun/UI/SplitAlphaBlendTwoAlpha");
  return ownMaterial_.get();
}

void SplitAlphaImageTwoAlpha::UpdateMaterial() {
  static const int alphaTex2 = engine::PropertyId("_AlphaTex2");
  SplitAlphaImage::UpdateMaterial();
  if (engine::Material* material = GetMaterial()) material->SetTexture(alphaTex2, alphaTexture2.Get());
}
