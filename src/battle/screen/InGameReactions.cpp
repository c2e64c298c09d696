/*
 * Turns the signals of a battle into changes on the screen. Each battle gets one of these
 * components when it is created, and Listen ties the signals to the handlers below. A handler
 * takes the card, player or offer that changed and calls the widgets concerned, which read the new
 * values themselves. Widgets of a card hang on the card, while shared ones are looked up through
 * the page at each call, so a part that isn't there is skipped. The signals fall into three
 * groups: values and life of a card, the choice of its skill, and the battle as a whole.
 */
#include "battle/screen/InGameReactions.h"

#include <algorithm>

#include "battle/screen/BattleScreens.h"
#include "battle/screen/InGameBattleStatusInformation.h"
#include "battle/screen/InGamePartyStatus.h"
#include "battle/screen/InGameTargetMarker.h"
#include "battle/screen/InGameTimelineIcon.h"
#include "battle/screen/InGameTop.h"
#include "battle/stage/InGameCardStageObjects.h"
#include "battle/stage/InGameVoicePlayer.h"
#include "battle/state/InGameActionsvPackGenExtension.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameExtension.h"
#include "settings/FeatureSettings.h"

namespace Protocol = InGameActionsvPackGenExtension;

namespace {

// Made during static initialization, before main runs, so battles created later are caught without
// any call from elsewhere.
const engine::Connection battles = InGameManager::onCreate.Connect(
    [](InGameManager& battle) { battle.Object().Add<InGameReactions>().Listen(battle); });

} // namespace

void InGameReactions::Listen(InGameManager& battle) {
  // Set before the signals are tied, as nearly all handlers go through it.
  battle_ = &battle;
  HearValues(battle.signals);
  HearChoice(battle.signals);
  HearBattle(battle.signals);
}

// The values of a card

void InGameReactions::HearValues(Signals& signals) {
  signals.onUpdateHp = {this, &InGameReactions::OnUpdateHp};
  signals.onUpdateSp = {this, &InGameReactions::OnUpdateSp};
  signals.onUpdateSkills = {this, &InGameReactions::OnUpdateSkills};
  signals.onUpdateBreakGauge = {this, &InGameReactions::OnUpdateBreakGauge};
  signals.onBeginBreakGaugeRecovery = {this, &InGameReactions::OnBeginBreakGaugeRecovery};
  signals.onUpdateBattleParam = {this, &InGameReactions::OnUpdateBattleParam};
  signals.onUpdateBattleCondition = {this, &InGameReactions::OnUpdateBattleCondition};
  signals.onTarget = {this, &InGameReactions::OnTarget};
  signals.onPredict = {this, &InGameReactions::OnPredict};
  signals.onFalling = {this, &InGameReactions::OnFalling};
  signals.onFallen = {this, &InGameReactions::OnFallen};
  signals.onWasDead = {this, &InGameReactions::OnWasDead};
  signals.onLeave = {this, &InGameReactions::OnLeave};
}

void InGameReactions::OnUpdateHp(InGameCard& card) {
  if (card.partyStatus) card.partyStatus->UpdateHp();
  UpdatePanel(card);
}

// SP decides on the warning too, so the status, the timeline icon and the stage objects each have
// to look again, not just the gauge. The timeline hears about it separately when the card is the
// boss.
void InGameReactions::OnUpdateSp(InGameCard& card) {
  if (card.partyStatus) card.partyStatus->UpdateSp();
  if (card.timelineIcon) card.timelineIcon->OnUpdateSp();
  if (card.stageObjects) card.stageObjects->UpdateWarning();
  UpdatePanel(card);
  InGameTimeline* timeline = PartOf(*battle_, &InGameTop::cmp_Timeline);
  if (timeline && card.bossIdx == InGame::BossIndex::Boss) timeline->OnUpdateSpBoss();
}

void InGameReactions::OnUpdateSkills(InGameCard& card) {
  UpdatePanel(card);
  InGameBattleStatusInformation::OnUpdateCard(card);
}

