/*
 * Describes the calls for event competitions, training competitions and co-op play. The two kinds
 * of competition follow the same path: fetch the list, save a condition setting, start with a
 * competition and a deck, then end and read the result. Co-op has its own lists, room search,
 * start and end, followed by collecting rewards and buying stamina. End requests carry no id, so
 * they depend on the start call made before them.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "engine/describe/Description.h"
#include "records/data/Arena.h"
#include "records/data/Common.h"
#include "records/enums/Arena.h"

// Competitions and co-op.

namespace proto {

struct GetEventCompetitionTopSendData {
  static constexpr int Method = 60;
  using Reply = struct GetEventCompetitionTopReceiveData;
  // Event competitions are fetched for one event. The training counterpart has no such field and
  // asks for its list without a filter.
  int32_t event_topid = 0;
  DESCRIBE(GetEventCompetitionTopSendData, event_topid)
};

struct GetEventCompetitionTopReceiveData {
  std::vector<CompetitionInfo> infos;
  DESCRIBE(GetEventCompetitionTopReceiveData, infos)
};

struct SaveCompetitionConditionSettingSendData {
  static constexpr int Method = 61;
  using Reply = struct SaveCompetitionConditionSettingReceiveData;
  int32_t competitionid = 0;
  // The complete setting of one competition. The reply is empty, so the caller has to keep its own
  // copy to show what was saved.
  cache::CompetitionConditionSetting setting;
  DESCRIBE(SaveCompetitionConditionSettingSendData, competitionid, setting)
};

struct SaveCompetitionConditionSettingReceiveData {
  DESCRIBE(SaveCompetitionConditionSettingReceiveData)
};

struct StartBattleEventCompetitionSendData {
  static constexpr int Method = 62;
  using Reply = struct StartBattleEventCompetitionReceiveData;
  // Sent here and not repeated at the end of the battle, so the pair of competition and deck is
  // fixed by this call.
  int32_t competitionid = 0;
  int32_t select_deckid = 0;
  DESCRIBE(StartBattleEventCompetitionSendData, competitionid, select_deckid)
};

struct StartBattleEventCompetitionReceiveData {
  DESCRIBE(StartBattleEventCompetitionReceiveData)
};

struct EndBattleEventCompetitionSendData {
  static constexpr int Method = 63;
  using Reply = struct EndBattleEventCompetitionReceiveData;
  DESCRIBE(EndBattleEventCompetitionSendData)
};

struct EndBattleEventCompetitionReceiveData {
  // Same type as the training result, so one function can show both.
  EndBattleCompetitionInfo result;
  DESCRIBE(EndBattleEventCompetitionReceiveData, result)
};

struct GetTrainingCompetitionTopSendData {
  // Training calls are numbered 4 above their event counterparts: 60 to 63 become 64 to 67. Unlike
  // the arena trinity, they have reply types of their own, so a field added to one side doesn't
  // appear on the other.
  static constexpr int Method = 64;
  using Reply = struct GetTrainingCompetitionTopReceiveData;
  DESCRIBE(GetTrainingCompetitionTopSendData)
};

struct GetTrainingCompetitionTopReceiveData {
  std::vector<CompetitionInfo> infos;
  DESCRIBE(GetTrainingCompetitionTopReceiveData, infos)
};

struct SaveTrainingCompetitionConditionSettingSendData {
  static constexpr int Method = 65;
  using Reply = struct SaveTrainingCompetitionConditionSettingReceiveData;
  int32_t competitionid = 0;
  cache::CompetitionConditionSetting setting;
  DESCRIBE(SaveTrainingCompetitionConditionSettingSendData, competitionid, setting)
};

struct SaveTrainingCompetitionConditionSettingReceiveData {
  DESCRIBE(SaveTrainingCompetitionConditionSettingReceiveData)
};

struct StartBattleTrainingCompetitionSendData {
  static constexpr int Method = 66;
  using Reply = struct StartBattleTrainingCompetitionReceiveData;
  int32_t competitionid = 0;
  int32_t select_deckid = 0;
  DESCRIBE(StartBattleTrainingCompetitionSendData, competitionid, select_deckid)
};

struct StartBattleTrainingCompetitionReceiveData {
  DESCRIBE(StartBattleTrainingCompetitionReceiveData)
};

struct EndBattleTrainingCompetitionSendData {
  static constexpr int Method = 67;
  using Reply = struct EndBattleTrainingCompetitionReceiveData;
  DESCRIBE(EndBattleTrainingCompetitionSendData)
};

struct EndBattleTrainingCompetitionReceiveData {
  EndBattleCompetitionInfo result;
  DESCRIBE(EndBattleTrainingCompetitionReceiveData, result)
};

struct GetCoopListSendData {
  static constexpr int Method = 68;
  using Reply = struct GetCoopListReceiveData;
  DESCRIBE(GetCoopListSendData)
};

struct GetCoopListReceiveData {
  std::vector<CoopInfo> coops;
  std::vector<CoopHistoryInfo> histories;
  // A list of flags, not a single one, so it can also be empty. Don't read the first element
  // without checking.
  std::vector<int8_t> exists_coop_rescue;
  DESCRIBE(GetCoopListReceiveData, coops, histories, exists_coop_rescue)
};

struct GetCoopRescueRoomListSendData {
  static constexpr int Method = 69;
  using Reply = struct GetCoopRescueRoomListReceiveData;
  DESCRIBE(GetCoopRescueRoomListSendData)
};

struct GetCoopRescueRoomListReceiveData {
  // Same element type as the result of SearchCoopRoom, so both can fill one room list.
  std::vector<CoopRoomInfo> rooms;
  DESCRIBE(GetCoopRescueRoomListReceiveData, rooms)
};

struct SearchCoopRoomSendData {
  static constexpr int Method = 70;
  using Reply = struct SearchCoopRoomReceiveData;
  // An int32_t keeps no leading zeros: a room typed as 0042 is sent as 42, and any padding has to
  // be added again for display.
  int32_t room_number = 0;
  DESCRIBE(SearchCoopRoomSendData, room_number)
};

struct SearchCoopRoomReceiveData {
  // May be empty when no room is found, so a failed search needs no separate flag.
  std::vector<CoopRoomInfo> rooms;
  DESCRIBE(SearchCoopRoomReceiveData, rooms)
};

struct StartCoopSendData {
  static constexpr int Method = 71;
  using Reply = struct StartCoopReceiveData;
  int32_t coopid = 0;
  int32_t select_deckid = 0;
  DESCRIBE(StartCoopSendData, coopid, select_deckid)
};

struct StartCoopReceiveData {
  // The only start call in this group with something in its reply; the two competition starts are
  // answered empty.
  int32_t close_time = 0;
  DESCRIBE(StartCoopReceiveData, close_time)
};

struct EndCoopSendData {
  static constexpr int Method = 72;
  using Reply = struct EndCoopReceiveData;
  DESCRIBE(EndCoopSendData)
};

struct EndCoopReceiveData {
  // Read this before treating the co-op as over, since the reply to an end request can also say
  // that it isn't finished.
  int8_t is_finish = 0;
  DESCRIBE(EndCoopReceiveData, is_finish)
};

struct ReceiveCoopRewardListSendData {
  static constexpr int Method = 73;
  using Reply = struct ReceiveCoopRewardListReceiveData;
  // Picks the histories to collect by their times, several in one call. An empty list names none.
  std::vector<int32_t> history_times;
  DESCRIBE(ReceiveCoopRewardListSendData, history_times)
};

struct ReceiveCoopRewardListReceiveData {
  std::vector<CoopReceiveHistoryInfo> receive_histories;
  // This and the next list hold one byte per flag, and the struct doesn't tie their lengths to
  // receive_histories. Check the sizes before using one index for all three.
  std::vector<int8_t> is_present_box;
  std::vector<int8_t> is_rune_rankup_item_money_converted;
  DESCRIBE(ReceiveCoopRewardListReceiveData, receive_histories, is_present_box, is_rune_rankup_item_money_converted)
};

struct BuyCoopStaminaSendData {
  static constexpr int Method = 74;
  using Reply = struct BuyCoopStaminaReceiveData;
  int32_t pay_point = 0;
  DESCRIBE(BuyCoopStaminaSendData, pay_point)
};

struct BuyCoopStaminaReceiveData {
  // A reason type of its own, apart from those for stamina and arena plays. Look here before
  // adding the bought stamina.
  std::vector<HealCoopStaminaPayPointCancelReason> cancel_reason;
  DESCRIBE(BuyCoopStaminaReceiveData, cancel_reason)
};

struct GetRandomRewardSimpleSendData {
  static constexpr int Method = 75;
  using Reply = struct GetRandomRewardSimpleReceiveData;
  // Unsigned and 8 bits wide, so 255 is the most one request can ask for. Assigning more wraps
  // silently: 256 becomes 0 and 300 becomes 44.
  uint8_t num = 0;
  uint8_t is_all_random = 0;
  DESCRIBE(GetRandomRewardSimpleSendData, num, is_all_random)
};

struct GetRandomRewardSimpleReceiveData {
  // The number of entries isn't stated separately; go by the size of the list rather than by the
  // num that was asked for.
  std::vector<cache::RewardSimple> rewards;
  DESCRIBE(GetRandomRewardSimpleReceiveData, rewards)
};

} // namespace proto
