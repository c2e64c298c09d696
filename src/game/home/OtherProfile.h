#pragma once

#include <cstdint>
#include <memory>

namespace proto {
struct GetUserProfileReceiveData;
}

// What the page "ProfileOther" is opened with: another player, as the server has told of them.
struct OtherProfile {
  std::shared_ptr<proto::GetUserProfileReceiveData> reply;
  int32_t userid = 0;
  bool isJoinRequest = false; // they want to join the player's guild
};
void Open(const OtherProfile& with);
