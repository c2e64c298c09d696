/*
 * Plays on the stage and the page what the messages of an action say about one card: hits, damage
 * from conditions, buffs, skills with their cut-ins, and the joint attack. Messages either act at
 * once or become tasks that wait for models, camera and texts in turn. Since several cards may
 * share one model, hits are counted on the card whose model acts, and that count spaces them out.
 * Models, page and templates can be absent, in which case their steps are skipped and the waits on
 * stage objects end at once. Death is told in two steps, OnDeadPre when the last blow is seen and
 * OnDead when the motion is over.
 */
#include "battle/state/InGameCardDirections.h"

#include <algorithm>

#include "battle/net/InGameActionsvPackGenExtension.h"
#include "battle/screen/InGamePartyStatus.h"
#include "battle/screen/InGameTimelineIcon.h"
#include "battle/screen/InGameTop.h"
#include "battle/stage/InGameCEOCutin.h"
#include "battle/stage/InGameCameraManager.h"
#include "battle/stage/InGameVoicePlayer.h"
#include "battle/state/InGameCard.h"
#include "battle/state/InGameCardEx.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameExtension.h"
#include "battle/state/InGameLogic.h"
#include "battle/state/InGameManager.h"
#include "battle/state/InGamePlayer.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/SkillTables.h"
#include "data/tables/TextTables.h"
#include "data/time/SvTime.h"
#include "data/time/UnixTime.h"
#include "engine/base/Hold.h"
#include "engine/text/Numbers.h"
#include "settings/FeatureSettings.h"
#include "settings/GlobalSettings.h"
#include "stage/settings/InGameSettings.h"

using engine::Seconds;
using engine::Until;

namespace {

// One more for the length of a scope. A direction that is broken off gives back what it counted.
class Counted {
 public:
  explicit Counted(int32_t& count) : count_(&count) { count++; }
  ~Counted() { End(); }
  Counted(const Counted&) = delete;
  void End() {
    // The pointer is cleared as the count goes down, so an early End followed by the destructor
    // takes off one, not two.
    if (count_) --*std::exchange(count_, nullptr);
  }

 private:
  int32_t* count_;
};

void PlayCamera(InGameCameraManager::Type type) {
  if (InGameCameraManager::isValid()) InGameCameraManager::instance()->PlayCamera(type, false);
}

bool IsCameraOver() {
  // Without a camera it counts as over; otherwise a task waiting for it would never go on.
  return !InGameCameraManager::isValid() || !InGameCameraManager::instance()->isPlayingTask();
}

const InGameSettings::ActionTime& Times() {
  return InGameSettings::instance()->times;
}

// The card whose model shows it; without one the card itself, which then has none either.
InGameCard& ActorOf(InGameCard& card) {
  InGameCard* actor = card.actorCard();
  return actor ? *actor : card;
}

bool IsEndDirection(const InGameCard& card) {
  // A card without stage objects has nothing to wait for, so tasks pass straight through their
  // waits.
  return !card.stageObjects || card.stageObjects->isEndDirection();
}
bool IsEndAction(const InGameCard& card) {
  return !card.stageObjects || card.stageObjects->isEndAction();
}

// The widgets come back with the camera, not with the last blow.
engine::Task<> ShowScreenAfter(const InGameCard* actor, engine::Ref<InGameTop> page) {
  co_await Until([actor] { return IsEndAction(*actor); });
  if (page) page->SetUIGroupVisible(true);
}

// Whether a special skill is shown for the first time in this game day. Writes down that it is shown now, but not while
// the last time lies in the future.
bool IsFirstDirection(int32_t key, int64_t now) {
  const std::string name = "first_direction_" + std::to_string(key);
  const auto last = engine::ParseInt<int64_t>(PlayerPrefsWrapper::GetString(name, ""));
  if (last && now < *last) return false;
  PlayerPrefsWrapper::SetString(name, std::to_string(now));
  // The last showing must lie at or before the start of the current game day. If the day began at
  // 2000, a last showing at 1990 makes this one the first, and one at 2010 does not.
  return !last || UnixTime::FromUnixTime(*last) <= SvTime::GetDateStartTime(UnixTime::FromUnixTime(now));
}

} // namespace

