/*
 * Shows the rankings of the guild battle: tabs of places, a tab of past days and a simpler page
 * for the tournament. The pages read what GuildBattles() holds, and FillList asks them for the
 * content of each row, which GuildBattleRankingListItem draws for guilds, members and days alike.
 * ShowTab and ShowDays both hand their own side to ShowOwn, which writes place and score and looks
 * up the rewards for that rank.
 */
#include "pages/guild/GuildBattleRanking.h"

#include <algorithm>

#include "data/player/UserAccount.h"
#include "data/tables/CardTables.h"
#include "data/tables/TextTables.h"
#include "engine/draw/Sprite.h"
#include "game/guild/GuildBattleManager.h"
#include "game/guild/GuildManager.h"
#include "records/methods/GuildBattle.h"
#include "records/player/Battles.h"
#include "shared/icons/Icon.h"
#include "shared/icons/PlayerFace.h"
#include "ui/images/ImageEx.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/text/WrittenText.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(GuildBattleRanking, swt_Tabs, txt_Summary, lst_Ranking, txt_MyName, txt_MyRank, txt_MyScore,
                 go_Rewards, cmp_Rewards)
COMPONENT_FIELDS(GuildTournamentRankingSimple, lst_Ranking, txt_GuildName, txt_MyRank, txt_MyScore)
COMPONENT_FIELDS(GuildBattleRankingListItem, txt_Rank, img_Rank, rankingLabels, img_CharacterIcon, txt_UserName,
                 txt_GuildName, txt_Score)

namespace {

using enum RankingType;
// The position here is the tab's event id and its switcher index at once, so the order has to
// match the tabs on the page.
constexpr RankingType tabs[] = {EventGuildBattleRankingGuildGroupDailyScore,
                                EventGuildBattleRankingGuildMemberDailyScore,
                                EventGuildBattleRaidRankingGuildTotalScore};
// Three rankings take the ids 0 to 2, so the days have 3. One more entry above would move them to
// 4.
constexpr int32_t pastDays = std::size(tabs); // the tab behind them

} // namespace

engine::Task<> GuildBattleRanking::OnInitialize(PageEvent&) {
  ShowTab(0);
  return {};
}

bool GuildBattleRanking::OnEvent(PageEvent& ev) {
  if (ev.name != "Tab") return Page::OnEvent(ev);
  // Keeps ShowTab from reading past the end of tabs, as it doesn't test the number itself. Ids
  // outside both cases count as handled and change nothing.
  if (ev.id >= 0 && ev.id < pastDays) ShowTab(ev.id);
  if (ev.id == pastDays) ShowDays();
  return true;
}

void GuildBattleRanking::ShowTab(int32_t tab) {
  swt_Tabs->SetActiveSwitcherIndex(tab);
  const RankingType type = tabs[tab];
  SetText(txt_Summary, Words("guild_battle", type == EventGuildBattleRaidRankingGuildTotalScore ? 22 : 21));
  const proto::RankingInfo* ranking = GuildBattles().GetRankingInfo(type);
  // Without data only the tab and the summary change; the list and the own place stay as they
  // were.
  if (!ranking) return;
  const auto top = GuildBattles().guildBattleTopData;
  const bool isOfMembers = type == EventGuildBattleRankingGuildMemberDailyScore;
  ShowOwn(isOfMembers ? UserAccount::instance()->username() : top ? top->guild_name : "", *ranking);
  // kept is never read: it holds on to rankingInfo for as long as rows can be asked for, while
  // ranking itself is a bare pointer.
  FillList<GuildBattleRankingListItem>(lst_Ranking, int(ranking->ranking_users.size()), this,
                                       [kept = GuildBattles().rankingInfo, ranking](auto& row, int index) {
                                         const auto& users = ranking->ranking_users;
                                         if (size_t(index) < users.size()) row.Setup(users[size_t(index)]);
                                       });
}

// The latest first, with its place and what that has brought.
void GuildBattleRanking::ShowDays() {
  swt_Tabs->SetActiveSwitcherIndex(pastDays);
  SetText(txt_Summary, Words("guild_battle", 21));
  const auto known = GuildBattles().dailyGroupRankingData;
  const int32_t days = known ? int32_t(known->ranking_infos.size()) : 0;
  const proto::RankingInfo* today = GuildBattles().GetRankingInfo(tabs[0]);
  // Put together by hand, so that ShowOwn can treat a day like a ranking: the rewards come from
  // the first tab's ranking, place and score from the last known day. A rank of 0 leaves
  // ranking_rank empty, which gives "-" and no rewards.
  proto::RankingInfo last;
  if (today) last.ranking_rewards = today->ranking_rewards;
  if (days > 0) {
    const auto& place = known->ranking_infos.back();
    if (place.rank > 0) last.ranking_rank = {place.rank};
    last.score_point = place.score_point;
  }
  ShowOwn(days > 0 ? Words("guild_battle", 1, days) : "", last);
  FillList<GuildBattleRankingListItem>(lst_Ranking, days, this, [known, days](auto& row, int index) {
    // With 3 days, row 0 is day 3 from entry 2, and row 2 is day 1 from entry 0.
    if (index < days) row.SetupDay(days - index, known->ranking_infos[size_t(days - index) - 1]);
  });
}

