/*
 * Holds the index of the switcher that is on and passes it to the switchers as 1 for that one and
 * 0 for the others. While the group is disabled the index is just stored, and enabling applies it.
 */
#include "ui/widgets/SwitcherGroup.h"

#include "ui/widgets/ButtonEx.h"

void SwitcherGroup::SetActiveSwitcherIndex(int index) {
  if (std::exchange(activeSwitcherIndex_, index) != index) UpdateAllSwitchers();
}

Switcher* SwitcherGroup::activeSwitcher() const {
  // As a size_t, -1 becomes the largest number, so one comparison rules out both ends.
  const size_t index = size_t(activeSwitcherIndex_);
  return index < switchers.size() ? switchers[index].Get() : nullptr;
}

void SwitcherGroup::SetActiveSwitcher(Switcher* switcher) {
  if (!switcher) return SetActiveSwitcherIndex(-1);
  auto found = std::ranges::find(switchers, switcher, &engine::Ref<Switcher>::Get);
  if (found != switchers.end()) SetActiveSwitcherIndex(int(found - switchers.begin()));
}

void SwitcherGroup::UpdateAllSwitchers() {
  if (!IsEnabled()) return;
  for (int i = 0; i < int(switchers.size()); i++) {
    if (!switchers[i] || switchers[i]->currentIndex() < 0 || switchers[i]->currentIndex() > 1) continue;
    // With use_group true, the switcher would hand the request back to this group instead of
    // turning on.
    switchers[i]->SetCurrentIndex(i == activeSwitcherIndex_ ? 1 : 0, false);
  }
}

void SwitcherGroup::ResetActiveSwitchers() {
  switchers.clear();
  for (Switcher* switcher : Object().GetAllBelow<Switcher>()) switchers.push_back(switcher);
  ResetSwitchersButtonClickID();
  UpdateAllSwitchers();
}

void SwitcherGroup::ResetSwitchersButtonClickID() {
  const int count = int(switchers.size());
  for (int i = 0; i < count; i++) {
    // Among three switchers, an id of 7 at index 1 becomes 1, while an id of 2 stays.
    if (switchers[i] && switchers[i]->button && switchers[i]->button->clickEventID >= count) {
      switchers[i]->button->clickEventID = i;
    }
  }
}
