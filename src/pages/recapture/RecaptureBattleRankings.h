#pragma once

#include <memory>
#include <vector>

#include "records/data/Rankings.h"
#include "ui/lists/DynamicListItemBase.h"
#include "ui/navigation/Page.h"

class ButtonEx;
class DynamicList;
class ImageEx;
class SwitcherGroup;
namespace engine {
class Sprite;
class Text;
} // namespace engine

// How the guilds stand in the recapture battle: today, or in all. Both pages have a tab for each.

class RecaptureBattleRanking : public Page {
 public:
  engine::Ref<engine::Text> txt_SummaryTime;
  engine::Ref<engine::Text> txt_CurrentRank;
  engine::Ref<engine::Text> txt_GuildName;
  engine::Ref<engine::Text> txt_GroupScore;
  engine::Ref<engine::Text> txt_TotalScore;
  engine::Ref<engine::SceneObject> go_TotalTabDisable;
  engine::Ref<engine::SceneObject> go_NotJoinRanking;
  engine::Ref<engine::SceneObject> go_NotAggregationRanking;
  engine::Ref<DynamicList> lst_RankingList;
  engine::Ref<SwitcherGroup> swt_Tab;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(RecaptureBattleRanking, Page)

 private:
  void UpdateDisplay(int tab);
};

class RecaptureBattleRankingListItem : public DynamicListItemBase {
 public:
  engine::Ref<ImageEx> img_Ranking;
  std::vector<engine::Ref<engine::Sprite>> rankingLabels; // for the first three, and for all others
  engine::Ref<engine::SceneObject> go_GuildRank;
  engine::Ref<engine::Text> txt_GuildRank;
  engine::Ref<engine::Text> txt_Rank;
  engine::Ref<engine::Text> txt_GuildNameText;
  engine::Ref<engine::Text> txt_Score;
  engine::Ref<ImageEx> img_CharacterIcon;
  engine::Ref<engine::SceneObject> go_GuildMessage;
  engine::Ref<engine::Text> txt_GuildMessage;
  engine::Ref<engine::Text> txt_MemberNum;
  engine::Ref<engine::SceneObject> go_GuildIcon;
  engine::Ref<engine::SceneObject> go_InstantGuildIcon;
  engine::Callback<const proto::RankingUserInfo*(int index)> getRankingFunc; // null for none

  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(RecaptureBattleRankingListItem, DynamicListItemBase)
};

// What the places give.
class RecaptureBattleRankingReward : public Page {
 public:
  engine::Ref<DynamicList> lst_RewardList;
  engine::Ref<SwitcherGroup> swt_Tab;
  engine::Ref<engine::Text> txt_Info;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(RecaptureBattleRankingReward, Page)

 private:
  void UpdateDisplay(int tab);
};

class RecaptureBattleRankingRewardListItem : public DynamicListItemBase {
 public:
  engine::Ref<engine::Text> txt_rank;
  engine::Ref<DynamicList> lst_Rewards;
  engine::Callback<void(RecaptureBattleRankingRewardListItem& item, int index)> onUpdateItem;

  void Setup(const proto::RankingRewardInfo& info);
  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(RecaptureBattleRankingRewardListItem, DynamicListItemBase)

 private:
  std::vector<cache::RewardSimple> rewards_;
};

// The guild's places on the days that are over.
class RecaptureBattleGroupHistory : public Page {
 public:
  engine::Ref<DynamicList> lst_GroupList;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(RecaptureBattleGroupHistory, Page)
};

class RecaptureBattleGroupHistoryListItem : public DynamicListItemBase {
 public:
  engine::Ref<engine::Text> txt_Day;
  engine::Ref<engine::Text> txt_Rank;
  engine::Ref<engine::Text> txt_Score;
  engine::Ref<ImageEx> img_Ranking;
  std::vector<engine::Ref<engine::Sprite>> rankingLabels;

  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(RecaptureBattleGroupHistoryListItem, DynamicListItemBase)
};
