#include "battle/state/InGameCardSelection.h"

#include "battle/net/InGameActionsvPackGenExtension.h"
#include "battle/net/InGameCardHandler.h"
#include "battle/screen/InGamePartyStatus.h"
#include "battle/screen/InGameTop.h"
#include "battle/stage/InGameVoicePlayer.h"
#include "battle/state/InGameCard.h"
#include "battle/state/InGameCardEx.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameExtension.h"
#include "battle/state/InGameManager.h"
#include "battle/state/InGamePlayer.h"

namespace {

constexpr int32_t selectTimeOverBufferSec = 1;

} // namespace

InGameCardSelection::InGameCardSelection(InGameCard& card, InGamePlayer& player, InGameManager& manager)
    : skillOrder(card), skillReservedMulti(card), card_(card), player_(player), manager_(manager) {}

bool InGameCardSelection::isReservedSkillMulti() const {
  return InGameActionsvPackGenExtension::IsValid(skillReservedMulti.command);
}

bool InGameCardSelection::isOverSelectTime() const {
  return selectEndTime != 0 &&
         manager_.playerGame->GetRemainTime(int64_t(selectEndTime) + selectTimeOverBufferSec) == 0;
}

bool InGameCardSelection::needsUpdateSelectTime() const {
  return selectEndTime != 0 && player_.isSelf();
}

std::pair<bool, int32_t> InGameCardSelection::GetSelectTime() const {
  if (!needsUpdateSelectTime()) return {false, 0};
  return {true, manager_.playerGame->GetRemainTime(selectEndTime)};
}

InGame::SkillSelectState InGameCardSelection::GetSkillSelectState() const {
  if (!CanUseSkillCommon()) return InGame::SkillSelectState::None;
  return NeedsReserveSkillMulti() ? InGame::SkillSelectState::Predict : InGame::SkillSelectState::CanSelect;
}

bool InGameCardSelection::CanUseSkillCommon() const {
  return player_.isSelf() && player_.selectCard == &card_ && !isOverSelectTime();
}

bool InGameCardSelection::NeedsReserveSkillMulti() const {
  return manager_.isMultiPlay() && !needsUpdateSelectTime();
}

void InGameCardSelection::UseSkill() {
  const bool canReserve = InGameExtension::IsEnabledSkillCancelMulti(manager_);
  if (canReserve ? !CanUseSkillCommon() : !player_.isSelf() || isOverSelectTime()) return;
  if (canReserve && NeedsReserveSkillMulti()) {
    const bool isSame = skillOrder.IsSameChoice(skillReservedMulti);
    skillOrder.CopyTo(skillReservedMulti);
    skillOrder.ResetSelection();
    if (auto* select = manager_.targetSelect()) select->SetVisibleFlag(false);
    if (!isSame && card_.handler) card_.handler->SendUseReserveSkill(skillReservedMulti);
    return;
  }
  if (auto* panel = manager_.activeCharacter()) panel->SetDecide(true);
  if (auto* select = manager_.targetSelect()) select->SetVisibleFlag(false);
  isRequestingUseSkill = true;
  if (card_.handler)
    card_.handler->SendUseSkill(canReserve && isReservedSkillMulti() ? skillReservedMulti : skillOrder);
}

void InGameCardSelection::OnUseSkillSuccess() {
  isUsedSkillManual = true;
  if (auto* panel = manager_.activeCharacter()) panel->SetDecide(true);
  selectEndTime = 0;
}

void InGameCardSelection::CloseActiveCharacter() {
  ResetSkillTargetSelects();
  if (auto* panel = manager_.activeCharacter()) {
    panel->SlideOut();
    panel->SetDecide(false);
  }
}

void InGameCardSelection::OnCancelSelectTimeBack() {
  ResetSelectionSkillOrder(true);
  isUsedSkillManual = false;
  if (auto* panel = manager_.activeCharacter()) {
    panel->SlideOut();
    panel->SetDecide(false);
  }
  if (auto* select = manager_.targetSelect()) select->SetVisibleFlag(false);
}

void InGameCardSelection::ResetSelectionSkillOrder(bool includeReserve) {
  skillOrder.ResetSelection();
  if (includeReserve) skillReservedMulti.ResetSelection();
}

