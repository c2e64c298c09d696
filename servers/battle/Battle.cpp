/*
 * Runs a turn-based battle along one timeline: the standing fighter with the earliest action time
 * is next, and acting moves it back. Sides are added first and BringWave lets a wave in. Then the
 * caller alternates between GoOn, which plays the enemies and stops at a fighter of side A, and
 * CarryOut, which plays the order for that fighter. Both lead to Act, which applies the skill,
 * pays for it, sets the next action time and judges whether the battle is over. Between the calls
 * actor_ holds whose turn it is, and messages_ tells clients what happens, in that order.
 */
#include "Battle.h"

#include <algorithm>
#include <cmath>
#include <set>
#include <tuple>

#include "battle/state/InGameLogic.h"
#include "battle/state/InGameSkillOrder.h"
#include "servers/rules/Hits.h"

namespace servers {
namespace {

using CardGen = ActionsvCardMsgPackGen;
using GameGen = ActionsvGameMsgPackGen;
using PlayerGen = ActionsvPlayerMsgPackGen;
using Command = GameCardSelectSkill;

constexpr int32_t tpMax = 5;
constexpr int32_t never = 2'000'000'000; // when the fallen act again

// Compares the time first, then the order among those who wait for the same time, then the object
// id. Add gives each fighter its own id, so two of them never tie.
auto PlaceInTime(const Fighter& fighter) {
  const auto& param = fighter.record.param;
  return std::tuple(param.next_action_time, param.action_order, fighter.Objid());
}

constexpr bool IsAssist(GameCardSelectSkill command) {
  return command == Command::Assist1 || command == Command::Assist2;
}

// What a card gives its party is everybody's, and what it gives itself changes its status.
void SharePassives(std::vector<Fighter>& party) {
  // It takes two passes: the first moves what is meant for the whole party out of each fighter,
  // the second gives the full collection to everybody. So the giver gets its own passive back
  // once, not twice.
  std::vector<SkillEffect> shared;
  for (Fighter& fighter : party) {
    for (SkillEffect& passive : fighter.passives) {
      // The amount is worked out before the passive is shared, so it rests on the support of the
      // card that gives it and not of those who receive it.
      if (passive.function == SkillFunction::HealSupport) { // each turn
        passive.param = BattleParamType::Heal;
        passive.value = Healing(fighter.support, passive.value);
      }
      if (passive.target == EffectTarget::PartyAll) shared.push_back(passive);
    }
    std::erase_if(fighter.passives,
                  [](const SkillEffect& passive) { return passive.target == EffectTarget::PartyAll; });
  }
  for (Fighter& fighter : party) {
    fighter.passives.insert(fighter.passives.end(), shared.begin(), shared.end());
    // The maximum is raised only now that the fighter has the shared passives as well as its own.
    fighter.ChangeHpMax(fighter.With(fighter.record.param.hp_max, BattleParamType::HpMax));
  }
}

} // namespace

// Sides of players are put in front of the first enemy side, so enemies stay last in the list. The
// reference returned points into sides_, which another Add or a Remove may shift, so it mustn't be
// kept beyond these.
Side& Battle::Add(GameSide side, int32_t userid, const std::string& name, std::vector<Fighter> party, int32_t rank) {
  constexpr int32_t firstAction = 2000;
  const auto isEnemy = [](const Side& one) { return one.record.side == GameSide::B; };
  const auto place = side == GameSide::A ? std::ranges::find_if(sides_, isEnemy) : sides_.end(); // they stand last
  Side& own = *sides_.insert(place, Side());
  own.objid = InGameLogic::ObjectTypeToId(ObjectType::Player) + ++lastSide_;
  own.record = {.userid = userid, .name = name, .side = side, .cards = {}, .number = lastSide_};
  own.record.rank = rank;
  own.record.param.tp_max = tpMax;
  SharePassives(party);
  for (Fighter& fighter : party) {
    if (own.record.profile_cardid == 0) own.record.profile_cardid = fighter.record.cardid;
    fighter.userid = userid;
    fighter.record.side = side;
    fighter.record.objid = InGameLogic::ObjectTypeToId(ObjectType::Card) + ++lastFighter_;
    for (auto& assist : fighter.record.assist_cards) assist.side = side;
    for (Fighter::Change& change : fighter.changes) { // that it brings along
      change.order = ++changeCount_;
      change.fromObjid = fighter.Objid();
    }
    UpdateRecord(fighter);
    // This time is counted from the arrival of the fighter's wave, as BringWave adds the time
    // reached by then. Chance spreads it by a tenth either way: 1000 becomes something from 900 to
    // 1100.
    fighter.record.param.next_action_time =
        int32_t(TimeToNextAction(firstAction, fighter.agi) * chance_.Between(0.9, 1.1));
    waveMax_ = std::max(waveMax_, fighter.wave);
    fighters_.push_back(std::move(fighter));
  }
  return own;
}

// Erasing shifts the fighters and sides behind the gap, so pointers into either list don't hold
// afterwards. GoOn chooses actor_ anew.
void Battle::Remove(int32_t userid) {
  std::erase_if(fighters_, [&](const Fighter& fighter) { return fighter.userid == userid; });
  std::erase_if(sides_, [&](const Side& side) { return side.record.userid == userid; });
}

std::vector<const Fighter*> Battle::FightersOf(const Side& side) const {
  std::vector<const Fighter*> fighters;
  for (const Fighter& fighter : fighters_) {
    if (fighter.userid == side.record.userid) fighters.push_back(&fighter);
  }
  return fighters;
}

// The side's own record keeps its cards empty. They are filled into this copy from the fighters,
// so that it shows their present state.
PlayerGen::Player Battle::RecordOf(const Side& side) const {
  PlayerGen::Player record = side.record;
  for (const Fighter* fighter : FightersOf(side)) record.cards.push_back(fighter->record);
  return record;
}

const Fighter* Battle::Find(int32_t objid) const {
  const auto found = std::ranges::find(fighters_, objid, &Fighter::Objid);
  return found != fighters_.end() ? &*found : nullptr;
}

const Side& Battle::SideOf(const Fighter& fighter) const {
  // There must be a side with the fighter's userid, as the result is used unchecked. Add sets both
  // from the same value, and Remove takes out both.
  return *std::ranges::find(sides_, fighter.userid, [](const Side& side) { return side.record.userid; });
}
Side& Battle::SideOf(const Fighter& fighter) {
  return sides_[size_t(&std::as_const(*this).SideOf(fighter) - sides_.data())];
}

std::vector<const Fighter*> Battle::Working(GameSide side) const {
  std::vector<const Fighter*> working;
  for (const Fighter& fighter : fighters_) {
    if (fighter.record.side == side && fighter.IsWorking()) working.push_back(&fighter);
  }
  return working;
}
// Finds the same fighter again by its distance from the start of the list, so the pointer must
// point into fighters_. Null stays null.
Fighter* Battle::Changeable(const Fighter* fighter) {
  return fighter ? &fighters_[size_t(fighter - fighters_.data())] : nullptr;
}
Battle::Fighters Battle::Changeable(const std::vector<const Fighter*>& fighters) {
  Fighters changeable;
  for (const Fighter* fighter : fighters) changeable.push_back(Changeable(fighter));
  return changeable;
}

void Battle::BringWave() {
  waveNow_++;
  for (Fighter& fighter : fighters_) { // what lies there is cleared away
    if (fighter.record.side != GameSide::B || fighter.record.param.hp_now > 0) continue;
    // The exchange moves the card and tells in one step whether it lay there already, so that each
    // fallen enemy is announced as cleared away only once.
    if (std::exchange(fighter.record.param.place, GameCardPlace::Trash) == GameCardPlace::Trash) continue;
    messages_.MoveCard(fighter.Objid(), fighter.record.param, GameCardPlace::Trash);
  }
  std::vector<BattleMessages::Arrival> arrivals;
  for (Fighter& fighter : fighters_) {
    if (fighter.wave != waveNow_) continue;
    // Add counted from zero: a fighter set to 1900 whose wave comes at 5000 acts at 6900. Without
    // this, late waves would have all their turns in the past.
    fighter.record.param.next_action_time += now_;
    fighter.record.param.place = GameCardPlace::Hand;
    arrivals.push_back({fighter.Objid(), fighter.record.param, fighter.isBoss});
  }
  messages_.BringWave(waveNow_, arrivals);
}

// Each skill is shown once, however many cards have it; one that comes of several words, with each of them.
void Battle::UseStartSkills() {
  std::set<std::pair<int32_t, std::string>> shown;
  messages_.TellGame<GameGen::BeginActionTrigger>();
  for (Fighter& fighter : fighters_) {
    if (!fighter.IsWorking()) continue;
    actor_ = &fighter;
    for (const BattleSkill& skill : fighter.startSkills) {
      if (shown.emplace(skill.id, skill.word).second) {
        messages_.TellObject<CardGen::ActionSkill3>(fighter.Objid(), [&](auto& data) {
          data.skilltag_name = skill.word;
          data.assist_cardid = skill.assistCardid;
          data.skillid = skill.id;
          data.skill_idx = int32_t(Command::Unknown);
          data.target_objids = TargetIdsOf(fighter, skill, nullptr);
        });
      }
      // This stands outside the check above: a second card with the same skill isn't shown, but
      // its effects still apply.
      for (const SkillEffect& effect : skill.effects) Apply(fighter, effect, nullptr);
    }
  }
  messages_.TellGame<GameGen::EndActionTrigger>();
  actor_ = nullptr;
}

// Goes on until somebody outside has to do something: bring a wave, give an order, or nothing more
// because the battle is over. Only with ForOrder is actor_ left set.
Battle::Waits Battle::GoOn() {
  while (true) {
    actor_ = nullptr;
    if (isOver_) return Waits::ForNobody;
    if (Working(GameSide::B).empty()) return Waits::ForWave;
    TellPlans(messages_);
    for (Fighter& fighter : fighters_) {
      if (fighter.IsWorking() && (!actor_ || PlaceInTime(fighter) < PlaceInTime(*actor_))) actor_ = &fighter;
    }
    // The clock jumps straight to the actor's time: of fighters waiting for 1500 and 1200 the
    // second acts, and now_ becomes 1200.
    now_ = actor_->record.param.next_action_time;
    if (actor_->Has(BattleConditionType::Paralysis)) {
      // The missed turn still gives the fighter a new action time and counts its changes down.
      // Otherwise it would stay the earliest, and the loop would never get past it.
      MissTurn(*actor_);
      continue;
    }
    if (actor_->record.side == GameSide::A) return Waits::ForOrder;
    Act(*actor_, isBetweenPlayers ? Advise(*actor_, UsualMode()) : AdviseEnemy(*actor_));
  }
}

// Foretells which of a player's cards will next be asked for an order. Paralysed ones are left out
// because GoOn passes over their turn without asking. Null means that none can act.
const Fighter* Battle::NextOf(int32_t userid) const {
  const Fighter* next = nullptr;
  for (const Fighter& fighter : fighters_) {
    if (fighter.userid != userid || !fighter.IsWorking() || fighter.Has(BattleConditionType::Paralysis)) continue;
    if (!next || PlaceInTime(fighter) < PlaceInTime(*next)) next = &fighter;
  }
  return next;
}

void Battle::TellPlans(BattleMessages messages) const {
  for (const Fighter* enemy : Working(GameSide::B)) {
    if (!IsNpc(*enemy)) continue;
    messages.TellObject<CardGen::PredictSkill>(
        enemy->Objid(), [&](auto& data) { data.skillid = enemy->SkillOf(CommandOf(*enemy)).id; });
  }
}

void Battle::TellBoss(BattleMessages messages) const {
  for (const Fighter* enemy : Working(GameSide::B)) {
    if (enemy->isBoss) messages.TellObject<CardGen::EnemyEntry>(enemy->Objid(), [](auto& data) { data.boss_idx = 1; });
  }
}

bool Battle::IsUsable(const Fighter& fighter, GameCardSelectSkill command) const {
  const BattleSkill& skill = fighter.SkillOf(command);
  const auto& state = fighter.record.param.skills[size_t(command)];
  if (command == Command::Special && fighter.Has(BattleConditionType::Seal)) return false;
  return skill && state.remain_turn < 1 && skill.spGauge <= fighter.record.param.sp_now;
}

// What helps all cards of several players shows these players: a list of all cards would be too long.
void Battle::AimAtPlayers(CommonMsgPackGen::SkillTargetSelect& select) const {
  // Only the last entry is compared, which suffices because Add appends each party as a block and
  // the list keeps that order. Cards of the users 7, 7 and 8 give two entries; with a single
  // player the list of cards stays.
  std::vector<CommonMsgPackGen::SkillTargetSelectParty> players;
  for (const auto& object : select.objs) {
    const int32_t userid = Find(object.objid)->userid;
    if (players.empty() || players.back().userid != userid) players.push_back({userid});
  }
  if (players.size() < 2) return;
  select.target_type = SkillTargetType::Party;
  select.parties = std::move(players);
  select.objs.clear();
}

BattleMessages::Choice Battle::ChoiceOf(const Fighter& fighter) const {
  BattleMessages::Choice choice;
  const auto aim = [&](GameCardSelectSkill command, bool isTension) {
    BattleSkill skill = fighter.SkillOf(command);
    // The skill is a copy, so the tension effects can be added to find their targets too, without
    // changing the fighter's own skill.
    if (isTension) std::ranges::copy(skill.tensionEffects, std::back_inserter(skill.effects));
    // This relies on the order of EffectTarget, in which the kinds aimed at rivals come first, up
    // to RivalHpFew. One such effect is enough to put the whole choice on the rivals' side.
    const bool isAtRivals = std::ranges::any_of(
        skill.effects, [](const SkillEffect& effect) { return effect.target <= EffectTarget::RivalHpFew; });
    const bool isSelf = std::ranges::all_of(
        skill.effects, [](const SkillEffect& effect) { return effect.target == EffectTarget::Self; });
    CommonMsgPackGen::SkillTargetSelect select{SkillTargetType::Object,
                                               isAtRivals ? SkillTargetSide::Rival : SkillTargetSide::Ally,
                                               skill.NeedsTarget() ? SkillTargetSelectType::Choose
                                               : isSelf            ? SkillTargetSelectType::Self
                                                                   : SkillTargetSelectType::All,
                                               {},
                                               {}};
    const GameSide side = isAtRivals ? Other(fighter.record.side) : fighter.record.side;
    const std::vector<int32_t> reached = TargetIdsOf(fighter, skill, nullptr);
    // Where the player chooses, all possible targets are listed; otherwise just those that the
    // effects will reach.
    for (const Fighter* target : skill.NeedsTarget() ? TargetsOn(side) : Working(side)) {
      const bool isReached = skill.NeedsTarget() || std::ranges::count(reached, target->Objid()) > 0;
      if (isReached) select.objs.push_back({target->Objid(), 0});
    }
    // Whole players may stand for their cards only if nobody on the side is left out, else the
    // client would show more targets than the skill has.
    if (!isAtRivals && select.objs.size() == Working(side).size()) AimAtPlayers(select);
    return CommonMsgPackGen::SkillTargetInfo{int32_t(command), skill.coolTime, {select}};
  };
  for (GameCardSelectSkill command : InGameSkillOrder::Commands) {
    choice.skills.push_back(aim(command, false));
    if (!fighter.SkillOf(command).tensionEffects.empty()) choice.tensionSkills.push_back(aim(command, true));
  }
  return choice;
}

// CarryOut checks nothing itself, so an order from outside has to pass here first. The range of
// the command is tested before anything else because it serves as an index; a negative one turns
// into a huge size_t and fails too.
bool Battle::CanCarryOut(const Fighter& fighter, const Order& order) const {
  if (size_t(order.command) >= fighter.skills.size() || !IsUsable(fighter, order.command)) return false;
  const BattleSkill& skill = fighter.SkillOf(order.command);
  if (order.isTension && (skill.tensionEffects.empty() || SideOf(fighter).record.param.tp_now < skill.useTp)) {
    return false;
  }
  return !skill.NeedsTarget() || std::ranges::count(TargetsOn(Other(fighter.record.side)), Find(order.target)) > 0;
}

// Needs the actor that GoOn has left behind with ForOrder.
void Battle::CarryOut(const Order& order) {
  Act(*actor_, order);
}

// Lists each target once, in the order in which the effects first reach it, even if several
// effects strike the same one.
std::vector<int32_t> Battle::TargetIdsOf(const Fighter& actor, const BattleSkill& skill, const Fighter* chosen) const {
  std::vector<int32_t> targets;
  for (const SkillEffect& effect : skill.effects) {
    for (const Fighter* target : TargetsOf(actor, effect.target, chosen)) {
      if (!std::ranges::count(targets, target->Objid())) targets.push_back(target->Objid());
    }
  }
  return targets;
}

// Plays one full turn in a fixed order: counting, effects, the fallen, costs and the next action
// time, then the verdict. The action is counted at the start so that the turns left, which are
// told and judged at the end, already include it.
void Battle::Act(Fighter& actor, const Order& order) {
  const BattleSkill skill = actor.SkillOf(order.command);
  const bool isEnemy = actor.record.side == GameSide::B;
  Fighter* chosen = Changeable(Find(order.target));
  if (!isEnemy) {
    record_.actions++;
    record_.specials += order.command == Command::Special;
    record_.assists += IsAssist(order.command);
  }
  SideOf(actor).actions++;
  if (order.command == Command::Special && !isEnemy) {
    offer.Count(BattleOfferMissionType::SpecialSkillCount, 1, actor.userid);
  }
  RecoverBreakGauge(actor);

  // The skills of enemies are counted one after the other: the attack, the special skill, then the other one.
  const int32_t index = !IsNpc(actor) || order.command == Command::Attack ? int32_t(order.command)
                        : order.command == Command::Special               ? 1
                                                                          : 2;
  messages_.BeginTurn(actor.Objid(), {.skillid = skill.id,
                                      .skillIndex = index,
                                      .isTension = order.isTension,
                                      .targetObjids = TargetIdsOf(actor, skill, chosen),
                                      .isSpecial = order.command == Command::Special});
  if (order.isTension) GiveTp(actor.userid, -skill.useTp); // first: that makes room for those that the turn brings
  // Healing per turn comes before the skill's effects. It includes the HealSupport passives, which
  // SharePassives has turned into Heal.
  if (const int32_t regained = actor.Sum(BattleParamType::Heal); regained > 0 && actor.HpShare() < 1) {
    Heal(actor, regained);
  }
  for (const SkillEffect& effect : skill.effects) Apply(actor, effect, chosen);
  if (order.isTension) {
    for (const SkillEffect& effect : skill.tensionEffects) Apply(actor, effect, chosen);
  }
  if (!isEnemy) {
    // Clients let these points fly from the mission to the others, so they hear of them first.
    for (const auto& [userid, points] : offer.EarnedTp()) GiveTp(userid, points, false);
    offer.TellProgress(messages_);
  }
  const std::vector<BattleMessages::Fallen> fallen = TakeFallen();
  // This is asked after the skill has struck: a full offer isn't fired when no enemy is left
  // standing.
  const bool isFired = !isEnemy && offer.IsFull() && !Working(GameSide::B).empty();
  messages_.EndTurn(fallen, [&] {
    if (isFired) FireOffer(actor);
  });
  Pay(actor, skill, order);
  PassTurn(actor, skill);
  if (!isEnemy) TellTurnsLeft(messages_);
  Judge();
  // New offers are made only after a turn of side A, and no longer once Judge has ended the
  // battle.
  if (isEnemy || isOver_) return;
  offer.Renew(messages_);
  if (std::ranges::any_of(Working(GameSide::B), &Fighter::isBoss)) offer.BeginRare(messages_);
}

// Each enemy who falls brings a player a tension point.
std::vector<BattleMessages::Fallen> Battle::TakeFallen() {
  std::vector<BattleMessages::Fallen> fallen;
  int32_t enemies = 0;
  // The exchange empties the list, so nobody is counted as fallen in two turns.
  for (Fighter* one : std::exchange(fallen_, {})) {
    fallen.push_back({one->Objid(), one->record.param.hp_max});
    one->record.param.next_action_time = never;
    messages_.UpdateTimeline(one->Objid(), never, 0);
    // Only those of the other side count. If a player's turn fells two enemies and a card of its
    // own side, it brings two points.
    enemies += one->record.side != actor_->record.side;
  }
  if (!IsNpc(*actor_)) GiveTp(actor_->userid, enemies);
  return fallen;
}

void Battle::GiveTp(int32_t userid, int32_t points, bool isShownAtOnce) {
  const auto side = std::ranges::find(sides_, userid, [](const Side& one) { return one.record.userid; });
  // Points may be negative, as when a tension skill is paid for. With none to give, or for a user
  // without a side, nothing is told.
  if (points == 0 || side == sides_.end()) return;
  // What goes beyond the maximum is lost: 4 points and 2 more make 5.
  side->record.param.tp_now = std::clamp(side->record.param.tp_now + points, 0, tpMax);
  messages_.UpdateTp(side->objid, side->record.param.tp_now, tpMax, isShownAtOnce);
}

void Battle::Pay(Fighter& actor, const BattleSkill& skill, const Order& order) {
  auto& param = actor.record.param;
  // Gain and cost are summed before the limit is applied. With 90 of 100, a skill that charges 30
  // and costs nothing leaves 100; from 100, one that costs 100 and charges 10 leaves 10.
  param.sp_now = std::clamp(param.sp_now + skill.spCharge - skill.spGauge, 0, param.sp_max);
  messages_.UpdateSp(actor.Objid(), param.sp_now, param.sp_max);
  // One is added because PassTurn takes one off at the end of this same turn. A turnCount of 3 is
  // set as 4 and stands at 3 afterwards, which blocks the skill for the fighter's next three
  // turns.
  if (skill.turnCount > 0) param.skills[size_t(order.command)].remain_turn = skill.turnCount + 1;
}

// Players see again what keeps it from acting.
void Battle::MissTurn(Fighter& actor) {
  TellCondition(actor, BattleConditionType::Paralysis);
  // A missed turn takes as much time as an attack would.
  PassTurn(actor, actor.SkillOf(Command::Attack));
}

void Battle::PassTurn(Fighter& actor, const BattleSkill& skill) {
  // This comes before the changes are counted down, so those that end with this turn are still in
  // force.
  SufferOverTime(actor);
  auto& param = actor.record.param;
  // The wait starts from the present turn: at 1200, a wait of 900 leads to 2100. It's worked out
  // while changes of agility in their last turn still count.
  param.next_action_time = now_ + TimeToNextAction(skill.coolTime, actor.With(actor.agi, BattleParamType::Agi));
  bool isCoolingDown = false;
  for (auto& state : param.skills) {
    // Looked at before counting down, so that the step from 1 to 0, which frees the skill, is told
    // as well.
    isCoolingDown |= state.remain_turn > 0;
    state.remain_turn = std::max(state.remain_turn - 1, 0);
  }
  if (isCoolingDown) {
    messages_.TellObject<CardGen::UpdateSkills>(actor.Objid(), [&](auto& data) { data.skills = param.skills; });
  }
  if (actor.HasPassingChange()) {
    // Lasting changes aren't counted. Others lose a turn, and one that stood at 1 is removed
    // below.
    for (Fighter::Change& change : actor.changes) change.turns -= change.turns != Fighter::Change::ForGood;
    std::erase_if(actor.changes, [](const Fighter::Change& change) { return change.turns == 0; });
    TellChanges(actor);
  }
  if (!actor.IsWorking()) return;
  // It queues behind those who wait for the same time.
  int32_t order = 0;
  for (const Fighter& other : fighters_) {
    if (&other != &actor && other.IsWorking() && other.record.param.next_action_time == param.next_action_time) {
      // If two others wait for the same time with the orders 0 and 1, this one gets 2.
      order = std::max(order, other.record.param.action_order + 1);
    }
  }
  param.action_order = order;
  messages_.UpdateTimeline(actor.Objid(), param.next_action_time, order);
}

// turnMax is meant per player, while the actions of all players are counted together: with 10
// turns, two players and 13 actions, 7 are left. Without a limit turnMax is 0 and so is the
// result, so callers must look at turnMax before they take 0 for the end.
int32_t Battle::TurnsLeft() const {
  const auto players = std::ranges::count(sides_, GameSide::A, [](const Side& side) { return side.record.side; });
  return std::max(turnMax * int32_t(players) - record_.actions, 0);
}

void Battle::TellTurnsLeft(BattleMessages messages) const {
  if (turnMax == 0) return;
  messages.TellGame<GameGen::UpdateLimitActionCount>([this](auto& data) {
    data.ally_count = TurnsLeft();
    data.all_count = data.enemy_count = data.enemy_boss_count = -1;
  });
}

void Battle::TellTotalDamage(BattleMessages messages) const {
  if (!isEndless) return;
  messages.TellGame<GameGen::UpdateTotalDamage>([this](auto& data) { data.total_damage = TotalDamage(); });
}

void Battle::Judge() {
  // The order decides when several things happen in one turn. If both sides fall, the players are
  // treated as fallen; if the last enemy falls with the last turn, it's still a win.
  if (Working(GameSide::A).empty()) {
    End(isEndless ? GameResult::Win : GameResult::Lose); // what was done counts
  } else if (waveNow_ == waveMax_ && Working(GameSide::B).empty()) {
    End(GameResult::Win);
  } else if (turnMax > 0 && TurnsLeft() == 0) {
    isBetweenPlayers ? Decide() : End(isEndless ? GameResult::Win : GameResult::Draw);
  }
}

// `result` is seen from side A, so Lose makes side B the winner, while a draw holds for both.
void Battle::End(GameResult result) {
  isOver_ = true;
  outcome_ = result;
  for (Side& side : sides_) {
    // Who has given up keeps that result. outcome_ remembers how the battle itself ended.
    if (side.result != GameResult::None) continue;
    const bool isWinner = (side.record.side == GameSide::A) == (result == GameResult::Win);
    side.result = result == GameResult::Draw ? result : isWinner ? GameResult::Win : GameResult::Lose;
  }
}

GameResult Battle::ResultOf(int32_t userid) const {
  const auto side = std::ranges::find(sides_, userid, [](const Side& one) { return one.record.userid; });
  return side != sides_.end() ? side->result : GameResult::None;
}

// For a player who left after their own cards had fallen, this tells how the others ended the
// battle, while ResultOf still says Retire.
GameResult Battle::OutcomeFor(int32_t userid) const {
  const auto side = std::ranges::find(sides_, userid, [](const Side& one) { return one.record.userid; });
  return side != sides_.end() && side->hasGoneAhead ? outcome_ : ResultOf(userid);
}

void Battle::GiveUp(int32_t userid) {
  const auto side = std::ranges::find(sides_, userid, [](const Side& one) { return one.record.userid; });
  // Only the first result counts, so giving up twice, or after the end, changes nothing.
  if (side == sides_.end() || side->result != GameResult::None) return;
  side->result = GameResult::Retire;
  const std::vector<const Fighter*> standing = std::as_const(*this).Working(GameSide::A);
  // True only if this player has no card standing while another player still has one. With cards
  // of their own left, or with nobody standing, it's a plain retreat.
  side->hasGoneAhead = !standing.empty() && std::ranges::count(standing, userid, &Fighter::userid) == 0;
}

// Who gave up has no share: what the server goes on to do with their cards isn't theirs.
Battle::Contribution Battle::ContributionOf(const Side& side) const {
  const auto hasShare = [](const Side& one) { return one.result != GameResult::Retire || one.hasGoneAhead; };
  if (!hasShare(side)) return {};
  int64_t damage = 0, missions = 0;
  for (const Side& one : sides_) {
    if (one.record.side != GameSide::A || !hasShare(one)) continue;
    damage += one.damage;
    missions += offer.CompletedBy(one.record.userid);
  }
  // Percentages are rounded down, so they needn't add up to 100: damages of 1 and 2 give 33 and
  // 66. If nobody has done anything, the share is 0.
  const auto share = [](int64_t own, int64_t all) { return int32_t(all > 0 ? own * 100 / all : 0); };
  return {share(side.damage, damage), share(offer.CompletedBy(side.record.userid), missions)};
}

// Unlike the shares above, this also counts the damage of players who have given up.
int64_t Battle::TotalDamage() const {
  int64_t total = 0;
  for (const Side& side : sides_) total += side.record.side == GameSide::A ? side.damage : 0;
  return total;
}

std::string Battle::RankOfDamage() const {
  const int64_t total = TotalDamage();
  // Takes the first rank whose damage is reached, so damageRanks has to be sorted from the highest
  // down. Below the lowest the name is empty.
  const auto rank = std::ranges::find_if(damageRanks, [&](const DamageRank& one) { return total >= one.damage; });
  return rank != damageRanks.end() ? rank->name : "";
}

double Battle::HpShareOf(GameSide side) const {
  double now = 0, most = 0;
  // The fallen and those whose wave is still to come count as well, so this is the share of the
  // whole side and not of who stands there now.
  for (const Fighter& fighter : fighters_) {
    if (fighter.record.side != side) continue;
    now += fighter.record.param.hp_now;
    most += fighter.record.param.hp_max;
  }
  return most > 0 ? now / most : 0;
}

// In tenths of a percent.
int32_t Battle::BossHpLeft() const {
  const auto boss = std::ranges::find(fighters_, true, &Fighter::isBoss);
  // Rounded up, so that a boss who still stands never shows 0: 1 HP of 5000 is 0.2 and becomes 1.
  return boss != fighters_.end() ? int32_t(std::ceil(boss->HpShare() * 1000)) : 0;
}

void Battle::TellResults(BattleMessages& messages) const {
  for (const Side& side : sides_) {
    messages.TellObject<PlayerGen::UpdateResult3>(side.objid, [&](auto& data) {
      data.result = side.result;
      // Nobody beats an endless boss, and the last blow may be its own.
      data.finisher_objid = data.result == GameResult::Win || isEndless ? 0 : finisher_;
      const Contribution shares = ContributionOf(side);
      data.attack_ctb = shares.attack;
      data.offer_ctb = shares.offer;
      data.boss_hp_per = BossHpLeft();
      data.result_battle_rank = RankOfDamage();
      // This and the number of actions are the side's own; the total, the rank and the boss's HP
      // are the same for all sides.
      data.attack_damage = side.damage;
      data.total_damage = TotalDamage();
      data.action_count = side.actions;
    });
  }
}

} // namespace servers
