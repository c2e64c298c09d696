/*
 * Lays out a battle as a tree of plain value structs, with DESCRIBE given the fields of each.
 * ReproduceGame is the root: it holds the players, they hold their cards, and a card holds its
 * assist cards, skill state and choices. Buffs stand apart in one container of the game, while
 * cards and assist cards keep only lists of ids. Links across the tree are numbers, not pointers,
 * so a copy of the tree shares no memory with the first. Parts are declared before the wholes that
 * contain them, because a member held by value needs a complete type.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "net/action/messages/CommonMsgPackGen.h"
#include "records/enums/Cards.h"
#include "records/enums/Events.h"
#include "records/enums/Home.h"

// A truth value that a list can hold and describe.
enum class ReproduceFlag : bool { No, Yes };
ENUM_NAMES(ReproduceFlag, No, Yes)

// A whole battle as it stands, from which it can go on: ReproduceGame with its two supplements. No message carries it.
struct ActionsvReproduceMsgPackGen {
  // The part that parameter buffs and condition buffs have in common. Both embed it as a member
  // instead of deriving from it, so it is described as one nested value called buff.
  struct ReproduceBuff {
    int32_t id = 0;
    int32_t order = 0;
    int32_t src_id = 0;
    int64_t skill_custom_func_id = 0;
    std::string skill_custom_func;
    std::string skill_custom_func_target;
    int32_t remain_turn = 0;
    int32_t remain_use_count = 0;
    int32_t give_objid = 0;
    // The macro sees only the names passed to it, so a new member has to be declared and added
    // here too. Each struct in this file lists its members in declaration order; keep the two
    // alike.
    DESCRIBE(ReproduceBuff, id, order, src_id, skill_custom_func_id, skill_custom_func, skill_custom_func_target,
             remain_turn, remain_use_count, give_objid)
  };

  struct ReproduceBattleParam {
    // The empty braces set an enum to its zero value, whether or not an enumerator has that value.
    // Without them a default-initialised struct would hold an indeterminate one.
    BattleParamType battle_param{};
    int32_t value = 0;
    int32_t per = 0;
    int32_t effect_value = 0;
    bool is_support = false;
    bool is_fix = false;
    ReproduceBuff buff;
    DESCRIBE(ReproduceBattleParam, battle_param, value, per, effect_value, is_support, is_fix, buff)
  };

  struct ReproduceBattleCondition {
    BattleConditionType battle_condition{};
    int32_t value = 0;
    int32_t effect_value = 0;
    int32_t from_objid = 0;
    ReproduceBuff buff;
    DESCRIBE(ReproduceBattleCondition, battle_condition, value, effect_value, from_objid, buff)
  };

  // Holds the buffs of the whole game by value, in three lists. Conditions and resisted conditions
  // share one element type, so only the list an entry stands in tells them apart.
  struct ReproduceBuffContainer {
    // Both counters are stored numbers, not derived from the lists, so nothing here makes them
    // equal to the list sizes. Carry them over as they are instead of recounting.
    int32_t id_count = 0;
    int32_t order_count = 0;
    std::vector<ReproduceBattleParam> battle_params;
    std::vector<ReproduceBattleCondition> battle_conditions;
    std::vector<ReproduceBattleCondition> resist_conditions;
    DESCRIBE(ReproduceBuffContainer, id_count, order_count, battle_params, battle_conditions, resist_conditions)
  };

  // Mirrors the three lists of ReproduceBuffContainer with ids in place of buffs. Each id list
  // belongs with the container list of the same kind, so the container has to be available before
  // the ids can be resolved.
  struct ReproduceBuffBag {
    std::vector<int32_t> battle_param_ids;
    std::vector<int32_t> battle_condtion_ids;
    std::vector<int32_t> resist_condtion_ids;
    DESCRIBE(ReproduceBuffBag, battle_param_ids, battle_condtion_ids, resist_condtion_ids)
  };

  struct ReproduceActiveSkillStatus {
    // The element is ReproduceFlag because std::vector<bool> packs its bits and hands out proxies,
    // which cannot bind to a bool reference. With the enum each element is a real object.
    std::vector<ReproduceFlag> is_use;
    std::vector<ReproduceFlag> is_tension_use;
    // Nothing in the struct ties the lengths of the four lists together. Code that walks them with
    // one index has to check each length first.
    std::vector<int32_t> remain_turn;
    std::vector<int32_t> remain_use_count;
    DESCRIBE(ReproduceActiveSkillStatus, is_use, is_tension_use, remain_turn, remain_use_count)
  };

  struct ReproducePassiveSkillStatus {
    std::vector<ReproduceFlag> is_use;
    std::vector<int32_t> remain_use_count;
    DESCRIBE(ReproducePassiveSkillStatus, is_use, remain_use_count)
  };

  // Cards and assist cards both reach this through ReproduceBattleStatus, so a change here alters
  // the described form of both.
  struct ReproduceSkillStatus {
    ReproduceActiveSkillStatus active;
    ReproducePassiveSkillStatus passive;
    DESCRIBE(ReproduceSkillStatus, active, passive)
  };

  struct ReproduceBattleStatus {
    ReproduceBuffBag buff_bag;
    ReproduceSkillStatus skill_status;
    DESCRIBE(ReproduceBattleStatus, buff_bag, skill_status)
  };

  struct ReproduceChoose {
    // The index is stored with the entry, so it need not equal the entry's place in the chooses
    // list. Look entries up by idx, not by position.
    int32_t idx = 0;
    // The 64-bit numbers have the width of ReproduceCard::uniqid and the 32-bit ones that of
    // objid; a uniqid put in the second list could be cut short.
    std::vector<int64_t> uniqids;
    std::vector<int32_t> objids;
    std::vector<int32_t> parties;
    DESCRIBE(ReproduceChoose, idx, uniqids, objids, parties)
  };

  struct ReproduceChooseSkill {
    int32_t idx = 0;
    std::vector<ReproduceChoose> chooses;
    DESCRIBE(ReproduceChooseSkill, idx, chooses)
  };

  // A list of such pairs serves as a small map that names its parameter in each entry. The list
  // itself does not prevent two entries for one param.
  struct ReproduceStatusParamValuePair {
    BattleParamType param{};
    int32_t value = 0;
    DESCRIBE(ReproduceStatusParamValuePair, param, value)
  };

  // Has the shape of the value pair but is a type of its own, so a percentage list cannot be
  // assigned to a value list by mistake.
  struct ReproduceStatusParamPerPair {
    BattleParamType param{};
    int32_t per = 0;
    DESCRIBE(ReproduceStatusParamPerPair, param, per)
  };

  struct ReproduceSkilltagInfoCache {
    std::string name;
    int32_t passive_skillid = 0;
    DESCRIBE(ReproduceSkilltagInfoCache, name, passive_skillid)
  };

  // Wrapping the list in a struct lets the deck card hold one list for the battle card and a list
  // of lists for the assist cards.
  struct ReproduceSkilltagInfoListCache {
    std::vector<ReproduceSkilltagInfoCache> list;
    DESCRIBE(ReproduceSkilltagInfoListCache, list)
  };

  struct ReproduceBattleDeckCard {
    std::vector<ReproduceStatusParamValuePair> init_param_value_pairs;
    std::vector<ReproduceStatusParamPerPair> param_per_pairs;
    std::vector<ReproduceStatusParamPerPair> special_param_per_pairs;
    std::vector<int32_t> addition_skillids;
    ReproduceSkilltagInfoListCache battle_card_skilltag;
    std::vector<ReproduceSkilltagInfoListCache> assist_card_skilltags;
    DESCRIBE(ReproduceBattleDeckCard, init_param_value_pairs, param_per_pairs, special_param_per_pairs,
             addition_skillids, battle_card_skilltag, assist_card_skilltags)
  };

  struct ReproduceAssistCard {
    int32_t objid = 0;
    int32_t assist_cardid = 0;
    GameSide side{};
    CommonMsgPackGen::CardGrow card_grow;
    // Plain numbers without a BattleParamType beside them, so only the position says which
    // parameter is meant. Keep the order and do not drop zeros, or the later entries shift.
    std::vector<int32_t> base_battle_params;
    ReproduceBattleStatus battle_status;
    DESCRIBE(ReproduceAssistCard, objid, assist_cardid, side, card_grow, base_battle_params, battle_status)
  };

  struct ReproduceCardParam {
    int32_t next_action_time = 0;
    int32_t action_order = 0;
    DESCRIBE(ReproduceCardParam, next_action_time, action_order)
  };

  // The counters are 32 bits wide and the last four fields int8_t, which output streams print as
  // characters; convert them to int before logging.
  struct ReproduceCardInnerParam {
    int32_t action_count = 0;
    int32_t think_count = 0;
    int32_t timeline_order = 0;
    int32_t recv_timeback = 0;
    int32_t charge_count = 0;
    int32_t wave_action_count = 0;
    int32_t end_action_time = 0;
    int8_t notice_acition_select = 0;
    int8_t first_action = 0;
    int8_t reserve_action = 0;
    int8_t exec_action = 0;
    DESCRIBE(ReproduceCardInnerParam, action_count, think_count, timeline_order, recv_timeback, charge_count,
             wave_action_count, end_action_time, notice_acition_select, first_action, reserve_action, exec_action)
  };

  // Carries three numbers of identity: objid, cardid and the 64-bit uniqid. They are separate
  // values, and other structs refer to objid and uniqid, so one cannot stand in for another.
  struct ReproduceCard {
    int32_t objid = 0;
    int32_t cardid = 0;
    int64_t uniqid = 0;
    GameSide side{};
    int32_t power = 0;
    int32_t wave_idx = 0;
    int32_t start_hp = 0;
    CommonMsgPackGen::CardGrow card_grow;
    ReproduceBattleDeckCard deck_card;
    ReproduceCardParam param;
    ReproduceCardInnerParam inner_param;
    std::vector<int32_t> base_battle_params;
    // Kept beside the base values instead of being worked out again on loading; an assist card has
    // the base list only.
    std::vector<int32_t> calc_battle_params;
    ReproduceBattleStatus battle_status;
    std::vector<ReproduceAssistCard> assist_cards;
    std::vector<ReproduceChooseSkill> choose_skill;
    DESCRIBE(ReproduceCard, objid, cardid, uniqid, side, power, wave_idx, start_hp, card_grow, deck_card, param,
             inner_param, base_battle_params, calc_battle_params, battle_status, assist_cards, choose_skill)
  };

  struct ReproduceBattleCharacterBonusParam {
    EventRewardBonusType bonus_type{};
    int32_t value = 0;
    std::vector<std::string> bonus_name;
    std::vector<std::string> skill_custom_func;
    DESCRIBE(ReproduceBattleCharacterBonusParam, bonus_type, value, bonus_name, skill_custom_func)
  };

  struct ReproduceBattleCharacterSoloBonusCacheList {
    int32_t cardid = 0;
    std::vector<ReproduceBattleCharacterBonusParam> bonuses;
    DESCRIBE(ReproduceBattleCharacterSoloBonusCacheList, cardid, bonuses)
  };

  // Solo bonuses are grouped under a cardid, while deck bonuses form one flat list without a card.
  // Both use the same bonus type.
  struct ReproduceBattleCharacterBonus {
    std::vector<ReproduceBattleCharacterSoloBonusCacheList> solo;
    std::vector<ReproduceBattleCharacterBonusParam> deck;
    DESCRIBE(ReproduceBattleCharacterBonus, solo, deck)
  };

  // Holds both userid and objid. Offer missions, gauges and ReproducePlayerAdd1 refer to a userid,
  // so restoring a player has to keep that number unchanged.
  struct ReproducePlayer {
    int32_t userid = 0;
    int32_t objid = 0;
    std::string name;
    GamePlayerType type{};
    GameSide side{};
    int32_t rank = 0;
    int32_t used_pay_point_total = 0;
    int32_t used_sp_total = 0;
    std::string record;
    std::vector<int32_t> base_battle_params;
    std::vector<ReproduceStatusParamValuePair> init_param_value_pairs;
    // The cards are owned here by value, each with its assist cards, so copying a player copies
    // the whole branch.
    std::vector<ReproduceCard> cards;
    ReproduceBattleCharacterBonus character_bonuses;
    DESCRIBE(ReproducePlayer, userid, objid, name, type, side, rank, used_pay_point_total, used_sp_total, record,
             base_battle_params, init_param_value_pairs, cards, character_bonuses)
  };

  struct ReproduceOfferMissionContribution {
    int32_t userid = 0;
    int64_t value = 0;
    int32_t upd_time = 0;
    DESCRIBE(ReproduceOfferMissionContribution, userid, value, upd_time)
  };

  struct ReproduceOfferMission {
    std::string name;
    int32_t id = 0;
    int32_t offer_id = 0;
    GameSide side{};
    BattleOfferMissionRarity rarity{};
    int32_t idx = 0;
    int32_t wave = 0;
    // Three independent flags: the struct does not derive one from another or from the values
    // below, so each has to be saved and restored by itself.
    bool is_complete = false;
    bool is_finish = false;
    bool is_ctb_calc = false;
    // These are 64-bit, as are the contributions of the users: 3,000,000,000 fits here but is
    // beyond the int32_t limit of 2,147,483,647. Do not narrow them on the way.
    int64_t now_value = 0;
    int64_t end_value = 0;
    int64_t opt_value = 0;
    std::vector<ReproduceOfferMissionContribution> ctb_users;
    DESCRIBE(ReproduceOfferMission, name, id, offer_id, side, rarity, idx, wave, is_complete, is_finish, is_ctb_calc,
             now_value, end_value, opt_value, ctb_users)
  };

  struct ReproduceOfferEnd {
    std::string name;
    int32_t normal_count = 0;
    int32_t rare_count = 0;
    DESCRIBE(ReproduceOfferEnd, name, normal_count, rare_count)
  };

  // Has the same fields as ReproduceOfferEnd, but the separate type keeps mission_ends and
  // offer_ends of a side from being mixed up.
  struct ReproduceOfferMissionEnd {
    std::string name;
    int32_t normal_count = 0;
    int32_t rare_count = 0;
    DESCRIBE(ReproduceOfferMissionEnd, name, normal_count, rare_count)
  };

  struct ReproduceOfferGauge {
    int64_t key = 0;
    int32_t gauge = 0;
    BattleOfferMissionRarity rarity{};
    int32_t userid = 0;
    DESCRIBE(ReproduceOfferGauge, key, gauge, rarity, userid)
  };

  struct ReproduceOfferSide {
    // The side is stored in the entry, so a reader of ReproduceGameOfferController::sides can
    // match on it instead of relying on the order of the list.
    GameSide side{};
    std::vector<ReproduceOfferGauge> offer_gauges;
    int32_t skill_rank = 0;
    int32_t count = 0;
    int32_t last_userid = 0;
    int32_t effect_rare_offer_id = 0;
    // Here rarity is told by which list an id stands in, while missions and gauges carry it as a
    // field.
    std::vector<int32_t> normal_offer_ids;
    std::vector<int32_t> rare_offer_ids;
    std::vector<ReproduceOfferEnd> offer_ends;
    std::vector<ReproduceOfferMissionEnd> mission_ends;
    int32_t offer_mission_clear_count = 0;
    DESCRIBE(ReproduceOfferSide, side, offer_gauges, skill_rank, count, last_userid, effect_rare_offer_id,
             normal_offer_ids, rare_offer_ids, offer_ends, mission_ends, offer_mission_clear_count)
  };

  struct ReproduceOfferMissionContainer {
    // Stored apart from the list, as in ReproduceBuffContainer, and so free to differ from the
    // number of missions.
    int32_t id_count = 0;
    std::vector<ReproduceOfferMission> missions;
    DESCRIBE(ReproduceOfferMissionContainer, id_count, missions)
  };

  struct ReproduceGameOfferController {
    std::vector<ReproduceOfferSide> sides;
    ReproduceOfferMissionContainer mission_container;
    DESCRIBE(ReproduceGameOfferController, sides, mission_container)
  };

  struct ReproduceGameMaster {
    int32_t begin_time = 0;
    int32_t limit_time = 0;
    int32_t save_time = 0;
    // Names a card by number, since a pointer would mean nothing once the battle is rebuilt. The
    // card has to be looked up after the players and their cards are back.
    int32_t running_card_objid = 0;
    DESCRIBE(ReproduceGameMaster, begin_time, limit_time, save_time, running_card_objid)
  };

  struct ReproduceRegulationCountRule {
    std::string count_rule;
    // An int8_t holds at most 127, so a larger count has to be caught before it is stored here.
    int8_t count = 0;
    DESCRIBE(ReproduceRegulationCountRule, count_rule, count)
  };

  // The operands are present whatever the type is; one that is not set stays at zero or as an
  // empty string.
  struct ReproduceBattleRegulationCondition {
    BattleRegulationConditionType type{};
    ElementType cond_element{};
    std::string cond_skilltag;
    int32_t value = 0;
    DESCRIBE(ReproduceBattleRegulationCondition, type, cond_element, cond_skilltag, value)
  };

  // Holds no more than the userid, which links the entry to a ReproducePlayer without depending on
  // the order of either list.
  struct ReproducePlayerAdd1 {
    int32_t userid = 0;
    DESCRIBE(ReproducePlayerAdd1, userid)
  };

  struct ReproduceBattleKeepBaseParam {
    int32_t idx = 0;
    int32_t nowhp = 0;
    int32_t nowsp = 0;
    DESCRIBE(ReproduceBattleKeepBaseParam, idx, nowhp, nowsp)
  };

  struct ReproduceBattleKeepPlayer {
    std::vector<ReproduceBattleKeepBaseParam> bprms;
    DESCRIBE(ReproduceBattleKeepPlayer, bprms)
  };

  // An enemy has exactly one base parameter set plus two values of its own, while
  // ReproduceBattleKeepPlayer has a list of sets.
  struct ReproduceBattleKeepEnemy {
    ReproduceBattleKeepBaseParam bprm;
    int32_t maxhp = 0;
    int32_t count_gauge = 0;
    DESCRIBE(ReproduceBattleKeepEnemy, bprm, maxhp, count_gauge)
  };

  struct ReproduceBattleKeep {
    std::vector<ReproduceBattleKeepPlayer> keep_player;
    std::vector<ReproduceBattleKeepEnemy> keep_enemies;
    DESCRIBE(ReproduceBattleKeep, keep_player, keep_enemies)
  };

  // The root of the tree. The three wave counts, for ally, enemy and the wave number itself, are
  // stored beside the battle-wide counts, so resuming needs no replay of earlier actions.
  struct ReproduceGame {
    int32_t version = 0;
    int32_t wave = 0;
    int32_t ally_action_count = 0;
    int32_t enemy_action_count = 0;
    int32_t boss_action_count = 0;
    int32_t wave_ally_action_count = 0;
    int32_t wave_enemy_action_count = 0;
    int32_t step = 0;
    int32_t real_action_time = 0;
    ReproduceGameMaster gm;
    std::vector<ReproducePlayer> players;
    // One container serves all players, which is why the cards hold ids and a single card cannot
    // be restored without the game around it.
    ReproduceBuffContainer buff_container;
    ReproduceGameOfferController offer_ctrl;
    int32_t ally_offer_skill_action_count = 0;
    int32_t enemy_offer_skill_action_count = 0;
    DESCRIBE(ReproduceGame, version, wave, ally_action_count, enemy_action_count, boss_action_count,
             wave_ally_action_count, wave_enemy_action_count, step, real_action_time, gm, players, buff_container,
             offer_ctrl, ally_offer_skill_action_count, enemy_offer_skill_action_count)
  };

  // The supplements are separate structs and not members of ReproduceGame, so whoever saves or
  // loads a battle has to handle all three. Each has its own version, which starts at 0 and can
  // differ from the others.
  struct ReproduceGameAdd1 {
    int32_t version = 0;
    int32_t enemy_rank = 0;
    FavoritePlace place{};
    std::vector<ReproducePlayerAdd1> players;
    std::vector<ReproduceRegulationCountRule> regulation_count_rules;
    std::vector<std::string> regulation_limited_rules;
    std::vector<ReproduceBattleRegulationCondition> regulation_conditions;
    DESCRIBE(ReproduceGameAdd1, version, enemy_rank, place, players, regulation_count_rules, regulation_limited_rules,
             regulation_conditions)
  };

  struct ReproduceGameAdd2 {
    int32_t version = 0;
    // The only content of this supplement; with both lists empty it means that no values are kept.
    ReproduceBattleKeep battle_keep;
    DESCRIBE(ReproduceGameAdd2, version, battle_keep)
  };
};
