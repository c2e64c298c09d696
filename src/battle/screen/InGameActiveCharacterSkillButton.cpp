/*
 * Shows one command of the active card as a button, in two steps. UpdateIcon finds out whether the
 * command has a skill to show and whether it can be used, and keeps the answers in skillid_ and
 * isUsable_. UpdateButton builds on those two for the overlay, the selection and the tension look,
 * so UpdateIcon has to run first for the same card and command. Pictures come later through the
 * loaders of the battle, which Initialize makes reachable. The tension effect lives across updates
 * until OnHide deletes it.
 */
#include "battle/screen/InGameActiveCharacterSkillButton.h"

#include "battle/screen/BattleMotions.h"
#include "battle/screen/InGameActiveCharacter.h"
#include "battle/screen/InGameAssetLoaders.h"
#include "battle/screen/InGameTop.h"
#include "battle/state/InGameActionsvPackGenExtension.h"
#include "battle/state/InGameCardEx.h"
#include "battle/state/InGameExtension.h"
#include "battle/state/InGameManager.h"
#include "battle/state/InGamePlayer.h"
#include "data/tables/CardTables.h"
#include "data/tables/SkillTables.h"
#include "data/tables/TextTables.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "game/tutorials/TutorialManager.h"
#include "settings/FeatureSettings.h"
#include "stage/effect/EffectManager.h"
#include "stage/settings/InGameSettings.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/text/TextEx.h"
#include "ui/tweens/TweenTargets.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(InGameActiveCharacterSkillButton, go_SkillIcon, go_Empty, btn_SkillIcon, cmp_SkillIcon, img_SkillIcon,
                 img_Overlay, img_Active, img_Select, img_Trigger, img_TriggerAdd, txt_Name, go_Turn, go_Level,
                 txt_LevelNum, go_LackSP, go_TriggerIcon, txt_TriggerIconNum, go_Lock, rectSizeDefault, go_Seal,
                 canHiddenParamIfSeal)

namespace {

// The skill of that command can be fired as the card's tension skill.
bool HasTension(const InGameCard& card, GameCardSelectSkill command) {
  return !InGameSkillOrder::GetSkillTensionNameFromCommand(&card, command).empty();
}

} // namespace

void InGameActiveCharacterSkillButton::Initialize(InGameManager& battle) {
  // Only the first call reads the alpha. UpdateButton sets it to 0 later, so reading it again
  // would lose the designed value.
  if (!activeAlpha_) activeAlpha_ = img_Active->GetColor().a;
  manager_ = &battle;
}

bool InGameActiveCharacterSkillButton::IsVisibleIcon(InGameCard& card, GameCardSelectSkill command) {
  // For an enemy the lookup uses 0, the number that skillid_ keeps for no skill, so its commands
  // are never resolved.
  const int32_t skillid = card.isEnemy() ? 0 : InGameSkillOrder::GetSkillIdFromCommand(&card, command);
  if (!SkillContainer::Find(skillid)) return false;
  // With the feature on, a skill that exists is enough; otherwise the card must also be able to
  // choose a skill now.
  return FeatureEx::IsFix(Feature::Type::InGameMultiParalysisSkillIcon) || InGameCardEx::CanSelectSkillCard(&card);
}

// The second assistants come later in the game; a deck that the game lends has them.
bool InGameActiveCharacterSkillButton::IsLockDeckAssistAdd(const InGameCard& card) {
  return !InGameExtension::IsNpcDeck() && card.player.isSelf() && TutorialManager::isValid() &&
         !TutorialManager::IsUnlockUserExpansion(UserExpansionType::DeckAssistAdd);
}

void InGameActiveCharacterSkillButton::UpdateIcon(InGameCard& card, GameCardSelectSkill command) {
  const bool isVisible = IsVisibleIcon(card, command);
  Show(go_Empty, !isVisible);
  Show(go_SkillIcon, isVisible);
  btn_SkillIcon->SetInteractable(isVisible);
  // Cleared before ShowSkill, so that an empty command keeps neither the skill nor the usable
  // state of the card shown before.
  isUsable_ = false;
  skillid_ = 0;
  if (isVisible) ShowSkill(card, command);
  Show(go_Lock, command == GameCardSelectSkill::Assist2 && IsLockDeckAssistAdd(card));
}

