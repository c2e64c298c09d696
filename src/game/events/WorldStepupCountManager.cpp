/*
 * Keeps one shared step event for its screens: the cached event record, and the server's last
 * reply with the lists worked out from it. A request first empties both, then fills the cached
 * part at once and the rest when the reply arrives, before the caller's callback runs. Finding the
 * running event touches none of this state.
 */
#include "game/events/WorldStepupCountManager.h"

#include <algorithm>
#include <tuple>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/time/ScheduleSimpleEx.h"
#include "game/session/GameManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/EventGachas.h"
#include "records/player/Events.h"

void WorldStepupCountManager::SetEventTopCache(int32_t event_topid) {
  eventTopCacheInfo = DiffResultDataManagerGen::Current().event_top_cache().Find(event_topid);
  eventTotalBeatCache.reset();
  bannerInfos.clear();
  if (!eventTopCacheInfo) return;
  const auto& counts = eventTopCacheInfo->total_beats;
  // Counts of other types are passed over; the first that fits wins, and without one the optional
  // stays empty.
  const auto count = std::ranges::find_if(counts, [](const cache::EventTotalBeatCache& cache) {
    return cache.event_type == ZunEventType::TotalBeatBoss || cache.event_type == ZunEventType::TotalBeatWorldPoint;
  });
  if (count != counts.end()) eventTotalBeatCache = *count;
  for (const cache::EventRelationEventTopCache& related : eventTopCacheInfo->relation_event_tops) {
    std::ranges::copy_if(related.event_topids, std::back_inserter(bannerInfos), [](int32_t id) { return id > 0; });
  }
}

void WorldStepupCountManager::SendGetWorldStepupCountTop(int32_t event_topid,
                                                         const engine::Callback<void(const TopData& data)>& cb,
                                                         const Refused& warning) {
  // The request is dropped here without running either callback.
  if (GameManager::isValid() && GameManager::instance()->IsHomeReturn()) return;
  bannerInfos.clear();
  // An empty reply sent through Receive resets the lists, flags and nowStep together. It also
  // lands in topData, hence the null right after.
  Receive(std::make_shared<proto::GetEventWorldStepupCountTopReceiveData>());
  topData = nullptr;
  SetEventTopCache(event_topid);
  SocialsvProtoGen::Send(proto::GetEventWorldStepupCountTopSendData{event_topid},
                         {this,
                          [this, cb](const TopData& reply) {
                            Receive(reply);
                            cb(reply);
                          }},
                         warning);
}

void WorldStepupCountManager::Receive(const TopData& data) {
  topData = data;
  gotRewards = data->received_rewards;
  showGotReward = !gotRewards.empty();
  std::ranges::stable_sort(gotRewards, {}, &proto::EventStepupCountRewardInfo::step);
  stepInfo = sortedStepInfo = data->stepups;
  std::ranges::stable_sort(stepInfo, {}, &proto::EventStepupCountInfo::step);
  // With steps 1 and 2 cleared and 3 and 4 open, this gives 3, 4, 1, 2.
  std::ranges::stable_sort(sortedStepInfo, {}, [](const auto& step) { return std::tuple(step.is_clear, step.step); });
  showRewardButton = std::ranges::any_of(stepInfo, [](const auto& step) { return step.rewards.size() > 1; });
  // Relies on the sort above: the first open step found is then the lowest.
  const auto next = std::ranges::find(stepInfo, 0, &proto::EventStepupCountInfo::is_clear);
  nowStep = stepInfo.empty() ? 0 : next == stepInfo.end() ? -1 : next->step;
}

int32_t WorldStepupCountManager::GetAvailableEventId() {
  for (const auto& top : DiffResultDataManagerGen::Current().event_top_cache()) {
    const bool counts = !top->total_beats.empty() && ScheduleSimpleEx::Available(top->schedule);
    // This is the id of the count's event, not the top id that SetEventTopCache takes.
    if (counts) return top->total_beats[0].eventid;
  }
  return 0;
}
