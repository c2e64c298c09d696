#include <algorithm>

#include "assets/load/AssetLoadManager.h"
#include "data/tables/StoryId.h"
#include "engine/tasks/Answer.h"
#include "game/quests/CoopManager.h"
#include "game/shops/ShopManager.h"
#include "game/story/StoryManager.h"
#include "game/tutorials/TutorialManager.h"
#include "pages/quests/QuestSelectTop.h"
#include "pages/quests/QuestStoryChapterSelectQuestListItem.h"
#include "pages/quests/QuestStoryChapterSelectStoryListItem.h"
#include "records/player/Story.h"
#include "shared/quests/QuestChapterScrollList.h"
#include "shared/story/AdventureTop.h"
#include "ui/Widgets.h"
#include "ui/lists/DynamicList.h"
#include "ui/navigation/PageManager.h"
#include "ui/tweens/TweenGroup.h"
#include "ui/widgets/ButtonEx.h"

using engine::Until;

// What is new when the player comes: first the stage that has opened, then the others' news.
void QuestSelectTop::Notice() {
  const Done added(this, [this] {
    if (!showAdded_) showAdded_ = StartTask(ShowAdded());
  });
  const Done others(this, [this, added] {
    const auto pages = PageManager::instance();
    if (pages->skitContext && pages->skitContext->isChanging) return;
    if (TutorialManager::isTutorial()) return added();
    ShopManager::ShowPointNotice({this, [added](bool isFollowed) {
                                    if (!isFollowed) CoopManager::instance()->OpenCommonCoopStaminaGet(added);
                                  }});
  });
  ChapterUnlock(others);
}

void QuestSelectTop::ChapterUnlock(const Done& cb) {
  StoryManager& stories = *StoryManager::instance();
  const int32_t id = stories.unlockEffectStoryId;
  if (id <= 0 || id == stories.selectStoryId()) return cb();
  if (stories.smallItems.empty()) {
    stories.unlockEffectStoryId = 0;
    return cb();
  }
  StartTask(DoChapterUnlock(cb));
}

engine::Task<> QuestSelectTop::DoChapterUnlock(Done cb) {
  co_await Until([this] { return isQuiet() && !AdventureTop::IsPlaying(); });
  StoryManager& stories = *StoryManager::instance();
  const int32_t id = stories.unlockEffectStoryId;
  const engine::Hold busy = HoldBusy();
  co_await Until([] { return !AssetLoadManager::instance()->isLoading(); });
  const int index = stories.GetIndexSmallList(id);
  QuestStoryChapterSelectQuestListItem* row = nullptr;
  // Behind the shelf the list stands still, and nobody sees the stage open.
  const bool isSeen = lst_QuestList->Object().IsActive();
  if (index >= 0 && isSeen && lst_QuestList->settings.itemCount > 0) {
    lst_QuestList->FocusIndex(index, false);
    co_await engine::NextFrame();
    co_await Until([this] { return !lst_QuestList->isMove(); });
    for (const auto& item : lst_QuestList->GetItemList()) {
      auto* one = item ? item->As<QuestStoryChapterSelectQuestListItem>() : nullptr;
      if (one && one->GetButtonClickEventID() == id) row = one;
    }
  }
  if (row) {
    const engine::Answer<bool> opened;
    row->DoUnlockEffect({this, opened.Closer()});
    co_await opened;
  }
  stories.unlockEffectStoryId = 0;
  cb();
}

engine::Task<> QuestSelectTop::ShowAdded() {
  co_await Until([this] {
    const auto& tutorials = *TutorialManager::instance();
    const PageContextBase& context = *PageManager::instance()->mainContext;
    return !TutorialManager::isTutorial() && !tutorials.isPlayTutorial() && heldNotices_ == 0 && !context.isChanging &&
           !context.isAutoEventPlaying;
  });
  StoryManager::instance()->ShowAdded({});
}

// What a story of the tutorial opens here

void QuestSelectTop::Unlock(const std::string& unlockKey, const Done& cb_end) {
  if (unlockKey == "MainStoryChapter") {
    StartTask(DoUnlockMainStoryChapter(cb_end));
    return;
  }
  const std::pair<std::string_view, engine::Ref<engine::SceneObject>> locks[] = {
      {"Grow", go_TabGrowLock},   {"Coop", go_TabCoopLock},   {"Auction", go_TabAuctionLock},
      {"Arena", go_TabArenaLock}, {"Event", go_TabEventLock}, {"Tower", go_TabTowerLock}};
  if (unlockKey == "MainStoryChapterReady") LockMainStoryChapter();
  for (const auto& [key, lock] : locks) {
    if (unlockKey == key) return PlayUnlock(lock ? lock->Get<TweenGroup>() : nullptr, cb_end);
  }
  if (unlockKey != "Hard") return cb_end();
  PlayUnlock(twn_UnlockToggleQuestLevel.Get(), {this, [this, cb_end] {
                                                  SetUsable(btn_ToggleQuestLevel, true);
                                                  cb_end();
                                                }});
}

void QuestSelectTop::PlayUnlock(TweenGroup* group, const Done& cb_end) {
  if (!group) return cb_end();
  group->Object().SetActive(true);
  const Done opened(this, [group, cb_end] {
    group->Object().SetActive(false);
    cb_end();
  });
  // Out of sight nothing moves, and so nothing would end.
  group->Object().IsActive() ? group->PlayTweens(opened) : opened();
}

void QuestSelectTop::LockMainStoryChapter() const {
  const auto isOpened = [](int32_t book_id) {
    return std::ranges::any_of(StoryManager::instance()->middleItems, [book_id](const Detail::MiddleItem& item) {
      return StoryId::BookId(item.x, item.llll, item.mm) == book_id;
    });
  };
  QuestStoryChapterSelectStoryListItem* newest = nullptr;
  for (const auto& item : lst_QuestChapterScrollList->listItems) {
    auto* card = item ? item->As<QuestStoryChapterSelectStoryListItem>() : nullptr;
    if (card && isOpened(card->bookId)) newest = card;
  }
  if (newest) newest->Lock();
}

engine::Task<> QuestSelectTop::DoUnlockMainStoryChapter(Done cb_end) {
  if (category_ == QuestCategory::MainQuest && status_ == SelectStatus::Quest) {
    PostEvent("[BACK]");
    co_await engine::NextFrame();
    co_await Until([this] { return !isBusy() && !isEventPosting(); });
  }
  co_await engine::Seconds(1);
  cb_end();
}

engine::Hold QuestSelectTop::HoldNotices() {
  heldNotices_++;
  return engine::Hold(Done(this, [this] { heldNotices_--; }));
}
