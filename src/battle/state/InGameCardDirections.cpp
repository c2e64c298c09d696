#include <algorithm>

#include "battle/net/InGameActionsvPackGenExtension.h"
#include "battle/screen/InGamePartyStatus.h"
#include "battle/screen/InGameTimelineIcon.h"
#include "battle/screen/InGameTop.h"
#include "battle/stage/InGameCameraManager.h"
#include "battle/stage/InGameVoicePlayer.h"
#include "battle/state/InGameCard.h"
#include "battle/state/InGameCardEx.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameExtension.h"
#include "battle/state/InGameManager.h"
#include "battle/state/InGamePlayer.h"
#include "data/tables/SkillTables.h"
#include "data/tables/TextTables.h"
#include "engine/base/Hold.h"
#include "settings/FeatureSettings.h"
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
    if (count_) --*std::exchange(count_, nullptr);
  }

 private:
  int32_t* count_;
};

void PlayCamera(InGameCameraManager::Type type) {
  if (InGameCameraManager::isValid()) InGameCameraManager::instance()->PlayCamera(type, false);
}

bool IsCameraOver() {
  return !InGameCameraManager::isValid() || !InGameCameraManager::instance()->isPlaying;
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
  return !card.stageObjects || card.stageObjects->isEndDirection();
}
bool IsEndAction(const InGameCard& card) {
  return !card.stageObjects || card.stageObjects->isEndAction();
}

} // namespace

std::string InGameCard::CustomFuncName(int32_t func_id) const {
  const auto* func = manager.playerGame->GetSkillCustomFuncCsv(func_id);
  return func ? func->name : "";
}

void InGameCard::OnRecvActionDefence(const Defence& defence) {
  // A teammate who is shown as one character takes one hit at a time.
  if (player.isEnabledSingleChara() &&
      (defence.is_contains_other || (ActorOf(*this).playingActionDefenceActionNum > 0 && !isDead()))) {
    return;
  }
  manager.StartTask(DoOnRecvActionDefence(defence, isDead()));
}

engine::Task<> InGameCard::DoOnRecvActionDefence(Defence defence, bool is_dead) {
  InGameCard& actor = ActorOf(*this);
  const int32_t number = actor.playingActionDefenceActionNum;
  Counted playing(actor.playingActionDefenceActionNum);
  Counted acting(manager.actionCounter[defence.atker_objid]);
  const BattleConditionType triggered = std::exchange(triggeredConditionDamageZero_, BattleConditionType::None);
  const bool isLast = !defence.is_contains_other;
  if (number > 0) co_await Seconds(Times().waitTimeDefence * number);

  auto* templates = manager.templates();
  if (defence.is_damage_zero) {
    if (templates && triggered != BattleConditionType::None) templates->PopDamageZero(*this, triggered, number);
    if (actor.stageObjects) actor.stageObjects->PlayGuard();
  } else {
    if (templates) {
      templates->PopDamageNum(*this, defence.dmg, defence.is_critical, defence.element_result, number);
    }
    const bool isDown = IsDown(is_dead, defence.is_contains_other);
    if (actor.stageObjects && (isDown || !defence.is_add_damage)) {
      actor.stageObjects->PlayDamage(isDown, defence.is_critical);
    }
  }
  if (is_dead && isLast) OnDeadPre();
  if (defence.is_break && isLast && !is_dead) {
    cache.param.bg_now = 0;
    if (partyStatus) partyStatus->PlayBreakDownStart();
  }

  co_await Until([&actor] { return IsEndAction(actor); });
  playing.End();
  if (!isLast) co_return;
  if (is_dead) OnDead();
  co_await Seconds(Times().waitTimeDefenceEnd);
}

void InGameCard::OnRecvActionConditionDotDefence(int32_t dmg, BattleConditionType condition, int32_t func_id,
                                                 bool is_contains_other) {
  manager.StartTask(DoOnRecvActionConditionDotDefence(dmg, condition, func_id, is_contains_other, isDead()));
}

