#pragma once

#include "game/missions/PresentManager.h"
#include "shared/dialogs/CommonListItem.h"

class Icon;

// A present that waits in the box.
class PresentListItem : public DynamicListItemBase {
 public:
  engine::Ref<Icon> cmp_icon;
  engine::Ref<engine::Text> txt_Name;
  engine::Ref<engine::Text> txt_Message;
  engine::Ref<engine::Text> txt_Time;    // how long it can be received
  engine::Ref<engine::Text> txt_GetTime; // since when it is there
  engine::Ref<ButtonEx> btn_GetButton;

  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(PresentListItem, DynamicListItemBase)
};

// One that was received, and when.
class PresentHistoryListItem : public DynamicListItemBase {
 public:
  engine::Ref<Icon> cmp_Icon;
  engine::Ref<engine::Text> txt_Name;
  engine::Ref<engine::Text> txt_Message;
  engine::Ref<engine::Text> txt_Time;
  engine::Ref<engine::Text> txt_GetTime;

  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(PresentHistoryListItem, DynamicListItemBase)
};

// One of those that were received together.
class PresentItemsGetListItem : public CommonListItem {
 public:
  COMPONENT(PresentItemsGetListItem, CommonListItem)
};
