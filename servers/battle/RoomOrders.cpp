/*
 * Turns the players' choices into orders: each is checked, answered to its sender alone and, if
 * allowed, carried out or kept for later. OnUseSkill is for the card that acts now; OnReserveSkill
 * keeps one order ahead in the member, which OrderNow takes up once that card acts. Orders pass
 * through CarryOut, which clears the owner's plan and lets the battle go on. OfferOrder,
 * ShowAhead, TellCompanyPlans, CarryOut and OrderNow use battle.Actor() unchecked, so a card must
 * be acting when they are called.
 */
#include "Room.h"
#include "records/SvErr.h"

// Who chooses which skill: for the card that acts now, and ahead for the next one.
namespace servers {

using CardGen = ActionsvCardMsgPackGen;
using GameGen = ActionsvGameMsgPackGen;

namespace {

constexpr int32_t refusedOrder = int32_t(SvErr::Generic);

// Serves both UseSkill and UseSkillParam. The last target with objids wins, by its first one: {5,
// 6}, {}, {9} gives 9. Nothing is checked here, so callers must test the command before they use
// it.
Order OrderOf(const auto& choice) {
  Order order{GameCardSelectSkill(choice.skill_idx), choice.is_tension != 0};
  for (const auto& target : choice.targets) {
    if (!target.objids.empty()) order.target = target.objids.front();
  }
  return order;
}

} // namespace

void Room::OfferOrder(BattleMessages messages) {
  const Fighter& actor = *battle.Actor();
  BattleMessages::Choice choice = battle.ChoiceOf(actor);
  choice.selectEndTime = selectEnd_;
  messages.OfferChoice(actor.Objid(), choice);
}

// In battles of several nobody waits idly: the players choose ahead, and see what their company is about to do.
void Room::ShowAhead() {
  for (const Side& side : battle.Sides()) {
    if (side.record.side != GameSide::A || side.record.userid == battle.Actor()->userid) continue;
    // IsFighting holds only for members, so FindMember can't be null here.
    if (IsFighting(side.record.userid)) OfferAhead(*FindMember(side.record.userid));
  }
  TellCompanyPlans(BattleMessages(*this));
}

void Room::TellCompanyPlans(BattleMessages messages) const {
  for (const Side& side : battle.Sides()) {
    const int32_t userid = side.record.userid;
    // What remains are sides of A that no fighting member plays. Their plan is mere advice and is
    // not kept.
    if (side.record.side != GameSide::A || userid == battle.Actor()->userid || IsFighting(userid)) continue;
    const Fighter* next = battle.NextOf(userid);
    if (next) TellPlan(messages, *next, battle.Advise(*next, Battle::UsualMode()));
  }
}

void Room::OfferAhead(Member& member) {
  const Fighter* next = battle.NextOf(member.userid);
  if (next && next != battle.Actor()) BattleMessages(member).OfferChoice(next->Objid(), battle.ChoiceOf(*next));
}

// What the player had chosen before the line was lost.
void Room::TellReserved(Member& member) const {
  // CarryOut sets plannedCard to 0, so a plan that is used up isn't told again.
  const Fighter* card = battle.Find(member.plannedCard);
  if (!card) return;
  BattleMessages(member).TellObject<CardGen::PredictSkill2>(card->Objid(), [&](auto& data) {
    data.skillid = card->SkillOf(member.plan.command).id;
    data.is_tension = member.plan.isTension;
    data.targets = {{SkillTargetType::Object, {member.plan.target}, {}}}; // clients restore nothing without
  });
}

void Room::TellPlan(BattleMessages messages, const Fighter& fighter, const Order& order) {
  messages.TellObject<CardGen::PredictSkill>(fighter.Objid(), [&](auto& data) {
    data.skillid = fighter.SkillOf(order.command).id;
    data.is_tension = order.isTension;
  });
}

// Whether and on whom the skill can be used is seen when its turn has come.
void Room::OnReserveSkill(Member& member, int32_t objid, const CardGen::UseReserveSkill& data) {
  const Fighter* card = battle.Find(objid);
  // Without skills an empty choice still fills the answer, which then refuses.
  const CardGen::UseSkillParam choice = data.skills.empty() ? CardGen::UseSkillParam() : data.skills.front();
  const Order order = OrderOf(choice);
  // The range is tested before SkillOf is asked; a negative command becomes a huge size_t and
  // fails there.
  const bool isAllowed = !data.skills.empty() && card && card->userid == member.userid &&
                         size_t(order.command) < card->skills.size() && card->SkillOf(order.command);
  BattleMessages(member).TellObject<CardGen::UseReserveSkillRes>(objid, [&](auto& res) {
    res.res.code = isAllowed ? 0 : refusedOrder;
    res.skill_idx = choice.skill_idx;
    res.is_tension = choice.is_tension;
  });
  if (!isAllowed) return;
  // There is one plan per member: a new one replaces the last, even for another card, while a
  // refused one leaves it as it was.
  member.plannedCard = objid;
  member.plan = order;
  TellPlan(BattleMessages(*this), *card, order);
}

void Room::OnPredictAutoMode(Member& member, const GameGen::PredictChangeAutoMode& data) {
  BattleMessages(member).TellGame<GameGen::PredictChangeAutoModeRes>([&](auto& res) { res.is_auto = data.is_auto; });
  const Fighter* next = battle.Actor() ? battle.NextOf(member.userid) : nullptr;
  if (!next || !data.is_auto) return;
  // This mode serves the preview alone; the member's autoMode and plan stay untouched.
  GameGen::ChangeAutoMode mode;
  mode.target_mode = data.target_mode;
  mode.assist = data.assist;
  mode.special = data.special;
  mode.tension_normal = data.tension_normal;
  mode.tension_special = data.tension_special;
  TellPlan(BattleMessages(*this), *next, battle.Advise(*next, mode));
}

void Room::CarryOut(const Order& order) {
  // Null when the acting card belongs to no member. This comes before battle.CarryOut, after which
  // another card may be the actor.
  if (Member* owner = FindMember(battle.Actor()->userid)) {
    owner->plannedCard = 0;
    owner->isAuto = false; // clients ask anew for each card
    if (IsRealTime()) BattleMessages(*this).TellObject<CardGen::PredictSkill>(battle.Actor()->Objid());
  }
  battle.CarryOut(order);
  GoOn();
}

void Room::OnUseSkill(Member& member, int32_t objid, const CardGen::UseSkill& data) {
  const Fighter* actor = battle.Actor();
  const Order order = OrderOf(data);
  // The actor is tested for null before its fields are read, and the order itself is judged last.
  const bool isAllowed = stage_ == GameStageState::Start && state_ == GameState::Stage && actor &&
                         actor->Objid() == objid && actor->userid == member.userid && battle.CanCarryOut(order);
  // The answer goes out before CarryOut, so the sender hears it ahead of what the skill brings
  // about.
  BattleMessages(member).TellObject<CardGen::UseSkillRes>(objid, [&](auto& res) {
    res.res.code = isAllowed ? 0 : refusedOrder;
    res.skill_idx = data.skill_idx;
    res.is_tension = data.is_tension;
  });
  if (!isAllowed) return;
  shownAt_ = 0; // whoever chooses has seen it all
  CarryOut(order);
}

// For a player who is late, plays automatically or is no real one.
Order Room::OrderNow() const {
  const Fighter& actor = *battle.Actor();
  const Member* owner = FindMember(actor.userid);
  // A plan for this very card goes before the automatic mode, but is passed over if it can't be
  // carried out by now.
  if (owner && owner->plannedCard == actor.Objid() && battle.CanCarryOut(owner->plan)) return owner->plan;
  return battle.Advise(owner && owner->isAuto ? owner->autoMode : Battle::UsualMode());
}

} // namespace servers
