/*
 * Shows the chapters of the main quest, or the stages of one chapter, at the usual or the hard
 * level. The series is not kept here but read from the story selected in StoryManager, so a story
 * must be chosen before FindChapters runs. That method fills opened_ and chapters_, on which all
 * the index methods depend. isHard_, chapterIndex_ and unlockIndex_ are read when the page's
 * callbacks run, so cards and stages follow their current values.
 */
#include "pages/quests/MainQuestController.h"

#include <algorithm>

#include "data/player/PlayerFinders.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "data/tables/TextTables.h"
#include "game/story/StoryManager.h"
#include "game/story/SubGoalProgress.h"
#include "game/tutorials/TutorialManager.h"
#include "pages/quests/QuestSelectTop.h"
#include "pages/quests/QuestStoryChapterSelectStoryListItem.h"
#include "settings/OutGameSettings.h"
#include "shared/menus/Header.h"
#include "shared/quests/QuestChapterScrollList.h"
#include "ui/Widgets.h"
#include "ui/lists/DynamicList.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/Switcher.h"

namespace {

constexpr auto mainQuest = int32_t(StoryType::MainQuest);

// Stands for all hard stages of a chapter, or all others.
int32_t KeyOf(int32_t book_id, bool isHard) {
  return StoryId::CreateStoryId(book_id, isHard ? ConstGen::StoryIdGroupSHard : 0);
}

int32_t SelectedSeries() {
  return StoryId::LargeId(StoryManager::instance()->selectStoryId());
}

} // namespace

engine::Task<> MainQuestController::OnMakePage() {
  StoryManager& stories = *StoryManager::instance();
  const bool hasFocus = focusId >= 1;
  // Comes first because isHard() and the series in FindChapters are both taken from this
  // selection.
  stories.ChooseStory(hasFocus ? focusId : StoryId::MainQuestDefaultStoryId);
  isHard_ = stories.isHard();
  FindChapters();
  if (hasFocus) {
    MakeQuestSelect(focusId, false);
    // MakeQuestSelect puts the newest chapter in place of a locked one and then selects another
    // id. The detail opens only if the story asked for is still the selected one.
    if (stories.selectStoryId() == focusId) OpenFocusedDetail();
  } else {
    MakeChapterSelect(NewestIndex());
  }
  return {};
}

void MainQuestController::LoadBackGround() {
  const BackGroundSettings& settings = OutGameSettings::Current().bgSettings;
  page.LoadBackGround(isHard_ ? settings.bg_quest_hard : settings.bg_quest_base);
}

int32_t MainQuestController::FocusOnWayBack() const {
  const bool isInChapter = page.nowSelectStatus() == QuestSelectTop::SelectStatus::Quest;
  // In a chapter the answer stands for the chapter and its level, not for a single stage. 0 stands
  // for the list of chapters, as OnMakePage takes only 1 and above as a focus.
  return isInChapter ? KeyOf(chapters_[size_t(chapterIndex_)]->key, isHard_) : 0;
}

// Chapters

void MainQuestController::FindChapters() {
  StoryManager& stories = *StoryManager::instance();
  const auto countOpened = [](const Detail::MiddleItems& items) {
    return std::ranges::count_if(items, [](const Detail::MiddleItem& item) {
      return item.x == mainQuest && item.llll == SelectedSeries() && !item.isComingSoon;
    });
  };
  // Counted before GetMiddleItems is called, because the comparison at the end needs the list as
  // it was.
  const auto before = countOpened(stories.middleItems); // since the player was here last
  opened_ = stories.GetMiddleItems(StoryType::MainQuest, SelectedSeries(), isHard_, true);
  // Noted before the next line removes these entries; MakeChapterSelect adds one card for them.
  hasComingSoon_ = std::ranges::count(opened_, true, &Detail::MiddleItem::isComingSoon) > 0;
  std::erase_if(opened_, [](const Detail::MiddleItem& item) { return item.isComingSoon; });

  chapters_.clear();
  // If something is coming soon, its card already stands for what follows, and no locked chapter
  // is listed at all.
  bool hasNext = hasComingSoon_;
  for (const StoryBookRow* book :
       StoryBookContainerEx::Gets(StoryBookContainer::instance(), mainQuest, SelectedSeries(), -1, true)) {
    // An open chapter never reaches the exchange. For the first locked one it returns false and
    // sets hasNext, so that one is kept; for those after it, it returns true and they are skipped.
    // Two open and three locked chapters thus make three cards.
    if (!IsOpened(*book) && std::exchange(hasNext, true)) continue; // of those that are locked only the next one
    chapters_.push_back(book);
  }
  std::ranges::sort(chapters_, {}, &StoryBookRow::key);
  // With nothing counted before there is nothing to compare, so a first visit plays no effect. If
  // 3 were open and now 4 are, the index is 3, that of the last open chapter. It is used for
  // chapters_ as well, so the open ones must come first there.
  if (before > 0 && countOpened(opened_) > before) unlockIndex_ = int(opened_.size()) - 1;
}

