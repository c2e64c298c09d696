#pragma once

#include <vector>

#include "engine/base/Ref.h"
#include "engine/ui/RectTransform.h"

namespace engine {

// How much room something wants along an axis. Below 0: it doesn't care.
struct LayoutSizes {
  float min = -1;
  float preferred = -1;
  float flexible = -1; // its share of what is left over
};

// A component that knows how large its object wants to be: a text, a picture, a layout group.
class ILayoutElement {
 public:
  // Heights are asked for when the widths are set.
  virtual LayoutSizes SizesAlong(Axis axis) = 0;
  // Of several on an object the highest one decides; among equals the largest size does.
  virtual int LayoutPriority() const { return 0; }

 protected:
  ~ILayoutElement() = default;
};

// Lays out what changed: once a frame, before the canvases are drawn, or when somebody reads a rectangle before that.
// A tree of nested layout groups is done in one go: widths from the leaves up, then from the top down; then heights.
class Layout {
 public:
  // What it or its children want changed. Does nothing for a rectangle that no layout cares about.
  static void SetDirty(RectTransform& rectangle);
  // Its size changed, maybe by the layout itself.
  static void OnResized(RectTransform& rectangle);

  static void Flush() {
    if (!dirty_.empty() && !current_) LayOutDirty();
  }
  // At once, whether it changed or not.
  static void LayOutNow(RectTransform& rectangle);

  // What the components of an object want together; 0 where nobody cares.
  static LayoutSizes SizesOf(const RectTransform& rectangle, Axis axis);

 private:
  static void LayOutDirty();
  static void Measure(RectTransform& rectangle, Axis axis);
  static void Arrange(RectTransform& rectangle, Axis axis);

  static std::vector<Ref<RectTransform>> dirty_;
  static RectTransform* current_; // the top of the tree that is being laid out
};

} // namespace engine