engine::Task<> InGameCard::DoOnRecvActionConditionDotDefence(int32_t dmg, BattleConditionType condition,
                                                             int32_t func_id, bool is_contains_other, bool is_dead) {
  InGameCard& actor = ActorOf(*this);
  const int32_t number = actor.playingActionDefenceActionNum;
  Counted playing(actor.playingActionDefenceActionNum);
  Counted acting(manager.actionCounter[objid()]);
  const BattleConditionType triggered = std::exchange(triggeredConditionDamageZero_, BattleConditionType::None);
  if (number > 0) co_await Seconds(Times().waitTimeDefence * number);

  PlayCamera(InGameCameraManager::Type::Default);
  auto* templates = manager.templates();
  if (triggered != BattleConditionType::None) {
    if (templates) templates->PopDamageZero(*this, triggered, number);
    if (actor.stageObjects) actor.stageObjects->PlayGuard();
  } else {
    if (templates) templates->PopDamageNum(*this, dmg, false, ElementResult::None, number);
    if (actor.stageObjects) actor.stageObjects->PlayDamage(IsDown(is_dead, is_contains_other), false);
  }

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
  if (condition != BattleConditionType::None && !name.empty()) co_await DoPlayBattleState(name, StateType::Normal);
  if (is_dead && !is_contains_other) OnDeadPre();

  co_await Until([&actor] { return IsEndAction(actor); });
  playing.End();
  acting.End();
  if (auto* model = actor.characterObject()) {
    if (endsOwnFxOnly) {
      InGameCardEx::EndCondEffect(*model, condition, false);
    } else {
      model->SetConditionRimColor(BattleConditionType::None);
      model->EndConditionEffectAll();
    }
  }
  if (is_dead && !is_contains_other) OnDead();
}

engine::Task<> InGameCard::DoPlayBattleState(std::string text, StateType type) {
  if (!IsVisibleFlyText(false)) co_return;
  co_await Until([this] { return !isPlayingFlyText_; });
  auto* templates = manager.templates();
  if (!templates) co_return;
  engine::ScopedValue playing(isPlayingFlyText_, true);
  co_await templates->DoPlayState(this, std::move(text), type);
}

engine::Task<> InGameCard::DoWaitAfterBuff() {
  co_await Until([this] { return IsEndDirection(ActorOf(*this)); });
  co_await Seconds(Times().afterBuffDebuff);
}

engine::Task<> InGameCard::DoActionParamDirection(BattleParamType type, int32_t value, int32_t func_id) {
  if (value == 0) {
    co_await DoPlayBattleState(Words("ingame_poptext_miss", GameCardActionMissType::NoEffect), StateType::Normal);
    co_return;
  }
  const InGame::Cond cond(type);
  const bool isAlways = InGameCardEx::isAlways(cond);
  const bool isBad = value < 0;
  InGameCard& actor = ActorOf(*this);
  if (isBad && actor.hasCharacterObject() && IsEndDirection(actor)) actor.characterObject()->ActDebuffInfluence();
  if (actor.stageObjects) actor.stageObjects->basicFx.PlayGoodOrBad(!isBad);

  if (canPlayStatusEffect()) {
    InGameCardEx::BeginCondEffect(*characterObject(), cond, isAlways);
    InGameCardEx::PlayCondEffect(*characterObject(), cond);
  }
  const std::string name = func_id != 0 ? CustomFuncName(func_id) : "";
  if (canPlayStatusEffect() && !cond.isNone() && !name.empty()) {
    const StateType good = type == BattleParamType::Heal ? StateType::Heal : StateType::Buff;
    co_await DoPlayBattleState(name, isBad ? StateType::Debuff : good);
  }
  co_await DoWaitAfterBuff();
  if (canPlayStatusEffect()) InGameCardEx::EndCondEffect(*characterObject(), cond, isAlways);
}

engine::Task<> InGameCard::DoOnRecvActionCondition(BattleConditionType type, int32_t func_id) {
  const InGame::Cond cond(type);
  if (cond.isNone()) co_return;
  const bool isAlways = InGameCardEx::isAlways(cond);
  const bool isGood = InGameActionsvPackGenExtension::IsGood(type);
  if (partyStatus) partyStatus->UpdateStatusIcons();
  InGameCard& actor = ActorOf(*this);
  if (!isGood && actor.hasCharacterObject() && IsEndAction(actor)) actor.characterObject()->ActDebuffInfluence();

  if (canPlayStatusEffect()) InGameCardEx::PlayCondEffect(*characterObject(), cond);
  if (actor.stageObjects) actor.stageObjects->basicFx.PlayGoodOrBad(isGood);
  if (canPlayStatusEffect()) {
    InGameCardEx::BeginCondEffect(*characterObject(), cond, isAlways);
    const std::string name = CustomFuncName(func_id);
    if (!name.empty()) co_await DoPlayBattleState(name, StateType::Normal);
  }
  co_await DoWaitAfterBuff();
  if (canPlayStatusEffect()) InGameCardEx::EndCondEffect(*characterObject(), cond, isAlways);
}

