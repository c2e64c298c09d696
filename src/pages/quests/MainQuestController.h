#pragma once

#include <vector>

#include "game/story/StoryItems.h"
#include "pages/quests/QuestCategoryController.h"

class QuestStoryChapterSelectStoryListItem;
struct StoryBookRow;

// The story, by its chapters: those that the player has opened, then the next one, or word that more is to come. Behind
// each lie its stages, usual and hard ones, and the rewards for its stars.
class MainQuestController : public QuestCategoryController {
 public:
  using QuestCategoryController::QuestCategoryController;

  engine::Task<> OnMakePage() override;
  bool OnEvent(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  void LoadBackGround() override;
  int32_t FocusOnWayBack() const override; // the chapter whose stages are shown

 private:
  void FindChapters();
  bool IsOpened(const StoryBookRow& book) const;
  int IndexOf(int32_t story_id) const; // -1 for a story of no chapter here
  int NewestIndex() const;             // of those that are open; -1 without any
  void MakeChapterSelect(int focusIndex);
  void UpdateCard(QuestStoryChapterSelectStoryListItem& card, int index);
  void MakeQuestSelect(int32_t story_id, bool isImmediately);
  void ShowStagesOf(int32_t story_id);
  void ShowGauge(bool isImmediately);

  void ToggleLevel();
  void OpenChapter(PageEvent& ev);
  void OpenNeighbour(PageEvent& ev);
  void TellLock(PageEvent& ev);
  void TellLevelLock();
  void ReceiveStars(PageEvent& ev);
  bool OpenProgress(PageEvent& ev);
  bool GoBack(PageEvent& ev);
  bool SelectStage(PageEvent& ev);

  std::vector<const StoryBookRow*> chapters_; // by their number
  Detail::MiddleItems opened_;
  bool hasComingSoon_ = false;
  int unlockIndex_ = -1; // of the chapter that has just opened
  int chapterIndex_ = 0; // whose stages are shown
  bool isHard_ = false;
};
