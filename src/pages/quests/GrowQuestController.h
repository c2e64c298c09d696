#pragma once

#include <vector>

#include "game/story/StoryItems.h"
#include "pages/quests/QuestCategories.h"
#include "pages/quests/QuestCategoryController.h"

// Quests by which the player and their characters grow. Each series can be played a few times a day.
class GrowQuestController : public QuestCategoryController {
 public:
  using QuestCategoryController::QuestCategoryController;

  void Initialize() override;
  engine::Task<> OnMakePage() override;
  bool OnEvent(PageEvent& ev) override;
  engine::Task<> OnFinalize() override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  void UpdatePassEffect() override;
  int32_t FocusOnWayBack() const override;

 private:
  enum Tab : int { UserRank, CharaRank };

  void FindSeries();
  void Focus(int32_t focus);
  void MakeChapterList(const Detail::LargeItems& series, bool standsStill);
  void MakeQuestList(int index);
  int IndexOf(int32_t story_id) const;
  void UpdateTabLabels();

  Detail::LargeItems userSeries_, charaSeries_;
  Detail::LargeItems series_; // all of them, those for characters first
  int seriesIndex_ = 0;       // whose stages are shown
};
