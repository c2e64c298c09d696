#pragma once

#include <vector>

#include "records/data/Arena.h"
#include "ui/lists/FilledList.h"

class Icon;

// An opponent, as far as its text has widgets for it: those that are leafed through are pictures, the one beside them
// tells the rest of whoever is in the middle.
class CompetitionBossListItem : public FilledListItem {
 public:
  engine::Ref<ImageEx> img_BossImage;
  engine::Ref<engine::Text> txt_BossName;
  engine::Ref<engine::Text> txt_HighScore;
  engine::Ref<engine::SceneObject> go_NextMissionScore; // not in training
  engine::Ref<engine::Text> txt_NextScore;
  engine::Ref<engine::SceneObject> go_FirstChallenge; // what the first victory brings,
  engine::Ref<Icon> cmp_RewardIcon;
  engine::Ref<engine::SceneObject> go_Received; // and that it has
  engine::Ref<ButtonEx> btn_Select;

  using FilledListItem::UpdateItem;
  void UpdateItem(const proto::CompetitionInfo& competition);

  COMPONENT_CLASS(CompetitionBossListItem, FilledListItem)

 private:
  void LoadBossImage(const proto::CompetitionInfo& competition);
  void ShowReward(const proto::CompetitionInfo& competition);
};

// The opponents of a competition, to leaf through by arrows or with a finger.
class CompetitionTopBossElementsInfo : public engine::Component {
 public:
  engine::Ref<DynamicList> lst_DynamicElements;
  engine::Ref<CompetitionBossListItem> drawBossListItem;
  engine::Ref<engine::SceneObject> go_ArrowL;
  engine::Ref<engine::SceneObject> go_ArrowR;

  engine::Callback<void(int32_t competitionid)> onFocus; // the player has gone on to another one

  void CreateBossList(const std::vector<proto::CompetitionInfo>& competitions);
  void FocusElement(int32_t competitionid);
  // Behind the last one comes the first.
  void MovePrev() { Move(-1); }
  void MoveNext() { Move(1); }

  COMPONENT_CLASS(CompetitionTopBossElementsInfo, Component)

 private:
  void Move(int32_t step);
  void OnScrollValueChange();
  void Focus(int32_t index);

  std::vector<proto::CompetitionInfo> competitions_;
  int32_t focusIndex_ = 0;
};
