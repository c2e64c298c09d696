/*
 * Runs the panel that shows one card of the battle: its picture, gauges, skills and tension.
 * Initialize has to come first, since it stores the battle that the other methods read. Setup
 * fills the whole panel for a card, while SlideIn and SlideOut move it and decide whether it takes
 * touches. The OnUpdate methods refresh single parts when something changes, without another
 * slide. The card stays set after SlideOut, so these refreshes go on while the panel is out.
 * OnFrame follows what depends on time.
 */
#include "battle/screen/InGameActiveCharacter.h"

#include <algorithm>

#include "battle/screen/BattleMotions.h"
#include "battle/screen/InGameActiveCharacterSkillButton.h"
#include "battle/screen/InGameAssetLoaders.h"
#include "battle/screen/InGameLinkResources.h"
#include "battle/screen/InGameStatusIcons.h"
#include "battle/screen/InGameTargetSelect.h"
#include "battle/screen/InGameTop.h"
#include "battle/state/InGameActionsvPackGenExtension.h"
#include "battle/state/InGameCardEx.h"
#include "battle/state/InGameExtension.h"
#include "battle/state/InGameManager.h"
#include "battle/state/InGamePlayer.h"
#include "data/tables/SkillDescriptions.h"
#include "data/tables/SkillTables.h"
#include "data/tables/TextTables.h"
#include "engine/device/Clock.h"
#include "engine/ui/CanvasGroup.h"
#include "stage/settings/InGameSettings.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/text/TextEx.h"
#include "ui/tweens/TweenTargets.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(InGameActiveCharacter, img_HPGauge, img_SPGauges, txt_SPChargeNum, img_SPGaugeActive,
                 img_AttributeIcon, cmp_Root, cmp_Group, go_Skill, cmp_SkillIcons, cmp_StatusIcons, go_Controller,
                 img_Character, img_Base, go_SkillTextBase, txt_SkillText, go_SPLoss, go_TPLoss, go_SkillTextTurn,
                 txt_SkillTextTurnText, go_TriggerBase, btn_TriggerButton, go_TriggerLock, go_TriggerOn, go_TriggerOff,
                 go_TriggerDisable, go_TriggerOnAdd, go_TriggerOnAdd2, go_TriggerGauges, tensionButtonCoolTime,
                 go_SelectState, txt_SelectStateText, txt_SelectStateSec, go_Standby)

using engine::Color;
namespace Protocol = InGameActionsvPackGenExtension;

// Its life

void InGameActiveCharacter::Initialize(InGameManager& battle) {
  manager_ = &battle;
  isDecided = isPaused_ = isIn_ = false;
  Setup(nullptr);
  Object().SetActive(true);
  for (const auto& button : cmp_SkillIcons) {
    if (button) button->Initialize(battle);
  }
  const auto& colors = InGameSettings::Current().ui.colorSPGauges;
  // The colours are applied only if there is exactly one for each gauge; otherwise the gauges keep
  // the ones they have.
  for (size_t i = 0; colors.size() == img_SPGauges.size() && i < img_SPGauges.size(); i++) {
    if (img_SPGauges[i]) img_SPGauges[i]->SetColor(colors[i]);
  }
  // The pips have to be found before ShowTension, which then switches them all to the points of an
  // empty state.
  FindTensionPips();
  ShowTension({}, true);
}

// Puts the pips of all groups into one row, so that the index in pips_ is the number of the
// tension point across the groups. Pips that are switched off in the layout, or have no "On"
// child, get no place in the row and don't count as points.
void InGameActiveCharacter::FindTensionPips() {
  pips_.clear();
  for (const auto& group : go_TriggerGauges) {
    for (size_t i = 0; group && i < group->ChildCount(); i++) {
      engine::SceneObject& pip = group->Child(i);
      engine::SceneObject* on = pip.IsActiveSelf() ? pip.FindChild("On") : nullptr;
      if (on) pips_.push_back({on, BattleMotions::Find(on, "Flash")});
    }
  }
}

void InGameActiveCharacter::Setup(InGameCard* shown) {
  card = shown;
  // Without a card the group is hidden and the rest is skipped, because the updates below read the
  // card without a test.
  Show(cmp_Group, shown != nullptr);
  if (!shown) return;
  UpdatePictures();
  UpdateSkillIcons();
  UpdateSkillButtons();
  UpdateGauges();
  cmp_StatusIcons->UpdateIcon(shown);
  UpdateSkillDesc();
  UpdateTension();
}