InGameCardDirections::InGameCardDirections(InGameCard& card, InGamePlayer& player, InGameManager& manager)
    : card_(card), player_(player), manager_(manager) {}

bool InGameCardDirections::isBusyDirection() const {
  // Looks at this card's own count. Hits on a card that another one acts for are counted on that
  // other card.
  return (card_.stageObjects && !card_.stageObjects->isEndDirection()) || playingActionDefenceActionNum > 0;
}

bool InGameCardDirections::canPlayStatusEffect() const {
  return card_.hasCharacterObject() && !player_.isEnabledSingleChara();
}

bool InGameCardDirections::IsDown(bool is_dead, bool is_contains_other) const {
  if (player_.isEnabledLeaderOnly() && !player_.isDead()) return false;
  return is_dead && !is_contains_other;
}

bool InGameCardDirections::IsVisibleFlyText(bool isDamage) const {
  if (player_.isEnabledSingleChara()) return false;
  if (!player_.isTeammate()) return true;
  const auto& settings = InGameSettings::instance()->inGameBattle.teammateViewSettings;
  return isDamage ? settings.damageHPVisible : settings.flytextVisible;
}

bool InGameCardDirections::NeedsPlayCEOMulti() const {
  if (!manager_.isMultiPlay()) return false;
  return std::ranges::count_if(manager_.entities->players.datas,
                               [](InGamePlayer* one) { return one->isFriendSide() && !one->isDead(); }) > 1;
}

bool InGameCardDirections::NeedsPlaySimpleDirection() const {
  if (player_.isTeammate()) return true;
  // Asking has an effect: the showing is written down before the option is looked at. Call this
  // once for each special that is shown, as a second call would no longer find it the first of the
  // day.
  const bool isFirst = IsFirstDirection(card_.cardItem.key, UnixTime::Now());
  const auto option = GlobalSettings::isValid() ? GlobalSettings::instance()->option.ingameDirectionSkipType
                                                : InGameDirectionSkipType::NotSkip;
  return option == InGameDirectionSkipType::Skip ||
         (option == InGameDirectionSkipType::OnlyOnceDay && !(isFirst && player_.isFriendSide()));
}

void InGameCardDirections::GetCEOCharas(InGameCharacterObject*& main, std::vector<InGameCharacterObject*>& subs) const {
  const auto addSub = [&](const InGameCard* card) {
    // Only a card that acts with its own model is taken, so a model shared by several cards
    // doesn't come in twice.
    if (!card || card->isDead() || !card->isActorCard()) return;
    if (auto* character = card->characterObject()) subs.push_back(character);
  };
  const InGameCard* actor = card_.actorCard();
  main = actor ? actor->characterObject() : nullptr;
  // With a single living player on the friend side, the acting card leads and the rest of its
  // party follow.
  if (!NeedsPlayCEOMulti()) {
    for (const InGameCard* card : player_.cards) {
      if (card != &card_) addSub(card);
    }
    return;
  }
  // Of several players, the own one leads.
  InGamePlayer* self = manager_.entities->self();
  // The card that acted last leads if it still can; otherwise the first working card of the party
  // does. If there is none, or it has no model, main stays the model of the acting card.
  const InGameCard* leader = self->latestActionCard;
  if (!leader || !leader->isWorking()) {
    const auto& party = self->party().datas;
    const auto found = std::ranges::find_if(party, &InGameCard::isWorking);
    leader = found != party.end() ? *found : nullptr;
  }
  if (leader && leader->hasCharacterObject()) main = leader->characterObject();
  for (InGamePlayer* one : manager_.entities->players) {
    if (one->side() == card_.side() && !one->isSelf()) addSub(one->GetSingleActorCard());
  }
}

