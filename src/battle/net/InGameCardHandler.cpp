/*
 * Passes the server's messages about one card on to its entity or to the directions that show
 * them, and sends the player's skill choices back. What a receiver returns decides about the
 * message: true consumes it, false leaves it for later. NeedsSkip, fed by the client's skip flags
 * and the card's arrival, makes many receivers consume a message without acting on it. Skills,
 * specials and guts go through the client's shared instant packet actor, while most other effects
 * start at once. Some receivers also look into the hub's queue, because their effect depends on
 * messages still to come.
 */
#include "battle/net/InGameCardHandler.h"

#include "battle/directions/InGameCardDirections.h"
#include "battle/net/InGameActionsvClient.h"
#include "battle/simulator/InGameSimulator.h"
#include "battle/state/InGameActionsvPackGenExtension.h"
#include "battle/state/InGameExtension.h"
#include "battle/state/InGameManager.h"
#include "battle/state/InGamePlayer.h"
#include "settings/FeatureSettings.h"

namespace CardDirections = InGameCardDirections;
namespace Protocol = InGameActionsvPackGenExtension;

namespace {

// Cards, or else parties, or else nobody.
CommonMsgPackGen::SkillTarget TargetOf(const InGameSkillTargets& targets) {
  CommonMsgPackGen::SkillTarget target;
  // If both cards and players are set, only the cards are sent. With neither, the target keeps its
  // default type and empty lists.
  if (targets.hasObjects()) {
    target.type = SkillTargetType::Object;
    for (const InGameCard* card : targets.objects) target.objids.push_back(card->objid());
  } else if (targets.hasPlayers()) {
    target.type = SkillTargetType::Party;
    for (const InGamePlayer* player : targets.players) target.party_userids.push_back(player->userid());
  }
  return target;
}

// A template, because a single skill message and an entry of a reserve message are different types
// with the same fields. The target list is replaced by exactly one entry.
template <class Choice>
void Fill(Choice& choice, const InGameSkillOrder& order) {
  choice.skill_idx = Protocol::ToIndex(order.command);
  choice.is_tension = order.trigger;
  choice.targets = {TargetOf(order.targets)};
}

} // namespace

// Registers at the client's hub under the object id of the card. Client and card are held by
// reference and must outlive the handler.
InGameCardHandler::InGameCardHandler(InGameActionsvClient& client, InGameCard& entity, int32_t ownerId)
    : ActionsvCardMsgPackHandlerGen(client.hub(), PacketOwnerType::Object, ownerId), client(client), entity(entity) {}

void InGameCardHandler::SendUseSkill(const InGameSkillOrder& order) {
  auto* data = Messages::UseSkill::Get();
  Fill(*data, order);
  SendPacket(data);
}

void InGameCardHandler::SendUseReserveSkill(const InGameSkillOrder& order) {
  auto* data = Messages::UseReserveSkill::Get();
  // A reserve message carries a list of skills, so the choice is filled in as a new entry of it
  // and not in the message itself.
  Fill(data->skills.emplace_back(), order);
  SendPacket(data);
}

// True if the player has given up, if messages are being taken in without being shown, or if the
// card has not arrived yet.
bool InGameCardHandler::NeedsSkip() const {
  return client.needsSkipBattle || client.needsSkipDirection || !entity.isArrived();
}

// Returns true in both cases: a skipped message is consumed and does not come back once skipping
// ends.
template <class Reaction>
bool InGameCardHandler::UnlessSkipped(Reaction react) {
  if (!NeedsSkip()) react();
  return true;
}

// The card's values are kept up while it waits for its wave, too.

bool InGameCardHandler::OnRecvUpdate(Messages::Update& data, bool) {
  // Only needsSkipBattle is tested here and in the next four receivers, not NeedsSkip. The values
  // therefore stay current while directions are skipped, and a card that arrives later already has
  // them.
  if (!client.needsSkipBattle) entity.OnRecvUpdateParam(data.param);
  return true;
}

bool InGameCardHandler::OnRecvUpdateHp(Messages::UpdateHp& data, bool) {
  if (!client.needsSkipBattle) entity.OnRecvUpdateHp(data.hp_now, data.hp_max);
  return true;
}

bool InGameCardHandler::OnRecvUpdateSp(Messages::UpdateSp& data, bool) {
  if (!client.needsSkipBattle) entity.OnRecvUpdateSp(data.sp_now, data.sp_max);
  return true;
}

