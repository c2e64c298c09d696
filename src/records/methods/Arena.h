/*
 * Describes the calls of two arenas: finding opponents, locking one, fighting, healing plays and
 * reading rewards and history. The first half defines a request and a reply for each call. The
 * second half defines only requests for the trinity and points their Reply at the types of the
 * first half, so it has to stay below them. A battle spans several calls: a target from the list
 * is locked, the start call names target and deck, and the end call brings the result without
 * naming either again.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/describe/Description.h"
#include "records/data/Arena.h"
#include "records/data/Battle.h"
#include "records/data/Common.h"
#include "records/data/Users.h"
#include "records/enums/Arena.h"

// The arena and the arena trinity.

namespace proto {

struct GetArenaTargetUserListSendData {
  static constexpr int Method = 11;
  using Reply = struct GetArenaTargetUserListReceiveData;
  DESCRIBE(GetArenaTargetUserListSendData)
};

struct GetArenaTargetUserListReceiveData {
  int32_t now_rank = 0;
  // The opponents to choose from. The lock and start requests both take a target_userid, while
  // these entries are whole arena users, the same type used in the top ranking and for a single
  // battle user.
  std::vector<rocache::ReadOnlyArenaUser> users;
  std::vector<cache::RewardCommon> defend_rewards;
  // Keeps two cases apart: no value at all, and a value that is an empty list. Test has_value()
  // before reading it, as dereferencing an empty optional is undefined behaviour.
  std::optional<std::vector<cache::RewardCommon>> time_rewards; // nothing has come in
  ArenaPointRewardInfo arena_point_reward_info;
  int32_t arena_time_reward_hourly_pay = 0;
  int32_t defend_count = 0;
  int8_t is_finish_defend_reward = 0;
  cache::ScheduleSimple open_sched;
  cache::ScheduleSimple summary_sched;
  int32_t seasonid = 0;
  // A list, so the absence of an earlier result can be shown by an empty one.
  std::vector<ArenaBeforeResult> before_result;
  int32_t place = 0;
  StoryOfferDetail offer_detail;
  std::vector<BattleRegulationLimitedRuleInfo> limited_rule_infos;
  DESCRIBE(GetArenaTargetUserListReceiveData, now_rank, users, defend_rewards, time_rewards, arena_point_reward_info,
           arena_time_reward_hourly_pay, defend_count, is_finish_defend_reward, open_sched, summary_sched, seasonid,
           before_result, place, offer_detail, limited_rule_infos)
};

struct LockArenaTargetUserSendData {
  static constexpr int Method = 12;
  using Reply = struct LockArenaTargetUserReceiveData;
  // A default of 0 is sent if the caller sets no target.
  int32_t target_userid = 0;
  DESCRIBE(LockArenaTargetUserSendData, target_userid)
};

struct LockArenaTargetUserReceiveData {
  // The answer to the lock: a reply that arrives doesn't by itself mean the target is locked, so
  // read this flag before starting the battle.
  int8_t is_lock = 0;
  DESCRIBE(LockArenaTargetUserReceiveData, is_lock)
};

// Has no target field, so the request can't say which lock to release; at most one lock per player
// fits this form.
struct UnLockArenaTargetUserSendData {
  static constexpr int Method = 13;
  using Reply = struct UnLockArenaTargetUserReceiveData;
  DESCRIBE(UnLockArenaTargetUserSendData)
};

struct UnLockArenaTargetUserReceiveData {
  DESCRIBE(UnLockArenaTargetUserReceiveData)
};

struct StartBattleArenaSendData {
  static constexpr int Method = 14;
  using Reply = struct StartBattleArenaReceiveData;
  int32_t target_userid = 0;
  // 32 bits wide here, while select_deckid in UpdateDeck is int16_t. A deck id that goes through
  // both must not exceed 32767.
  int32_t select_deckid = 0;
  DESCRIBE(StartBattleArenaSendData, target_userid, select_deckid)
};

struct StartBattleArenaReceiveData {
  DESCRIBE(StartBattleArenaReceiveData)
};

// Carries nothing. Opponent and deck are named only in StartBattleArena, so that call has to come
// first.
struct EndBattleArenaSendData {
  static constexpr int Method = 15;
  using Reply = struct EndBattleArenaReceiveData;
  DESCRIBE(EndBattleArenaSendData)
};

struct EndBattleArenaReceiveData {
  int32_t rank = 0;
  // Says why the rank in the field above is what it is; the braces start it at 0 rather than at an
  // indeterminate value.
  ArenaRankReason rank_reason{};
  int32_t get_arena_point = 0;
  // This list and arena_point_rewards hold RewardCommon, but best_rank_rewards holds RewardSimple,
  // so one function for a single element type can't show all three.
  std::vector<cache::RewardCommon> all_time_best_rank_rewards;
  std::vector<cache::RewardCommon> arena_point_rewards;
  std::vector<cache::RewardSimple> best_rank_rewards;
  // Same element type as in the reply to GetArenaBattleHistory, so the result screen and the
  // history can share code.
  std::vector<ArenaBattleHistoryInfo> history;
  DESCRIBE(EndBattleArenaReceiveData, rank, rank_reason, get_arena_point, all_time_best_rank_rewards,
           arena_point_rewards, best_rank_rewards, history)
};

struct GetArenaTopRankingSendData {
  static constexpr int Method = 16;
  using Reply = struct GetArenaTopRankingReceiveData;
  DESCRIBE(GetArenaTopRankingSendData)
};

struct GetArenaTopRankingReceiveData {
  std::vector<rocache::ReadOnlyArenaUser> users;
  DESCRIBE(GetArenaTopRankingReceiveData, users)
};

struct ShortcutArenaPlayIntervalSendData {
  static constexpr int Method = 17;
  using Reply = struct ShortcutArenaPlayIntervalReceiveData;
  // Only sent, never answered: the reply to this call is empty. HealArenaPlayCount also sends
  // pay_point, but its reply can give reasons for cancelling.
  int32_t pay_point = 0;
  DESCRIBE(ShortcutArenaPlayIntervalSendData, pay_point)
};

struct ShortcutArenaPlayIntervalReceiveData {
  DESCRIBE(ShortcutArenaPlayIntervalReceiveData)
};

struct HealArenaPlayCountSendData {
  static constexpr int Method = 18;
  using Reply = struct HealArenaPlayCountReceiveData;
  int32_t pay_point = 0;
  DESCRIBE(HealArenaPlayCountSendData, pay_point)
};

struct HealArenaPlayCountReceiveData {
  // Check it before counting the plays as healed. It has its own reason type, separate from the
  // one for stamina, so the numbers of the two must not be compared.
  std::vector<HealArenaPlayCountCancelReason> cancel_reason;
  DESCRIBE(HealArenaPlayCountReceiveData, cancel_reason)
};

struct GetArenaRewardDetailSendData {
  static constexpr int Method = 19;
  using Reply = struct GetArenaRewardDetailReceiveData;
  DESCRIBE(GetArenaRewardDetailSendData)
};

struct GetArenaRewardDetailReceiveData {
  // The all-time and the other best-rank rewards share an element type and differ only by field,
  // so swapping the two lists would compile without a word.
  std::vector<cache::ArenaBestRankReward> arena_all_time_best_rank_rewards;
  std::vector<cache::ArenaDailyReward> arena_daily_rewards;
  std::vector<cache::ArenaBestRankReward> arena_best_rank_rewards;
  DESCRIBE(GetArenaRewardDetailReceiveData, arena_all_time_best_rank_rewards, arena_daily_rewards,
           arena_best_rank_rewards)
};

struct GetArenaBattleHistorySendData {
  static constexpr int Method = 20;
  using Reply = struct GetArenaBattleHistoryReceiveData;
  DESCRIBE(GetArenaBattleHistorySendData)
};

struct GetArenaBattleHistoryReceiveData {
  std::vector<ArenaBattleHistoryInfo> histories;
  DESCRIBE(GetArenaBattleHistoryReceiveData, histories)
};

struct GetArenaBattleUserSendData {
  static constexpr int Method = 21;
  using Reply = struct GetArenaBattleUserReceiveData;
  DESCRIBE(GetArenaBattleUserSendData)
};

struct GetArenaBattleUserReceiveData {
  rocache::ReadOnlyArenaUser user;
  // This and the hourly pay below also come with the target list, so a screen showing both must
  // keep to the newer answer.
  ArenaPointRewardInfo arena_point_reward_info;
  int32_t arena_time_reward_hourly_pay = 0;
  DESCRIBE(GetArenaBattleUserReceiveData, user, arena_point_reward_info, arena_time_reward_hourly_pay)
};

// The arena of three teams asks and answers alike; there everybody has three decks.

struct GetArenaTrinityTargetUserListSendData {
  // Each trinity number is the plain arena's plus 11: 11 becomes 22 here, and the last pair is 21
  // and 32. Reply names a type already defined above, without `struct`, so a misspelling fails at
  // once. The alias after the request adds a second name, not a second type: overloading or
  // specializing for both names would be a redefinition, and a field added to the plain reply
  // appears in both arenas.
  static constexpr int Method = 22;
  using Reply = GetArenaTargetUserListReceiveData;
  DESCRIBE(GetArenaTrinityTargetUserListSendData)
};
using GetArenaTrinityTargetUserListReceiveData = GetArenaTargetUserListReceiveData;

// Since the reply type is shared, it can't tell which arena was locked; that has to be known from
// the request or its Method.
struct LockArenaTrinityTargetUserSendData {
  static constexpr int Method = 23;
  using Reply = LockArenaTargetUserReceiveData;
  int32_t target_userid = 0;
  DESCRIBE(LockArenaTrinityTargetUserSendData, target_userid)
};
using LockArenaTrinityTargetUserReceiveData = LockArenaTargetUserReceiveData;

struct UnLockArenaTrinityTargetUserSendData {
  static constexpr int Method = 24;
  using Reply = UnLockArenaTargetUserReceiveData;
  DESCRIBE(UnLockArenaTrinityTargetUserSendData)
};
using UnLockArenaTrinityTargetUserReceiveData = UnLockArenaTargetUserReceiveData;

struct StartBattleArenaTrinitySendData {
  static constexpr int Method = 25;
  using Reply = StartBattleArenaReceiveData;
  int32_t target_userid = 0;
  // One id, although three decks take part, so it can't list them one by one.
  int32_t select_deckid = 0;
  DESCRIBE(StartBattleArenaTrinitySendData, target_userid, select_deckid)
};
using StartBattleArenaTrinityReceiveData = StartBattleArenaReceiveData;

struct EndBattleArenaTrinitySendData {
  static constexpr int Method = 26;
  using Reply = EndBattleArenaReceiveData;
  DESCRIBE(EndBattleArenaTrinitySendData)
};
using EndBattleArenaTrinityReceiveData = EndBattleArenaReceiveData;

struct GetArenaTrinityTopRankingSendData {
  static constexpr int Method = 27;
  using Reply = GetArenaTopRankingReceiveData;
  DESCRIBE(GetArenaTrinityTopRankingSendData)
};
using GetArenaTrinityTopRankingReceiveData = GetArenaTopRankingReceiveData;

struct ShortcutArenaTrinityPlayIntervalSendData {
  static constexpr int Method = 28;
  using Reply = ShortcutArenaPlayIntervalReceiveData;
  // Request fields aren't shared as the replies are: a change to the plain request has to be
  // repeated here by hand.
  int32_t pay_point = 0;
  DESCRIBE(ShortcutArenaTrinityPlayIntervalSendData, pay_point)
};
using ShortcutArenaTrinityPlayIntervalReceiveData = ShortcutArenaPlayIntervalReceiveData;

// The shared reply uses HealArenaPlayCountCancelReason for both arenas, so a new reason must make
// sense in either.
struct HealArenaTrinityPlayCountSendData {
  static constexpr int Method = 29;
  using Reply = HealArenaPlayCountReceiveData;
  int32_t pay_point = 0;
  DESCRIBE(HealArenaTrinityPlayCountSendData, pay_point)
};
using HealArenaTrinityPlayCountReceiveData = HealArenaPlayCountReceiveData;

struct GetArenaTrinityRewardDetailSendData {
  static constexpr int Method = 30;
  using Reply = GetArenaRewardDetailReceiveData;
  DESCRIBE(GetArenaTrinityRewardDetailSendData)
};
using GetArenaTrinityRewardDetailReceiveData = GetArenaRewardDetailReceiveData;

struct GetArenaTrinityBattleHistorySendData {
  static constexpr int Method = 31;
  using Reply = GetArenaBattleHistoryReceiveData;
  DESCRIBE(GetArenaTrinityBattleHistorySendData)
};
using GetArenaTrinityBattleHistoryReceiveData = GetArenaBattleHistoryReceiveData;

// The last of the eleven trinity requests, one for each plain arena request, in the same order.
struct GetArenaTrinityBattleUserSendData {
  static constexpr int Method = 32;
  using Reply = GetArenaBattleUserReceiveData;
  DESCRIBE(GetArenaTrinityBattleUserSendData)
};
using GetArenaTrinityBattleUserReceiveData = GetArenaBattleUserReceiveData;

} // namespace proto