void InGameCardDirections::OnRecvActionHeal(int32_t heal) {
  if (auto* templates = manager_.templates()) templates->PopHealNum(card_, heal, false, 0);
  const InGameCard* actor = card_.actorCard();
  if (actor && actor->stageObjects) actor->stageObjects->basicFx.Play(InGameBasicFx::Type::Heal);
}

void InGameCardDirections::OnRecvActionDamageBreakGauge() {
  if (card_.stageObjects) card_.stageObjects->PlayFeelConditionEffect(false);
}

void InGameCardDirections::OnRecvActionConditionTrigger(BattleConditionType condition) {
  // Kept for the next hit, whose task takes and clears it. The trigger therefore has to come
  // before the hit it belongs to.
  if (InGameLogic::IsBattleConditionTypeDamageZero(condition)) triggeredConditionDamageZero_ = condition;
}

std::string InGameCardDirections::CustomFuncName(int32_t func_id) const {
  // An unknown id gives an empty name, which the callers take as no text to show.
  const auto* func = manager_.playerGame->GetSkillCustomFuncCsv(func_id);
  return func ? func->name : "";
}

void InGameCardDirections::OnRecvActionDefence(const Defence& defence) {
  // A teammate who is shown as one character takes one hit at a time.
  if (player_.isEnabledSingleChara() &&
      (defence.is_contains_other || (ActorOf(card_).playingActionDefenceActionNum > 0 && !card_.isDead()))) {
    // A last blow that kills gets through even while another hit is shown, because its task is
    // what calls OnDeadPre and OnDead.
    return;
  }
  // Whether the card is dead is read now and handed over by value. The task may wait behind other
  // hits, and by then further messages can have changed the HP.
  manager_.StartTask(DoOnRecvActionDefence(defence, card_.isDead()));
}

engine::Task<> InGameCardDirections::DoOnRecvActionDefence(Defence defence, bool is_dead) {
  InGameCard& actor = ActorOf(card_);
  // Taken before this hit is counted, so it is the number of hits still being shown. Three that
  // arrive together get 0, 1 and 2 and start after 0, 1 and 2 times waitTimeDefence.
  const int32_t number = actor.playingActionDefenceActionNum;
  Counted playing(actor.playingActionDefenceActionNum);
  // Counts toward the attacker's action until the task ends. Counted keeps a pointer to the entry,
  // so actionCounter must not move its entries meanwhile.
  Counted acting(manager_.actionCounter[defence.atker_objid]);
  // Taken before the first wait and cleared at once, so that the hit after this one doesn't use
  // the same condition again.
  const BattleConditionType triggered = std::exchange(triggeredConditionDamageZero_, BattleConditionType::None);
  const bool isLast = !defence.is_contains_other;
  if (number > 0) co_await Seconds(Times().waitTimeDefence * number);

  auto* templates = manager_.templates();
  if (defence.is_damage_zero) {
    if (templates && triggered != BattleConditionType::None) templates->PopDamageZero(card_, triggered, number);
    if (actor.stageObjects) actor.stageObjects->PlayGuard();
  } else {
    if (templates) {
      templates->PopDamageNum(card_, defence.dmg, defence.is_critical, defence.element_result, number);
    }
    const bool isDown = IsDown(is_dead, defence.is_contains_other);
    // Additional damage shows its number but moves the model only when the card goes down by it.
    if (actor.stageObjects && (isDown || !defence.is_add_damage)) {
      actor.stageObjects->PlayDamage(isDown, defence.is_critical);
      InGameCard* attacker = manager_.entities->GetCardFromObjid(defence.atker_objid);
      auto* model = attacker ? ActorOf(*attacker).characterObject() : nullptr;
      if (model) model->FeelBlow(defence.is_critical);
    }
  }
  // Only the last hit of the action tells of the death, so a card struck five times falls once.
  if (is_dead && isLast) card_.OnDeadPre();
  if (defence.is_break && isLast && !is_dead) {
    // Emptied as the blow is seen. If an update to 0 arrives after this,
    // InGameCard::OnRecvUpdateBreakGauge finds 0 before it and doesn't report a second break.
    card_.cache.param.bg_now = 0;
    if (card_.partyStatus) card_.partyStatus->PlayBreakDownStart();
  }

  co_await Until([&actor] { return IsEndAction(actor); });
  // Given back before the closing wait, so a new hit no longer queues behind this one; the
  // attacker's count runs on to the end.
  playing.End();
  if (!isLast) co_return;
  if (is_dead) card_.OnDead();
  // Keeps the attacker's action counted a little longer after the last hit.
  co_await Seconds(Times().waitTimeDefenceEnd);
}

