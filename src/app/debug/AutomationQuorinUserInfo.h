#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Value.h"

// What an automatic test may ask about the player. The query's name stands at position 1 of a call.
class AutomationQuorinUserInfo {
 public:
  struct UserInfo {
    std::string name;
    int64_t paypoint = 0; // the two below together
    int64_t chargesPaypoint = 0;
    int64_t freePaypoint = 0;
  };

  engine::Value GetInfo(const std::vector<engine::Value>& args) const; // a shared UserInfo, or the sum of points

  UserInfo GetUserInfo() const;
  int64_t GetPayPoint() const { return GetUserInfo().paypoint; }
};
