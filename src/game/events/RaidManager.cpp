#include "game/events/RaidManager.h"

#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/player/ServerConst.h"
#include "records/player/User.h"

int32_t RaidManager::DifficultyOf(const proto::EventRaidInfo& info) {
  return info.raid.raidid % 100;
}

void RaidManager::OnCreated() {
  ComponentSingleton::OnCreated();
  replies_ = SocialsvProtoGen::onCommonResultRecvCall.Connect({this, &RaidManager::OnCommonResultRecvCall});
}

void RaidManager::OnCommonResultRecvCall(const proto::CommonResultReceiveData* data) {
  if (!data || data->result_info.empty()) return;
  for (proto::EventRaidInfo raid : data->result_info.front().new_raids) {
    if (!isHideRaidCutIn()) {
      if (!newRaidInfo) {
        newRaidInfo = std::move(raid);
        continue;
      }
      if (DifficultyOf(*newRaidInfo) < DifficultyOf(raid)) std::swap(*newRaidInfo, raid);
    }
    newOtherRaidInfo.push_back(std::move(raid));
  }
}

bool RaidManager::isHideRaidCutIn() {
  return PlayerPrefsWrapper::GetInt("HIDE_RAID") == 1;
}

bool RaidManager::IsFull() {
  const auto* player = DiffResultDataManagerGen::Current();
  const auto constants = player ? player->server_const() : nullptr;
  const auto battles = player ? player->user_raid_battle_count_cache() : nullptr;
  return constants && battles && constants->event_raid_battle_max > 0 &&
         battles->count >= constants->event_raid_battle_max;
}
