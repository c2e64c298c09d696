#include "pages/story/StorySelectTop.h"

#include <algorithm>

#include "data/player/PlayerFinders.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/story/StoryManager.h"
#include "game/tutorials/TutorialManager.h"
#include "pages/story/StoryChapterListItem.h"
#include "records/player/Story.h"
#include "settings/OutGameSettings.h"
#include "shared/backgrounds/BackGroundManager.h"
#include "shared/icons/WidgetPictures.h"
#include "shared/menus/Header.h"
#include "shared/quests/QuestChapterScrollList.h"
#include "shared/story/StoryScenarioScenarioItem.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/tweens/PlayToEnd.h"
#include "ui/tweens/TweenGroup.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(StorySelectTop, go_SelectChapterTop, go_SelectQuestTop, lst_ChapterList, go_NoChapters, lst_StoryList,
                 go_SummaryBtn, go_FilterBtn, swt_StoryTypeTab, go_TabEventDisable, go_MainStoryBadge,
                 go_CharaStoryBadge, go_EventStoryBadge, txt_StoryTitle, img_Story, go_LeftButton, go_RightButton)

// Its life

engine::Task<> StorySelectTop::OnInitialize(PageEvent& ev) {
  constexpr int32_t firstStoryId = 100'000'000; // below it are the ids of books
  const Left& left = Visit<Left>();
  const int32_t id = left.id != 0 ? left.id : ev.id;
  const bool isStory = id >= firstStoryId;
  SetCategory(id == 0   ? StoryType::MainStory
              : isStory ? StoryId::GetStoryType(id)
                        : StoryId::GetStoryTypeForBookId(id));
  if (isStory) Select(id);
  Change(isStory && !chapters_.empty() ? SelectStatus::Scenario : SelectStatus::Chapter);
  FocusBook(id);
  ShowBadges();
  Show(go_TabEventDisable, TutorialManager::IsContentLock(TutorialType::Event));
  constexpr int32_t anyTab = 99;
  TutorialManager::instance()->CheckSubTutorial(hierarchyData->name, anyTab);
  isBackFromBattle_ = ev.page == "InGameBattleResult";
  StoryManager::instance()->isShowSideStory = false; // a battle may have ended it without its end
  return {};
}

void StorySelectTop::OnPageStart() {
  ShowHeader();
  if (std::exchange(isBackFromBattle_, false)) TellNews();
  TutorialManager::instance()->CheckSubTutorial(hierarchyData->name, int32_t(category_));
}

engine::Task<> StorySelectTop::OnReturn(PageEvent& ev) {
  if (ev.page == "StoryScenarioFilter" || ev.page == "QuestSelectTop") {
    const int32_t book = FocusedBook();
    Change(status_); // with what lies behind
    FocusBook(book);
  }
  ShowBadges();
  return {};
}

// Made anew on the way back, the page opens the same book, or shows the same place of the shelf.
engine::Task<> StorySelectTop::OnFinalize(PageEvent&) {
  const Detail::LargeItem* book = status_ == SelectStatus::Scenario ? Selected() : nullptr;
  Visit<Left>().id = book ? StoryId::CreateStoryId(book->x, book->llll, book->mm, 0) : FocusedBook();
  return {};
}

// Tabs

void StorySelectTop::SetCategory(StoryType type) {
  const int tab = StoryManager::GetStoryScenarioTypesIndex(type);
  if (category_ != type) selected_ = 0;
  category_ = type;
  if (tab >= 0) swt_StoryTypeTab->SetActiveSwitcherIndex(tab);
  MakeChapters();
}

void StorySelectTop::ShowHeader() {
  using SubTutorial = Header::SubTutorial;
  Header* header = Header::Instance();
  if (!header) return;
  header->SetTitle(Words("story_type_name", int32_t(category_)));
  header->SetHelp(Header::Help::Story);
  header->SetSubTutorial(category_ == StoryType::MainStory ? SubTutorial::Story_Main
                         : category_ == StoryType::Chara   ? SubTutorial::Story_Chara
                                                           : SubTutorial::Story_Event);
}

