/*
 * Declares a component that fits its rectangle to its content, each axis by its own rule; changing
 * a rule or switching it on or off marks the layout dirty, and Apply is left to its friend Layout.
 */
#pragma once

#include "engine/ui/Layout.h"
#include "engine/ui/UiComponent.h"

namespace engine {

enum class SizeFit : int32_t { Unconstrained, MinSize, PreferredSize };
ENUM_NAMES(SizeFit, Unconstrained, MinSize, PreferredSize)

// Gives its object the size that its content wants.
class ContentSizeFitter final : public UiComponent {
 public:
  SizeFit Fit(Axis axis) const { return axis == AxisX ? horizontalFit_ : verticalFit_; }
  void SetFit(SizeFit horizontal, SizeFit vertical);

  void OnObjectEnabled() override { SetLayoutDirty(); }
  void OnObjectDisabled() override { SetLayoutDirty(); }

 private:
  friend class Layout;
  void Apply(Axis axis);

  // Both axes start unconstrained, so a new fitter changes no size.
  SizeFit horizontalFit_ = SizeFit::Unconstrained;
  SizeFit verticalFit_ = SizeFit::Unconstrained;

  COMPONENT(ContentSizeFitter, UiComponent, horizontalFit_, verticalFit_)
};

} // namespace engine
