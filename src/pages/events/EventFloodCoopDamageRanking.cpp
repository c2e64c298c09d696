/*
 * Shows the damage rankings of a flood event, by season and by category: players, guilds, or the
 * members of a guild. The chosen season tab and category are the page's state; a change of either
 * asks for the matching ranking, and the answer calls UpdateDisplay, which reads it back from the
 * flood manager and redraws everything. The same redraw runs once at the start, when there may be
 * no ranking yet. Leaving the page clears the manager's rankings. Rows draw either a guild or a
 * player and carry the user's id for opening a profile.
 */
#include "pages/events/EventFloodCoopDamageRanking.h"

#include <algorithm>

#include "data/tables/GuildTables.h"
#include "data/tables/TextTables.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "game/guild/GuildManager.h"
#include "game/home/UserManager.h"
#include "pages/events/EventFloodCoopDamageRankingReward.h"
#include "records/methods/FloodCoop.h"
#include "records/player/Battles.h"
#include "settings/OutGameSettings.h"
#include "shared/icons/ArenaRankPlate.h"
#include "shared/icons/GuildTitleIcon.h"
#include "shared/icons/PlayerFace.h"
#include "shared/icons/UserTitleIcon.h"
#include "shared/icons/UserTitles.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/lists/FilledList.h"
#include "ui/text/WrittenText.h"
#include "ui/widgets/LongDownableButton.h"
#include "ui/widgets/ToggleEx.h"

DESCRIPTION_OF(EventFloodCoopDamageRanking::SeasonRankInfo, lst_SeasonRankList, go_SeasonTabLock, tgl_Tab)
DESCRIPTION_OF(EventFloodCoopDamageRanking::RankingDetailInfo, go_Base, txt_NameText, txt_DamageText)
COMPONENT_FIELDS(EventFloodCoopDamageRanking, go_EventPeriod, txt_SummaryTime, go_CurrentRank, go_CurrentRankPer,
                 txt_CurrentRank, txt_CurrentRankPer, cmp_PlayerInfo, cmp_GuildInfo, seasonRankInfos,
                 tgl_RankingTypeTabs, txt_EmptyText, txt_WarningText, go_CategoryTabRoot, go_RankingBtn)
COMPONENT_FIELDS(EventFloodCoopDamageRankingListItem, btn_Button, img_Ranking, rankingLabels, txt_Rank,
                 txt_PlayerNameText, txt_Damage, img_CharacterIcon, go_NickNameBase, cmp_NickName,
                 go_OtherPlayerNamesBase, txt_OtherPlayerNames, go_GuildNickNameBase, cmp_GuildNickName,
                 go_GuildInfoBase, go_GuildRankBase, go_GuildCommentBase, go_GuildMemberBase, txt_GuildRank,
                 txt_GuildComment, txt_GuildMember)

namespace {

using enum EventFloodCoopManager::EventFloodCoopRankingType;

std::string DamageRankingWords(int32_t id, auto... arguments) {
  return Words("flood_coop_damage_ranking", id, arguments...);
}

// Damage below 1 is told in words, the same that stand in for a missing summary time.
std::string DamageText(int64_t damage) {
  return damage < 1 ? DamageRankingWords(2) : std::to_string(damage);
}

} // namespace

// Tabs

size_t EventFloodCoopDamageRanking::CurrentTab() const {
  const auto season = size_t(Floods().GetCurrentSeason());
  // Season 1 is tab 0, and the last tab is never the answer, as it belongs to no single season.
  // With four tabs, season 2 gives min(2, 3) - 1 = 1, and season 9 gives min(9, 3) - 1 = 2. The
  // lower bound of 2 keeps the subtraction from going below zero when there are fewer tabs.
  return std::min(season, std::max<size_t>(seasonRankInfos.size(), 2) - 1) - 1;
}

// Once the event is over, guilds want to know how it ended.
engine::Task<> EventFloodCoopDamageRanking::OnPretreat(PageEvent& ev) {
  constexpr int32_t ofGuilds = 1;
  // One slot for each tab, since UpdateList uses the tab as index. This and both choices below
  // have to be made before Fetch, which reads the choices and may lead to UpdateList.
  listed_.resize(seasonRankInfos.size());
  selectTab_ = CurrentTab();
  if (ev.id == ofGuilds) selectRankingCategoryTab_ = Guild;
  if (ev.id == ofGuilds && Floods().eventTopCache && !Floods().isOpen()) selectTab_ = seasonRankInfos.size() - 1;
  Fetch();
  return {};
}

engine::Task<> EventFloodCoopDamageRanking::OnInitialize(PageEvent&) {
  SetupTabs();
  UpdateDisplay();
  return {};
}

