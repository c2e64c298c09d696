/*
 * Declares the pages that tell how co-op battles ended: one with the totals and all rewards, one
 * with a row for each battle. Both pages hold shared results, taken in OnInitialize and handed on
 * in OnEvent. The row holds none; its page gives it one battle through Show.
 */
#pragma once

#include <memory>
#include <vector>

#include "shared/quests/CoopResults.h"
#include "shared/quests/QuestDropListItem.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

// All battles together.
class QuestMultiResultRewards : public Page {
 public:
  engine::Ref<engine::SceneObject> go_result_win; // for a single battle
  engine::Ref<engine::SceneObject> go_result_lose;
  // Shown with go_MultiResult unless there was exactly one battle.
  engine::Ref<engine::SceneObject> go_result_finish;
  engine::Ref<engine::SceneObject> go_MultiResult;
  engine::Ref<engine::Text> txt_win_num;
  engine::Ref<engine::Text> txt_lose_num;
  engine::Ref<ButtonEx> btn_report;
  engine::Ref<ButtonEx> btn_breakdown;
  engine::Ref<DynamicList> lst_ItemList;
  // Shown when there are no rewards; txt_message is hidden then.
  engine::Ref<engine::SceneObject> go_ItemEmpty;
  engine::Ref<engine::Text> txt_message;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(QuestMultiResultRewards, Page)

 private:
  // May be null; OnInitialize then leaves the fields alone.
  std::shared_ptr<CoopResults> results_;
};

class QuestMultiResultBreakdownItem : public FilledListItem {
 public:
  engine::Ref<engine::Text> txt_GameNumber;
  engine::Ref<engine::SceneObject> go_TextWin;
  engine::Ref<engine::SceneObject> go_TextLose;
  engine::Ref<ButtonEx> btn_Report;
  engine::Ref<DynamicList> lst_rewards;

  // The place counts from 0.
  void Show(const CoopResults::Game& game, int place);

  COMPONENT_CLASS(QuestMultiResultBreakdownItem, FilledListItem)
};

// Battle by battle.
class QuestMultiResultBreakdown : public Page {
 public:
  engine::Ref<DynamicList> lst_Results;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(QuestMultiResultBreakdown, Page)

 private:
  std::shared_ptr<CoopResults> results_;
};
