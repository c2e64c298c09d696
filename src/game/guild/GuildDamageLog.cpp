/*
 * Turns the server's damage lists into rows for the guild: a full view with day headers, the same
 * entries without headers, and the battles just begun. Convert flattens the lists and sorts them
 * newest first; Read then walks them once, while IsShown filters and BeginDay and EndDays add
 * headers and quiet days. Convert also fills defeated_, which has to be complete before IsShown
 * consults it.
 */
#include "game/guild/GuildDamageLog.h"

#include <algorithm>
#include <functional>
#include <set>
#include <utility>

#include "data/time/SvTime.h"
#include "data/time/UnixTime.h"
#include "game/guild/GuildManager.h"
#include "records/data/GuildBattles.h"
#include "settings/OutGameSettings.h"

using enum GuildDamageLog::DamageLogType;

namespace {

// How the server calls them.
enum class LogEvent : int8_t { None, Damage, BattleStart, EnemyDead };

LogEvent EventOf(const proto::GuildBattleDamageLog& log) {
  return LogEvent(log.type);
}

const GuildSettings& Settings() {
  return OutGameSettings::Current().guildSettings;
}

// A time ahead of the clock gives a negative span and counts as just begun.
bool HasJustBegun(const proto::GuildBattleDamageLog& log) {
  const engine::TimeSpan passed = SvTime::Now() - UnixTime::FromUnixTime(log.time);
  return passed.TotalMinutes() < Settings().damageLogChallengeShowMin;
}

} // namespace

// Where the list has come to.
struct GuildDamageLog::Walk {
  int32_t day = -1;
  bool isToday = true;
  int32_t shownBlows = 0;
  std::set<int32_t> seen; // who has been heard of that day
};

// The blow that follows a boss's fall in the server's list is the one that did it.
GuildDamageLog::Rows GuildDamageLog::Convert(const std::vector<proto::GuildBattleDamageLogList>& lists, int32_t today) {
  Rows rows;
  for (const auto& list : lists) {
    if (list.enemy_cardids.empty()) continue;
    const int32_t boss = list.enemy_cardids[0];
    // 0 while no fall awaits its blow. For a fall by user 7 and two blows of theirs, the fall
    // gives no row, the first blow becomes Defeat and the second Damage.
    int32_t defeater = 0;
    for (const auto& log : list.logs) {
      if (EventOf(log) == LogEvent::EnemyDead) {
        defeater = log.userid;
        if (list.day == today) defeated_[boss] = std::max(defeated_[boss], list.enemy_level);
        continue;
      }
      DamageLogType type = Challenge;
      if (EventOf(log) != LogEvent::BattleStart) {
        type = log.userid == defeater ? Defeat : Damage;
        if (type == Defeat) defeater = 0;
      }
      rows.push_back({type, boss, list.enemy_level, list.day, std::make_shared<proto::GuildBattleDamageLog>(log),
                      GuildManager::GetTimeString(log.time)});
    }
  }
  // Stable, so that entries of the same day and time keep the server's order.
  std::ranges::stable_sort(rows, std::greater(),
                           [](const DamageLogData& row) { return std::pair(row.day, row.log->time); });
  return rows;
}

void GuildDamageLog::Read(const std::vector<proto::GuildBattleDamageLogList>& lists, int32_t today, int32_t userid) {
  *this = {};
  Walk walk;
  for (const DamageLogData& row : Convert(lists, today)) {
    // Only blows count towards the limit; battle starts don't.
    if (walk.shownBlows >= Settings().damageLogMax) break;
    if (row.day != walk.day) BeginDay(walk, row.day, today);
    const bool isBlow = EventOf(*row.log) == LogEvent::Damage;
    // A blow without damage gets no row, but marks its player as heard of, which hides their
    // earlier start.
    if (isBlow && row.log->damage == 0) {
      walk.seen.insert(row.log->userid);
      continue;
    }
    if (!IsShown(walk, row, userid)) continue;
    if (row.type == Challenge) battleStartList.push_back(row);
    damageViewList.push_back(row);
    damageTopList.push_back(row);
    walk.shownBlows += isBlow;
    walk.seen.insert(row.log->userid);
  }
  EndDays(walk);
}

bool GuildDamageLog::IsShown(const Walk& walk, const DamageLogData& row, int32_t userid) const {
  if (row.type != Challenge) return true;
  const auto defeated = defeated_.find(row.enemy_cardid);
  // If a boss fell today at level 3, a start at level 3 is hidden and one at level 4 is shown.
  const bool isStanding = defeated == defeated_.end() || defeated->second < row.enemy_level;
  return walk.isToday && isStanding && row.log->userid != userid && !walk.seen.contains(row.log->userid) &&
         HasJustBegun(*row.log);
}

void GuildDamageLog::BeginDay(Walk& walk, int32_t day, int32_t today) {
  if (day != today) {
    EndDay();
    // Fills the gap between days: with today 5 and the first row from day 2, days 4 and 3 get
    // headers here. Today itself has none.
    AddQuietDays((walk.day == -1 ? today : walk.day) - 1, day + 1);
    damageViewList.push_back({.type = Date, .day = day, .log = {}, .time = {}});
    walk.isToday = false;
  }
  walk.day = day;
  walk.seen.clear();
}

void GuildDamageLog::EndDays(const Walk& walk) {
  // Headers alone aren't worth showing, so the view is emptied too.
  if (damageTopList.empty()) return damageViewList.clear();
  EndDay();
  // Once the limit was reached, earlier days may have had entries that were cut off, so they
  // aren't called quiet.
  if (walk.shownBlows < Settings().damageLogMax) AddQuietDays(walk.day - 1, 1);
}

// Nothing stands below its header.
void GuildDamageLog::EndDay() {
  if (!damageViewList.empty() && damageViewList.back().type == Date)
    damageViewList.push_back({.type = NoBattle, .log = {}, .time = {}});
}

void GuildDamageLog::AddQuietDays(int32_t from, int32_t to) {
  for (int32_t day = from; day >= to; day--) {
    damageViewList.push_back({.type = Date, .day = day, .log = {}, .time = {}});
    EndDay();
  }
}

// The time is tested again on each call, because a start that was fresh in Read may have aged
// since.
bool GuildDamageLog::IsFought(int32_t enemy_cardid, int32_t enemy_level) const {
  return std::ranges::any_of(battleStartList, [&](const DamageLogData& row) {
    return row.enemy_cardid == enemy_cardid && row.enemy_level == enemy_level && HasJustBegun(*row.log);
  });
}
