/*
 * Covers a co-op event from its top page through finding a room, starting, ending and collecting
 * rewards, and adds the ranking views. Starting sends a coopid and a deck, but ending sends
 * nothing, so the run being ended is not identified by the request itself. Rankings are asked for
 * by event_topid, with a season for the single-season calls and a guildid for the guild member
 * calls. Their replies share one element type, so the same code can walk all of the ranking lists.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "engine/describe/Description.h"
#include "records/data/Arena.h"
#include "records/data/EventGachas.h"
#include "records/data/Rankings.h"

// The flood co-op event.

namespace proto {

struct GetEventFloodCoopTopSendData {
  static constexpr int Method = 94;
  using Reply = struct GetEventFloodCoopTopReceiveData;
  int32_t event_topid = 0;
  DESCRIBE(GetEventFloodCoopTopSendData, event_topid)
};

struct GetEventFloodCoopTopReceiveData {
  EventFloodCoopInfo event_info;
  std::vector<CoopInfo> coops;
  std::vector<CoopHistoryInfo> histories;
  // This is a list, so an empty one is possible and must be handled before the first element is
  // read. The is_finish flag in the end reply is a plain value instead.
  std::vector<int8_t> exists_coop_rescue;
  std::vector<EventFloodCoopSeasonInfo> season_infos;
  // The three ranking lists have the same element type, so the compiler will not notice if two of
  // them are swapped.
  std::vector<EventFloodCoopRankingRankInfo> ranking_infos;
  std::vector<EventFloodCoopRankingRankInfo> guild_ranking_infos;
  std::vector<EventFloodCoopRankingRankInfo> guild_total_ranking_infos;
  DESCRIBE(GetEventFloodCoopTopReceiveData, event_info, coops, histories, exists_coop_rescue, season_infos,
           ranking_infos, guild_ranking_infos, guild_total_ranking_infos)
};

struct GetEventFloodCoopRescueRoomListSendData {
  static constexpr int Method = 95;
  using Reply = struct GetEventFloodCoopRescueRoomListReceiveData;
  DESCRIBE(GetEventFloodCoopRescueRoomListSendData)
};

struct GetEventFloodCoopRescueRoomListReceiveData {
  // The search reply uses the same room type, so rooms from either source can be handled alike.
  std::vector<CoopRoomInfo> rooms;
  DESCRIBE(GetEventFloodCoopRescueRoomListReceiveData, rooms)
};

struct SearchEventFloodCoopRoomSendData {
  static constexpr int Method = 96;
  using Reply = struct SearchEventFloodCoopRoomReceiveData;
  int32_t room_number = 0;
  DESCRIBE(SearchEventFloodCoopRoomSendData, room_number)
};

struct SearchEventFloodCoopRoomReceiveData {
  // A search by one room number still yields a list, so handle zero rooms and do not assume
  // exactly one.
  std::vector<CoopRoomInfo> rooms;
  DESCRIBE(SearchEventFloodCoopRoomReceiveData, rooms)
};

struct StartEventFloodCoopSendData {
  static constexpr int Method = 97;
  using Reply = struct StartEventFloodCoopReceiveData;
  int32_t coopid = 0;
  int32_t select_deckid = 0;
  DESCRIBE(StartEventFloodCoopSendData, coopid, select_deckid)
};

struct StartEventFloodCoopReceiveData {
  // Zero is also the initial value, so a 0 here cannot be told apart from a field that was never
  // filled.
  int32_t close_time = 0;
  DESCRIBE(StartEventFloodCoopReceiveData, close_time)
};

struct EndEventFloodCoopSendData {
  static constexpr int Method = 98;
  using Reply = struct EndEventFloodCoopReceiveData;
  DESCRIBE(EndEventFloodCoopSendData)
};

struct EndEventFloodCoopReceiveData {
  // int8_t is a character type in practice, so cast it to int before streaming it, or a 1 prints
  // as a control character.
  int8_t is_finish = 0;
  DESCRIBE(EndEventFloodCoopReceiveData, is_finish)
};

struct ReceiveEventFloodCoopRewardListSendData {
  static constexpr int Method = 99;
  using Reply = struct ReceiveEventFloodCoopRewardListReceiveData;
  // One request can name several histories, identified by time and not by an id.
  std::vector<int32_t> history_times;
  DESCRIBE(ReceiveEventFloodCoopRewardListSendData, history_times)
};

struct ReceiveEventFloodCoopRewardListReceiveData {
  EventFloodCoopSeasonInfo season_info;
  std::vector<EventFloodCoopInfo> event_infos;
  // The element type differs from the CoopHistoryInfo used for histories in the top reply, so keep
  // the two apart.
  std::vector<CoopReceiveHistoryInfo> receive_histories;
  // Shares its type with coops in the top reply, which lets held co-op entries be updated from
  // here.
  std::vector<CoopInfo> coops;
  DESCRIBE(ReceiveEventFloodCoopRewardListReceiveData, season_info, event_infos, receive_histories, coops)
};

struct GetEventFloodCoopSeasonRankingSendData {
  static constexpr int Method = 100;
  using Reply = struct GetEventFloodCoopSeasonRankingReceiveData;
  int32_t event_topid = 0;
  int32_t season = 0;
  DESCRIBE(GetEventFloodCoopSeasonRankingSendData, event_topid, season)
};

struct GetEventFloodCoopSeasonRankingReceiveData {
  std::vector<RankingInfo> ranking_rank_infos;
  DESCRIBE(GetEventFloodCoopSeasonRankingReceiveData, ranking_rank_infos)
};

struct GetEventFloodCoopGuildSeasonRankingSendData {
  static constexpr int Method = 101;
  using Reply = struct GetEventFloodCoopGuildSeasonRankingReceiveData;
  int32_t event_topid = 0;
  int32_t season = 0;
  DESCRIBE(GetEventFloodCoopGuildSeasonRankingSendData, event_topid, season)
};

struct GetEventFloodCoopGuildSeasonRankingReceiveData {
  // Sent beside the ranking in the two guild season replies; the plain season ranking and the
  // guild member rankings have no such field.
  int64_t user_high_score = 0;
  std::vector<RankingInfo> ranking_rank_infos;
  DESCRIBE(GetEventFloodCoopGuildSeasonRankingReceiveData, user_high_score, ranking_rank_infos)
};

struct GetEventFloodCoopGuildSeasonTotalRankingSendData {
  static constexpr int Method = 102;
  using Reply = struct GetEventFloodCoopGuildSeasonTotalRankingReceiveData;
  // There is no season field: the total view is chosen by the method number, not by a special
  // season value.
  int32_t event_topid = 0;
  DESCRIBE(GetEventFloodCoopGuildSeasonTotalRankingSendData, event_topid)
};

struct GetEventFloodCoopGuildSeasonTotalRankingReceiveData {
  int64_t user_high_score = 0;
  std::vector<RankingInfo> ranking_rank_infos;
  DESCRIBE(GetEventFloodCoopGuildSeasonTotalRankingReceiveData, user_high_score, ranking_rank_infos)
};

struct GetEventFloodCoopGuildMemberSeasonRankingSendData {
  static constexpr int Method = 103;
  using Reply = struct GetEventFloodCoopGuildMemberSeasonRankingReceiveData;
  // Guild ids are 64-bit while event_topid and season are 32-bit, so passing one through an
  // int32_t could cut it short.
  int64_t guildid = 0;
  int32_t event_topid = 0;
  int32_t season = 0;
  DESCRIBE(GetEventFloodCoopGuildMemberSeasonRankingSendData, guildid, event_topid, season)
};

struct GetEventFloodCoopGuildMemberSeasonRankingReceiveData {
  std::vector<RankingInfo> ranking_rank_infos;
  DESCRIBE(GetEventFloodCoopGuildMemberSeasonRankingReceiveData, ranking_rank_infos)
};

struct GetEventFloodCoopGuildMemberSeasonTotalRankingSendData {
  static constexpr int Method = 104;
  using Reply = struct GetEventFloodCoopGuildMemberSeasonTotalRankingReceiveData;
  int64_t guildid = 0;
  int32_t event_topid = 0;
  DESCRIBE(GetEventFloodCoopGuildMemberSeasonTotalRankingSendData, guildid, event_topid)
};

struct GetEventFloodCoopGuildMemberSeasonTotalRankingReceiveData {
  std::vector<RankingInfo> ranking_rank_infos;
  DESCRIBE(GetEventFloodCoopGuildMemberSeasonTotalRankingReceiveData, ranking_rank_infos)
};

} // namespace proto
