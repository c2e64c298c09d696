#pragma once

#include <vector>

#include "records/data/Home.h"
#include "ui/lists/FilledList.h"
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

class LoginBonusItemBoxListItem : public FilledListItem {
 public:
  engine::Ref<engine::Text> txt_Choice;
  std::vector<engine::Ref<Icon>> cmp_Icons;

  void Show(const proto::ItemBoxChooseInfo& choice);

  COMPONENT_CLASS(LoginBonusItemBoxListItem, FilledListItem)
};
