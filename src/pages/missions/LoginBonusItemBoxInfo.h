#pragma once

#include <vector>

#include "records/data/Home.h"
#include "ui/lists/DynamicListItemBase.h"
#include "ui/navigation/Page.h"

class Icon;

// What is in a box that a login bonus offers. Its choices come with the event: a single one is listed reward by reward,
// of several each has a row.
class LoginBonusItemBoxInfo : public Page {
 public:
  engine::Ref<DynamicList> lst_Items;

  engine::Task<> OnPretreat(PageEvent& ev) override;

  COMPONENT_CLASS(LoginBonusItemBoxInfo, Page)
};

class LoginBonusItemBoxListItem : public DynamicListItemBase {
 public:
  std::vector<proto::ItemBoxChooseInfo> choices; // of the whole list

  engine::Ref<engine::Text> txt_Choice;
  std::vector<engine::Ref<Icon>> cmp_Icons;

  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(LoginBonusItemBoxListItem, DynamicListItemBase)
};
