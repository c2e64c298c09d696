#pragma once

#include "game/missions/MissionManager.h"
#include "ui/lists/DynamicListItemBase.h"
#include "ui/navigation/Page.h"

// What the panels of an event give when they are complete. It is opened with the id of the event top.
class PanelMissionCompleteDetail : public Page {
 public:
  engine::Ref<DynamicList> lst_DetailList;

  engine::Task<> OnPretreat(PageEvent& ev) override;

  COMPONENT_CLASS(PanelMissionCompleteDetail, Page)
};

// One of them.
class PanelMissionCompleteDetailListItem : public DynamicListItemBase {
 public:
  MissionManager::Missions panels; // of the whole list

  engine::Ref<engine::Text> txt_Title;
  engine::Ref<DynamicList> lst_RewardList;
  engine::Ref<engine::SceneObject> go_Arrow; // there are more than are seen
  engine::Ref<engine::SceneObject> go_completeLabel;

  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(PanelMissionCompleteDetailListItem, DynamicListItemBase)
};
