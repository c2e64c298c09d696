/*
 * Turns raw gauges, thresholds and flags of the records into ranks, percentages and marker states.
 * The whole map and its single places use the same factor, so their rates can be compared. Nothing
 * is stored here. Most functions look only at the record they are given, but IsOpen, and GetState
 * through it, asks RecaptureBattleManager for the places that have to fall first.
 */
#include "game/recapture/RecaptureBattleInfoEx.h"

#include <algorithm>

#include "data/time/SvTime.h"
#include "data/time/UnixTime.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "records/methods/RecaptureBattle.h"

namespace {

// A full gauge of 1000 gives 1000 * 0.1 = 100.
constexpr float percentPerGauge = 0.1f, wholeMap = 100;

} // namespace

namespace GetEventRecaptureBattleTopReceiveDataEx {

// Below the first threshold the rank is the highest one: thresholds begin with 0.
int32_t GetRank(const TopData& top_data, int32_t gauge) {
  const std::vector<int32_t>& needs = top_data.guild_stamina_trade_rank_need_total_gauge;
  // Each rank reaches from its own threshold up to just below the next. With 0, 300, 600 a gauge
  // of 300 is rank 2, and 600 fits no pair and falls through to the highest, 3. Writing i + 1 <
  // size() also keeps an empty list out of the loop.
  for (size_t i = 0; i + 1 < needs.size(); i++) {
    if (needs[i] <= gauge && gauge < needs[i + 1]) return int32_t(i) + 1;
  }
  return GetRankMax(top_data);
}

int32_t GetRank(const TopData& top_data) {
  return GetRank(top_data, top_data.total_gauge);
}

int32_t GetPrevRank(const TopData& top_data) {
  return GetRank(top_data, top_data.prev_total_gauge);
}

int32_t GetRankMax(const TopData& top_data) {
  // An empty list still gives rank 1, as ranks have no 0.
  return std::max(int32_t(top_data.guild_stamina_trade_rank_need_total_gauge.size()), 1);
}

float GetRate(const TopData& top_data) {
  return float(top_data.total_gauge) * percentPerGauge;
}

float GetPrevRate(const TopData& top_data) {
  return float(top_data.prev_total_gauge) * percentPerGauge;
}

float GetNextRankNeedRate(const TopData& top_data, int32_t rank) {
  const std::vector<int32_t>& needs = top_data.guild_stamina_trade_rank_need_total_gauge;
  // Ranks count from 1 and the list from 0, so needs[rank] is already the threshold of the
  // following rank. With 0, 300, 600, rank 1 and a gauge of 250 this gives (300 - 250) * 0.1 = 5.
  // The highest rank has no entry and gives 0.
  if (rank < 0 || size_t(rank) >= needs.size()) return 0;
  return float(needs[size_t(rank)] - top_data.total_gauge) * percentPerGauge;
}

bool IsComplete(const TopData& top_data) {
  return GetRate(top_data) >= wholeMap;
}

bool IsPrevComplete(const TopData& top_data) {
  return GetPrevRate(top_data) >= wholeMap;
}

} // namespace GetEventRecaptureBattleTopReceiveDataEx

namespace RecaptureBattleLocationInfoEx {

float GetRate(const Location& location) {
  return IsComplete(location) ? 100 : RecaptureBattleLocationBaseInfoEx::GetRate(location.location_base);
}

bool IsComplete(const Location& location) {
  return location.location_base.complete_count > 0;
}

bool IsOpen(const Location& location) {
  const auto manager = RecaptureBattleManager::instance();
  if (!manager) return false;
  // An open_time of 0 sets no time to wait for.
  if (location.open_time > 0 && UnixTime::FromUnixTime(location.open_time) > SvTime::Now()) return false;
  // All the places named here must have fallen. A 0 is an empty slot and passes, as does an empty
  // list; a number the manager can't find keeps the place locked.
  return std::ranges::all_of(location.location_base.condition_numbers, [&](int32_t number) {
    const auto before = number != 0 ? manager->GetLocation(number) : nullptr;
    return number == 0 || (before && IsComplete(*before));
  });
}

bool IsAgain(const Location& location) {
  return IsComplete(location) && location.location_base.is_defeat_again != 0;
}

bool IsBattle(const Location& location) {
  return !location.battle_user.empty();
}

State GetState(const Location& location) {
  if (!IsOpen(location)) return Locked;
  // A fallen place stays playable while it can be fought for again or a battle is still listed
  // there.
  return !IsComplete(location) || IsAgain(location) || IsBattle(location) ? Playable : Recaptured;
}

const proto::EnemyInfo* GetBoss(const Location& location) {
  const auto& enemies = location.location_base.enemies;
  const auto boss = std::ranges::find(enemies, 1, &proto::EnemyInfo::is_boss);
  // Points into the given location, so it is valid only as long as that record is.
  return boss != enemies.end() ? &*boss : nullptr;
}

DeckBonus GetDeckBonus(const Location& location, int32_t count) {
  const auto& rules = location.location_base.deck_bonus_element_rules;
  // Searches from the last rule down and takes the first that is met, which relies on counts that
  // rise with the level. With 2, 4, 6 and five cards the result is level 2.
  for (size_t lv = rules.size(); lv > 0; lv--) {
    if (rules[lv - 1].count <= count) return {&rules[lv - 1], int32_t(lv)};
  }
  return {};
}

} // namespace RecaptureBattleLocationInfoEx

namespace RecaptureBattleLocationBaseInfoEx {

float GetRate(const proto::RecaptureBattleLocationBaseInfo& location) {
  return float(location.gauge) * percentPerGauge;
}

std::vector<proto::EnemyInfo> GetBossTopSortEnemyList(const proto::RecaptureBattleLocationBaseInfo& location) {
  std::vector<proto::EnemyInfo> enemies = location.enemies;
  // Stable, so that bosses and the others each keep their order; only the copy is rearranged.
  std::ranges::stable_partition(enemies, [](const proto::EnemyInfo& enemy) { return enemy.is_boss != 0; });
  return enemies;
}

} // namespace RecaptureBattleLocationBaseInfoEx