void InGameCardSelection::ResetSkillTargetSelects() {
  skillOrder.ResetSkillTargetSelects();
  skillReservedMulti.ResetSkillTargetSelects();
}

void InGameCardSelection::OnChangeSelectCard(ChangeSelectCard state) {
  switch (state) {
    case ChangeSelectCard::Inactive:
      ResetSelectionSkillOrder(true);
      isUsedSkillManual = false;
      SetIdl2(false);
      break;
    case ChangeSelectCard::Active:
      manager_.entities->latestActiveCard = &card_;
      if (manager_.pageTop) {
        if (InGameExtension::IsEnabledSkillCancelMulti(manager_)) {
          manager_.pageTop->OnSelectActiveCard2(card_);
        } else if (player_.isSelf()) {
          manager_.pageTop->OnSelectActiveCard(card_);
        }
      }
      manager_.UpdateTimelineIcons();
      if (card_.stageObjects) card_.stageObjects->SetIKLookAtOpponentCenter();
      InGameVoicePlayer::PlayTurn(card_);
      SetIdl2(true);
      break;
    case ChangeSelectCard::Update:
      UpdateSelection();
      break;
  }
  if (card_.partyStatus) card_.partyStatus->OnChangedActive(state != ChangeSelectCard::Inactive);
}

// The same card may choose again, among other targets.
void InGameCardSelection::UpdateSelection() {
  auto* panel = manager_.activeCharacter();
  if (!player_.isSelf() || (panel && panel->isDecided)) return;
  auto* select = manager_.targetSelect();
  if (!InGameExtension::IsEnabledSkillCancelMulti(manager_)) {
    if (!skillOrder.IsValidSkillTargetChoose(false)) skillOrder.ResetSelection();
    if (select) {
      select->Setup(&card_);
      select->SetVisibleFlag(InGameActionsvPackGenExtension::IsValid(skillOrder.command));
    }
    if (manager_.pageTop) manager_.pageTop->OnSelectActiveCard(card_);
    return;
  }
  if (isReservedSkillMulti() && !skillReservedMulti.IsValidSkillTargetChoose(false)) {
    skillReservedMulti.ClearTargets();
    if (!skillReservedMulti.SetupSkillTarget() || !skillReservedMulti.IsValidSkillTargetChoose(false)) {
      skillReservedMulti.ResetSelection();
    }
  }
  const bool isValid = skillOrder.IsValidSkillTargetChoose(false);
  if (!isValid) skillOrder.ResetSelection();
  if (select) {
    select->Setup(&card_);
    if (!isValid) select->SetVisibleFlag(false);
  }
  if (manager_.pageTop) manager_.pageTop->OnSelectActiveCard2(card_);
}

void InGameCardSelection::OnChangeActionCard(bool isActive) {
  isUsedSkillManualCache = isUsedSkillManual;
  if (isActive) {
    if (!isActiveTurn()) { // it acts unasked, but goes the same way
      OnRecvActionCanSelectSkillTarget({}, {});
      OnRecvActionCanSelect();
    }
    if (player_.isTeammate()) SetupPredictSkill(0);
    if (player_.isSelf() && isUsedSkillManual) CloseActiveCharacter();
    if (player_.selectCard == &card_) player_.OnChangeSelectCard(nullptr);
    manager_.entities->latestActionCard = &card_;
    player_.latestActionCard = &card_;
  } else if (player_.isSelf() && isActiveTurn()) {
    CloseActiveCharacter();
  }
  isUsedSkillManual = false;
  if (card_.partyStatus) card_.partyStatus->OnChangedActive(isActive);
}

void InGameCardSelection::OnStartGamePlayStateAfter() {
  player_.OnChangeActionCard(nullptr);
  isUsedSkillManualCache = false;
}

void InGameCardSelection::SetIdl2(bool isActive) {
  const auto set = [isActive](const InGameCard& card) {
    if (auto* character = card.characterObject()) character->SetIdle2(isActive);
  };
  set(card_);
  if (manager_.isMultiPlay()) return;
  if (const auto* opponents = manager_.entities->GetCardsByRelativeSide(&player_, InGame::RelativeSide::Opponent)) {
    for (const InGameCard* card : *opponents) set(*card);
  }
}

