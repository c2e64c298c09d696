#pragma once

#include <vector>

#include "game/missions/MissionManager.h"
#include "ui/lists/FilledList.h"

class Icon;

// The whole track of an event's points: the only row of its list. It begins where the player has something to receive.
class PointMissionReward : public FilledListItem {
 public:
  engine::Ref<DynamicList> lst_RewardList;

  void Show(const MissionManager::Missions& free, const MissionManager::Missions& paid);

  COMPONENT_CLASS(PointMissionReward, FilledListItem)
};

// One reward of a step.
class PointMissionRewardIcon : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> go_Icon;
  engine::Ref<Icon> cmp_ItemIcon;
  engine::Ref<engine::SceneObject> go_GetIcon; // it is received

  void Show(const cache::RewardSimple& reward, bool isReceived, const std::string& event, int32_t id);

  COMPONENT_CLASS(PointMissionRewardIcon, Component)
};

// One step of the track, with its rewards above and below the line. Those below are for who has bought them.
class PointMissionRewardListItem : public FilledListItem {
 public:
  engine::Ref<ButtonEx> btn_RewardGet;
  engine::Ref<ButtonEx> btn_PurchaseRewardGet;
  std::vector<engine::Ref<PointMissionRewardIcon>> cmp_PointMissionRewards;
  std::vector<engine::Ref<PointMissionRewardIcon>> cmp_PurchasePointMissionRewards;
  engine::Ref<engine::SceneObject> go_LockIcon;
  // Of both rows
  std::vector<engine::Ref<engine::SceneObject>> go_Possible; // can be received
  std::vector<engine::Ref<engine::SceneObject>> go_Disable;  // isn't reached
  // The line: for steps in the middle, the first and the last one
  std::vector<engine::Ref<engine::SceneObject>> go_Bar;
  std::vector<engine::Ref<ImageEx>> img_Bar;
  std::vector<engine::Ref<ImageEx>> img_MaxBar; // full
  engine::Ref<Switcher> swt_Rank;               // the step is reached
  std::vector<engine::Ref<engine::Text>> txt_Rank;

  // How much of the line around a step is full, 0 to 1; at a half the step is reached.
  static float FillOf(const MissionManager::Missions& steps, size_t step);

  void ShowStep(const MissionManager::Missions& free, const MissionManager::Missions& paid, size_t step);

  COMPONENT_CLASS(PointMissionRewardListItem, FilledListItem)

 private:
  using Icons = std::vector<engine::Ref<PointMissionRewardIcon>>;

  void ShowLine(const MissionManager::Missions& steps, size_t step);
  void ShowRewards(size_t row, const proto::UserMissionInfo* mission, const Icons& icons,
                   const engine::Ref<ButtonEx>& button, const std::string& event, int32_t step);
};
