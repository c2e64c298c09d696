#pragma once

#include <cstdint>
#include <vector>

#include "battle/result/InGameBattleResultPanel.h"
#include "engine/tasks/Task.h"
#include "shared/quests/QuestDropListItem.h"

class Icon;

// One of a story's goals, and what it gives.
class InGameBattleResultSubGoal : public engine::Component {
 public:
  engine::Ref<SplitAlphaImage> img_ClearIcon;
  engine::Ref<TextEx> txt_Condition;
  engine::Ref<engine::SceneObject> go_Icon;
  engine::Ref<Icon> cmp_Reward;
  engine::Ref<TextEx> txt_Num;
  engine::Ref<engine::SceneObject> go_Check;
  std::vector<engine::Ref<engine::Sprite>> spr_clearIcon; // open, reached

  // Without a reward it shows none.
  void Setup(int32_t subgoalid, bool isCleared, const cache::RewardSimple* reward);
  void SetupNoneSubGoal(); // says that there are none

  COMPONENT_CLASS(InGameBattleResultSubGoal, Component)
};

// What the battle brought.
class InGameBattleResultDropItem : public engine::Component {
 public:
  using RewardItem = QuestDropListItem::RewardItem;

  engine::Ref<DynamicList> lst_DropList;
  engine::Ref<TextEx> txt_MoneyNum;
  engine::Ref<SplitAlphaImage> img_MoneyIcon;
  int32_t dropListItemScrollRow = 1; // how many rows are seen without scrolling

  void Setup();
  engine::Task<> DoPlay();

  // Equal drops without a label are one; experience is shown elsewhere, money is summed up.
  struct Rewards {
    std::vector<RewardItem> items;
    int64_t money = 0;
  };
  static Rewards Collect(const std::vector<cache::RewardSimple>& once, const std::vector<cache::RewardSimple>& subGoals,
                         const std::vector<cache::RewardSimple>& drops);

  COMPONENT_CLASS(InGameBattleResultDropItem, Component)

 private:
  Rewards rewards_;
  bool isOpen_ = false; // all rows are seen
};

// The first page of a result: the goals, what the battle brought, and how much is left of an event's boss.
class InGameBattleResult01 : public InGameBattleResultPanel {
 public:
  engine::Ref<engine::SceneObject> go_ClearList;
  engine::Ref<engine::SceneObject> go_ClearListText;
  engine::Ref<InGameBattleResultDropItem> cmp_DropItem;
  engine::Ref<engine::SceneObject> go_BossDamageRate;
  engine::Ref<TextEx> txt_Rate;

  void Setup() override;
  void Play(bool isShown) override;
  bool isPlaying() const override;

  COMPONENT_CLASS(InGameBattleResult01, InGameBattleResultPanel)

 private:
  void SetupSubGoal();
  void SetupBossDamageRate();
  engine::Task<> DoPlayShow();

  engine::TaskHandle showing_;
};
