#pragma once

#include "engine/ui/Layout.h"
#include "engine/ui/UiComponent.h"

namespace engine {

// Says how large its object wants to be, in place of what its other components say; below 0 leaves it to them.
class LayoutElement final : public UiComponent, public ILayoutElement {
 public:
  const Vector2& MinSize() const { return minSize_; }
  void SetMinSize(const Vector2& size) { Change(minSize_, size); }
  const Vector2& PreferredSize() const { return preferredSize_; }
  void SetPreferredSize(const Vector2& size) { Change(preferredSize_, size); }
  const Vector2& FlexibleSize() const { return flexibleSize_; }
  void SetFlexibleSize(const Vector2& shares) { Change(flexibleSize_, shares); }
  // Layout groups then leave it where it is.
  bool IgnoresLayout() const { return ignoresLayout_; }
  void SetIgnoresLayout(bool ignores) { Change(ignoresLayout_, ignores); }

  LayoutSizes SizesAlong(Axis axis) override { return {minSize_[axis], preferredSize_[axis], flexibleSize_[axis]}; }
  int LayoutPriority() const override { return 1; }

  void OnObjectEnabled() override { SetLayoutDirty(); }
  void OnObjectDisabled() override { SetLayoutDirty(); }

 private:
  template <class T>
  void Change(T& field, const T& value) {
    if (field == value) return;
    field = value;
    SetLayoutDirty();
  }

  Vector2 minSize_{-1, -1};
  Vector2 preferredSize_{-1, -1};
  Vector2 flexibleSize_{-1, -1};
  bool ignoresLayout_ = false;

  COMPONENT(LayoutElement, UiComponent, minSize_, preferredSize_, flexibleSize_, ignoresLayout_)
};

} // namespace engine
