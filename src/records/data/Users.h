/*
 * Snapshots of users, nested by value from the outside in: a user holds a player, a player its
 * decks, a deck its cards, and a card its assist cards, statuses and skills. The id of a card is
 * thus reached as player.decks[i].cards[j].battle_card.battle_cardid. The records in rocache and
 * FollowUser in proto wrap this same tree and add a name, a rank or follow flags. Copying any of
 * them copies all the decks, so pass them by reference where no copy is needed. DESCRIBE repeats
 * the fields of each type in order and must be kept in step with them.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/describe/Description.h"
#include "records/data/Common.h"
#include "records/enums/Battle.h"
#include "records/enums/Events.h"
#include "records/enums/Users.h"

// Other players as they are shown and fought.

namespace cache {

struct UserBattleCard {
  int32_t userid = 0;
  // The 64-bit id of this copy of the card, as opposed to battle_cardid, which two copies of one
  // card share.
  int64_t battle_card_uniqid = 0;
  int32_t battle_cardid = 0;
  int32_t card_limit_break_buy_total = 0;
  // JSON kept as text, which the reader has to parse. A default-made card has an empty string
  // here, which is not a JSON document.
  std::string equip_unique_skilltagids_json;
  std::string rune_presets;
  CardGrowCommon card_grow;
  DESCRIBE(UserBattleCard, userid, battle_card_uniqid, battle_cardid, card_limit_break_buy_total,
           equip_unique_skilltagids_json, rune_presets, card_grow)
};

struct SkilltagInfoCache {
  std::string name;
  int32_t passive_skillid = 0;
  DESCRIBE(SkilltagInfoCache, name, passive_skillid)
};

// Wraps the vector in a type of its own, so that a list of lists stays readable:
// assist_card_skilltag[i].list[j] is one skilltag of one assist card.
struct SkilltagInfoListCache {
  std::vector<SkilltagInfoCache> list;
  DESCRIBE(SkilltagInfoListCache, list)
};

// Like UserBattleCard but without rune_presets, and with assist ids in place of the battle ids.
struct UserAssistCard {
  int32_t userid = 0;
  int64_t assist_card_uniqid = 0;
  int32_t assist_cardid = 0;
  int32_t card_limit_break_buy_total = 0;
  std::string equip_unique_skilltagids_json;
  CardGrowCommon card_grow;
  DESCRIBE(UserAssistCard, userid, assist_card_uniqid, assist_cardid, card_limit_break_buy_total,
           equip_unique_skilltagids_json, card_grow)
};

struct StatusParamValuePair {
  BattleParamType param{};
  int32_t value = 0;
  DESCRIBE(StatusParamValuePair, param, value)
};

// Has the same shape as StatusParamValuePair but is a separate type, so an amount meant as value
// cannot be passed where a per is expected.
struct StatusParamPerPair {
  BattleParamType param{};
  int32_t per = 0;
  DESCRIBE(StatusParamPerPair, param, per)
};

struct BattleDeckCardCache {
  UserBattleCard battle_card;
  CardStatusCommon battle_card_status;
  SkilltagInfoListCache battle_card_skilltag;
  // The three assist vectors repeat the trio of single fields above. Nothing here ties their
  // lengths together, so check each size before using an index from one in another.
  std::vector<UserAssistCard> assist_card;
  std::vector<CardStatusCommon> assist_card_status;
  std::vector<SkilltagInfoListCache> assist_card_skilltag;
  std::vector<StatusParamValuePair> init_param_value_pairs;
  std::vector<StatusParamPerPair> param_per_pairs;
  // Same type as param_per_pairs, so mixing up the two compiles.
  std::vector<StatusParamPerPair> special_param_per_pairs;
  std::vector<int32_t> addition_skillids;
  // A stored number; changing the cards or statuses above does not recompute it.
  int32_t power = 0;
  DESCRIBE(BattleDeckCardCache, battle_card, battle_card_status, battle_card_skilltag, assist_card, assist_card_status,
           assist_card_skilltag, init_param_value_pairs, param_per_pairs, special_param_per_pairs, addition_skillids,
           power)
};

struct BattleCharacterBonusParamCache {
  EventRewardBonusType bonus_type{};
  std::vector<std::string> bonus_name;
  std::vector<std::string> skill_custom_func;
  // A single value for the whole record, however many names the two lists above hold.
  int32_t value = 0;
  DESCRIBE(BattleCharacterBonusParamCache, bonus_type, bonus_name, skill_custom_func, value)
};

// Despite its name this is the entry of one card; the list of such entries is
// BattleCharacterBonusCache::solo.
struct BattleCharacterSoloBonusCacheList {
  int32_t cardid = 0;
  std::vector<BattleCharacterBonusParamCache> character_bonuses;
  DESCRIBE(BattleCharacterSoloBonusCacheList, cardid, character_bonuses)
};

struct BattleCharacterBonusCache {
  std::vector<BattleCharacterSoloBonusCacheList> solo;
  // These bonuses carry no cardid, unlike those in solo.
  std::vector<BattleCharacterBonusParamCache> deck;
  DESCRIBE(BattleCharacterBonusCache, solo, deck)
};

struct BattleDeckCache {
  // Only 16 bits: an id of 40000 would be stored as -25536.
  int16_t deckid = 0;
  int8_t deck_idx = 0;
  std::vector<BattleDeckCardCache> cards;
  std::vector<BattleCharacterBonusCache> ev_card_bonus;
  DESCRIBE(BattleDeckCache, deckid, deck_idx, cards, ev_card_bonus)
};

// Starting parameters of the player as a whole; each card has a list of its own in
// BattleDeckCardCache.
struct BattlePlayerParamCache {
  std::vector<StatusParamValuePair> init_param_value_pairs;
  DESCRIBE(BattlePlayerParamCache, init_param_value_pairs)
};

struct BattlePlayerCache {
  std::vector<BattleDeckCache> decks;
  BattlePlayerParamCache param;
  DESCRIBE(BattlePlayerCache, decks, param)
};

struct BattleUserCache {
  int32_t userid = 0;
  // Stands beside userid, and both start at 0. Nothing here keeps them from being set together.
  int32_t npcid = 0;
  int32_t rank = 0;
  int32_t profile_cardid = 0;
  SelectUserTitleCacheList select_user_titles;
  BattlePlayerCache player;
  DESCRIBE(BattleUserCache, userid, npcid, rank, profile_cardid, select_user_titles, player)
};

// Adds the name, which BattleUserCache lacks.
struct BattleUserInfo {
  BattleUserCache buser;
  std::string name;
  DESCRIBE(BattleUserInfo, buser, name)
};

struct BattleDeckCacheList {
  std::vector<BattleDeckCache> battle_decks;
  DESCRIBE(BattleDeckCacheList, battle_decks)
};

} // namespace cache

namespace rocache {

struct ReadOnlyUser_Arena {
  int32_t arena_groupid = 0;
  int32_t arena_best_rank = 0;
  int32_t arena_last_rank = 0;
  int32_t seasonid = 0;
  int32_t arena_all_time_best_rank = 0;
  DESCRIBE(ReadOnlyUser_Arena, arena_groupid, arena_best_rank, arena_last_rank, seasonid, arena_all_time_best_rank)
};

struct ReadOnlyUser {
  std::string name;
  std::string last_login_time;
  // Each entry carries its own arena_groupid and seasonid, so pick one by these and not by its
  // position.
  std::vector<ReadOnlyUser_Arena> arena;
  Sex sex{};
  // The counts for normal and hard are stored apart from quest_complete_num below, and no field is
  // derived from another.
  int32_t quest_complete_count_normal = 0;
  int32_t quest_complete_count_hard = 0;
  int64_t total_pve_win_count = 0;
  int64_t total_pvp_win_count = 0;
  int32_t max_damage = 0;
  int64_t total_rune_refine_count = 0;
  int64_t total_office_work_count = 0;
  int64_t total_cp_present_count = 0;
  std::string comment;
  int32_t total_cp_level = 0;
  int32_t total_chara_power = 0;
  cache::SelectUserTitleCacheList select_user_titles;
  int8_t is_account_delete = 0;
  int32_t story_tower_clear_count = 0;
  int32_t profile_cardid = 0;
  int32_t rank = 0;
  int32_t quest_complete_num = 0;
  int32_t battle_card_num = 0;
  int32_t assist_card_num = 0;
  int32_t user_inviteid = 0;
  std::string last_home_time;
  DESCRIBE(ReadOnlyUser, name, last_login_time, arena, sex, quest_complete_count_normal, quest_complete_count_hard,
           total_pve_win_count, total_pvp_win_count, max_damage, total_rune_refine_count, total_office_work_count,
           total_cp_present_count, comment, total_cp_level, total_chara_power, select_user_titles, is_account_delete,
           story_tower_clear_count, profile_cardid, rank, quest_complete_num, battle_card_num, assist_card_num,
           user_inviteid, last_home_time)
};

// Has the same fields as ReadOnlyArenaUser but is a distinct type, so the two do not convert into
// each other.
struct ReadOnlyArenaTrinityUser {
  cache::BattleUserCache battle_user;
  int32_t arena_rank = 0;
  std::string name;
  DESCRIBE(ReadOnlyArenaTrinityUser, battle_user, arena_rank, name)
};

struct ReadOnlyArenaUser {
  cache::BattleUserCache battle_user;
  int32_t arena_rank = 0;
  std::string name;
  DESCRIBE(ReadOnlyArenaUser, battle_user, arena_rank, name)
};

// Carries neither a name nor a rank.
struct ReadOnlyUserDeck {
  cache::BattleUserCache battle_user;
  DESCRIBE(ReadOnlyUserDeck, battle_user)
};

struct ReadOnlyUserLimitedPvp {
  cache::BattleUserCache battle_user;
  std::string name;
  DESCRIBE(ReadOnlyUserLimitedPvp, battle_user, name)
};

} // namespace rocache

namespace proto {

struct GuildProfileInfo {
  std::string name;
  DESCRIBE(GuildProfileInfo, name)
};

struct FollowUser {
  cache::BattleUserInfo battle_user;
  int32_t user_titleid = 0;
  int32_t user_title_param = 0;
  // Both flags are sequences, so an empty one has to be told apart from one that holds 0.
  std::vector<int8_t> is_follower;
  std::vector<int8_t> is_followee;
  int32_t last_play_time = 0;
  DESCRIBE(FollowUser, battle_user, user_titleid, user_title_param, is_follower, is_followee, last_play_time)
};

} // namespace proto