// The panel shows the new values when it shows this card.
void InGameReactions::UpdatePanel(InGameCard& card) {
  InGameActiveCharacter* panel = PartOf(*battle_, &InGameTop::cmp_ActiveCharacter);
  // The panel may be showing another card, which this update must not replace. The timeline is
  // told in either case and gets the card to compare.
  if (panel && panel->card.Get() == &card) panel->Setup(&card);
  if (InGameTimeline* timeline = PartOf(*battle_, &InGameTop::cmp_Timeline)) timeline->UpdateActiveCardIconIf(card);
}

void InGameReactions::OnUpdateBreakGauge(InGameCard& card, bool isBroken) {
  if (card.partyStatus) {
    // The gauge takes its new value before the break is played on top of it. The recovery has a
    // signal of its own, so a false isBroken plays nothing here.
    card.partyStatus->UpdateBreak();
    if (isBroken) card.partyStatus->PlayBreakDownStart();
  }
  if (card.stageObjects) card.stageObjects->UpdateWarning();
}

void InGameReactions::OnBeginBreakGaugeRecovery(InGameCard& card) {
  if (card.partyStatus) card.partyStatus->PlayBreakDownRecovery();
}

void InGameReactions::OnUpdateBattleParam(InGameCard& card, const Signals::BattleParams& before) {
  // The icons are updated even when the model can't play effects; the return below concerns only
  // the model.
  if (card.partyStatus) card.partyStatus->UpdateStatusIcons();
  if (!card.canPlayStatusEffect()) return;
  for (const InGameCard::BattleParam& old : before) {
    const auto& params = card.param().battle_params;
    // Looks for what has ended: a param in the old list that the card no longer has. If the old
    // list holds A and B and the new one B, only A is ended on the model.
    if (std::ranges::count(params, old.battle_param, &InGameCard::BattleParam::battle_param) > 0) continue;
    InGameCharacterObject& model = *card.characterObject();
    // Battle params are kept in this field as negative numbers, so a param with the value 3
    // matches -3. A rim that belongs to something else is left in the field.
    if (model.nowAlwaysRimCondition == -int32_t(old.battle_param)) model.nowAlwaysRimCondition = 0;
    model.SetConditionRimColor(BattleConditionType::None);
    model.EndBattleParamEffect(old.battle_param);
  }
}

void InGameReactions::OnUpdateBattleCondition(InGameCard& card, const Signals::BattleConditions& before) {
  if (card.canPlayStatusEffect()) card.characterObject()->CheckEndCondition();
  if (card.partyStatus) card.partyStatus->UpdateStatusIcons();
  InGameActiveCharacter* panel = PartOf(*battle_, &InGameTop::cmp_ActiveCharacter);
  // Redraws the blocked skills only when the block itself differs between the old and the new
  // conditions, and only for the card on the panel.
  if (panel && panel->card.Get() == &card && Protocol::IsChangedBlockSkill(before, card.param().battle_conditions)) {
    panel->OnUpdateBattleConditionBlockSkill();
  }
}

// Its life

void InGameReactions::OnTarget(InGameCard& card, bool isTarget) {
  if (card.partyStatus) card.partyStatus->SetSelected(isTarget);
  if (card.timelineIcon) card.timelineIcon->SetSelected(isTarget);
}

void InGameReactions::OnPredict(InGameCard& card, int32_t iconid) {
  if (card.partyStatus) card.partyStatus->OnChangePredictSkill(iconid);
  if (InGameMultiDeck* deck = PartOf(*battle_, &InGameTop::cmp_MultiDeck)) deck->OnUpdatePredictSkill(card, iconid);
}

// The first half of a death: the status starts to fade. Whether the stage objects react now or
// wait for OnFallen depends on the feature setting.
void InGameReactions::OnFalling(InGameCard& card) {
  if (card.partyStatus) card.partyStatus->OnDeadPre();
  if (card.stageObjects && FeatureSettings::IsFix(Feature::Type::InGameOnDeadStageObjects)) card.stageObjects->OnDead();
}

