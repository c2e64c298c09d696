// The event in which guilds fight floods: its top page, what its battles have brought, and its rankings. Coops.cpp
// begins the battles.
#include "servers/rules/Floods.h"

#include <algorithm>

#include "data/tables/CoopId.h"
#include "records/SvErr.h"
#include "records/methods/FloodCoop.h"
#include "servers/rules/Coops.h"
#include "servers/rules/Events.h"
#include "servers/rules/FloodRankings.h"
#include "servers/rules/Goods.h"
#include "servers/rules/Guilds.h"
#include "servers/rules/HomeNews.h"
#include "servers/rules/Rankings.h"

namespace servers {
namespace {

// Answers for the flood event: its top page, the receipt of finished battles, five rankings, and
// two pieces of home news that hand out what is still owed. The methods that get an event id
// resolve it through FloodOrRefuse, and season numbers through SeasonOrRefuse; ReceiveRewards and
// the news about places take LastFlood instead and do without when there is none. Where a ranking
// takes a pointer to a season, null means the whole event. FloodProgress remembers which seasons
// have been paid, so that coming home again pays nothing twice.
Flood FloodOrRefuse(const SocialTurn& turn, int32_t event_topid) {
  auto flood = FindFlood(turn, event_topid);
  if (!flood) Refuse(SvErr::EventScheduleEndWarn);
  return *std::move(flood);
}

// The result points into flood.seasons, so the caller has to keep the flood alive while using it.
// A number that is not in the list is answered as a season that has not begun.
const Flood::Season& SeasonOrRefuse(const Flood& flood, int32_t number) {
  const auto season = std::ranges::find(flood.seasons, number, &Flood::Season::number);
  if (season == flood.seasons.end()) Refuse(SvErr::Generic, "そのシーズンは、まだ始まっていません。");
  return *season;
}

// Where the player stands, and which places get something.
proto::EventFloodCoopRankingRankInfo SummaryOf(const proto::RankingInfo& ranking) {
  proto::RankingRankPerRange range{ranking.ranking_type, {}};
  // Rewards whose max_rank is 1, 10 and 100 give the borders 1, 10 and 100, in the order of the
  // rewards.
  for (const proto::RankingRewardInfo& one : ranking.ranking_per_rewards) range.rank_pers.push_back(one.max_rank);
  return {{{ranking.ranking_type, ranking.score_point, ranking.ranking_rank, ranking.ranking_rank_per}}, {range}};
}

// Adds up the damage of the scores of one season that isMeant accepts, and gives 0 if there are
// none. OwnScore picks them by player, SeasonInfoOf also by guild.
int64_t ScoreOf(const SocialTurn& turn, const Flood& flood, const Flood::Season& season, auto isMeant) {
  int64_t sum = 0;
  for (const FloodScore& score : ScoresIn(turn, flood, season)) sum += isMeant(score) ? score.damage : 0;
  return sum;
}

int64_t OwnScore(const SocialTurn& turn, const Flood& flood, const Flood::Season& season) {
  return ScoreOf(turn, flood, season, [&](const FloodScore& score) { return score.userid == turn.player->userid; });
}

proto::EventFloodCoopSeasonInfo SeasonInfoOf(const SocialTurn& turn, const Flood& flood) {
  const Flood::Season& now = flood.Now();
  proto::EventFloodCoopSeasonInfo info{now.number, OwnScore(turn, flood, now)};
  if (const Guild* guild = GuildOf(turn, turn.player->userid)) {
    const int64_t guildid = guild->info.guildid;
    // Goes by the guildid that each score carries, not by the members the guild has now. A player
    // without a guild leaves this field at its default.
    info.guild_high_score = ScoreOf(turn, flood, now, [=](const FloodScore& one) { return one.guildid == guildid; });
  }
  return info;
}

proto::GetEventFloodCoopTopReceiveData GetFloodTop(SocialTurn& turn,
                                                   const proto::GetEventFloodCoopTopSendData& request) {
  const Flood flood = FloodOrRefuse(turn, request.event_topid);
  // Tickets are given before the reply is put together, so that what it reads of the player
  // already includes them.
  GiveTicketsOfDay(turn, RewardType::MoneyFloodCoopTicket, flood.event_topid);
  proto::GetEventFloodCoopTopReceiveData top{.event_info = FloodInfoOf(turn, flood),
                                             .coops = FloodCoops(turn, flood),
                                             .histories = WaitingCoopGames(turn, BattleType::EventFloodCoop),
                                             .exists_coop_rescue = {},
                                             .season_infos = {SeasonInfoOf(turn, flood)},
                                             .ranking_infos = {SummaryOf(RankPlayers(turn, flood, flood.Now()))},
                                             .guild_ranking_infos = {},
                                             .guild_total_ranking_infos = {}};
  // FloodCoops has to fill is_lock for each coop, as at(0) throws on an empty list.
  const auto isOpen = [](const proto::CoopInfo& coop) { return coop.is_lock.at(0) == 0; };
  if (std::ranges::any_of(top.coops, isOpen)) top.exists_coop_rescue = {1}; // there is always somebody to help
  // Guilds are ranked for every player, with or without a guild of their own; the ranking of
  // members further down needs one and stays empty otherwise.
  top.guild_total_ranking_infos = {SummaryOf(RankGuilds(turn, flood, &flood.Now()))};
  if (const Guild* guild = GuildOf(turn, turn.player->userid)) {
    top.guild_ranking_infos = {SummaryOf(RankMembers(turn, flood, &flood.Now(), guild->info.guildid))};
  }
  return top;
}

proto::ReceiveEventFloodCoopRewardListReceiveData ReceiveRewards(
    SocialTurn& turn, const proto::ReceiveEventFloodCoopRewardListSendData& request) {
  proto::ReceiveEventFloodCoopRewardListReceiveData reply;
  // Games are named by their history_time. One for which ReceiveCoopGame gives nothing is left out
  // of the reply, and the others are still received.
  for (const int32_t time : request.history_times) {
    if (auto received = ReceiveCoopGame(turn, BattleType::EventFloodCoop, time)) {
      reply.receive_histories.push_back(std::move(*received));
    }
  }
  // Looked up only after the games have been received, so rewards arrive even without a flood to
  // report on. The season info and coops are likewise read after the receipt.
  const auto flood = LastFlood(turn);
  if (!flood) return reply;
  reply.season_info = SeasonInfoOf(turn, *flood);
  reply.event_infos = {FloodInfoOf(turn, *flood)};
  reply.coops = FloodCoops(turn, *flood);
  return reply;
}

// Rankings

proto::GetEventFloodCoopSeasonRankingReceiveData RankSeason(
    SocialTurn& turn, const proto::GetEventFloodCoopSeasonRankingSendData& request) {
  const Flood flood = FloodOrRefuse(turn, request.event_topid);
  return {{RankPlayers(turn, flood, SeasonOrRefuse(flood, request.season))}};
}

proto::GetEventFloodCoopGuildSeasonRankingReceiveData RankGuildSeason(
    SocialTurn& turn, const proto::GetEventFloodCoopGuildSeasonRankingSendData& request) {
  const Flood flood = FloodOrRefuse(turn, request.event_topid);
  const Flood::Season& season = SeasonOrRefuse(flood, request.season);
  // The player's own score goes beside the ranking of all guilds, so it is damage of one person
  // and not of a guild.
  return {OwnScore(turn, flood, season), {RankGuilds(turn, flood, &season)}};
}

proto::GetEventFloodCoopGuildSeasonTotalRankingReceiveData RankGuildTotal(
    SocialTurn& turn, const proto::GetEventFloodCoopGuildSeasonTotalRankingSendData& request) {
  const Flood flood = FloodOrRefuse(turn, request.event_topid);
  // Null instead of a season ranks the guilds over the whole event, and FloodScoreOf gives the
  // player's score to match.
  return {FloodScoreOf(turn, flood, turn.player->userid), {RankGuilds(turn, flood, nullptr)}};
}

proto::GetEventFloodCoopGuildMemberSeasonRankingReceiveData RankMemberSeason(
    SocialTurn& turn, const proto::GetEventFloodCoopGuildMemberSeasonRankingSendData& request) {
  const Flood flood = FloodOrRefuse(turn, request.event_topid);
  // The guild is the one in the request, which need not be the player's own.
  return {{RankMembers(turn, flood, &SeasonOrRefuse(flood, request.season), request.guildid)}};
}

proto::GetEventFloodCoopGuildMemberSeasonTotalRankingReceiveData RankMemberTotal(
    SocialTurn& turn, const proto::GetEventFloodCoopGuildMemberSeasonTotalRankingSendData& request) {
  const Flood flood = FloodOrRefuse(turn, request.event_topid);
  return {{RankMembers(turn, flood, nullptr, request.guildid)}};
}

// The places of a season give something when it is over, those of guilds also when the event is.
const HomeNews<proto::GetHomeReceiveData> floodNews([](SocialTurn& turn, proto::GetHomeReceiveData&) {
  const auto flood = LastFlood(turn);
  if (!flood) return;
  FloodProgress& progress = ProgressIn(turn, *flood);
  std::vector<int32_t>& rewarded = progress.rewarded;
  // Asking also marks: the first call at or after the end notes the season and returns true, later
  // ones return false. With an end of 1000, a call at 999 notes nothing and one at 1000 does. Call
  // it only where the payment is decided right after.
  const auto isNew = [&](int32_t season, int64_t end) {
    if (turn.Now() < end || std::ranges::count(rewarded, season) > 0) return false;
    rewarded.push_back(season);
    return true;
  };
  const auto payGuild = [&](const Flood::Season* season, int64_t foughtFor) {
    if (foughtFor != 0) PayPlace(turn, RankGuilds(turn, *flood, season, foughtFor)); // else they fought alone
  };
  for (const Flood::Season& season : flood->seasons) {
    // isNew stands first so that a season is marked even if the player scored nothing in it; it is
    // then passed over on later visits without adding up its scores.
    if (!isNew(season.number, season.end) || OwnScore(turn, *flood, season) == 0) continue;
    PayPlace(turn, RankPlayers(turn, *flood, season));
    // The guild paid for is the one noted with the player's best of that season, not the one the
    // player belongs to today.
    const auto best = std::ranges::find(progress.bests, season.number, &FloodBest::season);
    payGuild(&season, best->guildid);
  }
  // Shares the rewarded list with the season numbers, so no season may have the number 0.
  constexpr int32_t allSeasons = 0;
  if (!isNew(allSeasons, flood->end) || FloodScoreOf(turn, *flood, turn.player->userid) == 0) return;
  int64_t lastGuild = 0;
  // The last guild in the list that is not 0 wins: guildids 7, 0, 9, 0 give 9. If all are 0,
  // payGuild pays nothing.
  for (const FloodBest& best : progress.bests) lastGuild = best.guildid != 0 ? best.guildid : lastGuild;
  payGuild(nullptr, lastGuild);
});

// What the last battles have brought is told on the event's page, and comes by itself once that is closed.
const HomeNews<proto::GetHomeReceiveData> lateRewards([](SocialTurn& turn, proto::GetHomeReceiveData& home) {
  // Leaving here receives nothing, so the games go on waiting for a later visit.
  if (!home.info.empty()) return; // one thing at a time
  bool hasBrought = false;
  for (const proto::CoopHistoryInfo& game : WaitingCoopGames(turn, BattleType::EventFloodCoop)) {
    // While the event can still be found, its own page tells of the game, so it is left waiting
    // for ReceiveRewards.
    if (FindFlood(turn, CoopId::Parse(game.coopid).large)) continue;
    const auto received = ReceiveCoopGame(turn, BattleType::EventFloodCoop, game.history_time);
    // Games that brought nothing are received too, but silently. However many did bring something,
    // a single message tells of them.
    hasBrought |= !received->reward.battle_rewards.empty() || !received->reward.event_rewards.empty();
  }
  if (hasBrought) home.info.push_back({"水門の大波", "受け取っていなかったごほうびが、\n持ちものに入りました。"});
});

const SocialMethods floodMethods{answers<GetFloodTop>,     answers<ReceiveRewards>, answers<RankSeason>,
                                 answers<RankGuildSeason>, answers<RankGuildTotal>, answers<RankMemberSeason>,
                                 answers<RankMemberTotal>};

} // namespace
} // namespace servers
