#pragma once

#include "engine/ui/LayoutGroup.h"

namespace engine {

enum class GridConstraint : int32_t {
  Flexible, // as many columns as the width takes
  FixedColumnCount,
  FixedRowCount, // filled column by column, the others row by row
};
ENUM_NAMES(GridConstraint, Flexible, FixedColumnCount, FixedRowCount)

// Places its children in equal cells.
class GridLayoutGroup final : public LayoutGroup {
 public:
  const Vector2& CellSize() const { return cellSize_; }
  void SetCellSize(const Vector2& size) { Change(cellSize_, size); }
  const Vector2& Spacing() const { return spacing_; }
  void SetSpacing(const Vector2& spacing) { Change(spacing_, spacing); }
  GridConstraint Constraint() const { return constraint_; }
  int ConstraintCount() const { return constraintCount_; }
  void SetConstraint(GridConstraint constraint, int count);

 private:
  LayoutSizes MeasureChildren(Axis axis) override;
  void Arrange(Axis axis) override;
  int CellsAlong(Axis axis);
  float LengthOf(int cells, Axis axis) const;

  Vector2 cellSize_{100, 100};
  Vector2 spacing_{0, 0};
  GridConstraint constraint_ = GridConstraint::Flexible;
  int constraintCount_ = 1;

  COMPONENT(GridLayoutGroup, LayoutGroup, cellSize_, spacing_, constraint_, constraintCount_)
};

} // namespace engine
