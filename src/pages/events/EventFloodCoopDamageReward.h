#pragma once

#include <string>
#include <vector>

#include "records/data/Common.h"
#include "ui/lists/DynamicListItemBase.h"
#include "ui/navigation/Page.h"

// What the chosen quest of the flood brings: for the result of the battle, and for the player's part in it.
class EventFloodCoopDamageReward : public Page {
 public:
  enum class Tab { BattleResultRank, Attack, Ofter };
  struct RewardInfo {
    std::string name;
    std::vector<cache::RewardSimple> rewards;
  };

  engine::Ref<SwitcherGroup> swt_Tab;
  engine::Ref<DynamicList> lst_BattleResultRankRewards, lst_AttackRewards, lst_OfterRewards;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(EventFloodCoopDamageReward, Page)

 private:
  void UpdateDisplay(Tab tab);
  void InitList(const engine::Ref<DynamicList>& list, std::vector<RewardInfo> rows);
};

class EventFloodCoopDamageRewardListItem : public DynamicListItemBase {
 public:
  using RewardInfo = EventFloodCoopDamageReward::RewardInfo;

  engine::Ref<engine::Text> txt_Name;
  engine::Ref<DynamicList> lst_Rewards;
  engine::Callback<RewardInfo(int index)> getRewardFunc;

  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(EventFloodCoopDamageRewardListItem, DynamicListItemBase)
};
