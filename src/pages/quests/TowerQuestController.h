#pragma once

#include <vector>

#include "game/story/StoryItems.h"
#include "pages/quests/QuestCategoryController.h"

// Towers: ladders of stages that open one after the other, each for its own stamina.
class TowerQuestController : public QuestCategoryController {
 public:
  using QuestCategoryController::QuestCategoryController;

  engine::Task<> OnMakePage() override;
  bool OnEvent(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  void OnUpdate() override;
  void LoadBackGround() override;
  int32_t FocusOnWayBack() const override;

 private:
  void FindTowers();
  int IndexOf(int32_t llll) const; // the first one for a tower that is closed by now
  void MakeTowerSelect(int32_t llll);
  void MakeFloorSelect(int32_t llll);
  bool OpenProgress(PageEvent& ev);
  bool OpenMembers(PageEvent& ev);
  void OpenNeighbour(PageEvent& ev);
  void OpenTower(PageEvent& ev);
  bool GoBack(PageEvent& ev);

  std::vector<int32_t> towers_;
  int32_t tower_ = 0;              // whose floors are shown
  Detail::TowerSmallItems floors_; // the highest one first
};
