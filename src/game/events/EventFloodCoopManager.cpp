/*
 * Keeps what the server says of a flood event and derives the guild's boost lists from it.
 * SendGetEventFloodCoopTop comes first: it drops the old state, and its reply sets topData and
 * eventTopCache, from which the boosts are built. Until then quests aren't found, the boost lists
 * are empty and the season is 1. Received rewards bring changes that TakeOver merges into topData,
 * building the boosts again when the event's own record changed.
 */
#include "game/events/EventFloodCoopManager.h"

#include <algorithm>
#include <tuple>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/ServerConstants.h"
#include "data/tables/GuildTables.h"
#include "game/events/EventTopCacheInfoEx.h"
#include "game/guild/GuildManager.h"
#include "game/quests/CoopManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/FloodCoop.h"
#include "records/player/Battles.h"
#include "records/player/ServerConst.h"
#include "ui/navigation/PageManager.h"

// The event, its quests and the guild's boosts. FloodRankings.cpp has the rankings.

namespace {

// Gives the first match in the cache's order, or null.
EventFloodCoopManager::EventTop FindFlood(bool (*isWanted)(const proto::EventTopCacheInfo& top)) {
  for (const auto& top : DiffResultDataManagerGen::Current().event_top_cache()) {
    if (EventTopCacheInfoEx::IsEventFloodCoopEvent(top.get()) && isWanted(*top)) return top;
  }
  return nullptr;
}

// A boost without a row isn't rare, and neither is one of rarity N.
bool IsRare(const GuildBoostRow* boost) {
  return boost && boost->rarity > Rarity::N;
}

} // namespace

// The event

EventFloodCoopManager::EventTop EventFloodCoopManager::GetAvailableEventFloodCoopEventTopCache() {
  return FindFlood(EventTopCacheInfoEx::IsAvailable);
}

EventFloodCoopManager::EventTop EventFloodCoopManager::GetHeldEventFloodCoopEventTopCache() {
  return FindFlood(EventTopCacheInfoEx::IsHeld);
}

EventFloodCoopManager::EventTop EventFloodCoopManager::GetOpenEventFloodCoopEventTopCache() {
  return FindFlood(EventTopCacheInfoEx::IsOpen);
}

int32_t EventFloodCoopManager::eventTopId() const {
  // Before the event's data is there, its id is taken from the current quest's id.
  return eventTopCache ? eventTopCache->event_topid : CoopManager::ParseCoopId(CoopManager::coopId()).large;
}

bool EventFloodCoopManager::isOpen() const {
  return eventTopCache && EventTopCacheInfoEx::IsOpen(*eventTopCache);
}

void EventFloodCoopManager::SendGetEventFloodCoopTop(int32_t event_topid, const Done& cb_success,
                                                     const Refused& cb_warning) {
  // Emptied before the request goes out, so that nothing of another event shows while the reply is
  // awaited, or after a refusal.
  topData = nullptr;
  eventTopCache = nullptr;
  rescueRoomsData.clear();
  ClearRankings();
  SocialsvProtoGen::Send(proto::GetEventFloodCoopTopSendData{event_topid},
                         {this,
                          [this, event_topid, cb_success](std::shared_ptr<TopData> reply) {
                            topData = std::move(reply);
                            eventTopCache = DiffResultDataManagerGen::Current().event_top_cache().Find(event_topid);
                            // Needs both topData and eventTopCache, so it comes after them; the
                            // caller is told last, when everything is in place.
                            UpdateGuildBoostRewards();
                            TakeOverRankings();
                            cb_success();
                          }},
                         cb_warning);
}

int32_t EventFloodCoopManager::GetCurrentSeason() const {
  // Never below 1, be it for missing data or a season of 0.
  return topData && !topData->season_infos.empty() ? std::max(topData->season_infos[0].season, 1) : 1;
}

