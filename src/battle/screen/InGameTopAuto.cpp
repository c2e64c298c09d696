/*
 * Keeps a battle's auto flag and speed in step with the saved options, the widgets on the page and
 * the server. SetBattleOptionFirst sets them at the start. Later the flag changes through SetAuto,
 * which may save it, or directly where the saved choice has to survive. Either way OnUpdateAuto
 * refreshes the widgets and, unless told only to show, asks the server to act for the card being
 * chosen, with the message that AutoMode builds from the current options.
 */
#include "battle/screen/InGameAutoMenu.h"
#include "battle/screen/InGameConfigs.h"
#include "battle/screen/InGameTop.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameExtension.h"
#include "battle/state/InGameManager.h"
#include "game/quests/AutoManager.h"
#include "settings/GlobalSettings.h"
#include "ui/navigation/PageManager.h"

// How fast the battle goes, and whether it plays itself: then the server chooses for the player's cards.

void InGameTop::SetBattleOptionFirst() {
  // In a simulator isKept is false: auto starts off, the speed is 0, and neither setter saves, so
  // the player's options stay as they were. Outside it, single play saves a speed that isn't
  // inherited as 0.
  auto& option = GlobalSettings::instance()->option;
  const bool isKept = !manager->isSimulator();
  const bool isAutoRefused = InGameExtension::IsAutoComplain(*manager);
  const bool isAutoKept = isKept && option.ingameInheritAutoMode && !isAutoRefused;
  const int32_t speed = isKept && option.ingameInheritSpeedMode ? option.ingameQuorinUpdateSpeed : 0;
  if (isKept && !option.ingameInheritAutoMode) option.ResetDefaultInGameAuto();
  SetAuto(isAutoKept && option.ingameQuorinAuto, !isAutoRefused); // the player's choice waits for the next battle
  if (manager->isSinglePlay()) {
    SetUpdateSpeed(speed);
  } else {
    cmp_Overlay->cmp_Configs->OnUpdateMultiSpeed();
  }
}

bool InGameTop::isRunningAutoCoop() {
  return AutoManager::isValid() && AutoManager::instance()->isEnabledAuto();
}

// The simulator doesn't write the option, whatever isSaved says. Switching on in the middle of a
// choice takes effect at once, since OnUpdateAuto(false) sends the request for the waiting card.
void InGameTop::SetAuto(bool isOn, bool isSaved) {
  isAuto_ = isOn;
  if (isSaved && !manager->isSimulator()) {
    GlobalSettings::instance()->option.ingameQuorinAuto = isOn;
    GlobalSettings::instance()->SaveOption();
  }
  OnUpdateAuto(false);
}

void InGameTop::SetUpdateSpeed(int32_t step) {
  manager->updateSpeed = step;
  if (!manager->isSimulator()) {
    GlobalSettings::instance()->option.ingameQuorinUpdateSpeed = step;
    GlobalSettings::instance()->SaveOption();
  }
  cmp_Overlay->cmp_Configs->OnUpdateUpdateSpeed();
}

void InGameTop::OnUpdateAuto(bool isShownOnly) {
  if (!hasScreen()) return;
  cmp_Overlay->cmp_Configs->OnUpdateAuto();
  cmp_ActiveCharacter->OnUpdateAuto();
  cmp_AutoMenu->OnUpdateAuto();
  const InGamePlayer* self = manager->entities->self();
  if (isShownOnly || !manager->isRunningGame() || !self || cmp_ActiveCharacter->isDecided) return;
  InGameCard* card = self->selectCard;
  // ChangeAutoModeIf accepts a missing card; AutoUseSkillActionsv takes a reference and needs the
  // check.
  if (InGameExtension::IsEnabledSkillCancelMulti(*manager)) {
    ChangeAutoModeIf(card);
  } else if (card) {
    AutoUseSkillActionsv(*card);
  }
}

ActionsvGameMsgPackGen::ChangeAutoMode InGameTop::AutoMode() {
  const auto& option = GlobalSettings::Current().option;
  const bool hasTension = InGameExtension::IsUnlockTension();
  ActionsvGameMsgPackGen::ChangeAutoMode mode;
  // This is 1 even while auto is off, so callers check isAuto() first. Tension skills still locked
  // go out as Off, whatever the player saved.
  mode.is_auto = 1;
  mode.target_mode = option.ingameQuorinAutoTarget;
  mode.assist = option.ingameQuorinAutoSuperSkill;
  mode.special = option.ingameQuorinAutoSpecialSkill;
  mode.tension_normal = hasTension ? option.ingameQuorinAutoTensionNormalSkill : GameAutoModeSkill::Off;
  mode.tension_special = hasTension ? option.ingameQuorinAutoTensionSpecialSkill : GameAutoModeSkill::Off;
  return mode;
}

void InGameTop::AutoUseSkillActionsv(InGameCard& card) {
  if (!isAuto() || !card.player.isSelf() || !hasScreen() || cmp_ActiveCharacter->isDecided) return;
  // Deciding before the request makes a second call for the same choice return at the guard above.
  cmp_ActiveCharacter->SetDecide(true);
  cmp_TargetSelect->SetVisibleFlag(false);
  manager->playerGame->ChangeAutoMode(AutoMode());
}

void InGameTop::ChangeAutoModeIf(InGameCard* card) {
  if (!card || !isAuto() || card->isReservedSkillMulti() || !card->player.isSelf() || !hasScreen()) return;
  if (manager->hasComeback() || cmp_ActiveCharacter->isDecided || cmp_ActiveCharacter->isReserved()) return;
  switch (card->GetSkillSelectState()) {
    case InGame::SkillSelectState::None:
      return;
    case InGame::SkillSelectState::Predict:
      return manager->playerGame->PredictAutoMode(AutoMode());
    case InGame::SkillSelectState::CanSelect:
      return manager->playerGame->ChangeAutoMode(AutoMode());
  }
}

void InGameTop::OnSelectActiveCard(InGameCard& card) {
  AutoUseSkillActionsv(card);
}

void InGameTop::OnSelectActiveCard2(InGameCard& card) {
  if (!hasScreen()) return;
  const InGame::SkillSelectState state = card.GetSkillSelectState();
  if (state == InGame::SkillSelectState::None) return;
  const bool isReserved = state == InGame::SkillSelectState::CanSelect && card.isReservedSkillMulti();
  if (isReserved && TryUseSkillFromEventSkill(card.skillReservedMulti)) return;
  if (isReserved) card.skillReservedMulti.ResetSelection(); // it would be sent in place of what is chosen now
  ChangeAutoModeIf(&card);
}

void InGameTop::OnSelectTimerOverCount() {
  if (!hasScreen() || isAuto()) return; // a slow device is late even then
  // Set directly and not through SetAuto, so running out of time leaves the saved option alone.
  // The true below keeps OnUpdateAuto from sending anything.
  isAuto_ = true;
  InGameAutoMenu::PresetOpenMenuSlide();
  OnUpdateAuto(true);
  ShowBelt("ingame_timeover_auto", 1);
}

// Whoever comes back wants to see where the battle stands.
void InGameTop::OnPause(bool /*isPause*/) {
  // The argument is ignored, so leaving and returning both switch auto off, and the saved option
  // stays.
  if (!hasScreen() || !manager || !manager->isTurn() || !manager->isRunningGame() || !isAuto_) return;
  isAuto_ = false;
  OnUpdateAuto(false);
}
