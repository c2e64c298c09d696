#include <algorithm>

#include "battle/net/StoryBattles.h"
#include "battle/state/InGameMediator.h"
#include "data/player/PlayerFinders.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "data/tables/TextTables.h"
#include "engine/tasks/Answer.h"
#include "game/session/GameManager.h"
#include "game/session/MaintenanceManager.h"
#include "game/shops/MoneyShortcutStart.h"
#include "game/story/StoryManager.h"
#include "game/tutorials/TutorialManager.h"
#include "pages/story/StorySelectTop.h"
#include "records/player/Story.h"
#include "shared/quests/QuestChapterScrollList.h"
#include "shared/story/StoryPlay.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/UIManager.h"

// What the player does on the page of stories, and what reading brings.

// While a story is read, the page hears nothing.
bool StorySelectTop::OnEvent(PageEvent& ev) {
  static const PageActions<StorySelectTop> actions{{"StoryTab", &StorySelectTop::OpenTab},
                                                   {"SelectChapter", &StorySelectTop::SelectChapter},
                                                   {"JumpChapter", &StorySelectTop::JumpChapter},
                                                   {"Left", &StorySelectTop::TurnLeft},
                                                   {"Right", &StorySelectTop::TurnRight},
                                                   {"SelectScenario", &StorySelectTop::SelectScenario},
                                                   {"LockStory", &StorySelectTop::TellLock},
                                                   {"ToSummary", &StorySelectTop::OpenSummary},
                                                   {"ToRuneStorageExtend", &StorySelectTop::ExtendRuneStorage},
                                                   {"[BACK]", &StorySelectTop::GoBack}};
  return StoryManager::instance()->isShowSideStory || actions.Run(*this, ev) || Page::OnEvent(ev);
}

void StorySelectTop::OpenTab(PageEvent& ev) {
  const auto type = StoryType(ev.id);
  if (type == StoryType::Event && TutorialManager::instance()->CheckContentLock(TutorialType::Event, true)) return;
  SetCategory(type);
  ShowHeader();
  TutorialManager::instance()->CheckSubTutorial(hierarchyData->name, ev.id);
  Change(SelectStatus::Chapter);
}

// A book beside the middle comes there first.
void StorySelectTop::SelectChapter(PageEvent& ev) {
  if (status_ == SelectStatus::Scenario) return;
  if (lst_ChapterList->focusIndex != ev.id) return lst_ChapterList->FocusIndex(ev.id, false);
  selected_ = ev.id;
  Change(SelectStatus::Scenario);
}

void StorySelectTop::JumpChapter(PageEvent& ev) {
  if (!StoryManager::IsPlayStoryForBookId(StoryId::BookId(ev.id))) return;
  if (!Select(ev.id)) selected_ = 0;
  Change(SelectStatus::Scenario);
}

void StorySelectTop::TurnLeft() {
  Turn(-1);
}

void StorySelectTop::TurnRight() {
  Turn(1);
}

void StorySelectTop::Turn(int by) {
  const int count = int(chapters_.size());
  if (count == 0) return;
  selected_ = (selected_ + count + by) % count;
  Change(SelectStatus::Scenario);
}

void StorySelectTop::TellLock(PageEvent& ev) {
  if (size_t(ev.id) >= stories_.size()) return;
  const auto& story = stories_[size_t(ev.id)];
  const std::string why = StoryManager::GetOpenConditionFromStoryId(story->storyid, story->lock_index_flags);
  if (!why.empty()) PageManager::instance()->OpenSystemMessageBelt(why);
}

// Each book on the shelf has a button of its own.
void StorySelectTop::OpenSummary(PageEvent& ev) {
  const size_t index = size_t(status_ == SelectStatus::Chapter ? ev.id : selected_);
  if (index >= chapters_.size()) return;
  const Detail::LargeItem& chapter = chapters_[index];
  const auto book = StoryBookContainer::Find(StoryId::BookId(chapter.x, chapter.llll, chapter.mm));
  if (book) PageManager::instance()->OpenStorySummary(book->summary, {}, book->title);
}

bool StorySelectTop::ExtendRuneStorage(PageEvent& ev) {
  return MoneyShortcutStart{MoneyShortcutTarget::RUNE_INV_EXTEND}.Open(ev);
}

bool StorySelectTop::GoBack(PageEvent&) {
  if (status_ != SelectStatus::Scenario) return false;
  focusNext_ = selected_;
  Change(SelectStatus::Chapter);
  return true;
}

// Reading

void StorySelectTop::SelectScenario(PageEvent& ev) {
  if (size_t(ev.id) >= stories_.size() || TutorialManager::isPrologue()) return;
  const proto::UserStoryInfo& story = *stories_[size_t(ev.id)];
  if (!UserStoryInfoEx::IsOpen(story) || story.lock_index_flags != 0) return;
  const auto maintenance = MaintenanceManager::instance();
  if (maintenance && maintenance->IsSelectContentUnderMaintenance(StoryId::GetContentType(story.storyid))) {
    PageManager::instance()->OpenSystemTopMaintenanceContent({}, true);
  } else {
    StartTask(Read(story.storyid));
  }
}

engine::Task<> StorySelectTop::Read(int32_t story_id) {
  StoryManager& stories = *StoryManager::instance();
  const engine::Hold stays = GameManager::KeepFromHome();
  stories.isShowSideStory = true;
  if (!co_await StoryPlay::Read(*this, story_id)) co_return;
  if (stories.selectStoryHasBattle()) co_return EnterBattle(story_id);
  stories.isShowSideStory = false;
  ShowBadges();
  Change(status_);
  TellNews();
}

void StorySelectTop::EnterBattle(int32_t story_id) {
  StoryManager& stories = *StoryManager::instance();
  stories.isStoryBattle = true;
  stories.storyId = story_id;
  UIManager::instance()->FadeOut(false);
  StoryBattles::Enter(*this, WorkerType::Story, story_id, {this, [] {
                                                             StoryManager& stories = *StoryManager::instance();
                                                             stories.ClearPlayStory();
                                                             stories.isStoryBattle = stories.isShowSideStory = false;
                                                             UIManager::instance()->FadeIn();
                                                           }});
}

// News

void StorySelectTop::TellNews() {
  if (!news_) news_ = StartTask(DoTellNews());
}

// What reading gave comes first, then what it has opened, and then the next story.
engine::Task<> StorySelectTop::DoTellNews() {
  co_await engine::Until([this] { return isQuiet() && !UIManager::instance()->isFadeOut(); });
  co_await StoryPlay::ShowRewards(*this);
  StoryManager& stories = *StoryManager::instance();
  const bool isTold = stories.isAddStory();
  const engine::Answer<bool> shown;
  stories.ShowAdded({this, [take = shown.Taker()](PageEvent* ev) { take(ev && ev->isOkOrYes()); }});
  if (co_await shown) co_return; // the player goes there
  const bool isInBook = category_ == StoryType::MainStory && status_ == SelectStatus::Scenario;
  if (isTold && isInBook && !ShowNewChapter()) co_return;
  StoryPlay::OfferNext(*this, stories_, stories.selectStoryId());
}

// The shelf shows how the next book opens.
bool StorySelectTop::ShowNewChapter() {
  const size_t before = chapters_.size();
  MakeChapters();
  if (chapters_.size() <= before) return false;
  unlockNext_ = int(chapters_.size()) - 1;
  focusNext_ = unlockNext_ - 1;
  Change(SelectStatus::Chapter);
  return true;
}
