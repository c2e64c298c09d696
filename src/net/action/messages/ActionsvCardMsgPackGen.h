/*
 * Describes a battle card and the messages that tell of it or ask something for it. Structs with
 * DESCRIBE are parts for use inside others; those with MESSAGE travel by themselves, each with its
 * own number and as Notice, Request or Response. Card holds the full CardParam, Update sends a
 * CardParam alone, and the narrower updates send pieces of it. A Request is answered by the
 * Response with the next number, as UseSkill 12130 by UseSkillRes 12131. Fields that name other
 * cards hold their objid.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "net/action/messages/ActionsvAssistCardMsgPackGen.h"
#include "records/enums/BattleCards.h"
#include "records/enums/Cards.h"

// All that happens to one battle card, and the skills that its player chooses. The owner id is the objid of the card.
struct ActionsvCardMsgPackGen {
  // What changes of a card while the battle goes on.
  struct CardParam {
    // UpdateActionState sends this one alone. It is the state of the card, not the GameActionState
    // of the battle.
    GameCardActionState action_state{};
    // The present value and its maximum also travel together in UpdateHp, as the next two pairs do
    // in UpdateSp and UpdateBreakGauge.
    int32_t hp_now = 0;
    int32_t hp_max = 0;
    int32_t sp_now = 0;
    int32_t sp_max = 0;
    int32_t bg_now = 0; // the break gauge; at 0 it is broken
    int32_t bg_max = 0;
    // With time and order 100/2, 100/1 and 120/0 the second card acts first, then the first, then
    // the third: the order counts only among equal times.
    int32_t next_action_time = 0; // who acts next: the card with the smallest one,
    int32_t action_order = 0;     // then the smallest of these, then the smallest objid
    ElementType element{};
    // The one value of CardParam that has no narrower update message below.
    GameCardPlace place{};
    std::vector<CommonMsgPackGen::BattleParam> battle_params;
    // Both condition lists have the same element type, so mixing them up compiles without a word.
    std::vector<CommonMsgPackGen::BattleCondition> battle_conditions;
    std::vector<CommonMsgPackGen::BattleCondition> resist_conditions;
    std::vector<CommonMsgPackGen::SkillParam> skills;
    // The macro knows only the fields named here, so a new field must be added to the list as well
    // as to the struct.
    DESCRIBE(CardParam, action_state, hp_now, hp_max, sp_now, sp_max, bg_now, bg_max, next_action_time, action_order,
             element, place, battle_params, battle_conditions, resist_conditions, skills)
  };

  struct Card {
    int32_t objid = 0; // 0 for an empty entry
    int32_t cardid = 0;
    GameSide side{};
    CommonMsgPackGen::CardGrow card_grow;
    // The list may hold empty places, whose assist_cardid is 0; test for that before using an
    // entry.
    std::vector<ActionsvAssistCardMsgPackGen::AssistCard> assist_cards;
    int32_t power = 0;
    // The part that Update replaces. The other fields of Card are not in that message.
    CardParam param;
    // As an index into an array it needs 1 taken off: number 1 is index 0.
    int32_t number = 0; // its place in the party, from 1 on
    int32_t number_max = 0;
    // 0 can stand for none because no real card has it as its objid.
    int32_t region_main_objid = 0; // of the card that this one is a part of; 0 for a whole enemy
    DESCRIBE(Card, objid, cardid, side, card_grow, assist_cards, power, param, number, number_max, region_main_objid)
  };

  // The same three fields as UseSkill, but as an element, so that UseReserveSkill and
  // NoticeReserveSkill can list several choices.
  struct UseSkillParam {
    int32_t skill_idx = 0; // a GameCardSelectSkill
    int8_t is_tension = 0;
    std::vector<CommonMsgPackGen::SkillTarget> targets;
    DESCRIBE(UseSkillParam, skill_idx, is_tension, targets)
  };

  // The shared content of ActionParamAdd, ActionParamSub, ActionParamBuff and ActionParamDebuff;
  // the message around it tells which of them is meant.
  struct ActionBattleParam {
    BattleParamType battle_param{};
    int32_t func_id = 0; // of a CommonMsgPackGen::SkillCustomFuncCsvInfo; 0 for none
    int32_t value = 0;   // 0 for no effect, negative when it sinks
    DESCRIBE(ActionBattleParam, battle_param, func_id, value)
  };

  // Used for conditions and for resistances alike; only the message around it tells which list of
  // the card is concerned. It has no value, unlike ActionBattleParam.
  struct ActionBattleCondition {
    BattleConditionType battle_condition{};
    int32_t func_id = 0; // of a CommonMsgPackGen::SkillCustomFuncCsvInfo; 0 for none
    DESCRIBE(ActionBattleCondition, battle_condition, func_id)
  };

  // Unlike the two structs above, this one names a function of the skill and not a parameter or
  // condition. ActionSkillEffect carries it.
  struct ActionBattleSkill {
    SkillFunction skill_function{};
    int32_t func_id = 0; // of a CommonMsgPackGen::SkillCustomFuncCsvInfo; 0 for none
    int32_t value = 0;
    DESCRIBE(ActionBattleSkill, skill_function, func_id, value)
  };

  // Has no fields: the number tells what happens and the owner id to which card.
  struct ActionStart : Pelmo::PoolableMsgPackData<ActionStart> {
    MESSAGE(ActionStart, 12100, Notice, Battle, Instant)
  };

  // Carries no targets; those are in ActionCanSelectSkillTarget.
  struct ActionCanSelect : Pelmo::PoolableMsgPackData<ActionCanSelect> {
    MESSAGE(ActionCanSelect, 12101, Notice, Battle, Instant)
  };

  struct ActionCanSelectSkillTarget : Pelmo::PoolableMsgPackData<ActionCanSelectSkillTarget> {
    std::vector<CommonMsgPackGen::SkillTargetInfo> skill_targets; // by command
    // Built like skill_targets, but for the choice with tension; the two lists must be kept apart.
    std::vector<CommonMsgPackGen::SkillTargetInfo> tension_skill_targets;
    MESSAGE(ActionCanSelectSkillTarget, 12102, Notice, Battle, Instant, skill_targets, tension_skill_targets)
  };

  struct ActionSelectTime : Pelmo::PoolableMsgPackData<ActionSelectTime> {
    // A length in real milliseconds, so 5000 is five seconds. select_end_time is a point on the
    // clock of the game; the two can't be compared directly.
    int32_t select_real_msec = 0;
    int32_t select_end_time = 0; // in game time; 0 for no limit
    MESSAGE(ActionSelectTime, 12103, Notice, Battle, Instant, select_real_msec, select_end_time)
  };

  // Tells only that the time is over, not what is done instead.
  struct ActionSelectTimeOver : Pelmo::PoolableMsgPackData<ActionSelectTimeOver> {
    MESSAGE(ActionSelectTimeOver, 12104, Notice, Battle, Instant)
  };

  struct ActionSelectExec : Pelmo::PoolableMsgPackData<ActionSelectExec> {
    int8_t is_exec = 0;
    MESSAGE(ActionSelectExec, 12105, Notice, Battle, Instant, is_exec)
  };

  // The owner is the card that died; atker_objid names the other side of the blow.
  struct ActionDead : Pelmo::PoolableMsgPackData<ActionDead> {
    int32_t atker_objid = 0;
    MESSAGE(ActionDead, 12110, Notice, Battle, Instant, atker_objid)
  };

  // Carries only the amount and no attacker. The value that results is what UpdateHp carries.
  struct ActionHpDown : Pelmo::PoolableMsgPackData<ActionHpDown> {
    int32_t down_value = 0;
    MESSAGE(ActionHpDown, 12111, Notice, Battle, Instant, down_value)
  };

  // The counterpart of ActionHpDown, again with the amount and not the new hp.
  struct ActionHeal : Pelmo::PoolableMsgPackData<ActionHeal> {
    int32_t heal = 0;
    MESSAGE(ActionHeal, 12112, Notice, Battle, Instant, heal)
  };

  // The client asks for the skill that its player has chosen.
  struct UseSkill : Pelmo::PoolableMsgPackData<UseSkill> {
    // Chooses by skill_idx, whereas PredictSkill names a skillid. Both are int32_t, so the
    // compiler won't notice a mix-up.
    int32_t skill_idx = 0;
    int8_t is_tension = 0;
    std::vector<CommonMsgPackGen::SkillTarget> targets;
    MESSAGE(UseSkill, 12130, Request, Battle, Instant, skill_idx, is_tension, targets)
  };

  // Repeats the choice so that it can be matched to the request, but not its targets; whoever
  // needs them must keep them.
  struct UseSkillRes : Pelmo::PoolableMsgPackData<UseSkillRes> {
    CommonMsgPackGen::Res res;
    int32_t skill_idx = 0;
    int8_t is_tension = 0;
    MESSAGE(UseSkillRes, 12131, Response, Battle, Instant, res, skill_idx, is_tension)
  };

  // A Notice, so unlike UseSkill it has no Response.
  struct PredictSkill : Pelmo::PoolableMsgPackData<PredictSkill> {
    int32_t skillid = 0;
    int8_t is_tension = 0;
    MESSAGE(PredictSkill, 12132, Notice, Battle, Instant, skillid, is_tension)
  };

  // PredictSkill with the targets added. The numbers differ, so a receiver has to handle each by
  // itself.
  struct PredictSkill2 : Pelmo::PoolableMsgPackData<PredictSkill2> {
    int32_t skillid = 0;
    int8_t is_tension = 0;
    std::vector<CommonMsgPackGen::SkillTarget> targets;
    MESSAGE(PredictSkill2, 12133, Notice, Battle, Instant, skillid, is_tension, targets)
  };

  // The same ahead of the card's time to choose.
  struct UseReserveSkill : Pelmo::PoolableMsgPackData<UseReserveSkill> {
    // Several choices in one request, where UseSkill has exactly one.
    std::vector<UseSkillParam> skills;
    MESSAGE(UseReserveSkill, 12135, Request, Battle, Instant, skills)
  };

  // Names a single skill, not the whole list that the request carried.
  struct UseReserveSkillRes : Pelmo::PoolableMsgPackData<UseReserveSkillRes> {
    CommonMsgPackGen::Res res;
    int32_t skill_idx = 0;
    int8_t is_tension = 0;
    MESSAGE(UseReserveSkillRes, 12136, Response, Battle, Instant, res, skill_idx, is_tension)
  };

  // The same list as in UseReserveSkill, but as a Notice, so no Response belongs to it.
  struct NoticeReserveSkill : Pelmo::PoolableMsgPackData<NoticeReserveSkill> {
    std::vector<UseSkillParam> skills;
    MESSAGE(NoticeReserveSkill, 12137, Notice, Battle, Instant, skills)
  };

  // The owner is the card that acts; the cards it aims at are in target_objids.
  struct ActionSkill : Pelmo::PoolableMsgPackData<ActionSkill> {
    std::string skilltag_name;
    int32_t skillid = 0;
    // The default 0 does not mean that nobody chose; -1 must be set expressly.
    int32_t skill_idx = 0; // a GameCardSelectSkill; -1 when nobody chose it
    int8_t is_tension = 0;
    std::vector<int32_t> target_objids;
    MESSAGE(ActionSkill, 12140, Notice, Battle, Instant, skilltag_name, skillid, skill_idx, is_tension, target_objids)
  };

  // ActionSkill with assist_cardid added at the end. The three forms share their first five
  // fields, so a change to those concerns all of them.
  struct ActionSkill2 : Pelmo::PoolableMsgPackData<ActionSkill2> {
    std::string skilltag_name;
    int32_t skillid = 0;
    int32_t skill_idx = 0;
    int8_t is_tension = 0;
    std::vector<int32_t> target_objids;
    int32_t assist_cardid = 0;
    MESSAGE(ActionSkill2, 12142, Notice, Battle, Instant, skilltag_name, skillid, skill_idx, is_tension, target_objids,
            assist_cardid)
  };

  // The new list stands before assist_cardid, which is therefore the seventh field here and the
  // sixth in ActionSkill2.
  struct ActionSkill3 : Pelmo::PoolableMsgPackData<ActionSkill3> {
    std::string skilltag_name;
    int32_t skillid = 0;
    int32_t skill_idx = 0;
    int8_t is_tension = 0;
    std::vector<int32_t> target_objids;
    std::vector<int32_t> cover_party_objids; // who takes the blow for others
    int32_t assist_cardid = 0;
    MESSAGE(ActionSkill3, 12146, Notice, Battle, Instant, skilltag_name, skillid, skill_idx, is_tension, target_objids,
            cover_party_objids, assist_cardid)
  };

  // Differs from ActionSkill in having charge and no skilltag_name. Its number lies between those
  // of ActionSkill and ActionSkill2, so a range of numbers does not tell the kind.
  struct ActionSpecial : Pelmo::PoolableMsgPackData<ActionSpecial> {
    int32_t skillid = 0;
    int32_t skill_idx = 0;
    int8_t is_tension = 0;
    std::vector<int32_t> target_objids;
    int32_t charge = 0;
    MESSAGE(ActionSpecial, 12141, Notice, Battle, Instant, skillid, skill_idx, is_tension, target_objids, charge)
  };

  // As in ActionSkill3, cover_party_objids comes right after the targets, which moves charge from
  // fifth to sixth place.
  struct ActionSpecial2 : Pelmo::PoolableMsgPackData<ActionSpecial2> {
    int32_t skillid = 0;
    int32_t skill_idx = 0;
    int8_t is_tension = 0;
    std::vector<int32_t> target_objids;
    std::vector<int32_t> cover_party_objids;
    int32_t charge = 0;
    MESSAGE(ActionSpecial2, 12147, Notice, Battle, Instant, skillid, skill_idx, is_tension, target_objids,
            cover_party_objids, charge)
  };

  // The card is hit.
  struct ActionDefence : Pelmo::PoolableMsgPackData<ActionDefence> {
    // The card that strikes; the one that is hit is the owner. In ActionSkill it is the other way
    // round: there the owner acts.
    int32_t atker_objid = 0;
    ElementType atker_element{};
    int32_t dmg = 0;
    int8_t is_finish = 0; // it ends the battle
    int8_t is_critical = 0;
    int8_t is_add_damage = 0;
    ElementResult element_result{};
    // A flag of its own beside dmg, as are the critical and added damage.
    int8_t is_damage_zero = 0;
    MESSAGE(ActionDefence, 12143, Notice, Battle, Instant, atker_objid, atker_element, dmg, is_finish, is_critical,
            is_add_damage, element_result, is_damage_zero)
  };

  // Damage from a condition: it names the condition where ActionDefence names an attacker, and has
  // no element or critical flag.
  struct ActionConditionDotDefence : Pelmo::PoolableMsgPackData<ActionConditionDotDefence> {
    ActionBattleCondition battle_condition;
    int32_t dmg = 0;
    int8_t is_finish = 0;
    MESSAGE(ActionConditionDotDefence, 12144, Notice, Battle, Instant, battle_condition, dmg, is_finish)
  };

  // Has no amount; what is left of the gauge is carried by UpdateBreakGauge.
  struct ActionDamageBreakGauge : Pelmo::PoolableMsgPackData<ActionDamageBreakGauge> {
    MESSAGE(ActionDamageBreakGauge, 12145, Notice, Battle, Instant)
  };

  struct ActionGuts : Pelmo::PoolableMsgPackData<ActionGuts> {
    MESSAGE(ActionGuts, 12148, Notice, Battle, Instant)
  };

  // This and the next three messages have the same content and differ only in number, so a
  // receiver must go by the type of the message.
  struct ActionParamAdd : Pelmo::PoolableMsgPackData<ActionParamAdd> {
    ActionBattleParam battle_param;
    MESSAGE(ActionParamAdd, 12150, Notice, Battle, Instant, battle_param)
  };

  // By the rule of ActionBattleParam a value that sinks is negative already: -20 must not be
  // negated once more.
  struct ActionParamSub : Pelmo::PoolableMsgPackData<ActionParamSub> {
    ActionBattleParam battle_param;
    MESSAGE(ActionParamSub, 12151, Notice, Battle, Instant, battle_param)
  };

  struct ActionParamBuff : Pelmo::PoolableMsgPackData<ActionParamBuff> {
    ActionBattleParam battle_param;
    MESSAGE(ActionParamBuff, 12152, Notice, Battle, Instant, battle_param)
  };

  struct ActionParamDebuff : Pelmo::PoolableMsgPackData<ActionParamDebuff> {
    ActionBattleParam battle_param;
    MESSAGE(ActionParamDebuff, 12153, Notice, Battle, Instant, battle_param)
  };

  // Good, bad, dot and hot are again one content under four numbers, 12154 to 12157.
  struct ActionConditionGood : Pelmo::PoolableMsgPackData<ActionConditionGood> {
    ActionBattleCondition battle_condition;
    MESSAGE(ActionConditionGood, 12154, Notice, Battle, Instant, battle_condition)
  };

  struct ActionConditionBad : Pelmo::PoolableMsgPackData<ActionConditionBad> {
    ActionBattleCondition battle_condition;
    MESSAGE(ActionConditionBad, 12155, Notice, Battle, Instant, battle_condition)
  };

  struct ActionConditionDot : Pelmo::PoolableMsgPackData<ActionConditionDot> {
    ActionBattleCondition battle_condition;
    MESSAGE(ActionConditionDot, 12156, Notice, Battle, Instant, battle_condition)
  };

  struct ActionConditionHot : Pelmo::PoolableMsgPackData<ActionConditionHot> {
    ActionBattleCondition battle_condition;
    MESSAGE(ActionConditionHot, 12157, Notice, Battle, Instant, battle_condition)
  };

  struct ActionConditionErase : Pelmo::PoolableMsgPackData<ActionConditionErase> {
    ActionBattleCondition battle_condition;
    // A real bool, while the flags of the skill messages are int8_t.
    bool is_trigger = false;
    MESSAGE(ActionConditionErase, 12158, Notice, Battle, Instant, battle_condition, is_trigger)
  };

  // Names no condition, since it concerns all of them; ActionConditionErase removes the one it
  // names.
  struct ActionConditionAllErase : Pelmo::PoolableMsgPackData<ActionConditionAllErase> {
    MESSAGE(ActionConditionAllErase, 12159, Notice, Battle, Instant)
  };

  // Also names one condition, but as a message of its own, separate from the is_trigger flag of
  // ActionConditionErase.
  struct ActionConditionTrigger : Pelmo::PoolableMsgPackData<ActionConditionTrigger> {
    ActionBattleCondition battle_condition;
    MESSAGE(ActionConditionTrigger, 12160, Notice, Battle, Instant, battle_condition)
  };

  // From here to 12163 the messages mirror those for conditions, but for the resist_conditions of
  // the card.
  struct ActionResistCondition : Pelmo::PoolableMsgPackData<ActionResistCondition> {
    ActionBattleCondition battle_condition;
    MESSAGE(ActionResistCondition, 12161, Notice, Battle, Instant, battle_condition)
  };

  struct ActionResistConditionErase : Pelmo::PoolableMsgPackData<ActionResistConditionErase> {
    ActionBattleCondition battle_condition;
    bool is_trigger = false;
    MESSAGE(ActionResistConditionErase, 12162, Notice, Battle, Instant, battle_condition, is_trigger)
  };

  // Like ActionConditionAllErase without fields, but for resistances only.
  struct ActionResistConditionAllErase : Pelmo::PoolableMsgPackData<ActionResistConditionAllErase> {
    MESSAGE(ActionResistConditionAllErase, 12163, Notice, Battle, Instant)
  };

  struct ActionSkillEffect : Pelmo::PoolableMsgPackData<ActionSkillEffect> {
    ActionBattleSkill battle_skill;
    MESSAGE(ActionSkillEffect, 12164, Notice, Battle, Instant, battle_skill)
  };

  // Tells why it missed, but not which condition it was. The two that follow say the same of
  // parameters and resistances.
  struct ActionConditionMiss2 : Pelmo::PoolableMsgPackData<ActionConditionMiss2> {
    GameCardActionMissType miss_type{};
    MESSAGE(ActionConditionMiss2, 12165, Notice, Battle, Instant, miss_type)
  };

  struct ActionParamMiss2 : Pelmo::PoolableMsgPackData<ActionParamMiss2> {
    GameCardActionMissType miss_type{};
    MESSAGE(ActionParamMiss2, 12166, Notice, Battle, Instant, miss_type)
  };

  struct ActionResistConditionMiss2 : Pelmo::PoolableMsgPackData<ActionResistConditionMiss2> {
    GameCardActionMissType miss_type{};
    MESSAGE(ActionResistConditionMiss2, 12167, Notice, Battle, Instant, miss_type)
  };

  // Nothing marks a field as unchanged: an hp_now of 0 is a value like any other, and an empty
  // list is an empty list. A sender must fill in the whole CardParam.
  struct Update : Pelmo::PoolableMsgPackData<Update> {
    CardParam param;
    MESSAGE(Update, 12000, Notice, Battle, Instant, param)
  };

  // Holds the list and not a single entry, as the next three messages do.
  struct UpdateBattleParam : Pelmo::PoolableMsgPackData<UpdateBattleParam> {
    std::vector<CommonMsgPackGen::BattleParam> battle_params;
    MESSAGE(UpdateBattleParam, 12001, Notice, Battle, Instant, battle_params)
  };

  struct UpdateSkills : Pelmo::PoolableMsgPackData<UpdateSkills> {
    std::vector<CommonMsgPackGen::SkillParam> skills;
    MESSAGE(UpdateSkills, 12002, Notice, Battle, Instant, skills)
  };

  struct UpdateBattleCondition : Pelmo::PoolableMsgPackData<UpdateBattleCondition> {
    std::vector<CommonMsgPackGen::BattleCondition> battle_conditions;
    MESSAGE(UpdateBattleCondition, 12003, Notice, Battle, Instant, battle_conditions)
  };

  // The same element type as UpdateBattleCondition, but meant for resist_conditions.
  struct UpdateResistCondition : Pelmo::PoolableMsgPackData<UpdateResistCondition> {
    std::vector<CommonMsgPackGen::BattleCondition> resist_conditions;
    MESSAGE(UpdateResistCondition, 12004, Notice, Battle, Instant, resist_conditions)
  };

  struct UpdateActionState : Pelmo::PoolableMsgPackData<UpdateActionState> {
    GameCardActionState action_state{};
    MESSAGE(UpdateActionState, 12020, Notice, Battle, Instant, action_state)
  };

  // Both values come each time, so a changed maximum needs no other message.
  struct UpdateHp : Pelmo::PoolableMsgPackData<UpdateHp> {
    int32_t hp_now = 0;
    int32_t hp_max = 0;
    MESSAGE(UpdateHp, 12021, Notice, Battle, Instant, hp_now, hp_max)
  };

  struct UpdateSp : Pelmo::PoolableMsgPackData<UpdateSp> {
    int32_t sp_now = 0;
    int32_t sp_max = 0;
    MESSAGE(UpdateSp, 12022, Notice, Battle, Instant, sp_now, sp_max)
  };

  struct UpdateElement : Pelmo::PoolableMsgPackData<UpdateElement> {
    ElementType element{};
    MESSAGE(UpdateElement, 12023, Notice, Battle, Instant, element)
  };

  // Changes the first key of the order in which the cards act; an order worked out earlier may no
  // longer hold.
  struct UpdateNextActionTime : Pelmo::PoolableMsgPackData<UpdateNextActionTime> {
    int32_t next_action_time = 0;
    MESSAGE(UpdateNextActionTime, 12024, Notice, Battle, Instant, next_action_time)
  };

  // The second key. It matters only while next_action_time is equal: at 100 and 100 the smaller
  // action_order goes first.
  struct UpdateActionOrder : Pelmo::PoolableMsgPackData<UpdateActionOrder> {
    int32_t action_order = 0;
    MESSAGE(UpdateActionOrder, 12025, Notice, Battle, Instant, action_order)
  };

  // A bg_now of 0 means broken, whatever bg_max is.
  struct UpdateBreakGauge : Pelmo::PoolableMsgPackData<UpdateBreakGauge> {
    int32_t bg_now = 0;
    int32_t bg_max = 0;
    MESSAGE(UpdateBreakGauge, 12030, Notice, Battle, Instant, bg_now, bg_max)
  };

  // The card recovers from a broken gauge. Its EndBreakDownRecovery follows.
  struct BeginBreakDownRecovery : Pelmo::PoolableMsgPackData<BeginBreakDownRecovery> {
    MESSAGE(BeginBreakDownRecovery, 12032, Notice, Battle, Instant)
  };

  // Has no fields either, so it is matched to its beginning by the owner id.
  struct EndBreakDownRecovery : Pelmo::PoolableMsgPackData<EndBreakDownRecovery> {
    MESSAGE(EndBreakDownRecovery, 12033, Notice, Battle, Instant)
  };

  struct Out : Pelmo::PoolableMsgPackData<Out> {
    int32_t change_objid = 0;
    MESSAGE(Out, 12202, Notice, Battle, Instant, change_objid)
  };

  struct EnemyEntry : Pelmo::PoolableMsgPackData<EnemyEntry> {
    // Narrower than int32_t: values above 127 don't fit, and the enum needs a cast.
    int8_t boss_idx = 0; // an InGame::BossIndex
    MESSAGE(EnemyEntry, 12210, Notice, Battle, Instant, boss_idx)
  };
};
// Names each message struct above without its scope, in the order of declaration and not of
// numbers: ActionSpecial, 12141, stands after ActionSkill3, 12146. The parts that have only a
// DESCRIBE are left out. A new message belongs here too.
MESSAGE_GROUP(ActionsvCard, ActionStart, ActionCanSelect, ActionCanSelectSkillTarget, ActionSelectTime,
              ActionSelectTimeOver, ActionSelectExec, ActionDead, ActionHpDown, ActionHeal, UseSkill, UseSkillRes,
              PredictSkill, PredictSkill2, UseReserveSkill, UseReserveSkillRes, NoticeReserveSkill, ActionSkill,
              ActionSkill2, ActionSkill3, ActionSpecial, ActionSpecial2, ActionDefence, ActionConditionDotDefence,
              ActionDamageBreakGauge, ActionGuts, ActionParamAdd, ActionParamSub, ActionParamBuff, ActionParamDebuff,
              ActionConditionGood, ActionConditionBad, ActionConditionDot, ActionConditionHot, ActionConditionErase,
              ActionConditionAllErase, ActionConditionTrigger, ActionResistCondition, ActionResistConditionErase,
              ActionResistConditionAllErase, ActionSkillEffect, ActionConditionMiss2, ActionParamMiss2,
              ActionResistConditionMiss2, Update, UpdateBattleParam, UpdateSkills, UpdateBattleCondition,
              UpdateResistCondition, UpdateActionState, UpdateHp, UpdateSp, UpdateElement, UpdateNextActionTime,
              UpdateActionOrder, UpdateBreakGauge, BeginBreakDownRecovery, EndBreakDownRecovery, Out, EnemyEntry)
