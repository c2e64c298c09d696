#pragma once

#include <array>
#include <cstdint>

#include "engine/math/Vectors.h"
#include "engine/ui/RectTransform.h"

// Which way a list fills up. The second one follows when the first is full.
enum class ListDirection : int32_t {
  LeftToRight = 0, // rows, one below the other
  TopToBottom = 2, // columns, one beside the other
};
ENUM_NAMES(ListDirection, LeftToRight, TopToBottom)

// A place in the grid: its column and its row.
using ListCell = std::array<int, 2>;

// Reckons with the cells of a list: how many there are, how many rows of widgets are enough to show them, which index
// lies where. Places are measured from the upper left corner, to the right and upwards.
struct ListGrid {
  static constexpr int NoConstraint = 100000;

  // What a list asks for.
  struct Wanted {
    int itemCount = 0;
    ListDirection direction = ListDirection::LeftToRight;
    int constraintCount = 0; // cells across the direction; 0 for no limit
    engine::Vector2 cellSize{0};
    engine::Vector2 viewSize{0};
    bool isLoop = false;
    engine::Axis scrollAxis = engine::AxisY;
  };

  ListGrid() = default;
  explicit ListGrid(const Wanted& wanted);

  int itemCount = 0;        // of the data
  int virtualItemCount = 0; // widgets that are enough
  ListCell real{0, 0};      // columns and rows of the data
  ListCell shown{0, 0};     // columns and rows that fit into the view
  ListCell virtuals{0, 0};  // columns and rows of widgets
  ListCell loop{0, 0};      // columns and rows until a looping list repeats
  int rectCount = 0;        // cells of the data
  engine::Vector2 cellSize{0};
  bool isLoop = false;
  bool matchDirection = false; // it loops along the way in which it fills up
  engine::Axis fill = engine::AxisX;
  engine::Axis cross = engine::AxisY;
  engine::Axis scrollAxis = engine::AxisY;

  // The cell of a widget, and the widget of a cell.
  ListCell CellOfItem(int item) const { return Make(item % virtuals[fill], item / virtuals[fill]); }
  int ItemOfCell(const ListCell& cell) const { return cell[cross] * virtuals[fill] + cell[fill]; }
  // The data of a cell; in a looping list it repeats.
  int IndexOfCell(ListCell cell) const;
  engine::Vector2 ContentSize() const;

  // The index at a point, without an end in a looping list; its cell too.
  int IndexAt(const engine::Vector2& point, ListCell& cell) const;
  engine::Vector2 PlaceOf(int index) const;

  static int Remainder(int value, int divisor); // never negative
  static int Floor(int value, int divisor);

 private:
  ListCell Make(int alongFill, int alongCross) const {
    ListCell cell;
    cell[fill] = alongFill;
    cell[cross] = alongCross;
    return cell;
  }
};
