#pragma once

#include <string>
#include <vector>

#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

class Icon;
namespace proto {
struct EventGuildBattleDailyGuildGroupRankingInfo;
struct RankingInfo;
struct RankingUserInfo;
} // namespace proto

// How guilds and members stand in the guild's battle, with a tab for each ranking: the guilds today, the own members
// today, the guilds in all days. The last one has the days that are over.
class GuildBattleRanking : public Page {
 public:
  engine::Ref<SwitcherGroup> swt_Tabs;
  engine::Ref<engine::Text> txt_Summary;
  engine::Ref<DynamicList> lst_Ranking;
  engine::Ref<engine::Text> txt_MyName;
  engine::Ref<engine::Text> txt_MyRank;
  engine::Ref<engine::Text> txt_MyScore;
  engine::Ref<engine::SceneObject> go_Rewards;
  std::vector<engine::Ref<Icon>> cmp_Rewards; // of the own place

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(GuildBattleRanking, Page)

 private:
  void ShowTab(int32_t tab);
  void ShowDays();
  void ShowOwn(const std::string& name, const proto::RankingInfo& ranking);
  void ShowRewards(const proto::RankingInfo& ranking);
};

// How the guilds of a league stand, for players whose own one isn't in it.
class GuildTournamentRankingSimple : public Page {
 public:
  engine::Ref<DynamicList> lst_Ranking;
  engine::Ref<engine::Text> txt_GuildName; // the player's own, with its place where it has one
  engine::Ref<engine::Text> txt_MyRank;
  engine::Ref<engine::Text> txt_MyScore;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(GuildTournamentRankingSimple, Page)
};

class GuildBattleRankingListItem : public FilledListItem {
 public:
  engine::Ref<engine::Text> txt_Rank;
  engine::Ref<ImageEx> img_Rank;
  std::vector<engine::Ref<engine::Sprite>> rankingLabels; // for the first places
  engine::Ref<SplitAlphaImage> img_CharacterIcon;
  engine::Ref<engine::Text> txt_UserName;
  engine::Ref<engine::Text> txt_GuildName;
  engine::Ref<engine::Text> txt_Score;

  void Setup(const proto::RankingUserInfo& user);
  void SetupDay(int32_t day, const proto::EventGuildBattleDailyGuildGroupRankingInfo& info);

  COMPONENT_CLASS(GuildBattleRankingListItem, FilledListItem)

 private:
  void ShowPlace(int32_t rank, int64_t score);
};
