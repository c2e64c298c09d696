/*
 * Shows how guilds placed in one past event, and lets the player open a guild from its row. The id
 * of the opening event picks an entry of the manager's play_rankings, which the page copies. When
 * the page starts it asks the manager for the places, and the answer fills the list from
 * rankingLogList. Each row gives its button its own index, and OnEvent looks that index up in the
 * same list, so rows and list must keep the same order.
 */
#include "pages/guild/GuildStatusBattleHistory.h"

#include <algorithm>

#include "data/tables/GuildTables.h"
#include "data/tables/TextTables.h"
#include "engine/draw/Sprite.h"
#include "game/guild/GuildBattleManager.h"
#include "game/guild/GuildStatusStart.h"
#include "records/methods/Guilds.h"
#include "shared/icons/GuildTitleIcon.h"
#include "shared/icons/PlayerFace.h"
#include "shared/icons/RankLabel.h"
#include "ui/images/ImageEx.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/text/WrittenText.h"
#include "ui/widgets/LongDownableButton.h"

COMPONENT_FIELDS(GuildStatusBattleHistory, lst_MemberList, txt_Title)
COMPONENT_FIELDS(GuildStatusBattleHistoryListItem, btn_Button, go_GuildRank, txt_GuildRank, txt_GuildNameText,
                 lnk_GuildTitleIcon, txt_Score, img_CharacterIcon, go_GuildMessage, txt_GuildMessage, go_MemberNum,
                 txt_MemberNum, go_GuildIcon, go_InstantGuildIcon, go_BreakupGuildIcon, img_Ranking, rankingLabels,
                 txt_Rank, go_GuildTitleIcon)

engine::Task<> GuildStatusBattleHistory::OnInitialize(PageEvent& ev) {
  const auto past = GuildBattles().playRankingGuildData;
  // The sign is tested before the cast, since a negative id would turn into a huge size_t. Without
  // a match ranking_info stays as it was constructed.
  if (past && ev.id >= 0 && size_t(ev.id) < past->play_rankings.size()) {
    ranking_info = past->play_rankings[size_t(ev.id)];
  }
  SetText(txt_Title, ranking_info.event_name.empty() ? "" : ranking_info.event_name[0]);
  ShowRanking();
  return {};
}

// Who is refused the ranking is told, and led back.
void GuildStatusBattleHistory::OnPageStart() {
  // An id of 0 means that no event was found, so nothing is asked. Once the places are known, a
  // further start doesn't ask again.
  if (isKnown_ || ranking_info.id == 0) return;
  // The reply itself is ignored: ShowRanking reads the manager's rankingLogList, and isKnown_ must
  // be set first or the list would stay hidden.
  const auto taken = [this](const auto&) {
    isKnown_ = true;
    ShowRanking();
  };
  constexpr int32_t fromTheFirst = 1;
  GuildBattles().SendGetRankingGuild(ranking_info.ranking_type, ranking_info.id, fromTheFirst, {this, taken},
                                     ShowRefusal({this, [this] { PostEvent("[BACK]"); }}));
}

void GuildStatusBattleHistory::ShowRanking() {
  Show(lst_MemberList, isKnown_); // without rows it says that nobody took part
  if (isKnown_) {
    FillList(lst_MemberList, GuildBattles().rankingLogList, this, &GuildStatusBattleHistoryListItem::Show);
  }
}

// Instant guilds and those that are gone have no page.
bool GuildStatusBattleHistory::OnEvent(PageEvent& ev) {
  if (ev.name != "ToOtherProfile") return Page::OnEvent(ev);
  const auto& users = GuildBattles().rankingLogList;
  // A negative id becomes a huge size_t and fails the size test. The tests stop at the first that
  // fails, so ranking_guild is read only for a row that exists.
  const bool isThere = isKnown_ && size_t(ev.id) < users.size() && !users[size_t(ev.id)].detail.ranking_guild.empty();
  const auto* guild = isThere ? &users[size_t(ev.id)].detail.ranking_guild[0] : nullptr;
  if (!guild || !guild->is_instant_guild.empty()) return Page::OnEvent(ev);
  GuildStatusStart::Fetch(ev, guild->guildid, "ToGuildInfo", ShowRefusal());
  return false;
}

// The using line is needed because this method's name hides the free Show for the parts.
void GuildStatusBattleHistoryListItem::Show(const proto::RankingUserInfo& user) {
  using ::Show;
  btn_Button->clickEventID = btn_Button->longDownEventID = nowIndex;
  const int32_t rank = user.ranking_rank;
  ShowRankLabel(img_Ranking, rankingLabels, rank);
  // Ranks start at 1: a rank of 0 is written as "-", a rank of 3 as "3".
  SetText(txt_Rank, Words("arena", 1, rank < 1 ? std::string("-") : std::to_string(rank)));
  SetNumber(txt_Score, user.score_point);
  const auto& guilds = user.detail.ranking_guild;
  // An empty ranking_guild is a guild that is gone, and a filled is_instant_guild one made for an
  // event. Exactly one of the three guild icons is shown.
  const bool isInstant = !guilds.empty() && !guilds[0].is_instant_guild.empty();
  const bool isNormal = !guilds.empty() && !isInstant;
  for (const auto& part : {go_GuildIcon, go_GuildRank, go_GuildMessage, go_GuildTitleIcon}) Show(part, isNormal);
  Show(go_InstantGuildIcon, isInstant);
  Show(go_BreakupGuildIcon, guilds.empty());
  Show(go_MemberNum, !guilds.empty());
  if (!isNormal) Hide(img_CharacterIcon); // the face of who was in this row before
  if (guilds.empty()) {
    SetText(txt_GuildNameText, Words("recapture_battle_ranking", 4));
  } else {
    ShowGuild(guilds[0]);
  }
}

void GuildStatusBattleHistoryListItem::ShowGuild(const cache::RankingGuildCache& guild) {
  SetWritten(txt_GuildNameText, guild.name);
  if (const auto rank = GuildRankContainer::Find(guild.rank)) {
    SetText(txt_MemberNum, Words("guild_info", 4, guild.member_num, rank->maxMemberNum));
  }
  // An instant guild has only its name and member count filled in, as Show has hidden the parts
  // below.
  if (!guild.is_instant_guild.empty()) return;
  SetNumber(txt_GuildRank, guild.rank);
  SetWritten(txt_GuildMessage, guild.comment);
  lnk_GuildTitleIcon->Setup(guild.guild_title.guild_titleid, guild.guild_title.guild_title_param);
  if (guild.leader_profile_cardid >= 1) ShowPlayerFace(img_CharacterIcon, guild.leader_profile_cardid);
}