void EventFloodCoopDamageRanking::SetupTabs() {
  // The state is set before the handler is connected, so setting up doesn't count as a choice by
  // the player. The select function is copied into the handler, which outlives this call.
  const auto connect = [this](const engine::Ref<ToggleEx>& tab, bool isOn, const auto& select) {
    if (!tab) return;
    tab->SetIsOn(isOn);
    tabs_.push_back(tab->onValueChanged.Connect({this, [this, select](bool isChosen) {
                                                   // Only switching on chooses something. ShowTabs runs
                                                   // in both cases, so a tab that the player switches
                                                   // off while it is the chosen one goes on again.
                                                   if (isChosen) select();
                                                   ShowTabs();
                                                 }}));
  };
  for (size_t i = 0; i < seasonRankInfos.size(); i++) {
    const SeasonRankInfo& season = seasonRankInfos[i];
    // While the event runs, later seasons are locked, but not the last tab. With four tabs in
    // season 2, the current tab is 1, so tab 2 is locked and tab 3 stays open.
    const bool isToCome = Floods().isOpen() && i > CurrentTab() && i + 1 < seasonRankInfos.size();
    Show(season.go_SeasonTabLock, isToCome);
    if (season.tgl_Tab) season.tgl_Tab->SetInteractable(!isToCome);
    connect(season.tgl_Tab, i == selectTab_, [this, i] { SelectTab(i); });
  }
  for (size_t i = 0; i < tgl_RankingTypeTabs.size(); i++) {
    // The toggles have to lie in the order of the enum's values, as the position is turned into
    // the type.
    const auto type = RankingType(i);
    connect(tgl_RankingTypeTabs[i], type == selectRankingCategoryTab_,
            [this, type] { SelectRankingCategoryTab(type); });
  }
}

// Of each row one is on, whichever way the player touches them.
void EventFloodCoopDamageRanking::ShowTabs() {
  for (size_t i = 0; i < seasonRankInfos.size(); i++) {
    if (const auto& tab = seasonRankInfos[i].tgl_Tab) tab->SetIsOn(i == selectTab_);
  }
  for (size_t i = 0; i < tgl_RankingTypeTabs.size(); i++) {
    if (const auto& tab = tgl_RankingTypeTabs[i]) tab->SetIsOn(RankingType(i) == selectRankingCategoryTab_);
  }
}

void EventFloodCoopDamageRanking::SelectTab(size_t tab) {
  // Toggles that ShowTabs sets may report back here; for the tab already chosen this ends without
  // another request.
  if (tab == selectTab_) return;
  selectTab_ = tab;
  // All lists are hidden until UpdateDisplay runs for the new tab, so the old season's rows don't
  // stand under it meanwhile.
  for (const SeasonRankInfo& season : seasonRankInfos) Hide(season.lst_SeasonRankList);
  Fetch();
}

// Players are only ranked season by season.
void EventFloodCoopDamageRanking::SelectRankingCategoryTab(RankingType type) {
  if (type == selectRankingCategoryTab_) return;
  selectRankingCategoryTab_ = type;
  // SelectTab fetches by itself, so going on to the Fetch below would ask twice. The category is
  // already set at this point, because that request reads it.
  if (type == Default && isCheckTotal()) return SelectTab(CurrentTab());
  Fetch();
}

void EventFloodCoopDamageRanking::Fetch() {
  // The callback gets no ranking; UpdateDisplay looks up the one for the present choice. An answer
  // that comes after the player has moved on therefore can't draw the wrong tab.
  FetchRanking(*this, selectRankingCategoryTab_, Season(), isCheckTotal(),
               {this, &EventFloodCoopDamageRanking::UpdateDisplay});
}

// The next visit asks anew.
engine::Task<> EventFloodCoopDamageRanking::OnFinalize(PageEvent&) {
  Floods().ClearRankingData();
  return {};
}

// What it shows

