#pragma once

#include <memory>
#include <vector>

#include "records/data/GuildBattles.h"
#include "records/data/Guilds.h"
#include "records/data/Rankings.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

// How the guilds stand in the recapture battle: today, or in all. The first two pages have a tab for each. A touch on a
// guild shows who it is.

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
  bool ShowGuild(PageEvent& ev);

  int tab_ = 0;
};

// A guild with what it says of itself.
class RecaptureBattleGuildRow : public FilledListItem {
 public:
  engine::Ref<ButtonEx> btn_Button;
  engine::Ref<engine::SceneObject> go_GuildRank;
  engine::Ref<engine::Text> txt_GuildRank;
  engine::Ref<engine::Text> txt_GuildNameText;
  engine::Ref<TemplateLinker> lnk_GuildTitleIcon;
  engine::Ref<engine::SceneObject> go_GuildTitleIcon;
  engine::Ref<engine::Text> txt_Score;
  engine::Ref<ImageEx> img_CharacterIcon;
  engine::Ref<engine::SceneObject> go_GuildMessage;
  engine::Ref<engine::Text> txt_GuildMessage;
  engine::Ref<engine::Text> txt_MemberNum;

  COMPONENT_CLASS(RecaptureBattleGuildRow, FilledListItem)

 protected:
  // A GuildInfo, or what rankings keep of it. An instant guild has no more than a name and members.
  void Fill(const auto& guild, bool isInstant);
  void ShowLeader(int32_t profile_cardid);
};

class RecaptureBattleRankingListItem : public RecaptureBattleGuildRow {
 public:
  engine::Ref<ImageEx> img_Ranking;
  std::vector<engine::Ref<engine::Sprite>> rankingLabels; // for the first three, and for all others
  engine::Ref<engine::Text> txt_Rank;
  engine::Ref<engine::SceneObject> go_GuildIcon;
  engine::Ref<engine::SceneObject> go_InstantGuildIcon;

  void Show(const proto::RankingUserInfo& info);

  COMPONENT_CLASS(RecaptureBattleRankingListItem, RecaptureBattleGuildRow)
};

// Where those come from who fight together in an instant guild.
class RecaptureBattleRankingInstantGuildList : public Page {
 public:
  struct Start {
    std::vector<proto::RankingInstantGuildInGuildInfo> guilds;
  };

  engine::Ref<DynamicList> lst_MemberList;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(RecaptureBattleRankingInstantGuildList, Page)

 private:
  std::vector<proto::RankingInstantGuildInGuildInfo> guilds_;
};

class RecaptureBattleRankingInstantGuildListItem : public RecaptureBattleGuildRow {
 public:
  engine::Ref<engine::SceneObject> go_MemberNum;

  void Show(const proto::RankingInstantGuildInGuildInfo& info);

  COMPONENT_CLASS(RecaptureBattleRankingInstantGuildListItem, RecaptureBattleGuildRow)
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

class RecaptureBattleRankingRewardListItem : public FilledListItem {
 public:
  engine::Ref<engine::Text> txt_rank;
  engine::Ref<DynamicList> lst_Rewards;

  void Setup(const proto::RankingRewardInfo& info);

  COMPONENT_CLASS(RecaptureBattleRankingRewardListItem, FilledListItem)
};

// The guild's places on the days that are over.
class RecaptureBattleGroupHistory : public Page {
 public:
  engine::Ref<DynamicList> lst_GroupList;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(RecaptureBattleGroupHistory, Page)
};

class RecaptureBattleGroupHistoryListItem : public FilledListItem {
 public:
  engine::Ref<engine::Text> txt_Day;
  engine::Ref<engine::Text> txt_Rank;
  engine::Ref<engine::Text> txt_Score;
  engine::Ref<ImageEx> img_Ranking;
  std::vector<engine::Ref<engine::Sprite>> rankingLabels;

  void Show(const proto::EventRecaptureBattleDailyGuildGroupRankingInfo& info, int32_t day);

  COMPONENT_CLASS(RecaptureBattleGroupHistoryListItem, FilledListItem)
};

// What yesterday's place has brought, told at home.
class RecaptureBattleGroupRankingResult : public Page {
 public:
  engine::Ref<engine::Text> txt_Title;
  engine::Ref<ImageEx> img_Ranking;
  std::vector<engine::Ref<engine::Sprite>> rankingLabels;
  engine::Ref<engine::Text> txt_Rank;
  engine::Ref<engine::Text> txt_Score;
  engine::Ref<engine::Text> txt_RewardRank;
  engine::Ref<DynamicList> lst_RewardList;
  engine::Ref<engine::SceneObject> go_Warning; // the event is over

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(RecaptureBattleGroupRankingResult, Page)
};
