/*
 * Applies what the server reports about one card. A handler first writes the new values into
 * cache.param or a selection field and then refreshes the views. Panel, party status, timeline and
 * stage objects may be missing at any time, so they are checked before use. OnReconnectComeback
 * runs a whole record through the same update handlers, so a change to one of them also alters
 * what happens after a reconnect.
 */
#include <algorithm>

#include "battle/net/InGameActionsvPackGenExtension.h"
#include "battle/screen/InGamePartyStatus.h"
#include "battle/screen/InGameTimelineIcon.h"
#include "battle/screen/InGameTop.h"
#include "battle/state/InGameCard.h"
#include "battle/state/InGameExtension.h"
#include "battle/state/InGameLogic.h"
#include "battle/state/InGameManager.h"
#include "battle/state/InGamePlayer.h"

void InGameCard::OnRecvActionCanSelectSkillTarget(const std::vector<SkillTargetInfo>& skills,
                                                  const std::vector<SkillTargetInfo>& tension) {
  skillOrder.SetSkillTargetSelects(skills, tension);
  if (InGameExtension::IsEnabledSkillCancelMulti(manager)) skillReservedMulti.SetSkillTargetSelects(skills, tension);
}

void InGameCard::OnRecvActionCanSelect() {
  InGamePlayerGame& game = *manager.playerGame;
  // The deadline of an earlier selection must not outlive it; a timed selection gets its own
  // through OnRecvActionSelectTime.
  selectEndTime = 0;
  game.OnStartSelectCard(*this, isRequestingUseSkill || game.isRequestingChangeAutoMode);
  if (manager.isTurn()) game.OnStartNextTurn(*this);
}

void InGameCard::OnRecvActionSelectTime(int32_t select_end_time) {
  selectEndTime = select_end_time;
  // 0 means that no selection is timed, so the page is told only when a clock really starts.
  if (select_end_time != 0 && manager.pageTop && InGameExtension::IsEnabledSkillCancelMulti(manager)) {
    manager.pageTop->OnSelectActiveCard2(*this);
  }
}

void InGameCard::OnRecvActionSelectTimeOver() {
  if (player.isSelf()) player.OnRecvActionSelectTimeOver();
  auto* panel = manager.activeCharacter();
  // The panel may be showing another card by now. Then neither it nor the target selection is
  // closed on behalf of this one.
  if (!panel || panel->card.Get() != this) return;
  panel->SlideOut();
  if (auto* select = manager.targetSelect()) select->SetVisibleFlag(false);
}

void InGameCard::OnRecvActionSelectExec(bool is_exec) {
  // Matters only after a reconnect, when the panel has to be brought back in the state the choice
  // had: already decided or still open.
  if (!manager.playerGame->isReconnected) return;
  if (auto* panel = manager.activeCharacter()) {
    panel->SlideIn(*this);
    panel->SetDecide(is_exec);
  }
  if (auto* select = manager.targetSelect()) select->SetVisibleFlag(false);
}

void InGameCard::OnRecvUseSkillRes(bool isSuccess) {
  // Cleared on success and on refusal alike; otherwise the next OnRecvActionCanSelect would still
  // report a pending request to the game.
  isRequestingUseSkill = false;
  if (isSuccess) return OnUseSkillSuccess();
  // After a refusal the panel is undecided again and the targets are set up anew, so that the
  // player can choose once more.
  if (auto* panel = manager.activeCharacter()) panel->SetDecide(false);
  if (auto* select = manager.targetSelect()) select->Setup(this);
}

void InGameCard::OnRecvPredictSkill(int32_t skillid, bool is_tension) {
  if (!manager.hasComeback()) ShowPrediction(skillid, is_tension);
}

void InGameCard::OnRecvPredictSkill2(int32_t skillid, bool is_tension, const CommonMsgPackGen::SkillTarget* target) {
  if (!InGameExtension::IsEnabledSkillCancelMulti(manager)) return;
  if (player.isSelf()) skillReservedMulti.SetupSkillTarget(skillid, is_tension, target);
  // An enemy's prediction is only stored here, not shown.
  if (isEnemy()) predictSkillComebackEnemy = {skillid, is_tension};
}

void InGameCard::OnRecvActionHeal(int32_t heal) {
  if (auto* templates = manager.templates()) templates->PopHealNum(*this, heal, false, 0);
  // The number pops up at the healed card, but the effect plays on the card that acts. Without an
  // actor on the stage only the number appears.
  const InGameCard* actor = actorCard();
  if (actor && actor->stageObjects) actor->stageObjects->basicFx.Play(InGameBasicFx::Type::Heal);
}

void InGameCard::OnRecvActionDamageBreakGauge() {
  if (stageObjects) stageObjects->PlayFeelConditionEffect(false);
}

void InGameCard::OnRecvActionConditionTrigger(BattleConditionType condition) {
  if (InGameLogic::IsBattleConditionTypeDamageZero(condition)) triggeredConditionDamageZero_ = condition;
}

