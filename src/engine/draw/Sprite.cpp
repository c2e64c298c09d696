/*
 * Turns a sprite's pixel rectangle, less its padding or its border, into texture coordinates.
 */
#include "engine/draw/Sprite.h"

namespace engine {
namespace {

// The corners of the rectangle without its margins, as texture coordinates.
Vector4 UvInside(const Rect& rect, const Vector4& margins, const Texture* texture) {
  if (!texture) return Vector4(0);
  const Vector2 size = texture->Size();
  // With a texture 100 wide, a rectangle from 10 to 30 and margins of 2 and 3, u runs from 0.12 to
  // 0.27.
  const Vector2 min = (rect.Min() + Vector2(margins.x, margins.y)) / size;
  const Vector2 max = (rect.Max() - Vector2(margins.z, margins.w)) / size;
  return {min, max};
}

} // namespace

// Reads the texture's size at once, so it must not be null here.
Sprite::Sprite(Texture* texture) : Sprite(texture, {0, 0, texture->Size().x, texture->Size().y}) {
  SetName(texture->Name());
}

Sprite::Sprite(Texture* texture, const Rect& rect, const Vector4& border, const Vector4& padding)
    : texture_(texture), rect_(rect), border_(border), padding_(padding) {}

Vector4 Sprite::OuterUv() const {
  return UvInside(rect_, padding_, GetTexture());
}

Vector4 Sprite::InnerUv() const {
  // The border is measured from the edge of the whole rectangle, not from inside the padding.
  return UvInside(rect_, border_, GetTexture());
}

} // namespace engine
