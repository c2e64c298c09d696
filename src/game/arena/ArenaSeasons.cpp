/*
 * Decides from two sources whether the arena can be played: the schedules that came with the list
 * of opponents, and the state that home or a refusal has told. Each source has its own check that
 * can show the player the reason, and neither looks at the other.
 */
#include "data/time/ScheduleSimpleEx.h"
#include "game/arena/ArenaManager.h"
#include "records/SvErr.h"
#include "ui/navigation/PageManager.h"

namespace {

bool IsOn(const cache::ScheduleSimple& schedule) {
  return ScheduleSimpleEx::HasPeriod(schedule) && ScheduleSimpleEx::Available(schedule);
}

} // namespace

bool ArenaManager::isOver() const {
  // A schedule without a period doesn't count as over, so before the first list arrives the arena
  // isn't taken for closed.
  return ScheduleSimpleEx::HasPeriod(arenaSchedule) && !ScheduleSimpleEx::Available(arenaSchedule);
}

bool ArenaManager::isSummary() const {
  return IsOn(arenaSummarySchedule);
}

bool ArenaManager::isNotSeasonData() const {
  return seasonid == 0 && !IsOn(arenaSchedule) && !isSummary();
}

bool ArenaManager::IsPlayArena() const {
  if (!isOver() && !isSummary()) return true;
  // Over goes before summary when both hold.
  ShowBelt("arena_not_playing", isOver() ? 1 : 2);
  return false;
}

std::string ArenaManager::GetArenaSeasonName(int32_t season) {
  return season > 0 ? std::to_string(season) : "";
}

void ArenaManager::UpdateArenaSeasonState(int64_t warning) {
  // Other codes leave the state as it was.
  if (SvErr(warning) == SvErr::ArenaSummary) arenaSeasonState = ArenaSeasonState::Summary;
  if (SvErr(warning) == SvErr::ArenaNotOpen || SvErr(warning) == SvErr::ArenaErrSeasonNotSame) {
    arenaSeasonState = ArenaSeasonState::Close;
  }
}

bool ArenaManager::IsPlayArenaState(bool need_message) const {
  if (arenaSeasonState == ArenaSeasonState::None || arenaSeasonState == ArenaSeasonState::Open) return true;
  if (need_message) ShowBelt("arena_season_state", int32_t(arenaSeasonState));
  return false;
}
