#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "net/action/MessageGroup.h"
#include "records/enums/Battle.h"
#include "records/enums/BattleCards.h"
#include "records/enums/BattleEffects.h"
#include "records/enums/BattleOffers.h"
#include "records/enums/BattleStates.h"
#include "records/enums/Rewards.h"

// What the messages of all groups share, and those that keep a connection alive.
struct CommonMsgPackGen {
  using Header = Pelmo::PacketHeader;

  // How the server took a request.
  struct Res {
    int32_t code = 0; // 0, or a negative error
    std::string message;
    DESCRIBE(Res, code, message)
  };

  struct Vector3 {
    float x = 0;
    float y = 0;
    float z = 0;
    DESCRIBE(Vector3, x, y, z)
  };

  struct PelmoVector3 {
    float x = 0;
    float y = 0;
    float z = 0;
    DESCRIBE(PelmoVector3, x, y, z)
  };

  struct IntVector3 {
    int32_t x = 0;
    int32_t y = 0;
    int32_t z = 0;
    DESCRIBE(IntVector3, x, y, z)
  };

  struct Transform {
    Vector3 pos;
    float rotation = 0;
    DESCRIBE(Transform, pos, rotation)
  };

  struct Reward {
    RewardType reward_type{};
    int32_t reward_id = 0;
    int32_t reward_num = 0;
    DESCRIBE(Reward, reward_type, reward_id, reward_num)
  };

  // An effect that this battle names to the player.
  struct SkillCustomFuncCsvInfo {
    int32_t func_id = 0;
    std::string name;
    std::string description;
    std::string icon_id;
    DESCRIBE(SkillCustomFuncCsvInfo, func_id, name, description, icon_id)
  };

  struct BattleBuffInfo {
    int32_t order = 0;   // of all effects of the battle
    int32_t turn = 0;    // how long it lasts
    int32_t func_id = 0; // of a SkillCustomFuncCsvInfo
    int32_t use_count = 0;
    DESCRIBE(BattleBuffInfo, order, turn, func_id, use_count)
  };

  struct BattleCondition {
    BattleConditionType battle_condition{};
    int32_t from_objid = 0; // the card that caused it
    BattleBuffInfo info;
    DESCRIBE(BattleCondition, battle_condition, from_objid, info)
  };

  struct BattleParam {
    BattleParamType battle_param{};
    int32_t value = 0;
    int8_t is_per = 0; // the value is a percentage
    BattleBuffInfo info;
    DESCRIBE(BattleParam, battle_param, value, is_per, info)
  };

  // The state of one skill of a card.
  struct SkillParam {
    int32_t remain_turn = 0;      // until it can be used again
    int32_t remain_use_count = 0; // negative for any number
    DESCRIBE(SkillParam, remain_turn, remain_use_count)
  };

  // What a skill is aimed at: cards or whole parties.
  struct SkillTarget {
    SkillTargetType type{};
    std::vector<int32_t> objids;
    std::vector<int32_t> party_userids;
    DESCRIBE(SkillTarget, type, objids, party_userids)
  };

  struct SkillTargetSelectObject {
    int32_t objid = 0;
    int32_t timeback = 0;
    DESCRIBE(SkillTargetSelectObject, objid, timeback)
  };

  struct SkillTargetSelectParty {
    int32_t userid = 0;
    DESCRIBE(SkillTargetSelectParty, userid)
  };

  struct SkillTargetSelect {
    SkillTargetType target_type{};
    SkillTargetSide side{};
    SkillTargetSelectType select_type{};
    std::vector<SkillTargetSelectObject> objs;
    std::vector<SkillTargetSelectParty> parties;
    DESCRIBE(SkillTargetSelect, target_type, side, select_type, objs, parties)
  };

  // What one skill of a card may be aimed at now.
  struct SkillTargetInfo {
    int32_t skill_idx = 0; // a GameCardSelectSkill
    int32_t cool_time = 0;
    std::vector<SkillTargetSelect> selects;
    DESCRIBE(SkillTargetInfo, skill_idx, cool_time, selects)
  };

  struct CardGrow {
    int16_t rank = 0;
    int16_t powerup_rank = 0;
    int8_t limit_break_count = 0;
    std::vector<int16_t> attack_skill_ranks;
    std::vector<int16_t> powerful_skill_ranks;
    DESCRIBE(CardGrow, rank, powerup_rank, limit_break_count, attack_skill_ranks, powerful_skill_ranks)
  };

  // The recording of a battle.
  struct Replay {
    std::vector<std::vector<uint8_t>> pack_dict;   // pieces of the stream, without lengths in front of the messages
    std::vector<int32_t> play_order_for_pack_dict; // positions in pack_dict; a piece may come again
    std::vector<int32_t> skill_custom_func_ids;
    DESCRIBE(Replay, pack_dict, play_order_for_pack_dict, skill_custom_func_ids)
  };

  // What one player gave to the gauge.
  struct BattleOfferGaugeDetailInfo {
    int32_t gauge = 0;
    BattleOfferMissionRarity rarity{};
    int32_t userid = 0;
    DESCRIBE(BattleOfferGaugeDetailInfo, gauge, rarity, userid)
  };

  struct BattleOfferGaugeInfo {
    GameSide side{};
    int32_t now = 0;
    int32_t max = 0;
    std::vector<BattleOfferGaugeDetailInfo> details;
    DESCRIBE(BattleOfferGaugeInfo, side, now, max, details)
  };

  struct BattleOfferSkillInfo {
    GameSide side{};
    int32_t skill_id = 0;
    int32_t skill_rank = 0;
    int32_t skill_rank_max = 0;
    DESCRIBE(BattleOfferSkillInfo, side, skill_id, skill_rank, skill_rank_max)
  };

  struct BattleOfferMissionSimpleInfo {
    int32_t gen_id = 0;
    int64_t now_value = 0;
    int64_t end_value = 0;
    std::vector<int32_t> userids;
    int32_t top_contribution_userid = 0;
    DESCRIBE(BattleOfferMissionSimpleInfo, gen_id, now_value, end_value, userids, top_contribution_userid)
  };

  struct BattleOfferMissionInfo {
    int32_t gen_id = 0; // unique in a battle
    std::string name;
    GameSide side{};
    BattleOfferMissionType type{};
    BattleOfferMissionRarity rarity{};
    int32_t idx = 0;
    int32_t tp_charge = 0; // tension points for its completion
    int32_t gauge_charge = 0;
    int64_t now_value = 0;
    int64_t end_value = 0;
    std::vector<int32_t> userids;
    int32_t top_contribution_userid = 0;
    DESCRIBE(BattleOfferMissionInfo, gen_id, name, side, type, rarity, idx, tp_charge, gauge_charge, now_value,
             end_value, userids, top_contribution_userid)
  };

  struct BattleOfferInfo {
    GameSide side{};
    std::vector<BattleOfferMissionInfo> missions;
    DESCRIBE(BattleOfferInfo, side, missions)
  };

  // Either side may send either: a Ping is answered with a Pong.
  struct Ping : Pelmo::PoolableMsgPackData<Ping> {
    MESSAGE(Ping, 10, Request, Immediate, Force)
  };

  struct Pong : Pelmo::PoolableMsgPackData<Pong> {
    MESSAGE(Pong, 11, Response, Immediate, Force)
  };
};
MESSAGE_GROUP(Common, Ping, Pong)
