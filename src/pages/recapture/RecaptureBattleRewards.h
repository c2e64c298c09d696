#pragma once

#include <vector>

#include "records/data/GuildBattles.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

class Icon;

// What the player has got for the places that the guild has taken, a row for each.
class RecaptureBattleReward : public Page {
 public:
  engine::Ref<DynamicList> lst_List;
  engine::Ref<engine::SceneObject> go_WarningNotGetGuildTitle;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(RecaptureBattleReward, Page)
};

class RecaptureBattleRewardListItem : public FilledListItem {
 public:
  engine::Ref<engine::Text> txt_Title;
  engine::Ref<DynamicList> lst_itemList;

  void Setup(const proto::RecaptureBattleCompleteRewardInfo& reward);

  COMPONENT_CLASS(RecaptureBattleRewardListItem, FilledListItem)
};

// One reward by itself.
class RecaptureBattleRewardListItem2 : public DynamicListItemBase {
 public:
  engine::Ref<Icon> itemIcon;

  void Setup(const cache::RewardSimple& reward);

  COMPONENT_CLASS(RecaptureBattleRewardListItem2, DynamicListItemBase)
};

// What may be found at the chosen place.
class RecaptureBattleDropReward : public Page {
 public:
  engine::Ref<engine::Text> txt_Title;
  engine::Ref<DynamicList> lst_List;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(RecaptureBattleDropReward, Page)
};

class RecaptureBattleDropRewardListItem : public FilledListItem {
 public:
  engine::Ref<Icon> itemIcon;

  void Show(const cache::RewardSimple& reward);

  COMPONENT_CLASS(RecaptureBattleDropRewardListItem, FilledListItem)
};
