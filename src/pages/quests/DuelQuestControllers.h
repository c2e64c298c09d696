#pragma once

#include "pages/quests/QuestCategoryController.h"

// The tabs of battles against other players: the page itself shows no quests there.

// The arena has a page of its own.
class ArenaQuestController : public QuestCategoryController {
 public:
  using QuestCategoryController::QuestCategoryController;

  engine::Task<> OnMakePage() override;
  bool OnEvent(PageEvent&) override { return false; }
};

class AuctionQuestController : public QuestCategoryController {
 public:
  using QuestCategoryController::QuestCategoryController;

  engine::Task<> OnMakePage() override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

 private:
  bool OpenCompetition(PageEvent& ev) const;
};
