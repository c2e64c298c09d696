/*
 * Shows hits, heals, parameter changes and conditions of a card as pop-ups, animations and
 * effects. Hits and condition damage run as tasks of the battle manager, while the other
 * directions are handed to the caller as tasks. Two counters connect them:
 * playingActionDefenceActionNum of the acting card staggers hits that overlap and marks it as
 * busy, and the manager's actionCounter, kept by object id, lets the end of an action wait for its
 * hits. A card without stage objects counts as finished at once, so the waits can't hang on a
 * missing model.
 */
#include "battle/directions/InGameCardDirections.h"

#include "battle/screen/InGamePartyStatus.h"
#include "battle/screen/InGameTop.h"
#include "battle/stage/InGameCameraManager.h"
#include "battle/stage/InGameCardStageObjects.h"
#include "battle/stage/InGameConditionLook.h"
#include "battle/state/InGameActionsvPackGenExtension.h"
#include "battle/state/InGameCardEx.h"
#include "battle/state/InGameEntities.h"
#include "data/tables/TextTables.h"
#include "engine/base/Hold.h"
#include "settings/FeatureSettings.h"
#include "stage/settings/InGameSettings.h"

using engine::Seconds;
using engine::Until;

namespace InGameCardDirections {
namespace {

using StateType = InGameTemplates::StateType;

// One more for the length of a scope. A direction that is broken off gives back what it counted.
class Counted {
 public:
  explicit Counted(int32_t& count) : count_(&count) { count++; }
  ~Counted() { End(); }
  Counted(const Counted&) = delete;
  void End() {
    // The pointer is cleared with the first call, so the destructor doesn't count down again after
    // an early End.
    if (count_) --*std::exchange(count_, nullptr);
  }

