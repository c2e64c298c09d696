/*
 * Turns the sizes that the content wants into the size of the rectangle, one axis at a time; an
 * unconstrained axis is left as it is.
 */
#include "engine/ui/ContentSizeFitter.h"

namespace engine {

void ContentSizeFitter::SetFit(SizeFit horizontal, SizeFit vertical) {
  if (horizontal == horizontalFit_ && vertical == verticalFit_) return;
  horizontalFit_ = horizontal;
  verticalFit_ = vertical;
  SetLayoutDirty();
}

void ContentSizeFitter::Apply(Axis axis) {
  if (Fit(axis) == SizeFit::Unconstrained) return;
  LayoutSizes sizes = Layout::SizesOf(Rectangle(), axis);
  Rectangle().SetSize(axis, Fit(axis) == SizeFit::MinSize ? sizes.min : sizes.preferred);
}

} // namespace engine