void InGameCardDirections::OnRecvActionConditionDotDefence(int32_t dmg, BattleConditionType condition, int32_t func_id,
                                                           bool is_contains_other) {
  manager_.StartTask(DoOnRecvActionConditionDotDefence(dmg, condition, func_id, is_contains_other, card_.isDead()));
}

engine::Task<> InGameCardDirections::DoOnRecvActionConditionDotDefence(int32_t dmg, BattleConditionType condition,
                                                                       int32_t func_id, bool is_contains_other,
                                                                       bool is_dead) {
  InGameCard& actor = ActorOf(card_);
  const int32_t number = actor.playingActionDefenceActionNum;
  Counted playing(actor.playingActionDefenceActionNum);
  // This damage has no attacker, so it is counted under the card that suffers it.
  Counted acting(manager_.actionCounter[card_.objid()]);
  const BattleConditionType triggered = std::exchange(triggeredConditionDamageZero_, BattleConditionType::None);
  if (number > 0) co_await Seconds(Times().waitTimeDefence * number);

  PlayCamera(InGameCameraManager::Type::Default);
  auto* templates = manager_.templates();
  // No flag says here that the damage was zero; a condition left by OnRecvActionConditionTrigger
  // decides it alone.
  if (triggered != BattleConditionType::None) {
    if (templates) templates->PopDamageZero(card_, triggered, number);
    if (actor.stageObjects) actor.stageObjects->PlayGuard();
  } else {
    if (templates) templates->PopDamageNum(card_, dmg, false, ElementResult::None, number);
    if (actor.stageObjects) actor.stageObjects->PlayDamage(IsDown(is_dead, is_contains_other), false);
  }

  // Read once before the waits, so that the effect is ended in the same way as it was begun.
  const bool endsOwnFxOnly = FeatureSettings::IsFix(Feature::Type::InGameFixDotDefenceFxEnd);
  if (auto* model = actor.characterObject()) {
    if (endsOwnFxOnly) {
      InGameCardEx::BeginCondEffect(*model, condition, false);
    } else {
      model->SetConditionRimColor(condition);
    }
    InGameCardEx::PlayCondEffect(*model, condition);
  }
  const std::string name = CustomFuncName(func_id);
  // The text is waited for first, so a card that dies of this damage begins to fall after its text
  // is over.
  if (condition != BattleConditionType::None && !name.empty()) co_await DoPlayBattleState(name, StateType::Normal);
  if (is_dead && !is_contains_other) card_.OnDeadPre();

  co_await Until([&actor] { return IsEndAction(actor); });
  playing.End();
  // Unlike in DoOnRecvActionDefence, the action's count is given back before OnDead, and no
  // closing wait follows.
  acting.End();
  // Asked for again because the model may have gone during the waits.
  if (auto* model = actor.characterObject()) {
    if (endsOwnFxOnly) {
      InGameCardEx::EndCondEffect(*model, condition, false);
    } else {
      model->SetConditionRimColor(BattleConditionType::None);
      // This way ends all condition effects of the model, where the other ends just the one begun
      // above.
      model->EndConditionEffectAll();
    }
  }
  if (is_dead && !is_contains_other) card_.OnDead();
}

