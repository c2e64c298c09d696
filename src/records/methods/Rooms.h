/*
 * Declares the records for listing, creating, reserving, finishing and replaying rooms, ids 0 to
 * 10, and for resuming a battle or giving that up, ids 55 and 56. Creating, reserving and both
 * kinds of matching answer with one RoomSvForkResponse held by value, so a client can treat these
 * replies alike. Failing a room and resuming a battle put the same type in a vector, which may be
 * empty. The records share no state, so a roomid that a later request needs has to be kept by the
 * caller.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/describe/Description.h"
#include "records/data/Battle.h"
#include "records/data/Common.h"
#include "records/enums/Battle.h"

// Rooms on the action server, and resuming a battle.

namespace proto {

struct GetActionsvRoomListSendData {
  // Zero is a real id here, so it can't stand for "no method"; SocialMethodAt refuses negative ids
  // and those past the last row, not this one.
  static constexpr int Method = 0;
  using Reply = struct GetActionsvRoomListReceiveData;
  DESCRIBE(GetActionsvRoomListSendData)
};

struct GetActionsvRoomListReceiveData {
  std::vector<cache::RoomInfo> rooms;
  DESCRIBE(GetActionsvRoomListReceiveData, rooms)
};

struct SearchActionsvRoomListSendData {
  static constexpr int Method = 1;
  using Reply = struct SearchActionsvRoomListReceiveData;
  std::string room_name;
  DESCRIBE(SearchActionsvRoomListSendData, room_name)
};

// Looks like the reply to GetActionsvRoomList but is a type of its own, because each request names
// its own Reply.
struct SearchActionsvRoomListReceiveData {
  std::vector<cache::RoomInfo> rooms;
  DESCRIBE(SearchActionsvRoomListReceiveData, rooms)
};

struct CreateActionsvRoomSendData {
  static constexpr int Method = 2;
  using Reply = struct CreateActionsvRoomReceiveData;
  WorkerType worker_type{};
  int32_t storyid = 0;
  // As a vector it can be left out: {} and {0} are different requests, so don't add a 0 just to
  // have a value.
  std::vector<int8_t> is_rematch;
  DESCRIBE(CreateActionsvRoomSendData, worker_type, storyid, is_rematch)
};

struct CreateActionsvRoomReceiveData {
  RoomSvForkResponse res;
  DESCRIBE(CreateActionsvRoomReceiveData, res)
};

struct ReserveActionsvRoomSendData {
  static constexpr int Method = 3;
  using Reply = struct ReserveActionsvRoomReceiveData;
  int64_t roomid = 0;
  // Stays empty unless the caller sets it; the record has no separate flag to say whether a
  // password was given.
  std::string passwd;
  DESCRIBE(ReserveActionsvRoomSendData, roomid, passwd)
};

struct ReserveActionsvRoomReceiveData {
  RoomSvForkResponse res;
  DESCRIBE(ReserveActionsvRoomReceiveData, res)
};

// Names no room, unlike FailedActionsvRoom, so the caller can't choose through this record which
// room is finished.
struct FinishActionsvRoomSendData {
  static constexpr int Method = 4;
  using Reply = struct FinishActionsvRoomReceiveData;
  DESCRIBE(FinishActionsvRoomSendData)
};

struct FinishActionsvRoomReceiveData {
  std::vector<cache::RewardCommon> rewards;
  std::vector<cache::RewardCommon> subgoal_rewards;
  std::vector<cache::RewardCommon> once_rewards;
  // Holds RewardSimple, while the three lists above hold RewardCommon, so it needs its own
  // handling when the rewards are shown.
  std::vector<cache::RewardSimple> subgoal_samples;
  DESCRIBE(FinishActionsvRoomReceiveData, rewards, subgoal_rewards, once_rewards, subgoal_samples)
};

struct FailedActionsvRoomSendData {
  static constexpr int Method = 5;
  using Reply = struct FailedActionsvRoomReceiveData;
  int64_t roomid = 0;
  DESCRIBE(FailedActionsvRoomSendData, roomid)
};

struct FailedActionsvRoomReceiveData {
  int8_t canceled = 0;
  // Nothing in the record ties the size of this list to canceled, so check both. An entry has the
  // same type as res in the reply to a create, and can go the same way from there.
  std::vector<RoomSvForkResponse> comeback_res;
  DESCRIBE(FailedActionsvRoomReceiveData, canceled, comeback_res)
};

struct MatchingActionsvRoomSendData {
  static constexpr int Method = 6;
  using Reply = struct MatchingActionsvRoomReceiveData;
  WorkerType worker_type{};
  DESCRIBE(MatchingActionsvRoomSendData, worker_type)
};

struct MatchingActionsvRoomReceiveData {
  RoomSvForkResponse res;
  DESCRIBE(MatchingActionsvRoomReceiveData, res)
};

// Same fields as MatchingActionsvRoom in both directions; the choice between the two lies in the
// request type, which sends id 7 instead of 6.
struct MatchingActionsvRoomOnceSendData {
  static constexpr int Method = 7;
  using Reply = struct MatchingActionsvRoomOnceReceiveData;
  WorkerType worker_type{};
  DESCRIBE(MatchingActionsvRoomOnceSendData, worker_type)
};

struct MatchingActionsvRoomOnceReceiveData {
  RoomSvForkResponse res;
  DESCRIBE(MatchingActionsvRoomOnceReceiveData, res)
};

struct ReplayActionsvRoomSendData {
  static constexpr int Method = 8;
  using Reply = struct ReplayActionsvRoomReceiveData;
  int64_t roomid = 0;
  int32_t game_count = 0;
  DESCRIBE(ReplayActionsvRoomSendData, roomid, game_count)
};

struct ReplayActionsvRoomReceiveData {
  // Take the length from size(): a zero byte inside would end a C-style read too early.
  std::string data;
  DESCRIBE(ReplayActionsvRoomReceiveData, data)
};

struct BackstageActionsvRoomSendData {
  static constexpr int Method = 9;
  using Reply = struct BackstageActionsvRoomReceiveData;
  WorkerType worker_type{};
  DESCRIBE(BackstageActionsvRoomSendData, worker_type)
};

// Empty, but it still has to be defined: std::is_empty, which SocialMethods.cpp applies to
// replies, needs a complete type.
struct BackstageActionsvRoomReceiveData {
  DESCRIBE(BackstageActionsvRoomReceiveData)
};

struct BackstageCheckResultActionsvRoomSendData {
  static constexpr int Method = 10;
  using Reply = struct BackstageCheckResultActionsvRoomReceiveData;
  WorkerType worker_type{};
  DESCRIBE(BackstageCheckResultActionsvRoomSendData, worker_type)
};

struct BackstageCheckResultActionsvRoomReceiveData {
  // The reply to BackstageActionsvRoom brings no room id; this one, asked for with a worker_type
  // as well, does.
  int64_t roomid = 0;
  DESCRIBE(BackstageCheckResultActionsvRoomReceiveData, roomid)
};

struct ComebackBattleSendData {
  // The ids jump from 10 to 55 because they count rows of the whole method table, so a number
  // missing in this header isn't free for a new record.
  static constexpr int Method = 55;
  using Reply = struct ComebackBattleReceiveData;
  DESCRIBE(ComebackBattleSendData)
};

struct ComebackBattleReceiveData {
  std::vector<RoomSvForkResponse> comeback_res;
  DESCRIBE(ComebackBattleReceiveData, comeback_res)
};

struct CancelComebackBattleSendData {
  static constexpr int Method = 56;
  using Reply = struct CancelComebackBattleReceiveData;
  DESCRIBE(CancelComebackBattleSendData)
};

struct CancelComebackBattleReceiveData {
  DESCRIBE(CancelComebackBattleReceiveData)
};

} // namespace proto