bool InGameCardHandler::OnRecvUpdateNextActionTime(Messages::UpdateNextActionTime& data, bool) {
  if (!client.needsSkipBattle) entity.OnRecvUpdateNextActionTime(data.next_action_time);
  return true;
}

bool InGameCardHandler::OnRecvUpdateActionOrder(Messages::UpdateActionOrder& data, bool) {
  if (!client.needsSkipBattle) entity.OnRecvUpdateActionOrder(data.action_order);
  return true;
}

bool InGameCardHandler::OnRecvUpdateBattleParam(Messages::UpdateBattleParam& data, bool) {
  // From here the full NeedsSkip applies: parameters, conditions, skills and break gauge are
  // dropped for a card that has not arrived or while directions are skipped.
  return UnlessSkipped([&] { entity.OnRecvUpdateBattleParam(data.battle_params); });
}

bool InGameCardHandler::OnRecvUpdateBattleCondition(Messages::UpdateBattleCondition& data, bool) {
  return UnlessSkipped([&] { entity.OnRecvUpdateBattleCondition(data.battle_conditions); });
}

bool InGameCardHandler::OnRecvUpdateSkills(Messages::UpdateSkills& data, bool) {
  return UnlessSkipped([&] { entity.OnRecvUpdateSkills(data.skills); });
}

bool InGameCardHandler::OnRecvUpdateBreakGauge(Messages::UpdateBreakGauge& data, bool) {
  return UnlessSkipped([&] { entity.OnRecvUpdateBreakGauge(data.bg_now, data.bg_max); });
}

bool InGameCardHandler::OnRecvBeginBreakDownRecovery(Messages::BeginBreakDownRecovery& data, bool) {
  // The beginning is held back until its end is in the queue too. If the end was lost with the
  // connection, IsPartnerLost returns true and the message is consumed without starting a
  // recovery, instead of waiting forever.
  if (!client.hub().Find(Messages::EndBreakDownRecovery::INDEX, {}, {}, nullptr, nullptr, &data)) {
    return client.IsPartnerLost(data);
  }
  return UnlessSkipped([&] { entity.OnRecvBeginBreakGaugeRecovery(); });
}

bool InGameCardHandler::OnRecvActionStart(Messages::ActionStart&, bool) {
  return UnlessSkipped([&] {
    // Remembered for OnRecvActionDefence, which can take the attacker from it. A skipped start
    // leaves the previous card in place.
    client.lastActionCard = &entity;
    entity.player.OnChangeActionCard(&entity);
  });
}

bool InGameCardHandler::OnRecvActionCanSelectSkillTarget(Messages::ActionCanSelectSkillTarget& data, bool) {
  // Tested before any skipping, so the message stays unconsumed as long as the manager has a
  // comeback, even if it would be skipped otherwise.
  if (entity.manager.hasComeback()) return false;
  return UnlessSkipped(
      [&] { entity.OnRecvActionCanSelectSkillTarget(data.skill_targets, data.tension_skill_targets); });
}

bool InGameCardHandler::OnRecvActionCanSelect(Messages::ActionCanSelect&, bool) {
  // A pause holds back only a message that would be acted on. One that is to be skipped is
  // consumed during the pause as well.
  if (!NeedsSkip() && InGameExtension::IsPauseRecvActionCanSelect(entity.manager)) return false;
  return UnlessSkipped([&] { entity.OnRecvActionCanSelect(); });
}

bool InGameCardHandler::OnRecvActionSelectTime(Messages::ActionSelectTime& data, bool) {
  return UnlessSkipped([&] { entity.OnRecvActionSelectTime(data.select_end_time); });
}

bool InGameCardHandler::OnRecvActionSelectTimeOver(Messages::ActionSelectTimeOver&, bool) {
  return UnlessSkipped([&] { entity.OnRecvActionSelectTimeOver(); });
}

bool InGameCardHandler::OnRecvActionSelectExec(Messages::ActionSelectExec& data, bool) {
  // Reaches the card even while skipping, as do the skill response and the predictions below.
  entity.OnRecvActionSelectExec(data.is_exec != 0);
  return true;
}

bool InGameCardHandler::OnRecvUseSkillRes(Messages::UseSkillRes& data, bool) {
  // Code 0 counts as success, any other code as a refusal.
  entity.OnRecvUseSkillRes(data.res.code == 0);
  return true;
}

bool InGameCardHandler::OnRecvPredictSkill(Messages::PredictSkill& data, bool) {
  entity.OnRecvPredictSkill(data.skillid, data.is_tension != 0);
  return true;
}

