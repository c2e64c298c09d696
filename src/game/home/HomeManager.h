#pragma once

#include <memory>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/ShopTables.h"

namespace proto {
struct EventTopCacheInfo;
}

// The state of the home screen. Start-up adds it to the main object.
class HomeManager : public ComponentSingleton<HomeManager> {
 public:
  // The events that home shows.
  struct EventData {
    std::shared_ptr<proto::EventTopCacheInfo> eventTopInfo;
  };
  std::vector<EventData> eventDatas;

  // There is a campaign that the player hasn't looked at yet.
  static bool isCampaignBadge() { return PlayerPrefsWrapper::GetBool("isCampaignBadgeKey", true); }
  static void SetIsCampaignBadge(bool isOn) { PlayerPrefsWrapper::SetBool("isCampaignBadgeKey", isOn); }

  // Also when the player never had that pass.
  static bool IsExpiredSeasonPass(SeasonPassType type);

  // While the home screen is there: asks the server anew for what it shows.
  void AgainGetHome() {}

  COMPONENT(HomeManager, ComponentSingleton<HomeManager>)
};
