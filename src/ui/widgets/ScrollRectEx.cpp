/*
 * Fades the scroll bars of a resting view and keeps a list, shared by all views, of those being
 * dragged. Scrolling and dragging refill two counters, and OnLateFrame uses them up, first the
 * rest and then the fade, and sets the bars' alpha from the second. Beginning a drag puts the view
 * on the list; ending it or teardown takes it off, and EndDragForce empties the list.
 */
#include "ui/widgets/ScrollRectEx.h"

#include "engine/device/Clock.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/PointerEventData.h"
#include "ui/widgets/ScrollbarEx.h"

COMPONENT_FIELDS(ScrollRectEx, horizontalScrollbarGroup, verticalScrollbarGroup, autoFadeOutScrollbar_)

void ScrollRectEx::EndDragForce() {
  // Takes a view off before stopping it and starts again from the front, since ending a drag can
  // change the list through OnRemoveDrag.
  while (!dragList_.empty()) {
    const engine::Ref<ScrollRectEx> view = dragList_.front();
    dragList_.erase(dragList_.begin());
    if (!view) continue;
    StopEnableMovement(*view);
    // Enabled again at once, so that the view loses its drag but can still be used.
    view->SetEnabled(true);
  }
}

void ScrollRectEx::StopEnableMovement(ScrollRectEx& view) {
  view.StopMovement();
  view.SetEnabled(false); // which also ends its drag
}

void ScrollRectEx::AddDrag(ScrollRectEx& view) {
  if (std::ranges::find(dragList_, &view, &engine::Ref<ScrollRectEx>::Get) == dragList_.end()) {
    dragList_.push_back(&view);
  }
}

void ScrollRectEx::RemoveDrag(ScrollRectEx& view) {
  // Clears out empty references along with this view.
  std::erase_if(dragList_, [&](const auto& dragged) { return !dragged || dragged.Get() == &view; });
}

void ScrollRectEx::SetAutoFadeOutScrollbar(bool fades) {
  if (std::exchange(autoFadeOutScrollbar_, fades) == fades) return;
  fades ? RestartFade() : SetScrollbarAlpha(1);
}

void ScrollRectEx::SetScrollbarAlpha(float alpha) {
  for (const auto& group : {horizontalScrollbarGroup, verticalScrollbarGroup}) {
    if (group) group->SetAlpha(alpha);
  }
}

void ScrollRectEx::FollowScrollbars(const engine::Callback<void()>& onPressed,
                                    const engine::Callback<void()>& onReleased) {
  // A second call replaces the connections of the first instead of adding to them.
  barsFollowed_.clear();
  for (const auto& scrollbar : {horizontalScrollbar, verticalScrollbar}) {
    auto* bar = scrollbar ? scrollbar->As<ScrollbarEx>() : nullptr;
    if (!bar) continue;
    barsFollowed_.push_back(bar->OnPointerDownCallback.Connect(onPressed));
    barsFollowed_.push_back(bar->OnPointerUpCallback.Connect(onReleased));
  }
}

void ScrollRectEx::RestartFade() {
  restLeft_ = timeToFadeOut;
  fadeLeft_ = fadeOutTime;
  waitsForStop_ = true;
}

void ScrollRectEx::OnInitializePotentialDrag(engine::PointerEventData& pointer) {
  ScrollRect::OnInitializePotentialDrag(pointer);
  press_ = pointer.shared_from_this();
}

bool ScrollRectEx::HasLostPress() {
  // A press that has a dragged object is kept; otherwise it is dropped here, so the next call
  // returns false.
  if (!press_ || press_->dragged) return false;
  press_.reset();
  return true;
}

void ScrollRectEx::OnScroll(engine::PointerEventData& pointer) {
  ScrollRect::OnScroll(pointer);
  SetScrollbarAlpha(1);
  RestartFade();
}

void ScrollRectEx::OnBeginDrag(engine::PointerEventData& pointer) {
  ScrollRect::OnBeginDrag(pointer);
  if (!IsDragging()) return; // another view moves
  RestartFade();
  OnAddDrag();
}

void ScrollRectEx::OnDrag(engine::PointerEventData& pointer) {
  ScrollRect::OnDrag(pointer);
  RestartFade();
}

void ScrollRectEx::OnEndDrag(engine::PointerEventData& pointer) {
  ScrollRect::OnEndDrag(pointer);
  OnRemoveDrag();
}

void ScrollRectEx::OnLateFrame() {
  ScrollRect::OnLateFrame();
  if (!autoFadeOutScrollbar_) return;
  // Once the view has stopped, velocity isn't looked at again until RestartFade.
  if (waitsForStop_) waitsForStop_ = velocity != engine::Vector2(0);
  if (!waitsForStop_) {
    const float dt = engine::Clock::Current().FrameTime();
    // The fade counter stays full until the rest is used up.
    float& left = restLeft_ > 0 ? restLeft_ : fadeLeft_;
    left = std::max(0.0f, left - dt);
  }
  // With a fadeOutTime of 0.25, 0.125 left gives an alpha of 0.5. A time of 0 can't be divided by
  // and gives 0.
  SetScrollbarAlpha(fadeOutTime > 0 ? fadeLeft_ / fadeOutTime : 0);
}

void ScrollRectEx::OnTeardown() {
  ScrollRect::OnTeardown();
  RemoveDrag(*this);
}
