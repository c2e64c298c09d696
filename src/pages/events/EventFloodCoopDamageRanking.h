#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "game/events/EventFloodCoopManager.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

class GuildTitleIcon;
class UserTitleIcon;

// Who has held back most of a flood: players, guilds, or the members of the player's guild, season by season and in
// all. Opened with the id 1 it begins with the guilds.
class EventFloodCoopDamageRanking : public Page {
 public:
  using RankingType = EventFloodCoopManager::EventFloodCoopRankingType;
  struct SeasonRankInfo {
    engine::Ref<DynamicList> lst_SeasonRankList;
    engine::Ref<engine::SceneObject> go_SeasonTabLock;
    engine::Ref<ToggleEx> tgl_Tab;
    DESCRIBED_IN_SOURCE(SeasonRankInfo)
  };
  struct RankingDetailInfo {
    engine::Ref<engine::SceneObject> go_Base;
    engine::Ref<engine::Text> txt_NameText, txt_DamageText;
    DESCRIBED_IN_SOURCE(RankingDetailInfo)
  };

  engine::Ref<engine::SceneObject> go_EventPeriod;
  engine::Ref<engine::Text> txt_SummaryTime;
  // The place of the player or the guild; far below it is told in per cent.
  engine::Ref<engine::SceneObject> go_CurrentRank, go_CurrentRankPer;
  engine::Ref<engine::Text> txt_CurrentRank, txt_CurrentRankPer;
  RankingDetailInfo cmp_PlayerInfo, cmp_GuildInfo;
  std::vector<SeasonRankInfo> seasonRankInfos; // the last one is for all seasons together
  std::vector<engine::Ref<ToggleEx>> tgl_RankingTypeTabs;
  engine::Ref<engine::Text> txt_EmptyText, txt_WarningText;
  engine::Ref<engine::SceneObject> go_CategoryTabRoot, go_RankingBtn;

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(EventFloodCoopDamageRanking, Page)

 private:
  using Ranking = EventFloodCoopManager::Ranking;

  int32_t Season() const { return int32_t(selectTab_) + 1; }
  bool isCheckTotal() const { return selectTab_ + 1 == seasonRankInfos.size(); }
  size_t CurrentTab() const; // of the season that runs
  void SetupTabs();
  void ShowTabs();
  void SelectTab(size_t tab);
  void SelectRankingCategoryTab(RankingType type);
  void Fetch(); // and shows it

  void UpdateDisplay();
  void ShowPlace(const proto::RankingInfo& info) const;
  void ShowDamages(const proto::RankingInfo& info) const;
  int64_t PlayersDamage(const proto::RankingInfo& info) const;
  void UpdateList(const Ranking& ranking);

  size_t selectTab_ = 0;
  RankingType selectRankingCategoryTab_{};
  std::vector<Ranking> listed_; // what the list of each tab shows
  std::vector<engine::Connection> tabs_;
};

class EventFloodCoopDamageRankingListItem : public FilledListItem {
 public:
  using RankingType = EventFloodCoopManager::EventFloodCoopRankingType;

  engine::Ref<LongDownableButton> btn_Button;
  engine::Ref<engine::Image> img_Ranking;
  std::vector<engine::Ref<engine::Sprite>> rankingLabels; // for the first three, and for all others
  engine::Ref<engine::Text> txt_Rank, txt_PlayerNameText, txt_Damage;
  engine::Ref<SplitAlphaImage> img_CharacterIcon;
  engine::Ref<engine::SceneObject> go_NickNameBase;
  std::vector<engine::Ref<UserTitleIcon>> cmp_NickName;
  engine::Ref<engine::SceneObject> go_OtherPlayerNamesBase; // with whom
  std::vector<engine::Ref<engine::Text>> txt_OtherPlayerNames;
  // Of guilds
  engine::Ref<engine::SceneObject> go_GuildNickNameBase;
  std::vector<engine::Ref<GuildTitleIcon>> cmp_GuildNickName;
  engine::Ref<engine::SceneObject> go_GuildInfoBase, go_GuildRankBase, go_GuildCommentBase, go_GuildMemberBase;
  engine::Ref<engine::Text> txt_GuildRank, txt_GuildComment, txt_GuildMember;

  void Show(const proto::RankingUserInfo& info, RankingType type, bool isTotal);

  COMPONENT_CLASS(EventFloodCoopDamageRankingListItem, FilledListItem)

 private:
  void ShowPlayer(const cache::EventFloodCoopSeasonRankingUserCache& user) const;
  void ShowGuild(const cache::RankingGuildCache& guild) const;
};