void InGameActiveCharacter::SlideIn(InGameCard& shown) {
  // Has to be compared before Setup, which overwrites the card.
  const bool isOther = card.Get() != &shown;
  Setup(&shown);
  // The same card on a panel that is already in is only refreshed; the slide runs for another card
  // or after a SlideOut.
  if (isOther || !isIn_) PlaySlide("SlideIn");
  isIn_ = true;
  // While the battle plays by itself the panel is shown but lets touches pass.
  SetBlocksTouches(!manager_ || !manager_->pageTop || !manager_->pageTop->isAuto());
  if (InGameTargetSelect* select = manager_ ? PartOf(*manager_, &InGameTop::cmp_TargetSelect) : nullptr)
    select->UpdateVisible();
}

void InGameActiveCharacter::SlideOut() {
  if (isIn_) PlaySlide("SlideOut");
  isIn_ = false;
  SetBlocksTouches(false);
  if (InGameTargetSelect* select = manager_ ? PartOf(*manager_, &InGameTop::cmp_TargetSelect) : nullptr)
    select->UpdateVisible();
  for (const auto& button : cmp_SkillIcons) {
    if (button) button->OnHide();
  }
  // The pips are left alone, so that the points don't vanish while the panel still slides out.
  ShowTension({}, false);
}

// The slide before may still be running, in the other direction too. It is stopped first so that
// two motions don't pull at the panel at the same time.
void InGameActiveCharacter::PlaySlide(std::string_view name) {
  BattleMotions::Stop(slide_);
  slide_ = BattleMotions::Find(&Object(), name);
  BattleMotions::Play(slide_);
}

bool InGameActiveCharacter::isPlayingSlide() const {
  return BattleMotions::IsPlaying(slide_);
}

// Where a chosen skill can be cancelled, touches are switched on cmp_Root, otherwise on cmp_Group.
// Reading and writing both go through here, so that they mean the same group.
engine::CanvasGroup* InGameActiveCharacter::canvasGroupRoot() const {
  const bool canCancel = manager_ && InGameExtension::IsEnabledSkillCancelMulti(*manager_);
  return (canCancel ? cmp_Root : cmp_Group).Get();
}

void InGameActiveCharacter::SetBlocksTouches(bool blocks) {
  if (engine::CanvasGroup* root = canvasGroupRoot()) root->SetBlocksRaycasts(blocks);
}

bool InGameActiveCharacter::canTouch() const {
  const engine::CanvasGroup* root = canvasGroupRoot();
  // Without a canvas group nothing can block, so being in is enough.
  return isIn_ && (!root || root->BlocksRaycasts());
}

void InGameActiveCharacter::SetDecide(bool decided) {
  isDecided = decided;
  OnUpdateEnabledButton();
  // Skipped while the panel is out; SlideIn refreshes the buttons through Setup anyway.
  if (card && isIn_) UpdateSkillButtons();
}

void InGameActiveCharacter::SetPauseButton(bool paused) {
  isPaused_ = paused;
  OnUpdateEnabledButton();
}

// The decision and the pause are kept apart, and either one disables the buttons. When a pause
// ends after the player has decided, isDecided is still true and the buttons stay disabled.
void InGameActiveCharacter::OnUpdateEnabledButton() {
  const bool isEnabled = !isDecided && !isPaused_;
  for (const auto& button : cmp_SkillIcons) {
    if (button) button->SetEnabledButton(isEnabled);
  }
  btn_TriggerButton->SetEnabled(isEnabled);
}

bool InGameActiveCharacter::isReserved() const {
  return card && card->isReservedSkillMulti();
}

// What changes meanwhile

void InGameActiveCharacter::OnUpdateSkillOrder() {
  if (!card) return;
  UpdateSkillButtons();
  UpdateSkillDesc();
  UpdateTension();
  if (InGameTargetSelect* select = PartOf(*manager_, &InGameTop::cmp_TargetSelect)) select->Setup(card.Get());
}

