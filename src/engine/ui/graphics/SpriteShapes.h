#pragma once

#include "engine/math/Color.h"
#include "engine/math/Rect.h"
#include "engine/ui/graphics/Image.h"

namespace engine {

class Sprite;
class UiMesh;

// Where a sprite is drawn in a rectangle: without the padding, which is cut off, and on demand with its own
// proportions, in the largest size that fits at the pivot.
Rect PlaceOfSprite(const Sprite& sprite, bool preserveAspect, const Vector2& pivot, Rect rect);

// With its border along the edges; the rest is stretched or repeated. Where the rectangle has no room for the border,
// that becomes smaller.
void AddBorderedSprite(UiMesh& mesh, const Sprite& sprite, const Rect& rect, const Color32& color, bool isTiled,
                       bool hasCenter);

struct Filling {
  FillMethod method;
  FillOrigin origin;
  bool clockwise;
  float amount; // 0 to 1
};
// The filled part of a rectangle; uv are the texture coordinates of the whole one.
void AddFilled(UiMesh& mesh, const Rect& place, const Vector4& uv, const Color32& color, const Filling& filling);

} // namespace engine
