/*
 * Gives guilds their titles and ranks them in event turns that are over. ResultOf is the centre:
 * it reckons the scores of all guilds for one past turn, keeps them in the shared world, and hands
 * the same result to the lists of past events, to the full ranking and to the titles for places.
 * ReceiveTitles compares the guild's own counts at each call, but goes through the events only
 * once a game day, from the day of its last look onwards. Titles are only added here, not taken
 * away.
 */
#include "GuildTitles.h"

#include "Guilds.h"
#include "data/tables/RowTables.h"
#include "servers/rules/Days.h"
#include "servers/rules/Events.h"
#include "servers/rules/Floods.h"
#include "servers/rules/GuildHunts.h"
#include "servers/rules/Rankings.h"
#include "servers/rules/Recapture.h"

namespace servers {
namespace {

// The first four are counted from the guild itself by CountFor. The others depend on an event and
// are handled by the ReceiveFor methods.
enum class TitleCause : int32_t {
  Rank,
  Members,
  Chats,
  Supports,
  Place,
  Part,
  FloodWins,
  Places,
  Gauge,
};
ENUM_NAMES(TitleCause, Rank, Members, Chats, Supports, Place, Part, FloodWins, Places, Gauge)

struct TitleRow {
  // The key is what a guild stores as its title id. The count is the least that earns the title,
  // except for Place, where it is the last place that still does.
  int32_t key = 0;
  TitleCause what{};
  int32_t event = 0;
  int32_t count = 0;
  DESCRIBE(TitleRow, key, what, event, count)
};
using GuildTitlesContainer = IntKeyContainerBase<TitleRow>;
const TableClass<GuildTitlesContainer> titles("guildtitles");

struct EventRanking {
  int32_t event_topid = 0;
  RankingType type{};
};
// Only events listed here have past turns and event titles; the numbers are matched with those in
// TitleRow::event.
constexpr EventRanking rankings[] = {
    {2, RankingType::EventFloodCoopRankingInfinitySeasonGuildTotalHighScore},
    {3, RankingType::EventGuildBattleRaidRankingGuildTotalScore},
    {6, RankingType::EventRecaptureBattleRankingGuildTotalScore},
};

// A turn of an event is told by both in one number.
constexpr int32_t daysOfAll = 100'000;

// The first days of the last turns that are over, the latest first.
std::vector<int32_t> PastTurns(const SocialTurn& turn, const EventRanking& event) {
  constexpr size_t most = 3;
  std::vector<int32_t> turns;
  // The turn of today is only the starting point and isn't pushed. Each step then asks for the
  // turn of the day before the one at hand began.
  int32_t day = FirstDayOfTurn(turn, "Event", event.event_topid, GameDay(turn, turn.Now()));
  while (day > 0 && turns.size() < most) {
    day = FirstDayOfTurn(turn, "Event", event.event_topid, day - 1);
    turns.push_back(day);
  }
  return turns;
}

// Of these the ones that ended after that day, and always the last one; the oldest first.
std::vector<int32_t> TurnsSince(const SocialTurn& turn, const EventRanking& event, int32_t gameDay) {
  std::vector<int32_t> turns = PastTurns(turn, event);
  // A turn that began before gameDay may have ended after it, so one more is taken than began
  // later. With first days 130, 120, 110 and gameDay 115, all three are kept; with 125 only 130
  // and 120 are.
  size_t count = 1;
  while (count < turns.size() && turns[count - 1] > gameDay) count++;
  turns.resize(std::min(turns.size(), count));
  std::ranges::reverse(turns);
  return turns;
}

// Without those who didn't take part.
std::vector<GuildScore> ScoresOf(const SocialTurn& turn, const proto::EventTopCacheInfo& then) {
  const cache::ScheduleSimple& played = then.main_schedule;
  const auto flood = FindFlood(turn, then.event_topid, played.start_time);
  const GuildHunts hunts(turn, then);
  // An event is scored in one of three ways: by its flood if one is found, else by hunts if it has
  // guild battles, else by what the map gained between start and end.
  const auto scoreOf = [&](const Guild& guild) {
    if (flood) return FloodScoreOf(turn, *flood, guild);
    if (!then.guild_battles.empty()) return hunts.Of(guild, played.end_time).Score();
    const GuildMap map = MapOf(turn, guild.info.guildid, played.start_time, played.end_time);
    return map.ScoreSince(played.start_time, played.end_time);
  };
  std::vector<GuildScore> scores;
  for (const Guild& guild : AllGuilds(turn)) {
    if (const int64_t score = scoreOf(guild); score > 0) scores.push_back({guild.info.guildid, score});
  }
  // Guilds with equal scores stay in the order of the world's list.
  std::ranges::stable_sort(scores, std::greater(), &GuildScore::score);
  return scores;
}

// Reckoned once, as soon as the turn is over: players begin anew with the next one, and may leave their guild.
EventResult ResultOf(const SocialTurn& turn, const EventRanking& event, int32_t firstDay) {
  // Callers get a copy, since erasing and adding below move the entries of this list.
  auto& known = turn.common.state.SharedWorld().event_results;
  const auto found = std::ranges::find_if(known, [&](const EventResult& result) {
    return result.event_topid == event.event_topid && result.first_day == firstDay;
  });
  if (found != known.end()) return *found;

  const auto then = FindEvent(turn, event.event_topid, firstDay);
  // Where the event isn't found, an empty ranking is kept, so it isn't looked for again while it
  // stays in the list.
  EventResult result{event.event_topid, firstDay, then ? ScoresOf(turn, *then) : std::vector<GuildScore>()};
  const std::vector<int32_t> turns = PastTurns(turn, event);
  // Drops results of this event that are no longer among its last turns, so the list stays short.
  std::erase_if(known, [&](const EventResult& former) {
    return former.event_topid == event.event_topid && std::ranges::count(turns, former.first_day) == 0;
  });
  return known.emplace_back(std::move(result));
}

// Equal scores share a place, and the next one is passed over: 900, 700, 700, 500 give 1, 2, 2, 4.
int32_t PlaceOf(const EventResult& result, int64_t score) {
  return int32_t(std::ranges::count_if(result.scores, [=](const GuildScore& one) { return one.score > score; })) + 1;
}

// 0 for who didn't take part.
int64_t ScoreIn(const EventResult& result, const Guild& guild) {
  const auto own = std::ranges::find(result.scores, guild.info.guildid, &GuildScore::guildid);
  return own != result.scores.end() ? own->score : 0;
}

// What the title counts of the guild itself.
int32_t CountFor(const Guild& guild, TitleCause what) {
  switch (what) {
    case TitleCause::Rank:
      return guild.info.rank;
    case TitleCause::Members:
      return int32_t(guild.members.size());
    case TitleCause::Chats:
      return guild.said;
    case TitleCause::Supports:
      return guild.supports;
    default:
      // Below any count that isn't negative, so ReceiveTitles passes over the rows of events.
      return -1; // of events
  }
}

bool Has(const Guild& guild, int32_t titleid) {
  return std::ranges::any_of(guild.titles, [titleid](const cache::GuildTitleCache& title) {
    return title.guild_title.guild_titleid == titleid;
  });
}

// A title held already is left as it is, its param included. New ones are numbered from 1 in the
// order of their arrival.
void Receive(Guild& guild, int32_t titleid, int32_t param) {
  if (!Has(guild, titleid)) guild.titles.push_back({{titleid, param}, int32_t(guild.titles.size()) + 1});
}

// The title tells of the best place that has earned it.
void ReceivePlace(Guild& guild, int32_t titleid, int32_t place) {
  // Receive doesn't touch a title that is there, so the better place is set below: 8 and later 3
  // gives 3, and a 5 after that changes nothing. The guild's info holds a copy of its own, which
  // has to follow.
  Receive(guild, titleid, place);
  const auto tell = [=](cache::GuildTitleSimple& title) {
    if (title.guild_titleid == titleid) title.guild_title_param = std::min(title.guild_title_param, place);
  };
  for (cache::GuildTitleCache& title : guild.titles) tell(title.guild_title);
  tell(guild.info.guild_title);
}

// Of a line of places only the best one.
void ReceiveForPlace(const SocialTurn& turn, Guild& guild, const EventRanking& event, int32_t firstDay) {
  const EventResult result = ResultOf(turn, event, firstDay);
  const int64_t score = ScoreIn(result, guild);
  if (score == 0) return;
  const int32_t place = PlaceOf(result, score);
  const TitleRow* best = nullptr;
  for (const TitleRow& row : turn.Table<GuildTitlesContainer>().items) {
    if (row.event != event.event_topid) continue;
    if (row.what == TitleCause::Part) Receive(guild, row.key, 0);
    // The smallest count that still holds the place wins: with rows for 1, 3 and 10, place 2 earns
    // the one for 3.
    if (row.what == TitleCause::Place && place <= row.count && (!best || row.count < best->count)) best = &row;
  }
  if (best) ReceivePlace(guild, best->key, place);
}

// How often the guild has pushed back the flood that came around that day.
void ReceiveForFlood(const SocialTurn& turn, Guild& guild, const EventRanking& event, int32_t gameDay) {
  const auto now = FindEvent(turn, event.event_topid);
  if (!now || now->flood_coops.empty()) return;
  const cache::ScheduleSimple played = PlayedOn(turn, *now, gameDay);
  // A guild founded after the start gets nothing for this flood.
  if (guild.founded > played.start_time) return;
  const Flood flood{
      .event_topid = event.event_topid, .start = played.start_time, .end = played.end_time, .seasons = {}};
  const int32_t victories = FloodVictoriesOf(turn, flood, guild);
  for (const TitleRow& row : turn.Table<GuildTitlesContainer>().items) {
    const bool isMeant = row.event == event.event_topid && row.what == TitleCause::FloodWins;
    // Each row that is reached counts, so 5 victories earn the titles for 1, 3 and 5 together.
    if (isMeant && victories >= row.count) Receive(guild, row.key, 0);
  }
}

// How much of the town the guild has taken back.
void ReceiveForMap(const SocialTurn& turn, Guild& guild, const EventRanking& event, int32_t firstDay) {
  const auto now = FindEvent(turn, event.event_topid);
  if (!now || now->recapture_battle.empty()) return;
  if (guild.founded > StartOfDay(turn, firstDay)) return;
  const cache::ScheduleSimple played = PlayedOn(turn, *now, firstDay);
  const GuildMap map = MapOf(turn, guild.info.guildid, played.start_time, played.end_time);
  const int32_t gauge = map.TotalGauge();
  // A place counts once, however often it was completed.
  const auto places = std::ranges::count_if(
      map.locations, [](const auto& location) { return location.location_base.complete_count > 0; });
  for (const TitleRow& row : turn.Table<GuildTitlesContainer>().items) {
    if (row.event != event.event_topid) continue;
    if (row.what == TitleCause::Places && places >= row.count) Receive(guild, row.key, 0);
    if (row.what == TitleCause::Gauge && gauge >= row.count) Receive(guild, row.key, 0);
  }
}

} // namespace

std::vector<proto::GuildPlayRankingInfo> PastEvents(const SocialTurn& turn, const Guild& guild) {
  std::vector<proto::GuildPlayRankingInfo> past;
  const auto events = Events(turn);
  for (const EventRanking& event : rankings) {
    const auto now = std::ranges::find(events, event.event_topid, &proto::EventTopCacheInfo::event_topid);
    if (now == events.end()) continue;
    for (const int32_t firstDay : PastTurns(turn, event)) {
      const EventResult result = ResultOf(turn, event, firstDay);
      const int64_t score = ScoreIn(result, guild);
      if (score == 0) continue;
      past.push_back({.ranking_type = event.type,
                      .id = event.event_topid * daysOfAll + firstDay,
                      .score_point = score,
                      .rank = PlaceOf(result, score),
                      .event_name = {now->name},
                      .imageid = {now->imageid},
                      .main_schedule = {PlayedOn(turn, *now, firstDay)}});
    }
  }
  // Sorted over all the events together; each record above was given exactly one schedule, so [0]
  // is there.
  std::ranges::stable_sort(past, std::greater(),
                           [](const proto::GuildPlayRankingInfo& info) { return info.main_schedule[0].start_time; });
  return past;
}

// Splits the id that PastEvents made: 320123 is event 3 with first day 20123. An id that names no
// listed turn gives an empty ranking, and is turned down before ResultOf could reckon and keep it.
std::vector<proto::RankingUserInfo> PastRanking(const SocialTurn& turn, int32_t id) {
  std::vector<proto::RankingUserInfo> users;
  const auto event = std::ranges::find(rankings, id / daysOfAll, &EventRanking::event_topid);
  const int32_t firstDay = id % daysOfAll;
  if (event == std::end(rankings) || std::ranges::count(PastTurns(turn, *event), firstDay) == 0) return users;
  const EventResult result = ResultOf(turn, *event, firstDay);
  for (const auto& [guildid, score] : result.scores) {
    const Guild* guild = FindGuild(turn, guildid); // null where it has ended
    users.push_back(guild ? RankingRow(turn, *guild, score)
                          : proto::RankingUserInfo{.score_point = score, .detail = {}});
    // Set here for both kinds of row, so that an ended guild still holds its place among the
    // others.
    users.back().ranking_rank = PlaceOf(result, score);
  }
  return users;
}

void ReceiveTitles(const SocialTurn& turn, Guild& guild) {
  for (const TitleRow& row : turn.Table<GuildTitlesContainer>().items) {
    if (CountFor(guild, row.what) >= row.count) Receive(guild, row.key, 0);
  }
  const int32_t today = GameDay(turn, turn.Now());
  // The day is noted before the events are gone through, so further calls today stop at the next
  // line. A guild without a former day starts from today.
  const int32_t former = std::exchange(guild.titles_day, today);
  if (former == today) return; // events end with a day
  const int32_t since = former > 0 ? former : today;
  for (const EventRanking& event : rankings) {
    ReceiveForFlood(turn, guild, event, since);
    for (const int32_t firstDay : TurnsSince(turn, event, since)) {
      // The flood around since was looked at just above, so only later turns are left. With since
      // 115 and turns 110, 120, 130, floods are looked at for 115, 120 and 130.
      if (firstDay > since) ReceiveForFlood(turn, guild, event, firstDay);
      ReceiveForPlace(turn, guild, event, firstDay);
      ReceiveForMap(turn, guild, event, firstDay);
    }
  }
}

} // namespace servers