void InGameActiveCharacter::OnUpdateBattleConditionBlockSkill() {
  if (!card) return;
  UpdateSkillIcons();
  UpdateSkillButtons();
  InGameTargetSelect* select = PartOf(*manager_, &InGameTop::cmp_TargetSelect);
  // The command may have lost its target information through the new condition, and then there is
  // nothing to select a target for.
  if (select && !InGameSkillOrder::GetSkillTargetInfoFromCommand(card.Get())) select->SetVisibleFlag(false);
}

void InGameActiveCharacter::OnUpdateAuto() {
  Show(go_Controller, !manager_->isReplay());
  if (isIn_) SetBlocksTouches(!manager_->pageTop || !manager_->pageTop->isAuto());
  if (InGameTargetSelect* select = PartOf(*manager_, &InGameTop::cmp_TargetSelect)) select->UpdateVisible();
}

void InGameActiveCharacter::OnUpdateTensionPoint(const InGamePlayer& player) {
  // Lets through the whole friend side; UpdateTension itself then narrows it down to the player's
  // own card.
  if (player.isFriendSide()) UpdateTension();
}

// The first group that is set gives the place; if none is, the panel's own position stands in.
engine::Vector3 InGameActiveCharacter::GetOrderTpEndPos() const {
  const auto first = std::ranges::find_if(go_TriggerGauges, [](const auto& group) { return bool(group); });
  return (first != go_TriggerGauges.end() ? **first : Object()).Position();
}

// The card

void InGameActiveCharacter::UpdatePictures() {
  InGameAssetLoaders& loaders = InGameAssetLoaders::Of(*manager_);
  loaders.LoadCardAlphaImage(card->imageLoadData(), loaders.Into(img_Character));
  if (const auto resources = InGameLinkResources::instance()) {
    engine::Sprite* element = resources->sprites.ToIcon(card->cardItem.element);
    img_AttributeIcon->SetSpriteData({element, resources->sprites.elementIconAlpha});
    Show(img_AttributeIcon, element != nullptr);
  }
  const Color color = card->player.GetPlayerColor();
  // Only the hue follows the player. The alpha is taken from the image, so its transparency stays.
  img_Base->SetColor({color.r, color.g, color.b, img_Base->GetColor().a});
}

void InGameActiveCharacter::UpdateGauges() {
  img_HPGauge->SetFillAmount(Protocol::GetHpRate(card->param()));
  const float rate = InGameCardEx::GetSpRateUse(*card);
  for (size_t i = 0; i < img_SPGauges.size(); i++) {
    // Each gauge stands for one full charge. At a rate of 2.4 the first two get 1 and the third
    // 2.4 - 2 = 0.4; further ones would be below zero and are clamped to 0.
    if (img_SPGauges[i]) img_SPGauges[i]->SetFillAmount(std::clamp(rate - float(i), 0.0f, 1.0f));
  }
  Show(img_SPGaugeActive, InGameCardEx::IsChargedSpFull(*card));
  SetNumber(txt_SPChargeNum, InGameCardEx::GetSpPercent(*card));
}

// Its skills

void InGameActiveCharacter::UpdateSkillIcons() {
  // The buttons and the commands are matched by index, so the shorter of the two rows sets the
  // end.
  for (size_t i = 0; i < std::min(cmp_SkillIcons.size(), InGameSkillOrder::Commands.size()); i++) {
    if (cmp_SkillIcons[i]) cmp_SkillIcons[i]->UpdateIcon(*card, InGameSkillOrder::Commands[i]);
  }
}

void InGameActiveCharacter::UpdateSkillButtons() {
  const bool hasChosen = Protocol::IsValid(card->skillOrder.command);
  // The flash invites a choice, so it stops as soon as there is a command or the card can't select
  // one.
  !hasChosen&& InGameCardEx::CanSelectSkillCard(card.Get()) ? PlaySkillFlash() : StopSkillFlash();
  // A command that is already ordered goes first. The reserved one is marked only while there is
  // no order.
  const GameCardSelectSkill chosen =
      !hasChosen && card->isReservedSkillMulti() ? card->skillReservedMulti.command : card->skillOrder.command;
  for (size_t i = 0; i < std::min(cmp_SkillIcons.size(), InGameSkillOrder::Commands.size()); i++) {
    const GameCardSelectSkill command = InGameSkillOrder::Commands[i];
    if (cmp_SkillIcons[i]) cmp_SkillIcons[i]->UpdateButton(command == chosen, *card, command);
  }
}