// Call it only after IsVisibleIcon has said yes for the same card and command: the row is used
// without a null check.
void InGameActiveCharacterSkillButton::ShowSkill(InGameCard& card, GameCardSelectSkill command) {
  const auto row = SkillContainer::Find(InGameSkillOrder::GetSkillIdFromCommand(&card, command));
  skillid_ = row->key;
  LoadSkillIcon(card, command);
  // Hidden before the early return below, so a command without state shows its icon alone and
  // stays unusable.
  for (const auto& mark : {go_Turn, go_Level, go_TriggerIcon, go_Seal, go_LackSP}) Hide(mark);
  Hide(txt_Name);
  Hide(img_Trigger);
  Hide(img_TriggerAdd);
  const auto* state = InGameSkillOrder::GetSkillParamFromCommand(&card, command);
  if (!state) return;

  const InGameSkillOrder::CanUse can = InGameSkillOrder::GetCanUseSkill(command, *state, card.param(), *row);
  isUsable_ = bool(can);
  // A sealed skill with 2 turns left shows the seal but not the turns if canHiddenParamIfSeal is
  // set, and both if it isn't. The level and the tension points stay in either case.
  const bool hidesRest = canHiddenParamIfSeal && !can.unSeal;
  if (!can.remainTurn && !hidesRest) {
    SetText(txt_Name, Words("ingame_quorin_active_character", 1, state->remain_turn));
    Show(txt_Name);
  }
  if (row->type == SkillType::Special) {
    Show(go_Level);
    SetNumber(txt_LevelNum, InGameCardEx::GetSpPercent(card));
  }
  const int32_t useTp = HasTension(card, command) ? InGameSkillOrder::GetUseTp(&card) : 0;
  Show(go_TriggerIcon, useTp > 0);
  if (useTp > 0) SetNumber(txt_TriggerIconNum, useTp);
  // Cooling down goes before missing SP: this mark needs remainTurn to be true and the turn text
  // needs it false, so they never appear together.
  Show(go_LackSP, !hidesRest && can.remainTurn && !can.canUseSp);
  Show(go_Seal, !can.unSeal);
}

void InGameActiveCharacterSkillButton::LoadSkillIcon(InGameCard& card, GameCardSelectSkill command) {
  if (!manager_) return;
  // The icon depends on the trigger too, which is why UpdateButton loads it again for a command
  // with a tension skill. For id 0 the image stays as it is, since Into would hide it.
  const int32_t iconid =
      InGameCardEx::GetSkillIconId(card, command, card.skillOrder.trigger && HasTension(card, command), 0);
  InGameAssetLoaders& loaders = InGameAssetLoaders::Of(*manager_);
  if (iconid != 0) loaders.LoadSkillIcon(iconid, loaders.Into(img_SkillIcon));
}

void InGameActiveCharacterSkillButton::UpdateButton(bool isSelected, InGameCard& card, GameCardSelectSkill command) {
  const bool canBeTension = skillid_ != 0 && HasTension(card, command);
  if (canBeTension) LoadSkillIcon(card, command);
  Show(img_Overlay, !isUsable_);
  Show(img_Active, isUsable_);
  TweenTargets::SetAlpha(*img_Active, 0);
  Show(img_Select, isSelected);

  const bool isTension = canBeTension && card.skillOrder.trigger;
  Show(img_Trigger, isTension);
  Show(img_TriggerAdd, isTension);
  if (TweenGroup* loop = BattleMotions::Find(&img_TriggerAdd->Object(), "Loop")) {
    if (!isTension) {
      // The loop starts only if its first tween isn't running, so repeated updates don't throw it
      // back to its beginning.
      loop->StopTweens();
    } else if (loop->tweenArray.empty() || !loop->tweenArray[0].isPlaying()) {
      BattleMotions::Play(loop);
    }
  }
  SetupTensionFx(isTension);

  const InGameActiveCharacter* panel = manager_ ? PartOf(*manager_, &InGameTop::cmp_ActiveCharacter) : nullptr;
  // Once the player has decided, the commands that weren't chosen fade to half; before that, or
  // without a panel, all are opaque.
  const bool isOther = panel && panel->isDecided && card.skillOrder.command != command;
  cmp_SkillIcon->SetAlpha(isOther ? 0.5f : 1);
}

void InGameActiveCharacterSkillButton::SetupTensionFx(bool isEnabled) {
  // An effect that has ended is let go first, so that enabling makes a new one. One that was
  // stopped but hasn't ended is kept and played again.
  if (tensionFx_ && tensionFx_->isEnd()) tensionFx_ = nullptr;
  if (!isEnabled) {
    if (tensionFx_ && tensionFx_->isPlaying()) tensionFx_->Stop();
    return;
  }
  if (tensionFx_) {
    if (!tensionFx_->isPlaying()) tensionFx_->ResetPlay();
    return;
  }
  if (!EffectManager::isValid()) return;
  tensionFx_ = EffectManager::instance()->Create(InGameSettings::Current().effect.triggerSkillIcon, &Object());
  const auto* place = Get<engine::RectTransform>();
  if (!tensionFx_ || rectSizeDefault == 0 || !place) return;
  // A button 120 wide with a default of 100 gets an effect 1.2 times its size.
  const float scale = place->Size().x / float(rectSizeDefault);
  tensionFx_->Object().SetLocalScale({scale, scale, 1});
}

void InGameActiveCharacterSkillButton::OnHide() {
  if (tensionFx_) tensionFx_->Delete();
  tensionFx_ = nullptr;
}

void InGameActiveCharacterSkillButton::SetEnabledButton(bool isEnabled) {
  btn_SkillIcon->SetEnabled(isEnabled);
}