void GuildBattleRanking::ShowOwn(const std::string& name, const proto::RankingInfo& ranking) {
  SetWritten(txt_MyName, name);
  SetText(txt_MyRank, ranking.ranking_rank.empty() ? "-" : Words("arena", 1, ranking.ranking_rank[0]));
  SetText(txt_MyScore, ZunUIUtility::Grouped(ranking.score_point));
  ShowRewards(ranking);
}

void GuildBattleRanking::ShowRewards(const proto::RankingInfo& ranking) {
  const int32_t rank = ranking.ranking_rank.empty() ? 0 : ranking.ranking_rank[0];
  // Both ends of a range count, and the first range that fits wins: with 1 to 3 and 4 to 10, rank
  // 4 takes the second.
  const auto place = std::ranges::find_if(ranking.ranking_rewards, [rank](const proto::RankingRewardInfo& reward) {
    return rank >= reward.min_rank && rank <= reward.max_rank;
  });
  const bool hasRewards = rank > 0 && place != ranking.ranking_rewards.end();
  Show(go_Rewards, hasRewards);
  // Goes over all the icons, so that those left from a longer list of rewards are hidden. Rewards
  // beyond the last icon aren't shown.
  for (size_t i = 0; i < cmp_Rewards.size(); i++) {
    const bool isThere = hasRewards && i < place->rewards.size();
    Show(cmp_Rewards[i], isThere);
    if (isThere && cmp_Rewards[i]) cmp_Rewards[i]->SetRewardIcon(place->rewards[i]);
  }
}

engine::Task<> GuildTournamentRankingSimple::OnInitialize(PageEvent&) {
  const std::vector<proto::RankingUserInfo>& guilds = GuildBattles().rankingUserList;
  // The capture copies the whole list, so the rows don't depend on rankingUserList later.
  FillList<GuildBattleRankingListItem>(lst_Ranking, int(guilds.size()), this, [guilds](auto& row, int index) {
    if (size_t(index) < guilds.size()) row.Setup(guilds[size_t(index)]);
  });
  const auto own = GuildManager::guild();
  // Guilds are matched by id, not by name. A player without a guild matches none and gets "-" and
  // a score of 0.
  const auto place = std::ranges::find_if(guilds, [&own](const proto::RankingUserInfo& user) {
    const auto& guild = user.detail.ranking_guild;
    return own && !guild.empty() && guild[0].guildid == own->cache_guildid;
  });
  const bool hasPlace = place != guilds.end();
  SetWritten(txt_GuildName, own ? own->cache_guild_name : "");
  SetText(txt_MyRank, hasPlace ? Words("arena", 1, place->ranking_rank) : "-");
  SetText(txt_MyScore, ZunUIUtility::Grouped(hasPlace ? place->score_point : 0));
  return {};
}

// A guild, or one of the own members.
void GuildBattleRankingListItem::Setup(const proto::RankingUserInfo& user) {
  ShowPlace(user.ranking_rank, user.score_point);
  SetWritten(txt_UserName, WithoutBreaks(user.name));
  // The list that is filled tells the kind of entry: a guild shows its leader's face, a member the
  // first battle card. With neither, face and lower text stay as they were.
  if (!user.detail.ranking_guild.empty()) {
    const cache::RankingGuildCache& guild = user.detail.ranking_guild[0];
    ShowPlayerFace(img_CharacterIcon, guild.leader_profile_cardid);
    SetText(txt_GuildName, Words("guild_battle", 16, guild.rank, guild.member_num));
  } else if (!user.detail.ranking_guild_member.empty()) {
    const cache::RankingGuildMemberCache& member = user.detail.ranking_guild_member[0];
    ShowPlayerFace(img_CharacterIcon, member.battle_cardids.empty() ? 0 : member.battle_cardids[0]);
    SetText(txt_GuildName, Words("guild_battle", 17, member.user_rank));
  }
}

// With the boss of that day.
void GuildBattleRankingListItem::SetupDay(int32_t day, const proto::EventGuildBattleDailyGuildGroupRankingInfo& info) {
  ShowPlace(info.rank, info.score_point);
  SetText(txt_UserName, Words("guild_battle", 1, day));
  const auto* days = GuildBattles().bossSchedules();
  // Days count from 1 and entries from 0: day 3 needs at least 3 schedules and reads entry 2.
  // Without a boss the card id is 0.
  const bool isKnown = days && size_t(day) <= days->size() && !(*days)[size_t(day) - 1].boss_cardids.empty();
  const int32_t boss = isKnown ? (*days)[size_t(day) - 1].boss_cardids[0] : 0;
  ShowPlayerFace(img_CharacterIcon, boss);
  const auto card = BattleCardContainer::Find(boss);
  // An unknown card blanks the line, so that no name from an earlier use of the row remains.
  SetText(txt_GuildName, card ? BattleCardContainerEx::shortName(*card) : "");
}

void GuildBattleRankingListItem::ShowPlace(int32_t rank, int64_t score) {
  // With three label pictures, ranks 1 to 3 show a picture and no text, rank 4 shows "4" and rank
  // 0 shows "-".
  const bool hasLabel = rank > 0 && size_t(rank) <= rankingLabels.size();
  Show(img_Rank, hasLabel);
  if (hasLabel) SetSprite(img_Rank, rankingLabels[size_t(rank) - 1]);
  SetText(txt_Rank, hasLabel ? "" : rank > 0 ? std::to_string(rank) : "-");
  SetText(txt_Score, ZunUIUtility::Grouped(score));
}