 private:
  int32_t* count_;
};

const InGameSettings::ActionTime& Times() {
  return InGameSettings::Current().times;
}

// Null while the battle has no page. Callers then leave out the pop-up but go on with the rest.
InGameTemplates* TemplatesOf(const InGameCard& card) {
  return card.manager.pageTop ? card.manager.pageTop->templates.get() : nullptr;
}

// Empty when the table has no such function; callers take that as nothing to show.
std::string CustomFuncName(const InGameCard& card, int32_t func_id) {
  const auto* func = card.manager.playerGame->GetSkillCustomFuncCsv(func_id);
  return func ? func->name : "";
}

// Shows one state text at a time for a card: a later one waits until isPlayingFlyText is free,
// then holds it while its own is shown. The text is taken by value because the caller's string may
// be gone during the wait, and the templates are looked up only afterwards because the page may
// have changed.
engine::Task<> DoPlayBattleState(InGameCard& card, std::string text, StateType type) {
  if (!card.IsVisibleFlyText(false)) co_return;
  co_await Until([&card] { return !card.isPlayingFlyText; });
  auto* templates = TemplatesOf(card);
  if (!templates) co_return;
  engine::ScopedValue playing(card.isPlayingFlyText, true);
  co_await templates->DoPlayState(&card, std::move(text), type);
}

engine::Task<> DoWaitAfterBuff(InGameCard& card) {
  co_await Until([&card] { return IsEndDirection(ActorOf(card)); });
  co_await Seconds(Times().afterBuffDebuff);
}

// Shows one hit from the pop-up to the death. The defence is a copy, since the caller's is only a
// reference and may not last over the waits; the card itself is held by reference and must outlive
// the task.
engine::Task<> DoOnRecvActionDefence(InGameCard& card, Defence defence, bool is_dead) {
  InGameCard& actor = ActorOf(card);
  // The hits already running on this actor, read before this one is added. With two under way the
  // number is 2, so at a waitTimeDefence of 0.1 this hit starts 0.2 seconds later; the pop-ups get
  // the number, too.
  const int32_t number = actor.playingActionDefenceActionNum;
  Counted playing(actor.playingActionDefenceActionNum);
  // Stays counted until the task ends, closing pause included: DoOnRecvEndAction waits for this
  // before it tidies up after the attacker.
  Counted acting(card.manager.actionCounter[defence.atker_objid]);
  // Taken and cleared before the first wait, so that a hit that follows meanwhile doesn't show the
  // same condition again.
  const BattleConditionType triggered = std::exchange(card.triggeredConditionDamageZero, BattleConditionType::None);
  const bool isLast = !defence.is_contains_other;
  if (number > 0) co_await Seconds(Times().waitTimeDefence * number);

  auto* templates = TemplatesOf(card);
  if (defence.is_damage_zero) {
    if (templates && triggered != BattleConditionType::None) templates->PopDamageZero(card, triggered, number);
    if (actor.stageObjects) actor.stageObjects->PlayGuard();
  } else {
    if (templates) {
      templates->PopDamageNum(card, defence.dmg, defence.is_critical, defence.element_result, number);
    }
    const bool isDown = card.IsDown(is_dead, defence.is_contains_other);
    // Added damage shows only its number, unless the card goes down with it.
    if (actor.stageObjects && (isDown || !defence.is_add_damage)) {
      actor.stageObjects->PlayDamage(isDown, defence.is_critical);
    }
  }
  // Only the last hit of an action deals with the death, in two steps: OnDeadPre while the hit is
  // shown, OnDead once the actor's action is over.
  if (is_dead && isLast) card.OnDeadPre();
  if (defence.is_break && isLast && !is_dead && card.param().bg_now > 0) { // else it has been told meanwhile
    card.cache.param.bg_now = 0;
    if (card.partyStatus) card.partyStatus->PlayBreakDownStart();
  }

  co_await Until([&actor] { return IsEndAction(actor); });
  // Counted down before the closing pause, so that a hit which arrives during the pause isn't
  // delayed by this one.
  playing.End();
  if (!isLast) co_return;
  if (is_dead) card.OnDead();
  co_await Seconds(Times().waitTimeDefenceEnd);
}

// Shows damage that comes from a condition and not from an attacker, so the card's own id is
// counted in actionCounter. Staggering and the two steps of a death work as in
// DoOnRecvActionDefence.
engine::Task<> DoOnRecvActionConditionDotDefence(InGameCard& card, int32_t dmg, BattleConditionType condition,
                                                 int32_t func_id, bool is_contains_other, bool is_dead) {
  InGameCard& actor = ActorOf(card);
  const int32_t number = actor.playingActionDefenceActionNum;
  Counted playing(actor.playingActionDefenceActionNum);
  Counted acting(card.manager.actionCounter[card.objid()]);
  const BattleConditionType triggered = std::exchange(card.triggeredConditionDamageZero, BattleConditionType::None);
  if (number > 0) co_await Seconds(Times().waitTimeDefence * number);

  InGameCameraManager::TryPlayCamera(InGameCameraManager::Type::Default);
  auto* templates = TemplatesOf(card);
  if (triggered != BattleConditionType::None) {
    if (templates) templates->PopDamageZero(card, triggered, number);
    if (actor.stageObjects) actor.stageObjects->PlayGuard();
  } else {
    if (templates) templates->PopDamageNum(card, dmg, false, ElementResult::None, number);
    if (actor.stageObjects) actor.stageObjects->PlayDamage(card.IsDown(is_dead, is_contains_other), false);
  }

  // Read once, before the waits, because the beginning and the end must match: either just this
  // condition's effect is begun and ended, or the rim colour is set and at the end all condition
  // effects of the model are stopped.
  const bool endsOwnFxOnly = FeatureSettings::IsFix(Feature::Type::InGameFixDotDefenceFxEnd);
  if (auto* model = actor.characterObject()) {
    if (endsOwnFxOnly) {
      InGameCardEx::BeginCondEffect(*model, condition, false);
    } else {
      model->SetConditionRimColor(condition);
    }
    InGameCardEx::PlayCondEffect(*model, condition);
  }
  const std::string name = CustomFuncName(card, func_id);
  if (condition != BattleConditionType::None && !name.empty())
    co_await DoPlayBattleState(card, name, StateType::Normal);
  // Comes after the text has been awaited, so a name that is shown holds back the first step of
  // the death.
  if (is_dead && !is_contains_other) card.OnDeadPre();

  co_await Until([&actor] { return IsEndAction(actor); });
  playing.End();
  acting.End();
  // Asked for again, as the model may have changed during the waits.
  if (auto* model = actor.characterObject()) {
    if (endsOwnFxOnly) {
      InGameCardEx::EndCondEffect(*model, condition, false);
    } else {
      model->SetConditionRimColor(BattleConditionType::None);
      model->EndConditionEffectAll();
    }
  }
  if (is_dead && !is_contains_other) card.OnDead();
}

} // namespace

InGameCard& ActorOf(InGameCard& card) {
  InGameCard* actor = card.actorCard();
  return actor ? *actor : card;
}

bool IsEndDirection(const InGameCard& card) {
  return !card.stageObjects || card.stageObjects->isEndDirection();
}

bool IsEndAction(const InGameCard& card) {
  return !card.stageObjects || card.stageObjects->isEndAction();
}

// Hits that still wait for their turn count as busy, too, even if the model is at rest.
bool isBusyDirection(const InGameCard& card) {
  return !IsEndDirection(card) || card.playingActionDefenceActionNum > 0;
}

void OnRecvActionHeal(InGameCard& card, int32_t heal) {
  if (auto* templates = TemplatesOf(card)) templates->PopHealNum(card, heal, false, 0);
  // Not ActorOf: without an actor only the number is shown, and the card's own stage objects
  // aren't used instead.
  const InGameCard* actor = card.actorCard();
  if (actor && actor->stageObjects) actor->stageObjects->basicFx.Play(InGameBasicFx::Type::Heal);
}

void OnRecvActionDamageBreakGauge(InGameCard& card) {
  if (card.stageObjects) card.stageObjects->PlayFeelConditionEffect(false);
}

void OnRecvActionDefence(InGameCard& card, const Defence& defence) {
  // A teammate who is shown as one character takes one hit at a time.
  if (card.player.isEnabledSingleChara() &&
      (defence.is_contains_other || (ActorOf(card).playingActionDefenceActionNum > 0 && !card.isDead()))) {
    // A hit that others follow is left to the last one. A hit on a dead card passes even while
    // another is shown, or its death might not be seen.
    return;
  }
  // Whether the card is dead is read when the message arrives and passed by value, so a delayed
  // hit still shows the state that belongs to it.
  card.manager.StartTask(DoOnRecvActionDefence(card, defence, card.isDead()));
}

void OnRecvActionConditionDotDefence(InGameCard& card, int32_t dmg, BattleConditionType condition, int32_t func_id,
                                     bool is_contains_other) {
  card.manager.StartTask(
      DoOnRecvActionConditionDotDefence(card, dmg, condition, func_id, is_contains_other, card.isDead()));
}

// The sign of the value chooses the look: -5 plays the bad effect and a Debuff text, 5 the good
// effect and a Buff text, or a Heal text for BattleParamType::Heal. With 0 there is only the text
// for a miss.
engine::Task<> DoActionParamDirection(InGameCard& card, BattleParamType type, int32_t value, int32_t func_id) {
  if (value == 0) {
    co_await DoPlayBattleState(card, Words("ingame_poptext_miss", GameCardActionMissType::NoEffect), StateType::Normal);
    co_return;
  }
  const InGame::Cond cond(type);
  const bool isAlways = InGameCardEx::isAlways(cond);
  const bool isBad = value < 0;
  InGameCard& actor = ActorOf(card);
  // Left out while the model still plays another direction.
  if (isBad && actor.hasCharacterObject() && IsEndDirection(actor)) actor.characterObject()->ActDebuffInfluence();
  if (actor.stageObjects) actor.stageObjects->basicFx.PlayGoodOrBad(!isBad);

  if (card.canPlayStatusEffect()) {
    InGameCardEx::BeginCondEffect(*card.characterObject(), cond, isAlways);
    InGameCardEx::PlayCondEffect(*card.characterObject(), cond);
  }
  const std::string name = func_id != 0 ? CustomFuncName(card, func_id) : "";
  if (card.canPlayStatusEffect() && !cond.isNone() && !name.empty()) {
    const StateType good = type == BattleParamType::Heal ? StateType::Heal : StateType::Buff;
    co_await DoPlayBattleState(card, name, isBad ? StateType::Debuff : good);
  }
  co_await DoWaitAfterBuff(card);
  // Asked again after the waits, since the model may be gone by then. The same isAlways is passed
  // as at the beginning, so that both ends treat the condition alike.
  if (card.canPlayStatusEffect()) InGameCardEx::EndCondEffect(*card.characterObject(), cond, isAlways);
}

engine::Task<> DoOnRecvActionCondition(InGameCard& card, BattleConditionType type, int32_t func_id) {
  const InGame::Cond cond(type);
  if (cond.isNone()) co_return;
  const bool isAlways = InGameCardEx::isAlways(cond);
  const bool isGood = InGameActionsvPackGenExtension::IsGood(type);
  // Done before the first wait, so that the icons don't lag behind the effects.
  if (card.partyStatus) card.partyStatus->UpdateStatusIcons();
  InGameCard& actor = ActorOf(card);
  if (!isGood && actor.hasCharacterObject() && IsEndAction(actor)) actor.characterObject()->ActDebuffInfluence();

  if (card.canPlayStatusEffect()) InGameCardEx::PlayCondEffect(*card.characterObject(), cond);
  if (actor.stageObjects) actor.stageObjects->basicFx.PlayGoodOrBad(isGood);
  if (card.canPlayStatusEffect()) {
    InGameCardEx::BeginCondEffect(*card.characterObject(), cond, isAlways);
    const std::string name = CustomFuncName(card, func_id);
    if (!name.empty()) co_await DoPlayBattleState(card, name, StateType::Normal);
  }
  co_await DoWaitAfterBuff(card);
  if (card.canPlayStatusEffect()) InGameCardEx::EndCondEffect(*card.characterObject(), cond, isAlways);
}

engine::Task<> DoOnRecvActionConditionErase(InGameCard& card, BattleConditionType type) {
  if (type == BattleConditionType::None || !card.canPlayStatusEffect() || !InGameCardEx::isAlways(type)) co_return;
  InGameCharacterObject& model = *card.characterObject();
  // If another condition has taken its place, that one stays remembered, though the rim colour
  // below is cleared in either case.
  if (model.nowAlwaysRimCondition == int32_t(type)) model.nowAlwaysRimCondition = 0;
  model.SetConditionRimColor(BattleConditionType::None);
  co_await model.DoEndConditionLoopEffect(type);
}

engine::Task<> DoOnRecvActionConditionAllErase(InGameCard& card) {
  return DoPlayBattleState(card, Words("ingame_condition_erase", 2), StateType::Normal);
}

// An ordinary function that returns the task of the text, so the heal effect starts with the call
// itself. With a co_await in here it would become a coroutine, and the effect would start only
// when the task runs.
engine::Task<> DoOnRecvActionGuts(InGameCard& card) {
  if (card.stageObjects) card.stageObjects->PlayHealEffect();
  return DoPlayBattleState(card, Words("ingame_poptext", 6), StateType::Normal);
}

} // namespace InGameCardDirections
