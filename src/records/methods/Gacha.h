/*
 * Describes the regular gacha calls, from listing and detail to drawing, box reset, history and
 * point trade. Most of them are tied together by gachaid, but the list request takes no fields and
 * the point trade names a lineupid. Draws return box and point state, resets return box state and
 * trades return point state, so a caller can update those without listing again.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "engine/describe/Description.h"
#include "records/data/Common.h"
#include "records/data/Gacha.h"
#include "records/enums/Gacha.h"
#include "records/enums/Rewards.h"

// Gachas.

namespace proto {

struct GetGachaListSendData {
  static constexpr int Method = 145;
  using Reply = struct GetGachaListReceiveData;
  DESCRIBE(GetGachaListSendData)
};

struct GetGachaListReceiveData {
  std::vector<GachaInfo> gacha_list;
  DESCRIBE(GetGachaListReceiveData, gacha_list)
};

struct GetGachaDetailSendData {
  static constexpr int Method = 146;
  using Reply = struct GetGachaDetailReceiveData;
  int32_t gachaid = 0;
  DESCRIBE(GetGachaDetailSendData, gachaid)
};

struct GetGachaDetailReceiveData {
  std::vector<GachaDetailPlayInfo> plays;
  DESCRIBE(GetGachaDetailReceiveData, plays)
};

struct ExecuteGachaSendData {
  static constexpr int Method = 147;
  using Reply = struct ExecuteGachaReceiveData;
  int32_t gachaid = 0;
  // The braces zero the value, so an unset request does not hold garbage. The id below is a
  // separate field, so set the two together.
  GachaPayType gacha_pay_type{};
  int32_t gacha_pay_typeid = 0;
  int32_t play_index = 0;
  int32_t exec_num = 0;
  DESCRIBE(ExecuteGachaSendData, gachaid, gacha_pay_type, gacha_pay_typeid, play_index, exec_num)
};

struct ExecuteGachaReceiveData {
  GachaPlayInfo play_info;
  std::vector<cache::RewardCommon> rewards;
  // Held apart from rewards, with nothing to keep the lengths equal; compare sizes before pairing
  // them by index.
  std::vector<Rarity> min_rarities;
  std::vector<cache::GachaBonus> bonuses;
  // A list here but a single GachaBoxInfo in the reset reply, so only this one can be empty.
  std::vector<GachaBoxInfo> box_info;
  std::vector<GachaPointInfo> point_info;
  DESCRIBE(ExecuteGachaReceiveData, play_info, rewards, min_rarities, bonuses, box_info, point_info)
};

struct ResetGachaBoxSendData {
  static constexpr int Method = 148;
  using Reply = struct ResetGachaBoxReceiveData;
  int32_t gachaid = 0;
  DESCRIBE(ResetGachaBoxSendData, gachaid)
};

struct ResetGachaBoxReceiveData {
  GachaBoxInfo box_info;
  DESCRIBE(ResetGachaBoxReceiveData, box_info)
};

struct GetGachaHistorySendData {
  static constexpr int Method = 149;
  using Reply = struct GetGachaHistoryReceiveData;
  int32_t gachaid = 0;
  DESCRIBE(GetGachaHistorySendData, gachaid)
};

struct GetGachaHistoryReceiveData {
  std::vector<GachaHistoryInfo> histories;
  DESCRIBE(GetGachaHistoryReceiveData, histories)
};

struct ExecuteGachaPointTradeSendData {
  static constexpr int Method = 150;
  using Reply = struct ExecuteGachaPointTradeReceiveData;
  int64_t lineupid = 0;
  DESCRIBE(ExecuteGachaPointTradeSendData, lineupid)
};

struct ExecuteGachaPointTradeReceiveData {
  cache::RewardCommon reward;
  std::vector<GachaPointInfo> point_info;
  DESCRIBE(ExecuteGachaPointTradeReceiveData, reward, point_info)
};

} // namespace proto