void InGameCard::OnRecvUpdateBattleParam(std::vector<BattleParam> params) {
  // The old list is kept to find what has ended. If the card had 1 and 2 and now has 2 and 3, only
  // the effect of 1 is ended. Entries are matched by battle_param alone, so one whose other values
  // changed keeps its effect.
  const std::vector<BattleParam> before = std::exchange(cache.param.battle_params, std::move(params));
  if (partyStatus) partyStatus->UpdateStatusIcons();
  if (!canPlayStatusEffect()) return;
  for (const BattleParam& old : before) {
    if (std::ranges::count(param().battle_params, old.battle_param, &BattleParam::battle_param) > 0) continue;
    characterObject()->SetConditionRimColor(BattleConditionType::None);
    characterObject()->EndBattleParamEffect(old.battle_param);
  }
}

void InGameCard::OnRecvUpdateBattleCondition(std::vector<BattleCondition> conditions) {
  // Both lists are needed below: the panel is updated only if the change concerns blocked skills
  // and the panel shows this card.
  const std::vector<BattleCondition> before = std::exchange(cache.param.battle_conditions, std::move(conditions));
  if (canPlayStatusEffect()) characterObject()->CheckEndCondition();
  if (partyStatus) partyStatus->UpdateStatusIcons();
  auto* panel = manager.activeCharacter();
  if (panel && panel->card.Get() == this &&
      InGameActionsvPackGenExtension::IsChangedBlockSkill(before, param().battle_conditions)) {
    panel->OnUpdateBattleConditionBlockSkill();
  }
}

void InGameCard::OnRecvUpdateSkills(std::vector<SkillParam> skills) {
  cache.param.skills = std::move(skills);
  SetupActiveCharacterIf();
}

// The panel shows the new values when it shows this card.
void InGameCard::SetupActiveCharacterIf() {
  auto* panel = manager.activeCharacter();
  if (panel && panel->card.Get() == this) panel->Setup(this);
  // Called whichever card the panel shows, unlike the setup above.
  if (auto* timeline = manager.timeline()) timeline->UpdateActiveCardIconIf(*this);
}

void InGameCard::OnRecvUpdateHp(int32_t hp_now, int32_t hp_max) {
  // The views are called without the values, so the cache has to hold the new ones before any of
  // them is refreshed.
  cache.param.hp_now = hp_now;
  cache.param.hp_max = hp_max;
  if (partyStatus) partyStatus->UpdateHp();
  SetupActiveCharacterIf();
}

void InGameCard::OnRecvUpdateSp(int32_t sp_now, int32_t sp_max) {
  cache.param.sp_now = sp_now;
  cache.param.sp_max = sp_max;
  if (partyStatus) partyStatus->UpdateSp();
  if (timelineIcon) timelineIcon->OnUpdateSp();
  if (stageObjects) stageObjects->UpdateWarning();
  SetupActiveCharacterIf();
  if (auto* timeline = manager.timeline(); timeline && bossIdx == InGame::BossIndex::Boss) timeline->OnUpdateSpBoss();
}

void InGameCard::OnRecvUpdateBreakGauge(int32_t bg_now, int32_t bg_max) {
  const int32_t before = std::exchange(cache.param.bg_now, bg_now);
  cache.param.bg_max = bg_max;
  if (partyStatus) {
    partyStatus->UpdateBreak();
    // Plays only at the moment the gauge runs out: going from 30 to 0 starts it, while a repeated
    // 0 does not, since before is then 0 too. A dead card never starts it.
    if (bg_now == 0 && before > 0 && !isDead()) partyStatus->PlayBreakDownStart();
  }
  if (stageObjects) stageObjects->UpdateWarning();
}

void InGameCard::OnRecvBeginBreakGaugeRecovery() {
  if (partyStatus && !isDead()) partyStatus->PlayBreakDownRecovery();
}

void InGameCard::OnReconnectComeback(const Card& record) {
  const CardParam& fresh = record.param;
  // Only cards in the hand have their views refreshed; for the others the record is just stored
  // below.
  if (fresh.place == GameCardPlace::Hand) {
    OnRecvUpdateHp(fresh.hp_now, fresh.hp_max);
    OnRecvUpdateSp(fresh.sp_now, fresh.sp_max);
    OnRecvUpdateBreakGauge(fresh.bg_now, fresh.bg_max);
    OnRecvUpdateNextActionTime(fresh.next_action_time);
    OnRecvUpdateActionOrder(fresh.action_order);
    OnRecvUpdateBattleParam(fresh.battle_params);
    OnRecvUpdateBattleCondition(fresh.battle_conditions);
    OnRecvUpdateSkills(fresh.skills);
  }
  // Must come after the handlers, because some compare the new values with the cache. With 20
  // cached and 0 in the record, the gauge handler sees the break; had the record been stored
  // first, it would compare 0 with 0 and play nothing.
  cache.param = fresh;
  isRequestingUseSkill = false;
  predictSkillIconIdCache = 0;
}
