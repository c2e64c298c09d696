#pragma once

#include <vector>

#include "shared/dialogs/CommonDialog.h"

// Tells that the player's teams of an event are fresh again, and how many can fight. Strings: a message, a warning.
// Object: the title.
class CommonBattleTeamResetNotice : public CommonDialog {
 public:
  engine::Ref<engine::Text> txt_Title;
  engine::Ref<engine::SceneObject> go_BottomWarning;
  engine::Ref<engine::Text> txt_WarningMessage;
  engine::Ref<engine::Text> txt_ResetNum;
  engine::Ref<engine::Text> txt_ResetMaxNum;
  std::vector<engine::Ref<engine::SceneObject>> go_DisableLabel; // for each deck

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(CommonBattleTeamResetNotice, CommonDialog)
};