engine::Task<> InGameCard::DoOnRecvActionConditionErase(BattleConditionType type) {
  if (type == BattleConditionType::None || !canPlayStatusEffect() || !InGameCardEx::isAlways(type)) co_return;
  InGameCharacterObject& model = *characterObject();
  if (model.nowAlwaysRimCondition == int32_t(type)) model.nowAlwaysRimCondition = 0;
  model.SetConditionRimColor(BattleConditionType::None);
  co_await model.DoEndConditionLoopEffect(type);
}

engine::Task<> InGameCard::DoOnRecvActionConditionAllErase() {
  return DoPlayBattleState(Words("ingame_condition_erase", 2), StateType::Normal);
}

engine::Task<> InGameCard::DoOnRecvActionGuts() {
  if (stageObjects) stageObjects->PlayHealEffect();
  return DoPlayBattleState(Words("ingame_poptext", 6), StateType::Normal);
}

engine::Task<> InGameCard::DoOnRecvActionSkill(ActionSkill skill) {
  const auto row = SkillContainer::Find(skill.skillid);
  if (!row) co_return;
  const bool isSpecial = row->type == SkillType::Special;
  if (player.isSelf()) {
    if (auto* overlay = manager.overlay()) overlay->PlayTriggerScreenFx(skill.is_tension);
    if (skill.is_tension && !isUsedSkillManualCache && stageObjects) {
      co_await stageObjects->DoOnPlayAutoModeTensionSkill();
    }
  }
  actionTargetList = manager.entities->GetCardsFromObjids(skill.target_objids);
  std::vector<InGameCard*> opponents;
  std::ranges::copy_if(actionTargetList, std::back_inserter(opponents), [this](const InGameCard* target) {
    return player.GetRelativeSide(target->player) == InGame::RelativeSide::Opponent;
  });
  if (row->type != SkillType::Passive) {
    for (const InGameCard* target : actionTargetList) {
      if (target->timelineIcon) target->timelineIcon->SetSelected(true);
    }
  }
  co_await DoPlaySkillCutin(skill);

  SKILL_MOTION motion = SkillContainerEx::GetSkillMotionEnum(row->skill_motion);
  if (row->type == SkillType::Normal && skill.is_tension) motion = SKILL_MOTION::SKILL_ATTACK;
  const bool isAttackCamera = player.isFriendSide() && (motion == SKILL_MOTION::ATTACK || motion == SKILL_MOTION::CEO ||
                                                        motion == SKILL_MOTION::SKILL_ATTACK);
  if (isAttackCamera && InGameCameraManager::isValid()) {
    InGameCameraManager::instance()->SetAttack(*this, opponents.empty() ? actionTargetList : opponents);
  }
  if (manager.pageTop) {
    if (isAttackCamera) manager.pageTop->SetVisibleCardsMyside(true);
    if (isSpecial) manager.pageTop->SetUIGroupVisible(false);
  }
  if (!isAttackCamera && !isSpecial) PlayCamera(InGameCameraManager::Type::Default);

  InGameCard& actor = ActorOf(*this);
  if (actor.stageObjects && actor.stageObjects->NeedsPlaySkillAction(row->type)) {
    actor.stageObjects->PlaySkillAction(row->type, motion, opponents, actionTargetList, skill.is_critical,
                                        skill.isCover());
  }
  if (isSpecial) {
    if (FeatureSettings::IsUnfix(Feature::Type::InGameFixSpVoiceBuff) || motion == SKILL_MOTION::SKILL_BUFF) {
      InGameVoicePlayer::PlaySpecialSkill(*this);
    }
    if (auto* model = actor.characterObject()) {
      for (InGameCharacterObject* target : model->targetList) {
        const InGameCard* card = target->inGameCard.Get();
        if (!card || card->side() == side() || card->player.isFriendSide()) continue;
        if (auto* own = characterObject()) target->LookAtTarget(*own);
        target->RequestClearBonesMove();
      }
    }
  }
  co_await Until([&actor] { return IsEndDirection(actor); });

  if (!isSpecial && !isAttackCamera) {
    if (motion == SKILL_MOTION::SKILL_BUFF) {
      manager.characterObjectSharedParam.SetActionModelVisible(
          InGameCharacterObjectSharedParam::VisibleType::MemberOther, true, actor.characterObject());
    }
    PlayCamera(InGameCameraManager::Type::Default);
    co_await Until(&IsCameraOver);
  }
  int32_t assist = 0;
  if (actor.stageObjects && SkillContainerEx::TryGetAssistMotionIndex(row, assist)) {
    const float wait = actor.stageObjects->PlayAssistSkillFx(opponents, assist);
    if (wait > 0) co_await Seconds(wait);
  }
  if (isSpecial && manager.pageTop) manager.pageTop->SetUIGroupVisible(true);
}

