#pragma once

#include <cstdint>

#include "records/enums/Rewards.h"

namespace proto {
struct ServerConstInfo;
}

bool IsMoney(RewardType type);

// How much of a money a player may hold. Client and servers reckon alike.
struct MoneyLimit {
  int64_t most = 0;
  bool isCut = false; // what is above it is lost; the present box takes that of others

  static MoneyLimit Of(const proto::ServerConstInfo& constants, RewardType type);
};