void InGameCardSelection::SetupPredictSkill(int32_t iconid) {
  if (card_.partyStatus) card_.partyStatus->OnChangePredictSkill(iconid);
  if (auto* deck = manager_.multiDeck()) deck->OnUpdatePredictSkill(card_, iconid);
  predictSkillIconIdCache = iconid;
}

void InGameCardSelection::ShowPrediction(int32_t skillid, bool is_tension) {
  if (!InGameCardEx::IsEnabledPredictSkill(&card_)) return;
  const int32_t iconid = skillid == 0 ? 0 : InGameCardEx::GetPredictSkillIconId(card_, skillid, is_tension, -1);
  InGameCard* main = card_.partsMainCard();
  (main ? main : &card_)->SetupPredictSkill(iconid);
}

void InGameCardSelection::ResolvePredictSkillComebackEnemy() {
  const auto [skillid, is_tension] = std::exchange(predictSkillComebackEnemy, {0, false});
  if (skillid != 0) ShowPrediction(skillid, is_tension);
}

void InGameCardSelection::OnComebackPredictSkillBossHeader() {
  for (InGameCard* card : player_.party()) {
    if (InGameCardEx::IsSameOrParts(card, &card_)) card->ResolvePredictSkillComebackEnemy();
  }
}

void InGameCardSelection::OnRecvActionCanSelectSkillTarget(const std::vector<SkillTargetInfo>& skills,
                                                           const std::vector<SkillTargetInfo>& tension) {
  skillOrder.SetSkillTargetSelects(skills, tension);
  if (InGameExtension::IsEnabledSkillCancelMulti(manager_)) skillReservedMulti.SetSkillTargetSelects(skills, tension);
}

void InGameCardSelection::OnRecvActionCanSelect() {
  InGamePlayerGame& game = *manager_.playerGame;
  selectEndTime = 0;
  game.OnStartSelectCard(card_, isRequestingUseSkill || game.isRequestingChangeAutoMode);
  if (manager_.isTurn()) game.OnStartNextTurn(card_);
}

void InGameCardSelection::OnRecvActionSelectTime(int32_t select_end_time) {
  selectEndTime = select_end_time;
  if (select_end_time != 0 && manager_.pageTop && InGameExtension::IsEnabledSkillCancelMulti(manager_)) {
    manager_.pageTop->OnSelectActiveCard2(card_);
  }
}

void InGameCardSelection::OnRecvActionSelectTimeOver() {
  if (player_.isSelf()) player_.OnRecvActionSelectTimeOver();
  auto* panel = manager_.activeCharacter();
  if (!panel || panel->card.Get() != &card_) return;
  panel->SlideOut();
  if (auto* select = manager_.targetSelect()) select->SetVisibleFlag(false);
}

void InGameCardSelection::OnRecvActionSelectExec(bool is_exec) {
  if (!manager_.playerGame->isReconnected) return;
  if (auto* panel = manager_.activeCharacter()) {
    panel->SlideIn(card_);
    panel->SetDecide(is_exec);
  }
  if (auto* select = manager_.targetSelect()) select->SetVisibleFlag(false);
}

void InGameCardSelection::OnRecvUseSkillRes(bool isSuccess) {
  isRequestingUseSkill = false;
  if (isSuccess) return OnUseSkillSuccess();
  if (auto* panel = manager_.activeCharacter()) panel->SetDecide(false);
  if (auto* select = manager_.targetSelect()) select->Setup(&card_);
}

void InGameCardSelection::OnRecvPredictSkill(int32_t skillid, bool is_tension) {
  if (!manager_.hasComeback()) ShowPrediction(skillid, is_tension);
}

void InGameCardSelection::OnRecvPredictSkill2(int32_t skillid, bool is_tension,
                                              const CommonMsgPackGen::SkillTarget* target) {
  if (!InGameExtension::IsEnabledSkillCancelMulti(manager_)) return;
  if (player_.isSelf()) skillReservedMulti.SetupSkillTarget(skillid, is_tension, target);
  if (card_.isEnemy()) predictSkillComebackEnemy = {skillid, is_tension};
}