bool InGameCardHandler::OnRecvPredictSkill2(Messages::PredictSkill2& data, bool) {
  entity.OnRecvPredictSkill(data.skillid, data.is_tension != 0);
  // The second call, which also carries the target, is made only if the queue holds the end of a
  // comeback. Just the first target is used, and an empty list is passed on as null.
  if (Protocol::IsContainsComebackEndFromPacketQueue(data, client.hub())) {
    const auto* target = data.targets.empty() ? nullptr : &data.targets.front();
    entity.OnRecvPredictSkill2(data.skillid, data.is_tension != 0, target);
  }
  return true;
}

// The actor gets both the skip decision and the function that creates the direction, and its
// answer decides whether the message is consumed. The function refers to the message by reference,
// so it must not be called after the message is gone.
template <class Message>
bool InGameCardHandler::ShowSkill(const Message& data) {
  return client.instantPacketActor().Show(NeedsSkip(), [&] {
    return CardDirections::DoOnRecvActionSkill(entity, Protocol::ToActionSkill(data, client.hub()));
  });
}

template <class Message>
bool InGameCardHandler::ShowSpecial(const Message& data) {
  return client.instantPacketActor().Show(NeedsSkip(), [&] {
    InGameCard::ActionSkill skill = Protocol::ToActionSkill(data, client.hub());
    // The card itself decides between the simple teammate direction and the full one. The skill is
    // moved in whichever branch runs, so it must not be used afterwards.
    return entity.NeedsPlaySimpleDirection() ? CardDirections::DoOnRecvActionTeammateSpecial(entity, std::move(skill))
                                             : CardDirections::DoOnRecvActionSkill(entity, std::move(skill));
  });
}

bool InGameCardHandler::OnRecvActionSkill(Messages::ActionSkill& data, bool) {
  return ShowSkill(data);
}

bool InGameCardHandler::OnRecvActionSkill2(Messages::ActionSkill2& data, bool) {
  return ShowSkill(data);
}

bool InGameCardHandler::OnRecvActionSkill3(Messages::ActionSkill3& data, bool) {
  return ShowSkill(data);
}

bool InGameCardHandler::OnRecvActionSpecial(Messages::ActionSpecial& data, bool) {
  return ShowSpecial(data);
}

bool InGameCardHandler::OnRecvActionSpecial2(Messages::ActionSpecial2& data, bool) {
  return ShowSpecial(data);
}

bool InGameCardHandler::OnRecvActionGuts(Messages::ActionGuts&, bool) {
  // Shown through the same actor as the skills, but the message has no values to hand over.
  return client.instantPacketActor().Show(NeedsSkip(), [&] { return CardDirections::DoOnRecvActionGuts(entity); });
}

bool InGameCardHandler::OnRecvActionDefence(Messages::ActionDefence& data, bool) {
  return UnlessSkipped([&] {
    const Pelmo::PacketHub& hub = client.hub();
    // Without the feature switch the attacker is the card whose action started last, or 0 if there
    // was none; with it, the message decides. If card 7 acted last and the message names 9, the
    // result is 7 without the switch and 9 with it.
    int32_t attacker = client.lastActionCard ? client.lastActionCard->objid() : 0;
    if (FeatureSettings::IsFix(Feature::Type::InGameActionDefectAttackerObjId)) attacker = data.atker_objid;
    // Combined with |=, so a later hit without the flag cannot take back a finish that was already
    // received.
    entity.manager.playerGame->isReceivedIsFinish |= data.is_finish != 0;
    // The two queue lookups tell the direction whether more hits or a gauge break for this same
    // card are already waiting.
    CardDirections::OnRecvActionDefence(
        entity, {.dmg = data.dmg,
                 .is_critical = data.is_critical != 0,
                 .is_add_damage = data.is_add_damage != 0,
                 .element_result = data.element_result,
                 .is_contains_other = Protocol::IsContainsOtherDefenceFromPacketQueue(data, hub, entity.objid()),
                 .is_break = Protocol::IsContainsBreakGaugeFromPacketQueue(data, hub, entity.objid()),
                 .is_damage_zero = data.is_damage_zero != 0,
                 .atker_objid = attacker});
  });
}

bool InGameCardHandler::OnRecvActionConditionDotDefence(Messages::ActionConditionDotDefence& data, bool) {
  return UnlessSkipped([&] {
    // Damage from a condition can finish the battle too, so it feeds the same flag as a direct
    // hit. No attacker is passed on; the condition and its func_id say where the damage comes
    // from.
    entity.manager.playerGame->isReceivedIsFinish |= data.is_finish != 0;
    CardDirections::OnRecvActionConditionDotDefence(
        entity, data.dmg, data.battle_condition.battle_condition, data.battle_condition.func_id,
        Protocol::IsContainsOtherDefenceFromPacketQueue(data, client.hub(), entity.objid()));
  });
}