void InGameReactions::OnFallen(InGameCard& card) {
  // With the feature setting on, OnFalling has already made this call, so OnDead of the stage
  // objects can run a second time here.
  if (card.stageObjects) card.stageObjects->OnDead();
  if (card.partyStatus) card.partyStatus->OnDead();
  InGameTimeline* timeline = PartOf(*battle_, &InGameTop::cmp_Timeline);
  if (timeline && card.timelineIcon) timeline->RemoveIcon(*card.timelineIcon);
  InGameActiveCharacter* panel = PartOf(*battle_, &InGameTop::cmp_ActiveCharacter);
  // The death of one card isn't enough: the panel leaves only when the own player counts as dead.
  if (panel && card.player.isSelf() && card.player.isDead()) panel->SlideOut();
}

// For a card that was dead already: its model is hidden without any motion.
void InGameReactions::OnWasDead(InGameCard& card) {
  if (card.stageObjects) card.stageObjects->SetModelVisible(false);
}

// Clears away what the card had on the screen. The status and the marker go with the whole objects
// that carry them. The icon is removed here as well, since a card can leave without having fallen.
void InGameReactions::OnLeave(InGameCard& card) {
  if (card.stageObjects) card.stageObjects->Destroy();
  InGameTimeline* timeline = PartOf(*battle_, &InGameTop::cmp_Timeline);
  if (timeline && card.timelineIcon) timeline->RemoveIcon(*card.timelineIcon);
  if (InGamePartyStatus* status = card.partyStatus.Get()) engine::Destroy(&status->Object());
  if (InGameTargetMarker* marker = card.targetMarker.Get()) engine::Destroy(&marker->Object());
}

// The choice of its skill

void InGameReactions::HearChoice(Signals& signals) {
  signals.onSelect = {this, &InGameReactions::OnSelect};
  signals.onChoice = {this, &InGameReactions::OnChoice};
  signals.onAction = {this, &InGameReactions::OnAction};
  signals.onStartSelect = {this, &InGameReactions::OnStartSelect};
  signals.onStartNextTurn = {this, &InGameReactions::OnStartNextTurn};
}

void InGameReactions::OnSelect(InGameCard& card, Signals::ChangeSelectCard state) {
  switch (state) {
    case Signals::ChangeSelectCard::Inactive:
      // Update has no such call, because the idle pose was set by Active and stays until Inactive.
      SetIdl2(card, false);
      break;
    case Signals::ChangeSelectCard::Active:
      OnBeginSelect(card);
      break;
    case Signals::ChangeSelectCard::Update:
      OnSelectAgain(card);
      break;
  }
  // Active and Update both count as active, so choosing again keeps the marks on.
  if (card.partyStatus) card.partyStatus->OnChangedActive(state != Signals::ChangeSelectCard::Inactive);
}

void InGameReactions::OnBeginSelect(InGameCard& card) {
  if (InGameTop* page = battle_->pageTop.Get()) {
    // With this option the page is told of every selected card, otherwise only of the own
    // player's.
    if (InGameExtension::IsEnabledSkillCancelMulti(*battle_)) {
      page->OnSelectActiveCard2(card);
    } else if (card.player.isSelf()) {
      page->OnSelectActiveCard(card);
    }
  }
  InGameTop::UpdateTimelineIcons(*battle_);
  if (card.stageObjects) card.stageObjects->SetIKLookAtOpponentCenter();
  InGameVoicePlayer::PlayTurn(card);
  SetIdl2(card, true);
}

