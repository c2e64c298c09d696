#pragma once

#include <memory>
#include <vector>

#include "engine/ui/widgets/ScrollRect.h"

namespace engine {
class CanvasGroup;
}

// A scroll view whose bars fade out when it has come to rest, and whose drag a page change can end.
class ScrollRectEx : public engine::ScrollRect {
 public:
  static inline float defaultTimeToFadeOut = 1;
  static inline float defaultFadeOutTime = 0.25f;

  engine::Ref<engine::CanvasGroup> horizontalScrollbarGroup;
  engine::Ref<engine::CanvasGroup> verticalScrollbarGroup;
  float timeToFadeOut = defaultTimeToFadeOut; // seconds of rest before the bars fade
  float fadeOutTime = defaultFadeOutTime;

  // Ends the drag of every view.
  static void EndDragForce();
  static void StopEnableMovement(ScrollRectEx& view);
  static void AddDrag(ScrollRectEx& view);
  static void RemoveDrag(ScrollRectEx& view);
  static void ClearDrags() { dragList_.clear(); }

  bool AutoFadeOutScrollbar() const { return autoFadeOutScrollbar_; }
  void SetAutoFadeOutScrollbar(bool fades);
  void SetScrollbarAlpha(float alpha);

  void OnInitializePotentialDrag(engine::PointerEventData& pointer) override;
  void OnScroll(engine::PointerEventData& pointer) override;
  void OnBeginDrag(engine::PointerEventData& pointer) override;
  void OnDrag(engine::PointerEventData& pointer) override;
  void OnEndDrag(engine::PointerEventData& pointer) override;
  void OnLateFrame() override;
  void OnTeardown() override;

 protected:
  virtual void OnAddDrag() { AddDrag(*this); }
  virtual void OnRemoveDrag() { RemoveDrag(*this); }
  // True once, after a press on something in it that became neither a drag nor a click.
  bool HasLostPress();
  // Hears from now on when one of its bars is held, and when it is let go.
  void FollowScrollbars(const engine::Callback<void()>& onPressed, const engine::Callback<void()>& onReleased);

 private:
  void RestartFade();

  static inline std::vector<engine::Ref<ScrollRectEx>> dragList_;

  bool autoFadeOutScrollbar_ = false;
  float restLeft_ = 0; // seconds until the fade begins
  float fadeLeft_ = 0;
  bool waitsForStop_ = false;
  std::shared_ptr<const engine::PointerEventData> press_; // may become a drag
  std::vector<engine::Connection> barsFollowed_;

  COMPONENT_CLASS(ScrollRectEx, ScrollRect)
};
