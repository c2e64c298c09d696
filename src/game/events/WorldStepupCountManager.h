#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "engine/base/Callback.h"
#include "net/social/Refused.h"
#include "records/data/EventGachas.h"
#include "records/data/EventTops.h"

namespace proto {
struct EventTopCacheInfo;
struct GetEventWorldStepupCountTopReceiveData;
} // namespace proto

// An event in which all players count together: each step that they reach has rewards for everybody. Start-up adds it
// to the main object.
class WorldStepupCountManager : public ComponentSingleton<WorldStepupCountManager> {
 public:
  using TopData = std::shared_ptr<const proto::GetEventWorldStepupCountTopReceiveData>;

  // The chosen event, what it counts, and the events that belong to it; nothing for none.
  std::shared_ptr<const proto::EventTopCacheInfo> eventTopCacheInfo;
  std::optional<cache::EventTotalBeatCache> eventTotalBeatCache;
  std::vector<int32_t> bannerInfos;
  void SetEventTopCache(int32_t event_topid);

  // What the server told of it last.
  TopData topData;
  std::vector<proto::EventStepupCountInfo> stepInfo;         // from the first step on
  std::vector<proto::EventStepupCountInfo> sortedStepInfo;   // those that aren't reached yet come first
  std::vector<proto::EventStepupCountRewardInfo> gotRewards; // since the last time
  int32_t nowStep = 0;                                       // the one to be reached next; -1 when there is none left
  bool showGotReward = false;                                // until ResetShowRewardsFlag
  bool showRewardButton = false;                             // a step has several rewards
  void SendGetWorldStepupCountTop(int32_t event_topid, const engine::Callback<void(const TopData& data)>& cb,
                                  const Refused& warning);
  void ResetShowRewardsFlag() { showGotReward = false; }

  // Whose points players collect now; 0 for none.
  static int32_t GetAvailableEventId();

  COMPONENT(WorldStepupCountManager, ComponentSingleton<WorldStepupCountManager>)

 private:
  void Receive(const TopData& data);
};
