/*
 * Leads one card through the choice of a skill. The targets arrive first, then the permission to
 * choose, and perhaps a deadline; UseSkill then sends the choice or reserves it, and
 * OnRecvUseSkillRes accepts or refuses it. skillOrder holds the choice in the making and
 * skillReservedMulti the one made ahead. The screen is not touched here: it learns of each step
 * through manager_.signals.
 */
#include "battle/state/InGameCardSelection.h"

#include "battle/state/InGameActionsvPackGenExtension.h"
#include "battle/state/InGameCard.h"
#include "battle/state/InGameCardEx.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameExtension.h"
#include "battle/state/InGameManager.h"
#include "battle/state/InGamePlayer.h"
#include "battle/state/InGameServer.h"

namespace {

constexpr int32_t selectTimeOverBufferSec = 1;

} // namespace

InGameCardSelection::InGameCardSelection(InGameCard& card, InGamePlayer& player, InGameManager& manager)
    : skillOrder(card), skillReservedMulti(card), card_(card), player_(player), manager_(manager) {}

bool InGameCardSelection::isReservedSkillMulti() const {
  return InGameActionsvPackGenExtension::IsValid(skillReservedMulti.command);
}

// Allows one second more than GetSelectTime shows. With selectEndTime at 100 the displayed time
// runs out at 100, but the choice counts as late only once nothing remains until 101. The sum is
// made in 64 bits so that a large end time cannot overflow. Without a deadline it is never over.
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

// None unless this is the player's own selected card and its time is not over. In a battle of
// several players the same card gives Predict while selectEndTime is 0 and CanSelect once a
// deadline is set.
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

void InGameCardSelection::Tell(Choice choice) {
  manager_.signals.onChoice(card_, choice);
}

void InGameCardSelection::UseSkill() {
  const bool canReserve = InGameExtension::IsEnabledSkillCancelMulti(manager_);
  // Where skills can be reserved, the card must also be the selected one; otherwise it is enough
  // that it is the player's own and in time.
  if (canReserve ? !CanUseSkillCommon() : !player_.isSelf() || isOverSelectTime()) return;
  if (canReserve && NeedsReserveSkillMulti()) {
    // Compared before Reserve, which overwrites the reservation and empties skillOrder. Choosing
    // the same skill and target again is still signalled but not sent a second time.
    const bool isSame = skillOrder.IsSameChoice(skillReservedMulti);
    Reserve();
    Tell(Choice::Reserved);
    if (!isSame && card_.handler) card_.handler->SendUseReserveSkill(skillReservedMulti);
    return;
  }
  Tell(Choice::Chosen);
  isRequestingUseSkill = true;
  // A valid reservation goes out in place of skillOrder, which Reserve has emptied.
  if (card_.handler)
    card_.handler->SendUseSkill(canReserve && isReservedSkillMulti() ? skillReservedMulti : skillOrder);
}

void InGameCardSelection::Reserve() {
  skillOrder.CopyTo(skillReservedMulti);
  skillOrder.ResetSelection();
}

void InGameCardSelection::OnUseSkillSuccess() {
  // Remembered until the action starts: OnChangeActionCard then closes the selection at once.
  isUsedSkillManual = true;
  Tell(Choice::Accepted);
  selectEndTime = 0;
}

void InGameCardSelection::CloseActiveCharacter() {
  ResetSkillTargetSelects();
  Tell(Choice::Closed);
}

void InGameCardSelection::OnCancelSelectTimeBack() {
  ResetSelectionSkillOrder(true);
  isUsedSkillManual = false;
  Tell(Choice::TakenBack);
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
  // Only losing the selection discards the choice and the reservation; the other states leave both
  // as they are.
  if (state == ChangeSelectCard::Inactive) {
    ResetSelectionSkillOrder(true);
    isUsedSkillManual = false;
  }
  if (state == ChangeSelectCard::Active) manager_.entities->latestActiveCard = &card_;
  manager_.signals.onSelect(card_, state);
}

void InGameCardSelection::OnChangeActionCard(bool isActive) {
  // Copied first because the flag is reset at the end of this method; whoever asks during the
  // action reads the copy.
  isUsedSkillManualCache = isUsedSkillManual;
  if (isActive) {
    if (!isActiveTurn()) { // it acts unasked, but goes the same way
      OnRecvActionCanSelectSkillTarget({}, {});
      OnRecvActionCanSelect();
    }
    if (player_.isTeammate()) SetupPredictSkill(0);
    // A skill used by hand closes the selection as the action begins. Otherwise it stays until the
    // action ends, where the branch below closes it if targets are still set.
    if (player_.isSelf() && isUsedSkillManual) CloseActiveCharacter();
    if (player_.selectCard == &card_) player_.OnChangeSelectCard(nullptr);
    manager_.entities->latestActionCard = &card_;
    player_.latestActionCard = &card_;
  } else if (player_.isSelf() && isActiveTurn()) {
    CloseActiveCharacter();
  }
  isUsedSkillManual = false;
  manager_.signals.onAction(card_, isActive);
}

