#pragma once

#include <vector>

#include "records/data/GuildBattles.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

// What makes the player's team stronger at the chosen place: so many cards of its element, and the places that are
// taken.
class RecaptureBattleDeckBonus : public Page {
 public:
  engine::Ref<SwitcherGroup> swt_Tab;
  engine::Ref<Switcher> swt_Info;
  engine::Ref<ImageEx> img_Element;
  engine::Ref<engine::Text> txt_Lv;
  engine::Ref<engine::Text> txt_LvInfo;
  engine::Ref<DynamicList> lst_Elements;
  engine::Ref<DynamicList> lst_StageBonus;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(RecaptureBattleDeckBonus, Page)

 private:
  void ShowTab(int tab);
  void ShowElement();
};

class RecaptureBattleDeckBonusListItem : public FilledListItem {
 public:
  engine::Ref<engine::Text> txt_Title;
  engine::Ref<engine::Text> txt_CharacterNum;
  engine::Ref<engine::Text> txt_Body;
  engine::Ref<engine::SceneObject> go_Disable;
  engine::Color bonusEnableColor;

  // So many cards of the place's element are in the team.
  void ShowLevel(const std::vector<proto::BattleBonusCountRuleInfo>& rules, size_t level, int32_t cards);

  COMPONENT_CLASS(RecaptureBattleDeckBonusListItem, FilledListItem)
};