bool InGameCardHandler::OnRecvActionHeal(Messages::ActionHeal& data, bool) {
  return UnlessSkipped([&] { CardDirections::OnRecvActionHeal(entity, data.heal); });
}

// The direction runs as a task of its own and the message is consumed at once. Unlike ShowSkill,
// this does not go through the instant packet actor.
bool InGameCardHandler::ShowParam(const Messages::ActionBattleParam& change) {
  return UnlessSkipped([&] {
    entity.manager.StartTask(
        CardDirections::DoActionParamDirection(entity, change.battle_param, change.value, change.func_id));
  });
}

// Works like ShowParam, with the condition and its func_id in place of a parameter and a value.
bool InGameCardHandler::ShowCondition(const Messages::ActionBattleCondition& condition) {
  return UnlessSkipped([&] {
    entity.manager.StartTask(
        CardDirections::DoOnRecvActionCondition(entity, condition.battle_condition, condition.func_id));
  });
}

// Add, sub, buff and debuff all end in ShowParam, which is not told which of them it was. The
// direction has only the parameter, the value and the func_id to go by.
bool InGameCardHandler::OnRecvActionParamAdd(Messages::ActionParamAdd& data, bool) {
  return ShowParam(data.battle_param);
}

bool InGameCardHandler::OnRecvActionParamSub(Messages::ActionParamSub& data, bool) {
  return ShowParam(data.battle_param);
}

bool InGameCardHandler::OnRecvActionParamBuff(Messages::ActionParamBuff& data, bool) {
  return ShowParam(data.battle_param);
}

bool InGameCardHandler::OnRecvActionParamDebuff(Messages::ActionParamDebuff& data, bool) {
  return ShowParam(data.battle_param);
}

// Good, bad, dot and hot conditions share one path in the same way, so a difference between them
// must come from the condition itself.
bool InGameCardHandler::OnRecvActionConditionGood(Messages::ActionConditionGood& data, bool) {
  return ShowCondition(data.battle_condition);
}

bool InGameCardHandler::OnRecvActionConditionBad(Messages::ActionConditionBad& data, bool) {
  return ShowCondition(data.battle_condition);
}

bool InGameCardHandler::OnRecvActionConditionDot(Messages::ActionConditionDot& data, bool) {
  return ShowCondition(data.battle_condition);
}

bool InGameCardHandler::OnRecvActionConditionHot(Messages::ActionConditionHot& data, bool) {
  return ShowCondition(data.battle_condition);
}

bool InGameCardHandler::OnRecvActionConditionErase(Messages::ActionConditionErase& data, bool) {
  // Only the condition is handed over here; the func_id that ShowCondition passes on is not used
  // for an erasure.
  return UnlessSkipped([&] {
    entity.manager.StartTask(
        CardDirections::DoOnRecvActionConditionErase(entity, data.battle_condition.battle_condition));
  });
}

bool InGameCardHandler::OnRecvActionConditionAllErase(Messages::ActionConditionAllErase&, bool) {
  return UnlessSkipped([&] { entity.manager.StartTask(CardDirections::DoOnRecvActionConditionAllErase(entity)); });
}

bool InGameCardHandler::OnRecvActionConditionTrigger(Messages::ActionConditionTrigger& data, bool) {
  // Goes straight to the card without a skip test, so a trigger counts even while directions are
  // skipped or before the card has arrived.
  entity.OnRecvActionConditionTrigger(data.battle_condition.battle_condition);
  return true;
}

bool InGameCardHandler::OnRecvActionDamageBreakGauge(Messages::ActionDamageBreakGauge&, bool) {
  // Only the effect is started here, and nothing is read from the message. The gauge's values come
  // separately through OnRecvUpdateBreakGauge.
  return UnlessSkipped([&] { CardDirections::OnRecvActionDamageBreakGauge(entity); });
}

bool InGameCardHandler::OnRecvEnemyEntry(Messages::EnemyEntry& data, bool) {
  // The card must already have arrived, as NeedsSkip would otherwise drop the entry. The plain
  // index is converted to the enum without a range check.
  return UnlessSkipped([&] { entity.OnRecvEnemyEntry(InGame::BossIndex(data.boss_idx)); });
}
