#pragma once

#include "engine/base/Ref.h"
#include "engine/draw/Texture.h"
#include "engine/math/Rect.h"
#include "engine/math/Vectors.h"
#include "engine/objects/Asset.h"

namespace engine {

// A part of a texture that widgets draw as one picture. It refers to the texture; whoever loads both keeps it.
// Four-part values are left, bottom, right, top, in pixels of the texture.
class Sprite : public Asset {
 public:
  // All of a texture, under its name.
  explicit Sprite(Texture* texture);
  Sprite(Texture* texture, const Rect& rect, const Vector4& border = Vector4(0), const Vector4& padding = Vector4(0));

  Texture* GetTexture() const { return texture_.Get(); }
  // Its place in the texture, in pixels from the bottom, with the padding.
  const Rect& GetRect() const { return rect_; }
  Vector2 Size() const { return {rect_.width, rect_.height}; }
  // What stays unstretched when the sprite is drawn larger.
  const Vector4& Border() const { return border_; }
  // Transparent edges that were cut off when it was packed: something else lies there in the texture.
  const Vector4& Padding() const { return padding_; }

  Vector2 pivot{0.5f, 0.5f}; // its origin, as a share of its size
  float pixelsPerUnit = 1;   // how many of its pixels are as long as one unit of a canvas

  // Texture coordinates, 0 to 1: of what is drawn, and of the part inside the border.
  Vector4 OuterUv() const;
  Vector4 InnerUv() const;

 private:
  Ref<Texture> texture_;
  Rect rect_;
  Vector4 border_;
  Vector4 padding_;
};

} // namespace engine
