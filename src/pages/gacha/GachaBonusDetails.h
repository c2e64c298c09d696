#pragma once

#include <vector>

#include "ui/lists/DynamicListItemBase.h"
#include "ui/navigation/Page.h"

class DynamicList;
class Icon;
namespace engine {
class Text;
}

// What comes with the draws of the selected gacha besides the cards: a row for each draw, or each step, that has some.
class GachaBonusDetails : public Page {
 public:
  engine::Ref<DynamicList> lst_List;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(GachaBonusDetails, Page)
};

class GachaBonusDetailsListItem : public DynamicListItemBase {
 public:
  std::vector<engine::Ref<engine::Text>> txt_Titles; // the first one is used
  std::vector<engine::Ref<Icon>> lnk_Items;

  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(GachaBonusDetailsListItem, DynamicListItemBase)
};
