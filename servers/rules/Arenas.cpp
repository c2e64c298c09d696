/*
 * Keeps the arena ladder: which season runs, who stands at which place, whom a player may fight
 * and how places change hands. A place is held in the player's record, but a player who is beaten
 * only gets lost_place noted; Standing joins the two until EnterArena settles them at that
 * player's own next look. EnterArena goes in a fixed order: read the standing, count the hours at
 * the old place, move into the season, reward the rankings, store the record. Places without a
 * player who can fight are filled from the tables, by place alone.
 */
#include "Arenas.h"

#include <cmath>

#include "servers/battle/Parties.h"
#include "servers/rules/ArenaPrizes.h"
#include "servers/rules/Backstage.h"
#include "servers/rules/Competitions.h"
#include "servers/rules/Days.h"
#include "servers/rules/Decks.h"
#include "servers/rules/Events.h"
#include "servers/rules/People.h"
#include "servers/rules/Points.h"

namespace servers {
namespace {

// How grown the cards are there.
int32_t RankAt(int32_t place) {
  // The place has to be 1 or more for the logarithm. Place 1 gives 80, place 10 gives 54, place
  // 100 gives 28 and place 1000 gives 2.
  constexpr double first = 80, lessForTenTimes = 26;
  return std::max(int32_t(std::lround(first - lessForTenTimes * std::log10(double(place)))), 1);
}

// Others may have taken the player's place since the last look.
proto::UserArenaInfo Standing(const SocialTurn& turn, ArenaType type) {
  proto::UserArenaInfo arena = ArenaOf(turn, type);
  // A higher number is a worse place, so the larger one counts; 0 in lost_place stands for nothing
  // lost.
  arena.arena_last_rank = std::max(arena.arena_last_rank, ProgressIn(*turn.player, type).lost_place);
  return arena;
}

// The other player's record is read through a turn of their own. Who has not yet entered the
// running season stands nowhere, so their old place is free.
bool StandsAt(const SocialTurn& turn, Player& player, ArenaType type, int32_t place) {
  SocialTurn other(turn.common);
  other.player = &player;
  return Standing(other, type).arena_last_rank == place && ProgressIn(player, type).season == SeasonNow(turn).firstDay;
}

// Does nothing within the same season. The old result is kept before the place falls, since the
// next lines overwrite it.
void EnterSeason(const SocialTurn& turn, ArenaProgress& progress, proto::UserArenaInfo& arena) {
  const ArenaSeason season = SeasonNow(turn);
  if (progress.season == season.firstDay) return;
  if (progress.season != 0) {
    progress.before_result = {{arena.seasonid, arena.arena_best_rank, arena.arena_last_rank}};
    // Who has missed some falls as far as who has only looked in.
    for (int32_t past = progress.season; past < season.firstDay; past = FirstDayOfNextTurn(turn, "Arena", 0, past)) {
      // The place number doubles for each season gone by, down to the last place: 30 becomes 60
      // after one season and 120 after two, and 600 becomes 1000.
      arena.arena_last_rank = std::min(2 * arena.arena_last_rank, lastArenaPlace);
    }
    arena.is_notify_new_season = {1};
  }
  // The fall may end where somebody already stands, so the next free place below is taken.
  arena.arena_last_rank = FreePlace(turn, arena.arena_type, arena.arena_last_rank);
  if (progress.season != 0) arena.arena_best_rank = arena.arena_last_rank;
  arena.seasonid = season.id;
  arena.arena_groupid = 1; // all play in one
  progress.season = season.firstDay;
  progress.target = 0;
  progress.offered.clear();
}

} // namespace

// Seasons follow the turns of the "Arena" schedule, and the id goes round from 1 to 6. With turns
// of 7 days, one that begins on day 70 gives 70 / 7 % 6 + 1 = 5. The last two hours belong to the
// summary, which starts at the moment when the open time ends.
ArenaSeason SeasonNow(const SocialTurn& turn) {
  constexpr int32_t seasons = 6;
  constexpr int64_t summing = 2 * hour;
  const int32_t today = GameDay(turn, turn.Now());
  const int32_t first = FirstDayOfTurn(turn, "Arena", 0, today);
  const int32_t next = FirstDayOfNextTurn(turn, "Arena", 0, today);
  const int64_t start = StartOfDay(turn, first), end = StartOfDay(turn, next);
  return {.id = first / std::max(next - first, 1) % seasons + 1,
          .firstDay = first,
          .open = {.start_time = start, .end_time = end - summing},
          .summary = {.start_time = end - summing, .end_time = end}};
}

bool IsArenaOpen(const SocialTurn& turn) {
  return IsRunning(turn, SeasonNow(turn).open);
}

FavoritePlace StageOf(const SocialTurn& turn, ArenaType type) {
  return PlaceOf(turn.common.tables, WorkerOf(type), SeasonNow(turn).id);
}

std::vector<CompetitionCondition> RulesOf(const ArenaSeason& season, const SocialTurn& turn) {
  constexpr int32_t firstGroup = 100;
  return RulesOfGroup(turn, firstGroup + season.id);
}

proto::UserArenaInfo ArenaOf(const SocialTurn& turn, ArenaType type) {
  return turn.Find<proto::UserArenaInfo>(type).value_or(proto::UserArenaInfo{.arena_type = type,
                                                                             .arena_last_rank = lastArenaPlace,
                                                                             .arena_best_rank = lastArenaPlace,
                                                                             .arena_all_time_best_rank = lastArenaPlace,
                                                                             .is_notify_new_season = {}});
}

// An entry is added at the first question, so even asking where another player stands can write to
// that player.
ArenaProgress& ProgressIn(Player& player, ArenaType type) {
  const auto found = std::ranges::find(player.arenas, type, &ArenaProgress::arena_type);
  return found != player.arenas.end() ? *found : player.arenas.emplace_back(ArenaProgress{.arena_type = type});
}

void AddPlays(SocialTurn& turn, ArenaType type, int32_t n) {
  AddPoint(turn, PlaysOf(type), 0, n);
  proto::UserLimitedPointInfo plays = FindPoint(turn, PlaysOf(type), 0);
  // Only while some are missing is there a next time to tell, the start of the next game day.
  if (plays.point >= plays.point_max) return;
  plays.point_next_time = uint32_t(StartOfDay(turn, GameDay(turn, turn.Now()) + 1));
  turn.Put(plays);
}

void EnterArena(SocialTurn& turn, ArenaType type) {
  if (type == ArenaType::Normal) PrepareDefence(turn, DeckType::ArenaDefence);
  ArenaProgress& progress = ProgressIn(*turn.player, type);
  // This has to come before lost_place is cleared, or the place taken by others would be
  // forgotten.
  proto::UserArenaInfo arena = Standing(turn, type);
  progress.lost_place = 0;
  // The hours were spent at the place before the season's fall, so they are counted before
  // EnterSeason changes it.
  CountHours(turn, type, arena.arena_last_rank);
  const int32_t former = arena.arena_last_rank;
  EnterSeason(turn, progress, arena);
  RewardDailyRanking(turn, type, former, arena.arena_last_rank);
  // The client has ended before it asked for the battle, or nothing is known of that any more: nobody could end it.
  const bool isLost = arena.play_state != PlayArenaState::None && !LastBackstageBattle(turn, WorkerOf(type));
  // The battle's state is set back as well, and the play that it had cost is returned.
  if (arena.play_state == PlayArenaState::RequestStart || isLost) {
    arena.play_state = PlayArenaState::None;
    turn.Put(proto::UserBattleBstgInfo{WorkerOf(type), BattleState::None});
    AddPlays(turn, type, 1);
  }
  turn.Put(arena);
}

bool HasAllTeams(const SocialTurn& turn, const Opponent& who, ArenaType type) {
  for (size_t team = 0; team < TeamsOf(type); team++) {
    if (PartyOf(turn, who, team).empty()) return false;
  }
  return true;
}

// Another player counts only with every team filled; otherwise the place shows somebody of the
// tables, with cards as grown as RankAt says. The asking player is among those looked through and
// can be the answer for their own place.
Opponent WhoStandsAt(const SocialTurn& turn, ArenaType type, int32_t place) {
  const DeckType deck = type == ArenaType::Trinity ? DeckType::ArenaTrinityDefence : DeckType::ArenaDefence;
  for (Player& player : turn.common.state.Players()) {
    if (!StandsAt(turn, player, type, place)) continue;
    const auto found = FindOpponent(turn, player.userid, deck);
    if (found && HasAllTeams(turn, *found, type)) return *found;
  }
  Opponent somebody = OpponentAt(turn, place);
  somebody.rank = RankAt(place);
  return somebody;
}

rocache::ReadOnlyArenaUser ShowPlace(const SocialTurn& turn, ArenaType type, int32_t place) {
  const Opponent who = WhoStandsAt(turn, type, place);
  return {Introduce(turn, who, TeamsOf(type), StageOf(turn, type)).buser, place, who.name};
}

// The player does not stand in their own way. The last place is never looked at, so many can share
// it.
int32_t FreePlace(const SocialTurn& turn, ArenaType type, int32_t place) {
  const auto isTaken = [&](int32_t by) {
    return std::ranges::any_of(turn.common.state.Players(), [&](Player& player) {
      return player.userid != turn.player->userid && StandsAt(turn, player, type, by);
    });
  };
  while (place < lastArenaPlace && isTaken(place)) place++;
  return std::min(place, lastArenaPlace);
}

// For place 100 this gives one place from 88 to 92, one from 96 to 99 and one from 101 to 104,
// before taken ones are stepped over.
std::vector<int32_t> PlacesToFight(const SocialTurn& turn, ArenaType type, int32_t own) {
  const auto away = [&](double least, double most) {
    return int32_t(std::lround(turn.common.chance.Between(least, most)));
  };
  const double near = std::max(0.03 * own, 3.0); // near the top, too, others can be found
  std::vector<int32_t> places, userids{turn.player->userid};
  for (int32_t place :
       {own - std::max(away(0.08 * own, 0.12 * own), 2), own - 1 - away(0, near), own + 1 + away(0, near)}) {
    // Near the top the sums fall below 1. From place 1 the first two choices both begin at 1 and
    // move down to 2 and 3.
    place = std::max(place, 1);
    const auto isTaken = [&] {
      return place == own || std::ranges::count(places, place) || // the same people come again further down
             std::ranges::count(userids, WhoStandsAt(turn, type, place).userid);
    };
    while (isTaken()) place++;
    places.push_back(place);
    userids.push_back(WhoStandsAt(turn, type, place).userid);
  }
  std::ranges::sort(places);
  return places;
}

// The two change places: who stands at 50 and beats place 20 gets 20, and the other has 50 noted
// as lost_place. The winner's change is made only in the given record, which the caller has to
// store.
void TakePlace(SocialTurn& turn, ArenaType type, proto::UserArenaInfo& arena, int32_t place) {
  // Others hear of it with their own next request.
  const int32_t beaten = WhoStandsAt(turn, type, place).userid;
  if (auto theirs = TurnOf(turn, beaten)) {
    const proto::UserArenaInfo lost = Standing(*theirs, type);
    CountHours(*theirs, type, lost.arena_last_rank); // the hours and days until now are theirs
    RewardDailyRanking(*theirs, type, lost.arena_last_rank, lost.arena_last_rank);
    // Set last, so that the hours and rankings above are still reckoned with the place that was
    // held until now.
    ProgressIn(*theirs->player, type).lost_place = arena.arena_last_rank;
  }
  arena.arena_last_rank = place;
}

} // namespace servers
