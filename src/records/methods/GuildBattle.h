/*
 * Describes the calls of a guild battle event, together with two that look back at past leagues.
 * The top reply gives the broad state: scores, enemies, used cards, decks and league data. A
 * battle is then framed by a start and an end call, and the end reply repeats the scores and
 * enemies under the same names so that the caller can bring its copy up to date. The remaining
 * calls read rankings, bonuses, logs, rewards and league blocks, and one sends a prediction.
 * Nearly all requests name the event by event_topid.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/describe/Description.h"
#include "records/data/Battle.h"
#include "records/data/Common.h"
#include "records/data/Decks.h"
#include "records/data/GuildBattles.h"
#include "records/data/Rankings.h"
#include "records/enums/Cards.h"
#include "records/enums/EventBattles.h"
#include "records/enums/Events.h"

// The guild battle event.

namespace proto {

struct GetMemoriesEventGuildBattleLeagueListSendData {
  // This number and 52 lie outside the run from 105 to 121 used by the rest of the header. A
  // number belongs to its request and not to its place in the file, so moving a struct must not
  // change it.
  static constexpr int Method = 51;
  using Reply = struct GetMemoriesEventGuildBattleLeagueListReceiveData;
  DESCRIBE(GetMemoriesEventGuildBattleLeagueListSendData)
};

struct GetMemoriesEventGuildBattleLeagueListReceiveData {
  // Each element has the form that the ceremony request takes as its event_topid, one event per
  // call.
  std::vector<int32_t> event_topids;
  DESCRIBE(GetMemoriesEventGuildBattleLeagueListReceiveData, event_topids)
};

struct GetMemoriesEventGuildBattleLeagueCeremonySendData {
  static constexpr int Method = 52;
  using Reply = struct GetMemoriesEventGuildBattleLeagueCeremonyReceiveData;
  int32_t event_topid = 0;
  DESCRIBE(GetMemoriesEventGuildBattleLeagueCeremonySendData, event_topid)
};

struct GetMemoriesEventGuildBattleLeagueCeremonyReceiveData {
  // Held by value, so the object exists even if nothing filled it; its presence alone does not
  // show that a ceremony was returned.
  EventGuildBattleLeagueCeremonyInfo guild_battle_league;
  DESCRIBE(GetMemoriesEventGuildBattleLeagueCeremonyReceiveData, guild_battle_league)
};

struct GetEventGuildBattleTopSendData {
  static constexpr int Method = 105;
  using Reply = struct GetEventGuildBattleTopReceiveData;
  int32_t event_topid = 0;
  DESCRIBE(GetEventGuildBattleTopSendData, event_topid)
};

// All 22 fields are passed to DESCRIBE in the order they are declared. A new field has to be added
// in both places, because one that is only declared still compiles but remains undescribed.
struct GetEventGuildBattleTopReceiveData {
  int32_t played_daily_num = 0;
  // The count above is a plain number, but this is a list that may be empty, so test its size
  // before using it as a flag.
  std::vector<int8_t> is_updated_played_daily_num;
  // This and guild_score_point come back under the same names in the end reply, which is where
  // newer values can be taken from after a battle.
  int64_t score_point = 0;
  int64_t guild_score_point = 0;
  int32_t bonus_count = 0;
  int32_t next_bonus_count = 0;
  // The element type is shared with the bonus and element bonus replies, so the same code can
  // present all three.
  std::vector<BattleBonusCountRuleInfo> exec_bonus;
  std::string guild_name;
  int32_t guild_groupid = 0;
  std::vector<RankingRankInfo> ranking_rank_infos;
  // Value-initialised, so the field starts at zero whether or not the enum has a name for that
  // value.
  ScheduleBossType enemy_sche_boss_type{};
  // The end reply carries this list again; use that copy to replace this one and not to append to
  // it, or enemies would show twice.
  std::vector<GuildBattleEnemyInfo> enemy_infos;
  // These are 32-bit card ids, whereas the used card lists below hold 64-bit unique ids. The two
  // kinds cannot be compared with each other.
  std::vector<int32_t> stack_enemy_cardids;
  std::vector<int32_t> battle_turn_max;
  // Battle and assist cards are tracked in two lists of the same type, so mixing them up would go
  // unnoticed by the compiler. Check a card against the list for its own role.
  std::vector<int64_t> used_battle_card_uniqids;
  std::vector<int64_t> used_assist_card_uniqids;
  std::vector<cache::UserDeckRecentlyUsed> recently_used_decks;
  std::vector<GuildBattleRewardInfo> received_rewards;
  // The ranking reply has a field of the same name but another element type,
  // EventGuildBattleLeagueGroupInfo.
  std::vector<EventGuildBattleTopLeagueGroupInfo> league_group_info;
  std::vector<EventGuildBattleTopPreliminaryInfo> preliminary_info;
  std::vector<int32_t> play_last_day;
  // A single value here, unlike is_updated_played_daily_num, so a 0 may also mean that nothing was
  // filled in.
  int8_t is_rank_predicted = 0;
  DESCRIBE(GetEventGuildBattleTopReceiveData, played_daily_num, is_updated_played_daily_num, score_point,
           guild_score_point, bonus_count, next_bonus_count, exec_bonus, guild_name, guild_groupid, ranking_rank_infos,
           enemy_sche_boss_type, enemy_infos, stack_enemy_cardids, battle_turn_max, used_battle_card_uniqids,
           used_assist_card_uniqids, recently_used_decks, received_rewards, league_group_info, preliminary_info,
           play_last_day, is_rank_predicted)
};

struct UseTicketEventGuildBattleSendData {
  static constexpr int Method = 106;
  using Reply = struct UseTicketEventGuildBattleReceiveData;
  int32_t event_topid = 0;
  DESCRIBE(UseTicketEventGuildBattleSendData, event_topid)
};

struct UseTicketEventGuildBattleReceiveData {
  // The only field in this reply and in the start reply, so it is all the caller has to judge the
  // outcome by. As a list it can be empty, so do not read the first element unchecked.
  std::vector<GuildBattleCancelReason> cancel_reason;
  DESCRIBE(UseTicketEventGuildBattleReceiveData, cancel_reason)
};

struct SelectEventGuildBattleEnemySendData {
  static constexpr int Method = 107;
  using Reply = struct SelectEventGuildBattleEnemyReceiveData;
  int32_t event_topid = 0;
  int32_t enemy_cardid = 0;
  DESCRIBE(SelectEventGuildBattleEnemySendData, event_topid, enemy_cardid)
};

// The chosen enemy is not echoed back, so the caller has to remember enemy_cardid itself or read
// the top page again.
struct SelectEventGuildBattleEnemyReceiveData {
  DESCRIBE(SelectEventGuildBattleEnemyReceiveData)
};

struct StartBattleEventGuildBattleSendData {
  static constexpr int Method = 108;
  using Reply = struct StartBattleEventGuildBattleReceiveData;
  int32_t event_topid = 0;
  // Neither an enemy nor a deck is sent at the start. The enemy goes out in
  // SelectEventGuildBattleEnemy, whereas the flood co-op start carries its deck itself.
  DESCRIBE(StartBattleEventGuildBattleSendData, event_topid)
};

struct StartBattleEventGuildBattleReceiveData {
  std::vector<GuildBattleCancelReason> cancel_reason;
  DESCRIBE(StartBattleEventGuildBattleReceiveData, cancel_reason)
};

struct EndBattleEventGuildBattleSendData {
  static constexpr int Method = 109;
  using Reply = struct EndBattleEventGuildBattleReceiveData;
  // Sends nothing, not even the event_topid given at the start, so no score or result is reported
  // by this request.
  DESCRIBE(EndBattleEventGuildBattleSendData)
};

struct EndBattleEventGuildBattleReceiveData {
  // Look at this before using the scores below: they start at 0, so a 0 next to a reason may be
  // just the default.
  std::vector<GuildBattleCancelReason> cancel_reason;
  int64_t score_point = 0;
  int64_t guild_score_point = 0;
  // Comes from the cache namespace and is held by value, so it exists even when the battle was
  // cancelled.
  cache::GuildBattleResultCache result;
  std::vector<GuildBattleEnemyInfo> enemy_infos;
  DESCRIBE(EndBattleEventGuildBattleReceiveData, cancel_reason, score_point, guild_score_point, result, enemy_infos)
};

struct GetEventGuildBattleRankingSendData {
  static constexpr int Method = 110;
  using Reply = struct GetEventGuildBattleRankingReceiveData;
  int32_t event_topid = 0;
  DESCRIBE(GetEventGuildBattleRankingSendData, event_topid)
};

struct GetEventGuildBattleRankingReceiveData {
  std::vector<RankingInfo> ranking_infos;
  std::vector<EventGuildBattleLeagueGroupInfo> league_group_info;
  DESCRIBE(GetEventGuildBattleRankingReceiveData, ranking_infos, league_group_info)
};

struct GetEventGuildBattleRankingUserListSendData {
  static constexpr int Method = 111;
  using Reply = struct GetEventGuildBattleRankingUserListReceiveData;
  int32_t event_topid = 0;
  RankingType ranking_type{};
  int32_t day = 0;
  // The range is 0 to 0 until both ends are set, and the struct does not check their order, so the
  // caller supplies rank_min no greater than rank_max.
  int32_t rank_min = 0;
  int32_t rank_max = 0;
  DESCRIBE(GetEventGuildBattleRankingUserListSendData, event_topid, ranking_type, day, rank_min, rank_max)
};

struct GetEventGuildBattleRankingUserListReceiveData {
  std::vector<RankingUserInfo> ranking_users;
  DESCRIBE(GetEventGuildBattleRankingUserListReceiveData, ranking_users)
};

struct GetEventGuildBattleBonusSendData {
  static constexpr int Method = 112;
  using Reply = struct GetEventGuildBattleBonusReceiveData;
  int32_t event_topid = 0;
  DESCRIBE(GetEventGuildBattleBonusSendData, event_topid)
};

struct GetEventGuildBattleBonusReceiveData {
  std::vector<BattleBonusCountRuleInfo> bonuses;
  DESCRIBE(GetEventGuildBattleBonusReceiveData, bonuses)
};

struct GetEventGuildBattleElementBonusSendData {
  static constexpr int Method = 113;
  using Reply = struct GetEventGuildBattleElementBonusReceiveData;
  int32_t event_topid = 0;
  DESCRIBE(GetEventGuildBattleElementBonusSendData, event_topid)
};

struct GetEventGuildBattleElementBonusReceiveData {
  // One element applies to the whole reply, so the rules in element_bonuses are read together with
  // it.
  ElementType need_element_type{};
  std::vector<BattleBonusCountRuleInfo> element_bonuses;
  DESCRIBE(GetEventGuildBattleElementBonusReceiveData, need_element_type, element_bonuses)
};

struct GetEventGuildBattleDamageLogSendData {
  static constexpr int Method = 114;
  using Reply = struct GetEventGuildBattleDamageLogReceiveData;
  int32_t event_topid = 0;
  DESCRIBE(GetEventGuildBattleDamageLogSendData, event_topid)
};

struct GetEventGuildBattleDamageLogReceiveData {
  // Each element is itself a log list, so walking the damage entries takes a nested loop.
  std::vector<GuildBattleDamageLogList> lists;
  DESCRIBE(GetEventGuildBattleDamageLogReceiveData, lists)
};

struct GetEventGuildBattleDailyGuildGroupRankingDetailSendData {
  static constexpr int Method = 115;
  using Reply = struct GetEventGuildBattleDailyGuildGroupRankingDetailReceiveData;
  int32_t event_topid = 0;
  DESCRIBE(GetEventGuildBattleDailyGuildGroupRankingDetailSendData, event_topid)
};

struct GetEventGuildBattleDailyGuildGroupRankingDetailReceiveData {
  // This call has its own row type, while the play daily detail call returns RankingUserInfo; the
  // two need separate display code.
  std::vector<EventGuildBattleDailyGuildGroupRankingInfo> ranking_infos;
  DESCRIBE(GetEventGuildBattleDailyGuildGroupRankingDetailReceiveData, ranking_infos)
};

struct GetEventGuildBattlePlayDailyGuildGroupRankingDaysSendData {
  static constexpr int Method = 116;
  using Reply = struct GetEventGuildBattlePlayDailyGuildGroupRankingDaysReceiveData;
  int32_t event_topid = 0;
  RankingType ranking_type{};
  DESCRIBE(GetEventGuildBattlePlayDailyGuildGroupRankingDaysSendData, event_topid, ranking_type)
};

struct GetEventGuildBattlePlayDailyGuildGroupRankingDaysReceiveData {
  // These are the days to offer for play_day in the detail request. Keep the ranking_type used
  // here when asking for the detail, since both requests carry it.
  std::vector<int32_t> play_days;
  DESCRIBE(GetEventGuildBattlePlayDailyGuildGroupRankingDaysReceiveData, play_days)
};

struct GetEventGuildBattlePlayDailyGuildGroupRankingDetailSendData {
  static constexpr int Method = 117;
  using Reply = struct GetEventGuildBattlePlayDailyGuildGroupRankingDetailReceiveData;
  int32_t event_topid = 0;
  RankingType ranking_type{};
  // Starts at 0, which need not be a played day, so take the value from play_days first.
  int32_t play_day = 0;
  DESCRIBE(GetEventGuildBattlePlayDailyGuildGroupRankingDetailSendData, event_topid, ranking_type, play_day)
};

struct GetEventGuildBattlePlayDailyGuildGroupRankingDetailReceiveData {
  // Same row type as the ranking user list, so both can be shown by the same code.
  std::vector<RankingUserInfo> ranking_users;
  DESCRIBE(GetEventGuildBattlePlayDailyGuildGroupRankingDetailReceiveData, ranking_users)
};

struct GetEventGuildBattleRewardDetailSendData {
  static constexpr int Method = 118;
  using Reply = struct GetEventGuildBattleRewardDetailReceiveData;
  int32_t event_topid = 0;
  DESCRIBE(GetEventGuildBattleRewardDetailSendData, event_topid)
};

struct GetEventGuildBattleRewardDetailReceiveData {
  std::vector<int32_t> enemy_cardids;
  // One level stands for all the ids in enemy_cardids; there is no level for each enemy.
  int32_t enemy_level = 0;
  std::vector<cache::RewardSimple> rewards;
  DESCRIBE(GetEventGuildBattleRewardDetailReceiveData, enemy_cardids, enemy_level, rewards)
};

struct GetEventGuildBattleLeagueBlockTopSendData {
  static constexpr int Method = 119;
  using Reply = struct GetEventGuildBattleLeagueBlockTopReceiveData;
  int32_t event_topid = 0;
  DESCRIBE(GetEventGuildBattleLeagueBlockTopSendData, event_topid)
};

struct GetEventGuildBattleLeagueBlockTopReceiveData {
  std::vector<int32_t> blockids;
  // Starts at 0 and is not tied to blockids, so look it up in that list before using it to choose
  // a block.
  int32_t select_blockid = 0;
  // The prediction is a single object that exists even when unset, while its results form a list
  // that may be empty.
  GuildBattleLeaguePrediction prediction;
  std::vector<GuildBattleLeaguePredictionResult> prediction_results;
  DESCRIBE(GetEventGuildBattleLeagueBlockTopReceiveData, blockids, select_blockid, prediction, prediction_results)
};

struct GetEventGuildBattleLeagueBlockSendData {
  static constexpr int Method = 120;
  using Reply = struct GetEventGuildBattleLeagueBlockReceiveData;
  int32_t event_topid = 0;
  // Takes one id of the kind listed in blockids, so showing every block needs one request for
  // each.
  int32_t blockid = 0;
  DESCRIBE(GetEventGuildBattleLeagueBlockSendData, event_topid, blockid)
};

struct GetEventGuildBattleLeagueBlockReceiveData {
  std::vector<cache::GuildBattleLeagueRoundCache> rounds;
  DESCRIBE(GetEventGuildBattleLeagueBlockReceiveData, rounds)
};

struct SendEventGuildBattlePredictionSendData {
  static constexpr int Method = 121;
  using Reply = struct SendEventGuildBattlePredictionReceiveData;
  int32_t event_topid = 0;
  int32_t day = 0;
  int32_t pickup_groupid = 0;
  // Guild ids are 64-bit, unlike the 32-bit pickup_groupid beside them. The vector keeps the order
  // in which the caller adds them.
  std::vector<int64_t> prediction_guildids;
  DESCRIBE(SendEventGuildBattlePredictionSendData, event_topid, day, pickup_groupid, prediction_guildids)
};

// Nothing confirms the stored prediction here; the league block top reply is where a prediction is
// read back.
struct SendEventGuildBattlePredictionReceiveData {
  DESCRIBE(SendEventGuildBattlePredictionReceiveData)
};

} // namespace proto
