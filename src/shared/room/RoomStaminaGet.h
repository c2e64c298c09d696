#pragma once

#include "shared/dialogs/CommonDialog.h"

class Icon;

// Tells how much stamina the player took out of the room, and how much of it a pass gave.
class RoomStaminaGet : public CommonDialog {
 public:
  engine::Ref<Icon> cmp_Icon;
  engine::Ref<engine::Text> txt_NormalLabel;
  engine::Ref<engine::Text> txt_NormalNum;
  engine::Ref<engine::SceneObject> go_Pass;
  engine::Ref<engine::Text> txt_PassLabel;
  engine::Ref<engine::Text> txt_PassNum;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(RoomStaminaGet, CommonDialog)
};
