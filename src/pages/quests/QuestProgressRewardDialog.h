/*
 * Declares a dialog of star rewards and the row it repeats. The dialog owns the goals in steps_
 * and gives each row one DataInfo to show, while rewards_ carries out the receiving.
 */
#pragma once

#include <string>
#include <vector>

#include "pages/quests/StarRewards.h"
#include "records/player/Story.h"
#include "ui/lists/FilledList.h"

class Icon;

class QuestProgressRewardListItem : public FilledListItem {
 public:
  // Joins one goal with the player's total, which is the same for all rows, so that a row can show
  // both without asking the dialog.
  struct DataInfo {
    proto::StoryBookSubgoalTotalRewardInfo step;
    int32_t clearNum = 0; // stars that the player has
  };

  engine::Ref<ButtonEx> btn_GetButton;
  engine::Ref<Icon> cmp_RewardIcon;
  // Shows the stars that the player has; the goal itself goes into txt_TotalNum, as in "/30".
  engine::Ref<engine::Text> txt_SubGoalNum;
  engine::Ref<engine::Text> txt_TotalNum;
  engine::Ref<engine::SceneObject> go_Received;

  void Show(const DataInfo& info);

  COMPONENT_CLASS(QuestProgressRewardListItem, FilledListItem)
};

// The rewards for the stars of a tower, those that can be had first. Opened with its series.
class QuestProgressRewardDialog : public Page {
 public:
  engine::Ref<engine::Text> txt_SubTitle; // the tower
  engine::Ref<DynamicList> lst_ProgressList;
  engine::Ref<engine::Text> txt_ClearNum;
  engine::Ref<engine::Text> txt_TotalNum;
  engine::Ref<engine::Image> img_Total;
  engine::Ref<ButtonEx> btn_GetAllButton;
  std::string charaGetEffectName = "ef_ui_00000_001_001_14";

  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(QuestProgressRewardDialog, Page)

 private:
  void UpdateDataInfoList();

  int32_t storySeriesId_ = 0;
  // Kept in the order shown: a row's index is its place here.
  std::vector<QuestProgressRewardListItem::DataInfo> steps_;
  StarRewards rewards_{*this, "story_chepter_select", StarRewards::Update::AtOnce};
};