bool MainQuestController::IsOpened(const StoryBookRow& book) const {
  return std::ranges::count(opened_, StoryId::MiddleIdForBookId(book.key), &Detail::MiddleItem::mm) > 0;
}

int MainQuestController::IndexOf(int32_t story_id) const {
  const auto found = std::ranges::find(chapters_, StoryId::BookId(story_id), &StoryBookRow::key);
  // Unlike a fallback to the first chapter, -1 lets MakeQuestSelect notice that the chapter isn't
  // listed.
  return found != chapters_.end() ? int(found - chapters_.begin()) : -1;
}

int MainQuestController::NewestIndex() const {
  // Counts on the open chapters standing before the locked one: three open chapters give index 2.
  // If none is open the result is -1, and the callers have to deal with that.
  return int(std::ranges::count_if(chapters_, [this](const auto* book) { return IsOpened(*book); })) - 1;
}

// A chapter that has just opened comes first.
void MainQuestController::MakeChapterSelect(int focusIndex) {
  if (unlockIndex_ >= 0) focusIndex = unlockIndex_;
  page.Fade(page.go_AcquiredStar, false);
  page.Fade(page.go_ToggleQuestLevelTop, true);
  page.SetBgImage(0, isHard_);
  page.UpdateSelectStatus(QuestSelectTop::SelectStatus::Chapter,
                          {this, [this, focusIndex] {
                             page.UpdateChapterInfo();
                             page.ShowCampaigns({{ContentType::StoryMainQuest, isHard_}});
                             if (page.swt_ToggleQuestLevel) page.swt_ToggleQuestLevel->SetCurrentIndex(isHard_);
                             // The card for what is coming soon has no entry in chapters_. With
                             // five chapters it is the sixth card, and UpdateCard knows it by its
                             // index 5.
                             const auto count = int(chapters_.size()) + int(hasComingSoon_);
                             page.UpdateChapterList(
                                 count, "QuestStoryChapterSelectStoryListItem",
                                 {this, [this](int, QuestChapterScrollListItemBase& card) {
                                    auto* chapter = card.As<QuestStoryChapterSelectStoryListItem>();
                                    if (chapter) chapter->onUpdateItem = {this, &MainQuestController::UpdateCard};
                                  }});
                             // NewestIndex gives -1 if no chapter is open; the first card takes
                             // the focus then.
                             page.lst_QuestChapterScrollList->FocusIndex(std::max(0, focusIndex), true);
                           }});
}

void MainQuestController::UpdateCard(QuestStoryChapterSelectStoryListItem& card, int index) {
  if (size_t(index) >= chapters_.size()) return card.SetupComingSoon();
  const StoryBookRow& book = *chapters_[size_t(index)];
  card.Setup(book.key, !IsOpened(book), isHard_);
  // The index is kept until the effect is over, so it plays even if the card is first drawn later,
  // and is cleared after that so that further updates don't repeat it.
  if (index == unlockIndex_) card.Unlock({this, [this] { unlockIndex_ = -1; }});
}

// Stages

