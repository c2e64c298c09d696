#pragma once

#include "game/missions/MissionManager.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

// What the page is opened with.
struct PanelsOf {
  int32_t eventTopId = 0;
};

// What the panels of an event give when they are complete.
class PanelMissionCompleteDetail : public Page {
 public:
  engine::Ref<DynamicList> lst_DetailList;

  engine::Task<> OnPretreat(PageEvent& ev) override;

  COMPONENT_CLASS(PanelMissionCompleteDetail, Page)
};

// One of them.
class PanelMissionCompleteDetailListItem : public FilledListItem {
 public:
  engine::Ref<engine::Text> txt_Title;
  engine::Ref<DynamicList> lst_RewardList;
  engine::Ref<engine::SceneObject> go_Arrow; // there are more than are seen
  engine::Ref<engine::SceneObject> go_completeLabel;

  void Show(const MissionManager::Mission& panel);

  COMPONENT_CLASS(PanelMissionCompleteDetailListItem, FilledListItem)
};
