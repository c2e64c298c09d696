/*
 * Fills the pages and rows of the rankings from what Recapture() holds, and the result page from
 * the notices of home. A row puts its index into its button as the event id, and the page looks
 * that index up in the list the rows were made from, so both must keep the same order. Touching a
 * guild asks the server about it: the event handler returns false, and the answer goes on with the
 * event. The history page sends its own request first and fills its list when the answer is there.
 */
#include "pages/recapture/RecaptureBattleRankings.h"

#include <algorithm>

#include "core/objects/TemplateLinker.h"
#include "data/tables/GuildTables.h"
#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "engine/ui/graphics/Text.h"
#include "game/guild/GuildManager.h"
#include "game/guild/GuildStatusStart.h"
#include "game/home/HomeManager.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "game/rewards/RewardManager.h"
#include "records/methods/Guilds.h"
#include "records/player/Battles.h"
#include "records/player/Events.h"
#include "shared/icons/GuildTitleIcon.h"
#include "shared/icons/RankLabel.h"
#include "shared/icons/RewardIcons.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/text/WrittenText.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(RecaptureBattleRanking, txt_SummaryTime, txt_CurrentRank, txt_GuildName, txt_GroupScore,
                 txt_TotalScore, go_TotalTabDisable, go_NotJoinRanking, go_NotAggregationRanking, lst_RankingList,
                 swt_Tab)
COMPONENT_FIELDS(RecaptureBattleGuildRow, btn_Button, go_GuildRank, txt_GuildRank, txt_GuildNameText,
                 lnk_GuildTitleIcon, go_GuildTitleIcon, txt_Score, img_CharacterIcon, go_GuildMessage, txt_GuildMessage,
                 txt_MemberNum)
COMPONENT_FIELDS(RecaptureBattleRankingListItem, img_Ranking, rankingLabels, txt_Rank, go_GuildIcon,
                 go_InstantGuildIcon)
COMPONENT_FIELDS(RecaptureBattleRankingInstantGuildList, lst_MemberList)
COMPONENT_FIELDS(RecaptureBattleRankingInstantGuildListItem, go_MemberNum)
COMPONENT_FIELDS(RecaptureBattleRankingReward, lst_RewardList, swt_Tab, txt_Info)
COMPONENT_FIELDS(RecaptureBattleRankingRewardListItem, txt_rank, lst_Rewards)
COMPONENT_FIELDS(RecaptureBattleGroupHistory, lst_GroupList)
COMPONENT_FIELDS(RecaptureBattleGroupHistoryListItem, txt_Day, txt_Rank, txt_Score, img_Ranking, rankingLabels)
COMPONENT_FIELDS(RecaptureBattleGroupRankingResult, txt_Title, img_Ranking, rankingLabels, txt_Rank, txt_Score,
                 txt_RewardRank, lst_RewardList, go_Warning)

namespace {

// These values serve as the indexes of the tab switcher, and are compared with the ids of the
// "Tab" events.
enum Tab { Today, Total };

// May be null, which callers have to check. Whatever is not Total gives the ranking of today.
std::shared_ptr<const proto::RankingInfo> RankingOf(int tab) {
  return tab == Total ? Recapture().totalRankingInfo : Recapture().groupRankingInfo;
}

std::string RankingWords(int32_t id, auto... arguments) {
  return Words("recapture_battle_ranking", id, arguments...);
}

// Ranks begin at 1; 0 or less is shown as "-".
std::string RankText(int32_t rank) {
  return RankingWords(13, rank < 1 ? std::string("-") : std::to_string(rank));
}

} // namespace

engine::Task<> RecaptureBattleRanking::OnInitialize(PageEvent&) {
  const auto& instant = Guilds().joinInstantGuilds;
  const auto own = GuildManager::guild();
  // The joined instant guild goes before the player's own guild. With neither, the name is empty.
  SetWritten(txt_GuildName, !instant.empty() ? instant[0]->guild.name : own ? own->cache_guild_name : "");
  Show(go_TotalTabDisable, !Recapture().isJoinTotalRanking());
  UpdateDisplay(Today);
  return {};
}