void InGameCardSelection::OnStartGamePlayStateAfter() {
  player_.OnChangeActionCard(nullptr);
  // Cleared last: should the call above end an action of this card, OnChangeActionCard would write
  // the copy once more.
  isUsedSkillManualCache = false;
}

void InGameCardSelection::SetupPredictSkill(int32_t iconid) {
  // During the signal the cache still holds the previous icon, so a listener can tell whether it
  // changes.
  manager_.signals.onPredict(card_, iconid);
  predictSkillIconIdCache = iconid;
}

void InGameCardSelection::ShowPrediction(int32_t skillid, bool is_tension) {
  if (!InGameCardEx::IsEnabledPredictSkill(&card_)) return;
  // Skill 0 takes the prediction away and needs no look-up. The icon goes to the main card if this
  // card is only a part of one.
  const int32_t iconid = skillid == 0 ? 0 : InGameCardEx::GetPredictSkillIconId(card_, skillid, is_tension, -1);
  InGameCard* main = card_.partsMainCard();
  (main ? main : &card_)->SetupPredictSkill(iconid);
}

void InGameCardSelection::ResolvePredictSkillComebackEnemy() {
  // Taken out while reading, so a stored prediction is shown once; a second call finds skill 0 and
  // does nothing.
  const auto [skillid, is_tension] = std::exchange(predictSkillComebackEnemy, {0, false});
  if (skillid != 0) ShowPrediction(skillid, is_tension);
}

void InGameCardSelection::OnComebackPredictSkillBossHeader() {
  // The prediction may be stored on any part of the boss, so the card itself and all its parts in
  // the party are asked.
  for (InGameCard* card : player_.party()) {
    if (InGameCardEx::IsSameOrParts(card, &card_)) card->ResolvePredictSkillComebackEnemy();
  }
}

void InGameCardSelection::OnRecvActionCanSelectSkillTarget(const std::vector<SkillTargetInfo>& skills,
                                                           const std::vector<SkillTargetInfo>& tension) {
  skillOrder.SetSkillTargetSelects(skills, tension);
  if (!InGameExtension::IsEnabledSkillCancelMulti(manager_)) return;
  skillReservedMulti.SetSkillTargetSelects(skills, tension);
  // Taken out whether or not it fits these targets, so it cannot turn up again in a later
  // selection. If it fits, it passes through skillOrder and Reserve like a choice of the player.
  const auto told = std::exchange(toldReservation_, {});
  if (told && skillOrder.SetupSkillTarget(told->skillid, told->isTension, &told->target)) Reserve();
}

void InGameCardSelection::OnRecvActionCanSelect() {
  InGamePlayerGame& game = *manager_.playerGame;
  selectEndTime = 0;
  game.OnStartSelectCard(card_, isRequestingUseSkill || game.isRequestingChangeAutoMode);
  if (manager_.isTurn()) game.OnStartNextTurn(card_);
}

void InGameCardSelection::OnRecvActionSelectTime(int32_t select_end_time) {
  selectEndTime = select_end_time;
  if (select_end_time != 0) Tell(Choice::TimeRuns);
}

void InGameCardSelection::OnRecvActionSelectTimeOver() {
  if (player_.isSelf()) player_.OnRecvActionSelectTimeOver();
  Tell(Choice::TimeOver);
}

void InGameCardSelection::OnRecvActionSelectExec(bool is_exec) {
  if (manager_.playerGame->isReconnected) Tell(is_exec ? Choice::ResumedChosen : Choice::ResumedOpen);
}

void InGameCardSelection::OnRecvUseSkillRes(bool isSuccess) {
  isRequestingUseSkill = false;
  if (isSuccess) return OnUseSkillSuccess();
  skillReservedMulti.ResetSelection(); // it would be sent in place of what is chosen now
  Tell(Choice::Refused);
}

void InGameCardSelection::OnRecvPredictSkill(int32_t skillid, bool is_tension) {
  if (!manager_.hasComeback()) ShowPrediction(skillid, is_tension);
}

void InGameCardSelection::OnRecvPredictSkill2(int32_t skillid, bool is_tension,
                                              const CommonMsgPackGen::SkillTarget* target) {
  if (!InGameExtension::IsEnabledSkillCancelMulti(manager_)) return;
  // The reservation cannot be set up while the targets are unknown. It is then kept until
  // OnRecvActionCanSelectSkillTarget brings them. Without a target nothing is restored.
  if (player_.isSelf() && target && !skillReservedMulti.SetupSkillTarget(skillid, is_tension, target)) {
    toldReservation_ = {skillid, is_tension, *target};
  }
  if (card_.isEnemy()) predictSkillComebackEnemy = {skillid, is_tension};
}
