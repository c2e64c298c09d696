#pragma once

#include "engine/ui/RectTransform.h"
#include "ui/WidgetClasses.h"

// The base of every row of a list. The list makes only as many as are seen, and binds them to other data as it scrolls:
// a row shows what belongs to its index in UpdateItem.
class DynamicListItemBase : public engine::Component {
 public:
  int nowIndex = 0; // of the data that it shows
  int xIndex = 0;
  int yIndex = 0;

  // Shows the data of that index. The list has brought the row to its place before.
  virtual void UpdateItem(int /*index*/, int /*x*/, int /*y*/) {}
  void BaseUpdate(int index, int x, int y) {
    SetIndex(index, x, y);
    UpdatePosition(x, y);
  }
  void SetIndex(int index, int x, int y) {
    nowIndex = index;
    xIndex = x;
    yIndex = y;
  }
  virtual void SetActive(bool is_active) { Object().SetActive(is_active); }

  // In the middle of its cell, counted from the list's upper left corner.
  void UpdatePosition(int x, int y) {
    const auto* rectangle = Get<engine::RectTransform>();
    if (!rectangle) return;
    const engine::Vector2 cell = rectangle->Size();
    const engine::Vector2 half = rectangle->SizeDelta() / 2.0f;
    Object().SetLocalPosition({cell.x * float(x) + half.x, -cell.y * float(y) - half.y, 0});
  }

  COMPONENT(DynamicListItemBase, Component)
};
