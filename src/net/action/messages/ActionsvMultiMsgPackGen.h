#pragma once

#include <cstdint>

#include "net/action/messages/CommonMsgPackGen.h"

// A co-op room before and after its battle.
struct ActionsvMultiMsgPackGen {
  struct EnableForceStart : Pelmo::PoolableMsgPackData<EnableForceStart> {
    MESSAGE(EnableForceStart, 7100, Notice, Battle, Instant)
  };

  struct DisableForceStart : Pelmo::PoolableMsgPackData<DisableForceStart> {
    MESSAGE(DisableForceStart, 7101, Notice, Battle, Instant)
  };

  // Starts the battle with those who are there, while that is enabled.
  struct ForceStart : Pelmo::PoolableMsgPackData<ForceStart> {
    MESSAGE(ForceStart, 7102, Request, Battle, Instant)
  };

  // Lets the server send further players into the room.
  struct PermitMatching : Pelmo::PoolableMsgPackData<PermitMatching> {
    int8_t enable = 0;
    MESSAGE(PermitMatching, 7103, Request, Battle, Instant, enable)
  };

  struct PermitMatchingRes : Pelmo::PoolableMsgPackData<PermitMatchingRes> {
    CommonMsgPackGen::Res res;
    MESSAGE(PermitMatchingRes, 7104, Response, Battle, Instant, res)
  };

  struct EnablePermitMatching : Pelmo::PoolableMsgPackData<EnablePermitMatching> {
    MESSAGE(EnablePermitMatching, 7105, Notice, Battle, Instant)
  };

  struct RematchLimitTime : Pelmo::PoolableMsgPackData<RematchLimitTime> {
    uint32_t rematch_limit_time = 0; // Unix time; 0 for none
    MESSAGE(RematchLimitTime, 7106, Notice, Battle, Instant, rematch_limit_time)
  };
};
MESSAGE_GROUP(ActionsvMulti, EnableForceStart, DisableForceStart, ForceStart, PermitMatching, PermitMatchingRes,
              EnablePermitMatching, RematchLimitTime)
