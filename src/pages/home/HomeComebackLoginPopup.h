#pragma once

#include "shared/dialogs/CommonDialog.h"

class Icon;

// Welcomes the player back after some days away, with a present.
class HomeComebackLoginPopup : public CommonDialog {
 public:
  engine::Ref<engine::Text> txt_Name;
  engine::Ref<Icon> cmp_Icon;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(HomeComebackLoginPopup, CommonDialog)
};
