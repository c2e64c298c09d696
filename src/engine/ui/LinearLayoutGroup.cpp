/*
 * Lines children up along one direction. Measuring adds up their sizes in that direction and takes
 * the largest across it; arranging then shares out the real room. It relies on the child sizes and
 * the total that measuring the same axis has just left behind.
 */
#include "engine/ui/LinearLayoutGroup.h"

#include <algorithm>

#include "engine/math/Scalars.h"

namespace engine {

void LinearLayoutGroup::SetControlsChildren(bool widths, bool heights) {
  Change(controlsWidths_, widths);
  Change(controlsHeights_, heights);
}

void LinearLayoutGroup::SetExpandsChildren(bool widths, bool heights) {
  Change(expandsWidths_, widths);
  Change(expandsHeights_, heights);
}

LayoutSizes LinearLayoutGroup::MeasureChildren(Axis axis) {
  LayoutSizes all{0, 0, 0};
  for (Child& child : Children()) {
    LayoutSizes& sizes = child.sizes;
    if (!ControlsChildren(axis)) {
      float size = child.rectangle->Size()[axis];
      // A child whose size isn't controlled counts with the size it has, and can neither shrink
      // nor stretch unless the group expands it.
      sizes = {size, size, 0};
    }
    if (ExpandsChildren(axis)) sizes.flexible = std::max(sizes.flexible, 1.0f);
    if (axis == Direction()) {
      all.min += sizes.min;
      all.preferred += sizes.preferred;
      all.flexible += sizes.flexible;
    } else {
      all.min = std::max(all.min, sizes.min);
      all.preferred = std::max(all.preferred, sizes.preferred);
      all.flexible = std::max(all.flexible, sizes.flexible);
    }
  }
  if (axis == Direction()) {
    // At least 1 before subtracting, as the unsigned count of an empty group would wrap around.
    float gaps = spacing_ * float(std::max<size_t>(Children().size(), 1) - 1);
    all.min += gaps;
    all.preferred += gaps;
    // Kept without padding, to be compared with the room, which excludes it too.
    wanted_ = all;
  }
  float padding = Padding().Along(axis);
  return {all.min + padding, all.preferred + padding, all.flexible};
}

void LinearLayoutGroup::Arrange(Axis axis) {
  if (axis == Direction()) {
    ArrangeAlong(axis);
  } else {
    ArrangeAcross(axis);
  }
}

void LinearLayoutGroup::ArrangeAlong(Axis axis) {
  float room = RoomAlong(axis), left = room - wanted_.preferred;
  float shrinks = wanted_.preferred - wanted_.min;
  // Between min and preferred all children shrink by the same fraction: two with min 50 and
  // preferred 100, without spacing, in a room of 150 get (150 - 100) / 100 = 0.5, so 75 each.
  float towardsPreferred = shrinks > 0 ? Clamp01((room - wanted_.min) / shrinks) : 1;
  // Surplus goes by shares: 60 left over for shares of 1 and 2 gives 20 per share, so 20 and 40
  // more.
  float perFlexible = left > 0 && wanted_.flexible > 0 ? left / wanted_.flexible : 0;
  // Alignment matters only when there is surplus that nobody takes. Otherwise the row starts at
  // the padding, and too little room makes it run over at the far end.
  float taken = left > 0 && perFlexible == 0 ? wanted_.preferred : room;

  float start = StartAlong(axis, taken);
  for (const Child& child : Children()) {
    const LayoutSizes& sizes = child.sizes;
    float size = Lerp(sizes.min, sizes.preferred, towardsPreferred) + sizes.flexible * perFlexible;
    PlaceInCell(child, axis, start, size);
    start += size + spacing_;
  }
}

void LinearLayoutGroup::ArrangeAcross(Axis axis) {
  float room = RoomAlong(axis);
  for (const Child& child : Children()) {
    const LayoutSizes& sizes = child.sizes;
    float most = sizes.flexible > 0 ? std::max(room, sizes.min) : sizes.preferred;
    // With min 50 and preferred 100 in a room of 300, a child gets 100, or 300 if it is flexible.
    // The upper bound is raised to min because clamp needs ordered bounds.
    float size = std::clamp(room, sizes.min, std::max(most, sizes.min));
    PlaceInCell(child, axis, StartAlong(axis, size), size);
  }
}

void LinearLayoutGroup::PlaceInCell(const Child& child, Axis axis, float start, float size) {
  float own = ControlsChildren(axis) ? size : child.rectangle->Size()[axis];
  // A child that keeps its own size is aligned inside its cell: 100 centred in 120 starts 10
  // further in.
  child.rectangle->PlaceFromUpperLeft(axis, start + (size - own) * AlignmentAlong(axis), own);
}

} // namespace engine
