/*
 * Turns the effects of skills into changes of HP, gauges, timeline and conditions, and tells the
 * players of each. Apply finds the targets of an effect and hands them one by one to ApplyTo,
 * which leads to Strike, Heal, Change, Bring or ClearBad. A fighter's list of changes is the
 * source; battle_params and battle_conditions in its record are rebuilt from it by UpdateRecord.
 * Blows and healing also feed the sides' totals and the offer, and some of that is credited to
 * actor_, which has to be set by then.
 */
#include <algorithm>

#include "Battle.h"
#include "battle/state/InGameActionsvPackGenExtension.h"
#include "battle/state/InGameLogic.h"
#include "servers/rules/Hits.h"

// What skills do to those whom they reach.
namespace servers {

using CardGen = ActionsvCardMsgPackGen;
using GameGen = ActionsvGameMsgPackGen;

namespace {

// Poison and its like.
constexpr bool IsOverTime(BattleConditionType condition) {
  // The markers at both ends are no conditions of this kind themselves.
  return condition > BattleConditionType::DotBegin && condition < BattleConditionType::DotEnd;
}

constexpr bool IsCurable(BattleConditionType condition) {
  const bool isBad = condition > BattleConditionType::BadBegin && condition < BattleConditionType::BadEnd;
  return isBad || IsOverTime(condition);
}

// What helps or harms whole parties is shown once over them, not on each card. Blows fall on each.
SkillEffectArea AreaOf(const SkillEffect& effect, const std::vector<Fighter*>& targets) {
  const bool isForAll = effect.target == EffectTarget::PartyAll || effect.target == EffectTarget::RivalAll;
  const bool isBlow =
      effect.function == SkillFunction::AttackPhysical || effect.function == SkillFunction::AttackAddDamage;
  if (!isForAll || isBlow || targets.empty()) return SkillEffectArea::None;
  // One player's cards make a Party, cards of several players a PartyAll.
  const bool areOfOnePlayer = std::ranges::all_of(
      targets, [userid = targets.front()->userid](const Fighter* one) { return one->userid == userid; });
  return areOfOnePlayer ? SkillEffectArea::Party : SkillEffectArea::PartyAll;
}

} // namespace

// An empty result is normal and means that the effect does nothing. Provoking plays no part here:
// it narrows the choice of a target beforehand, while effects on all rivals or on the weakest one
// look at everyone who works.
std::vector<const Fighter*> Battle::TargetsOf(const Fighter& actor, EffectTarget target, const Fighter* chosen) const {
  using enum EffectTarget;
  using Fighters = std::vector<const Fighter*>;
  const GameSide own = actor.record.side, other = Other(own);
  const auto weakest = [](const Fighters& fighters) {
    // The share counts, not the HP: 300 of 1000 is weaker than 200 of 400. The first one wins a
    // tie.
    const auto found = std::ranges::min_element(fighters, {}, &Fighter::HpShare);
    return found != fighters.end() ? Fighters{*found} : Fighters{};
  };
  switch (target) {
    case RivalOne:
      return chosen && chosen->IsWorking() && chosen->record.side == other ? Fighters{chosen} : Fighters{};
    case RivalAll:
      return Working(other);
    case RivalHpFew:
      return weakest(Working(other));
    case Self:
      return {&actor};
    case SelfHpHalf:
      return actor.HpShare() <= 0.5 ? Fighters{&actor} : Fighters{};
    case PartyAll:
      return Working(own);
    case PartyHpFew:
      return weakest(Working(own));
  }
  return {};
}

// The share of those who came with it.
double Battle::FallenFriendsOf(const Fighter& actor) const {
  int32_t all = 0, fallen = 0;
  for (const Fighter& one : fighters_) {
    // The actor is left out by its address, so it has to be the element of fighters_ itself and
    // not a copy.
    if (&one == &actor || one.userid != actor.userid || one.wave != actor.wave) continue;
    all++;
    fallen += !one.IsWorking();
  }
  // One fallen out of four friends gives 0.25. A card that came alone gets 0, which also avoids a
  // division by zero.
  return all > 0 ? double(fallen) / all : 0;
}

void Battle::Apply(Fighter& actor, const SkillEffect& effect, Fighter* chosen) {
  // The targets are settled before the first of them is touched, so what happens to one doesn't
  // change who the others are.
  const Fighters targets = Changeable(TargetsOf(actor, effect.target, chosen));
  const SkillEffectArea area = AreaOf(effect, targets);
  if (area != SkillEffectArea::None) {
    messages_.TellGame<GameGen::BeginEffectArea>([area](auto& data) { data.effect_area = area; });
  }
  for (Fighter* target : targets) ApplyTo(*target, actor, effect);
  if (area != SkillEffectArea::None) messages_.TellGame<GameGen::EndEffectArea>();
}

void Battle::ApplyTo(Fighter& target, Fighter& actor, const SkillEffect& effect) {
  using Function = SkillFunction;
  switch (effect.function) {
    case Function::AttackPhysical:
      // The remaining hits are dropped once the target has fallen.
      for (int32_t i = 0; i < effect.hits && target.IsWorking(); i++) Strike(actor, effect, target, 1);
      break;
    case Function::AttackAddDamage: // grows with the friends who have fallen
      // The share scales the skill's rate: 400 with one of four friends fallen strikes with 100.
      if (const double fallen = FallenFriendsOf(actor); fallen > 0) Strike(actor, effect, target, fallen);
      break;
    case Function::HealSupport:
      if (effect.turns > 0) { // each turn, from the next one on
        // The amount is worked out now and stored, so later changes of the actor's support don't
        // alter it. On the actor itself 3 turns are stored as 4, because the running turn would
        // use one up.
        Change(actor, target,
               {.param = BattleParamType::Heal,
                .value = Healing(actor.With(actor.support, BattleParamType::Support), effect.value),
                .turns = effect.turns + (&target == &actor)});
      } else {
        Heal(target, Healing(actor.With(actor.support, BattleParamType::Support), effect.value));
      }
      break;
    case Function::ParamBuffPer:
    case Function::ParamDebuffPer: {
      SkillEffect change = effect;
      if (effect.function == Function::ParamDebuffPer) change.value = -effect.value;
      const bool isOwnTurn = effect.function == Function::ParamBuffPer && &target == &actor;
      // Turns of 0 must stay 0: Change takes them as lasting for good, and adding one would cut
      // that down to a single turn.
      if (isOwnTurn && change.turns > 0) change.turns++; // it doesn't count
      Change(actor, target, change);
      break;
    }
    case Function::Condition:
      Bring(actor, target, effect);
      break;
    case Function::ClearConditionBad:
      ClearBad(target);
      break;
    case Function::Timeback: {
      constexpr int32_t whole = 2400;
      auto& time = target.record.param.next_action_time;
      // The value counts in thousandths: 250 of 2400 gives 600, from which the target's present
      // agility makes the delay. Adding it moves the target's next action back.
      time += TimeToNextAction(whole * effect.value / 1000, target.With(target.agi, BattleParamType::Agi));
      messages_.UpdateTimeline(target.Objid(), time, target.record.param.action_order);
      if (actor.record.side == GameSide::A) offer.Count(BattleOfferMissionType::TimebackCount, 1, actor.userid);
      break;
    }
    default:
      break;
  }
}

void Battle::FireOffer(Fighter& actor) {
  messages_.TellGame<GameGen::ActionOffer>([&](auto& data) {
    data.userid = actor.userid;
    data.skillid = offer.Skill().id;
    for (const Fighter* target : Working(GameSide::B)) data.target_objids.push_back(target->Objid());
  });
  // Nobody is chosen, so an effect on RivalOne would reach no one. The fallen are told after the
  // end of the action, once all effects have run.
  for (const SkillEffect& effect : offer.Skill().effects) Apply(actor, effect, nullptr);
  messages_.TellGame<GameGen::ActionEndOffer>();
  messages_.TellFallen(TakeFallen());
  offer.Empty(messages_);
}

void Battle::Strike(Fighter& actor, const SkillEffect& effect, Fighter& target, double share) {
  const ElementType own = actor.record.param.element, other = target.record.param.element;
  const int advantage = InGameLogic::CompElement(own, other);
  const Hit hit = servers::Strike({.attack = actor.With(actor.atk, BattleParamType::Atk),
                                   .defence = target.With(target.def, BattleParamType::Def),
                                   .skillRate = int32_t(effect.value * share),
                                   .elementAdvantage = advantage,
                                   .criticalHitRate = 50 + actor.Sum(BattleParamType::CriticalHitRate),
                                   .criticalDamage = 500 + actor.Sum(BattleParamType::CriticalDamage)},
                                  chance_);
  // The second part is looked up by the attacker's element, so it counts only against that.
  const int32_t cut = target.Sum(BattleParamType::DamageCut) + target.Sum(BattleParamType::DamageCutElementRed, own);
  // Cuts never stop more than 70 percent: a cut of 900 would leave 100, which is raised to 300.
  const int32_t passing = std::max(1000 - cut + actor.Sum(BattleParamType::ElementRedDamageRate, other), 300);
  constexpr int32_t brokenRate = 1200;
  const int32_t broken = target.Has(BattleConditionType::BreakDown) ? brokenRate : 1000;
  const bool isEndlessBoss = isEndless && target.isBoss;
  constexpr int32_t countedRate = 2300; // for the scores that content/server/damageranks.csv asks for
  constexpr int32_t playersRate = 1500; // between parties that heal as much as they strike
  const int32_t rate = isEndlessBoss ? countedRate : isBetweenPlayers ? playersRate : 1000;
  // Each rate is in thousandths and rounds down in turn: 1000 against a broken endless boss with a
  // cut of 200 becomes 2300, then 1840, then 2208. The 64-bit product keeps large hits from
  // overflowing, and a blow shows at least 1.
  const int32_t damage = std::max(int32_t(int64_t{hit.damage} * rate / 1000 * passing / 1000 * broken / 1000), 1);

  auto& param = target.record.param;
  const int32_t before = param.hp_now;
  // An endless boss or an invincible card keeps its HP, yet the damage is still shown and counted
  // below.
  if (!isEndlessBoss && !target.IsIn(Fighter::Invincible)) param.hp_now = std::max(param.hp_now - damage, 0);
  const auto guts = std::ranges::find(target.changes, BattleConditionType::Guts, &Fighter::Change::condition);
  const bool isWithstood = param.hp_now == 0 && guts != target.changes.end();
  if (isWithstood) {
    // The value is the number of times left. The last use erases the change, and the HP of 1 is
    // set before anything asks whether the target fell.
    if (--guts->value <= 0) target.changes.erase(guts);
    param.hp_now = 1;
  }
  // A blow of 250 on a target with 100 HP left adds 250 to the damage but only 100 to takenHp.
  SideOf(actor).damage += damage;
  SideOf(actor).takenHp += before - param.hp_now;
  SideOf(actor).hardestBlow = std::max(SideOf(actor).hardestBlow, damage);
  if (actor.record.side == GameSide::A) offer.Count(BattleOfferMissionType::Damage, damage, actor.userid);
  const bool isFelled = param.hp_now == 0;
  // This has to follow the writing of the HP, so that the felled target no longer counts among
  // those who work.
  const bool isLast = isFelled && Working(target.record.side).empty();
  if (isFelled) {
    fallen_.push_back(&target);
    record_.fallen += target.record.side == GameSide::A;
  }
  // The last enemy of wave 1 out of 3 is no finish, but the last card of the players is one in
  // whichever wave it falls.
  const bool isFinish = isLast && (target.record.side == GameSide::A || waveNow_ == waveMax_);
  if (isFinish) finisher_ = actor.Objid();
  messages_.ShowHit({.objid = target.Objid(),
                     .damage = damage,
                     .hpAfter = param.hp_now,
                     .hpMax = param.hp_max,
                     .elementResult = advantage > 0   ? ElementResult::Weak
                                      : advantage < 0 ? ElementResult::Regist
                                                      : ElementResult::None,
                     .isCritical = hit.isCritical,
                     .isFinish = isFinish,
                     .isAdditional = effect.function == SkillFunction::AttackAddDamage,
                     .attackerObjid = actor.Objid(),
                     .attackerElement = own});
  if (isWithstood) {
    messages_.TellObject<CardGen::ActionGuts>(target.Objid());
    // TellChanges comes after the hit, so players see the blow first and then what is left of the
    // condition.
    TellChanges(target);
  }
  TellTotalDamage(messages_);
  if (!isFelled) StrikeBreakGauge(target, advantage > 0);
}

// Each blow takes something of a boss's gauge, one of the stronger element more. An empty one sets the boss back and
// lets it take more damage until its next turn.
void Battle::StrikeBreakGauge(Fighter& target, bool isWeak) {
  constexpr int32_t usual = 20, strong = 40, setback = 1200;
  auto& param = target.record.param;
  // Covers bosses that are already broken and fighters without a gauge, so a gauge breaks once
  // until it is refilled.
  if (param.bg_now <= 0) return;
  // A gauge of 100 takes five usual blows or three strong ones; the last of those finds only 20
  // left.
  param.bg_now = std::max(param.bg_now - (isWeak ? strong : usual), 0);
  if (param.bg_now == 0) messages_.TellObject<CardGen::ActionDamageBreakGauge>(target.Objid());
  messages_.TellObject<CardGen::UpdateBreakGauge>(
      target.Objid(), [&](auto& data) { data.bg_now = param.bg_now, data.bg_max = param.bg_max; });
  if (param.bg_now > 0) return;
  offer.Count(BattleOfferMissionType::BreakDamageCount, 1, actor_->userid);
  // With the target as its own actor and no turns given, Bring makes it one turn. The blow that
  // emptied the gauge gains nothing from it, as its damage is already settled.
  Bring(target, target, {.condition = BattleConditionType::BreakDown});
  param.next_action_time += TimeToNextAction(setback, target.agi);
  messages_.UpdateTimeline(target.Objid(), param.next_action_time, param.action_order);
}

void Battle::RecoverBreakGauge(Fighter& fighter) {
  auto& param = fighter.record.param;
  // Only an empty gauge is refilled, and then wholly; one that is merely worn down stays as it is.
  if (param.bg_max == 0 || param.bg_now > 0) return;
  param.bg_now = param.bg_max;
  messages_.TellObject<CardGen::BeginBreakDownRecovery>(fighter.Objid());
  messages_.TellObject<CardGen::UpdateBreakGauge>(
      fighter.Objid(), [&](auto& data) { data.bg_now = param.bg_now, data.bg_max = param.bg_max; });
  messages_.TellObject<CardGen::EndBreakDownRecovery>(fighter.Objid());
}

void Battle::Heal(Fighter& target, int32_t hp) {
  auto& param = target.record.param;
  // Only what is missing is healed and counted: 200 on a card with 950 of 1000 HP gives 50.
  hp = std::min(hp, param.hp_max - param.hp_now);
  param.hp_now += hp;
  for (Side& side : sides_) {
    if (side.record.side != target.record.side) side.takenHp -= hp; // it has to be taken once more
  }
  // The credit goes to the user whose turn it is, not to the owner of the healed card.
  if (target.record.side == GameSide::A) offer.Count(BattleOfferMissionType::AllyHpHeal, hp, actor_->userid);
  // Negative damage is how a hit tells of healing.
  messages_.ShowHit({.objid = target.Objid(), .damage = -hp, .hpAfter = param.hp_now, .hpMax = param.hp_max});
}

// Adds to what is there: the same parameter changed twice stands in the list twice, unlike a
// condition in Bring. The record is rebuilt before the message because the message carries its
// battle_params.
void Battle::Change(Fighter& actor, Fighter& target, const SkillEffect& effect) {
  const int32_t turns = effect.turns > 0 ? effect.turns : Fighter::Change::ForGood;
  target.changes.push_back(
      {effect.param, BattleConditionType::None, effect.value, turns, ++changeCount_, actor.Objid()});
  UpdateRecord(target);
  const CardGen::ActionBattleParam shown{effect.param, FuncIdOf(target.changes.back()), effect.value};
  const auto& params = target.record.param.battle_params;
  effect.value < 0 ? messages_.ShowDebuff(target.Objid(), shown, params)
                   : messages_.ShowBuff(target.Objid(), shown, params);
}

void Battle::Bring(Fighter& actor, Fighter& target, const SkillEffect& effect) {
  int32_t turns = std::max(effect.turns + (&target == &actor), 1); // its own turn doesn't count
  const auto isSame = [&](const Fighter::Change& former) { return former.condition == effect.condition; };
  // A shorter renewal doesn't shorten the condition: 4 turns left and 2 new ones stay 4, but the
  // new value replaces the former one.
  for (const Fighter::Change& former : target.changes) turns = isSame(former) ? std::max(turns, former.turns) : turns;
  // With the former one gone, a fighter has each condition brought this way at most once, which
  // lets others look it up by its first match.
  std::erase_if(target.changes, isSame); // it begins anew
  target.changes.push_back(
      {BattleParamType::None, effect.condition, effect.value, turns, ++changeCount_, actor.Objid()});
  UpdateRecord(target);
  TellCondition(target, effect.condition);
  messages_.TellObject<CardGen::UpdateBattleCondition>(
      target.Objid(), [&](auto& data) { data.battle_conditions = target.record.param.battle_conditions; });
}

// The target must have the condition already, since the change found is read without a check. That
// is why Bring calls this after adding it.
void Battle::TellCondition(const Fighter& target, BattleConditionType condition) {
  const auto change = std::ranges::find(target.changes, condition, &Fighter::Change::condition);
  const auto show = [&](auto& data) { data.battle_condition = {condition, FuncIdOf(*change)}; };
  if (IsOverTime(condition)) {
    messages_.TellObject<CardGen::ActionConditionDot>(target.Objid(), show);
  } else if (InGameActionsvPackGenExtension::IsGood(condition)) {
    messages_.TellObject<CardGen::ActionConditionGood>(target.Objid(), show);
  } else {
    messages_.TellObject<CardGen::ActionConditionBad>(target.Objid(), show);
  }
}

// Poison takes its share of the HP each turn, but fells nobody. The last blow of a wave isn't followed by that.
void Battle::SufferOverTime(Fighter& fighter) {
  auto& param = fighter.record.param;
  for (const Fighter::Change& change : fighter.changes) {
    // With a maximum of 8000, a value of 50 takes 400, but a card with 300 HP loses only 299. At 1
    // HP nothing is left to take and the change is skipped.
    const int32_t damage = std::min(int32_t(int64_t{param.hp_max} * change.value / 1000), param.hp_now - 1);
    if (!IsOverTime(change.condition) || damage < 1 || Working(GameSide::A).empty() || Working(GameSide::B).empty()) {
      continue;
    }
    // Several such conditions take their shares one after another, each from what the former left.
    // This doesn't pass through Strike, so it adds nothing to the sides' damage or takenHp.
    param.hp_now -= damage;
    messages_.TellGame<GameGen::BeginAction>(); // whose end waits until it has been seen
    messages_.UpdateHp(fighter.Objid(), param.hp_now, param.hp_max);
    messages_.TellObject<CardGen::ActionConditionDotDefence>(fighter.Objid(), [&](auto& data) {
      data.battle_condition = {change.condition, FuncIdOf(change)};
      data.dmg = damage;
    });
    messages_.TellGame<GameGen::EndAction>();
  }
}

void Battle::ClearBad(Fighter& target) {
  // Lowered parameters are known by their negative value, conditions by their kind.
  const auto isBad = [](const Fighter::Change& change) { return change.value < 0 || IsCurable(change.condition); };
  if (std::erase_if(target.changes, isBad) > 0) TellChanges(target);
}

int32_t Battle::FuncIdOf(const Fighter::Change& change) const {
  // A mode is its own id and needs no entry in changeKinds.
  if (change.mode != 0) return change.mode;
  const auto kind = std::ranges::find_if(changeKinds, [&](const ChangeKind& one) { return one.Is(change); });
  return kind != changeKinds.end() ? kind->key : 0;
}

void Battle::UpdateRecord(Fighter& fighter) const {
  auto& param = fighter.record.param;
  // Both lists are written anew each time, so they can't keep anything that has left the changes.
  param.battle_params.clear();
  param.battle_conditions.clear();
  for (const Fighter::Change& change : fighter.changes) {
    const CommonMsgPackGen::BattleBuffInfo info{
        .order = change.order,
        .turn = std::max(change.turns, 0),
        .func_id = FuncIdOf(change),
        .use_count = change.condition == BattleConditionType::Guts ? change.value : 0};
    if (change.condition != BattleConditionType::None) {
      param.battle_conditions.push_back({change.condition, change.fromObjid, info});
    } else {
      const bool isShare = change.param != BattleParamType::Heal;
      // Shares are stored in thousandths and shown in hundredths, 250 as 25; healing is a plain
      // number of HP and stays whole.
      param.battle_params.push_back({change.param, isShare ? change.value / 10 : change.value, isShare, info});
    }
  }
}

void Battle::TellChanges(Fighter& fighter) {
  // A copy is needed, as UpdateRecord clears the list. It still holds what was just erased, with
  // the id to tell players, so callers erase from the changes and leave the record to this method;
  // rebuilding it earlier would hide the loss.
  const auto before = fighter.record.param.battle_conditions;
  UpdateRecord(fighter);
  for (const CommonMsgPackGen::BattleCondition& one : before) {
    if (fighter.Has(one.battle_condition)) continue;
    messages_.TellObject<CardGen::ActionConditionErase>(fighter.Objid(), [&](auto& data) {
      data.battle_condition = {one.battle_condition, one.info.func_id};
    });
  }
  messages_.TellObject<CardGen::UpdateBattleParam>(
      fighter.Objid(), [&](auto& data) { data.battle_params = fighter.record.param.battle_params; });
  messages_.TellObject<CardGen::UpdateBattleCondition>(
      fighter.Objid(), [&](auto& data) { data.battle_conditions = fighter.record.param.battle_conditions; });
}

} // namespace servers