// Rank, list and hints follow the tab. The two scores and the summary time do not: they come from
// their own rankings, whichever tab is open.
void RecaptureBattleRanking::UpdateDisplay(int tab) {
  tab_ = tab;
  swt_Tab->SetActiveSwitcherIndex(tab);
  const auto ranking = RankingOf(tab), today = RankingOf(Today), total = RankingOf(Total);
  // The rank comes as a list that is empty as long as there is none, so it has to be checked
  // before its first element is read.
  const auto hasPlace = [](const auto& info) { return info && !info->ranking_rank.empty(); };
  const std::string none = RankingWords(0);
  SetText(txt_CurrentRank, hasPlace(ranking) ? RankingWords(2, ranking->ranking_rank[0]) : none);
  SetText(txt_GroupScore, hasPlace(today) ? std::to_string(today->score_point) : none);
  SetText(txt_TotalScore, hasPlace(total) ? std::to_string(total->score_point) : none);
  SetText(txt_SummaryTime,
          hasPlace(today) && !today->summary_time.empty() ? RankingWords(7, today->summary_time[0]) : "");
  // Points without a rank mean that the ranking has not been counted yet: 500 points and no rank
  // show the waiting hint. With 0 points, or no ranking at all, the guild counts as not taking
  // part.
  const bool isWaiting = ranking && !hasPlace(ranking) && ranking->score_point > 0;
  Show(go_NotAggregationRanking, isWaiting);
  Show(go_NotJoinRanking, !hasPlace(ranking) && !isWaiting);
  lst_RankingList->DestroyList(); // the other tab begins at its top
  FillList(lst_RankingList, hasPlace(ranking) ? ranking->ranking_users : std::vector<proto::RankingUserInfo>(), this,
           &RecaptureBattleRankingListItem::Show);
}

bool RecaptureBattleRanking::OnEvent(PageEvent& ev) {
  if (ev.name == "ToOtherProfile") return ShowGuild(ev);
  if (ev.name != "Tab") return Page::OnEvent(ev);
  // Who is not in the total ranking stays on today, where the page began; the event is used up all
  // the same.
  if (Recapture().isJoinTotalRanking()) UpdateDisplay(ev.id);
  return true;
}

// Of an instant guild those who have come together there.
bool RecaptureBattleRanking::ShowGuild(PageEvent& ev) {
  // Returns true where there is nothing to show, and false where a request is under way. The index
  // belongs to the list of the open tab, hence tab_. As a size_t a negative id becomes huge, so
  // one comparison rejects both ends.
  const auto ranking = RankingOf(tab_);
  if (!ranking || size_t(ev.id) >= ranking->ranking_users.size()) return true;
  const auto& found = ranking->ranking_users[size_t(ev.id)].detail.ranking_guild;
  if (found.empty()) return true;
  const cache::RankingGuildCache& guild = found[0];
  // The flag is a list that may be empty; empty or 0 means a usual guild, whose own page is
  // fetched.
  if (guild.is_instant_guild.empty() || guild.is_instant_guild[0] == 0) {
    GuildStatusStart::Fetch(ev, guild.guildid, "ToGuildInfo", ShowRefusal());
    return false;
  }
  // The event is held beyond the end of this method. The answer puts in the data that the next
  // page takes in its OnInitialize, and then names the step that leads there.
  const auto show = [held = PageEvent::Var(&ev)](const auto& reply) {
    held->Give(RecaptureBattleRankingInstantGuildList::Start{reply->ranking_instant_guild_in_guild_infos});
    held->name = "ToInstantGuildInfo";
  };
  const auto refused = [this, held = PageEvent::Var(&ev)](int64_t code, const std::string& text) {
    // Without a name the held event leads nowhere, so a refusal leaves the player on this page
    // with the warning.
    held->name.clear();
    CommonWarningCallback(code, text);
  };
  Guilds().SendGetRankingInstantGuildInGuild(ranking->ranking_type, guild.guildid, {this, show}, {this, refused});
  return false;
}

// Takes any type with the fields used here, which lets both cached ranking guilds and GuildInfo
// pass. As a template defined in a source file, it can't be used for rows in other source files.
void RecaptureBattleGuildRow::Fill(const auto& guild, bool isInstant) {
  // This index comes back as ev.id when the row is touched.
  btn_Button->clickEventID = nowIndex;
  const auto rank = GuildRankContainer::Find(guild.rank);
  // The greatest number of members comes from the table of guild ranks; for a rank that is not in
  // it the text stays empty.
  SetText(txt_MemberNum, rank ? Words("guild_info", 4, guild.member_num, rank->maxMemberNum) : "");
  SetWritten(txt_GuildNameText, guild.name);
  SetWritten(txt_GuildMessage, guild.comment);
  SetText(txt_GuildRank, Words("guild_info", 3, guild.rank));
  for (const auto& part : {go_GuildRank, go_GuildMessage, go_GuildTitleIcon}) Show(part, !isInstant);
  // An instant guild has no title, so its icon is not even asked for, and Setup is skipped.
  auto* title = isInstant ? nullptr : ShowLinked<GuildTitleIcon>(lnk_GuildTitleIcon);
  if (title) title->Setup(guild.guild_title.guild_titleid, guild.guild_title.guild_title_param);
}