// In place of a chapter that is still locked the newest one opens.
void MainQuestController::MakeQuestSelect(int32_t story_id, bool isImmediately) {
  isHard_ = StoryId::IsStoryHard(story_id);
  chapterIndex_ = IndexOf(story_id);
  // The order matters: the index is tested before it is used to look up the chapter.
  if (chapterIndex_ < 0 || !IsOpened(*chapters_[size_t(chapterIndex_)])) {
    chapterIndex_ = NewestIndex();
    // Without any open chapter there are no stages to show, so the list of chapters comes instead.
    if (chapterIndex_ < 0) return MakeChapterSelect(0);
    // The id asked for belonged to the chapter that was replaced, so the selection and the stages
    // need one for the new chapter.
    story_id = KeyOf(chapters_[size_t(chapterIndex_)]->key, isHard_);
  }
  StoryManager::instance()->ChooseStory(story_id);
  page.Fade(page.go_ToggleQuestLevelTop, true);
  page.Fade(page.go_AcquiredStar, true);
  page.UpdateSelectStatus(
      QuestSelectTop::SelectStatus::Quest,
      {this, [this, story_id, isImmediately] {
         const StoryBookRow& book = *chapters_[size_t(chapterIndex_)];
         const size_t next = size_t(chapterIndex_) + 1;
         // No arrow leads on to a chapter that is locked, nor to one whose opening has yet to be
         // shown in the list of chapters.
         const bool hasNext = next < chapters_.size() && int(next) != unlockIndex_ && IsOpened(*chapters_[next]);
         page.UpdateChapterInfo(Words("story_title", 1, StoryId::MiddleIdForBookId(book.key), book.Main),
                                chapterIndex_ > 0, hasNext);
         if (page.swt_ToggleQuestLevel) page.swt_ToggleQuestLevel->SetCurrentIndex(isHard_);
         page.SetBgImage(book.imageid, isHard_);
         page.ShowCampaigns({{ContentType::StoryMainQuest, isHard_, book.key, book.key / ConstGen::StoryIdGroupMNum}});
         ShowGauge(isImmediately);
         ShowStagesOf(story_id);
       }});
}

void MainQuestController::ShowGauge(bool isImmediately) {
  // Needs a valid chapterIndex_, which MakeQuestSelect makes sure of before the stages and their
  // stars appear.
  const int32_t book_id = chapters_[size_t(chapterIndex_)]->key;
  page.ShowStars({.id = book_id, .isHard = isHard_, .progress = SubGoalProgress::OfBook(book_id, isHard_)},
                 isImmediately);
}

void MainQuestController::ShowStagesOf(int32_t story_id) {
  StoryManager& stories = *StoryManager::instance();
  const int32_t llll = StoryId::LargeId(story_id), mm = StoryId::MiddleId(story_id);
  // isHard_ was taken from the same story id in MakeQuestSelect, so the level and the chapter
  // agree.
  ShowStages(isHard_ ? stories.GetHardSmallItems(StoryType::MainQuest, llll, mm)
                     : stories.GetSmallItems(StoryType::MainQuest, llll, mm));
}

engine::Task<> MainQuestController::OnReturn(PageEvent& ev) {
  // Cards of chapters are updated after every return, rows of stages only after the detail of a
  // story, the page from which their state can have changed.
  if (page.nowSelectStatus() == QuestSelectTop::SelectStatus::Chapter) {
    if (page.lst_QuestChapterScrollList) page.lst_QuestChapterScrollList->UpdateAllItem();
  } else if (ev.page == "StoryDetail" && page.lst_QuestList) {
    page.lst_QuestList->UpdateAllItem();
  }
  return {};
}

// What the player does

bool MainQuestController::OnEvent(PageEvent& ev) {
  static const PageActions<MainQuestController> actions{
      {"ToDeckSelect", &MainQuestController::SelectStage},     {"Story", &MainQuestController::OpenChapter},
      {"Left", &MainQuestController::OpenNeighbour},           {"Right", &MainQuestController::OpenNeighbour},
      {"ToggleQuestLevel", &MainQuestController::ToggleLevel}, {"LockStory", &MainQuestController::TellLock},
      {"LockQuestLevel", &MainQuestController::TellLevelLock}, {"MissionStar", &MainQuestController::ReceiveStars},
      {"ToProgress", &MainQuestController::OpenProgress},      {"[BACK]", &MainQuestController::GoBack}};
  return actions.Run(*this, ev);
}

