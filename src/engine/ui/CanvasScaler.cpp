#include "engine/ui/CanvasScaler.h"

#include <algorithm>
#include <cmath>

#include "engine/math/Scalars.h"
#include "engine/ui/Canvas.h"

namespace engine {

float CanvasScaler::ScaleFor(const Vector2& screenSize) const {
  Vector2 scales = screenSize / max(referenceResolution, Vector2(1));
  switch (screenMatchMode) {
    case ScreenMatchMode::Expand:
      return std::min(scales.x, scales.y);
    case ScreenMatchMode::Shrink:
      return std::max(scales.x, scales.y);
    case ScreenMatchMode::MatchWidthOrHeight:
      break;
  }
  // Half way between twice and half as large is the same size: the logarithms are blended.
  return std::exp2(Lerp(std::log2(scales.x), std::log2(scales.y), matchWidthOrHeight));
}

void CanvasScaler::HandleScaleWithScreenSize() {
  if (auto* canvas = Get<Canvas>()) canvas->SetScaleFactor(ScaleFor(canvas->PixelSize()));
}

} // namespace engine
