#pragma once

#include <cstdint>

#include "game/story/StoryItems.h"
#include "records/enums/Story.h"
#include "ui/navigation/Page.h"

class QuestChapterScrollList;
class StoryChapterListItem;
class StoryScenarioScenarioItem;

// Stories to read: the main one, those of people and those of events. The books of one kind stand on a shelf; the book
// that is opened lists its stories. A story is read without leaving the page, which then tells what it has brought and
// offers the next one. A battle that belongs to a story follows it.
class StorySelectTop : public Page {
 public:
  enum class SelectStatus : int32_t { None, Chapter, Scenario };

  engine::Ref<engine::SceneObject> go_SelectChapterTop;
  engine::Ref<engine::SceneObject> go_SelectQuestTop;
  engine::Ref<QuestChapterScrollList> lst_ChapterList;
  engine::Ref<engine::SceneObject> go_NoChapters;
  engine::Ref<DynamicList> lst_StoryList;
  engine::Ref<engine::SceneObject> go_SummaryBtn;
  engine::Ref<engine::SceneObject> go_FilterBtn;
  engine::Ref<SwitcherGroup> swt_StoryTypeTab; // main, characters, events
  engine::Ref<engine::SceneObject> go_TabEventDisable;
  engine::Ref<engine::SceneObject> go_MainStoryBadge;
  engine::Ref<engine::SceneObject> go_CharaStoryBadge;
  engine::Ref<engine::SceneObject> go_EventStoryBadge;
  // The open book.
  engine::Ref<engine::Text> txt_StoryTitle;
  engine::Ref<ImageEx> img_Story;
  engine::Ref<engine::SceneObject> go_LeftButton;
  engine::Ref<engine::SceneObject> go_RightButton;

  StoryType nowCategory() const { return category_; }
  SelectStatus nowPageStatus() const { return status_; }

  engine::Task<> OnInitialize(PageEvent& ev) override;
  void OnPageStart() override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(StorySelectTop, Page)

 private:
  struct Left {
    int32_t id = 0; // as the page is opened for it
  };

  // The shelf and the open book
  void SetCategory(StoryType type);
  void ShowHeader();
  void ShowBadges();
  void Change(SelectStatus next);
  engine::Task<> DoChange(SelectStatus next);
  engine::Task<> Fade(engine::Ref<engine::SceneObject> level, std::string motion);
  void ShowLevel();
  void MakeChapters();
  void MakeStories();
  void ShowChapters();
  void ShowStories();
  void ShowBook();
  void FillStory(StoryScenarioScenarioItem& row, int index);
  int32_t FocusedBook() const; // on the shelf
  void FocusBook(int32_t book_id);
  void UnlockChapter(int index);
  const Detail::LargeItem* Selected() const;
  bool Select(int32_t story_id);

  // Events
  void OpenTab(PageEvent& ev);
  void SelectChapter(PageEvent& ev);
  void JumpChapter(PageEvent& ev);
  void TurnLeft();
  void TurnRight();
  void Turn(int by);
  void SelectScenario(PageEvent& ev);
  void TellLock(PageEvent& ev);
  void OpenSummary(PageEvent& ev);
  bool ExtendRuneStorage(PageEvent& ev);
  bool GoBack(PageEvent& ev);

  // Reading
  engine::Task<> Read(int32_t story_id);
  void EnterBattle(int32_t story_id);
  void TellNews();
  engine::Task<> DoTellNews();
  bool ShowNewChapter();

  StoryType category_ = StoryType::MainStory;
  SelectStatus status_ = SelectStatus::None;
  Detail::LargeItems chapters_;
  Detail::SmallItems stories_; // of the selected chapter, the newest one first
  int selected_ = 0;
  int focusNext_ = -1;  // when the shelf is shown next
  int unlockNext_ = -1; // and the book that opens there
  bool isBackFromBattle_ = false;
  engine::TaskHandle news_;
};