bool MainQuestController::SelectStage(PageEvent& ev) {
  const StoryManager::Story story = StoryManager::GetStory(ev.id);
  // Noted before the stage is chosen, so that it tells how things stood until now. A stage without
  // an entry counts as cleared.
  StoryManager::instance()->prevStoryClear = !story || UserStoryInfoEx::IsClear(*story);
  return ChooseStory(ev);
}

// The card in focus opens, another one comes into focus.
void MainQuestController::OpenChapter(PageEvent& ev) {
  // The event carries the number of the chapter within its series, and the book id is put together
  // from it.
  const int32_t book_id = StoryId::BookId(mainQuest, SelectedSeries(), ev.id);
  // The level makes no difference here, as IndexOf reduces the id to its book.
  const int index = IndexOf(KeyOf(book_id, false));
  // Without a list there is no focus to move, so the chapter opens straight away.
  if (!page.lst_QuestChapterScrollList || index == page.lst_QuestChapterScrollList->focusIndex) {
    MakeQuestSelect(KeyOf(book_id, isHard_), true);
  } else {
    page.lst_QuestChapterScrollList->FocusIndex(index, false);
  }
}

void MainQuestController::OpenNeighbour(PageEvent& ev) {
  const int index = chapterIndex_ + (ev.name == "Left" ? -1 : 1);
  // Steps beyond either end are ignored. A locked neighbour is left to MakeQuestSelect, which
  // shows the newest open chapter in its place.
  if (index >= 0 && size_t(index) < chapters_.size()) {
    MakeQuestSelect(KeyOf(chapters_[size_t(index)]->key, isHard_), true);
  }
}

void MainQuestController::ToggleLevel() {
  StoryManager& stories = *StoryManager::instance();
  isHard_ = !isHard_;
  // Leaves the single stage behind and selects the same chapter at the other level.
  stories.ChooseStory(KeyOf(StoryId::BookId(stories.selectStoryId()), isHard_));
  stories.prevClearStarNum = -1;
  if (Header* header = Header::Instance()) {
    header->SetSubTutorial(isHard_ ? HeaderSubTutorial::Quest_Hard : HeaderSubTutorial::Quest_Main);
  }
  // Stages differ between the levels and are built anew. In the list of chapters the cards stay
  // and only take over the new level from isHard_ when they are updated.
  if (page.nowSelectStatus() == QuestSelectTop::SelectStatus::Quest) {
    MakeQuestSelect(stories.selectStoryId(), true);
  } else {
    if (page.swt_ToggleQuestLevel) page.swt_ToggleQuestLevel->SetCurrentIndex(isHard_);
    page.SetBgImage(0, isHard_);
    page.ShowCampaigns({{ContentType::StoryMainQuest, isHard_}});
    page.lst_QuestChapterScrollList->UpdateAllItem();
  }
}

void MainQuestController::TellLock(PageEvent& ev) {
  const std::string text =
      StoryManager::GetOpenConditionFromBookId(StoryId::BookId(mainQuest, SelectedSeries(), ev.id));
  // A chapter without a condition text gives no message at all.
  if (!text.empty()) PageManager::instance()->OpenSystemMessageBelt(text);
}

void MainQuestController::TellLevelLock() {
  TutorialManager::instance()->CheckContentLock(TutorialType::StoryHard, true);
}

void MainQuestController::ReceiveStars(PageEvent& ev) {
  // The stars are drawn again from the callback, so the progress is read anew.
  TakeStarReward(chapters_[size_t(chapterIndex_)]->key, isHard_, ev.id, {this, [this] { ShowGauge(true); }});
}

bool MainQuestController::OpenProgress(PageEvent& ev) {
  // Replaces the chapter's number by its book id in the event itself, and then answers false so
  // that whoever handles it next finds the book id there.
  ev.id = StoryId::BookId(mainQuest, SelectedSeries(), ev.id);
  return false;
}

bool MainQuestController::GoBack(PageEvent&) {
  if (page.nowSelectStatus() != QuestSelectTop::SelectStatus::Quest) return false;
  // The chapter just left gets the focus, unless another one has yet to show that it has opened.
  MakeChapterSelect(chapterIndex_);
  return true;
}
