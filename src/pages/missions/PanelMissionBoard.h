#pragma once

#include <set>
#include <vector>

#include "game/missions/MissionManager.h"
#include "ui/WidgetClasses.h"

class Icon;
class PanelMissionItem;

// On a badge, which is seen only where there is something to count.
void ShowCountOnBadge(const engine::Ref<engine::Text>& text, int32_t count);

// On the mission page: a picture below its missions. Each one that is received uncovers a part of it, and all together
// give one reward more. There are up to six pictures, one after the other.
struct PanelMissionBoard {
  using Missions = MissionManager::Missions;

  engine::Ref<engine::SceneObject> go_PanelMissionTop; // all of it
  engine::Ref<engine::SceneObject> go_PanelMissionTabRoot;
  std::vector<engine::Ref<ToggleEx>> tgl_PanelMissionTabs;
  std::vector<engine::Ref<engine::Text>> txt_PanelMissionTabTexts;
  std::vector<engine::Ref<engine::Text>> txt_PanelMissionNums; // each on a badge
  engine::Ref<engine::SceneObject> go_PanelMissionTabOnly;     // in place of the tabs
  engine::Ref<engine::Text> txt_OnlyPanelMissionTabText;
  engine::Ref<engine::Text> txt_OnlyPanelMissionNum;
  std::vector<engine::Ref<PanelMissionItem>> cmp_PanelMissionItems;
  engine::Ref<SplitAlphaImage> img_PanelMissionBG;
  engine::Ref<engine::SceneObject> img_PanelMissionBanner;
  engine::Ref<engine::SceneObject> go_PanelMissionUnopenedImage;
  engine::Ref<engine::Text> txt_PanelMissionUnopenedText;
  engine::Ref<engine::SceneObject> go_PanelMissionRewardTop;
  engine::Ref<Icon> cmp_PanelMissionRewardCompleteIcon;
  engine::Ref<engine::Text> txt_PanelMissionRewardCompleteText;
  engine::Ref<ButtonEx> btn_PanelMissionGetItemsBtn;
  engine::Ref<engine::SceneObject> go_PanelMissionGetItemsBtnOverlay;

  void ShowTabs(int32_t topId, const std::vector<MissionCategory>& panels);
  // Those in `cleared` are uncovered while the player looks on.
  void Draw(int32_t topId, MissionCategory panel, const Missions& missions, const std::set<int32_t>& cleared);

  // The first one with something left to do, else the last.
  static size_t FindCurrent(int32_t topId, const std::vector<MissionCategory>& panels);
  // The mission that gives the reward for all others, once only that is left; 0 before and afterwards.
  static int32_t FindCompletion(const Missions& missions);
  static bool IsCompletion(const proto::UserMissionInfo& mission);

  DESCRIBED_IN_SOURCE(PanelMissionBoard)

 private:
  void DrawState(MissionCategory panel, const Missions& missions);
};