// One tween for each button, as the one that designers made; only that of the special skill moves.
void InGameActiveCharacter::PlaySkillFlash() {
  TweenGroup* flash = BattleMotions::Find(go_Skill.Get(), "Flash");
  if (!flash || flash->tweenArray.empty() || !card->player.isSelf()) return;
  // A copy, because resize can move the elements and the loop overwrites the first one as well. On
  // later calls it is a tween that was made here; the target, the end value and active are
  // therefore set anew for each button.
  const TweenAction sample = flash->tweenArray[0];
  flash->StopTweens();
  flash->tweenArray.resize(cmp_SkillIcons.size());
  for (size_t i = 0; i < cmp_SkillIcons.size(); i++) {
    TweenAction& tween = flash->tweenArray[i];
    tween.CopyParams(sample);
    const auto& button = cmp_SkillIcons[i];
    tween.targetObject = button && button->img_Active ? &button->img_Active->Object() : nullptr;
    tween.to = button ? button->activeAlpha() : 0;
    // A button beyond the end of the commands is treated like the last command, which keeps the
    // index in range.
    tween.active =
        InGameSkillOrder::Commands[std::min(i, InGameSkillOrder::Commands.size() - 1)] == GameCardSelectSkill::Special;
  }
  flash->PlayTweens({});
}

void InGameActiveCharacter::StopSkillFlash() {
  // A stopped tween leaves the alpha where it was in the pulse, so it is set to 0 by hand
  // afterwards.
  BattleMotions::Stop(BattleMotions::Find(go_Skill.Get(), "Flash"));
  for (const auto& button : cmp_SkillIcons) {
    if (button && button->img_Active) TweenTargets::SetAlpha(*button->img_Active, 0);
  }
}

void InGameActiveCharacter::UpdateSkillDesc() {
  // A card that can't select counts as having no command, which hides the description even if an
  // order is still stored.
  const GameCardSelectSkill command =
      InGameCardEx::CanSelectSkillCard(card.Get()) ? card->skillOrder.command : GameCardSelectSkill::Unknown;
  const int32_t skillid = InGameSkillOrder::GetSkillIdFromCommand(card.Get(), command);
  const auto row = SkillContainer::Find(skillid);
  const bool isShown = Protocol::IsValid(command) && row;
  Show(go_SkillTextBase, isShown);
  // Leaving here skips the tests below, so go_TPLoss is hidden on its own; the texts keep their
  // last content.
  if (!isShown) return Hide(go_TPLoss);

  const int32_t rank = InGameSkillOrder::GetSkillRankFromCommand(card.Get(), command);
  const bool isTension = card->skillOrder.trigger;
  const int32_t level = SkillDescriptionGen2ContainerEx::GetSkillChargeMinLv();
  const auto& colors = InGameSettings::Current().ui;
  SetText(txt_SkillText, isTension ? SkillDescriptionTensionGen2ContainerEx::CreateSkillDescriptionTensionString(
                                         SkillDescriptionTensionGen2Container::instance(), false, skillid,
                                         card->cardItem.skillTensionName, rank, level)
                                   : SkillDescriptionGen2ContainerEx::CreateSkillDescriptionString(
                                         SkillDescriptionGen2Container::instance(), false, skillid, rank, level));
  txt_SkillText->SetColor(isTension ? colors.colorSkillDescTension : colors.colorSkillDescNoneTension);

  Show(go_SPLoss, card->param().sp_now < row->spGauge);
  Show(go_TPLoss, InGameExtension::IsUnlockTension() &&
                      card->player.tensionPoint().first < InGameSkillOrder::GetUseTp(card.Get()));
  // The skill's own turns decide whether the number is shown, but the number includes the
  // extension: 3 turns and 1 more show as 4, in red.
  Show(go_SkillTextTurn, row->turn_count > 0);
  const int32_t more = manager_->playerGame->GetExtendSkillChargeTurn();
  SetNumber(txt_SkillTextTurnText, row->turn_count + more);
  txt_SkillTextTurnText->SetColor(more != 0 ? Color(1, 0, 0) : Color::White);
}

