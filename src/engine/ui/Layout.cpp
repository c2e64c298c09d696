/*
 * Collects the tops of changed layout trees and lays them out later, or at once on request. Each
 * tree is handled for widths first and then for heights: sizes are measured from the leaves up,
 * then places are given from the top down. While a tree is in work, current_ names its top;
 * further requests are queued, and size changes inside the tree are taken as the layout's own.
 */
#include "engine/ui/Layout.h"

#include <algorithm>
#include <utility>

#include "engine/base/Hold.h"
#include "engine/base/Log.h"
#include "engine/ui/ContentSizeFitter.h"
#include "engine/ui/LayoutGroup.h"

namespace engine {
namespace {

template <class T>
T* RunningOn(const RectTransform& rectangle) {
  T* component = rectangle.Object().Get<T>();
  return component && component->IsRunning() ? component : nullptr;
}

// The rectangle at the top of the layout groups that it is part of; null when no layout cares about it.
RectTransform* TopOf(RectTransform& rectangle) {
  RectTransform* top = &rectangle;
  // Ends at the first parent without a running layout group; groups above such a gap form another
  // tree.
  for (RectTransform* above = top->Parent(); above && RunningOn<LayoutGroup>(*above); above = above->Parent()) {
    top = above;
  }
  bool matters = top != &rectangle || RunningOn<LayoutGroup>(*top) || RunningOn<ContentSizeFitter>(*top);
  return matters ? top : nullptr;
}

} // namespace

std::vector<Ref<RectTransform>> Layout::dirty_;
RectTransform* Layout::current_ = nullptr;

void Layout::SetDirty(RectTransform& rectangle) {
  RectTransform* top = TopOf(rectangle);
  // The flag keeps a tree from being queued twice.
  if (!top || std::exchange(top->awaitsLayout_, true)) return;
  dirty_.push_back(top);
  top->Object().InvalidatePlacement(); // whoever asks where something in it lies comes here first
}

void Layout::OnResized(RectTransform& rectangle) {
  // Without this, each size that the layout sets would mark its own tree dirty again.
  if (current_ && TopOf(rectangle) == current_) return;
  SetDirty(rectangle);
}

void Layout::LayOutDirty() {
  // What the hooks of resized objects change is laid out too.
  constexpr int mostRounds = 8;
  RunningGuard running;
  for (int round = 0; round < mostRounds && !dirty_.empty(); round++) {
    // Takes the queue out first, since hooks may add to it during the loop.
    for (const Ref<RectTransform>& waiting : std::exchange(dirty_, {})) {
      if (!waiting) continue;
      // Reset before the layout, so that a hook can queue this same tree for the next round.
      waiting->awaitsLayout_ = false;
      if (waiting->Object().IsActive()) LayOutNow(*waiting);
    }
  }
  // What is left after the last round is dropped, but its flag is reset, so that a later change
  // can queue it again.
  for (const Ref<RectTransform>& restless : std::exchange(dirty_, {})) {
    if (!restless) continue;
    restless->awaitsLayout_ = false;
    LogWarning("layout", "given up, for its hooks change it each time: " + restless->Name());
  }
}

void Layout::LayOutNow(RectTransform& rectangle) {
  if (current_) return SetDirty(rectangle); // asked for by a hook of something that is being resized
  RunningGuard running;
  ScopedValue current(current_, &rectangle);
  // Widths are finished before heights are measured, because a height may depend on the width, as
  // with the rows of a flexible grid.
  for (Axis axis : {AxisX, AxisY}) {
    Measure(rectangle, axis);
    Arrange(rectangle, axis);
  }
}

void Layout::Measure(RectTransform& rectangle, Axis axis) {
  if (auto* group = RunningOn<LayoutGroup>(rectangle)) {
    group->FindChildren();
    // Children go first: the group's own measure reads the sizes that nested groups have just
    // stored.
    for (const LayoutGroup::Child& child : group->children_) Measure(*child.rectangle, axis);
    group->Measure(axis);
  }
  if (auto* fitter = RunningOn<ContentSizeFitter>(rectangle)) fitter->Apply(axis);
}

void Layout::Arrange(RectTransform& rectangle, Axis axis) {
  LayoutGroup* group = RunningOn<LayoutGroup>(rectangle);
  if (!group) return;
  // The group places its children before they place theirs, as their room is the size they get
  // here.
  group->Arrange(axis);
  for (const LayoutGroup::Child& child : group->children_) Arrange(*child.rectangle, axis);
}

LayoutSizes Layout::SizesOf(const RectTransform& rectangle, Axis axis) {
  // Decides min, preferred and flexible separately. If a group with priority 0 says min 50 and
  // preferred 120, and an element with priority 1 says -1 and 200, the outcome is 50 and 200.
  struct Best {
    float value = 0;
    int priority = INT32_MIN;
    void Offer(float other, int otherPriority) {
      if (other < 0 || otherPriority < priority) return;
      value = otherPriority > priority ? other : std::max(value, other);
      priority = otherPriority;
    }
  } min, preferred, flexible;
  for (const auto& component : rectangle.Object().Components()) {
    if (!component->IsRunning()) continue;
    auto* element = component->As<ILayoutElement>();
    if (!element) continue;
    LayoutSizes sizes = element->SizesAlong(axis);
    int priority = element->LayoutPriority();
    min.Offer(sizes.min, priority);
    preferred.Offer(sizes.preferred, priority);
    flexible.Offer(sizes.flexible, priority);
  }
  return {min.value, std::max(min.value, preferred.value), flexible.value};
}

} // namespace engine
