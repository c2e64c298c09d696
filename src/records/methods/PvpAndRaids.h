/*
 * Declares the data exchanged for limited PvP battles and raid events. Both follow a start and end
 * pattern: a start request names the deck and the opponent or raid, and the end request has no
 * fields at all. Rescue raids have their own list and start calls, while the top, history and high
 * score reads are keyed by event_topid. Each send struct names its reply type, and the Method
 * numbers run from 122 to 136.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "engine/describe/Description.h"
#include "records/data/Common.h"
#include "records/data/Decks.h"
#include "records/data/PvpAndRaids.h"
#include "records/data/Rankings.h"
#include "records/enums/EventBattles.h"

// The limited PvP and raid events.

namespace proto {

struct GetEventLimitedPvpTopSendData {
  static constexpr int Method = 122;
  using Reply = struct GetEventLimitedPvpTopReceiveData;
  int32_t event_topid = 0;
  DESCRIBE(GetEventLimitedPvpTopSendData, event_topid)
};

struct GetEventLimitedPvpTopReceiveData {
  EventLimitedPvpInfo data;
  std::vector<EventLimitedPvpResult> result;
  DESCRIBE(GetEventLimitedPvpTopReceiveData, data, result)
};

struct StartEventLimitedPvpBattleSendData {
  static constexpr int Method = 123;
  using Reply = struct StartEventLimitedPvpBattleReceiveData;
  int32_t event_topid = 0;
  // Only 16 bits wide, while the raid calls use int32_t for select_deckid. A value above 32767
  // does not survive: 40000 would become -25536 on the usual platforms.
  int16_t select_deckid = 0;
  int8_t is_bstg = 0;
  int32_t battle_userid = 0;
  DESCRIBE(StartEventLimitedPvpBattleSendData, event_topid, select_deckid, is_bstg, battle_userid)
};

struct StartEventLimitedPvpBattleReceiveData {
  // A plain enum, so its zero value is also what an unfilled reply holds. The raid start reply
  // uses a vector instead, where empty and zero can be told apart.
  EventLimitedPvpBattleReason reason{};
  DESCRIBE(StartEventLimitedPvpBattleReceiveData, reason)
};

// No battle or event is named, so nothing in the request says which battle is ending; a caller
// cannot choose one here.
struct EndEventLimitedPvpBattleSendData {
  static constexpr int Method = 124;
  using Reply = struct EndEventLimitedPvpBattleReceiveData;
  DESCRIBE(EndEventLimitedPvpBattleSendData)
};

struct EndEventLimitedPvpBattleReceiveData {
  EventLimitedPvpBattleReason reason{};
  std::vector<EventLimitedPvpBattleHistoryInfo> result;
  // Old and updated scores come side by side, so the change can be worked out without a saved
  // value: old_score 1200 and upd_score 1350 give 150. The total has no old counterpart.
  int32_t old_score = 0;
  int32_t upd_score = 0;
  int32_t upd_total_score = 0;
  std::vector<int32_t> first_battle_userids;
  int32_t battle_num = 0;
  DESCRIBE(EndEventLimitedPvpBattleReceiveData, reason, result, old_score, upd_score, upd_total_score,
           first_battle_userids, battle_num)
};

struct GetEventLimitedPvpBattleHistorySendData {
  static constexpr int Method = 125;
  using Reply = struct GetEventLimitedPvpBattleHistoryReceiveData;
  int32_t event_topid = 0;
  DESCRIBE(GetEventLimitedPvpBattleHistorySendData, event_topid)
};

struct GetEventLimitedPvpBattleHistoryReceiveData {
  std::vector<EventLimitedPvpBattleHistoryInfo> histories;
  DESCRIBE(GetEventLimitedPvpBattleHistoryReceiveData, histories)
};

struct GetEventRaidTopSendData {
  static constexpr int Method = 126;
  using Reply = struct GetEventRaidTopReceiveData;
  int32_t event_topid = 0;
  DESCRIBE(GetEventRaidTopSendData, event_topid)
};

struct GetEventRaidTopReceiveData {
  int32_t boss_cardid = 0;
  int64_t high_score_point = 0;
  std::vector<int64_t> daily_high_score_points;
  std::vector<RankingRankInfo> ranking_rank_infos;
  int8_t is_raid_clear = 0;
  int8_t is_rescue_raid_clear = 0;
  std::vector<int64_t> used_battle_card_uniqids;
  std::vector<int64_t> used_assist_card_uniqids;
  std::vector<cache::UserDeckRecentlyUsed> recently_used_decks;
  DESCRIBE(GetEventRaidTopReceiveData, boss_cardid, high_score_point, daily_high_score_points, ranking_rank_infos,
           is_raid_clear, is_rescue_raid_clear, used_battle_card_uniqids, used_assist_card_uniqids, recently_used_decks)
};

struct GetEventRaidListSendData {
  static constexpr int Method = 127;
  using Reply = struct GetEventRaidListReceiveData;
  int32_t event_topid = 0;
  DESCRIBE(GetEventRaidListSendData, event_topid)
};

struct GetEventRaidListReceiveData {
  std::vector<EventRaidInfo> infos;
  DESCRIBE(GetEventRaidListReceiveData, infos)
};

struct StartEventRaidSendData {
  static constexpr int Method = 128;
  using Reply = struct StartEventRaidReceiveData;
  int64_t raid_uniqid = 0;
  int32_t select_deckid = 0;
  DESCRIBE(StartEventRaidSendData, raid_uniqid, select_deckid)
};

struct StartEventRaidReceiveData {
  // Check this before going on to the battle. The start reply has no other field, so an empty
  // vector is the sole sign that no cancel reason was given.
  std::vector<RaidCancelReason> cancel_reason;
  DESCRIBE(StartEventRaidReceiveData, cancel_reason)
};

struct EndBattleEventRaidSendData {
  static constexpr int Method = 129;
  using Reply = struct EndBattleEventRaidReceiveData;
  DESCRIBE(EndBattleEventRaidSendData)
};

struct EndBattleEventRaidReceiveData {
  std::vector<RaidCancelReason> cancel_reason;
  int64_t total_score_point = 0;
  // A vector here, although GetEventRaidTopReceiveData holds high_score_point as a plain int64_t.
  // The total above can be read directly; this one and the daily score need a test for empty
  // first.
  std::vector<int64_t> high_score_point;
  std::vector<int64_t> daily_high_score_point;
  RaidInfo raid;
  int32_t boss_cardid = 0;
  std::vector<int8_t> is_time_over;
  std::vector<int8_t> is_fix_hp_now;
  EventRaidResultInfo result_info;
  DESCRIBE(EndBattleEventRaidReceiveData, cancel_reason, total_score_point, high_score_point, daily_high_score_point,
           raid, boss_cardid, is_time_over, is_fix_hp_now, result_info)
};

struct GetResultEventRaidSendData {
  static constexpr int Method = 130;
  using Reply = struct GetResultEventRaidReceiveData;
  // Several raids can be asked for at once, but the types do not promise that result_infos has the
  // same length or order.
  std::vector<int64_t> raid_uniqids;
  DESCRIBE(GetResultEventRaidSendData, raid_uniqids)
};

struct GetResultEventRaidReceiveData {
  std::vector<EventRaidResultInfo> result_infos;
  DESCRIBE(GetResultEventRaidReceiveData, result_infos)
};

struct RescueRequestEventRaidSendData {
  static constexpr int Method = 131;
  using Reply = struct RescueRequestEventRaidReceiveData;
  int64_t raid_uniqid = 0;
  DESCRIBE(RescueRequestEventRaidSendData, raid_uniqid)
};

struct RescueRequestEventRaidReceiveData {
  DESCRIBE(RescueRequestEventRaidReceiveData)
};

struct GetEventRescueRaidListSendData {
  static constexpr int Method = 132;
  using Reply = struct GetEventRescueRaidListReceiveData;
  int32_t event_topid = 0;
  std::vector<int8_t> is_list_up;
  DESCRIBE(GetEventRescueRaidListSendData, event_topid, is_list_up)
};

struct GetEventRescueRaidListReceiveData {
  std::vector<EventRescueRaidInfo> infos;
  DESCRIBE(GetEventRescueRaidListReceiveData, infos)
};

// Has the same two fields as StartEventRaidSendData and differs in Method, 133 against 128, and in
// reply type. Choosing the wrong struct still compiles, so pick it by the list the raid_uniqid
// came from.
struct StartEventRescueRaidSendData {
  static constexpr int Method = 133;
  using Reply = struct StartEventRescueRaidReceiveData;
  int64_t raid_uniqid = 0;
  int32_t select_deckid = 0;
  DESCRIBE(StartEventRescueRaidSendData, raid_uniqid, select_deckid)
};

struct StartEventRescueRaidReceiveData {
  std::vector<RaidCancelReason> cancel_reason;
  DESCRIBE(StartEventRescueRaidReceiveData, cancel_reason)
};

struct GetEventRaidDamageRankingRewardInfoSendData {
  static constexpr int Method = 134;
  using Reply = struct GetEventRaidDamageRankingRewardInfoReceiveData;
  // A 32-bit raidid, not the 64-bit raid_uniqid used to start a raid. Rescue is a flag here,
  // whereas listing and starting have separate rescue calls.
  int32_t raidid = 0;
  int8_t is_rescue = 0;
  DESCRIBE(GetEventRaidDamageRankingRewardInfoSendData, raidid, is_rescue)
};

struct GetEventRaidDamageRankingRewardInfoReceiveData {
  std::vector<RankingRewardInfo> damage_rankings;
  DESCRIBE(GetEventRaidDamageRankingRewardInfoReceiveData, damage_rankings)
};

struct GetEventRaidRankingSendData {
  static constexpr int Method = 135;
  using Reply = struct GetEventRaidRankingReceiveData;
  int32_t event_topid = 0;
  DESCRIBE(GetEventRaidRankingSendData, event_topid)
};

struct GetEventRaidRankingReceiveData {
  std::vector<RankingInfo> ranking_infos;
  DESCRIBE(GetEventRaidRankingReceiveData, ranking_infos)
};

struct GetEventRaidDailyHighScoreListSendData {
  static constexpr int Method = 136;
  using Reply = struct GetEventRaidDailyHighScoreListReceiveData;
  int32_t event_topid = 0;
  DESCRIBE(GetEventRaidDailyHighScoreListSendData, event_topid)
};

struct GetEventRaidDailyHighScoreListReceiveData {
  // Same name and type as the field in GetEventRaidTopReceiveData, so one routine can handle both.
  // The values carry no date, so position in the vector is all there is to go by.
  std::vector<int64_t> daily_high_score_points;
  DESCRIBE(GetEventRaidDailyHighScoreListReceiveData, daily_high_score_points)
};

} // namespace proto