void StorySelectTop::ShowBadges() {
  const std::pair<StoryType, engine::Ref<engine::SceneObject>> badges[] = {{StoryType::MainStory, go_MainStoryBadge},
                                                                           {StoryType::Chara, go_CharaStoryBadge},
                                                                           {StoryType::Event, go_EventStoryBadge}};
  for (const auto& [type, badge] : badges) {
    Show(badge, StoryManager::IsExistNewStory(type, StoryManager::TitleFilter::None));
  }
}

// The two levels

void StorySelectTop::Change(SelectStatus next) {
  StartTask(DoChange(next));
}

// What changes on the same level does so in its place.
engine::Task<> StorySelectTop::DoChange(SelectStatus next) {
  const engine::Hold busy = HoldBusy();
  const bool isNew = next != status_;
  if (isNew && status_ != SelectStatus::None)
    co_await Fade(status_ == SelectStatus::Chapter ? go_SelectChapterTop : go_SelectQuestTop, "FadeOutList");
  status_ = next;
  ShowLevel();
  if (isNew) co_await Fade(next == SelectStatus::Chapter ? go_SelectChapterTop : go_SelectQuestTop, "FadeInList");
}

engine::Task<> StorySelectTop::Fade(engine::Ref<engine::SceneObject> level, std::string motion) {
  const engine::Ref<TweenGroup> group = TweenGroup::Find(level.Get(), motion);
  co_await PlayToEnd(group);
  if (group) group->StopTweens(); // hidden levels begin their motions anew
}

void StorySelectTop::ShowLevel() {
  const bool isShelf = status_ == SelectStatus::Chapter;
  Show(go_SelectChapterTop, isShelf);
  Show(go_SelectQuestTop, !isShelf);
  Show(go_SummaryBtn, !isShelf && category_ == StoryType::MainStory);
  Show(go_FilterBtn, isShelf && category_ == StoryType::Chara);
  lst_ChapterList->DeleteListItemAll();
  lst_StoryList->DestroyList();
  if (isShelf) MakeChapters(); // an open book keeps its place, whatever reading has changed
  isShelf ? ShowChapters() : ShowStories();
}

// A copy: the manager's list goes with the next question.
void StorySelectTop::MakeChapters() {
  StoryManager& stories = *StoryManager::instance();
  if (category_ == StoryType::Chara) {
    chapters_ = stories.GetCharacterStoryLargeItems(category_, stories.currentSideTab);
  } else {
    chapters_ = stories.GetStoryScenarioLargeItems();
    std::erase_if(chapters_, [this](const auto& item) { return item.x != int32_t(category_); });
    std::ranges::stable_sort(chapters_, {}, [](const auto& item) { return std::pair(item.llll, item.mm); });
  }
  selected_ = std::clamp(selected_, 0, std::max(0, int(chapters_.size()) - 1));
}

void StorySelectTop::ShowChapters() {
  Show(go_NoChapters, chapters_.empty());
  const auto fill = [this](int index, QuestChapterScrollListItemBase& card) {
    if (auto* book = card.As<StoryChapterListItem>()) book->Setup(chapters_[size_t(index)], index);
    if (index == unlockNext_) UnlockChapter(std::exchange(unlockNext_, -1));
  };
  lst_ChapterList->Initialize(int(chapters_.size()), GetTemplate("StoryChapterSelectListItem_01_1"), {this, fill});
  const int focus = std::min(std::exchange(focusNext_, -1), int(chapters_.size()) - 1);
  if (focus >= 0) lst_ChapterList->FocusIndex(focus, true);
  const OutGameSettings& settings = OutGameSettings::Current();
  BackGroundManager::instance()->LoadImage(settings.bgFadeTime, settings.bgSettings.bg_quest_base.texture_name);
}

int32_t StorySelectTop::FocusedBook() const {
  const auto focus = size_t(lst_ChapterList->focusIndex);
  if (focus >= chapters_.size()) return StoryId::BookId(int32_t(category_), 0, 0);
  return StoryId::BookId(chapters_[focus].x, chapters_[focus].llll, chapters_[focus].mm);
}

