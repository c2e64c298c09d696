#include "GuildTitles.h"

#include "Guilds.h"
#include "data/tables/RowTables.h"
#include "servers/rules/Days.h"
#include "servers/rules/Events.h"
#include "servers/rules/Floods.h"
#include "servers/rules/Rankings.h"
#include "servers/rules/Recapture.h"

namespace servers {
namespace {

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
constexpr EventRanking rankings[] = {
    {2, RankingType::EventFloodCoopRankingInfinitySeasonGuildTotalHighScore},
    {3, RankingType::EventGuildBattleRaidRankingGuildTotalScore},
    {6, RankingType::EventRecaptureBattleRankingGuildTotalScore},
};

// A turn of an event is told by both in one number.
constexpr int32_t daysOfAll = 100'000;

// Those who took part, the best first: what they reached is left to chance, and stays.
std::vector<std::pair<int64_t, const Guild*>> Ranked(const SocialTurn& turn, const EventRanking& event,
                                                     int32_t firstDay) {
  std::vector<std::pair<int64_t, const Guild*>> ranked;
  constexpr int32_t everySkill = 1000;
  const int64_t best = SampleScore(turn, event.type, everySkill);
  for (const Guild& guild : AllGuilds(turn)) {
    if (guild.founded > StartOfDay(turn, firstDay)) continue;
    Chance chance(uint32_t(guild.info.guildid * 7919 + event.event_topid * 104729 + firstDay));
    ranked.emplace_back(int64_t(double(best) * chance.Between(.4, 1)), &guild);
  }
  std::ranges::stable_sort(ranked, std::greater(), [](const auto& one) { return one.first; });
  return ranked;
}

// The first days of the last turns that are over, the latest first.
std::vector<int32_t> PastTurns(const SocialTurn& turn, const EventRanking& event) {
  constexpr size_t most = 3;
  std::vector<int32_t> turns;
  int32_t day = FirstDayOfTurn(turn, "Event", event.event_topid, GameDay(turn, turn.Now()));
  while (day > 0 && turns.size() < most) {
    day = FirstDayOfTurn(turn, "Event", event.event_topid, day - 1);
    turns.push_back(day);
  }
  return turns;
}

int32_t PlaceIn(const SocialTurn& turn, const EventRanking& event, int32_t firstDay, const Guild& guild) {
  const auto ranked = Ranked(turn, event, firstDay);
  const auto own = std::ranges::find(ranked, &guild, [](const auto& one) { return one.second; });
  return int32_t(own - ranked.begin()) + 1;
}

proto::GuildPlayRankingInfo RankingOf(const SocialTurn& turn, const proto::EventTopCacheInfo& now,
                                      const EventRanking& event, int32_t firstDay, const Guild& guild) {
  proto::GuildPlayRankingInfo info{.ranking_type = event.type,
                                   .id = event.event_topid * daysOfAll + firstDay,
                                   .event_name = {now.name},
                                   .imageid = {now.imageid},
                                   .main_schedule = {PlayedOn(turn, now, firstDay)}};
  info.rank = PlaceIn(turn, event, firstDay, guild);
  info.score_point = Ranked(turn, event, firstDay)[size_t(info.rank) - 1].first;
  return info;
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
      return -1; // of events
  }
}

bool Has(const Guild& guild, int32_t titleid) {
  return std::ranges::any_of(guild.titles, [titleid](const cache::GuildTitleCache& title) {
    return title.guild_title.guild_titleid == titleid;
  });
}

void Receive(Guild& guild, int32_t titleid, int32_t param) {
  if (!Has(guild, titleid)) guild.titles.push_back({{titleid, param}, int32_t(guild.titles.size()) + 1});
}

// Of a line of places only the best one.
void ReceiveForPlace(const SocialTurn& turn, Guild& guild, const EventRanking& event) {
  const std::vector<int32_t> turns = PastTurns(turn, event);
  if (turns.empty() || guild.founded > StartOfDay(turn, turns[0])) return;
  const int32_t place = PlaceIn(turn, event, turns[0], guild);
  const TitleRow* best = nullptr;
  for (const TitleRow& row : turn.Table<GuildTitlesContainer>().items) {
    if (row.event != event.event_topid) continue;
    if (row.what == TitleCause::Part) Receive(guild, row.key, 0);
    if (row.what == TitleCause::Place && place <= row.count && (!best || row.count < best->count)) best = &row;
  }
  if (best) Receive(guild, best->key, place);
}

// How often the guild has pushed back the flood that came around that day.
void ReceiveForFlood(const SocialTurn& turn, Guild& guild, const EventRanking& event, int32_t gameDay) {
  const auto now = FindEvent(turn, event.event_topid);
  if (!now || now->flood_coops.empty()) return;
  const cache::ScheduleSimple played = PlayedOn(turn, *now, gameDay);
  if (guild.founded > played.start_time) return;
  const Flood flood{
      .event_topid = event.event_topid, .start = played.start_time, .end = played.end_time, .seasons = {}};
  const int32_t victories = FloodVictoriesOf(turn, flood, guild);
  for (const TitleRow& row : turn.Table<GuildTitlesContainer>().items) {
    const bool isMeant = row.event == event.event_topid && row.what == TitleCause::FloodWins;
    if (isMeant && victories >= row.count) Receive(guild, row.key, 0);
  }
}

// How much of the town the guild has taken back in the last turn that is over.
void ReceiveForMap(const SocialTurn& turn, Guild& guild, const EventRanking& event) {
  const auto now = FindEvent(turn, event.event_topid);
  const std::vector<int32_t> turns = PastTurns(turn, event);
  if (!now || now->recapture_battle.empty() || turns.empty()) return;
  if (guild.founded > StartOfDay(turn, turns[0])) return;
  const cache::ScheduleSimple played = PlayedOn(turn, *now, turns[0]);
  const GuildMap map = MapOf(turn, guild.info.guildid, played.start_time, played.end_time);
  const int32_t gauge = map.TotalGauge();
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
      if (guild.founded <= StartOfDay(turn, firstDay)) past.push_back(RankingOf(turn, *now, event, firstDay, guild));
    }
  }
  std::ranges::stable_sort(past, std::greater(),
                           [](const proto::GuildPlayRankingInfo& info) { return info.main_schedule[0].start_time; });
  return past;
}

std::vector<proto::RankingUserInfo> PastRanking(const SocialTurn& turn, int32_t id) {
  std::vector<proto::RankingUserInfo> users;
  const auto event = std::ranges::find(rankings, id / daysOfAll, &EventRanking::event_topid);
  if (event == std::end(rankings)) return users;
  for (const auto& [score, guild] : Ranked(turn, *event, id % daysOfAll)) {
    proto::RankingUserInfo& user = users.emplace_back(RankingRow(turn, *guild, score));
    user.ranking_rank = int32_t(users.size());
  }
  return users;
}

void ReceiveTitles(const SocialTurn& turn, Guild& guild) {
  for (const TitleRow& row : turn.Table<GuildTitlesContainer>().items) {
    if (CountFor(guild, row.what) >= row.count) Receive(guild, row.key, 0);
  }
  const int32_t today = GameDay(turn, turn.Now());
  const int32_t former = std::exchange(guild.titles_day, today);
  if (former == today) return; // events end with a day
  for (const EventRanking& event : rankings) {
    ReceiveForPlace(turn, guild, event);
    ReceiveForFlood(turn, guild, event, former > 0 ? former : today);
    ReceiveForMap(turn, guild, event);
  }
}

} // namespace servers
