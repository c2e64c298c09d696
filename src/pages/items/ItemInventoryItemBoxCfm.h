#pragma once

#include <cstdint>

#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

// What a box holds, as the item manager has fetched it. Of several things the player takes one.
class ItemInventoryItemBoxCfm : public Page {
 public:
  engine::Ref<DynamicList> lst_ChooseList;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(ItemInventoryItemBoxCfm, Page)

 private:
  void UseItemBox();

  int32_t selectIndex_ = 0;
};

// One choice, with all that it gives.
class ItemInventoryItemBoxCfmListItem : public FilledListItem {
 public:
  engine::Ref<ButtonEx> btn_Button;
  engine::Ref<Switcher> swt_Select;
  engine::Ref<engine::Text> txt_ListText;
  engine::Ref<DynamicList> lst_RewardList;
  engine::Ref<engine::SceneObject> go_ScrollLeftIcon;
  engine::Ref<engine::SceneObject> go_ScrollRightIcon;

  void ShowArrows(bool isScrolled);

  COMPONENT_CLASS(ItemInventoryItemBoxCfmListItem, FilledListItem)

 private:
  engine::Connection scrolled_;
};