void RecaptureBattleGuildRow::ShowLeader(int32_t profile_cardid) {
  // No card is set: the picture is emptied, so that none from an earlier use stays.
  if (profile_cardid < 1) return LoadSupportUtility::ShowNothing(img_CharacterIcon.Get());
  ShowRowPicture(img_CharacterIcon, LoadSupportUtility::GetFaceImageAssetPath(profile_cardid));
}

// The method's own name hides the free Show inside the class, so that one has to be brought in
// before parts can be shown or hidden.
void RecaptureBattleRankingListItem::Show(const proto::RankingUserInfo& info) {
  using ::Show;
  if (info.detail.ranking_guild.empty()) return;
  const cache::RankingGuildCache& guild = info.detail.ranking_guild[0];
  const bool isInstant = !guild.is_instant_guild.empty();
  Fill(guild, isInstant);
  Show(go_InstantGuildIcon, isInstant);
  Show(go_GuildIcon, !isInstant);
  // Instant guilds show their own icon in place of the leader's face.
  if (!isInstant) ShowLeader(guild.leader_profile_cardid);
  SetNumber(txt_Score, info.score_point);
  ShowRankLabel(img_Ranking, rankingLabels, info.ranking_rank);
  SetText(txt_Rank, RankText(info.ranking_rank));
}

// Instant guilds

engine::Task<> RecaptureBattleRankingInstantGuildList::OnInitialize(PageEvent& ev) {
  // Takes what RecaptureBattleRanking::ShowGuild gave to the event. It is kept because OnEvent
  // looks up touched rows in it.
  guilds_ = ev.Take<Start>().guilds;
  FillList(lst_MemberList, guilds_, this, &RecaptureBattleRankingInstantGuildListItem::Show);
  return {};
}

bool RecaptureBattleRankingInstantGuildList::OnEvent(PageEvent& ev) {
  if (ev.name != "ToOtherProfile") return Page::OnEvent(ev);
  // An entry can be without a guild, and touching its row then does nothing. The result is turned
  // round: false while the guild is being fetched, true if there is nothing to fetch.
  const bool isThere = size_t(ev.id) < guilds_.size() && !guilds_[size_t(ev.id)].guild_info.empty();
  if (isThere) GuildStatusStart::Fetch(ev, guilds_[size_t(ev.id)].guild_info[0].guildid, "ToGuildInfo", ShowRefusal());
  return !isThere;
}

void RecaptureBattleRankingInstantGuildListItem::Show(const proto::RankingInstantGuildInGuildInfo& info) {
  const bool hasGuild = !info.guild_info.empty();
  // Those without a guild get a made-up one that has just a name. It is filled in like an instant
  // guild, which hides rank, message and title. The touch still sends an index, but OnEvent
  // ignores it as guild_info is empty.
  Fill(hasGuild ? info.guild_info[0] : proto::GuildInfo{.name = RankingWords(3), .guild_title = {}}, !hasGuild);
  ::Show(go_MemberNum, hasGuild);
  ShowLeader(info.leader_profile_cardid);
  SetNumber(txt_Score, info.total_score);
}

// Rewards

engine::Task<> RecaptureBattleRankingReward::OnInitialize(PageEvent&) {
  UpdateDisplay(Today);
  return {};
}

// Without a ranking the list is simply empty, while tab and info text still change.
void RecaptureBattleRankingReward::UpdateDisplay(int tab) {
  swt_Tab->SetActiveSwitcherIndex(tab);
  SetText(txt_Info, RankingWords(tab == Total ? 12 : 11));
  const auto ranking = RankingOf(tab);
  lst_RewardList->DestroyList(); // the other tab begins at its top
  FillList(lst_RewardList, ranking ? ranking->ranking_rewards : std::vector<proto::RankingRewardInfo>(), this,
           &RecaptureBattleRankingRewardListItem::Setup);
}