engine::Task<> InGameCardDirections::DoPlayBattleState(std::string text, StateType type) {
  if (!IsVisibleFlyText(false)) co_return;
  // Texts of one card queue here. Nothing is waited for between the end of this wait and the
  // setting of the flag, so two texts can't both get through.
  co_await Until([this] { return !isPlayingFlyText_; });
  // Fetched after the wait, since the templates may no longer be there when the turn comes.
  auto* templates = manager_.templates();
  if (!templates) co_return;
  // Puts the flag back at the end of the scope, also when the task is broken off; otherwise later
  // texts would wait for good.
  engine::ScopedValue playing(isPlayingFlyText_, true);
  co_await templates->DoPlayState(&card_, std::move(text), type);
}

engine::Task<> InGameCardDirections::DoWaitAfterBuff() {
  // The pause after a buff begins only when the model has finished its direction.
  co_await Until([this] { return IsEndDirection(ActorOf(card_)); });
  co_await Seconds(Times().afterBuffDebuff);
}

engine::Task<> InGameCardDirections::DoActionParamDirection(BattleParamType type, int32_t value, int32_t func_id) {
  // A change of 0 is shown as a miss by its text alone, without effects or the closing pause.
  if (value == 0) {
    co_await DoPlayBattleState(Words("ingame_poptext_miss", GameCardActionMissType::NoEffect), StateType::Normal);
    co_return;
  }
  const InGame::Cond cond(type);
  const bool isAlways = InGameCardEx::isAlways(cond);
  const bool isBad = value < 0;
  InGameCard& actor = ActorOf(card_);
  // The flinch is played only by a model that has nothing else running, so it doesn't cut into
  // another motion.
  if (isBad && actor.hasCharacterObject() && IsEndDirection(actor)) actor.characterObject()->ActDebuffInfluence();
  if (actor.stageObjects) actor.stageObjects->basicFx.PlayGoodOrBad(!isBad);

  if (canPlayStatusEffect()) {
    InGameCardEx::BeginCondEffect(*card_.characterObject(), cond, isAlways);
    InGameCardEx::PlayCondEffect(*card_.characterObject(), cond);
  }
  const std::string name = func_id != 0 ? CustomFuncName(func_id) : "";
  if (canPlayStatusEffect() && !cond.isNone() && !name.empty()) {
    // The sign goes before the type: Heal with 50 gets the heal style, Heal with -50 the debuff
    // style, and another type with 50 the buff style.
    const StateType good = type == BattleParamType::Heal ? StateType::Heal : StateType::Buff;
    co_await DoPlayBattleState(name, isBad ? StateType::Debuff : good);
  }
  co_await DoWaitAfterBuff();
  // Asked again, as the model may have gone during the waits. The same isAlways as at the
  // beginning makes the two calls a pair.
  if (canPlayStatusEffect()) InGameCardEx::EndCondEffect(*card_.characterObject(), cond, isAlways);
}

engine::Task<> InGameCardDirections::DoOnRecvActionCondition(BattleConditionType type, int32_t func_id) {
  const InGame::Cond cond(type);
  if (cond.isNone()) co_return;
  const bool isAlways = InGameCardEx::isAlways(cond);
  const bool isGood = InGameActionsvPackGenExtension::IsGood(type);
  // The icons are brought up to date before the first wait, so they don't lag behind a long
  // effect.
  if (card_.partyStatus) card_.partyStatus->UpdateStatusIcons();
  InGameCard& actor = ActorOf(card_);
  if (!isGood && actor.hasCharacterObject() && IsEndAction(actor)) actor.characterObject()->ActDebuffInfluence();

  if (canPlayStatusEffect()) InGameCardEx::PlayCondEffect(*card_.characterObject(), cond);
  if (actor.stageObjects) actor.stageObjects->basicFx.PlayGoodOrBad(isGood);
  if (canPlayStatusEffect()) {
    InGameCardEx::BeginCondEffect(*card_.characterObject(), cond, isAlways);
    const std::string name = CustomFuncName(func_id);
    if (!name.empty()) co_await DoPlayBattleState(name, StateType::Normal);
  }
  co_await DoWaitAfterBuff();
  if (canPlayStatusEffect()) InGameCardEx::EndCondEffect(*card_.characterObject(), cond, isAlways);
}

