/*
 * Describes the requests and replies of the recapture battle event, ids 137 to 144, as one pair of
 * records for each method. A SendData carries its id in Method and names its answer in Reply, so
 * code that is given just the request type finds both at compile time. A location and a deck go
 * out with the start, the outcome comes with the reply to the end, and the top, log and ranking
 * requests carry the keys of what they ask for. DESCRIBE repeats the fields of a record in the
 * order of their declaration, so a new field has to be written in both places.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "engine/describe/Description.h"
#include "records/data/Battle.h"
#include "records/data/Common.h"
#include "records/data/Decks.h"
#include "records/data/GuildBattles.h"
#include "records/data/Rankings.h"
#include "records/enums/Battle.h"
#include "records/enums/EventBattles.h"

// The recapture battle event.

namespace proto {

struct GetEventRecaptureBattleTopSendData {
  // Being static, the id adds no data to the record. It is the method's place in the table of
  // SocialMethods.cpp, counted from zero, so it can't be changed on its own.
  static constexpr int Method = 137;
  using Reply = struct GetEventRecaptureBattleTopReceiveData;
  int32_t event_topid = 0;
  DESCRIBE(GetEventRecaptureBattleTopSendData, event_topid)
};

// The Reply alias above has already declared this name in proto as an incomplete type, and this
// definition completes it. Renaming the struct here alone would still compile at the alias, but
// leave Reply naming a type without a body.
struct GetEventRecaptureBattleTopReceiveData {
  RecaptureBattleInfo recapture_battle;
  std::vector<RecaptureBattleLocationInfo> locations;
  int32_t total_gauge = 0;
  int32_t prev_total_gauge = 0;
  int32_t last_battle_number = 0;
  // A vector of flags can be empty, which a plain int8_t couldn't show, so look at the size before
  // reading element 0. The same goes for is_new_guild_chat.
  std::vector<int8_t> is_reset_deck_used;
  // These card ids are 64 bits wide, while event_topid and select_deckid are 32; keeping one in an
  // int32_t could cut it off.
  std::vector<int64_t> used_battle_card_uniqids;
  std::vector<int64_t> used_assist_card_uniqids;
  std::vector<cache::UserDeckRecentlyUsed> recently_used_decks;
  std::vector<int32_t> guild_stamina_trade_rank_need_total_gauge;
  std::vector<RecaptureBattleCompleteRewardInfo> received_rewards;
  std::vector<int8_t> is_new_guild_chat;
  int32_t prev_top_time = 0;
  DESCRIBE(GetEventRecaptureBattleTopReceiveData, recapture_battle, locations, total_gauge, prev_total_gauge,
           last_battle_number, is_reset_deck_used, used_battle_card_uniqids, used_assist_card_uniqids,
           recently_used_decks, guild_stamina_trade_rank_need_total_gauge, received_rewards, is_new_guild_chat,
           prev_top_time)
};

struct StartEventRecaptureBattleSendData {
  static constexpr int Method = 138;
  using Reply = struct StartEventRecaptureBattleReceiveData;
  // Both ids start at 0 and nothing in the record tells an unset id from a 0 that was meant, so
  // fill in both before sending.
  int32_t recapture_battle_locationid = 0;
  int32_t select_deckid = 0;
  DESCRIBE(StartEventRecaptureBattleSendData, recapture_battle_locationid, select_deckid)
};

struct StartEventRecaptureBattleReceiveData {
  // Either list may be empty whatever the other holds, so check each before taking its first
  // element.
  std::vector<RecaptureBattleCancelReason> cancel_reason;
  std::vector<RecaptureBattleLocationBattleUserInfo> battle_user;
  DESCRIBE(StartEventRecaptureBattleReceiveData, cancel_reason, battle_user)
};

// The request names neither a battle nor a result; location_base and game_result in the reply tell
// which battle ended and how.
struct EndEventRecaptureBattleSendData {
  static constexpr int Method = 139;
  using Reply = struct EndEventRecaptureBattleReceiveData;
  DESCRIBE(EndEventRecaptureBattleSendData)
};

struct EndEventRecaptureBattleReceiveData {
  RecaptureBattleInfo recapture_battle;
  RecaptureBattleLocationBaseInfo location_base;
  std::vector<RecaptureBattleCancelReason> cancel_reason;
  // The braces give the zero value instead of an indeterminate one, but it looks the same as a
  // result that was read as zero.
  GameResult game_result{};
  int32_t get_gauge = 0;
  int32_t enemy_num = 0;
  int32_t enemy_max = 0;
  int32_t total_damage = 0;
  std::vector<int32_t> bonus_item_rate;
  std::vector<cache::RewardCommon> drop_rewards;
  std::vector<int8_t> is_retry;
  int64_t score = 0;
  std::vector<cache::BattleScoreCache> score_detail;
  DESCRIBE(EndEventRecaptureBattleReceiveData, recapture_battle, location_base, cancel_reason, game_result, get_gauge,
           enemy_num, enemy_max, total_damage, bonus_item_rate, drop_rewards, is_retry, score, score_detail)
};

struct GetEventRecaptureBattleLogSendData {
  static constexpr int Method = 140;
  using Reply = struct GetEventRecaptureBattleLogReceiveData;
  int32_t recapture_battleid = 0;
  int32_t number = 0;
  DESCRIBE(GetEventRecaptureBattleLogSendData, recapture_battleid, number)
};

struct GetEventRecaptureBattleLogReceiveData {
  std::vector<RecaptureBattleLogInfo> logs;
  DESCRIBE(GetEventRecaptureBattleLogReceiveData, logs)
};

// Has the same single field as the top request and the daily detail request, so the type, through
// its Method, is what tells the three apart.
struct GetEventRecaptureBattleRankingSendData {
  static constexpr int Method = 141;
  using Reply = struct GetEventRecaptureBattleRankingReceiveData;
  int32_t event_topid = 0;
  DESCRIBE(GetEventRecaptureBattleRankingSendData, event_topid)
};

struct GetEventRecaptureBattleRankingReceiveData {
  std::vector<RankingInfo> ranking_infos;
  DESCRIBE(GetEventRecaptureBattleRankingReceiveData, ranking_infos)
};

struct GetEventRecaptureBattleDailyGuildGroupRankingDetailSendData {
  static constexpr int Method = 142;
  using Reply = struct GetEventRecaptureBattleDailyGuildGroupRankingDetailReceiveData;
  int32_t event_topid = 0;
  DESCRIBE(GetEventRecaptureBattleDailyGuildGroupRankingDetailSendData, event_topid)
};

struct GetEventRecaptureBattleDailyGuildGroupRankingDetailReceiveData {
  // Shares its name with the field of the ranking reply but has another element type, so the two
  // vectors can't be exchanged.
  std::vector<EventRecaptureBattleDailyGuildGroupRankingInfo> ranking_infos;
  DESCRIBE(GetEventRecaptureBattleDailyGuildGroupRankingDetailReceiveData, ranking_infos)
};

struct GetEventRecaptureBattlePlayDailyGuildGroupRankingDaysSendData {
  static constexpr int Method = 143;
  using Reply = struct GetEventRecaptureBattlePlayDailyGuildGroupRankingDaysReceiveData;
  int32_t event_topid = 0;
  RankingType ranking_type{};
  DESCRIBE(GetEventRecaptureBattlePlayDailyGuildGroupRankingDaysSendData, event_topid, ranking_type)
};

struct GetEventRecaptureBattlePlayDailyGuildGroupRankingDaysReceiveData {
  // An entry has the type of play_day in the next request and can be passed on as it is: from {1,
  // 3}, the second day goes out as play_day 3, not as its index 1.
  std::vector<int32_t> play_days;
  DESCRIBE(GetEventRecaptureBattlePlayDailyGuildGroupRankingDaysReceiveData, play_days)
};

struct GetEventRecaptureBattlePlayDailyGuildGroupRankingDetailSendData {
  static constexpr int Method = 144;
  using Reply = struct GetEventRecaptureBattlePlayDailyGuildGroupRankingDetailReceiveData;
  int32_t event_topid = 0;
  // The event and type have to be sent again along with the day, since no record refers back to
  // the earlier request for the days.
  RankingType ranking_type{};
  int32_t play_day = 0;
  DESCRIBE(GetEventRecaptureBattlePlayDailyGuildGroupRankingDetailSendData, event_topid, ranking_type, play_day)
};

struct GetEventRecaptureBattlePlayDailyGuildGroupRankingDetailReceiveData {
  std::vector<RankingUserInfo> ranking_users;
  DESCRIBE(GetEventRecaptureBattlePlayDailyGuildGroupRankingDetailReceiveData, ranking_users)
};

} // namespace proto