// Its targets may be others now.
void InGameReactions::OnSelectAgain(InGameCard& card) {
  InGameActiveCharacter* panel = PartOf(*battle_, &InGameTop::cmp_ActiveCharacter);
  // Nothing is open to choose for another player's card, or once the panel shows the choice as
  // decided.
  if (!card.player.isSelf() || (panel && panel->isDecided)) return;
  InGameTargetSelect* select = PartOf(*battle_, &InGameTop::cmp_TargetSelect);
  InGameTop* page = battle_->pageTop.Get();
  InGameSkillOrder &order = card.skillOrder, &reserved = card.skillReservedMulti;
  if (!InGameExtension::IsEnabledSkillCancelMulti(*battle_)) {
    // A choice whose target is no longer valid is dropped before the target list is set up. The
    // list then shows only if a valid command is left, so the check has to follow the reset.
    if (!order.IsValidSkillTargetChoose(false)) order.ResetSelection();
    if (select) {
      select->Setup(&card);
      select->SetVisibleFlag(Protocol::IsValid(order.command));
    }
    if (page) page->OnSelectActiveCard(card);
    return;
  }
  // A reserved skill gets a second chance: its targets are cleared and sought anew, and the
  // reservation is given up only if that fails or the result isn't valid.
  if (card.isReservedSkillMulti() && !reserved.IsValidSkillTargetChoose(false)) {
    reserved.ClearTargets();
    if (!reserved.SetupSkillTarget() || !reserved.IsValidSkillTargetChoose(false)) reserved.ResetSelection();
  }
  // Kept in a variable because the reset changes the order, while the list still needs the answer
  // from before. A valid order leaves the list as visible as it was.
  const bool isValid = order.IsValidSkillTargetChoose(false);
  if (!isValid) order.ResetSelection();
  if (select) {
    select->Setup(&card);
    if (!isValid) select->SetVisibleFlag(false);
  }
  if (page) page->OnSelectActiveCard2(card);
}

void InGameReactions::OnChoice(InGameCard& card, Signals::Choice choice) {
  InGameTop* page = battle_->pageTop.Get();
  InGameActiveCharacter* panel = PartOf(*battle_, &InGameTop::cmp_ActiveCharacter);
  InGameTargetSelect* select = PartOf(*battle_, &InGameTop::cmp_TargetSelect);
  // These three helpers do nothing when their widget is missing, so the cases below needn't check
  // for it.
  const auto decide = [panel](bool isDecided) {
    if (panel) panel->SetDecide(isDecided);
  };
  const auto slideOut = [panel] {
    if (panel) panel->SlideOut();
  };
  const auto hideTargets = [select] {
    if (select) select->SetVisibleFlag(false);
  };
  switch (choice) {
    case Signals::Choice::TimeRuns:
      if (page && InGameExtension::IsEnabledSkillCancelMulti(*battle_)) page->OnSelectActiveCard2(card);
      return;
    case Signals::Choice::Chosen:
      decide(true);
      return hideTargets();
    // The targets go away, but the panel isn't marked as decided, in contrast to Chosen.
    case Signals::Choice::Reserved:
      return hideTargets();
    case Signals::Choice::Accepted:
      return decide(true);
    // Takes the decision back and fills the target list again, so that the player can choose once
    // more.
    case Signals::Choice::Refused:
      decide(false);
      if (select) select->Setup(&card);
      return;
    case Signals::Choice::Closed:
    case Signals::Choice::TakenBack:
      slideOut();
      decide(false);
      return hideTargets();
    case Signals::Choice::TimeOver:
      // The panel may have moved on to another card by now, and that one must not slide out
      // because the time of this card is over.
      if (!panel || panel->card.Get() != &card) return;
      slideOut();
      return hideTargets();
    case Signals::Choice::ResumedOpen:
    case Signals::Choice::ResumedChosen:
      // Brings the panel back for a choice that was under way. Its decided mark comes from which
      // of the two cases this is.
      if (panel) panel->SlideIn(card);
      decide(choice == Signals::Choice::ResumedChosen);
      return hideTargets();
  }
}

void InGameReactions::OnAction(InGameCard& card, bool isActive) {
  if (card.partyStatus) card.partyStatus->OnChangedActive(isActive);
}

