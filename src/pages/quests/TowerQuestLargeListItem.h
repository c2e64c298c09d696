/*
 * Declares the list row for one tower: UpdateItem receives the index of the data to show, and a
 * callback translates an index into the tower's number.
 */
#pragma once

#include <cstdint>

#include "shared/quests/QuestChapterScrollListItemBase.h"
#include "ui/WidgetClasses.h"

// A tower in the row of towers.
class TowerQuestLargeListItem : public QuestChapterScrollListItemBase {
 public:
  // The row declares no list of towers itself, so the number has to come from outside.
  engine::Callback<int32_t(int index)> onGetSeriesItem; // the tower's number

  engine::Ref<ButtonEx> btn_Base;
  engine::Ref<ButtonEx> btn_ProgressButton;
  engine::Ref<ImageEx> img_Base;
  engine::Ref<ImageEx> img_TowerIcon;
  engine::Ref<engine::Text> txt_Title;
  engine::Ref<engine::Text> txt_ProgressNow;
  engine::Ref<engine::Text> txt_ProgressMax;
  engine::Ref<engine::Text> txt_ClearNow;
  engine::Ref<engine::Text> txt_ClearMax;
  engine::Ref<engine::SceneObject> go_ProgressBadge;

  void Setup(int32_t llll);
  void UpdateItem(int dataIndex, int x, int y) override;

  COMPONENT_CLASS(TowerQuestLargeListItem, QuestChapterScrollListItemBase)
};
