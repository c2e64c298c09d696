#pragma once

#include <vector>

#include "game/gacha/GachaManager.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

class Icon;

// What comes with the draws of the selected gacha besides the cards: a row for each draw, or each step, that has some.
class GachaBonusDetails : public Page {
 public:
  engine::Ref<DynamicList> lst_List;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(GachaBonusDetails, Page)
};

class GachaBonusDetailsListItem : public FilledListItem {
 public:
  std::vector<engine::Ref<engine::Text>> txt_Titles; // the first one is used
  std::vector<engine::Ref<Icon>> lnk_Items;

  void ShowBonus(const GachaManager::GachaBonusInfo& bonus);

  COMPONENT_CLASS(GachaBonusDetailsListItem, FilledListItem)
};
