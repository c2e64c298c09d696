/*
 * Shows the player's level and maximum stamina before and after a rise, as UserManager holds them
 * when the dialog opens.
 */
#include "shared/dialogs/CommonLevelUp.h"

#include "engine/ui/graphics/Text.h"
#include "game/home/UserManager.h"
#include "game/session/GameManager.h"
#include "records/player/User.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(CommonLevelUp, txt_PlayerLvBefore, txt_PlayerLvAfter, txt_StaminaBefore, txt_StaminaAfter,
                 go_CautionMessage)

engine::Task<> CommonLevelUp::OnInitialize(PageEvent& ev) {
  UpdateDisplay();
  return CommonDialog::OnInitialize(ev);
}

void CommonLevelUp::UpdateDisplay() {
  const UserManager& user = *UserManager::instance();
  const auto stamina = user.staminaInfo();
  SetNumber(txt_PlayerLvBefore, user.beforeRank);
  // With no new rank known the text is blank.
  SetText(txt_PlayerLvAfter, user.rankup ? std::to_string(*user.rankup) : "");
  SetNumber(txt_StaminaBefore, user.beforeStaminaMax);
  SetText(txt_StaminaAfter, stamina ? std::to_string(stamina->point_max) : "");

  GameManager& game = *GameManager::instance();
  // Read before the reset below, which clears it so that the next dialog doesn't repeat the
  // notice.
  const bool isInPresentBox = game.IsPlayerLvUpRewardPresentBox();
  game.ResetPlayerLvUpRewardPresentBoxFlag();
  // The message and the caution share one condition, so exactly one of them is asked to show.
  Show(txt_Message, !isInPresentBox);
  Show(go_CautionMessage, isInPresentBox);
}
