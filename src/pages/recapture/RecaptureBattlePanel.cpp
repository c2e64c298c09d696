/*
 * Opens and closes a panel with its two tween groups, and deactivates it once closing has ended.
 */
#include "pages/recapture/RecaptureBattlePanel.h"

#include "ui/tweens/TweenGroup.h"

void RecaptureBattlePanel::Show(bool is_show) {
  if (is_show == isOpen) return;
  isOpen = is_show;
  if (is_show) Object().SetActive(true);
  TweenGroup* coming = TweenGroup::Find(&Object(), is_show ? "Open1" : "Close1");
  TweenGroup* former = TweenGroup::Find(&Object(), is_show ? "Close1" : "Open1");
  if (former) former->ResetTweens();
  const engine::Callback<void()> sleep(this, [this] {
    // The panel may have been opened again while it was closing; then it must stay awake.
    if (!isOpen) Object().SetActive(false);
  });
  // Without a motion the end comes at once. When opening, this does nothing, as isOpen is already
  // true.
  if (!coming) return sleep();
  coming->ResetTweens();
  is_show ? coming->PlayTweens() : coming->PlayTweens(sleep);
}
