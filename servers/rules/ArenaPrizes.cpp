/*
 * Works out what the arenas pay: coins for each hour at a place, rewards for defence and daily
 * rankings, gems for a better best rank, and lamps that fill with battles. What differs between
 * the usual and the trinity arena is looked up by type, so both share the same code. The state
 * between calls lies in the player's ArenaProgress, one for each type, which is changed in place.
 * CountHours has to run before PayHours, and before a place changes, since it pays all open hours
 * by the one place it is given.
 */
#include "ArenaPrizes.h"

#include "records/player/ServerConst.h"
#include "servers/rules/Backstage.h"
#include "servers/rules/Days.h"
#include "servers/rules/Goods.h"

namespace servers {
namespace {

// The rows must be sorted by rising key, because HourlyCoins searches them by halves.
struct PlaceRow {
  int32_t key = 0; // for this place and all better ones
  int32_t coins = 0;
  int32_t trinity = 0;
  DESCRIBE(PlaceRow, key, coins, trinity)
};
using PlaceContainer = IntKeyContainerBase<PlaceRow>;
const TableClass<PlaceContainer> places("arenaplaces");

// What is different in the two arenas.
struct Prizes {
  RewardType money;
  int32_t lamps, step; // each lantern takes so many points
  int32_t won, lost;   // points of a battle
  std::string_view lampSet, winSet, loseSet;
  std::string detail; // the sample with the rewards of places
};
// The usual arena needs 10 * 1 points, so 10 wins, and a defeat brings nothing. Trinity needs 7 *
// 3 = 21: 7 wins, or 21 defeats. Any type but Trinity gets the usual prizes.
const Prizes& PrizesOf(ArenaType type) {
  static const Prizes usual{RewardType::MoneyArena, 10, 1, 1, 0, "arenalamps", "arenawin", "arenalose",
                            "GetArenaRewardDetail"};
  static const Prizes trinity{RewardType::MoneyArenaTrinity, 7, 3, 3, 1, "trinitylamps", "trinitywin", "trinitylose",
                              "GetArenaTrinityRewardDetail"};
  return type == ArenaType::Trinity ? trinity : usual;
}

proto::GetArenaRewardDetailReceiveData RewardsOfPlaces(const SocialTurn& turn, ArenaType type) {
  return turn.common.Sample<proto::GetArenaRewardDetailReceiveData>(PrizesOf(type).detail);
}

// So many gems for each of the steps between two places that a row counts.
int32_t GemsBetween(const std::vector<cache::ArenaBestRankReward>& rows, int32_t from, int32_t to) {
  int32_t gems = 0;
  for (const cache::ArenaBestRankReward& row : rows) {
    // Counts the whole steps from the row's worst place up to this one. With ranks 11 to 100 and a
    // pitch of 10, place 50 has (101 - 50) / 10 = 5, and place 100 has 0. Places outside the row
    // are clamped, to no steps or to all of them. As totals are subtracted, a climb brings the
    // same gems in one go or in several. A pitch of 0 counts as 1.
    const auto steps = [&row](int32_t place) {
      const int32_t below = row.max_rank + 1;
      return (below - std::clamp(place, row.min_rank, below)) / std::max(row.pitch_rank, 1);
    };
    gems += (steps(to) - steps(from)) * row.pay_point;
  }
  return gems;
}

} // namespace

int32_t HourlyCoins(const SocialTurn& turn, ArenaType type, int32_t place) {
  const auto& rows = turn.Table<PlaceContainer>().items;
  // Finds the first row whose key isn't below the place. With keys 1, 10 and 100, place 7 gets the
  // row of 10, and place 101 gets nothing.
  const auto row = std::ranges::lower_bound(rows, place, {}, &PlaceRow::key);
  if (row == rows.end()) return 0;
  return type == ArenaType::Trinity ? row->trinity : row->coins;
}

void CountHours(const SocialTurn& turn, ArenaType type, int32_t place) {
  constexpr int64_t most = 24; // until they are fetched
  ArenaProgress& progress = ProgressIn(*turn.player, type);
  // The first call only starts the clock.
  if (progress.paid_until == 0) progress.paid_until = turn.Now();
  const int64_t hours = (turn.Now() - progress.paid_until) / hour;
  if (hours < 1) return;
  // With 20 hours waiting and 10 more gone by, only 4 are counted.
  const auto counted = int32_t(std::min(hours, most - progress.hours));
  // Moves on by all whole hours, also those beyond the maximum, which are lost. The hour that has
  // begun stays open: after 5 and a half hours, the half counts towards the next call.
  progress.paid_until += hours * hour;
  progress.hours += counted;
  progress.coins += counted * HourlyCoins(turn, type, place);
}

std::vector<cache::RewardCommon> PayHours(SocialTurn& turn, ArenaType type) {
  ArenaProgress& progress = ProgressIn(*turn.player, type);
  // Makes room for another 24 hours, even if there were no coins. Only what CountHours has already
  // added is paid, and paid_until stays, so the hour that has begun isn't lost.
  progress.hours = 0;
  const int32_t coins = std::exchange(progress.coins, 0);
  if (coins < 1) return {};
  return GiveAll(turn, {RewardOf(PrizesOf(type).money, 0, coins)});
}

ArenaDefence DefendWhileAway(SocialTurn& turn, ArenaType type) {
  constexpr int64_t hoursEach = 3, mostAttacks = 8;
  constexpr int32_t placesLost = 2, mostLost = 10;
  ArenaProgress& progress = ProgressIn(*turn.player, type);
  // The absence counts as seen from here on, even if the next check finds no full defence.
  const int64_t since = std::exchange(progress.seen, turn.Now());
  const auto own = FindOpponent(turn, turn.player->userid,
                                type == ArenaType::Trinity ? DeckType::ArenaTrinityDefence : DeckType::ArenaDefence);
  if (since == 0 || !own || !HasAllTeams(turn, *own, type)) return {};
  // One attack for every 3 hours, 8 at most: 10 hours bring 3, and 30 hours bring 8 rather than
  // 10.
  const auto attacks = int32_t(std::min((turn.Now() - since) / (hoursEach * hour), mostAttacks));
  // Without this, a player who looks in every 2 hours would never be attacked.
  if (attacks == 0) progress.seen = since; // the next one is still on its way

  proto::UserArenaInfo arena = ArenaOf(turn, type);
  const ArenaSeason season = SeasonNow(turn);
  BattleTerms terms{.contentid = season.id, .conditions = RulesOf(season, turn)};
  int32_t won = 0;
  for (int32_t i = 1; i <= attacks; i++) {
    // The attackers stand right behind the player. The place stays the same during the loop, so
    // losses count only after the last battle.
    const int32_t place = arena.arena_last_rank + i;
    terms.opponents = {WhoStandsAt(turn, type, place)};
    // The battles are dated 3 hours apart and the last one is now: of three, the first was 6 hours
    // ago.
    BackstageBattle battle = Fight(turn, WorkerOf(type), *own, terms, turn.Now() - (attacks - i) * hoursEach * hour);
    battle.is_defence = 1;
    battle.report.vs_rank = place;
    won += battle.report.game_result == GameResult::Win;
    KeepBattle(turn, std::move(battle));
  }
  // Whatever isn't a win costs 2 places, 10 at most: 8 attacks without a win would make 16 and
  // cost 10.
  const int32_t lost = std::min((attacks - won) * placesLost, mostLost);
  if (lost > 0) {
    arena.arena_last_rank = FreePlace(turn, type, arena.arena_last_rank + lost);
    turn.Put(arena);
  }
  if (won == 0) return {attacks, {}};
  const proto::ServerConstInfo& of = turn.Constants();
  const int32_t coins =
      type == ArenaType::Trinity ? of.arena_trinity_defend_reward_arena_money : of.arena_defend_reward_arena_money;
  return {attacks, GiveAll(turn, {RewardOf(PrizesOf(type).money, 0, won * coins)})};
}

void RewardDailyRanking(SocialTurn& turn, ArenaType type, int32_t formerPlace, int32_t place) {
  constexpr int64_t rankingHour = 15 * hour; // the client tells it, by its global settings
  // Shifts the time so that the number of a day changes at the hour of the ranking and not at
  // midnight. Subtracting it from a day's start gives the moment of that day's ranking.
  constexpr int64_t toRanking = gameZone - rankingHour;
  constexpr int32_t mostDays = 7;
  ArenaProgress& progress = ProgressIn(*turn.player, type);
  const auto today = int32_t((turn.Now() + toRanking) / day);
  const int32_t former = std::exchange(progress.day, today);
  // On the first call there is no earlier day to count from, and on the same day everything was
  // already sent.
  if (former == 0 || former == today) return;
  const int64_t seasonStart = SeasonNow(turn).open.start_time;
  const auto rows = RewardsOfPlaces(turn, type).arena_daily_rewards;
  // Only the last 7 rankings are made up for: with former 80 and today 100, those are 94 to 100.
  for (int32_t ranking = std::max(former, today - mostDays) + 1; ranking <= today; ranking++) {
    // A ranking from before the season's start is paid by the place held then, a later one by the
    // present place.
    const int32_t then = ranking * day - toRanking < seasonStart ? formerPlace : place;
    for (const cache::ArenaDailyReward& row : rows) {
      // Both ends of a row belong to it. The search doesn't stop at the first match, so if rows
      // overlap, each of them pays.
      if (then < row.min_rank || then > row.max_rank) continue;
      for (const auto& reward :
           {RewardOf(RewardType::PaypointFree, 0, row.pay_point), RewardOf(RewardType::Money, 0, row.money),
            RewardOf(RewardType::Item, row.item_simple.itemid, row.item_simple.num)}) {
        if (reward.num > 0) SendPresent(turn, reward, PresentBoxReason::ArenaDailyRanking);
      }
    }
  }
}

void RewardBestRanks(SocialTurn& turn, proto::UserArenaInfo& arena, proto::EndBattleArenaReceiveData& reply) {
  const auto rows = RewardsOfPlaces(turn, arena.arena_type);
  const auto improve = [&](int32_t& best, const std::vector<cache::ArenaBestRankReward>& of) {
    // A lower number is the better rank. If the rank isn't better, best stays as it was, both
    // places are equal and no gems come out. The new best goes straight into arena, which is not
    // stored here: the caller has to do that.
    const int32_t former = std::exchange(best, std::min(best, arena.arena_last_rank));
    const int32_t gems = GemsBetween(of, former, best);
    return gems > 0 ? std::vector{RewardOf(RewardType::PaypointFree, 0, gems)} : std::vector<cache::RewardSimple>();
  };
  reply.all_time_best_rank_rewards =
      GiveAll(turn, improve(arena.arena_all_time_best_rank, rows.arena_all_time_best_rank_rewards));
  reply.best_rank_rewards = Grant(turn, improve(arena.arena_best_rank, rows.arena_best_rank_rewards));
}

proto::ArenaPointRewardInfo LampsOf(const SocialTurn& turn, ArenaType type) {
  const Prizes& prizes = PrizesOf(type);
  const auto set = RewardsOf(turn, prizes.lampSet);
  // The lamps are told in points, so the maximum is 10 or 21 and not the number of lanterns. An
  // empty set leaves the type at its default.
  return {.now = ProgressIn(*turn.player, type).lamps,
          .max = prizes.lamps * prizes.step,
          .reward_type = set.empty() ? RewardType{} : set[0].type};
}

void LightLamps(SocialTurn& turn, ArenaType type, bool isWon, proto::EndBattleArenaReceiveData& reply) {
  const Prizes& prizes = PrizesOf(type);
  ArenaProgress& progress = ProgressIn(*turn.player, type);
  const int32_t all = prizes.lamps * prizes.step;
  reply.get_arena_point = isWon ? prizes.won : prizes.lost;
  progress.lamps += reply.get_arena_point;
  // What a single battle brings isn't part of the reply; arena_point_rewards is only for the full
  // row of lamps.
  GiveAll(turn, DrawRewards(turn, isWon ? prizes.winSet : prizes.loseSet));
  if (progress.lamps < all) return;
  // Points beyond the full row are kept: in trinity, 20 and a win make 23, which leaves 2. One
  // subtraction is enough, since a battle brings at most 3 points.
  progress.lamps -= all;
  reply.arena_point_rewards = GiveAll(turn, DrawRewards(turn, prizes.lampSet));
}

} // namespace servers
