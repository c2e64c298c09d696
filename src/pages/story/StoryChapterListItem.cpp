/*
 * Fills one row of a chapter list from a book's ids: picture, cover, kind of story, new badge and
 * lock. Setup computes isNew_ and shows the badge first, then UpdateLock hides it again if the
 * book is locked. Unlock later plays the opening of the lock and uses the remembered isNew_ to
 * bring the badge back.
 */
#include "pages/story/StoryChapterListItem.h"

#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/CharaTables.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "engine/ui/graphics/Text.h"
#include "game/story/StoryManager.h"
#include "records/player/Events.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/text/TextsInTurn.h"
#include "ui/tweens/FadingLock.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(StoryChapterListItem, btn_Base, img_Cover, spr_Covers, img_ChapterTmb, go_MainStory,
                 txt_MainStoryIndex, go_CharaStory, txt_CharaName, go_EventStory, img_EventBanner, go_StoryTitle,
                 txt_StoryTitle, go_LockIcon, txt_OpenCondition, go_NewBadge, go_SummaryBtn)

void StoryChapterListItem::Setup(const Detail::LargeItem& item, int place) {
  // Both buttons send the row's place as their event id, so the receiver can tell which row was
  // tapped.
  btn_Base->clickEventID = place;
  if (auto* summary = go_SummaryBtn->Get<ButtonEx>()) summary->clickEventID = place;
  const int32_t bookId = StoryId::BookId(item.x, item.llll, item.mm);
  const auto book = StoryBookContainer::Find(bookId);
  if (!book) return;
  // A book without a positive imageid uses its own id for the thumbnail.
  ShowPicture(img_ChapterTmb,
              LoadSupportUtility::GetStoryThumbnailAssetPath(book->imageid > 0 ? book->imageid : bookId));
  // The covers repeat in turn: with 3 covers, llll 1 and mm 4 give 5 % 3, the cover at index 2.
  // The check for an empty list also prevents a division by zero.
  if (!spr_Covers.empty()) SetSprite(img_Cover, spr_Covers[size_t(item.llll + item.mm) % spr_Covers.size()]);
  isNew_ = StoryManager::IsExistNewStory(StoryType(item.x), item.llll, item.mm);
  Show(go_NewBadge, isNew_);
  ShowKind(item, *book);
  UpdateLock(!StoryManager::IsPlayStoryForBookId(item), bookId);
}

void StoryChapterListItem::ShowKind(const Detail::LargeItem& item, const StoryBookRow& book) {
  const auto type = StoryType(item.x);
  Show(go_MainStory, type == StoryType::MainStory);
  Show(go_CharaStory, type == StoryType::Chara);
  Show(go_EventStory, type == StoryType::Event);
  Show(go_StoryTitle, type != StoryType::Event && type != StoryType::Chara);
  Show(go_SummaryBtn, type == StoryType::MainStory);
  SetText(txt_StoryTitle, book.title);
  // Pads the index to two digits, so 7 reads "07".
  SetText(txt_MainStoryIndex, engine::Format("{0:D2}", item.mm));
  if (type == StoryType::Chara) {
    const auto chara = CharaContainer::Find(item.llll);
    SetText(txt_CharaName, chara ? CharaContainerEx::GetName(&*chara) : "");
  }
  if (type == StoryType::Event) ShowBanner(item.llll);
}

void StoryChapterListItem::ShowBanner(int32_t event_topid) {
  // Hidden first, so that a negative banner id leaves no earlier picture on show. An event missing
  // from the cache uses its own id as the banner id.
  Hide(img_EventBanner);
  const auto event = DiffResultDataManagerGen::Current().event_top_cache().Find(event_topid);
  const int32_t banner = event ? event->home_iconid : event_topid;
  if (banner >= 0) ShowPicture(img_EventBanner, LoadSupportUtility::GetEventTopBigBannerAssetPath(banner));
}

// Locked books

void StoryChapterListItem::UpdateLock(bool isLocked, int32_t book_id) {
  // Only an open book's button carries "SelectChapter".
  btn_Base->clickEventName = isLocked ? "" : "SelectChapter";
  Show(txt_OpenCondition, isLocked);
  FadingLock::Show(go_LockIcon, isLocked);
  // An open book gets an empty set of lines, which replaces any conditions set earlier.
  if (!isLocked) return ShowInTurn(txt_OpenCondition, {});
  Hide(go_NewBadge);
  const std::string conditions = StoryManager::GetOpenConditionFromBookId(book_id);
  // Each line of the conditions becomes a text of its own, shown one after another.
  const auto lines = engine::Split(conditions, '\n');
  ShowInTurn(txt_OpenCondition, {lines.begin(), lines.end()});
}

// The badge stays away while the lock opens. When that is done it returns only if the book has a
// new story, and the caller's callback runs last, with the row already in its final look.
void StoryChapterListItem::Unlock(const engine::Callback<void()>& on_complete) {
  Hide(go_NewBadge);
  FadingLock::Open(go_LockIcon, {this, [this, on_complete] {
                                   Show(go_NewBadge, isNew_);
                                   on_complete();
                                 }});
}
