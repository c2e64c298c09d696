/*
 * Fills one card in a scrolling row of chapters, either from a book's record or as a placeholder
 * for one that is yet to come. UpdateItem hands the card to a callback, and Setup and
 * SetupComingSoon are the two ways to fill it. Each of the two sets again what the other hides or
 * changes, so a card can be filled anew. Setup, SetupComingSoon and Lock put the cover and its
 * text in place through SetDisableOverlay, and Unlock then fades the cover away.
 */
#include "pages/quests/QuestStoryChapterSelectStoryListItem.h"

#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "data/tables/TextTables.h"
#include "engine/text/Format.h"
#include "engine/ui/graphics/Text.h"
#include "game/quests/QuestUtility.h"
#include "game/story/StoryManager.h"
#include "pages/quests/MissionStarGauge.h"
#include "shared/icons/CampaignIconController.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/tweens/FadingLock.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(QuestStoryChapterSelectStoryListItem, btn_Group, img_Img, txt_StoryTitle, txt_StoryName, go_Disable,
                 txt_OpenCondition, go_SubGoalBadge, go_Normal, txt_NormalRate, go_Hard, txt_HardRate,
                 btn_ProgressButton, go_CampaignIcon, cmp_CampaignIcon)

namespace {

void SetEvent(const engine::Ref<ButtonEx>& button, const std::string& name, int32_t id) {
  if (!button) return;
  button->clickEventName = name;
  button->clickEventID = id;
}

} // namespace

void QuestStoryChapterSelectStoryListItem::UpdateItem(int dataIndex, int x, int y) {
  QuestChapterScrollListItemBase::UpdateItem(dataIndex, x, y);
  onUpdateItem(*this, dataIndex);
}

void QuestStoryChapterSelectStoryListItem::Setup(int32_t book_id, bool isLocked, bool isHard) {
  const auto book = StoryBookContainer::Find(book_id);
  // An unknown book leaves the card as it was, bookId included.
  if (!book) return;
  bookId = book_id;
  const int32_t middle = StoryId::MiddleIdForBookId(book_id);
  // Two digits at least: volume 3 reads "03".
  SetText(txt_StoryTitle, engine::Format("{0:D2}", book->volume));
  SetText(txt_StoryName, book->Main);
  ShowRowPicture(img_Img, LoadSupportUtility::GetQuestThumbnailAssetPath(QuestUtility::GetBookImageId(book_id)));
  // Both rates are shown whichever difficulty is chosen; here isHard matters only to the campaign
  // icon.
  ShowRate(go_Normal, txt_NormalRate, SubGoalProgress::OfBook(book_id, false));
  ShowRate(go_Hard, txt_HardRate, SubGoalProgress::OfBook(book_id, true));
  Show(go_SubGoalBadge, MissionStarGauge::HasOpenReward(book_id));
  // A locked card still answers a tap, with the same id but under another name.
  SetEvent(btn_Group, isLocked ? "LockStory" : "Story", middle);
  SetEvent(btn_ProgressButton, "ToProgress", middle);
  // SetupComingSoon hides this button, so a card that is filled again has to show it.
  Show(btn_ProgressButton);
  CampaignIconController::ShowAt(go_CampaignIcon, cmp_CampaignIcon,
                                 {ContentType::StoryMainQuest, isHard, book_id, book_id / ConstGen::StoryIdGroupMNum},
                                 true);
  SetDisableOverlay(isLocked, isLocked ? StoryManager::GetOpenConditionFromBookId(book_id) : "");
}

void QuestStoryChapterSelectStoryListItem::SetupComingSoon() {
  bookId = 0;
  for (const auto& hidden : {go_Normal, go_Hard, go_SubGoalBadge, go_CampaignIcon}) Hide(hidden);
  Hide(btn_ProgressButton);
  LoadSupportUtility::ShowNothing(img_Img.Get());
  SetText(txt_StoryTitle, Words("story_caming_soon", 1));
  SetText(txt_StoryName, "");
  SetEvent(btn_Group, "ComingSoon", 0);
  SetDisableOverlay(true, Words("story_caming_soon", 3));
}

void QuestStoryChapterSelectStoryListItem::ShowRate(const engine::Ref<engine::SceneObject>& go,
                                                    const engine::Ref<engine::Text>& text,
                                                    const SubGoalProgress::Progress& progress) {
  const auto [now, max] = progress;
  // With no stars to win (max 0) the rate is hidden. 12 of 30 takes entry 1 of the texts, 30 of 30
  // takes entry 3.
  Show(go, max > 0);
  SetText(text, Words("story_count", now == max ? 3 : 1, now, max));
}

void QuestStoryChapterSelectStoryListItem::SetDisableOverlay(bool isShown, const std::string& text) {
  Show(go_Disable, isShown);
  SetText(txt_OpenCondition, text);
}

void QuestStoryChapterSelectStoryListItem::Lock() {
  SetDisableOverlay(true, "");
}

void QuestStoryChapterSelectStoryListItem::Unlock(const engine::Callback<void()>& cb) {
  // Setup hides the cover of an open chapter, so it has to be put back before it can fade.
  Lock();
  FadingLock::Open(go_Disable, cb);
}
