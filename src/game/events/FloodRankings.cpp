// The rankings of floods.
#include <algorithm>
#include <string_view>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/TextTables.h"
#include "game/events/EventFloodCoopManager.h"
#include "game/events/EventTopCacheInfoEx.h"
#include "game/guild/GuildManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/FloodCoop.h"
#include "records/player/Battles.h"
#include "records/player/Events.h"

namespace {

using Ranking = EventFloodCoopManager::Ranking;

template <class Reply>
Ranking RankingIn(const std::shared_ptr<Reply>& reply) {
  // The pointer shares ownership of the whole reply while pointing at its first ranking. Nothing
  // is copied, and the reply lives as long as someone holds the ranking.
  return reply->ranking_rank_infos.empty() ? nullptr : Ranking(reply, &reply->ranking_rank_infos[0]);
}

std::vector<int32_t> Rising(std::vector<int32_t> places) {
  // unique only drops equal neighbours, so sorting has to come first: 50, 10, 10 becomes 10, 50.
  // FindBracket relies on this order.
  std::ranges::sort(places);
  const auto [first, last] = std::ranges::unique(places);
  places.erase(first, last);
  return places;
}

std::vector<int32_t> LastPlaces(const Ranking& ranking) {
  std::vector<int32_t> places;
  if (!ranking) return places;
  for (const proto::RankingRewardInfo& reward : ranking->ranking_per_rewards) places.push_back(reward.max_rank);
  return places;
}

int32_t First(const std::vector<int32_t>& place) {
  // -1 is also what Rankings starts with, so a missing place looks the same whether or not the
  // server has answered.
  return place.empty() ? -1 : place[0];
}

} // namespace

const EventFloodCoopManager::Rankings& EventFloodCoopManager::GetRankings(
    EventFloodCoopRankingType ranking_type) const {
  // The type is the index, so a further type needs a larger rankings_ array.
  return rankings_[int32_t(ranking_type)];
}

void EventFloodCoopManager::ClearRankingData() {
  // The reward places in rankingPerTable stay as well, so texts for a season can still be formed
  // while its ranking is asked for again.
  for (Rankings& rankings : rankings_) {
    rankings.rankingDataTable.clear();
    rankings.rankingTotalData.reset();
  }
}

// What another event has left behind.
void EventFloodCoopManager::ClearRankings() {
  for (Rankings& rankings : rankings_) rankings = {};
  userSeasonHighScores.clear();
  userTotalHighScore = -1;
}

// The event's top data tells where the player and their guild stand, and which places get something.
void EventFloodCoopManager::TakeOverRankings() {
  // topData must be set before this is called.
  if (topData->ranking_infos.empty() || topData->season_infos.empty()) return;
  using enum EventFloodCoopRankingType;
  const auto takeOver = [this](const std::vector<proto::EventFloodCoopRankingRankInfo>& infos,
                               EventFloodCoopRankingType type) {
    if (infos.empty()) return;
    Rankings& rankings = rankings_[int32_t(type)];
    // An empty list keeps the values already held instead of resetting them.
    if (!infos[0].ranking.empty()) {
      rankings.currentSeasonRank = First(infos[0].ranking[0].rank);
      rankings.currentSeasonRankPer = First(infos[0].ranking[0].rank_per);
    }
    if (!infos[0].ranking_range.empty()) {
      rankings.rankingPerTable[GetCurrentSeason()] = Rising(infos[0].ranking_range[0].rank_pers);
    }
  };
  takeOver(topData->ranking_infos, Default);
  // The field names mislead here: the one with "total" fills Guild, and the plain guild one fills
  // GuildMember.
  takeOver(topData->guild_total_ranking_infos, Guild);
  takeOver(topData->guild_ranking_infos, GuildMember);
}

void EventFloodCoopManager::SendGetRanking(EventFloodCoopRankingType ranking_type, int32_t season, bool isCheckTotal,
                                           const Done& cb_success, const Refused& cb_warning) {
  // The raised number is also the key under which the reply is filed, while GetRankingInfo looks
  // up the season just as it is given.
  season = std::max(season, 1);
  Rankings& rankings = rankings_[int32_t(ranking_type)];
  if (isCheckTotal) {
    // A null ranking inside the optional means "asked for", unlike an empty optional. It is set
    // before sending, so GetRankingInfo already answers true while the request runs.
    rankings.rankingTotalData = Ranking();
  } else {
    rankings.rankingDataTable[season] = nullptr;
  }
  // The reference stays valid because it names an element of the member array, and clearing
  // assigns to that element in place.
  const auto receive = [=, this, &rankings](const auto& reply) {
    const Ranking ranking = RankingIn(reply);
    if (isCheckTotal) {
      rankings.rankingTotalData = ranking;
    } else {
      TakeOver(ranking, season, rankings);
    }
    // Replies of different types pass through here; only those that have the field update the high
    // scores.
    if constexpr (requires { reply->user_high_score; }) {
      (isCheckTotal ? userTotalHighScore : userSeasonHighScores[season]) = reply->user_high_score;
    }
    cb_success();
  };
  const auto warn = [=, &rankings](int64_t code, const std::string& text) {
    // Takes the placeholder out before the caller hears of the refusal, so the ranking can be
    // asked for again. The cast is there because erase returns a count and reset nothing.
    isCheckTotal ? rankings.rankingTotalData.reset() : void(rankings.rankingDataTable.erase(season));
    cb_warning(code, text);
  };
  const auto send = [&](const auto& request) { SocialsvProtoGen::Send(request, {this, receive}, {this, warn}); };

  const int32_t event = eventTopId();
  const auto membership = GuildManager::guild();
  const int64_t guild = membership ? membership->cache_guildid : 0;
  switch (ranking_type) {
    case EventFloodCoopRankingType::Default:
      // For players the season's ranking is requested whatever isCheckTotal says. FindBracket
      // likewise uses the season's places for this type.
      return send(proto::GetEventFloodCoopSeasonRankingSendData{event, season});
    case EventFloodCoopRankingType::Guild:
      return isCheckTotal ? send(proto::GetEventFloodCoopGuildSeasonTotalRankingSendData{event})
                          : send(proto::GetEventFloodCoopGuildSeasonRankingSendData{event, season});
    case EventFloodCoopRankingType::GuildMember:
      return isCheckTotal ? send(proto::GetEventFloodCoopGuildMemberSeasonTotalRankingSendData{guild, event})
                          : send(proto::GetEventFloodCoopGuildMemberSeasonRankingSendData{guild, event, season});
  }
}

