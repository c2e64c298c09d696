/*
 * Records for rooms, for the state of fighters that is kept, for the tally of a battle and for the
 * rules of a regulation. Players and enemies share BattleKeepBaseParamCache as their common core:
 * the enemy record adds to it, and the player record is a list of it. The cache structs come first
 * because EnemyInfo in namespace proto holds kept enemy state. The arena records use several types
 * from here, so a changed field shows there as well.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/describe/Description.h"
#include "records/enums/Battle.h"
#include "records/enums/Cards.h"
#include "records/enums/Story.h"

// Battle rooms, enemies, and how a battle went.

namespace cache {

struct RoomInfo {
  int64_t roomid = 0;
  int32_t userid = 0;
  int32_t favourite_charid = 0;
  std::string name;
  // Tells just whether there is a password; the text is not part of this record.
  int8_t is_passwd = 0;
  int32_t regulationid = 0;
  int32_t member_count = 0;
  DESCRIBE(RoomInfo, roomid, userid, favourite_charid, name, is_passwd, regulationid, member_count)
};

// The part of the kept state that both sides have. It has no maximum for nowhp, so a proportion
// needs one from elsewhere.
struct BattleKeepBaseParamCache {
  int32_t idx = 0;
  int32_t nowhp = 0;
  std::vector<int32_t> nowsp;
  DESCRIBE(BattleKeepBaseParamCache, idx, nowhp, nowsp)
};

struct BattleKeepEnemyCache {
  BattleKeepBaseParamCache bprm;
  // With bprm.nowhp this gives the proportion left: 300 of 1200 is a quarter. It starts at 0, so
  // check it before dividing.
  int32_t maxhp = 0;
  int32_t count_gauge = 0;
  DESCRIBE(BattleKeepEnemyCache, bprm, maxhp, count_gauge)
};

// Stores no average. One can be had as total / count, where 400 over 3 gives 133 in whole numbers,
// but count starts at 0 and must be checked first.
struct ValueRecordCache {
  int32_t count = 0;
  int32_t total = 0;
  int32_t max = 0;
  DESCRIBE(ValueRecordCache, count, total, max)
};

struct BattleRecordCache {
  std::vector<int32_t> cardids;
  std::vector<int32_t> assist_cardids;
  int32_t last_attack_cardid = 0;
  int32_t dead_count = 0;
  int32_t skill_count = 0;
  int32_t special_count = 0;
  int32_t boss_damage_hp_per = 0;
  ValueRecordCache heal_val;
  ValueRecordCache damage_val;
  ValueRecordCache attack_val;
  // From here the counters come in pairs, ally before enemy, with the same type and similar names,
  // so a swap would compile without a word.
  int32_t ally_action_count = 0;
  int32_t enemy_action_count = 0;
  int32_t ally_offer_mission_clear_count = 0;
  int32_t enemy_offer_mission_clear_count = 0;
  int32_t ally_offer_skill_action_count = 0;
  int32_t enemy_offer_skill_action_count = 0;
  DESCRIBE(BattleRecordCache, cardids, assist_cardids, last_attack_cardid, dead_count, skill_count, special_count,
           boss_damage_hp_per, heal_val, damage_val, attack_val, ally_action_count, enemy_action_count,
           ally_offer_mission_clear_count, enemy_offer_mission_clear_count, ally_offer_skill_action_count,
           enemy_offer_skill_action_count)
};

struct BattleKeepPlayerCache {
  std::vector<BattleKeepBaseParamCache> bprms;
  DESCRIBE(BattleKeepPlayerCache, bprms)
};

// Nested three deep: keep holds players, their bprms hold fighters, and those hold nowsp. The
// three arrays of this struct have independent lengths, so an index valid in one need not be valid
// in another.
struct BattleKeepPlayerDeckCache {
  std::vector<BattleKeepPlayerCache> keep;
  std::vector<DeckTrinityCantUseReason> cant_use_reason;
  std::vector<int32_t> battle_count;
  DESCRIBE(BattleKeepPlayerDeckCache, keep, cant_use_reason, battle_count)
};

struct BattleGameReportCache {
  GameResult game_result{};
  DESCRIBE(BattleGameReportCache, game_result)
};

struct BattleScoreCache {
  BattleScoreType score_type{};
  int64_t score_point = 0;
  int32_t per = 0;
  DESCRIBE(BattleScoreCache, score_type, score_point, per)
};

struct BattlePlayStoryCache {
  PlayStoryState state{};
  DESCRIBE(BattlePlayStoryCache, state)
};

struct BattlePlayEventLimitedPvpSimpleDiffCache {
  int32_t vs_userid = 0;
  std::vector<int8_t> is_bstg;
  DESCRIBE(BattlePlayEventLimitedPvpSimpleDiffCache, vs_userid, is_bstg)
};

} // namespace cache

namespace proto {

// Where and how to join a room: the host and port, the room, and the tokens and key to go with
// them. Writing the whole record to a log would write those out too.
struct RoomSvForkResponse {
  std::string host;
  // Unsigned 16 bits cover the full range of ports, 0 to 65535; a signed type of this width would
  // end at 32767.
  uint16_t port = 0;
  int64_t roomid = 0;
  int32_t number = 0;
  std::string auth_token;
  std::string signature;
  std::string comeback_token;
  std::string aes_key;
  DESCRIBE(RoomSvForkResponse, host, port, roomid, number, auth_token, signature, comeback_token, aes_key)
};

struct EnemyInfo {
  int32_t imageid = 0;
  ElementType element{};
  std::string name;
  std::string description;
  int8_t is_boss = 0;
  // Kept state for this enemy, as an array that can be empty. Check that before reading the first
  // element.
  std::vector<cache::BattleKeepEnemyCache> keep;
  int32_t battle_cardid = 0;
  int32_t assist_cardid = 0;
  DESCRIBE(EnemyInfo, imageid, element, name, description, is_boss, keep, battle_cardid, assist_cardid)
};

struct ReplaySkillCustomFuncInfo {
  int32_t id = 0;
  std::string name;
  std::string description;
  std::string buff_iconid;
  DESCRIBE(ReplaySkillCustomFuncInfo, id, name, description, buff_iconid)
};

struct BattleBonusCountRuleInfo {
  int32_t count = 0;
  int32_t count_group = 0;
  std::string description;
  // Three separate arrays whose lengths nothing here ties together, so check the size of each one.
  std::vector<int32_t> desc_value1;
  std::vector<int32_t> desc_value2;
  std::vector<int32_t> desc_value3;
  DESCRIBE(BattleBonusCountRuleInfo, count, count_group, description, desc_value1, desc_value2, desc_value3)
};

struct BattleRegulationLimitedRuleInfo {
  BattleRegulationConditionType type{};
  int32_t value = 0;
  std::vector<std::string> tgt_skilltag;
  std::vector<ElementType> tgt_element_type;
  DESCRIBE(BattleRegulationLimitedRuleInfo, type, value, tgt_skilltag, tgt_element_type)
};

struct BattleRegulationLimitedRuleCardApplyTypeInfo {
  BattleRegulationConditionType type{};
  // A set of bits, so test it with & and not with ==. The value 5 has bits 0 and 2 set and would
  // match neither one by equality.
  uint32_t chara_type_flags = 0;
  DESCRIBE(BattleRegulationLimitedRuleCardApplyTypeInfo, type, chara_type_flags)
};

// The elements of both lists carry a BattleRegulationConditionType, so they can be related by type
// instead of by position.
struct BattleRegulationLimitedRuleDetail {
  std::vector<BattleRegulationLimitedRuleInfo> prms;
  std::vector<BattleRegulationLimitedRuleCardApplyTypeInfo> apply_infos;
  DESCRIBE(BattleRegulationLimitedRuleDetail, prms, apply_infos)
};

struct StoryOfferDetail {
  std::vector<std::string> normal_offer_name_list;
  std::vector<std::string> rare_offer_name_list;
  DESCRIBE(StoryOfferDetail, normal_offer_name_list, rare_offer_name_list)
};

struct RoomEnemyInfo {
  int32_t enemy_rank = 0;
  DESCRIBE(RoomEnemyInfo, enemy_rank)
};

} // namespace proto