engine::Task<> InGameCardDirections::DoOnRecvActionConditionErase(BattleConditionType type) {
  // Only conditions with a lasting effect have something to end here; the others have ended theirs
  // in DoOnRecvActionCondition.
  if (type == BattleConditionType::None || !canPlayStatusEffect() || !InGameCardEx::isAlways(type)) co_return;
  InGameCharacterObject& model = *card_.characterObject();
  // Forgotten only if it is the condition being erased; the note of another lasting one stays.
  if (model.nowAlwaysRimCondition == int32_t(type)) model.nowAlwaysRimCondition = 0;
  model.SetConditionRimColor(BattleConditionType::None);
  co_await model.DoEndConditionLoopEffect(type);
}

engine::Task<> InGameCardDirections::DoOnRecvActionConditionAllErase() {
  return DoPlayBattleState(Words("ingame_condition_erase", 2), StateType::Normal);
}

engine::Task<> InGameCardDirections::DoOnRecvActionGuts() {
  // This method is no coroutine itself: the effect starts with the call, and the caller gets the
  // task of the text to wait for.
  if (card_.stageObjects) card_.stageObjects->PlayHealEffect();
  return DoPlayBattleState(Words("ingame_poptext", 6), StateType::Normal);
}

engine::Task<> InGameCardDirections::DoOnRecvActionSkill(ActionSkill skill) {
  const auto row = SkillContainer::Find(skill.skillid);
  if (!row) co_return;
  const bool isSpecial = row->type == SkillType::Special;
  if (player_.isSelf()) {
    if (auto* overlay = manager_.overlay()) overlay->PlayTriggerScreenFx(skill.is_tension);
    // Of the player's own tension skills, only those not used by hand get this extra direction,
    // and it ends before the skill goes on.
    if (skill.is_tension && !card_.isUsedSkillManualCache && card_.stageObjects) {
      co_await card_.stageObjects->DoOnPlayAutoModeTensionSkill();
    }
  }
  // Replaced by each skill with a known row. All targets are kept here, while opponents holds just
  // those on the other side, for camera, motion and assist effects.
  actionTargetList = manager_.entities->GetCardsFromObjids(skill.target_objids);
  std::vector<InGameCard*> opponents;
  std::ranges::copy_if(actionTargetList, std::back_inserter(opponents), [this](const InGameCard* target) {
    return player_.GetRelativeSide(target->player) == InGame::RelativeSide::Opponent;
  });
  if (row->type != SkillType::Passive) {
    for (const InGameCard* target : actionTargetList) {
      if (target->timelineIcon) target->timelineIcon->SetSelected(true);
    }
  }
  co_await DoPlaySkillCutin(skill);

  SKILL_MOTION motion = SkillContainerEx::GetSkillMotionEnum(row->skill_motion);
  // A normal skill under tension moves like an attack whatever motion its row names, and so on the
  // friend side it also gets the attack camera.
  if (row->type == SkillType::Normal && skill.is_tension) motion = SKILL_MOTION::SKILL_ATTACK;
  const bool isAttackCamera =
      player_.isFriendSide() &&
      (motion == SKILL_MOTION::ATTACK || motion == SKILL_MOTION::CEO || motion == SKILL_MOTION::SKILL_ATTACK);
  if (isAttackCamera && InGameCameraManager::isValid()) {
    // A skill without opponents, such as one aimed at the own party, has the camera look at all
    // its targets instead.
    InGameCameraManager::instance()->SetAttack(card_, opponents.empty() ? actionTargetList : opponents);
  }
  if (manager_.pageTop) {
    if (isAttackCamera) manager_.pageTop->SetVisibleCardsMyside(true);
    // Taken back by ShowScreenAfter, which is started on the last line. A return put in between
    // would leave the widgets hidden.
    if (isSpecial) manager_.pageTop->SetUIGroupVisible(false);
  }
  if (!isAttackCamera && !isSpecial) PlayCamera(InGameCameraManager::Type::Default);

  InGameCard& actor = ActorOf(card_);
  if (actor.stageObjects && actor.stageObjects->NeedsPlaySkillAction(row->type)) {
    actor.stageObjects->PlaySkillAction(row->type, motion, opponents, actionTargetList, skill.is_critical,
                                        skill.isCover());
  }
  if (isSpecial) {
    if (FeatureSettings::IsUnfix(Feature::Type::InGameFixSpVoiceBuff) || motion == SKILL_MOTION::SKILL_BUFF) {
      InGameVoicePlayer::PlaySpecialSkill(card_);
    }
    if (auto* model = actor.characterObject()) {
      for (const auto& target : model->targetList) {
        const InGameCard* card = target ? target->inGameCard.Get() : nullptr;
        // Leaves only enemies struck by the other side; these turn to the acting card.
        if (!card || card->side() == card_.side() || card->player.isFriendSide()) continue;
        if (auto* own = card_.characterObject()) target->LookAtTarget(*own);
        target->RequestClearBonesMove();
      }
    }
  }
  co_await Until([&actor] { return IsEndDirection(actor); });

  if (!isSpecial && !isAttackCamera) {
    if (motion == SKILL_MOTION::SKILL_BUFF) {
      // The other members are made visible before the camera goes back to its default view, which
      // takes them in again.
      manager_.characterObjectSharedParam.SetActionModelVisible(
          InGameCharacterObjectSharedParam::VisibleType::MemberOther, true, actor.characterObject());
    }
    PlayCamera(InGameCameraManager::Type::Default);
    co_await Until(&IsCameraOver);
  }
  int32_t assist = 0;
  if (actor.stageObjects && SkillContainerEx::TryGetAssistMotionIndex(row, assist)) {
    // The effect tells how many seconds to wait; 0 or less means going on at once.
    const float wait = actor.stageObjects->PlayAssistSkillFx(opponents, assist);
    if (wait > 0) co_await Seconds(wait);
  }
  // Started on its own, not waited for: this task ends with the direction, while the widgets
  // return only when the whole action is over.
  if (isSpecial) manager_.StartTask(ShowScreenAfter(&actor, manager_.pageTop));
}

