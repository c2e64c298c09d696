#pragma once

#include "engine/ui/RectTransform.h"

namespace engine {

// Makes it fill its parent, from then on too, but for margins: left, bottom, right, top.
inline void Stretch(RectTransform& rectangle, const Vector4& margins = Vector4(0)) {
  rectangle.SetAnchors({0, 0}, {1, 1});
  Vector2 smaller = -Vector2(margins) - Vector2(margins.z, margins.w);
  rectangle.SetSizeDelta(smaller);
  rectangle.SetAnchoredPosition(Vector2(margins) + smaller * rectangle.Pivot());
}

} // namespace engine
