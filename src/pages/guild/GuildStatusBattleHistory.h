#pragma once

#include <vector>

#include "records/data/Guilds.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

class GuildTitleIcon;
namespace cache {
struct RankingGuildCache;
}
namespace proto {
struct RankingUserInfo;
} // namespace proto

// The ranking of guilds in an event that is over. The event that opens it has the number of that event in the guild's
// history.
class GuildStatusBattleHistory : public Page {
 public:
  engine::Ref<DynamicList> lst_MemberList;
  engine::Ref<engine::Text> txt_Title;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  void OnPageStart() override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(GuildStatusBattleHistory, Page)

 private:
  void ShowRanking();

  proto::GuildPlayRankingInfo ranking_info;
  bool isKnown_ = false; // the manager has its places
};

class GuildStatusBattleHistoryListItem : public FilledListItem {
 public:
  engine::Ref<LongDownableButton> btn_Button;
  engine::Ref<engine::SceneObject> go_GuildRank;
  engine::Ref<engine::Text> txt_GuildRank;
  engine::Ref<engine::Text> txt_GuildNameText;
  engine::Ref<GuildTitleIcon> lnk_GuildTitleIcon;
  engine::Ref<engine::Text> txt_Score;
  engine::Ref<SplitAlphaImage> img_CharacterIcon; // who leads it
  engine::Ref<engine::SceneObject> go_GuildMessage;
  engine::Ref<engine::Text> txt_GuildMessage;
  engine::Ref<engine::SceneObject> go_MemberNum;
  engine::Ref<engine::Text> txt_MemberNum;
  engine::Ref<engine::SceneObject> go_GuildIcon;
  engine::Ref<engine::SceneObject> go_InstantGuildIcon;
  engine::Ref<engine::SceneObject> go_BreakupGuildIcon; // there is no such guild any more
  engine::Ref<ImageEx> img_Ranking;
  std::vector<engine::Ref<engine::Sprite>> rankingLabels; // of the first three places, and of all others
  engine::Ref<engine::Text> txt_Rank;
  engine::Ref<engine::SceneObject> go_GuildTitleIcon;

  void Show(const proto::RankingUserInfo& user);

  COMPONENT_CLASS(GuildStatusBattleHistoryListItem, FilledListItem)

 private:
  void ShowGuild(const cache::RankingGuildCache& guild);
};