engine::Task<> InGameCardDirections::DoPlaySkillCutin(ActionSkill skill) {
  const auto row = SkillContainer::Find(skill.skillid);
  if (!row) co_return;
  // Asked first, so a teammate's skill gets the teammate form of the cut-in whatever its kind or
  // index.
  if (player_.isTeammate()) {
    co_await InGameExtension::DoPlaySkillNameCutinTeammate(card_, skill);
  } else if (skill.skill_idx == int32_t(GameCardSelectSkill::Attack)) {
    co_return;
  } else if (skill.skill_idx < 0) {
    // A skill that came by itself is announced only if it is passive or an offer.
    if (row->type != SkillType::Passive && row->type != SkillType::Offer) co_return;
    if (auto* overlay = manager_.overlay()) {
      const InGameCardImageLoadData assist = skill.assist_cardid != 0
                                                 ? InGameCardEx::GetAssistCardImageLoadData(card_, skill.assist_cardid)
                                                 : InGameCardImageLoadData();
      // The tag's name goes before the name in the skill's row, which serves only when the tag is
      // empty.
      overlay->PlayPassiveSkillCutin(skill.skilltag_name.empty() ? row->name : skill.skilltag_name,
                                     InGameCardEx::IsFestivalPassive(skill), card_.imageLoadData(), assist,
                                     !player_.isFriendSide());
    }
    co_await Seconds(Times().waitTimePassiveSkill);
  } else if (row->type == SkillType::Special) {
    co_await InGameExtension::DoPlaySkillNameCutin(card_, skill);
  } else if (row->type == SkillType::Normal) {
    // Runs beside the skill, which doesn't wait for it. Only an enemy's assist cut-in holds the
    // skill back, for a fixed time.
    manager_.StartTask(InGameExtension::DoPlayAssistSkillCutin(card_, skill));
    if (InGameCardEx::IsEnemyAssistSkillCutin(card_, skill.skillid)) {
      co_await Seconds(Times().waitTimeEnemyAssistCutin);
    }
  }
}