void EventFloodCoopManager::OpenSeasonChangePopup(int32_t season) {
  constexpr std::string_view popup = "EventFloodCoopSeasonChange";
  auto& context = *PageManager::instance()->mainContext;
  // The popup belongs above the event's top page and isn't opened without it. One that is already
  // open is closed first, so that two don't lie on each other.
  if (!context.FindPage("EventFloodCoopTop")) return;
  if (context.FindPage(popup)) context.Change("[BACK]");
  const PageEvent::Var ev = PageEvent::Make();
  ev->id = season;
  context.Change(std::string(popup), ev.obj());
}

int64_t EventFloodCoopManager::GetPersonalGuildScorePoint(int32_t eventTopId) {
  const auto score = DiffResultDataManagerGen::Current().user_flood_coop().Find(eventTopId);
  const auto guild = GuildManager::isGuildJoined() ? GuildManager::guild() : nullptr;
  // The points count only for the guild they were earned in: after a change to another guild this
  // gives 0 as long as the score names the old one.
  return score && guild && guild->cache_guildid == score->guild_point_guildid ? score->guild_point_score : 0;
}

int64_t EventFloodCoopManager::GetPersonalGuildScorePointMax() {
  return ServerConstants() ? ServerConstants()->flood_coop_guild_mission_need_value : 0;
}

// Quests

std::shared_ptr<proto::CoopInfo> EventFloodCoopManager::GetCoopInfo(int32_t coop_id) const {
  if (!topData) return nullptr;
  const auto found = std::ranges::find(topData->coops, coop_id, &proto::CoopInfo::coopid);
  // Shares ownership with topData but points at the quest within it. The quest stays valid when
  // topData is replaced, and writing through the pointer changes topData itself.
  return found == topData->coops.end() ? nullptr : std::shared_ptr<proto::CoopInfo>(topData, &*found);
}

bool EventFloodCoopManager::IsLocked(const proto::CoopInfo& coop) {
  // The list serves as an optional flag: empty means not locked.
  return !coop.is_lock.empty() && coop.is_lock[0] != 0;
}

bool EventFloodCoopManager::IsNew(const proto::CoopInfo& coop) {
  return !coop.is_new.empty() && coop.is_new[0] != 0;
}

bool EventFloodCoopManager::IsClear(int32_t coop_id) const {
  const auto coop = GetCoopInfo(coop_id);
  // A quest that is unknown, locked or new isn't clear.
  return coop && !IsLocked(*coop) && !IsNew(*coop);
}

// False when no game has a result yet: then no request goes out and neither callback is called.
// True means only that it was sent.
bool EventFloodCoopManager::TrySendReceiveEventFloodCoopRewardList(
    const engine::Callback<void(const RewardList& list)>& cb_success, const Refused& cb_warn) {
  proto::ReceiveEventFloodCoopRewardListSendData request;
  if (topData) {
    for (const proto::CoopHistoryInfo& game : topData->histories) {
      if (game.game_result != GameResult::None) request.history_times.push_back(game.history_time);
    }
  }
  if (request.history_times.empty()) return false;
  SocialsvProtoGen::Send(request,
                         {this,
                          [this, cb_success](std::shared_ptr<RewardList> reply) {
                            // The data may have been dropped by a new request for the event in the
                            // meantime; the caller still gets the rewards.
                            if (topData) TakeOver(*reply);
                            cb_success(*reply);
                          }},
                         cb_warn);
  return true;
}

// Needs topData. Parts of the reply about other events, and quests that aren't known here, are
// left out.
void EventFloodCoopManager::TakeOver(const RewardList& list) {
  const auto event = std::ranges::find(list.event_infos, eventTopId(), &proto::EventFloodCoopInfo::event_topid);
  if (event != list.event_infos.end()) {
    topData->event_info = *event;
    // The boosts were derived from the record that was just replaced.
    UpdateGuildBoostRewards();
  }
  auto& seasons = topData->season_infos;
  // Only the same season is replaced, so GetCurrentSeason stays as it was and the boost lists just
  // built still fit.
  if (!seasons.empty() && seasons[0].season == list.season_info.season) seasons[0] = list.season_info;
  for (const proto::CoopInfo& changed : list.coops) {
    const auto coop = GetCoopInfo(changed.coopid);
    if (!coop) continue;
    // Compares the old state with the new, so it must come before the quest is overwritten. The
    // unlocking is noted only while the event is open.
    if (isOpen() && IsLocked(*coop) && !IsLocked(changed)) unlockEffectCoopIdList.insert(changed.coopid);
    *coop = changed;
  }
}