// Where one fights alone, the opponents get ready, too.
void InGameReactions::SetIdl2(const InGameCard& card, bool isActive) {
  const auto set = [isActive](const InGameCard& one) {
    if (InGameCharacterObject* character = one.characterObject()) character->SetIdle2(isActive);
  };
  set(card);
  // With several players only the card itself changes its pose. Otherwise the opponents of its
  // side take the same pose, and a null list counts as empty.
  if (battle_->isMultiPlay()) return;
  const auto* opponents = battle_->entities->GetCardsByRelativeSide(&card.player, InGame::RelativeSide::Opponent);
  for (const InGameCard* one : opponents ? *opponents : InGameEntities::Cards()) set(*one);
}

void InGameReactions::OnStartSelect(InGameCard& card, bool isRequestingUseSkill) {
  InGameTop::UpdateTimelineIcons(*battle_); // whoever chose ahead was selected before the turn came
  InGameActiveCharacter* panel = PartOf(*battle_, &InGameTop::cmp_ActiveCharacter);
  if (panel) panel->SlideIn(card);
  if (battle_->isMultiPlay()) InGameCameraManager::TryPlayCamera(InGameCameraManager::Type::SelectOpponent);
  if (!panel) return;
  // When a request to use a skill is still running, the decided mark stays, so the panel doesn't
  // open the choice again.
  if (!isRequestingUseSkill) panel->SetDecide(false);
  // Clears the silent state that OnUpdateTp may have left on the panel, and then shows the points
  // as they are now.
  panel->ClearTpSilent();
  panel->OnUpdateTensionPoint(card.player);
}

void InGameReactions::OnStartNextTurn(InGameCard& card) {
  // Runs as a task because it may wait for a frame. It keeps a plain pointer, so the card has to
  // outlive that wait.
  battle_->StartTask(DoResetObjectsByNextTurn(&card));
}

engine::Task<> InGameReactions::DoResetObjectsByNextTurn(InGameCard* card) {
  if (battle_->pageTop) battle_->pageTop->ResetDefaultCharaPosition();
  // Waits one frame only when the own card that comes next is also the latest active one, so that
  // the camera call below falls into a later frame than the reset of the positions.
  if (card->player.isSelf() && battle_->entities->latestActiveCard == card) co_await engine::NextFrame();
  if (card->player.isSelf()) {
    InGameCameraManager::TryPlayCamera(InGameCameraManager::Type::SelectOpponent, true);
  } else {
    InGameCameraManager::TryPlayCamera(InGameCameraManager::Type::Default);
  }
}

// Players, offers, and the battle as a whole

void InGameReactions::HearBattle(Signals& signals) {
  signals.onUpdateTp = {this, &InGameReactions::OnUpdateTp};
  signals.onSelectTimeOverCount = {this, &InGameReactions::OnSelectTimeOverCount};
  signals.onUpdateOfferGauge = {this, &InGameReactions::OnUpdateOfferGauge};
  signals.onUpdateOfferSkill = {this, &InGameReactions::OnUpdateOfferSkill};
  signals.onUpdateOfferMission = {this, &InGameReactions::OnUpdateOfferMission};
  signals.onUpdateWave = {this, &InGameReactions::OnUpdateWave};
  signals.onUpdateLimitAction = {this, &InGameReactions::OnUpdateLimitAction};
  signals.onUpdateTotalDamage = {this, &InGameReactions::OnUpdateTotalDamage};
  signals.onChangeAutoMode = {this, &InGameReactions::OnChangeAutoMode};
  signals.onLastFall = {this, &InGameReactions::OnLastFall};
  signals.onEndGame = {this, &InGameReactions::OnEndGame};
}

