#include "shared/dialogs/CommonLevelUp.h"

#include "data/player/UserManager.h"
#include "engine/ui/graphics/Text.h"
#include "game/session/GameManager.h"
#include "records/player/User.h"

COMPONENT_FIELDS(CommonLevelUp, txt_PlayerLvBefore, txt_PlayerLvAfter, txt_StaminaBefore, txt_StaminaAfter,
                 go_CautionMessage)

engine::Task<> CommonLevelUp::OnInitialize(PageEvent& ev) {
  UpdateDisplay();
  return CommonDialog::OnInitialize(ev);
}

void CommonLevelUp::UpdateDisplay() {
  auto show = [](const engine::Ref<engine::Text>& text, const std::string& shown) {
    if (text) text->SetText(shown);
  };
  const UserManager& user = *UserManager::instance();
  const auto stamina = user.staminaInfo();
  show(txt_PlayerLvBefore, std::to_string(user.beforeRank));
  show(txt_PlayerLvAfter, user.rankup ? std::to_string(*user.rankup) : "");
  show(txt_StaminaBefore, std::to_string(user.beforeStaminaMax));
  show(txt_StaminaAfter, stamina ? std::to_string(stamina->point_max) : "");

  GameManager& game = *GameManager::instance();
  const bool isInPresentBox = game.IsPlayerLvUpRewardPresentBox();
  game.ResetPlayerLvUpRewardPresentBoxFlag();
  if (txt_Message) txt_Message->Object().SetActive(!isInPresentBox);
  if (go_CautionMessage) go_CautionMessage->SetActive(isInPresentBox);
}