void EventFloodCoopManager::SendGetEventFloodCoopRescueRoomList(const Done& cb_success, const Refused& cb_warning) {
  SocialsvProtoGen::Send(proto::GetEventFloodCoopRescueRoomListSendData(),
                         {this,
                          [this, cb_success](const auto& reply) {
                            rescueRoomsData = reply->rooms;
                            cb_success();
                          }},
                         cb_warning);
}

// Boosts

void EventFloodCoopManager::UpdateGuildBoostRewards() {
  for (GuildBoosts* boosts :
       {&allBoostRewardList, &currentBoostRewardList, &normalBoostRewardList, &rareBoostRewardList}) {
    boosts->clear();
  }
  seasonRareBoostRewardTable.clear();
  // The lists are already empty here, so missing data leaves no old boosts behind.
  if (!topData || !eventTopCache) return;

  const std::vector<cache::GuildBoostCache>& reached = topData->event_info.event_coop_guild.boosts;
  for (const proto::EventFloodCoopGuildBoostInfo& info : topData->event_info.guild_boosts) {
    const auto found = std::ranges::find(reached, info.boostid, &cache::GuildBoostCache::boostid);
    // A boost the guild hasn't reached is listed too, with a value of 0.
    const GuildBoostInfo boost{info.boostid, info.season, found == reached.end() ? 0 : found->value};
    allBoostRewardList.push_back(boost);
    // Takes rare boosts of all seasons, also of those to come, in the order of the server's list.
    if (IsRare(GuildBoostContainer::Find(boost.boostId))) seasonRareBoostRewardTable[boost.season].push_back(boost);
  }
  std::ranges::stable_sort(allBoostRewardList, {}, [](const GuildBoostInfo& boost) {
    const GuildBoostRow* row = GuildBoostContainer::Find(boost.boostId);
    // By season, then boosts with a row before those without, then the rarest and the highest
    // value first. Of two equally rare ones in a season with 5 and 8, the 8 comes first; full ties
    // keep their order.
    return std::tuple(boost.season, !row, row ? -int32_t(row->rarity) : 0, row ? -boost.value : 0);
  });

  for (const GuildBoostInfo& boost : allBoostRewardList) {
    // Relies on the sorting by season: behind the first boost of a later season there are only
    // later ones.
    if (boost.season > GetCurrentSeason()) break;
    currentBoostRewardList.push_back(boost);
    const GuildBoostRow* row = GuildBoostContainer::Find(boost.boostId);
    // A boost without a row is in the current list, but in neither of these two.
    if (row) (IsRare(row) ? rareBoostRewardList : normalBoostRewardList).push_back(boost);
  }
}

// Empty for a boost the event doesn't have; one that isn't reached yet is found, with a value of
// 0.
std::optional<EventFloodCoopManager::GuildBoostInfo> EventFloodCoopManager::GetGuildBoost(int32_t boostId) const {
  const auto found = std::ranges::find(allBoostRewardList, boostId, &GuildBoostInfo::boostId);
  return found == allBoostRewardList.end() ? std::nullopt : std::optional(*found);
}

// The maximum isn't copied into the lists, so it is read from topData; 0 if the boost or the data
// is missing.
int32_t EventFloodCoopManager::GetGuildBoostMax(int32_t boostId) const {
  if (!topData) return 0;
  const auto& boosts = topData->event_info.guild_boosts;
  const auto found = std::ranges::find(boosts, boostId, &proto::EventFloodCoopGuildBoostInfo::boostid);
  return found == boosts.end() ? 0 : found->max_value;
}
