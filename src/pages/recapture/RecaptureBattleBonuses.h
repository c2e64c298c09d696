#pragma once

#include <vector>

#include "ui/lists/DynamicListItemBase.h"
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

class RecaptureBattleBonusListItem : public DynamicListItemBase {
 public:
  // Which of the manager's lists it is a row of: bosses, all bonuses, new ones.
  enum class Mode : int32_t { List, Deck, Reward };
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
  Mode mode = Mode::Deck;

  void UpdateItem(int index, int x, int y) override;

  // Fills a list with rows of that mode.
  static void Fill(const engine::Ref<DynamicList>& list, Mode mode, size_t count);

  COMPONENT_CLASS(RecaptureBattleBonusListItem, DynamicListItemBase)

 private:
  void UpdateBoss(size_t index);
  void UpdateBonus(size_t index);
  const BaseGroup* Choose(size_t look);
};
