/*
 * Scales both axes alike by the smaller ratio of rectangle to reference size, or the larger for
 * FitOut: 200 by 100 over 100 by 100 gives 1 or 2.
 */
#include "ui/root/RectScaler.h"

#include "engine/ui/RectTransform.h"

void RectScaler::UpdateScale(bool force) {
  const engine::Vector2 size = Rectangle().Size();
  if (std::min({size.x, size.y, referenceSize.x, referenceSize.y}) <= 0) return;
  if (!force && (size == lastSize_ || !IsEnabled())) return;
  lastSize_ = size;
  const engine::Vector2 scales = size / referenceSize;
  const float scale = scaleMode == Mode::FitIn ? std::min(scales.x, scales.y) : std::max(scales.x, scales.y);
  Object().SetLocalScale({scale, scale, 1});
}