// The panel counts only the own player's points.
void InGameReactions::OnUpdateTp(InGamePlayer& player, bool isSilent) {
  InGameActiveCharacter* panel = PartOf(*battle_, &InGameTop::cmp_ActiveCharacter);
  // A silent change doesn't update the count but marks the panel as busy. OnStartSelect clears
  // that and shows the points.
  if (panel && player.isSelf()) isSilent ? panel->BusyTpSilent(true) : panel->OnUpdateTensionPoint(player);
}

void InGameReactions::OnSelectTimeOverCount() {
  if (battle_->pageTop) battle_->pageTop->OnSelectTimerOverCount();
}

void InGameReactions::OnUpdateOfferGauge(InGameBattleOffer& offer) {
  // The widget is found from the offer itself, and there may be none for it.
  if (InGameOffers* widget = InGameTop::GetOffersUI(offer)) widget->UpdateCeoGauge();
}

void InGameReactions::OnUpdateOfferSkill(InGameBattleOffer& offer) {
  if (InGameOffers* widget = InGameTop::GetOffersUI(offer)) widget->UpdateSummary();
}

void InGameReactions::OnUpdateOfferMission(InGameBattleOffer& offer, int32_t gen_id) {
  if (InGameOffers* widget = InGameTop::GetOffersUI(offer)) widget->UpdateMission(gen_id);
  // gen_id has to belong to a mission of this offer, because the mission is read below.
  const InGameBattleOffer::Mission* mission = offer.GetMission(gen_id);
  InGameOverlay* overlay = PartOf(*battle_, &InGameTop::cmp_Overlay);
  // The effect plays for side A only, when the mission is complete, gives points and tension is
  // unlocked. A complete mission with tp_charge 0 updates its line without the effect.
  if (overlay && offer.side == GameSide::A && InGameBattleOffer::IsComplete(*mission) && mission->tp_charge > 0 &&
      InGameExtension::IsUnlockTension()) {
    overlay->PlayGetOrderTpFx(gen_id);
  }
}

void InGameReactions::OnUpdateWave() {
  // Needs a player game, so the signal may come only in battles that have one.
  const InGamePlayerGame& game = *battle_->playerGame;
  if (InGameHeader* header = PartOf(*battle_, &InGameTop::cmp_Header)) header->OnUpdateWave(game.waveNow, game.waveMax);
}

void InGameReactions::OnUpdateLimitAction() {
  if (InGameTimeline* timeline = PartOf(*battle_, &InGameTop::cmp_Timeline)) timeline->UpdateLimitAction();
}

void InGameReactions::OnUpdateTotalDamage() {
  const InGameCard* boss = battle_->entities->GetBoss();
  // Only the boss's status is told, and that passes the total on to its header.
  if (boss && boss->partyStatus) boss->partyStatus->UpdateTotalDamage(battle_->playerGame->totalDamage);
}

void InGameReactions::OnChangeAutoMode() {
  InGameActiveCharacter* panel = PartOf(*battle_, &InGameTop::cmp_ActiveCharacter);
  // The choice counts as decided when a skill icon is predicted for the card, that is, when the
  // cached id is above 0.
  if (panel && panel->card) panel->SetDecide(panel->card->predictSkillIconIdCache > 0);
}

void InGameReactions::OnLastFall() {
  if (battle_->pageTop) battle_->pageTop->OnFinishDefence();
}

void InGameReactions::OnEndGame() {
  // The voice comes before the check for the page, so it doesn't depend on the screen.
  InGameVoicePlayer::OnEndGame(*battle_);
  InGameTop* page = battle_->pageTop.Get();
  if (!page) return;
  page->OnEndGame();
  // The overlay gets the change to the result screen as a callback to go with its own display.
  // Without an overlay it happens at once.
  const engine::Callback<void()> toResult([] { BattleScreens::ChangeToResult(); });
  if (page->cmp_Overlay) {
    page->cmp_Overlay->PlayResult(toResult);
  } else {
    toResult();
  }
  // Runs right after the result was started, without waiting for it, so the result display doesn't
  // keep a changed battle speed.
  battle_->ResetSpeed();
}
