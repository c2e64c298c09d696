/*
 * Declares the page that offers the materials for an item, and the rows of its list. A row has no
 * more than an icon; what a touch on it does is up to the page.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "game/items/ItemUtility.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

class Icon;

// From which material another one is made, with whose ItemDetail it is opened.
class CommonGradeItemExchangeSelect : public Page {
 public:
  engine::Ref<Icon> cmp_ItemIcon;
  engine::Ref<engine::Text> txt_ItemName;
  engine::Ref<engine::Text> txt_ItemExchangeInfo;
  engine::Ref<DynamicList> lst_MaterialItems;
  engine::Ref<engine::Text> txt_OrderButton;
  engine::Ref<engine::Text> txt_SortButton;
  engine::Ref<engine::Image> img_SortDirIcon;
  std::vector<engine::Ref<engine::Sprite>> sortDirSprits; // upwards, downwards

  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(CommonGradeItemExchangeSelect, Page)

 private:
  void ShowItem();
  void CreateMaterialItemList();
  bool Choose(PageEvent& ev);
  void ReverseOrder();
  bool ToSort(PageEvent& ev);

  // Key of the item to be made, 0 until OnInitialize takes it from the event. It is kept so that
  // OnReturn can make the list again.
  int32_t itemId_ = 0;
};

class ItemGradeExchangeMaterialListItem : public FilledListItem {
 public:
  engine::Ref<Icon> cmp_ItemIcon;

  COMPONENT_CLASS(ItemGradeExchangeMaterialListItem, FilledListItem)
};
