/*
 * Shows one story of a list with its title, number, first reward and lock. Setup keeps the info
 * and fills the row; UpdateStatus then decides from that info, the pending unlock effect and
 * maintenance what the button sends and whether the lock is seen. UnlockItem plays the lock's
 * tween and runs UpdateStatus again at its end, before it tells the caller.
 */
#include "shared/story/StoryScenarioScenarioItem.h"

#include "data/tables/OpenConditionText.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/session/MaintenanceManager.h"
#include "game/story/StoryManager.h"
#include "records/player/Story.h"
#include "shared/icons/Icon.h"
#include "ui/Widgets.h"
#include "ui/text/TextsInTurn.h"
#include "ui/tweens/ShowAtRest.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(StoryScenarioScenarioItem, btn_Button, txt_TitleText, txt_IndexText, txt_LockText, go_LockTop,
                 go_LockIcon, go_NewLabel, cmp_itemIcon)

void StoryScenarioScenarioItem::Setup(const Info& info) {
  btn_Button->clickEventID = nowIndex;
  // Kept ahead of the checks, since IsSelectable, UpdateStatus and SetLockText read the member and
  // not the argument.
  storyInfo_ = info;
  const auto story = info ? StoryContainer::Find(info->storyid) : nullptr;
  if (!story) return;
  SetText(txt_TitleText, story->main);
  SetText(txt_IndexText, Words("story_title", 7, StoryId::SmallId(info->storyid)));
  // Only the first reward is shown; without one the icon is hidden.
  SetItemIcon(info->rewards.empty() ? nullptr : &info->rewards.front());
  UpdateStatus();
  SetLockText();
}

bool StoryScenarioScenarioItem::IsSelectable() const {
  return storyInfo_ && UserStoryInfoEx::IsOpen(*storyInfo_) && storyInfo_->lock_index_flags == 0;
}

void StoryScenarioScenarioItem::UpdateStatus() {
  if (!storyInfo_) return;
  const int32_t story = storyInfo_->storyid;
  const bool isSelectable = IsSelectable();
  // An open story whose effect is still to come keeps its lock and goes without the "new" label,
  // though its button already sends "SelectScenario".
  const bool isToUnlock = story == StoryManager::instance()->unlockEffectStoryId;
  const auto maintenance = MaintenanceManager::instance();
  const bool isClosed = maintenance && maintenance->IsSelectContentUnderMaintenance(StoryId::GetContentType(story));
  btn_Button->clickEventName = isSelectable ? "SelectScenario" : "LockStory";
  Show(go_NewLabel, UserStoryInfoEx::IsNew(*storyInfo_) && !isToUnlock);
  const TweenGroup* unlock = TweenGroup::Find(go_LockTop.Get(), "Unlock");
  if (!isSelectable || isToUnlock || isClosed) {
    ShowAtRest(go_LockTop, "Unlock");
  } else if (!unlock || !unlock->isPlaying()) { // the list may fill the row again while it opens
    Hide(go_LockTop);
  }
  // The icon goes away only for a story that could be read but for maintenance; the rest of the
  // lock stays over it.
  Show(go_LockIcon, !isSelectable || !isClosed);
}

// The lock of an open story says what opened it, as long as it is seen.
void StoryScenarioScenarioItem::SetLockText() {
  std::vector<std::string> texts;
  if (const auto condition = OpenConditionTextContainerEx::Get(OpenConditionTextContainer::instance(), *storyInfo_)) {
    const std::string* const all[] = {&condition->openConditionText1, &condition->openConditionText2,
                                      &condition->openConditionText3};
    // An open story has no flags left, so 1 stands in and picks the first text.
    const int flags = IsSelectable() ? 1 : storyInfo_->lock_index_flags;
    for (int i = 0; i < 3; i++) {
      // Each bit picks one text: flags of 5 give the first and the third.
      if (flags & 1 << i) texts.push_back(*all[i]);
    }
  }
  ShowInTurn(txt_LockText, texts);
}

void StoryScenarioScenarioItem::SetItemIcon(const cache::RewardSimple* reward) {
  Show(cmp_itemIcon, reward);
  if (!reward) return;
  cmp_itemIcon->SetRewardIcon(*reward);
  const IconPartsFlag flags = cmp_itemIcon->enableFlags(), number = FlagOf(IconPartsType::Number);
  // The number is shown for items alone; the other parts keep their flags. The type is read after
  // SetRewardIcon has set the icon.
  cmp_itemIcon->SetEnableFlags(cmp_itemIcon->useIconType() == IconType::Item ? flags | number : flags & ~number);
}

void StoryScenarioScenarioItem::UnlockItem(const engine::Callback<void()>& cb) {
  TweenGroup* unlock = TweenGroup::Find(go_LockTop.Get(), "Unlock");
  // If unlockEffectStoryId still names this story when the tween ends, UpdateStatus shows the lock
  // again, so it has to be changed before then.
  const engine::Callback<void()> end(this, [this, cb] {
    UpdateStatus();
    cb();
  });
  // Without the tween the end is run at once, so the caller hears of it either way.
  if (!unlock) return end();
  Show(go_LockTop);
  unlock->PlayTweens(end);
}
