#pragma once

#include <cstdint>
#include <vector>

#include "records/data/Common.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

class Icon;

// What the popup of the same name is opened with: all that can come out of an event's box.
struct EventPointGachaLineup {
  std::vector<cache::RewardCommon> lineups;
};

// And what did come out.
struct EventPointGachaResult {
  int32_t playNum = 0;
  std::vector<cache::RewardSimple> rewards;
};

class EventPointGachaLineupPopup : public Page {
 public:
  engine::Ref<DynamicList> lst_LineupList;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(EventPointGachaLineupPopup, Page)
};

class EventPointGachaResultPopup : public Page {
 public:
  engine::Ref<DynamicList> lst_ResultRewardList;
  engine::Ref<engine::Text> txt_ResultMassage;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(EventPointGachaResultPopup, Page)
};

// A thing in the box, with its rarity.
class EventPointGachaRewardListItemBase : public FilledListItem {
 public:
  engine::Ref<Icon> icon_Reward;
  engine::Ref<engine::Text> txt_RewardName;
  engine::Ref<SplitAlphaImage> img_Rarity;
  engine::Ref<SplitAlphaImage> img_Base;

  COMPONENT_CLASS(EventPointGachaRewardListItemBase, FilledListItem)

 protected:
  void SetupReward(const cache::RewardCommon& reward);

 private:
  void ShowRarity(Rarity rarity);

  Rarity rarity_{}; // whose pictures show
};

class EventPointGachaLineupListItem : public EventPointGachaRewardListItemBase {
 public:
  struct Lot {
    cache::RewardCommon reward;
    double share = 0; // of all draws
  };

  engine::Ref<engine::Text> txt_Probability;

  void Show(const Lot& lot);

  COMPONENT_CLASS(EventPointGachaLineupListItem, EventPointGachaRewardListItemBase)
};

class EventPointGachaResultListItem : public EventPointGachaRewardListItemBase {
 public:
  void Show(const cache::RewardSimple& reward);

  COMPONENT_CLASS(EventPointGachaResultListItem, EventPointGachaRewardListItemBase)
};