void StorySelectTop::FocusBook(int32_t book_id) {
  const auto found = std::ranges::find(chapters_, book_id,
                                       [](const auto& item) { return StoryId::BookId(item.x, item.llll, item.mm); });
  if (found != chapters_.end()) lst_ChapterList->FocusIndex(int(found - chapters_.begin()), true);
}

void StorySelectTop::UnlockChapter(int index) {
  if (index >= lst_ChapterList->ItemCount()) return;
  auto* book = lst_ChapterList->listItems[size_t(index)]->As<StoryChapterListItem>();
  if (!book) return;
  book->Unlock({this, [this, index, shown = BusyUntilCalled()] {
                  shown();
                  lst_ChapterList->FocusIndex(index, false);
                }});
}

const Detail::LargeItem* StorySelectTop::Selected() const {
  return size_t(selected_) < chapters_.size() ? &chapters_[size_t(selected_)] : nullptr;
}

// People have one place on the shelf, whichever of their books is read.
bool StorySelectTop::Select(int32_t story_id) {
  const bool isPerson = category_ == StoryType::Chara;
  const int32_t middle = StoryId::MiddleId(story_id);
  const auto find = [&] {
    return std::ranges::find_if(chapters_, [&](const auto& item) {
      return item.x == StoryId::CategoryId(story_id) && item.llll == StoryId::LargeId(story_id) &&
             (isPerson || item.mm == middle);
    });
  };
  auto found = find();
  if (found == chapters_.end() && isPerson) { // the filter hides this one
    StoryManager::instance()->currentSideTab = StoryManager::TitleFilter::None;
    MakeChapters();
    found = find();
  }
  if (found == chapters_.end()) return false;
  found->mm = middle;
  selected_ = int(found - chapters_.begin());
  return true;
}

void StorySelectTop::MakeStories() {
  const Detail::LargeItem* chapter = Selected();
  stories_.clear();
  if (chapter) stories_ = StoryManager::instance()->GetSmallItems(category_, chapter->llll, chapter->mm);
}

void StorySelectTop::ShowStories() {
  MakeStories();
  ShowBook();
  FillList<StoryScenarioScenarioItem>(
      lst_StoryList, int(stories_.size()), this,
      [this](StoryScenarioScenarioItem& row, int index) { FillStory(row, index); },
      GetTemplate("StorySectionSelectListItem"));
  const auto newest = std::ranges::find_if(
      stories_, [](const auto& story) { return UserStoryInfoEx::IsClear(*story) || story->lock_index_flags == 0; });
  if (newest != stories_.end()) lst_StoryList->FocusIndex(int(newest - stories_.begin()), true);
}

void StorySelectTop::FillStory(StoryScenarioScenarioItem& row, int index) {
  const auto& story = stories_[size_t(index)];
  row.Setup(story);
  int32_t& opened = StoryManager::instance()->unlockEffectStoryId;
  if (story->storyid != opened) return;
  opened = 0;
  row.UnlockItem({this, [this, shown = BusyUntilCalled()] {
                    shown();
                    TellNews();
                  }});
}

void StorySelectTop::ShowBook() {
  const Detail::LargeItem* chapter = Selected();
  if (!chapter) return;
  const int32_t bookId = StoryId::BookId(chapter->x, chapter->llll, chapter->mm);
  const auto book = StoryBookContainer::Find(bookId);
  SetText(txt_StoryTitle, book ? book->title : chapter->title);
  const int32_t thumbnail = book && book->imageid > 0 ? book->imageid : bookId;
  ShowPicture(img_Story, LoadSupportUtility::GetStoryThumbnailAssetPath(thumbnail));
  const auto isReadable = [this](int index) {
    return index >= 0 && index < int(chapters_.size()) && StoryManager::IsPlayStoryForBookId(chapters_[size_t(index)]);
  };
  Show(go_LeftButton, isReadable(selected_ - 1));
  Show(go_RightButton, isReadable(selected_ + 1));
  BackGroundManager& background = *BackGroundManager::instance();
  const float fade = OutGameSettings::Current().bgFadeTime;
  const AssetPath picture = LoadSupportUtility::GetStoryBackGroundAssetPath(bookId);
  category_ == StoryType::Chara ? background.LoadEffectImage(fade, picture, true)
                                : background.LoadImage(fade, picture, true);
}
