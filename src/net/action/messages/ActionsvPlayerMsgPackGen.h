#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "net/action/messages/ActionsvCardMsgPackGen.h"

// One player of a battle comes, goes and gets a result. The owner id is the objid of the player.
struct ActionsvPlayerMsgPackGen {
  struct PlayerParam {
    GameResult result{};
    int32_t result_finisher_objid = 0;
    int32_t tp_now = 0; // tension points
    int32_t tp_max = 0;
    int32_t select_real_msec = 0;
    DESCRIBE(PlayerParam, result, result_finisher_objid, tp_now, tp_max, select_real_msec)
  };

  struct SelectUserTitleInfo {
    int32_t user_titleid = 0; // 0 for an empty place
    int32_t user_title_param = 0;
    DESCRIBE(SelectUserTitleInfo, user_titleid, user_title_param)
  };

  struct Player {
    int32_t userid = 0;
    std::string name;
    int32_t rank = 0;
    int32_t profile_cardid = 0;
    GameSide side{};
    PlayerParam param;
    std::vector<ActionsvCardMsgPackGen::Card> cards;
    std::vector<SelectUserTitleInfo> select_user_titles;
    int32_t number = 0;
    DESCRIBE(Player, userid, name, rank, profile_cardid, side, param, cards, select_user_titles, number)
  };

  struct Update : Pelmo::PoolableMsgPackData<Update> {
    PlayerParam param;
    MESSAGE(Update, 11000, Notice, Battle, Instant, param)
  };

  struct UpdateResult : Pelmo::PoolableMsgPackData<UpdateResult> {
    GameResult result{};
    int32_t finisher_objid = 0;
    int32_t attack_ctb = 0;  // the player's share in the attacks,
    int32_t offer_ctb = 0;   // and in the offers
    int32_t boss_hp_per = 0; // in tenths of a percent
    std::string result_battle_rank;
    int64_t total_damage = 0;
    MESSAGE(UpdateResult, 11001, Notice, Battle, Instant, result, finisher_objid, attack_ctb, offer_ctb, boss_hp_per,
            result_battle_rank, total_damage)
  };

  struct UpdateResult2 : Pelmo::PoolableMsgPackData<UpdateResult2> {
    GameResult result{};
    int32_t finisher_objid = 0;
    int32_t attack_ctb = 0;  // the player's share in the attacks,
    int32_t offer_ctb = 0;   // and in the offers
    int32_t boss_hp_per = 0; // in tenths of a percent
    std::string result_battle_rank;
    int64_t attack_damage = 0;
    int64_t total_damage = 0;
    MESSAGE(UpdateResult2, 11002, Notice, Battle, Instant, result, finisher_objid, attack_ctb, offer_ctb, boss_hp_per,
            result_battle_rank, attack_damage, total_damage)
  };

  struct UpdateResult3 : Pelmo::PoolableMsgPackData<UpdateResult3> {
    GameResult result{};
    int32_t finisher_objid = 0;
    int32_t attack_ctb = 0;  // the player's share in the attacks,
    int32_t offer_ctb = 0;   // and in the offers
    int32_t boss_hp_per = 0; // in tenths of a percent
    std::string result_battle_rank;
    int64_t attack_damage = 0;
    int64_t total_damage = 0;
    int32_t action_count = 0;
    MESSAGE(UpdateResult3, 11003, Notice, Battle, Instant, result, finisher_objid, attack_ctb, offer_ctb, boss_hp_per,
            result_battle_rank, attack_damage, total_damage, action_count)
  };

  struct UpdateTp : Pelmo::PoolableMsgPackData<UpdateTp> {
    int32_t tp_now = 0;
    int32_t tp_max = 0;
    int32_t is_tp_effect = 0; // 0 changes them silently
    MESSAGE(UpdateTp, 11020, Notice, Battle, Instant, tp_now, tp_max, is_tp_effect)
  };

  struct Pop : Pelmo::PoolableMsgPackData<Pop> {
    Player player;
    MESSAGE(Pop, 11100, Notice, Battle, Instant, player)
  };

  struct Out : Pelmo::PoolableMsgPackData<Out> {
    MESSAGE(Out, 11101, Notice, Battle, Instant)
  };

  // The player comes back to a battle under way.
  struct Repop : Pelmo::PoolableMsgPackData<Repop> {
    Player player;
    MESSAGE(Repop, 11102, Notice, Battle, Instant, player)
  };

  // The client has caught up with the battle.
  struct FinishComeback : Pelmo::PoolableMsgPackData<FinishComeback> {
    MESSAGE(FinishComeback, 11112, Request, Battle, Instant)
  };

  struct FinishComebackRes : Pelmo::PoolableMsgPackData<FinishComebackRes> {
    CommonMsgPackGen::Res res;
    MESSAGE(FinishComebackRes, 11113, Response, Battle, Instant, res)
  };
};
MESSAGE_GROUP(ActionsvPlayer, Update, UpdateResult, UpdateResult2, UpdateResult3, UpdateTp, Pop, Out, Repop,
              FinishComeback, FinishComebackRes)
