#include "game/guild/GuildBattleManager.h"

#include <algorithm>
#include <vector>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/time/ScheduleSimpleEx.h"
#include "data/time/SvTime.h"
#include "game/guild/GuildRequests.h"
#include "records/methods/Guilds.h"
#include "records/player/Events.h"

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

void GuildBattleManager::SendGetPlayRankingGuild(int64_t guildid, const Done& success, const WarningCallback& warning) {
  playRankingGuildData = nullptr;
  const auto take = [=, this](const std::shared_ptr<proto::GetPlayRankingGuildReceiveData>& reply) {
    playRankingGuildData = reply;
    success();
  };
  GuildRequests::Send(this, proto::GetPlayRankingGuildSendData{guildid}, take, warning);
}

void GuildBattleManager::SendGetRankingGuild(RankingType type, int32_t ranking_id, int32_t rank_min,
                                             const RankingTaker& success, const WarningCallback& warning) {
  GuildRequests::Send(this, proto::GetRankingGuildSendData{type, ranking_id, rank_min}, success, warning);
}