bool RecaptureBattleRankingReward::OnEvent(PageEvent& ev) {
  if (ev.name != "Tab") return Page::OnEvent(ev);
  // Unlike the ranking itself, the rewards of both tabs can be seen without taking part in the
  // total ranking.
  UpdateDisplay(ev.id);
  return true;
}

void RecaptureBattleRankingRewardListItem::Setup(const proto::RankingRewardInfo& info) {
  // A max_rank of 0 leaves the range open at its end: 101 and 0 give the words for 101 and below.
  // 1 and 1 name a single rank, 4 and 10 a range. The 0 has to be checked first, or it would be
  // written as the end of a range.
  SetText(txt_rank, info.max_rank == 0               ? RankingWords(10, info.min_rank)
                    : info.max_rank == info.min_rank ? RankingWords(8, info.min_rank)
                                                     : RankingWords(9, info.min_rank, info.max_rank));
  constexpr size_t seen = 7; // more can be moved
  // Seven icons stand still, and from the eighth on the row can be scrolled. It is set either way,
  // so a row never keeps the value of an earlier filling.
  lst_Rewards->horizontal = info.rewards.size() > seen;
  ShowRewardIcons(lst_Rewards, info.rewards);
}

// Days that are over

engine::Task<> RecaptureBattleGroupHistory::OnInitialize(PageEvent&) {
  // The list starts empty, since the days arrive only with the answer.
  DynamicListEx::Initialize(*lst_GroupList, 0);
  // The callback keeps a copy, so the hold outlasts this method, which returns without waiting for
  // the answer.
  const engine::Hold busy = HoldBusy();
  Recapture().SendGetEventRecaptureBattleDailyGuildGroupRankingDays(
      {this,
       [this, busy] {
         const auto& days = Recapture().groupHistoryList;
         // The days are numbered down from their count: of 5 days, the first row is day 5 and the
         // last is 5 - 4 = 1.
         FillList<RecaptureBattleGroupHistoryListItem>(
             lst_GroupList, days, this,
             [last = int32_t(days.size())](auto& row, const auto& info) { row.Show(info, last - row.nowIndex); });
       }},
      ShowRefusal());
  return {};
}

void RecaptureBattleGroupHistoryListItem::Show(const proto::EventRecaptureBattleDailyGuildGroupRankingInfo& info,
                                               int32_t day) {
  // A groupid of 0 means that the guild was in no group that day. Its rank and score then show the
  // same words as a missing place, and the label gets rank 0.
  const bool hasGroup = info.groupid > 0;
  SetText(txt_Day, Words("recapture_battle_log", 15, day));
  ShowRankLabel(img_Ranking, rankingLabels, hasGroup ? info.rank : 0);
  SetText(txt_Rank, hasGroup ? RankText(info.rank) : RankingWords(0));
  SetText(txt_Score, hasGroup ? std::to_string(info.daily_score) : RankingWords(0));
}

// The result is told once: this takes it from the notices of home.
engine::Task<> RecaptureBattleGroupRankingResult::OnInitialize(PageEvent&) {
  auto& results = HomeManager::instance()->notices.recaptureBattleGroupRankingResults;
  if (!results.empty()) {
    // Moved out before the erase, which would destroy it. One result is taken for each opening of
    // the page, from the front; further ones wait for the next. If there is none, the texts stay
    // as they are and just the warning is set.
    const proto::RankingResultInfo result = std::move(results.front());
    results.erase(results.begin());
    // The day may be missing, and then counts as 0.
    SetText(txt_Title, RankingWords(5, result.day.empty() ? 0 : result.day[0]));
    ShowRankLabel(img_Ranking, rankingLabels, result.rank);
    SetText(txt_Rank, RankText(result.rank));
    SetNumber(txt_Score, result.score_point);
    SetText(txt_RewardRank, RankingWords(6, result.rank));
    std::vector<cache::RewardSimple> rewards;
    // The icons take the simple form of a reward, so the results are converted one by one, in
    // their order.
    for (const cache::RewardCommon& reward : result.rewards) rewards.push_back(RewardManager::ConvertSimple(reward));
    ShowRewardIcons(lst_RewardList, rewards);
  }
  // Has to come before the cache is read, so that the warning goes by the current event.
  Recapture().UpdateCache();
  const auto& event = Recapture().recaptureBattleCache;
  // No event at all counts as one that is over.
  Show(go_Warning, !event || ScheduleSimpleEx::IsOver(event->schedule));
  return {};
}
