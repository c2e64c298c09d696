#include "game/guild/GuildBattleManager.h"

#include <algorithm>
#include <vector>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/time/ScheduleSimpleEx.h"
#include "data/time/SvTime.h"
#include "game/events/EventTopCacheInfoEx.h"
#include "records/methods/GuildBattle.h"
#include "records/player/Events.h"
#include "settings/OutGameSettings.h"

namespace {

using Event = std::shared_ptr<const proto::EventTopCacheInfo>;

std::vector<Event> GuildBattles() {
  std::vector<Event> events;
  const auto* player = DiffResultDataManagerGen::Current();
  if (!player) return events;
  for (const auto& event : player->event_top_cache()) {
    if (!event->guild_battles.empty()) events.push_back(event);
  }
  return events;
}

} // namespace

void GuildBattleManager::FindEventTopInfo() {
  const std::vector<Event> events = GuildBattles();
  for (const auto period : {&proto::EventTopCacheInfo::main_schedule, &proto::EventTopCacheInfo::schedule}) {
    const auto found = std::ranges::find_if(
        events, [period](const Event& event) { return ScheduleSimpleEx::Available((*event).*period); });
    if (found == events.end()) continue;
    currentEventTopInfo = *found;
    return;
  }
}

int32_t GuildBattleManager::GetPrimaryGuildBattleID() {
  const std::vector<Event> events = GuildBattles();
  const auto latest = [&events](const auto& isMeant) {
    Event best;
    const auto order = [](const Event& event) {
      return std::pair(event->main_schedule.start_time, event->event_topid);
    };
    for (const Event& event : events) {
      if (isMeant(*event) && (!best || order(event) > order(best))) best = event;
    }
    return best;
  };
  Event event = latest([](const auto& info) { return ScheduleSimpleEx::Available(info.main_schedule); });
  if (!event) {
    // Over, but still to be seen.
    event = latest([](const auto& info) {
      return ScheduleSimpleEx::Available(info.schedule) && !SvTime::Available(info.main_schedule.start_time);
    });
  }
  return event ? event->event_topid : -1;
}

void GuildBattleManager::SetEventTopCache(int32_t event_topid) {
  const int32_t id = event_topid < 1 ? EventTopId() : event_topid;
  const auto* player = DiffResultDataManagerGen::Current();
  currentEventTopInfo = nullptr;
  if (!player) return;
  const auto& events = player->event_top_cache();
  const auto found = std::ranges::find_if(events, [id](const auto& event) { return event->event_topid == id; });
  if (found != events.end()) currentEventTopInfo = *found;
}

int32_t GuildBattleManager::EventTopId() const {
  return currentEventTopInfo ? currentEventTopInfo->event_topid : 0;
}

int32_t GuildBattleManager::TodayCount() const {
  return currentEventTopInfo ? EventTopCacheInfoEx::TodayCount(*currentEventTopInfo) : 0;
}

// The rounds that decide who may take part aren't one yet.
bool GuildBattleManager::IsLeague() const {
  if (!currentEventTopInfo || currentEventTopInfo->guild_battles.empty()) return false;
  const cache::EventGuildBattleCache& battle = currentEventTopInfo->guild_battles[0];
  return battle.preliminary.empty() && battle.guild_battle_type == GuildBattleType::EventRaidLeague;
}

const proto::GuildBattleEnemyInfo* GuildBattleManager::selectEnemyInfo() const {
  if (!guildBattleTopData || guildBattleTopData->enemy_infos.empty()) return nullptr;
  const auto& enemies = guildBattleTopData->enemy_infos;
  const auto chosen = std::ranges::find(enemies, selectEnemyCardId, &proto::GuildBattleEnemyInfo::enemy_cardid);
  return chosen != enemies.end() ? &*chosen : &enemies[0];
}

bool GuildBattleManager::IsBattleStartWarning() const {
  const proto::GuildBattleEnemyInfo* enemy = selectEnemyInfo();
  return enemy && OutGameSettings::instance()->guildSettings.battleStartWarning &&
         damageLog.IsFought(enemy->enemy_cardid, enemy->enemy_level);
}
