#pragma once

#include <vector>

#include "records/data/GuildBattles.h"
#include "ui/lists/DynamicListItemBase.h"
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

class RecaptureBattleRewardListItem : public DynamicListItemBase {
 public:
  engine::Ref<engine::Text> txt_Title;
  engine::Ref<DynamicList> lst_itemList;

  void Setup(const proto::RecaptureBattleCompleteRewardInfo& reward);
  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(RecaptureBattleRewardListItem, DynamicListItemBase)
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

class RecaptureBattleDropRewardListItem : public DynamicListItemBase {
 public:
  engine::Ref<Icon> itemIcon;

  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(RecaptureBattleDropRewardListItem, DynamicListItemBase)
};
