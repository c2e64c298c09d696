#pragma once

#include <vector>

#include "battle/result/InGameBattleResultCharaItem.h"
#include "game/room/DispatchOrder.h"
#include "records/data/Common.h"
#include "ui/navigation/Page.h"

class Icon;

// Somebody who has worked, with how they and their character have grown since then.
class RoomDispatchRewardCharaItem : public InGameBattleResultCharaItem {
 public:
  engine::Ref<engine::SceneObject> go_None;

  void Setup(const CardLevelInfo& before);

  COMPONENT_CLASS(RoomDispatchRewardCharaItem, InGameBattleResultCharaItem)
};

// The cards of one work.
class RoomDispatchResultDeckInfo : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> go_CardList;
  std::vector<engine::Ref<RoomDispatchRewardCharaItem>> cmp_Iocns;
  engine::Ref<engine::SceneObject> go_Dispatch;
  engine::Ref<engine::SceneObject> go_NoOrder;
  engine::Ref<engine::Text> txt_Exp;
  engine::Ref<engine::Text> txt_RankExp;
  engine::Ref<engine::SceneObject> go_Title;
  engine::Ref<engine::SceneObject> go_Exp;
  engine::Ref<engine::SceneObject> go_RankExp;
  engine::Ref<engine::SceneObject> go_None;
  engine::Ref<engine::SceneObject> go_Goup;

  void CompleteSet(const std::vector<CardLevelInfo>& levels);
  void DispatchSet(const std::vector<CardLevelInfo>& levels);
  void NoOrderSet();
  void NoneSet();
  void SetExp(int32_t value);
  void SetRankExp(int32_t value);

  COMPONENT_CLASS(RoomDispatchResultDeckInfo, Component)

 private:
  void ShowOnly(const std::vector<engine::Ref<engine::SceneObject>>& shown);
  void ShowCards(const std::vector<CardLevelInfo>& levels);
};

// A row of what was brought home.
class RoomDispatchResultItemList : public engine::Component {
 public:
  std::vector<engine::Ref<Icon>> itemIcons;

  void UpdateUI(const std::vector<cache::RewardSimple>& rewards, size_t first);

  COMPONENT_CLASS(RoomDispatchResultItemList, Component)
};

// What those who come home bring, several works together.
class RoomDispatchResult : public Page {
 public:
  std::vector<engine::Ref<RoomDispatchResultDeckInfo>> cmp_DeckInfo;
  engine::Ref<engine::Text> txt_Money;
  engine::Ref<RoomDispatchResultItemList> cmp_Reward; // the template of the rows
  engine::Ref<engine::SceneObject> t_Content;

  std::vector<cache::RewardSimple> rewardSimples;
  std::vector<int32_t> selectIndex; // of the slots; handed back when it closes

  cache::RewardSimple GetItem(int32_t index) const;
  void UpdateList();
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(RoomDispatchResult, Page)
};

// A short celebration before that; it closes by itself.
class RoomDispatchResultEffect : public Page {
 public:
  engine::Ref<TweenGroup> twn_StartTween;
  engine::Ref<TweenGroup> twn_Complete;

  void FinishImmediateEffect();
  engine::Task<> OnInitialize(PageEvent& ev) override;
  void OnFrame() override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(RoomDispatchResultEffect, Page)

 private:
  int32_t eventID_ = -1; // 0 for one slot, 1 for all
  bool isPlaying_ = false;
};

// Who is away.
class RoomDispatchInfo : public Page {
 public:
  std::vector<engine::Ref<CharaIcon>> cmp_CharaIcons;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(RoomDispatchInfo, Page)
};
