/*
 * Adds signals to a scroll bar for being pressed and let go, which ScrollRectEx::FollowScrollbars
 * connects to. The base class handles the pointer first, so listeners are called after the bar has
 * reacted. Selection states pass through only if UIUtility allows them.
 */
#pragma once

#include "engine/ui/widgets/Scrollbar.h"
#include "ui/root/UIUtility.h"

// A scroll bar that tells the view it belongs to when it is held.
class ScrollbarEx : public engine::Scrollbar {
 public:
  engine::Signal<void()> OnPointerDownCallback;
  engine::Signal<void()> OnPointerUpCallback;

  void OnPointerDown(engine::PointerEventData& pointer) override {
    Scrollbar::OnPointerDown(pointer);
    OnPointerDownCallback.Emit();
  }
  void OnPointerUp(engine::PointerEventData& pointer) override {
    Scrollbar::OnPointerUp(pointer);
    OnPointerUpCallback.Emit();
  }

  COMPONENT(ScrollbarEx, Scrollbar)

 protected:
  void DoStateTransition(engine::SelectionState state, bool instant) override {
    if (UIUtility::AllowsStateTransition(*this, state, instant)) Scrollbar::DoStateTransition(state, instant);
  }
};
