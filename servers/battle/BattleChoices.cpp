/*
 * Picks a command, a target and the use of tension for a card, and returns them as an Order
 * without changing the battle. Advise follows the player's auto mode and weighs the HP that the
 * rivals have left against how hurt its own side is; AdviseEnemy goes by a fixed preference and by
 * chance. Both aim only at those whom TargetsOn leaves, and both need at least one rival who still
 * works.
 */
#include <algorithm>

#include "Battle.h"
#include "battle/state/InGameLogic.h"
#include "servers/rules/Hits.h"

// Who chooses what when no player does.
namespace servers {

using enum GameCardSelectSkill;

namespace {

// A positive CompElement means that the first element is the stronger one; Strike reads the same
// sign as its advantage.
bool Beats(const Fighter& a, const Fighter& b) {
  return InGameLogic::CompElement(a.record.param.element, b.record.param.element) > 0;
}

} // namespace

std::vector<const Fighter*> Battle::TargetsOn(GameSide side) const {
  std::vector<const Fighter*> targets = Working(side);
  const auto provokes = [](const Fighter* one) { return one->Has(BattleConditionType::Provoke); };
  if (std::ranges::any_of(targets, provokes)) std::erase_if(targets, std::not_fn(provokes));
  return targets;
}

ActionsvGameMsgPackGen::ChangeAutoMode Battle::UsualMode() {
  ActionsvGameMsgPackGen::ChangeAutoMode mode;
  mode.assist = mode.special = GameAutoModeSkill::Save;
  mode.tension_normal = mode.tension_special = GameAutoModeSkill::On;
  return mode;
}

// The smallest share of HP among those whom it heals: some skills heal only their own card.
double Battle::WorstHealedBy(const Fighter& actor, const SkillEffect& effect) const {
  // Starting at 1 makes effects that don't heal, or that reach nobody, look like full HP, so
  // callers see no need for them.
  double worst = 1;
  if (effect.function != SkillFunction::HealSupport) return worst;
  for (const Fighter* one : TargetsOf(actor, effect.target, nullptr)) worst = std::min(worst, one->HpShare());
  return worst;
}

// Tension points are spent on nothing that does nothing now.
bool Battle::IsOfUse(const Fighter& actor, const SkillEffect& effect) const {
  // ApplyTo does nothing with such an effect while no friend has fallen.
  if (effect.function == SkillFunction::AttackAddDamage) return FallenFriendsOf(actor) > 0;
  const bool healsAtOnce = effect.function == SkillFunction::HealSupport && effect.turns == 0;
  return !healsAtOnce || WorstHealedBy(actor, effect) < 1;
}

Order Battle::Advise(const Fighter& actor, const ActionsvGameMsgPackGen::ChangeAutoMode& mode) const {
  const auto friends = Working(actor.record.side);
  const GameSide other = Other(actor.record.side);
  const auto rivals = Working(other), targets = TargetsOn(other);
  Order order;
  const auto target = std::ranges::min_element(targets, {}, [&](const Fighter* rival) {
    const bool isFirst = mode.target_mode == GameAutoModeTarget::Boss    ? rival->isBoss
                         : mode.target_mode == GameAutoModeTarget::HpLow ? false
                                                                         : Beats(actor, *rival);
    // Pairs compare the flag first and the HP second: a preferred rival with 900 HP, (false, 900),
    // comes before another with 300, (true, 300). With HpLow nobody is preferred, so the HP alone
    // decides.
    return std::pair(!isFirst, rival->record.param.hp_now);
  });
  order.target = (*target)->Objid();

  double sum = 0, left = 0;
  for (const Fighter* one : friends) sum += one->HpShare();
  for (const Fighter* one : rivals) left += one->record.param.hp_now;
  const double tired = sum / double(friends.size());
  // Rivals with 9000 HP in all against an attack of 1500 make 6 blows, which is above 3 and counts
  // as strong. The lower bound of 1 keeps the division valid.
  const double much = left / std::max(actor.With(actor.atk, BattleParamType::Atk), 1); // blows that are still to do
  const bool areStrong = much > 3;
  const auto pays = [&](GameCardSelectSkill command, GameAutoModeSkill use) {
    if (use == GameAutoModeSkill::Off || !IsUsable(actor, command)) return false;
    const BattleSkill& skill = actor.SkillOf(command);
    const bool isSpecial = command == Special;
    // Healing skills go by need alone, so On and Save mean the same for them.
    if (skill.heals) {
      const double tooFew = isSpecial ? 0.5 : 0.6;
      const auto isNeeded = [&](const SkillEffect& effect) { return WorstHealedBy(actor, effect) < tooFew; };
      return std::ranges::any_of(skill.effects, isNeeded) || (isSpecial && tired < 0.7);
    }
    if (use == GameAutoModeSkill::On) return true;
    // Reached with Save only. Special and attacking skills wait for strong rivals; other assists
    // need more than 8 blows to go and no passing change on the card.
    return isSpecial || skill.attacks ? areStrong : much > 8 && !actor.HasPassingChange();
  };
  if (pays(Special, mode.special)) {
    order.command = Special;
  } else if (pays(Assist1, mode.assist)) {
    order.command = Assist1;
  } else if (pays(Assist2, mode.assist)) {
    order.command = Assist2;
  }
  const GameAutoModeSkill tension = order.command == Special ? mode.tension_special : mode.tension_normal;
  const bool isWanted = tension == GameAutoModeSkill::On || (tension == GameAutoModeSkill::Save && areStrong);
  order.isTension = isWanted && std::ranges::any_of(actor.SkillOf(order.command).tensionEffects,
                                                    [&](const SkillEffect& effect) { return IsOfUse(actor, effect); });
  // Tension is given up before the command is, so the order may still work without it.
  if (!CanCarryOut(actor, order)) order.isTension = false;
  return order;
}

GameCardSelectSkill Battle::CommandOf(const Fighter& enemy) const {
  return IsUsable(enemy, Special) ? Special : IsUsable(enemy, Assist1) ? Assist1 : Attack;
}

// Enemies want to win: they use what they have, finish off whoever they can, and now and then look for the element
// that they beat.
Order Battle::AdviseEnemy(const Fighter& enemy) {
  Order order{CommandOf(enemy)};
  const std::vector<const Fighter*> rivals = TargetsOn(GameSide::A);
  const auto any = [&](const std::vector<const Fighter*>& from) {
    // The remainder keeps the index in range even if the draw is the size itself; the list mustn't
    // be empty.
    return from[size_t(chance_.Between(0, double(from.size()))) % from.size()]->Objid();
  };
  order.target = any(rivals);
  std::vector<const Fighter*> weaker;
  for (const Fighter* rival : rivals) {
    const double attack = std::max(enemy.atk, 1), defence = rival->With(rival->def, BattleParamType::Def);
    // With attack 1000 and defence 1000 the estimate is 500, and 450 after the factor 0.9, so a
    // rival with 400 HP is taken at once. The first such rival ends the search.
    if (attack * attack / (attack + defence) * 0.9 > rival->record.param.hp_now) {
      order.target = rival->Objid();
      return order;
    }
    if (Beats(enemy, *rival)) weaker.push_back(rival);
  }
  if (!weaker.empty() && chance_.Happens(1, 3)) order.target = any(weaker);
  return order;
}

} // namespace servers