// Tension

void InGameActiveCharacter::UpdateTension() {
  const bool isOwn = card && card->player.isSelf();
  Show(go_TriggerBase, isOwn);
  // While isBusyTpSilent() holds, the display stays as it is; a later update has to bring it up to
  // date.
  if (!isOwn || isBusyTpSilent()) return;
  ShowTension({.canUse = card->player.selectCard == card.Get() && InGameSkillOrder::CanUseTrigger(card.Get()),
               .isUsed = card->skillOrder.trigger,
               .points = card->player.tensionPoint().first,
               .needed = InGameSkillOrder::GetUseTp(card.Get())},
              true);
}

// Takes everything from the argument and not from the card, so that Initialize and SlideOut can
// show an empty state. While tension is locked the points count as 0, whatever the player has.
void InGameActiveCharacter::ShowTension(const Tension& tension, bool showsPoints) {
  const bool isUnlocked = InGameExtension::IsUnlockTension(), isEnabled = tension.canUse && isUnlocked;
  btn_TriggerButton->SetInteractable(isEnabled);
  const int32_t points = isUnlocked ? tension.points : 0;
  for (size_t i = 0; showsPoints && i < pips_.size(); i++) {
    const TensionPip& pip = pips_[i];
    pip.on->SetActive(int32_t(i) < points);
    if (!pip.flash || pip.flash->tweenArray.empty()) continue;
    // Those that the skill would take pulse; one that no longer does ends its pass.
    const bool isPulsing = isEnabled && points >= tension.needed && int32_t(i) < tension.needed;
    TweenAction& tween = pip.flash->tweenArray[0];
    tween.animType = isPulsing ? Tween::AnimType::Loop : Tween::AnimType::Once;
    tween.duration = isPulsing ? 1.0f : 0.5f;
    if (isPulsing) pip.flash->PlayTweens({});
  }
  Show(go_TriggerOn, isEnabled);
  Hide(go_TriggerOff);
  Show(go_TriggerDisable, !isEnabled);
  Show(go_TriggerOnAdd, tension.isUsed && isEnabled);
  Show(go_TriggerOnAdd2, tension.isUsed && isEnabled);
  Show(go_TriggerLock, !isUnlocked);
}

// While the battle goes on

InGameActiveCharacter::SelectState InGameActiveCharacter::GetSelectState() const {
  // The order ranks the states: paralysis goes before a running selection time, and that before a
  // decision. Predict is what remains when none of them applies.
  if (card->FindBattleCondition(BattleConditionType::Paralysis)) return SelectState::Inactive;
  if (card->GetSelectTime().first) return SelectState::CanSelect;
  const bool isFixed = isDecided || (InGameExtension::IsEnabledSkillCancelMulti(*manager_) && isReserved());
  return isFixed ? SelectState::Reserved : SelectState::Predict;
}

void InGameActiveCharacter::UpdateSelectState() {
  const bool isShown = card && manager_->isRealTime() && card->player.isSelf() && card->player.selectCard == card.Get();
  Show(go_SelectState, isShown);
  if (!isShown) return;
  const SelectState state = GetSelectState();
  // The text is looked up only when the state changes, since this runs every frame. The number of
  // the state picks the text, so the order of the enum has to match the table.
  if (state != shownState_) {
    shownState_ = state;
    SetText(txt_SelectStateText, Words("ingame_quorin_active_character_select_state", int32_t(state)));
  }
  Show(go_Standby, state == SelectState::Reserved);

  const auto [isRunning, seconds] = card->GetSelectTime();
  const bool isTold =
      isRunning && state == SelectState::CanSelect && seconds <= InGameSettings::Current().config.selectTimeMaxSec;
  Show(txt_SelectStateSec, isTold);
  if (!isTold || seconds == shownSeconds_) return;
  shownSeconds_ = seconds;
  SetText(txt_SelectStateSec, Words("ingame_quorin_active_character_select_time", 0, seconds));
}

void InGameActiveCharacter::OnFrame() {
  // Until Initialize has run there is no battle to read from.
  if (!manager_) return;
  // Stops at 0, however long a frame took.
  coolTime_ = std::max(coolTime_ - engine::Clock::Current().FrameTime(), 0.0f);
  UpdateSelectState();
}
