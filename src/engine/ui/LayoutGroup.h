#pragma once

#include <cstdint>
#include <vector>

#include "engine/fonts/TextLayout.h"
#include "engine/ui/Layout.h"
#include "engine/ui/UiComponent.h"

namespace engine {

// What stays free inside the edges of a layout group.
struct LayoutPadding {
  float left = 0, right = 0, top = 0, bottom = 0;

  float Before(Axis axis) const { return axis == AxisX ? left : top; }
  float Along(Axis axis) const { return axis == AxisX ? left + right : top + bottom; }
  friend bool operator==(const LayoutPadding&, const LayoutPadding&) = default;
  DESCRIBE(LayoutPadding, left, right, top, bottom)
};

// Places the children of its object, from the upper left. It wants as much room as they do.
class LayoutGroup : public UiComponent, public ILayoutElement {
 public:
  const LayoutPadding& Padding() const { return padding_; }
  void SetPadding(const LayoutPadding& padding) { Change(padding_, padding); }
  // Where the children stand when there is more room than they take.
  TextAnchor ChildAlignment() const { return childAlignment_; }
  void SetChildAlignment(TextAnchor alignment) { Change(childAlignment_, alignment); }

  LayoutSizes SizesAlong(Axis axis) override;

  void OnObjectEnabled() override { SetLayoutDirty(); }
  void OnObjectDisabled() override { SetLayoutDirty(); }

 protected:
  struct Child {
    RectTransform* rectangle;
    LayoutSizes sizes; // along the axis that is being laid out
  };

  // Finds what the group wants along the axis, from what its children want.
  virtual LayoutSizes MeasureChildren(Axis axis) = 0;
  // Places the children along the axis, within the group's size.
  virtual void Arrange(Axis axis) = 0;

  std::vector<Child>& Children() { return children_; }
  float RoomAlong(Axis axis) const; // without the padding
  // Where something of that size begins, by the alignment.
  float StartAlong(Axis axis, float size) const;
  float AlignmentAlong(Axis axis) const;

  template <class T>
  void Change(T& field, const T& value) {
    if (field == value) return;
    field = value;
    SetLayoutDirty();
  }

 private:
  friend class Layout;
  void FindChildren();
  void Measure(Axis axis);

  LayoutPadding padding_;
  TextAnchor childAlignment_ = TextAnchor::UpperLeft;
  std::vector<Child> children_;
  LayoutSizes sizes_[2];

  COMPONENT(LayoutGroup, UiComponent, padding_, childAlignment_)
};

} // namespace engine
