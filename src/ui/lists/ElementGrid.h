#pragma once

#include <algorithm>
#include <cstdint>

#include "ui/lists/DynamicElements.h"

// The places of elements that all have the size of one model: row by row, as many side by side as the view has room
// for, in its middle.
class ElementGrid {
 public:
  ElementGrid(const DynamicElements& view, int modelIndex, const engine::Vector2& gap)
      : step_(view.GetModelElementSize(modelIndex) + gap) {
    const float width = view.viewportSize().x + gap.x;
    columns_ = std::max(1, int32_t(width / step_.x));
    left_ = std::max((width - float(columns_) * step_.x) / 2, 0.0f);
  }

  engine::Vector2 PlaceOf(int32_t index) const {
    return {left_ + float(index % columns_) * step_.x, float(index / columns_) * step_.y};
  }

 private:
  engine::Vector2 step_;
  int32_t columns_ = 1;
  float left_ = 0;
};
