/*
 * Passes sprite and alpha texture on together, and picks the default shader from them.
 */
#include "ui/images/SplitAlphaImage.h"

void SplitAlphaImage::SetSpriteData(const SpriteData& data) {
  SetSprite(data.sprite.Get());
  SetAlphaTexture(data.alphaTexture.Get());
}

UIMaterials::Type SplitAlphaImage::GetDefaultShaderType() const {
  using enum UIMaterials::Type;
  const engine::Sprite* sprite = ShownSprite();
  if (GetAlphaTexture() || !sprite) return SplitAlpha;
  const engine::Vector2 size = sprite->Size();
  // Without an alpha texture the longer side decides: 64 by 128 gives SplitAlphaOneTexU, a square
  // SplitAlpha.
  return size.x < size.y ? SplitAlphaOneTexU : size.x > size.y ? SplitAlphaOneTexV : SplitAlpha;
}
