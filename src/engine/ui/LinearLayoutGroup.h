#pragma once

#include "engine/ui/LayoutGroup.h"

namespace engine {

// Places its children in a row or a column. They shrink from their preferred to their minimum size when there is too
// little room, and share what is left over by their flexible sizes.
class LinearLayoutGroup : public LayoutGroup {
 public:
  float Spacing() const { return spacing_; }
  void SetSpacing(float spacing) { Change(spacing_, spacing); }
  // Whether the group sets the children's sizes, or takes them as they are.
  bool ControlsChildren(Axis axis) const { return axis == AxisX ? controlsWidths_ : controlsHeights_; }
  void SetControlsChildren(bool widths, bool heights);
  // Whether all children count as flexible.
  bool ExpandsChildren(Axis axis) const { return axis == AxisX ? expandsWidths_ : expandsHeights_; }
  void SetExpandsChildren(bool widths, bool heights);

 protected:
  virtual Axis Direction() const = 0;
  LayoutSizes MeasureChildren(Axis axis) override;
  void Arrange(Axis axis) override;

 private:
  void ArrangeAlong(Axis axis);
  void ArrangeAcross(Axis axis);
  void PlaceInCell(const Child& child, Axis axis, float start, float size);

  float spacing_ = 0;
  bool controlsWidths_ = true;
  bool controlsHeights_ = true;
  bool expandsWidths_ = false;
  bool expandsHeights_ = false;
  LayoutSizes wanted_; // by all children in a line, without the padding

  COMPONENT(LinearLayoutGroup, LayoutGroup, spacing_, controlsWidths_, controlsHeights_, expandsWidths_,
            expandsHeights_)
};

class HorizontalLayoutGroup final : public LinearLayoutGroup {
  Axis Direction() const override { return AxisX; }
  COMPONENT(HorizontalLayoutGroup, LinearLayoutGroup)
};

class VerticalLayoutGroup final : public LinearLayoutGroup {
  Axis Direction() const override { return AxisY; }
  COMPONENT(VerticalLayoutGroup, LinearLayoutGroup)
};

} // namespace engine