engine::Task<> InGameCardDirections::DoOnRecvActionTeammateSpecial(ActionSkill skill) {
  if (!SkillContainer::Find(skill.skillid)) co_return;
  co_await InGameExtension::DoPlaySkillNameCutinTeammate(card_, skill);
  co_await Seconds(Times().waitTimeFriendlySkillCutin);
  // For a teammate neither voice nor camera is started here, just the cut-in and the action of the
  // model.
  if (!player_.isTeammate()) {
    InGameVoicePlayer::PlaySpecialSkill(card_);
    PlayCamera(InGameCameraManager::Type::Default);
  }
  InGameCard& actor = ActorOf(card_);
  if (actor.stageObjects) co_await actor.stageObjects->DoPlayTeammateSpecialAction();
  // The targets are set only when the model's own action is over, and the strikes on the other
  // side follow from them.
  actionTargetList = manager_.entities->GetCardsFromObjids(skill.target_objids);
  for (InGameCard* target : actionTargetList) {
    if (target->side() != card_.side() && actor.hasCharacterObject()) {
      actor.stageObjects->PlayMultiSPAttack(ActorOf(*target));
    }
  }
}

engine::Task<> InGameCardDirections::DoOnRecvActionCEO(int32_t skill_rank) {
  InGameCharacterObject* main = nullptr;
  std::vector<InGameCharacterObject*> subs;
  GetCEOCharas(main, subs);
  const auto& names = InGameSettings::instance()->effect.ceoStartEffectNames;
  if (manager_.pageTop && !names.empty()) {
    // The rank counts from 1 and stops at the last name. With three names, rank 0 and 1 take the
    // first, 2 the second and 5 the third. The inner max comes before the change to an unsigned
    // type, where a negative rank would become huge and take the last name.
    manager_.pageTop->CreateEffect(names[std::clamp<size_t>(std::max(skill_rank, 1), 1, names.size()) - 1]);
  }
  co_await Seconds(0.5);

  // The page and the models may go meanwhile.
  const engine::Ref<InGameCharacterObject> model(main);
  const std::vector<engine::Ref<InGameCharacterObject>> others(subs.begin(), subs.end());
  const engine::Ref<InGameCEOCutin> cutin = manager_.overlay() ? manager_.overlay()->ceoCutin() : nullptr;
  // Without a page for it, or when Setup declines, the cut-in is left out and the models go on
  // alone.
  const bool hasCutin = cutin && cutin->Setup(subs);
  if (model) {
    model->ActCEOSet();
    // Each wait here also ends when its object is gone; without that test the task would hang or
    // reach for a model that no longer exists.
    co_await Until([&model] { return !model || model->IsMotionOver(); });
    if (model) model->ExecuteEndEvent();
  }
  if (hasCutin) cutin->Play();
  // The attack starts only after the cut-in has played, so the models strike when the view is back
  // on them.
  co_await Until([cutin] { return !cutin || !cutin->isPlaying(); });
  if (hasCutin && cutin) cutin->EndPlay();
  // The others are sent on just before the leader strikes, so that they move together.
  for (const auto& other : others) {
    if (other) other->SetTrigger("ceo_next");
  }
  if (model) model->ActCEOAttack();
  co_await Until([&model] { return !model || model->IsEndDirection(); });
}
