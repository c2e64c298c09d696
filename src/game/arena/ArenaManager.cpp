#include "game/arena/ArenaManager.h"

#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/TextTables.h"
#include "game/home/UserManager.h"
#include "records/player/Battles.h"
#include "records/player/User.h"
#include "ui/navigation/PageManager.h"

namespace {

std::shared_ptr<proto::UserArenaInfo> OwnRecord() {
  const auto* player = DiffResultDataManagerGen::Current();
  return player ? player->user_arena().Find(ArenaType::Normal) : nullptr;
}

} // namespace

bool ArenaManager::IsPlayArenaState(bool need_message) const {
  if (closeSeasonState == ArenaSeasonState::None || closeSeasonState == ArenaSeasonState::Open) return true;
  if (need_message) {
    PageManager::instance()->OpenSystemMessageBelt(
        StringContainerEx::Get(StringContainer::instance(), "arena_season_state", int32_t(closeSeasonState)));
  }
  return false;
}

bool ArenaManager::isBattleEnd() {
  const auto record = OwnRecord();
  return record && record->play_state == PlayArenaState::BattleEnd;
}

bool ArenaManager::isNewSeason() {
  const auto record = OwnRecord();
  return record && !record->is_notify_new_season.empty();
}

int32_t ArenaManager::playCount() {
  return UserManager::isValid() ? UserManager::instance()->GetLimitedPoint(LimitedPointType::ArenaPlay, 0) : 0;
}

int32_t ArenaManager::playCountMax() {
  const auto point =
      UserManager::isValid() ? UserManager::instance()->GetLimitedPointInfo(LimitedPointType::ArenaPlay, 0) : nullptr;
  return point ? point->point_max : 0;
}