void EventFloodCoopManager::TakeOver(const Ranking& ranking, int32_t season, Rankings& rankings) const {
  // A null ranking is stored too, as the answer that there is none, and it empties the season's
  // reward places.
  rankings.rankingDataTable[season] = ranking;
  rankings.rankingPerTable[season] = Rising(LastPlaces(ranking));
  // Looking at an earlier season must not overwrite the player's current place.
  if (!ranking || season != GetCurrentSeason()) return;
  rankings.currentSeasonRank = First(ranking->ranking_rank);
  rankings.currentSeasonRankPer = First(ranking->ranking_rank_per);
}

bool EventFloodCoopManager::GetRankingInfo(EventFloodCoopRankingType ranking_type, int32_t season, bool isCheckTotal,
                                           Ranking& ranking_info) const {
  ranking_info = nullptr;
  const Rankings& rankings = GetRankings(ranking_type);
  if (isCheckTotal) {
    ranking_info = rankings.rankingTotalData.value_or(nullptr);
    return rankings.rankingTotalData.has_value();
  }
  const auto found = rankings.rankingDataTable.find(season);
  // False means that it was never asked for, was refused or was cleared; ranking_info is already
  // null then.
  if (found == rankings.rankingDataTable.end()) return false;
  ranking_info = found->second;
  return true;
}

// Places in per cent

std::optional<EventFloodCoopManager::Bracket> EventFloodCoopManager::FindBracket(EventFloodCoopRankingType ranking_type,
                                                                                 int32_t season, int32_t rank_per,
                                                                                 bool isCheckTotal) const {
  // Covers -1, the mark for no place.
  if (rank_per < 1) return std::nullopt;
  const Rankings& rankings = GetRankings(ranking_type);
  std::vector<int32_t> places;
  if (isCheckTotal && ranking_type != EventFloodCoopRankingType::Default) {
    places = LastPlaces(rankings.rankingTotalData.value_or(nullptr));
  } else if (const auto found = rankings.rankingPerTable.find(season); found != rankings.rankingPerTable.end()) {
    places = found->second;
  }
  // The first reward place that isn't above the player's own closes the bracket. With places 1, 10
  // and 50, a rank of 7 gives before 1 and last 10; a rank of 60 finds nothing.
  const auto last = std::ranges::find_if(places, [=](int32_t place) { return place >= rank_per; });
  if (last == places.end()) return std::nullopt;
  return Bracket{last == places.begin() ? 0 : last[-1], *last};
}

std::string EventFloodCoopManager::GetDamageRankingRankPerText(EventFloodCoopRankingType ranking_type, int32_t season,
                                                               int32_t rank_per, bool isCheckTotal) const {
  constexpr std::string_view texts = "flood_coop_damage_ranking";
  const auto bracket = FindBracket(ranking_type, season, rank_per, isCheckTotal);
  if (!bracket) return Words(texts, 2);
  // A last bracket up to 100 is told by where it begins: with 10, 50 and 100, a rank of 70 uses
  // text 3 with 50, and a rank of 7 uses text 1 with 10. If 100 is the only place, before is 0 and
  // text 1 gets 100.
  const bool isBehindAll = bracket->last == 100 && bracket->before > 0;
  return isBehindAll ? Words(texts, 3, bracket->before) : Words(texts, 1, bracket->last);
}

bool EventFloodCoopManager::IsDamageRankingRankPerIn(EventFloodCoopRankingType ranking_type, int32_t season,
                                                     int32_t rank_per, bool isCheckTotal) const {
  return FindBracket(ranking_type, season, rank_per, isCheckTotal).has_value();
}

bool EventFloodCoopManager::IsSetGuildRankingEvent() {
  const EventTop event = GetHeldEventFloodCoopEventTopCache();
  if (!event) return false;
  constexpr size_t kinds = 3;
  constexpr int32_t kindsOfGuilds = 2;
  const auto ranksGuilds = [](const cache::EventCache& ranking) {
    using enum ZunEventType;
    return ranking.event_type == FloodCoopRankingInfinitySeasonGuildHighScore ||
           ranking.event_type == FloodCoopRankingInfinitySeasonGuildTotalHighScore;
  };
  const auto& rankings = event->flood_coop_rankings;
  // Both conditions must hold: three rankings in total, and at least two of them of the guild
  // types. The event is the held one, so the answer can stay true after its battles have ended.
  return rankings.size() >= kinds && std::ranges::count_if(rankings, ranksGuilds) >= kindsOfGuilds;
}
