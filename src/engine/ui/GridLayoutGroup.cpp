/*
 * Measures and places children in a grid of equal cells. Both steps rest on the number of cells
 * along an axis, which follows from the constraint and the child count. With a flexible constraint
 * the row count depends on the group's width, so widths must be set before heights are measured.
 */
#include "engine/ui/GridLayoutGroup.h"

#include <algorithm>
#include <cmath>

#include "engine/math/Scalars.h"

namespace engine {

void GridLayoutGroup::SetConstraint(GridConstraint constraint, int count) {
  Change(constraint_, constraint);
  Change(constraintCount_, count);
}

float GridLayoutGroup::LengthOf(int cells, Axis axis) const {
  // There is no spacing after the last cell: 3 cells of 100 with spacing 10 take 3 * 110 - 10 =
  // 320.
  return cells > 0 ? float(cells) * (cellSize_[axis] + spacing_[axis]) - spacing_[axis] : 0;
}

int GridLayoutGroup::CellsAlong(Axis axis) {
  int count = int(Children().size());
  if (count == 0) return 0;
  // Rounds up, so that a partly filled line counts: 7 children in lines of 3 need 9 / 3 = 3 lines.
  auto linesOf = [count](int cells) { return (count + cells - 1) / cells; };
  int fixed = std::clamp(constraintCount_, 1, count);
  if (constraint_ == GridConstraint::FixedRowCount) return axis == AxisY ? fixed : linesOf(fixed);

  int columns = fixed;
  if (constraint_ == GridConstraint::Flexible) {
    constexpr float noise = 0.001f;
    float step = cellSize_.x + spacing_.x;
    // The spacing is added to the room because the last cell needs none: room 320, cells of 100
    // and spacing 10 give 330 / 110 = 3 columns.
    float fitting = step > 0 ? (RoomAlong(AxisX) + spacing_.x + noise) / step : float(count);
    columns = std::clamp(ToWhole(fitting), 1, count);
  }
  return axis == AxisX ? columns : linesOf(columns);
}

LayoutSizes GridLayoutGroup::MeasureChildren(Axis axis) {
  int least = 0, preferred = 0;
  // The width isn't settled yet, so the room can't tell the columns. One column is the least, a
  // roughly square grid is preferred: 7 children ask for 3 columns.
  if (axis == AxisX && constraint_ == GridConstraint::Flexible) {
    least = Children().empty() ? 0 : 1;
    preferred = int(std::ceil(std::sqrt(float(Children().size()))));
  } else {
    least = preferred = CellsAlong(axis);
  }
  float padding = Padding().Along(axis);
  return {LengthOf(least, axis) + padding, LengthOf(preferred, axis) + padding, -1};
}

void GridLayoutGroup::Arrange(Axis axis) {
  int cells = CellsAlong(axis);
  float start = StartAlong(axis, LengthOf(cells, axis));
  bool byColumn = constraint_ == GridConstraint::FixedRowCount;
  int perLine = CellsAlong(byColumn ? AxisY : AxisX);
  bool withinLine = byColumn == (axis == AxisY);
  for (int i = 0; i < int(Children().size()); i++) {
    // With 3 columns, child 5 gets column 5 % 3 = 2 and row 5 / 3 = 1. Without children perLine is
    // 0, but then the loop doesn't run.
    int cell = withinLine ? i % perLine : i / perLine;
    Children()[i].rectangle->PlaceFromUpperLeft(axis, start + float(cell) * (cellSize_[axis] + spacing_[axis]),
                                                cellSize_[axis]);
  }
}

} // namespace engine
