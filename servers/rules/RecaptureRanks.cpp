/*
 * Ranks the guilds by what they scored on their recapture maps and pays players for the days and
 * turns that are over. GuildScores replays the maps of the guilds once for a turn, and then sums
 * their scores for the whole turn or for a day. The home screen pays the days since the last
 * visit, and the guild's hall tells of the last ended turn; PayEndedTurns settles the rest. What
 * was told is checked with IsNews, so the order in which turns are told matters. Late place
 * rewards are held back by the visit time in the player's progress instead.
 */
#include "RecaptureRanks.h"

#include <algorithm>
#include <optional>

#include "servers/rules/Days.h"
#include "servers/rules/Events.h"
#include "servers/rules/Goods.h"
#include "servers/rules/Guilds.h"
#include "servers/rules/HomeNews.h"
#include "servers/rules/InstantGuilds.h"
#include "servers/rules/Missions.h"
#include "servers/rules/Rankings.h"

namespace servers {
namespace {

constexpr RankingType totalScore = RankingType::EventRecaptureBattleRankingGuildTotalScore;
constexpr RankingType dailyScore = RankingType::EventRecaptureBattleRankingGuildGroupDailyScore;

// The last turn whose battles are over.
cache::ScheduleSimple LastPlayed(const SocialTurn& turn, const proto::EventTopCacheInfo& event) {
  // Before the current turn is over, the last ended one is that of the game day before it began.
  if (turn.Now() >= event.main_schedule.end_time) return event.main_schedule;
  return PlayedOn(turn, event, GameDay(turn, event.main_schedule.start_time) - 1);
}

// Whose place the player gets: when the turn is over, that of the guild for which they fought last, whichever they are
// in by now.
int64_t OwnerIn(const SocialTurn& turn, const cache::ScheduleSimple& played) {
  const auto& all = turn.player->recaptures;
  const auto own = std::ranges::find(all, played.start_time, &RecaptureProgress::start_time);
  // A negative id is the map of a player alone and doesn't count as having fought for a guild.
  const bool hasFought = own != all.end() && !own->fights.empty() && own->fights.back().guildid > 0;
  const bool isOver = played.end_time <= turn.Now();
  return isOver && hasFought ? own->fights.back().guildid : MapOwner(turn, GameDay(turn, played.start_time));
}

// Once, for who took part in that turn.
bool HearsOfEnd(SocialTurn& turn, const cache::ScheduleSimple& played) {
  // Taking part is checked first, so IsNews isn't even asked for who has no progress in that turn.
  return std::ranges::count(turn.player->recaptures, played.start_time, &RecaptureProgress::start_time) > 0 &&
         IsNews(turn, "recapture result", GameDay(turn, played.end_time));
}

// The hall of the player's guild tells of the last one, unless they fought for another.
void PayEndedTurns(SocialTurn& turn, const proto::EventTopCacheInfo& event) {
  const Guild* guild = GuildOf(turn, turn.player->userid);
  const int64_t last = LastPlayed(turn, event).start_time;
  // Runs over a copy, so that paying can't disturb the loop if it changes the player's list.
  for (const RecaptureProgress& own : std::vector(turn.player->recaptures)) {
    const cache::ScheduleSimple ended = PlayedOn(turn, event, GameDay(turn, own.start_time));
    const bool isToldInHall = ended.start_time == last && guild && OwnerIn(turn, ended) == guild->info.guildid;
    // Must come before HearsOfEnd, or a turn that the hall is to tell of would already be used up
    // as news here.
    if (ended.end_time > turn.Now() || isToldInHall) continue;
    if (HearsOfEnd(turn, ended)) PayPlace(turn, GuildScores(turn, ended).Total());
  }
}

bool HasFoughtOn(const SocialTurn& turn, int32_t gameDay) {
  return std::ranges::any_of(turn.player->recaptures, [&](const RecaptureProgress& own) {
    return std::ranges::any_of(own.fights,
                               [&](const RecaptureFight& fight) { return GameDay(turn, fight.time) == gameDay; });
  });
}

// Counts the thresholds that have been reached, an exact hit included: with 0, 300 and 600, a
// gauge of 450 gives rank 2.
int32_t TradeRank(const GuildMap& map) {
  const int32_t gauge = map.TotalGauge();
  return int32_t(std::ranges::count_if(map.rank_gauges, [gauge](int32_t needed) { return needed <= gauge; }));
}

} // namespace

// Replays a map for each guild, up to now or the end of the turn, so it is worth keeping for
// several questions. It holds pointers to the guilds, which must stay where they are as long as it
// lives.
GuildScores::GuildScores(const SocialTurn& turn, const cache::ScheduleSimple& played)
    : turn_(turn), played_(played), own_(OwnerIn(turn, played)) {
  const int64_t until = std::min<int64_t>(turn.Now(), played.end_time);
  const auto add = [&](const Guild& guild) {
    maps_.emplace_back(&guild, MapOf(turn, guild.info.guildid, played.start_time, until));
  };
  for (const Guild& guild : AllGuilds(turn)) add(guild);
  // The own guild may be an instant one, which is added separately. For a player alone nothing is
  // added, so no row is their own and they get no place.
  if (const Guild* instant = FindInstantGuild(turn, own_, GameDay(turn, played.start_time))) add(*instant);
}

proto::RankingInfo GuildScores::Total() const {
  return Rank(totalScore, played_.start_time, played_.end_time);
}

proto::RankingInfo GuildScores::OfDay(int32_t gameDay) const {
  // From the start of the day up to the start of the next, which itself belongs to the next.
  return Rank(dailyScore, StartOfDay(turn_, gameDay), StartOfDay(turn_, gameDay + 1));
}

proto::RankingInfo GuildScores::Rank(RankingType type, int64_t from, int64_t to) const {
  std::vector<proto::RankingUserInfo> others;
  std::optional<proto::RankingUserInfo> own;
  for (const auto& [guild, map] : maps_) {
    proto::RankingUserInfo row = RankingRow(turn_, *guild, map.ScoreSince(from, to));
    if (guild->info.guildid == own_) {
      own = std::move(row);
    } else {
      others.push_back(std::move(row));
    }
  }
  // A guild without score in that time gets no place, and its row is left out of the list
  // altogether.
  return RankingOf(turn_, type, std::move(others), own && own->score_point > 0 ? &*own : nullptr);
}

// Whoever is seen for the first time has no day behind them.
void TellDayOnMap(SocialTurn& turn, proto::GetHomeReceiveData& home) {
  constexpr int32_t mostDays = 7; // for who lets the others fight
  const std::string what = "recapture places";
  // The former day has to be read before IsNews is asked about today, since the loop below starts
  // from it.
  const int32_t today = turn.player->day, former = LastTold(turn, what);
  const auto event = RecaptureEvent(turn);
  if (!event || !IsNews(turn, what, today) || former == 0) return;
  cache::ScheduleSimple played;
  std::optional<GuildScores> scores; // of that turn
  // Today isn't over and is left out: from 10 to 13, the days 10, 11 and 12 are paid.
  for (int32_t day = former; day < today; day++) {
    // With 30 as today, the days from 23 on are paid in any case, and older ones only if the
    // player fought on them.
    if (day < today - mostDays && !HasFoughtOn(turn, day)) continue;
    const cache::ScheduleSimple ofDay = PlayedOn(turn, *event, day);
    // The maps are replayed again only when a day belongs to another turn than the one before it.
    if (!scores || ofDay.start_time != played.start_time) scores.emplace(turn, played = ofDay);
    auto result = PayPlace(turn, scores->OfDay(day));
    // Older days are paid all the same, but just yesterday's result is shown at home.
    if (!result || day != today - 1) continue;
    // Counted from 1: for a turn that began on day 100, day 102 is the third.
    result->day = {day - GameDay(turn, played.start_time) + 1};
    home.ranking_results.push_back(*std::move(result));
  }
  PayEndedTurns(turn, *event);
}

void SendLateRewards(SocialTurn& turn) {
  const auto event = RecaptureEvent(turn);
  if (!event) return;
  for (RecaptureProgress& own : turn.player->recaptures) {
    if (own.start_time == event->main_schedule.start_time) continue;
    const cache::ScheduleSimple ended = PlayedOn(turn, *event, GameDay(turn, own.start_time));
    // A visit at or after the end means that nothing is left to hand out.
    if (own.visit_time >= ended.end_time) continue;
    // Replayed up to the end of the turn, for the guild that the player last fought for.
    const GuildMap map = MapOf(turn, OwnerIn(turn, ended), ended.start_time, ended.end_time);
    for (const proto::RecaptureBattleCompleteRewardInfo& place : TakeRewards(turn, map, own)) {
      for (const cache::RewardSimple& reward : place.rewards) SendPresent(turn, reward, PresentBoxReason::Recapture);
      // Only newly taken places are counted, not repeated victories, though both bring presents.
      if (place.damage_log_type != RecaptureBattleDamageLogType::Complete) continue;
      Count(turn, CompleteCountType::RecaptureBattleGuildLocationCompleteTotal, event->event_topid);
    }
    // Without this, the repeated victories would be sent again at the next call.
    own.visit_time = ended.end_time;
  }
}

// Stores gauge and rank of the last ended turn in the guild. TellEndedMap shows these stored
// values, so this has to run before it.
void ReckonMachine(const SocialTurn& turn, Guild& guild) {
  const auto event = RecaptureEvent(turn);
  if (!event) return;
  const cache::ScheduleSimple played = LastPlayed(turn, *event);
  // A guild founded after that turn has no part in it and keeps the values it has.
  if (guild.founded >= played.end_time) return;
  const GuildMap map = MapOf(turn, guild.info.guildid, played.start_time, played.end_time);
  guild.trade_gauge = map.TotalGauge();
  guild.trade_rank = TradeRank(map);
}

std::vector<proto::GuildRecaptureBattleResult> TellEndedMap(SocialTurn& turn, const Guild& guild) {
  const auto event = RecaptureEvent(turn);
  if (!event) return {};
  PayEndedTurns(turn, *event); // the older ones first: only the last that was told is remembered
  const cache::ScheduleSimple played = LastPlayed(turn, *event);
  // The owner is checked first, so that the hall of another guild doesn't use up the news.
  if (OwnerIn(turn, played) != guild.info.guildid || !HearsOfEnd(turn, played)) return {};
  proto::GuildRecaptureBattleResult result{.trade_rank = guild.trade_rank,
                                           .total_gauge = guild.trade_gauge,
                                           .imageid = event->imageid,
                                           .ranking_result_info = {}};
  // Who has no place still hears of the map, just without a ranking result.
  if (auto place = PayPlace(turn, GuildScores(turn, played).Total())) result.ranking_result_info = {*std::move(place)};
  return {result};
}

} // namespace servers
