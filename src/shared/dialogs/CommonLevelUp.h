#pragma once

#include "shared/dialogs/CommonDialog.h"

// Tells the player of a new rank and what it brings.
class CommonLevelUp : public CommonDialog {
 public:
  engine::Ref<engine::Text> txt_PlayerLvBefore;
  engine::Ref<engine::Text> txt_PlayerLvAfter;
  engine::Ref<engine::Text> txt_StaminaBefore;
  engine::Ref<engine::Text> txt_StaminaAfter;
  engine::Ref<engine::SceneObject> go_CautionMessage; // the reward is in the present box

  engine::Task<> OnInitialize(PageEvent& ev) override;
  void UpdateDisplay();

 private:
  COMPONENT_CLASS(CommonLevelUp, CommonDialog)
};