void EventFloodCoopDamageRanking::UpdateDisplay() {
  Ranking ranking;
  Floods().GetRankingInfo(selectRankingCategoryTab_, Season(), isCheckTotal(), ranking);
  // Until there is a ranking, an empty one takes its place, so the parts below need no check of
  // their own and show their empty state. UpdateList gets the original, as it must tell an absent
  // ranking from an empty one.
  const proto::RankingInfo none, &info = ranking ? *ranking : none;
  const bool isForPlayers = selectRankingCategoryTab_ == Default;
  ShowPlace(info);
  SetText(txt_SummaryTime,
          DamageRankingWords(4, info.summary_time.empty() ? DamageRankingWords(2) : info.summary_time[0]));
  Show(go_EventPeriod, selectRankingCategoryTab_ != GuildMember);
  const bool ranksGuilds = EventFloodCoopManager::IsSetGuildRankingEvent();
  Show(go_CategoryTabRoot, ranksGuilds);
  Show(cmp_GuildInfo.go_Base, ranksGuilds && !isForPlayers);
  // The last tab is hidden for players, who have no ranking over all seasons;
  // SelectRankingCategoryTab moves them off it.
  if (!seasonRankInfos.empty()) Show(seasonRankInfos.back().tgl_Tab, ranksGuilds && !isForPlayers);
  ShowDamages(info);
  UpdateList(ranking);
  Show(txt_EmptyText, info.ranking_users.empty());
  SetText(txt_EmptyText, DamageRankingWords(isForPlayers ? 8 : 9));
  const auto& rewards = info.ranking_per_rewards;
  // The button needs at least one place, and rewards at every place. The first check matters,
  // since none_of is true for an empty list.
  Show(go_RankingBtn,
       !rewards.empty() && std::ranges::none_of(rewards, [](const auto& place) { return place.rewards.empty(); }));
}

void EventFloodCoopDamageRanking::ShowPlace(const proto::RankingInfo& info) const {
  const auto first = [](const std::vector<int32_t>& place) { return place.empty() ? 0 : place[0]; };
  const int32_t rank = first(info.ranking_rank), per = first(info.ranking_rank_per);
  // Only places up to the limit are told exactly; others appear as a percentage. With a limit of
  // 100, place 100 is told and 101 is not. A missing place counts as 0 and falls under the
  // percentage, too.
  const bool isTold = rank >= 1 && rank <= OutGameSettings::Current().eventFloodCoopSettings.damageRankingUserMax;
  const EventFloodCoopManager& floods = Floods();
  Show(go_CurrentRank, isTold);
  Show(go_CurrentRankPer, !isTold);
  SetNumber(txt_CurrentRank, rank);
  SetText(txt_CurrentRankPer,
          floods.GetDamageRankingRankPerText(selectRankingCategoryTab_, Season(), per, isCheckTotal()));
  // The warning is for those who have neither an exact place nor a percentage within the ranked
  // range.
  const bool getsNothing =
      !isTold && !floods.IsDamageRankingRankPerIn(selectRankingCategoryTab_, Season(), per, isCheckTotal());
  SetText(txt_WarningText, getsNothing ? DamageRankingWords(7) : "");
}

void EventFloodCoopDamageRanking::ShowDamages(const proto::RankingInfo& info) const {
  SetWritten(cmp_PlayerInfo.txt_NameText, UserManager::instance()->username());
  SetText(cmp_PlayerInfo.txt_DamageText, DamageText(PlayersDamage(info)));
  const auto guild = GuildManager::isGuildJoined() ? GuildManager::guild() : nullptr;
  SetWritten(cmp_GuildInfo.txt_NameText, guild ? guild->cache_guild_name : Words("flood_coop_damage_ranking_guild", 1));
  int64_t damage = info.score_point;
  // Among members, score_point is the player's own, so the guild's damage is the sum of the rows:
  // 300 and 200 give 500. Without rows it is 0, which DamageText puts into words.
  if (selectRankingCategoryTab_ == GuildMember) {
    damage = 0;
    for (const proto::RankingUserInfo& member : info.ranking_users) damage += member.score_point;
  }
  SetText(cmp_GuildInfo.txt_DamageText, DamageText(damage));
}

int64_t EventFloodCoopDamageRanking::PlayersDamage(const proto::RankingInfo& info) const {
  const EventFloodCoopManager& floods = Floods();
  // Among guilds, score_point is the guild's, so the player's damage comes from the high scores
  // that the manager keeps. A season without an entry counts as 0.
  if (selectRankingCategoryTab_ == Guild) {
    const auto score = floods.userSeasonHighScores.find(Season());
    return isCheckTotal() ? floods.userTotalHighScore : score != floods.userSeasonHighScores.end() ? score->second : 0;
  }
  // For the season that comes first in the top data, the player's high score is taken from there,
  // not from the ranking. Other seasons, and the ranking of members, use the ranking's own value.
  const bool isNow = selectRankingCategoryTab_ == Default && floods.topData && !floods.topData->season_infos.empty() &&
                     floods.topData->season_infos[0].season == Season();
  return isNow ? floods.topData->season_infos[0].high_score : info.score_point;
}

