#pragma once

#include <span>

#include "engine/math/Rect.h"
#include "engine/ui/graphics/MeshEffect.h"

namespace engine {
struct UiVertex;
}

// What a side colour stretches over.
enum class SideColorRangeType : int32_t {
  Quad, // each quad, such as a letter
  Rect, // the whole widget with all that lies on it
};
ENUM_NAMES(SideColorRangeType, Quad, Rect)

// Tints a widget from side to side. Whoever changes a field calls SetDirty.
class SideColor : public engine::MeshEffect {
 public:
  using RangeType = SideColorRangeType;
  RangeType rangeType = RangeType::Rect;
  engine::Color left = engine::Color::White, right = left, top = left, bottom = left;
  float shiftHorizontal = 0, shiftVertical = 0; // moves the middle between the colours

  void ModifyMesh(engine::UiMesh& mesh) override;

 private:
  void Tint(std::span<engine::UiVertex> vertices, const engine::Rect& range) const;

  COMPONENT(SideColor, MeshEffect, rangeType, left, right, top, bottom, shiftHorizontal, shiftVertical)
};
