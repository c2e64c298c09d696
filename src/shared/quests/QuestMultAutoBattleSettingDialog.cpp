/*
 * Lets the player choose a number of automatic plays and shows what it does to the stamina. The
 * stepper holds the number and calls UpdateDisplay when it changes, which sets the texts, the
 * buttons and the check box. OnEvent sorts the taps, and on yes Prepare hands the number and the
 * state of the check box to AutoManager.
 */
#include "shared/quests/QuestMultAutoBattleSettingDialog.h"

#include <algorithm>

#include "data/tables/TextTables.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/graphics/Text.h"
#include "game/quests/AutoManager.h"
#include "game/quests/CoopManager.h"
#include "game/story/StoryManager.h"
#include "settings/OutGameSettings.h"
#include "ui/Widgets.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(QuestMultAutoBattleSettingDialog, txt_Message, ChallengeNum, BeforeChallengeNum, AfterChallengeNum,
                 btn_Reset, btn_Minus, btn_Plus, btn_Max, CheckBox, cmp_CheckBox, alphaCheckBoxOff)

engine::Task<> QuestMultAutoBattleSettingDialog::OnInitialize(PageEvent&) {
  SetText(txt_Message, Words("quest_auto_battle_setting", 0));
  count_.Start(PlaysMax(), {this, [this] { UpdateDisplay(); }});
  return {};
}

std::string QuestMultAutoBattleSettingDialog::CheckOneDigit(int32_t number) {
  // 7 becomes "07", while 12 stays "12".
  return (number < 10 ? "0" : "") + std::to_string(number);
}

int32_t QuestMultAutoBattleSettingDialog::PlaysMax() const {
  // Stamina can stand above its usual maximum, and then all of it may be used: 7 with a maximum of
  // 5 allows 7 plays.
  return std::max(CoopManager::coopStaminaMax(), CoopManager::coopStaminaTotal());
}

void QuestMultAutoBattleSettingDialog::UpdateDisplay() {
  const std::string_view group = "quest_auto_battle_setting";
  const int32_t total = CoopManager::coopStaminaTotal(), max = CoopManager::coopStaminaMax();
  // A single play is no repetition, so the check box is usable from two plays on.
  const bool isRepeated = count_.count() > 1;
  SetText(ChallengeNum, Words(group, 2, count_.count()));
  SetText(BeforeChallengeNum, Words(group, 1, total, max));
  // More plays than stamina may be chosen, so the rest stops at 0: with 3 left and 5 plays it
  // shows 0, not -2.
  SetText(AfterChallengeNum, Words(group, 1, std::max(total - count_.count(), 0), max));
  for (const auto& button : {btn_Reset, btn_Minus}) SetUsable(button, count_.CanLower());
  for (const auto& button : {btn_Plus, btn_Max}) SetUsable(button, count_.CanRaise());
  cmp_CheckBox->SetInteractable(isRepeated);
  cmp_CheckBox->SetAlpha(isRepeated ? 1 : alphaCheckBoxOff);
  // Takes the tick away when the number falls to 1, so that Prepare doesn't pass on a choice the
  // player can no longer change.
  if (CheckBox && !isRepeated) CheckBox->SetOn(false);
}

bool QuestMultAutoBattleSettingDialog::OnEvent(PageEvent& ev) {
  const int32_t total = CoopManager::coopStaminaTotal();
  // With 3 stamina and 1 play chosen, the first tap sets 3. From there on the tap falls through to
  // the stepper below.
  if (ev.name == "Max" && count_.count() < total) { // first as often as there is stamina
    count_.Set(total);
    return true;
  }
  if (ev.name == "OnCheck" && CheckBox) CheckBox->Switch();
  // Runs before the page handles the yes, so the setting is in place by then. The event is still
  // passed on.
  if (ev.name == "[YES]") Prepare();
  return count_.Take(ev.name) || Page::OnEvent(ev);
}

// Either the team page begins it with the next start, or it begins at once.
void QuestMultAutoBattleSettingDialog::Prepare() {
  const OutGameSettings& settings = OutGameSettings::Current();
  AutoManager& automatic = *AutoManager::instance();
  const int32_t count = count_.count();
  const bool isForced = CheckBox && CheckBox->IsOn();
  if (settings.fixCoopAutoPlay != 0 || settings.fixCoopAutoPlayV120 == 0) {
    // A single play clears the setting, or a number chosen earlier would stay in force.
    count > 1 ? automatic.SetAutoBattleSetting(count, isForced) : automatic.ResetAutoBattleSetting();
  } else if (count > 1) {
    automatic.Play({.questID = StoryManager::instance()->storyId, .max = count, .forceStart = isForced});
  }
}
