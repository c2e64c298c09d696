#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "net/action/messages/CommonMsgPackGen.h"

// A user enters a room, leaves it, comes back to a battle that went on without them, and sends stamps.
struct ActionsvUserMsgPackGen {
  // With the tokens of the booking, or with those of the last JoinRes2 of the room.
  struct Join2 : Pelmo::PoolableMsgPackData<Join2> {
    int32_t userid = 0;
    int64_t roomid = 0;
    std::string auth_token;
    std::string signature;
    std::string comeback_token;
    std::string cl_ver;
    MESSAGE(Join2, 102, Request, Room, Normal, userid, roomid, auth_token, signature, comeback_token, cl_ver)
  };

  struct JoinRes2 : Pelmo::PoolableMsgPackData<JoinRes2> {
    CommonMsgPackGen::Res res;
    int32_t gameid = 0;
    std::string auth_token;
    std::string signature;
    std::string comeback_token;
    bool comeback_ready = false; // the battle is under way: ComebackReady is expected
    MESSAGE(JoinRes2, 105, Response, Room, Normal, res, gameid, auth_token, signature, comeback_token, comeback_ready)
  };

  struct Leave : Pelmo::PoolableMsgPackData<Leave> {
    MESSAGE(Leave, 103, Request, Room, Normal)
  };

  struct LeaveRes : Pelmo::PoolableMsgPackData<LeaveRes> {
    CommonMsgPackGen::Res res;
    MESSAGE(LeaveRes, 104, Response, Room, Normal, res)
  };

  // The server has put the user out of the room.
  struct ForceLeave : Pelmo::PoolableMsgPackData<ForceLeave> {
    CommonMsgPackGen::Res res;
    MESSAGE(ForceLeave, 106, Notice, Room, Normal, res)
  };

  // The user is ready to be shown what has happened.
  struct ComebackReady : Pelmo::PoolableMsgPackData<ComebackReady> {
    MESSAGE(ComebackReady, 112, Request, Room, Normal)
  };

  struct ComebackReadyRes : Pelmo::PoolableMsgPackData<ComebackReadyRes> {
    CommonMsgPackGen::Res res;
    int32_t used_pay_point = 0;
    MESSAGE(ComebackReadyRes, 113, Response, Room, Normal, res, used_pay_point)
  };

  // Little pictures that users send each other. Whose they are tells the header.
  struct Stamp : Pelmo::PoolableMsgPackData<Stamp> {
    std::vector<int32_t> stampids;
    MESSAGE(Stamp, 7110, BroadcastSv, Talk, Force, stampids)
  };
};
MESSAGE_GROUP(ActionsvUser, Join2, JoinRes2, Leave, LeaveRes, ForceLeave, ComebackReady, ComebackReadyRes, Stamp)
