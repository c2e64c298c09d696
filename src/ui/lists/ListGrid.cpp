/*
 * Works out from item count, cell size and view size how many cells the data has and how many
 * widgets can show them. The constructor settles these numbers, and the other methods only read
 * them to go between cells, indices and points. Items run along the fill axis first, so an index
 * is cross * real[fill] + fill. In a looping list indices may leave the range of the data, and
 * Floor and Remainder split them into whole repetitions and a rest.
 */
#include "ui/lists/ListGrid.h"

#include <algorithm>
#include <cmath>

// The % of C++ keeps the sign of the value: -1 % 5 is -1, which becomes 4 here.
int ListGrid::Remainder(int value, int divisor) {
  const int remainder = divisor > 0 ? value % divisor : 0;
  return remainder < 0 ? remainder + divisor : remainder;
}

// Rounds down, not towards zero: -1 by 5 gives (-1 - 4) / 5 = -1.
int ListGrid::Floor(int value, int divisor) {
  return divisor > 0 ? (value - Remainder(value, divisor)) / divisor : 0;
}

ListGrid::ListGrid(const Wanted& wanted)
    : itemCount(std::max(0, wanted.itemCount)),
      cellSize(wanted.cellSize),
      isLoop(wanted.isLoop),
      fill(wanted.direction == ListDirection::TopToBottom ? engine::AxisY : engine::AxisX),
      cross(fill == engine::AxisX ? engine::AxisY : engine::AxisX),
      scrollAxis(wanted.scrollAxis) {
  // A cell without a size would never fill the view.
  if (itemCount == 0 || cellSize.x <= 0 || cellSize.y <= 0) {
    // rectCount stays 0 too, which IndexAt and PlaceOf check before they divide.
    itemCount = 0;
    return;
  }
  const int constraint = wanted.constraintCount > 0 ? wanted.constraintCount : NoConstraint;
  // Rounds up: 10 items, 4 to a line, make 4 by 3 cells.
  real = Make(std::min(constraint, itemCount), (itemCount + constraint - 1) / constraint);
  for (int axis : {engine::AxisX, engine::AxisY}) {
    shown[axis] = int(std::ceil(std::clamp(wanted.viewSize[axis] / cellSize[axis], 0.0f, float(NoConstraint))));
  }
  // One more than fit, where the view can show the edges of two.
  virtuals[cross] =
      std::min(real[cross], shown[cross]) + (constraint != NoConstraint && shown[cross] <= real[cross] ? 1 : 0);
  virtuals[fill] = std::min(constraint, shown[fill]) + (constraint > 1 && constraint > shown[fill] ? 1 : 0);
  if (isLoop) {
    const int other = 1 - scrollAxis;
    // Data shorter than the view repeats within it: 2 items in a view of 3 need 4 widgets.
    virtuals[scrollAxis] = std::max(virtuals[scrollAxis], shown[scrollAxis] + 1);
    virtuals[other] = std::min(virtuals[other], itemCount);
  }
  const int widgets = std::max(1, virtuals[0] * virtuals[1]);
  virtualItemCount = isLoop ? widgets : std::min(widgets, itemCount);
  virtuals[fill] = std::max(1, virtuals[fill]);
  loop = {std::max(virtuals[0], real[0]), std::max(virtuals[1], real[1])};
  rectCount = real[0] * real[1];
  matchDirection = isLoop && constraint != NoConstraint && fill == scrollAxis;
}

int ListGrid::IndexOfCell(ListCell cell) const {
  // Each line repeats itself instead of running on into the next one.
  if (matchDirection) cell[fill] = Remainder(cell[fill], real[fill]);
  const int index = cell[cross] * real[fill] + cell[fill];
  return isLoop ? Remainder(index, rectCount) : index;
}

engine::Vector2 ListGrid::ContentSize() const {
  const ListCell& count = isLoop ? loop : real;
  return cellSize * engine::Vector2(count[0], count[1]);
}

int ListGrid::IndexAt(const engine::Vector2& point, ListCell& cell) const {
  if (rectCount == 0) {
    cell = {0, 0};
    return 0;
  }
  const engine::Vector2 way{point.x, -point.y};
  for (int axis : {engine::AxisX, engine::AxisY}) {
    const float count = way[axis] / cellSize[axis];
    cell[axis] = int(isLoop ? std::floor(count) : std::trunc(count));
  }
  if (!matchDirection) return cell[cross] * real[fill] + cell[fill];
  return Floor(cell[fill], real[fill]) * rectCount + cell[cross] * real[fill] + Remainder(cell[fill], real[fill]);
}

engine::Vector2 ListGrid::PlaceOf(int index) const {
  if (rectCount == 0) return engine::Vector2(0);
  const int repetition = isLoop ? Floor(index, rectCount) : 0;
  index -= repetition * rectCount;
  ListCell cell = Make(index % real[fill], index / real[fill]);
  cell[scrollAxis] += repetition * real[scrollAxis];
  return {cellSize.x * float(cell[0]), -cellSize.y * float(cell[1])};
}
