#pragma once

#include <vector>

#include "game/recapture/RecaptureBattleManager.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

// What the places of the map give to the guild as long as they are taken.

// The places that bosses hold; choosing one leads back to it on the map.
class RecaptureBattleBonus : public Page {
 public:
  engine::Ref<DynamicList> lst_List;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(RecaptureBattleBonus, Page)
};

// The bonuses that are new since the last visit.
class RecaptureBattleRewardBonus : public Page {
 public:
  engine::Ref<DynamicList> lst_List;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(RecaptureBattleRewardBonus, Page)
};

// A new bonus in one line.
class RecaptureBattleRewardBonusListItem : public DynamicListItemBase {
 public:
  engine::Ref<engine::Text> txt_StageNo;
  engine::Ref<engine::Text> txt_Effect;
  engine::Color cor_text; // of what the bonus is about

  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(RecaptureBattleRewardBonusListItem, DynamicListItemBase)
};

class RecaptureBattleBonusListItem : public FilledListItem {
 public:
  using Bonus = RecaptureBattleManager::BonusData;
  struct BaseGroup {
    engine::Ref<engine::SceneObject> go_Obj;
    engine::Ref<engine::Text> txt_StageNo;
    engine::Ref<engine::Text> txt_Body;
    engine::Color clr_Param;
    std::vector<engine::Ref<engine::SceneObject>> go_Label; // with a bonus, without one
    engine::Ref<ButtonEx> btn_Challenge;
    DESCRIBED_IN_SOURCE(BaseGroup)
  };

  std::vector<BaseGroup> grp_bases; // the looks of a place that is taken, and of one that isn't

  void ShowBoss(const RecaptureBattleManager::Location& place);
  void ShowBonus(const Bonus& bonus);
  void ShowNewBonus(const Bonus& bonus);

  COMPONENT_CLASS(RecaptureBattleBonusListItem, FilledListItem)

 private:
  const BaseGroup* Choose(size_t look);
  static void Tell(const BaseGroup& look, const Bonus& bonus);
};
