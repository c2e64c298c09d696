#pragma once

#include <string>
#include <vector>

#include "records/data/Common.h"
#include "ui/lists/FilledList.h"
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
};

class EventFloodCoopDamageRewardListItem : public FilledListItem {
 public:
  using RewardInfo = EventFloodCoopDamageReward::RewardInfo;

  engine::Ref<engine::Text> txt_Name;
  engine::Ref<DynamicList> lst_Rewards;

  void Show(const RewardInfo& info);

  COMPONENT_CLASS(EventFloodCoopDamageRewardListItem, FilledListItem)
};