engine::Task<> InGameCard::DoPlaySkillCutin(ActionSkill skill) {
  const auto row = SkillContainer::Find(skill.skillid);
  if (!row) co_return;
  if (player.isTeammate()) {
    co_await InGameExtension::DoPlaySkillNameCutinTeammate(*this, skill);
  } else if (skill.skill_idx == int32_t(GameCardSelectSkill::Attack)) {
    co_return;
  } else if (skill.skill_idx < 0) {
    if (row->type != SkillType::Passive && row->type != SkillType::Offer) co_return;
    if (auto* overlay = manager.overlay()) {
      const InGameCardImageLoadData assist = skill.assist_cardid != 0
                                                 ? InGameCardEx::GetAssistCardImageLoadData(*this, skill.assist_cardid)
                                                 : InGameCardImageLoadData();
      overlay->PlayPassiveSkillCutin(skill.skilltag_name.empty() ? row->name : skill.skilltag_name,
                                     InGameCardEx::IsFestivalPassive(skill), imageLoadData(), assist,
                                     !player.isFriendSide());
    }
    co_await Seconds(Times().waitTimePassiveSkill);
  } else if (row->type == SkillType::Special) {
    co_await InGameExtension::DoPlaySkillNameCutin(*this, skill);
  } else if (row->type == SkillType::Normal) {
    manager.StartTask(InGameExtension::DoPlayAssistSkillCutin(*this, skill));
    if (InGameCardEx::IsEnemyAssistSkillCutin(*this, skill.skillid)) {
      co_await Seconds(Times().waitTimeEnemyAssistCutin);
    }
  }
}

engine::Task<> InGameCard::DoOnRecvActionTeammateSpecial(ActionSkill skill) {
  if (!SkillContainer::Find(skill.skillid)) co_return;
  co_await InGameExtension::DoPlaySkillNameCutinTeammate(*this, skill);
  co_await Seconds(Times().waitTimeFriendlySkillCutin);
  if (!player.isTeammate()) {
    InGameVoicePlayer::PlaySpecialSkill(*this);
    PlayCamera(InGameCameraManager::Type::Default);
  }
  InGameCard& actor = ActorOf(*this);
  if (actor.stageObjects) co_await actor.stageObjects->DoPlayTeammateSpecialAction();
  actionTargetList = manager.entities->GetCardsFromObjids(skill.target_objids);
  for (InGameCard* target : actionTargetList) {
    if (target->side() != side() && actor.hasCharacterObject()) {
      actor.stageObjects->PlayMultiSPAttack(ActorOf(*target));
    }
  }
}

engine::Task<> InGameCard::DoOnRecvActionCEO(int32_t skill_rank) {
  InGameCharacterObject* main = nullptr;
  std::vector<InGameCharacterObject*> subs;
  GetCEOCharas(main, subs);
  const auto& names = InGameSettings::instance()->effect.ceoStartEffectNames;
  if (manager.pageTop && !names.empty()) {
    manager.pageTop->CreateEffect(names[std::clamp<size_t>(std::max(skill_rank, 1), 1, names.size()) - 1]);
  }
  co_await Seconds(0.5);

  // The page and the models may go meanwhile.
  const engine::Ref<InGameCharacterObject> model(main);
  const std::vector<engine::Ref<InGameCharacterObject>> others(subs.begin(), subs.end());
  if (auto* overlay = manager.overlay()) overlay->SetupCEOCutin(subs);
  if (model) {
    model->ActCEOSet();
    co_await Until([&model] { return !model || model->IsMotionOver(); });
    if (model) model->ExecuteEndEvent();
  }
  if (auto* overlay = manager.overlay()) overlay->PlayCEOCutin();
  co_await Until([this] { return !manager.overlay() || !manager.overlay()->IsPlayingCEOCutin(); });
  if (auto* overlay = manager.overlay()) overlay->EndCEOCutin();
  for (const auto& other : others) {
    if (other) other->SetTrigger("ceo_next");
  }
  if (model) model->ActCEOAttack();
  co_await Until([&model] { return !model || model->IsEndDirection(); });
}