// Each tab has a list of its own, which keeps its place.
void EventFloodCoopDamageRanking::UpdateList(const Ranking& ranking) {
  for (size_t i = 0; i < seasonRankInfos.size(); i++) {
    Show(seasonRankInfos[i].lst_SeasonRankList, i == selectTab_ && ranking && !ranking->ranking_users.empty());
  }
  // The bounds are checked before listed_ is indexed. When the tab's list already holds this
  // ranking, it is left alone and keeps its place. The categories share a tab's list, so a change
  // of category brings another ranking and fills it anew.
  if (selectTab_ >= seasonRankInfos.size() || !ranking || listed_[selectTab_] == ranking) return;
  listed_[selectTab_] = ranking;
  const auto& list = seasonRankInfos[selectTab_].lst_SeasonRankList;
  if (!list) return;
  list->DestroyList(); // another ranking begins at its top
  using Row = EventFloodCoopDamageRankingListItem;
  // Ranking, category and kind are captured as they are now, so a row filled later still fits its
  // list, even when the player has chosen something else since.
  FillList<Row>(list, int(ranking->ranking_users.size()), this,
                [ranking, type = selectRankingCategoryTab_, isTotal = isCheckTotal()](Row& row, int index) {
                  row.Show(ranking->ranking_users[size_t(index)], type, isTotal);
                });
}

// What the player does

bool EventFloodCoopDamageRanking::OnEvent(PageEvent& ev) {
  if (ev.name == "ToReward") {
    // The reward page gets the same three choices that the ranking was asked with, so it can open
    // on the same ones.
    ev.Give(DamageRankingReward{int32_t(selectTab_), isCheckTotal(), selectRankingCategoryTab_});
    return false;
  }
  if (ev.name != "ToOtherProfile") return Page::OnEvent(ev);
  if (ev.id > 0) GuildManager::OpenUserProfile(ev.id, ShowRefusal()); // not everybody has a profile
  return true;
}

// Rows

void EventFloodCoopDamageRankingListItem::Show(const proto::RankingUserInfo& info, RankingType type, bool isTotal) {
  ArenaRankPlate{img_Ranking, txt_Rank}.Show(info.ranking_rank, rankingLabels);
  SetWritten(txt_PlayerNameText, info.name);
  SetNumber(txt_Damage, info.score_point);
  const bool isGuild = type == Guild;
  // The member function Show hides the free one of the same name, so that one has to be called
  // with its scope. Names of other players appear only in rows of players and only for a single
  // season.
  for (const auto& part : {go_GuildNickNameBase, go_GuildRankBase, go_GuildCommentBase, go_GuildMemberBase}) {
    ::Show(part, isGuild);
  }
  ::Show(go_NickNameBase, !isGuild);
  ::Show(go_OtherPlayerNamesBase, !isGuild && !isTotal);
  ::Show(go_GuildInfoBase, isGuild || !isTotal);
  // A guild's row has no user to open, so its button is switched off.
  btn_Button->SetEnabled(!isGuild);
  if (isGuild && !info.detail.ranking_guild.empty()) ShowGuild(info.detail.ranking_guild[0]);
  const auto& users = info.detail.ev_fcoop_season_ranking_user;
  // When the details are missing, an empty user is drawn, which overwrites the ids, face and names
  // that the row may have had before.
  if (!isGuild) ShowPlayer(users.empty() ? cache::EventFloodCoopSeasonRankingUserCache() : users[0]);
}

void EventFloodCoopDamageRankingListItem::ShowPlayer(const cache::EventFloodCoopSeasonRankingUserCache& user) const {
  // A click and a long press carry the same user id, which OnEvent receives as the event's id for
  // the profile.
  btn_Button->clickEventID = btn_Button->longDownEventID = user.userid;
  ShowTitles(cmp_NickName, user.select_user_titles);
  ShowPlayerFace(img_CharacterIcon, user.profile_cardid);
  for (size_t i = 0; i < txt_OtherPlayerNames.size(); i++) {
    // Places without a player get a dash: with three labels and two other players, the third shows
    // it.
    SetWritten(txt_OtherPlayerNames[i], i < user.other_users.size() ? user.other_users[i].name : "-");
  }
}

void EventFloodCoopDamageRankingListItem::ShowGuild(const cache::RankingGuildCache& guild) const {
  // A guild has one title here, so only the first plate is used and the others are hidden.
  for (size_t i = 0; i < cmp_GuildNickName.size(); i++) ::Show(cmp_GuildNickName[i], i == 0);
  if (!cmp_GuildNickName.empty() && cmp_GuildNickName[0]) {
    cmp_GuildNickName[0]->Setup(guild.guild_title.guild_titleid, guild.guild_title.guild_title_param);
  }
  ShowPlayerFace(img_CharacterIcon, guild.leader_profile_cardid);
  SetNumber(txt_GuildRank, guild.rank);
  SetWritten(txt_GuildComment, guild.comment);
  // The most members a guild may have depends on its rank; when the table has no such rank, the
  // text stays empty.
  const auto rank = GuildRankContainer::Find(guild.rank);
  SetText(txt_GuildMember, rank ? Words("guild_info", 4, guild.member_num, rank->maxMemberNum) : "");
}
