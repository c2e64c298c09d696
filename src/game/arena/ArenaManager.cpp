#include "game/arena/ArenaManager.h"

#include <algorithm>

#include "data/player/PlayerFinders.h"
#include "data/player/ServerConstants.h"
#include "data/tables/TextTables.h"
#include "data/time/SvTime.h"
#include "data/time/UnixTime.h"
#include "game/home/UserManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Arena.h"
#include "records/player/Battles.h"
#include "records/player/ServerConst.h"
#include "records/player/User.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/ZunUIUtility.h"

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

std::string ArenaManager::GetPlayCountIntervalText() {
  const auto point =
      UserManager::isValid() ? UserManager::instance()->GetLimitedPointInfo(LimitedPointType::ArenaPlay, 0) : nullptr;
  return point ? ZunUIUtility::GetStringTime(UserLimitedPointInfoEx::Remain(*point)) : "";
}

int32_t ArenaManager::coolTime() {
  const auto record = OwnRecord();
  engine::TimeSpan left;
  return record && SvTime::Remain(record->next_start_time, left) ? int32_t(left.TotalSeconds()) : 0;
}

std::string ArenaManager::GetCoolTimeText() {
  constexpr int32_t minute = 60;
  return engine::Format("{0}:{1:D2}", coolTime() / minute, coolTime() % minute);
}

// What gems buy

int32_t ArenaManager::needPayCountShortcutArenaPlayInterval() {
  return ServerConstants() ? ServerConstants()->arena_play_shortcut_need_pay_point : 0;
}

int32_t ArenaManager::needPayCountHealPlayCount() {
  const auto* of = ServerConstants();
  if (!of) return 0;
  const int32_t prices[] = {of->arena_play_heal_need_pay_point1, of->arena_play_heal_need_pay_point2,
                            of->arena_play_heal_need_pay_point3, of->arena_play_heal_need_pay_point4,
                            of->arena_play_heal_need_pay_point5};
  const auto record = OwnRecord();
  return prices[std::clamp<size_t>(record ? record->play_heal_pay_count : 0, 0, std::size(prices) - 1)];
}

void ArenaManager::ShortcutArenaPlayInterval(const Done& success, const WarningCallback& warning) {
  SocialsvProtoGen::Send(
      proto::ShortcutArenaPlayIntervalSendData{.pay_point = needPayCountShortcutArenaPlayInterval()},
      {this, [success](std::shared_ptr<proto::ShortcutArenaPlayIntervalReceiveData>) { success(); }}, warning);
}

void ArenaManager::HealArenaPlayCount2(const engine::Callback<void(HealArenaPlayCountCancelReason reason)>& success,
                                       const WarningCallback& warning) {
  SocialsvProtoGen::Send(proto::HealArenaPlayCountSendData{.pay_point = needPayCountHealPlayCount()},
                         {this,
                          [success](const std::shared_ptr<proto::HealArenaPlayCountReceiveData>& reply) {
                            success(reply->cancel_reason.empty() ? HealArenaPlayCountCancelReason::None
                                                                 : reply->cancel_reason[0]);
                          }},
                         warning);
}
